/** A battle on one device, turn by turn. */
import { ITEMS } from '../../data/items.ts'
import { activeList, type BattleState, replace, runTurn } from '../../logic/battle.ts'
import type { Monster } from '../../logic/monster.ts'
import type { BattleScene } from './base.ts'
import type { Choice } from './choice.ts'
import { bookResult } from './finish.ts'
import { raidShare } from './raid-share.ts'

/** No battle goes on for ever. */
export const MOST_PASSES = 500

export async function playTurns(scene: BattleScene, b: BattleState): Promise<void> {
  for (let pass = 0; pass < MOST_PASSES && !b.result; pass++) {
    if (b.phase === 'replace') await sendNext(scene, b)
    else await playTurn(scene, b)
  }
}

async function sendNext(scene: BattleScene, b: BattleState): Promise<void> {
  for (const slot of [...b.needReplace]) {
    const next = await scene.chooseSwitch()
    await scene.playEvents(replace(b, slot, next).ev)
  }
}

async function playTurn(scene: BattleScene, b: BattleState): Promise<void> {
  const choices = (await pickChoices(scene, b)) ?? []
  const screen = scene.skipScreen()
  const boss = scene.opts.raidShare && b.sides[1].team[0]
  // a giant that the friend has felled in the meantime must not beat anybody
  if (boss) await raidShare(scene, b, boss.hp)
  if (!b.result) await act(scene, b, choices, boss)
  scene.ui.pop(screen)
}

async function act(
  scene: BattleScene,
  b: BattleState,
  choices: readonly Choice[],
  boss?: Monster,
): Promise<void> {
  const before = boss?.hp ?? 0
  const events = runTurn(
    b,
    choices.filter(choice => choice.type !== 'forfeit'),
  )
  bookResult(scene)
  await scene.playEvents(events)
  // the friend's giant falls by the last blow too
  if (boss && (!b.result || b.result.outcome === 'win')) await raidShare(scene, b, before)
}

/** Asks for the player's creatures one after the other. Null when the menu was cancelled. */
export async function pickChoices(scene: BattleScene, b: BattleState): Promise<Choice[] | null> {
  // a raid helper's creature obeys the helper
  const slots = activeList(b, 0).flatMap(({ slot, m }) => (m.ally ? [] : [slot]))
  const choices: Choice[] = []
  while (choices.length < slots.length) {
    const called = choices.flatMap(choice => (choice.type === 'switch' ? [choice.to] : []))
    const answer = await scene.chooseAction(slots[choices.length]!, choices.length > 0, called)
    if (answer === 'cancel') return null
    if (answer === 'back') {
      choices.pop()
      continue
    }
    choices.push(answer)
    if (endsTurn(answer)) break
  }
  return choices
}

/** Nobody else acts on purpose after these. */
function endsTurn(choice: Choice): boolean {
  if (choice.type === 'item') return ITEMS[choice.item].category === 'ball'
  return choice.type === 'run' || choice.type === 'forfeit'
}
