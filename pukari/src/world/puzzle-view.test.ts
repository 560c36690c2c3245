/*
 * Plays the puzzles through the same view that the game shows, on foot and without setting their
 * state by hand. A solver supplies the moves, and a simulated player walks within reach of each
 * thing before acting, so a test also fails when the way is blocked. The player's place carries
 * over from one action to the next. The later tests look at single rules: mirrors that share a
 * cell, solved puzzles, blocks at the edge, the order of plates and the angle of the mirrors.
 */
import './fixtures/page.ts'

import { expect, test } from 'vitest'
import { REGIONS } from '../data/regions.ts'
import { THREE } from '../engine/three.ts'
import { type CrystalPuzzle, type Push, solve, traceBeam } from '../logic/puzzles.ts'
import { walkFrom } from './fixtures/walk.ts'
import { buildPuzzleView } from './puzzle-view.ts'
import type { PuzzleArea, PuzzleResult, PuzzleThing, PuzzleView } from './types.ts'

/** Away from the origin, so that no place relative to the area is taken for one in the world. */
const MIDDLE = { x: 20, z: -10 }

/**
 * The key is also the seed, so a test that names a key chooses the layout with it.
 */
const build = (kind: PuzzleArea['kind'], key: string, difficulty = 0, solved = false) =>
  buildPuzzleView({ ...MIDDLE, kind, key }, 3, { seed: key, difficulty, solved })

/** Somebody who comes from the south, and can only do what a player can. */
function playerOf(view: PuzzleView) {
  // South is +z. This place is kept for all actions of one player, so each walk starts where the
  // last one ended.
  let here = { x: MIDDLE.x, z: MIDDLE.z + 13 }
  const reach = (x: number, z: number, r: number, fits?: (x: number, z: number) => boolean) => {
    // Keeps the search within 15 metres of the middle; the start, at 13, must lie inside.
    const near = (px: number, pz: number) => Math.hypot(px - MIDDLE.x, pz - MIDDLE.z) < 15
    const place = walkFrom(here, (px, pz) => near(px, pz) && !view.blocked(px, pz))({ x, z }, r, fits)
    if (!place) throw new Error(`There is no way to ${x}, ${z}.`)
    here = place
  }
  const use = (thing: PuzzleThing, fits?: (x: number, z: number) => boolean) => {
    reach(thing.x, thing.z, thing.r, fits)
    // Acts from the spot that was really reached, which decides, for instance, to which side a
    // block goes.
    return view.act(thing, here)
  }
  return {
    // Without an index the first thing with that action is taken, which suits the lever and the
    // goal.
    use: (act: PuzzleThing['act'], idx?: number) =>
      use(view.interact.find(thing => thing.act === act && (idx === undefined || thing.idx === idx))!),
    push({ block, dir }: Push) {
      // Looked up anew for each push, because blocks move; the block's number is its place in the
      // list.
      const thing = view.dynamicInteract()[block]!
      const behind = { n: [0, 1], s: [0, -1], w: [1, 0], e: [-1, 0] }[dir] as [number, number]
      return use(thing, (x, z) => {
        const [dx, dz] = [x - thing.x, z - thing.z]
        // The player must stand clearly on the side opposite to the push, not near a diagonal. For
        // 'n', an offset of (0.5, 1.2) fits, as 1.2 > 0.6, while (1.2, 1.2) does not, as 1.2 <
        // 1.3.
        const along = dx * behind[0] + dz * behind[1]
        return along > Math.abs(dx * behind[1]) + Math.abs(dz * behind[0]) + 0.1
      })
    },
    stepOn(plate: number) {
      const { n } = view.state as { n: number }
      // The plates are 2.4 apart and centred: of four, plate 0 lies at -3.6 from the middle.
      const x = MIDDLE.x + 2.4 * (plate - (n - 1) / 2)
      // Steps away from the row first, since standing on a plate counts only once; otherwise the
      // same plate could not be entered twice running.
      view.step(x, MIDDLE.z + 4)
      return view.step(x, MIDDLE.z + 1)
    },
  }
}

/** Plays the puzzle to its end, and answers what every action brought. */
function play(view: PuzzleView): (PuzzleResult | undefined)[] {
  const player = playerOf(view)
  // What the solution means depends on the kind: pushes, numbers of things to use in turn, or, for
  // runes, how often to turn each stone. The maze needs none of it, only a way to the goal.
  const way = solve(view.state)!
  const numbers = way as number[]
  switch (view.state.kind) {
    case 'plates':
    case 'ice':
      // The method can be handed over bare as it uses no `this` and ignores the index that map
      // adds. `use` would take that index for its own, hence the arrow functions below.
      return (way as Push[]).map(player.push)
    case 'switches':
      return numbers.map(lantern => player.use('press', lantern))
    case 'order':
      return numbers.map(player.stepOn)
    case 'runes':
      // With [2, 0, 1] the first stone is turned twice, the second not at all and the third once.
      return numbers.flatMap((turns, stone) =>
        Array.from({ length: turns }, () => player.use('rotate', stone)),
      )
    case 'crystals':
      return numbers.map(mirror => player.use('mirror', mirror))
    case 'maze':
      return [player.use('goal')]
  }
}

const everyPuzzle = REGIONS.flatMap(({ id, puzzle, gym }): [string, PuzzleArea['kind'], number][] => [
  [`region:${id}`, puzzle.kind, id],
  [`gym:${id}`, gym.mechanic, id],
])

