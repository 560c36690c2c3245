import { expect, test } from 'vitest'
import { createRng, type Rng } from '../../core/rng.ts'
import { ITEMS } from '../../data/items.ts'
import { MOVES } from '../../data/moves.ts'
import { SPECIES } from '../../data/species.ts'
import { allOff, anyOn, toggle } from '../cheats.ts'
import { collectEgg, deposit, hatch, walk, withdraw } from '../daycare.ts'
import { buy, sell, useFromBag } from '../items.ts'
import { healMonster, type Monster, maxHp } from '../monster.ts'
import { flyMount, rideMount, surfMount } from '../ride.ts'
import { classicSave, playedSave } from './fixtures.ts'
import { everyone } from './owned.ts'
import type { Save } from './record.ts'
import { deserialize, importJSON, serialize } from './text.ts'

type Node = Record<string, unknown>

const JUNK: readonly string[] = [
  'null',
  'true',
  '-1',
  '0.5',
  '1e999',
  '1e300',
  '""',
  '"7"',
  '"constructor"',
  '"__proto__"',
  '"<img src=x onerror=alert(1)>"',
  '[]',
  '{}',
  '[null,[],{"id":"blitzi"}]',
  '{"__proto__":{"team":1},"hasOwnProperty":1,"id":"toString"}',
]

/** Spoils some members, wherever they are: replaced, lost, renamed or doubled. */
function mutilate(save: unknown, rng: Rng): unknown {
  const copy = JSON.parse(JSON.stringify(save)) as Node
  for (let wounds = rng.int(1, 12); wounds > 0; wounds--) {
    let node = copy
    let key = rng.pick(Object.keys(node))
    while (rng.next() < 0.75) {
      const below = node[key] as Node
      if (typeof below !== 'object' || below === null || Object.keys(below).length === 0) break
      node = below
      key = rng.pick(Object.keys(node))
    }
    const harm = rng.int(0, 9)
    if (Array.isArray(node) && harm < 2) node.push(...node)
    else if (harm < 4) delete node[key]
    else if (harm < 5) node[rng.pick(['__proto__x', 'constructor', 'sum', '16', '-1'])] = node[key]
    else node[key] = JSON.parse(rng.pick(JUNK))
    if (Object.keys(copy).length === 0) break
  }
  return copy
}

/** Creatures that the spoiled record still names. */
function named(save: unknown): number {
  const { team, box, daycare } = save as { team: unknown; box: unknown; daycare: { mons?: unknown } | null }
  const guests = listed(daycare?.mons).map(entry => (entry as { m?: unknown } | null)?.m)
  return [...listed(team), ...listed(box), ...guests].filter(
    creature => typeof (creature as { id?: unknown } | null)?.id === 'string',
  ).length
}

const listed = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

function isSound({ id, moves, hp, ...m }: Monster): boolean {
  const movesFit = moves.every(({ id, pp }) => MOVES[id] && Number.isInteger(pp) && pp >= 0)
  return (
    SPECIES[id]?.id === id && moves.length > 0 && movesFit && hp >= 0 && hp <= maxHp({ id, moves, hp, ...m })
  )
}

function expectPlayable(save: Save): void {
  const owned = everyone(save)
  expect(owned.filter(m => !isSound(m))).toEqual([])
  expect(new Set(owned.map(m => m.uid)).size).toBe(owned.length)
  expect(save.team.length).toBeLessThanOrEqual(6)
  expect(save.team.length > 0 || owned.length === 0).toBe(true)
  expect(Object.entries(save.bag).every(([id, n]) => ITEMS[id] && Number.isInteger(n) && n > 0)).toBe(true)
  expect([save.coins, save.badges, save.playTime, save.worldTime].every(Number.isInteger)).toBe(true)
  const region = Number(save.location.map.split(':')[1])
  expect(region >= 0 && region <= 16).toBe(true)
}

/** An hour with the game's own rules. */
function play(save: Save, rng: Rng): void {
  for (const mount of [rideMount, surfMount, flyMount]) mount(save)
  buy(save, 'pukariball', 12)
  sell(save, 'trank')
  const [leader] = save.team
  if (leader) for (const id of Object.keys(save.bag)) useFromBag(save.bag, id, leader)
  deposit(save, save.team, 0)
  for (const egg of walk(save, 900, rng).hatched) hatch(save, egg, rng)
  collectEgg(save, rng)
  withdraw(save, 0)
  for (const id of ['allmons', 'maxevo', 'items', 'free']) toggle(save, id, rng)
  allOff(save)
  save.team.forEach(healMonster)
}

test('whatever happened to a save, what loads can be played, written and read again', () => {
  const rng = createRng('hostile')
  for (let round = 0; round < 2000; round++) {
    const spoiled = mutilate(round % 4 === 0 ? classicSave() : playedSave(), rng)
    const { save } = deserialize(JSON.stringify(spoiled))
    if (!save) continue
    expectPlayable(save)
    expect(everyone(save).length + (save.strangers?.length ?? 0)).toBeGreaterThanOrEqual(
      'format' in (spoiled as Node) ? named(spoiled) : 0,
    )
    expect(deserialize(serialize(save)).save).toEqual({ ...save, updated: expect.any(String) })
    if (round % 10 > 0) continue
    play(save, rng)
    expect(anyOn(save)).toBe(false)
    expectPlayable(save)
  }
  expect(({} as Node)['team']).toBeUndefined()
})

test('a spoiled text is refused in German or gives a playable game', () => {
  const rng = createRng('typos')
  const text = serialize(playedSave())
  for (let round = 0; round < 1000; round++) {
    const place = rng.int(0, text.length - 1)
    const typed = text.slice(0, place) + rng.pick([...'{}[]",:0e-x']) + text.slice(place + rng.int(0, 40))
    const { save } = deserialize(typed)
    if (save) expectPlayable(save)
    try {
      expectPlayable(importJSON(typed))
    } catch (error) {
      expect((error as Error).message).toMatch(/^(Die Datei ist|Ungültige|Kein passender)/)
    }
  }
})
