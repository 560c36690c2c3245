/*
 * Checks which action the computer picks in prepared battles, level by level. Small builders make
 * the creatures and put the team under test on side 1, and the decision is then asked for its slot
 * 0 with a fixed luck, so every chance becomes a plain yes or no. No turn is run; the returned
 * action itself is compared. Deciding leaves counters in the battle, so a second question about
 * the same battle can get another answer.
 */
import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import type { MoveId } from '../data/moves.ts'
import { chooseAction, chooseReplacement } from './ai.ts'
import { type BattleState, createBattle } from './battle.ts'
import { type Monster, makeMonster } from './monster.ts'

/**
 * Health is written once more after the creature is made, so the test's number holds whatever
 * makeMonster did with it. Five uses keep a move selectable; whether a move counts as wasteful
 * goes by the uses in MOVES, not by these.
 */
function creature(uid: string, id: string, moves: MoveId[], extra: Partial<Monster> = {}): Monster {
  const known = moves.map(move => ({ id: move, pp: 5 }))
  const m = makeMonster(id, 50, createRng(1), { uid, moves: known, ...extra })
  m.hp = extra.hp ?? m.hp
  return m
}

const dummy = (extra: Partial<Monster> = {}) => creature('player', 'panzerlon', ['steinpanzer'], extra)

interface Situation {
  ai: number
  team: Monster[]
  against?: Monster[]
  items?: Record<string, number>
  format?: string
}

/**
 * The generator given here belongs to the battle and is separate from the luck of the decision.
 */
function situation({ ai, team, against = [dummy()], items = {}, format = 'single' }: Situation): BattleState {
  return createBattle({
    rng: createRng(1),
    kind: 'trainer',
    format,
    player: { team: against },
    foe: { team, ai, items },
  })
}

/** What it does with this luck, the same number for every draw. */
const decide = (b: BattleState, luck = 0) => chooseAction(b, 1, 0, { next: () => luck })

const SUPPLIES = { trank: 3, supertrank: 1, heilkraut: 1, angriffsplus: 1 }

// Luck 0 passes the chance of 0.75 and 0.8 misses it. With no vitaltrank in the supplies,
// supertrank is the first one found. Levels 0 and 1 keep their items.
test('wounded leaders heal with the best they have, twice at most', () => {
  const hurt = () => creature('foe', 'glutzahn', ['glut'], { hp: 20 })
  const b = situation({ ai: 2, team: [hurt()], items: { ...SUPPLIES } })
  expect(decide(b)).toEqual({ type: 'item', item: 'supertrank', target: 'foe' })
  expect(decide(b, 0.8)).toMatchObject({ type: 'move' })
  // Second and last item of this battle: the missed draw before it was not counted.
  decide(b)
  expect(decide(b)).toMatchObject({ type: 'move' })
  for (const ai of [0, 1]) {
    expect(decide(situation({ ai, team: [hurt()], items: { ...SUPPLIES } }))).toMatchObject({ type: 'move' })
  }
})

// Cure comes before boost, so a paralysed creature of level 3 gets heilkraut and not angriffsplus.
// Burn is left alone on purpose by the rule in cureSelf.
test('leaders cure what keeps them from fighting, champions also start with a powder', () => {
  const at = (ai: number, status: Monster['status']) => {
    const team = [creature('foe', 'glutzahn', ['glut'], { status })]
    const action = decide(situation({ ai, team, items: { ...SUPPLIES } }))
    return action.type === 'item' ? action.item : action.type
  }
  expect([at(2, 'paralyse'), at(2, 'brand'), at(2, null)]).toEqual(['heilkraut', 'move', 'move'])
  expect([at(3, 'paralyse'), at(3, null)]).toEqual(['heilkraut', 'angriffsplus'])
})

// Retreat needs a foe whose estimate reaches 0.9 of the health left, say 90 of 100, and a
// replacement worth more than 1.2. The answer is a place in the team, and the twin at place 1
// loses to the one at 2.
test('leaders leave a losing match to a creature that fits, but not in a double battle', () => {
  const team = () => [
    creature('foe', 'glutzahn', ['glut']),
    creature('next', 'glutzahn', ['glut']),
    creature('plant', 'samenling', ['bluetensturm']),
  ]
  const against = [creature('player', 'plaetscher', ['springflut'])]
  const act = (ai: number, format?: string) =>
    decide(situation({ ai, team: team(), against, ...(format && { format }) }))
  expect(act(2)).toEqual({ type: 'switch', to: 2 })
  expect(act(1)).toMatchObject({ type: 'move' })
  expect(act(3, 'double')).toMatchObject({ type: 'move' })
})