test.each(everyPuzzle)('%s: the %s can be solved on foot', (key, kind, region) => {
  // The difficulty rises every four regions: 3 gives 0, 4 gives 1 and 11 gives 2.
  const view = build(kind, key, Math.floor(region / 4))
  const results = play(view)
  // Taken off the list, so that the loop below sees only the steps before the last; none of them
  // may report the puzzle as solved.
  const last = results.pop()
  expect(last).toEqual({ sound: 'solve', solved: true })
  expect(view.solved).toBe(true)
  for (const result of results)
    expect(result).toEqual({ sound: kind === 'plates' || kind === 'ice' ? 'push' : 'puzzle' })
})

test('of two mirrors in one cell only the one that meets the light stands there', () => {
  const { state, interact } = build('crystals', 'gym:11', 2)
  // Strings, because a Set would count two objects with equal coordinates as different.
  const cells = new Set((state as CrystalPuzzle).mirrors.map(({ x, y }) => `${x},${y}`))
  // Makes sure that this seed really puts two mirrors into one cell; without that the next check
  // would prove nothing.
  expect(cells.size).toBeLessThan((state as CrystalPuzzle).mirrors.length)
  expect(interact).toHaveLength(cells.size)
})

test('a solved puzzle stays solved, also on the next visit', () => {
  const before = build('plates', 'region:2')
  play(before)
  // The view just played and one built as solved must behave alike: no block to push, nothing left
  // to solve.
  for (const view of [before, build('plates', 'region:2', 0, true)]) {
    expect(view.dynamicInteract()).toEqual([])
    const lever = view.interact.find(thing => thing.act === 'reset')!
    expect(view.act(lever, MIDDLE)).toEqual({ text: 'Das Rätsel ist bereits gelöst.' })
    expect(solve(view.state)).toEqual([])
  }
})

test('a block that is blocked stays, and the lever brings all back', () => {
  const view = build('plates', 'region:2')
  const player = playerOf(view)
  const start = view.dynamicInteract()
  const [first] = solve(view.state) as Push[]
  player.push(first!)
  expect(view.dynamicInteract()).not.toEqual(start)
  expect(player.use('reset')).toEqual({
    sound: 'puzzle',
    text: 'Alles wurde in die Ausgangslage zurückgesetzt.',
  })
  expect(view.dynamicInteract()).toEqual(start)

  // to the edge, and against it
  const block = view.dynamicInteract()[0]!
  // From far to the south the block is pushed the same way nine times, which is enough to reach
  // the edge. Only the last push has to fail.
  const results = Array.from({ length: 9 }, () => view.act(view.dynamicInteract()[0]!, { x: block.x, z: 99 }))
  expect(results.at(-1)?.sound).toBe('error')
})

test('a wrong plate starts the row again; standing on a plate counts once', () => {
  const view = build('order', 'region:3')
  const player = playerOf(view)
  const [first, second, third] = solve(view.state) as [number, number, number]
  const progress = () => (view.state as { progress: number }).progress
  player.stepOn(first)
  player.stepOn(second)
  // The same formula as in stepOn, for four plates. The step is 0.1 to the side on the plate where
  // the player already stands, so progress stays at 2.
  const x = MIDDLE.x + 2.4 * (second - 1.5)
  expect(view.step(x + 0.1, MIDDLE.z + 1)).toBeUndefined()
  expect(progress()).toBe(2)
  expect(player.stepOn(first)).toEqual({ sound: 'error', text: 'Die Platten erlöschen wieder.' })
  // After the mistake the row begins at the first plate again, so even the plate that was due
  // before is now wrong.
  expect(player.stepOn(third)?.sound).toBe('error')
  expect(progress()).toBe(0)
})

test('mirrors are turned as the beam of light is reflected', () => {
  const view = build('crystals', 'region:5', 1)
  play(view)
  // Brings the mirrors up to date before their matrices are read below.
  view.update(10)
  const { state } = view
  if (state.kind !== 'crystals') throw new Error('Another puzzle came.')
  // Takes the first instanced mesh among the children for the mirrors; another one placed before
  // them would break this test.
  const mirrors = view.group.children.find(
    child => child instanceof THREE.InstancedMesh,
  ) as THREE.InstancedMesh
  const steps = { n: [0, -1], s: [0, 1], w: [-1, 0], e: [1, 0] } as const
  const { cells } = traceBeam(state)
  // Collects each cell where the beam meets a mirror and goes on, with its direction before and
  // after. The mirror's index in the state must also be that of its instance.
  const bends = cells.flatMap((cell, i) => {
    const next = cells[i + 1]
    const mirror = state.mirrors.findIndex(({ x, y }) => x === cell.x && y === cell.y)
    return next && mirror >= 0 ? [{ mirror, from: steps[cell.dir], to: steps[next.dir] }] : []
  })
  // Without a bend the loop below would check nothing and pass.
  expect(bends.length).toBeGreaterThan(1)
  for (const { mirror, from, to } of bends) {
    const frame = new THREE.Matrix4()
    mirrors.getMatrixAt(mirror, frame)
    // A mirror faces +z before it is turned. Light going east, (1, 0), on a face towards (-0.71,
    // 0.71) leaves as (0, 1), to the south; which of its two sides is taken makes no difference.
    const face = new THREE.Vector3(0, 0, 1).transformDirection(frame)
    const light = new THREE.Vector3(from[0], 0, from[1]).reflect(face)
    // Rounding can give -0, which toEqual tells apart from 0; adding 0 removes the sign.
    expect([light.x, light.z].map(part => Math.round(part) + 0)).toEqual([...to])
  }
})
