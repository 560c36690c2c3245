/** The puzzle of blocks and plates, also on ice. */
import { type Cell, cellKey, type Dir, type Grid, isInside, STEP, sameCell } from './grid.ts'

/** Blocks to be pushed onto plates; blocks of ice slide until something stops them. */
export interface PushPuzzle extends Grid {
  kind: 'plates' | 'ice'
  /** Cell keys: the ring around the grid, then the pillars in it. */
  walls: string[]
  plates: Cell[]
  blocks: Cell[]
  /** Where the last push left the player. */
  player: Cell
  /** What a reset brings back. */
  start: { blocks: Cell[]; player: Cell }
  /** Pushes made. */
  moves: number
}

/** False, and nothing changes, when something stands in the way. */
export function pushBlock(puzzle: PushPuzzle, index: number, dir: Dir): boolean {
  const block = puzzle.blocks[index]
  if (!block) return false
  const [dx, dy] = STEP[dir]
  let [x, y] = block
  if (!isFree(puzzle, x + dx, y + dy)) return false
  do {
    x += dx
    y += dy
  } while (puzzle.kind === 'ice' && isFree(puzzle, x + dx, y + dy))
  puzzle.blocks[index] = [x, y]
  puzzle.player = block
  puzzle.moves++
  return true
}

function isFree(puzzle: PushPuzzle, x: number, y: number): boolean {
  return isInside(puzzle, x, y) && !puzzle.walls.includes(cellKey(x, y)) && !holdsBlock(puzzle, [x, y])
}

function holdsBlock(puzzle: PushPuzzle, cell: Cell): boolean {
  return puzzle.blocks.some(block => sameCell(block, cell))
}

export function pushSolved(puzzle: PushPuzzle): boolean {
  return puzzle.plates.every(plate => holdsBlock(puzzle, plate))
}

export function resetPush(puzzle: PushPuzzle): void {
  puzzle.blocks = puzzle.start.blocks.map(([x, y]) => [x, y])
  puzzle.player = [...puzzle.start.player]
  puzzle.moves = 0
}
