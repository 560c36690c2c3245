import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import type { MoveId } from '../data/moves.ts'
import { SPECIES, SPECIES_IDS } from '../data/species.ts'
import {
  describeEvolution,
  evolutionChain,
  evolutionTarget,
  evolve,
  forgetMove,
  gainXp,
  genderOf,
  levelUp,
  type Monster,
  makeMonster,
  maxHp,
  relearnableMoves,
  statOf,
  teachMove,
  xpReward,
  xpToNext,
} from './monster.ts'

const average = { iv: { hp: 0, atk: 0, def: 0, speed: 0 }, nature: 6 }

function creature(id: string, lv: number, extra: Partial<Monster> = {}): Monster {
  return makeMonster(id, lv, createRng(1), { ...structuredClone(average), ...extra })
}

const moves = (...ids: MoveId[]) => ids.map(id => ({ id, pp: 1 }))

test('a seeded creature is the same each time but for the time in its uid', () => {
  const make = () => makeMonster('blitzi', 20, createRng(5))
  const { uid, ...first } = make()
  const { uid: other, ...second } = make()
  expect(first).toEqual(second)
  expect(uid).not.toBe(other)
  expect(uid).toMatch(/^t[0-9a-z]+$/)
  expect(first.hp).toBe(maxHp(make()))
})

test('levels are rounded and stay from 1 to 70; unknown kinds are refused', () => {
  expect([0, 5.5, 70.4, 80].map(lv => creature('blitzi', lv).lv)).toEqual([1, 6, 70, 70])
  expect(() => makeMonster('constructor', 5)).toThrow('Unknown species constructor')
})

test('stats follow base values, potentials, level and nature', () => {
  // base 44 52 43 65
  const m = creature('glutzahn', 50, { iv: { hp: 15, atk: 15, def: 0, speed: 1 }, nature: 0 })
  expect([statOf(m, 'hp'), statOf(m, 'atk'), statOf(m, 'def'), statOf(m, 'speed')]).toEqual([
    111,
    Math.floor((64 * 11) / 10),
    48,
    Math.floor((70 * 9) / 10),
  ])
  expect(maxHp({ ...m, boss: 3.5 })).toBe(389)
})

test('the way to level 70', () => {
  expect([1, 2, 5, 10, 20, 30, 40, 50, 60, 69].map(xpToNext)).toEqual([
    15, 25, 82, 274, 1018, 2242, 3946, 6130, 8794, 11602,
  ])
  const all = Array.from({ length: 69 }, (_, i) => xpToNext(i + 1))
  expect(all.reduce((sum, xp) => sum + xp)).toBe(275048)
})

test('weaker creatures and close friends learn more from a fight', () => {
  const foe = creature('glutzahn', 10)
  // 204 / 4.2 = 49 a fifth of a level
  expect(xpReward(foe)).toBe(98)
  expect(xpReward(foe, { trainer: true })).toBe(147)
  expect(xpReward(foe, { level: 10 })).toBe(98)
  expect(xpReward(foe, { level: 20 })).toBe(Math.floor(98 * 0.75 ** 2.5))
  expect(xpReward(foe, { friendship: 150 })).toBe(117)
  expect(xpReward(creature('blitzi', 1), { level: 70 })).toBe(1)
})

test('three levels at once are three events with their moves, and one evolution at the end', () => {
  const m = creature('blitzi', 15, { moves: moves('stoss', 'funken') })
  const events = gainXp(m, xpToNext(15) + xpToNext(16) + xpToNext(17) + 3)
  expect(events.map(event => ('move' in event ? event.move : event.type))).toEqual([
    'levelup',
    'levelup',
    'donnerkeil',
    'levelup',
    'evolve',
  ])
  expect([m.lv, m.xp, m.id]).toEqual([18, 3, 'blitzi'])
  // declined: offered again with the next experience
  expect(gainXp(m, 1)).toEqual([{ type: 'evolve', uid: m.uid, to: 'blitzor' }])
})

test('a creature with four moves is asked before it forgets one', () => {
  const m = creature('blitzi', 16, { moves: moves('stoss', 'funken', 'hieb', 'kratzer') })
  expect(levelUp(m)).toContainEqual({ type: 'learnFull', uid: m.uid, move: 'donnerkeil' })
  expect(m.moves).toHaveLength(4)
})

