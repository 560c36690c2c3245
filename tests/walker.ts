/** Walks the player through a region with the keyboard alone, as somebody who knows the way. */
import type { Page } from 'playwright-core'
import type { World } from '../pukari/src/game/world.ts'
import { buildLayout, type Spot } from '../pukari/src/logic/layout.ts'
import { buildWalkGrid, FREE, type WalkGrid } from '../pukari/src/logic/walkgrid.ts'

/** Keys for the eight ways to push a stick, clockwise from straight on. */
const KEYS = [['w'], ['w', 'd'], ['d'], ['d', 's'], ['s'], ['s', 'a'], ['a'], ['a', 'w']]
/** Metres around a puzzle that is better walked round. */
const PUZZLE = 10
/** Cells from the player to the one that they head for. */
const AHEAD = 3

/** Where the player is and which way the camera looks, in a page that shows the world. */
export function whereabouts(page: Page) {
  return page.evaluate(() => {
    const hooks = globalThis as unknown as Record<'__pukari' | '__walk', { world: World } | undefined>
    const { current, player, cam, near } = (hooks.__pukari ?? hooks.__walk)!.world
    const { x = 0, z = 0 } = player?.root.position ?? {}
    const place = current && (current.type === 'region' ? current.region : current.kind)
    return { place, x, z, yaw: cam.yaw, near: near?.id }
  })
}

/** Runs until the player is offered the thing with this id, which lies near the target. */
export async function runTo(page: Page, region: number, target: Spot, thing: string): Promise<void> {
  const way = wayTo(region, target)
  let held: string[] = []
  const hold = async (keys: string[]) => {
    for (const key of held) if (!keys.includes(key)) await page.keyboard.up(key)
    for (const key of keys) if (!held.includes(key)) await page.keyboard.down(key)
    held = keys
  }
  for (;;) {
    const { x, z, yaw, near } = await whereabouts(page)
    if (near === thing) break
    const next = way(x, z)
    // the camera looks away from where it stands
    const turn = yaw + Math.PI - Math.atan2(next.x - x, next.z - z)
    await hold(['Shift', ...KEYS[(Math.round(turn / (Math.PI / 4)) + 800) % 8]!])
    await page.waitForTimeout(40)
  }
  await hold([])
}

/** Tells for each spot where to head next. */
function wayTo(region: number, target: Spot): (x: number, z: number) => Spot {
  const L = buildLayout(region)
  const grid = buildWalkGrid(L)
  const { N } = grid
  const steps = new Int32Array(N * N).fill(-1)
  const goal = grid.idx(target.x, target.z)
  steps[goal] = 0
  const queue = [goal]
  const middle = (cell: number) => ({ x: (cell % N) - N / 2 + 0.5, z: Math.floor(cell / N) - N / 2 + 0.5 })
  const isOpen = (cell: number) => {
    const { x, z } = middle(cell)
    if (L.puzzle && Math.hypot(x - L.puzzle.x, z - L.puzzle.z) < PUZZLE) return false
    return hasRoom(grid, x, z)
  }
  for (const cell of queue) {
    for (const next of [cell + 1, cell - 1, cell + N, cell - N]) {
      if (steps[next] !== -1 || !isOpen(next)) continue
      steps[next] = steps[cell]! + 1
      queue.push(next)
    }
  }
  const closer = (cell: number) => {
    const around = [
      cell + 1,
      cell - 1,
      cell + N,
      cell - N,
      cell + N + 1,
      cell + N - 1,
      cell - N + 1,
      cell - N - 1,
    ]
    const reached = around.filter(next => steps[next]! >= 0)
    return reached.reduce(
      (best, next) => (steps[next]! < steps[best]! || steps[best]! < 0 ? next : best),
      cell,
    )
  }
  return (x, z) => {
    let cell = grid.idx(x, z)
    for (let i = 0; i < AHEAD; i++) cell = closer(cell)
    return cell === goal ? target : middle(cell)
  }
}

/** Also for the shoulders. */
function hasRoom(grid: WalkGrid, x: number, z: number): boolean {
  return [-1, 0, 1].every(dx => [-1, 0, 1].every(dz => grid.at(x + dx, z + dz) === FREE))
}
