/*
 * Plays many seeded random battles to their end and checks what they report against a second
 * record kept from the events alone. A battle is staged, then a loop feeds it choices or
 * replacements and passes each batch of events to the referee before the next step. The referee
 * copies health and places when it is created, so it must exist before the first turn. It throws
 * at the first contradiction, and the loop keeps the events so that the tests can ask which kinds
 * occurred. One generator made from a seed string drives the whole battle, so a failing seed can
 * be played again.
 */
import { expect, test } from 'vitest'
import { createRng, type Rng } from '../../core/rng.ts'
import { HELD_IDS } from '../../data/items.ts'
import { SPECIES_IDS } from '../../data/species.ts'
import { chooseAction } from '../ai.ts'
import {
  activeList,
  type BattleChoice,
  type BattleEvent,
  type BattleState,
  createBattle,
  playerOptions,
  replace,
  runTurn,
} from '../battle.ts'
import { type Monster, makeMonster, maxHp, maxPP } from '../monster.ts'

const FORMATS = ['single', 'double', 'raid'] as const
type Format = (typeof FORMATS)[number]

function stranger(rng: Rng, level: number): Monster {
  const m = makeMonster(rng.pick(SPECIES_IDS), level + rng.int(-2, 2), rng)
  if (rng.next() < 0.4) m.held = rng.pick(HELD_IDS)
  // Friendship is spread widely so that some creatures reach DEVOTED (220) and the rules for
  // holding on and shaking off a status are played too.
  m.friendship = rng.int(0, 255)
  return m
}

function stage(rng: Rng, ai: number, format: Format): BattleState {
  const level = rng.int(5, 68)
  const team = (size: number) => Array.from({ length: size }, () => stranger(rng, level))
  // The bag is a new object for each battle, because a battle changes the player's bag in place.
  const player = { team: team(4), ai, bag: { trank: 3, belebungskraut: 1, sternball: 2, schutzplus: 1 } }
  const supplies = { trank: 2, supertrank: 1, heilkraut: 2, angriffsplus: 1 }
  const foe = { team: team(format === 'raid' ? 1 : 3), ai, items: supplies, name: 'Mira', star: true }
  // A raid is one boss against a team with a helper in its second place. The boss mark is set
  // after the creature was made, so its health is set to maxHp again afterwards.
  if (format === 'raid') {
    player.team[1]!.ally = 'Ranger Mika'
    foe.team[0]!.boss = 3
    foe.team[0]!.hp = maxHp(foe.team[0]!)
  }
  // A raid runs in the double format; only the teams set above tell it apart.
  return createBattle({
    rng,
    kind: rng.next() < 0.5 ? 'wild' : 'trainer',
    format: format === 'single' ? 'single' : 'double',
    player,
    foe,
    starUnlocked: true,
    weather: rng.pick([null, 'rain', 'snow']),
  })
}

/** Plays well half of the time; else presses anything, even what no menu offers. */
function choose(b: BattleState, slot: number, rng: Rng): BattleChoice {
  if (rng.next() < 0.5) return { slot, ...chooseAction(b, 0, slot, rng) }
  // Null would mean an empty slot, but the slots asked for here come from activeList, so somebody
  // stands there.
  const options = playerOptions(b, slot)!
  // These choices are meant to be partly impossible: place −1 or 4 lies outside a team of four,
  // target 2 is no slot, and the fixed move may be unknown to the creature. The battle has to
  // refuse or repair them without a wrong event.
  const wild: BattleChoice[] = [
    { slot, type: 'switch', to: rng.int(-1, 4) },
    { slot, type: 'move', move: rng.pick(options.moves).id, target: rng.int(0, 2), star: true },
    { slot, type: 'move', move: 'gaehnen' },
    { slot, type: 'run' },
  ]
  const { team } = b.sides[0]
  // With no items on offer there is nothing to pick from, so that choice is left out.
  if (options.items.length > 0) {
    wild.push({ slot, type: 'item', item: rng.pick(options.items), target: rng.pick(team).uid })
  }
  return rng.pick(wild)
}

