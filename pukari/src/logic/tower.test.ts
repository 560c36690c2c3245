import { expect, test } from 'vitest'
import { createRng } from '../core/rng.ts'
import { type Monster, makeMonster, maxHp } from './monster.ts'
import { newSave } from './save.ts'
import {
  buildFoe,
  buy,
  endRun,
  floorOf,
  opponent,
  recordWin,
  startRun,
  TOWER_SHOP,
  towerCopy,
} from './tower.ts'

function visitor() {
  const save = newSave()
  save.team = ['blitzi', 'glutzahn', 'samenling'].map(id => makeMonster(id, 12, createRng(id)))
  return save
}

test("a copy of level 50 fights in the tower, and the creature itself doesn't change", () => {
  const m = makeMonster('blitzi', 12, createRng(1), { nick: 'Funki', held: 'heilbeere', shiny: true })
  m.hp = 1
  m.moves[0]!.pp = 0
  const before = structuredClone(m)
  const copy = towerCopy(m)
  expect(copy).toMatchObject({
    uid: `tw_${m.uid}`,
    lv: 50,
    hp: maxHp(copy),
    nick: 'Funki',
    held: 'heilbeere',
  })
  expect(copy.moves.every(({ pp }) => pp > 0)).toBe(true)
  copy.moves.pop()
  copy.iv.hp = 99
  expect(m).toEqual(before)
  const { nature: _, ...old } = m
  expect(towerCopy(old as Monster)).not.toHaveProperty('nature')
})

test('a run takes three creatures, counts its wins and leaves a record', () => {
  const save = visitor()
  expect(startRun(save, save.team.slice(1))).toEqual({ ok: false, text: 'Wähle genau drei Pukaris.' })
  expect(recordWin(save)).toBe(0)
  expect(startRun(save, save.team, 5_000_000_123)).toEqual({ ok: true })
  expect(save.tower.run).toMatchObject({ streak: 0, seed: 123 })
  const points = Array.from({ length: 22 }, () => recordWin(save))
  expect(points.slice(0, 7)).toEqual([1, 1, 1, 1, 1, 1, 4])
  expect(points.slice(-3)).toEqual([1, 5, 2])
  expect([endRun(save), endRun(save)]).toEqual([22, 0])
  expect(save.tower).toEqual({ best: 22, tp: 33, run: null })
})

test('opponents belong to the run and get stronger', () => {
  const at = (streak: number) => opponent({ uids: [], streak, seed: 7 })
  expect(at(3)).toEqual(at(3))
  expect([0, 6, 7, 13, 14].map(n => at(n).team[0]!.lv)).toEqual([47, 47, 49, 49, 50])
  expect([2, 3, 13, 14].map(n => [at(n).ai, at(n).items])).toEqual([
    [2, {}],
    [3, {}],
    [3, {}],
    [3, { supertrank: 1 }],
  ])
  expect([0, 5, 6, 40].map(n => [floorOf(n), at(n).cls])).toEqual([
    [1, 'Turmläuferin'],
    [1, 'Turmläuferin'],
    [1, 'Etagenboss'],
    [6, 'Turmmeisterin'],
  ])
  expect(at(1).intro).toBe('Etage 1, Kampf 2. Los geht’s!')
  for (let n = 0; n < 30; n++) {
    const { team, held } = at(n)
    expect(new Set(team.map(({ id }) => id)).size).toBe(3)
    expect(held[2] !== null).toBe(n >= 6)
    if (n < 6) expect(held).toEqual([null, null, null])
  }
  const boss = at(6)
  expect(buildFoe(boss, createRng(1)).map(m => m.held ?? null)).toEqual(boss.held)
})

test('the tower’s shop sells only for the full price', () => {
  const save = visitor()
  save.tower = { tp: 5 }
  const [band, potion] = [TOWER_SHOP[3]!, TOWER_SHOP[1]!]
  expect([buy(save, band), buy(save, potion)]).toEqual([
    { ok: true },
    { ok: false, text: 'Dafür brauchst du 2 TP.' },
  ])
  expect([save.tower.tp, save.bag.kraftband]).toEqual([0, 1])
})