test('a new level adds hit points, but does not revive a fainted creature', () => {
  const hurt = creature('glutzahn', 10)
  hurt.hp = 5
  const asleep = creature('glutzahn', 10)
  asleep.hp = 0
  const before = maxHp(hurt)
  levelUp(hurt)
  levelUp(asleep)
  expect(hurt.hp).toBe(5 + maxHp(hurt) - before)
  expect(asleep.hp).toBe(0)
})

test('nothing grows beyond level 70', () => {
  const m = creature('blitzi', 69)
  levelUp(m)
  expect([m.lv, m.xp]).toEqual([70, 0])
  expect([gainXp(m, 500), levelUp(m), m.xp]).toEqual([[], [], 0])
})

test('evolution waits for its level, the night or its item', () => {
  expect(evolutionTarget(creature('glutzahn', 15))).toBeNull()
  expect(evolutionTarget(creature('glutzahn', 16))).toBe('glutdrach')
  const nightly = creature('form_9_1', 45)
  expect([evolutionTarget(nightly), evolutionTarget(nightly, { night: true })]).toEqual([null, 'form_9_2'])
  const crystal = creature('form_1_1', 5)
  expect(evolutionTarget(crystal)).toBeNull()
  expect(evolutionTarget(crystal, { item: SPECIES.form_1_1.evo?.item ?? '' })).toBe('form_1_2')
  expect(describeEvolution('form_9_1')).toBe('ab Lv 41 bei Nacht')
  expect(describeEvolution('form_1_1')).toBe('mit einem Eiskristall')
  expect(describeEvolution('form_9_2')).toBeNull()
})

test('evolving wakes a fainted creature and brings at most one new move', () => {
  for (const id of SPECIES_IDS) {
    const to = SPECIES[id].evo?.to
    if (!to) continue
    const m = creature(id, 40, { moves: moves('stoss') })
    m.hp = 0
    const { learned, offers } = evolve(m, to)
    expect(m.hp).toBeGreaterThanOrEqual(1)
    expect(m.hp).toBeLessThanOrEqual(maxHp(m))
    expect(learned.length).toBeLessThanOrEqual(1)
    expect(offers).toEqual([])
    expect(m.friendship).toBe(80)
  }
})

test('the move tutor never leaves a creature without a move', () => {
  const m = creature('blitzor', 20, { moves: moves('stoss') })
  expect(forgetMove(m, 0)).toBe(false)
  expect([teachMove(m, 'stoss'), teachMove(m, 'constructor'), teachMove(m, 'glut')]).toEqual([
    false,
    false,
    true,
  ])
  expect(m.moves.at(-1)).toEqual({ id: 'glut', pp: 25 })
  teachMove(m, 'hieb')
  teachMove(m, 'ranke')
  expect([teachMove(m, 'spuk'), teachMove(m, 'spuk', 7), teachMove(m, 'spuk', 1)]).toEqual([
    false,
    false,
    true,
  ])
  expect([forgetMove(m, 9), forgetMove(m, 0)]).toEqual([false, true])
  expect(m.moves.map(move => move.id)).toEqual(['spuk', 'hieb', 'ranke'])
})

test('a creature remembers what its earlier forms could learn, not what comes later', () => {
  expect(evolutionChain('blitzor').slice(0, 2)).toEqual(['blitzi', 'blitzor'])
  const known = relearnableMoves(creature('blitzor', 12, { moves: moves('funken') }))
  expect(known).toContain('blitzsprung')
  expect(known).not.toContain('funken')
  expect(new Set(known).size).toBe(known.length)
  const young = relearnableMoves(creature('blitzi', 70, { moves: moves('funken') }))
  expect(young.every(id => relearnableMoves(creature('blitzor', 70, { moves: [] })).includes(id))).toBe(true)
})

test('gender belongs to the uid, ancients have none', () => {
  const of = (uid: string) => genderOf(creature('blitzi', 5, { uid }))
  // "a" is 97: bit 3 is clear; "h" is 104: it is set
  expect([of('a'), of('h')]).toEqual(['m', 'w'])
  expect(genderOf(creature('blitzi', 5, { uid: 'a', g: 'w' }))).toBe('w')
  expect([genderOf(creature('sturmkron', 5)), genderOf(null)]).toEqual([null, null])
})