/** Follows a battle by its events alone and objects to everything that can't be. */
function referee(b: BattleState) {
  const everyone = new Map(b.sides.flatMap(side => side.team).map(m => [m.uid, m]))
  // Health is copied as numbers while the map above keeps the living objects. Comparing the two
  // later is what exposes a change that no event reported.
  const health = new Map([...everyone.values()].map(m => [m.uid, m.hp]))
  const field = b.sides.map(({ team, active }) => active.map(i => (i === null ? null : team[i]!.uid)))
  // A creature with unknown health counts as down, just like one at 0.
  const down = (uid: string) => !health.get(uid)

  function* fouls(event: BattleEvent) {
    if ('text' in event && /undefined|null|NaN|object/.test(event.text ?? '')) yield 'an odd text'
    if ('uid' in event && !everyone.has(event.uid)) yield 'about nobody'
    if (event.t === 'switchIn') {
      if (down(event.uid) || field[event.side]!.includes(event.uid)) yield 'comes in fainted or twice'
      // The newcomer takes its place only after the check, so its own old entry doesn't hide a
      // double entry; later events for this slot are compared with it.
      field[event.side]![event.slot] = event.uid
    } else if ('slot' in event && field[event.side]![event.slot] !== event.uid) yield 'in a wrong place'

    if ('hp' in event) {
      if (event.hp < 0 || event.hp > event.max) yield 'health out of bounds'
      // Compared before the record is overwritten: from 30 health, an amount of 12 must report
      // exactly 18.
      if (event.t === 'damage' && event.hp !== health.get(event.uid)! - event.amount) yield 'wrong damage'
      health.set(event.uid, event.hp)
    }
    // These checks come after the health update, so they judge the creature by the state that this
    // same event reports.
    if ((event.t === 'move' || event.t === 'xp') && down(event.uid)) yield 'a fainted creature acts'
    if (event.t === 'move' && event.targetUid && down(event.targetUid)) yield 'aims at a fainted creature'
    if (event.t === 'faint' && !down(event.uid)) yield 'faints in good health'
  }

  // Looks at the living creatures after a whole batch, not after each event, because by then the
  // battle has already run ahead of the single events.
  function* secrets() {
    for (const m of everyone.values()) {
      if (m.hp !== health.get(m.uid)) yield 'health changed without an event'
      if (m.hp === 0 && m.status) yield 'a fainted creature keeps its status'
      if (m.moves.some(({ id, pp }) => pp < 0 || pp > maxPP(id))) yield 'impossible uses of a move'
    }
    for (const { atk, def, speed } of Object.values(b.vol)) {
      if (Math.max(...[atk, def, speed].map(Math.abs)) > 6) yield 'a stage beyond six'
    }
  }

  return (events: BattleEvent[]) => {
    for (const event of events) {
      for (const foul of fouls(event)) throw new Error(`${foul}: ${JSON.stringify(event)}`)
    }
    // Slots emptied for want of a replacement have no event of their own, so the referee copies
    // them from the battle.
    b.sides.forEach(({ active }, side) => {
      // a place that nobody can fill is given up without a word
      active.forEach((i, slot) => {
        if (i === null) field[side]![slot] = null
      })
    })
    // After a catch the events have still been checked; only the comparison with the living
    // creatures is left out.
    if (b.result?.outcome === 'caught') return
    for (const secret of secrets()) throw new Error(`${secret} in turn ${b.turnNo}`)
  }
}

function fight(seed: string, ai: number, format: Format): BattleEvent[] {
  const rng = createRng(seed)
  const b = stage(rng, ai, format)
  const check = referee(b)
  const story: BattleEvent[] = []
  const tell = (events: BattleEvent[]) => {
    check(events)
    story.push(...events)
  }
  while (!b.result) {
    // Guards against a battle that never ends. Only turns raise turnNo, not replacements.
    expect(b.turnNo, 'the battle ends').toBeLessThan(500)
    if (b.phase === 'replace') {
      const slot = b.needReplace[0]!
      // The pick may be fainted or already on the field. A refusal changes nothing, so the loop
      // comes back and draws again.
      const { ok, ev } = replace(b, slot, rng.int(0, 3))
      expect(ev.length > 0).toBe(ok)
      tell(ev)
      continue
    }
    // Helpers get no choice here, which makes runTurn let the computer choose for them.
    const own = activeList(b, 0).filter(({ m }) => !m.ally)
    tell(
      runTurn(
        b,
        own.map(({ slot }) => choose(b, slot, rng)),
      ),
    )
  }
  expect(b.phase).toBe('end')
  return story
}

test.each([0, 1, 2, 3])('opponents of level %i fight every battle to an end without a wrong event', ai => {
  const seen = new Set<string>()
  for (const format of FORMATS) {
    for (let round = 0; round < 30; round++) {
      // Format, level and round make up the seed, so each level plays 90 different battles.
      for (const event of fight(`${format}:${ai}:${round}`, ai, format)) {
        seen.add(event.t)
        if (event.t === 'end') seen.add(event.outcome)
        if (event.t === 'item' && event.side === 1) seen.add('foe heals')
      }
    }
  }
  // Proves that the random battles really reach these cases; without it, the referee could pass
  // simply because little happened.
  expect([...seen]).toEqual(
    expect.arrayContaining(['win', 'lose', 'run', 'caught', 'star', 'levelup', 'cure']),
  )
  // The mark stands for any item event of the foe's side. It must appear from level 2 on and must
  // not appear below.
  expect(seen.has('foe heals')).toBe(ai >= 2)
})

test('the same seed tells the same battle', () => {
  // Each call builds teams and battle anew from the seed. Only event types and texts are compared;
  // other fields such as uids stay out.
  const tell = () =>
    fight('again', 3, 'double').map(event => ('text' in event ? `${event.t} ${event.text}` : event.t))
  expect(tell()).toEqual(tell())
})
