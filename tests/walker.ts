/** Walks the player through a region with the keyboard alone, as somebody who knows the way and goes round people. */
import type { Page } from 'playwright-core'
import type { World } from '../pukari/src/game/world.ts'
import { buildLayout, type Spot } from '../pukari/src/logic/layout.ts'
import { buildWalkGrid, FREE, type WalkGrid } from '../pukari/src/logic/walkgrid.ts'
import { frames } from './site.ts'

/** Keys for the eight ways to push a stick, clockwise from straight on. */
const KEYS = [['w'], ['w', 'd'], ['d'], ['d', 's'], ['s'], ['s', 'a'], ['a'], ['a', 'w']]
/** Metres around a puzzle that is better walked round. */
const PUZZLE = 10
/** Metres around somebody's middle where one would run into them. */
const PERSON = 1.8
/** More steps than any way has: through people only where nothing leads round them. */
const THROUGH = 1e6
/** Cells from the player to the one that they head for. */
const AHEAD = 2

/** Where the player and everybody else is and which way the camera looks, in a page that shows the world. */
export function whereabouts(page: Page) {
  return page.evaluate(() => {
    const hooks = globalThis as unknown as Record<
      '__pukari' | '__walk',
      { world: World; busy: number } | undefined
    >
    const { world, busy } = (hooks.__pukari ?? hooks.__walk)!
    const { current, player, cam, near, npcs } = world
    const { x = 0, z = 0 } = player?.root.position ?? {}
    // keys that are pressed before the way there has ended are forgotten
    const place = busy === 0 && current && (current.type === 'region' ? current.region : current.kind)
    const people = npcs.map(({ ch }) => ({ x: ch.root.position.x, z: ch.root.position.z }))
    return { place, x, z, people, yaw: cam.yaw, near: near?.id }
  })
}

/** Runs to the thing with this id, which lies near the target, and leaves the region through it. */
export async function leave(page: Page, region: number, target: Spot, thing: string): Promise<void> {
  const way = wayTo(region, target)
  let held: string[] = []
  const hold = async (keys: string[]) => {
    for (const key of held) if (!keys.includes(key)) await page.keyboard.up(key)
    for (const key of keys) if (!held.includes(key)) await page.keyboard.down(key)
    held = keys
  }
  for (;;) {
    const { place, x, z, people, yaw, near } = await whereabouts(page)
    if (place !== region) break
    if (near === thing) {
      await hold([])
      await page.keyboard.press('e')
      // heard by then: a second press would be for whatever lies behind the door
      await frames(page)
    } else {
      const next = way(x, z, people)
      // the camera looks away from where it stands
      const turn = yaw + Math.PI - Math.atan2(next.x - x, next.z - z)
      await hold(['Shift', ...KEYS[(Math.round(turn / (Math.PI / 4)) + 800) % 8]!])
    }
    await page.waitForTimeout(40)
  }
  await hold([])
}

/** Tells for each spot where to head next, given where people stand. */
function wayTo(region: number, target: Spot): (x: number, z: number, people: readonly Spot[]) => Spot {
  const L = buildLayout(region)
  const grid = buildWalkGrid(L)
  const { N } = grid
  const middle = (cell: number) => ({ x: (cell % N) - N / 2 + 0.5, z: Math.floor(cell / N) - N / 2 + 0.5 })
  const isOpen = Array.from(grid.g, (_, cell) => {
    const { x, z } = middle(cell)
    return hasRoom(grid, x, z) && !(L.puzzle && Math.hypot(x - L.puzzle.x, z - L.puzzle.z) < PUZZLE)
  })
  const goal = grid.idx(target.x, target.z)

  return (x, z, people) => {
    const isTaken = (cell: number) => {
      const spot = middle(cell)
      return people.some(one => Math.hypot(one.x - spot.x, one.z - spot.z) < PERSON)
    }
    const steps = countSteps(N, goal, isOpen, isTaken)
    let cell = grid.idx(x, z)
    for (let i = 0; i < AHEAD; i++) {
      cell = around(N, cell).reduce((best, next) => (steps[next]! < steps[best]! ? next : best), cell)
    }
    return cell === goal ? target : middle(cell)
  }
}

/** From each open cell to the goal; cells that are taken come last. */
function countSteps(
  N: number,
  goal: number,
  isOpen: readonly boolean[],
  isTaken: (cell: number) => boolean,
): Float64Array {
  const steps = new Float64Array(N * N).fill(Number.POSITIVE_INFINITY)
  steps[goal] = 0
  for (let queue = [goal]; queue.length > 0; ) {
    const taken: number[] = []
    for (const cell of queue) {
      for (const next of [cell + 1, cell - 1, cell + N, cell - N]) {
        if (steps[next] !== Number.POSITIVE_INFINITY || !isOpen[next]) continue
        const through = isTaken(next)
        steps[next] = steps[cell]! + (through ? THROUGH : 1)
        ;(through ? taken : queue).push(next)
      }
    }
    queue = taken
  }
  return steps
}

const around = (N: number, cell: number) =>
  [1, -1, N, -N, N + 1, N - 1, 1 - N, -N - 1].map(step => cell + step)

/** Also for the shoulders. */
function hasRoom(grid: WalkGrid, x: number, z: number): boolean {
  return [-1, 0, 1].every(dx => [-1, 0, 1].every(dz => grid.at(x + dx, z + dz) === FREE))
}
