/** Counts how many battle turns a second the computer plays against itself: npx tsx build/bench/battle.ts */
import { createRng } from '../../pukari/src/core/rng.ts'
import { SPECIES_IDS } from '../../pukari/src/data/species.ts'
import { chooseAction } from '../../pukari/src/logic/ai.ts'
import {
  activeList,
  type BattleState,
  createBattle,
  replace,
  runTurn,
} from '../../pukari/src/logic/battle.ts'
import { makeMonster } from '../../pukari/src/logic/monster.ts'

/** Turns a second that every kind of battle must reach. */
const GOAL = 10_000
const SECONDS = 0.5

function start(seed: string, ai: number, format: string): BattleState {
  const rng = createRng(seed)
  const team = () => Array.from({ length: 6 }, () => makeMonster(rng.pick(SPECIES_IDS), 50, rng))
  const items = { supertrank: 2, heilkraut: 2, angriffsplus: 1 }
  const foe = { team: team(), ai, items, name: 'Mira', trainer: true }
  return createBattle({ rng, kind: 'trainer', format, player: { team: team(), ai }, foe })
}

/** Plays a battle to its end and returns its turns. */
function play(b: BattleState): number {
  while (!b.result) {
    if (b.phase === 'replace') {
      const { active, team } = b.sides[0]
      replace(
        b,
        b.needReplace[0]!,
        team.findIndex((m, i) => m.hp > 0 && !active.includes(i)),
      )
      continue
    }
    runTurn(
      b,
      activeList(b, 0).map(({ slot }) => ({ slot, ...chooseAction(b, 0, slot, b.rng) })),
    )
  }
  return b.turnNo
}

function turnsPerSecond(ai: number, format: string): number {
  let turns = 0
  const begun = performance.now()
  for (let round = 0; performance.now() - begun < SECONDS * 1000; round++) {
    turns += play(start(`${format}:${round}`, ai, format))
  }
  return (turns / (performance.now() - begun)) * 1000
}

turnsPerSecond(3, 'double')
for (const format of ['single', 'double']) {
  for (const ai of [0, 1, 2, 3]) {
    const speed = Math.round(turnsPerSecond(ai, format))
    const verdict = speed < GOAL ? '  too slow' : ''
    console.log(`${format} battle, level ${ai}: ${speed.toLocaleString('en')} turns a second${verdict}`)
    if (speed < GOAL) process.exitCode = 1
  }
}