// Healing is worth 140 below 0.45 of the health. At level 3 a finishing hit adds 400 and beats
// that; a fokusband on a healthy foe takes the bonus away. Level 2 compares bare damage with 140.
test('a champion ends the fight before it tends its wounds, if the foe can not hold on', () => {
  const choose = (ai: number, extra: Partial<Monster>) => {
    const team = [creature('foe', 'glutzahn', ['heilgesang', 'glut'], { hp: 40 })]
    const against = [makeMonster('glutzahn', 10, createRng(1), extra)]
    const action = decide(situation({ ai, team, against }), 0.5)
    return action.type === 'move' && action.move
  }
  expect([choose(3, {}), choose(3, { held: 'fokusband' })]).toEqual(['glut', 'heilgesang'])
  expect(choose(2, {})).toBe('heilgesang')
})

// A status move is worth 70 times its accuracy here, and 0 when wasted. Only level 3 looks at the
// held klarbeere.
test('opponents use no status move on a creature that is immune or has a condition', () => {
  const choose = (ai: number, foe: Monster) => {
    const team = [creature('foe', 'plaetscher', ['spannungsfeld', 'spritzer'])]
    const action = decide(situation({ ai, team, against: [foe] }), 0.5)
    return action.type === 'move' && action.move
  }
  const lowly = (extra: Partial<Monster> = {}) => creature('player', 'panzerlon', ['stoss'], extra)
  expect(choose(2, lowly())).toBe('spannungsfeld')
  expect(choose(2, lowly({ status: 'gift' }))).toBe('spritzer')
  expect([choose(2, lowly({ held: 'klarbeere' })), choose(3, lowly({ held: 'klarbeere' }))]).toEqual([
    'spannungsfeld',
    'spritzer',
  ])
  expect(choose(2, creature('player', 'blitzor', ['stoss']))).toBe('spritzer')
})

// Preparing is worth 65 to both levels, but level 3 sets it to 0 when either side's best estimate
// reaches the other's health. The strong and the deadly foe know the same move; only the second
// one's estimate is enough.
test('leaders prepare in every fight, champions not when the next hit ends it', () => {
  const choose = (ai: number, against: Monster) => {
    const team = [creature('foe', 'glutzahn', ['konzentration', 'kratzer'])]
    const action = decide(situation({ ai, team, against: [against] }), 0.5)
    return action.type === 'move' && action.move
  }
  const strong = () => creature('player', 'glutzahn', ['springflut'])
  const deadly = () => creature('player', 'plaetscher', ['springflut'])
  const weak = () => dummy({ hp: 5 })
  const foes = () => [dummy(), strong(), deadly(), weak()]
  expect(foes().map(foe => choose(2, foe))).toEqual(Array(4).fill('konzentration'))
  expect(foes().map(foe => choose(3, foe))).toEqual(['konzentration', 'konzentration', 'kratzer', 'kratzer'])
})

test('without uses only the last resort is left, and it aims at somebody who stands', () => {
  const tired = creature('foe', 'glutzahn', ['glut'])
  tired.moves[0]!.pp = 0
  const against = [dummy({ hp: 1 }), dummy({ uid: 'second' })]
  const b = situation({ ai: 3, team: [tired], against, format: 'double' })
  // Drops to zero after the battle is set up, so the fainted one had taken the first place and the
  // target must move on to slot 1.
  against[0]!.hp = 0
  expect(decide(b)).toEqual({ type: 'move', move: 'verzweiflung', target: 1 })
})

// Worth is the best estimate divided by 100 plus the share of health. Luck adds less than 0.1, so
// it can only make up for less than 10 points of damage.
test('the creature that hits hardest comes in next', () => {
  const team = [
    creature('foe', 'glutzahn', ['glut']),
    creature('fire', 'glutzahn', ['glut']),
    creature('plant', 'samenling', ['bluetensturm']),
    creature('out', 'samenling', ['sonnenspross'], { hp: 0 }),
  ]
  const b = situation({ ai: 1, team, against: [creature('player', 'plaetscher', ['stoss'])] })
  expect(chooseReplacement(b, 1, createRng(1))).toBe(2)
  for (const m of team) m.hp = 0
  expect(chooseReplacement(b, 1, createRng(1))).toBeNull()
})
