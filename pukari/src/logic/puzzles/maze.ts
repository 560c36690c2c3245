/** The hedge maze. */
import type { Rng } from '../../core/rng.ts'
import { type Cell, cellKey, DIRS, type Dir, type Grid, isInside, OPPOSITE, STEP, sameCell } from './grid.ts'

/** A hedge maze with exactly one way between any two places. */
export interface MazePuzzle extends Grid {
  kind: 'maze'
  /** The closed sides of each cell. */
  walls: Record<string, Record<Dir, boolean>>
  start: Cell
  goal: Cell
  /** The cells from the start to the goal. */
  path: Cell[]
  /** The junctions on the path, which glowing leaves mark. */
  glow: Cell[]
  /** Set by whoever sees the player reach the goal. */
  solved: boolean
}

/** Cells a side, by difficulty. */
const SIZES = [6, 7, 8, 9]

export function makeMaze(rng: Rng, difficulty: number): MazePuzzle {
  const side = SIZES[difficulty]!
  const maze: MazePuzzle = {
    kind: 'maze',
    w: side,
    h: side,
    walls: {},
    start: [0, side - 1],
    goal: [side - 1, 0],
    path: [],
    glow: [],
    solved: false,
  }
  for (let y = 0; y < side; y++) {
    for (let x = 0; x < side; x++) maze.walls[cellKey(x, y)] = { n: true, e: true, s: true, w: true }
  }
  carve(maze, rng)
  maze.path = solveMaze(maze)!
  maze.glow = maze.path.filter(cell => openSides(maze, cell).length > 2).map(([x, y]) => [x, y])
  return maze
}

function carve(maze: MazePuzzle, rng: Rng): void {
  const visited = new Set([cellKey(...maze.start)])
  const trail = [maze.start]
  while (trail.length > 0) {
    const here = trail.at(-1)!
    const dir = rng.shuffle([...DIRS]).find(dir => {
      const next = neighbour(here, dir)
      return isInside(maze, ...next) && !visited.has(cellKey(...next))
    })
    if (!dir) {
      trail.pop()
      continue
    }
    const next = neighbour(here, dir)
    maze.walls[cellKey(...here)]![dir] = false
    maze.walls[cellKey(...next)]![OPPOSITE[dir]] = false
    visited.add(cellKey(...next))
    trail.push(next)
  }
}

function neighbour([x, y]: Cell, dir: Dir): Cell {
  return [x + STEP[dir][0], y + STEP[dir][1]]
}

function openSides(maze: MazePuzzle, cell: Cell): Dir[] {
  const walls = maze.walls[cellKey(...cell)]!
  return DIRS.filter(dir => !walls[dir])
}

/** The cells from the start to the goal, or null when there is no way. */
export function solveMaze(maze: MazePuzzle): Cell[] | null {
  const cameFrom = new Map<string, Cell | null>([[cellKey(...maze.start), null]])
  const queue = [maze.start]
  for (const here of queue) {
    if (sameCell(here, maze.goal)) return wayTo(here, cameFrom)
    for (const dir of openSides(maze, here)) {
      const next = neighbour(here, dir)
      if (cameFrom.has(cellKey(...next))) continue
      cameFrom.set(cellKey(...next), here)
      queue.push(next)
    }
  }
  return null
}

function wayTo(goal: Cell, cameFrom: ReadonlyMap<string, Cell | null>): Cell[] {
  const way: Cell[] = []
  for (let cell: Cell | null = goal; cell; cell = cameFrom.get(cellKey(...cell)) ?? null) way.push(cell)
  return way.reverse()
}
