import './fixtures/page.ts'

import { expect, test } from 'vitest'
import { REGIONS } from '../data/regions.ts'
import type { InteriorKind, Spot } from '../logic/layout.ts'
import { newSave, type Save } from '../logic/save.ts'
import { cornersOf, walkFrom } from './fixtures/walk.ts'
import { buildInterior } from './interiors.ts'
import { buildPuzzleView } from './puzzle-view.ts'
import type { Interior } from './types.ts'

const regions = [...REGIONS.keys()]
const visits: [InteriorKind, number[]][] = [
  ['heal', [0]],
  ['shop', [0]],
  ['lab', [0, 1]],
  ['house', [0, 1]],
  ['arena', regions],
  ['cave', [4, 6, 12, 13]],
  ['station', [6]],
  ['league', [16]],
]

const saved = (part: Partial<Save>): Save => ({ ...newSave(), ...part })
/** Of a player who has opened every gate. */
const openSave = saved({
  league: 4,
  flags: { firstQuest: true },
  puzzles: Object.fromEntries(regions.map(region => [`gym:${region}`, true])),
})

const visited = new Map<string, Interior>()
/** As such a player finds it; only the first visit builds it. */
function openInterior(kind: InteriorKind, id: number): Interior {
  const known = visited.get(`${kind} ${id}`) ?? buildInterior(kind, id, openSave)
  visited.set(`${kind} ${id}`, known)
  return known
}

function puzzleIn({ puzzleArea, region }: Interior) {
  if (!puzzleArea) return
  return buildPuzzleView(puzzleArea, 0, { seed: puzzleArea.key, difficulty: Math.floor(region / 4) })
}

/** The player's way through an interior with its people and its puzzle. */
function walkThrough(interior: Interior) {
  const { grid, npcs, spawn } = interior
  const puzzle = puzzleIn(interior)
  const people = npcs.filter(({ hidden }) => !hidden)
  return walkFrom(spawn, (x, z) => {
    const crowded = people.some(one => Math.hypot(one.x - x, one.z - z) < 0.65)
    return !crowded && grid.at(x, z) === 0 && !puzzle?.blocked(x, z)
  })
}

test.each(visits)('%s: one reaches the way out, everybody and everything', (kind, ids) => {
  for (const id of ids) {
    const interior = openInterior(kind, id)
    const reached = walkThrough(interior)
    const { exit, interact, npcs } = interior
    expect(reached(exit, 1.8), `way out of ${kind} ${id}`).toBeDefined()
    for (const thing of [...interact, ...(puzzleIn(interior)?.interact ?? [])]) {
      expect(reached(thing, thing.r), `${thing.id} in ${kind} ${id}`).toBeDefined()
    }
    for (const one of npcs) expect(reached(one, 1.2), `${one.id} in ${kind} ${id}`).toBeDefined()
  }
})

test.each(visits)('%s: nobody walks through anything that looks solid', (kind, ids) => {
  for (const id of ids) {
    const { group, grid, height } = openInterior(kind, id)
    // small plants give way, and what hangs above the head is in nobody's way
    const solid = cornersOf(group).filter(({ x, y, z }) => y > height(x, z) + 0.5 && y < height(x, z) + 1.5)
    const isOpen = ({ x, z }: Spot) => grid.at(x, z) === 0
    const inTheWay = solid.filter(({ x, z }) =>
      [-0.3, 0, 0.3].every(by => isOpen({ x: x + by, z }) && isOpen({ x, z: z + by })),
    )
    expect(inTheWay.slice(0, 3), `${kind} ${id}`).toEqual([])
  }
})

test('an arena opens the way to its leader the moment its puzzle is solved', () => {
  const save = newSave()
  const interior = buildInterior('arena', 3, save)
  const leader = interior.npcs.find(one => one.leader)!
  expect(interior.barrier?.visible).toBe(true)
  expect(walkThrough(interior)(leader, 1.2)).toBeUndefined()

  save.puzzles['gym:3'] = true
  expect(walkThrough(interior)(leader, 1.2)).toBeDefined()
  expect(buildInterior('arena', 3, save).barrier?.visible).toBe(false)
})

test('the league lets one go as far as one has won', () => {
  const save = newSave()
  const interior = buildInterior('league', 16, save)
  for (const won of [0, 1, 2, 3, 4]) {
    save.league = won
    const reached = walkThrough(interior)
    expect(interior.npcs.map(one => reached(one, 1.2) !== undefined)).toEqual(
      [0, 1, 2, 3, 4].map(stage => stage <= won),
    )
  }
})

test('champions and leaders stand on their stages, and everybody else on the floor', () => {
  const heights = (kind: InteriorKind) => {
    const { npcs, height, spawn } = buildInterior(kind, 0)
    return [spawn, ...npcs].map(({ x, z }) => height(x, z))
  }
  expect(heights('arena')).toEqual([0, 0, 0, 0.6])
  expect(heights('league')).toEqual([0, 0.5, 0.5, 0.5, 0.5, 0.5])
})

test('an interior remembers what was done in it', () => {
  const professor = (region: number, save?: Save) =>
    buildInterior('lab', region, save).npcs.find(one => one.professor)!.hidden
  expect([professor(0), professor(0, openSave), professor(5)]).toEqual([true, false, false])

  const found = saved({ found: { 'crystal:Flüsterhöhle:1': true }, chests: { 'cave:4': true } })
  const things = buildInterior('cave', 4, found).interact
  const light = (id: string) =>
    things.flatMap(thing => (thing.kind === 'crystal' && thing.id === id ? thing.light.intensity : []))
  expect([light('crystal0'), light('crystal1')]).toEqual([[1.1], [0.2]])
  const chest = things.find(thing => thing.kind === 'chest')!
  expect(chest.mesh.userData['lid'].rotation.x).toBe(-1.9)
})
