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
export function pushBlock(s: PushPuzzle, index: number, dir: Dir): boolean {
  const block = s.blocks[index]
  if (!block) return false
  const [dx, dy] = STEP[dir]
  let [x, y] = block
  if (!isFree(s, x + dx, y + dy)) return false
  do {
    x += dx
    y += dy
  } while (s.kind === 'ice' && isFree(s, x + dx, y + dy))
  s.blocks[index] = [x, y]
  s.player = block
  s.moves++
  return true
}

function isFree(s: PushPuzzle, x: number, y: number): boolean {
  return isInside(s, x, y) && !s.walls.includes(cellKey(x, y)) && !holdsBlock(s, [x, y])
}

function holdsBlock(s: PushPuzzle, cell: Cell): boolean {
  return s.blocks.some(block => sameCell(block, cell))
}

export function pushSolved(s: PushPuzzle): boolean {
  return s.plates.every(plate => holdsBlock(s, plate))
}

export function resetPush(s: PushPuzzle): void {
  s.blocks = s.start.blocks.map(([x, y]) => [x, y])
  s.player = [...s.start.player]
  s.moves = 0
}
