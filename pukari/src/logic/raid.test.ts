/*
 * Checks the daily giant from its making to its reward, with fixed days and seeded generators so
 * that the draws repeat. A small save with one weak and one stronger monster goes into `raidOf`,
 * and the raid that comes back is handed on to the boss, the done mark and the helper. Seals and
 * the best level are varied to reach the limits of stars and levels.
 */
import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { SPECIES } from '../data/species.ts'
import { makeMonster, maxHp } from './monster.ts'
import { makeBoss, makeHelper, markRaid, raidDone, raidOf, raidReward } from './raid.ts'
import { newSave } from './save.ts'

const DAY = '2026-12-20'

function player(badges: number, level = 30) {
  const save = newSave()
  save.badges = badges
  save.team = [makeMonster('blitzi', 5, createRng(1)), makeMonster('glutzahn', level, createRng(2))]
  return save
}

test('everyone meets the same giant that day, stronger with more seals', () => {
  for (let region = 0; region < 16; region++) {
    const first = raidOf(player(0), region, DAY)
    const last = raidOf(player(12), region, DAY)
    expect(first).toMatchObject({ stars: 1, lv: 24 + Math.floor(region / 2), key: `${DAY}:${region}` })
    expect(last).toMatchObject({ id: first.id, shiny: first.shiny, stars: 5 })
    expect(SPECIES[first.id].evo).toBeUndefined()
    const giant = makeBoss(last, createRng(3))
    // With five stars the raid's level is at least 72, so the boss stops at 70 in every region.
    expect(giant.lv).toBe(Math.min(70, last.lv))
    // Five stars mean six times the HP; `boss: 1` gives the normal HP of the same monster to
    // compare with.
    expect(giant.hp).toBe(6 * maxHp({ ...giant, boss: 1 }))
  }
  expect([1, 4, 8].map(badges => raidOf(player(badges), 0, DAY).stars)).toEqual([2, 3, 4])
})

test('a beaten giant leaves its nest until the next day', () => {
  const save = player(0)
  const raid = raidOf(save, 3, DAY)
  expect(raidDone(save, raid)).toBe(false)
  markRaid(save, raid)
  expect([raidDone(save, raid), raidDone(save, raidOf(save, 4, DAY))]).toEqual([true, false])
  expect(raidDone(save, raidOf(save, 3, '2026-12-21'))).toBe(false)
})

test('the helper is a little stronger than the team and never of the giant’s kind', () => {
  const raid = raidOf(player(4), 2, DAY)
  const level = (best: number) => makeHelper(raid, player(4, best), createRng(1)).m.lv
  // Four seals give 3 stars, so the giant of region 2 has level 12 + 36 + 1 = 49. The helper gets
  // the best level plus 2, but 71 is cut to 49.
  expect([level(30), level(69), level(5)]).toEqual([32, raid.lv, 7])
  for (let seed = 0; seed < 40; seed++) {
    const { name, m } = makeHelper(raid, player(4), createRng(seed))
    // The name depends on region and stars, not on the seed: (2 + 3) % 4 = 1.
    expect([name, m.ally]).toEqual(['Rangerin Juna', name])
    expect(m.id).not.toBe(raid.id)
  }
})

test('the reward grows with the stars', () => {
  expect(raidReward(1)).toEqual({ coins: 150, items: { superball: 2, trank: 2 } })
  expect(raidReward(5)).toEqual({
    coins: 750,
    items: { superball: 6, trank: 2, levelbonbon: 4, sternsplitter: 1, supertrank: 2 },
  })
})
