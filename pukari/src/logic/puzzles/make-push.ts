/** Makes puzzles with blocks to push. */
import type { Rng } from '../../core/rng.ts'
import { type Cell, cellKey, DIRS, type Grid, isInside, STEP, sameCell } from './grid.ts'
import type { PushPuzzle } from './push.ts'
import { solvePush } from './solve-push.ts'

/** By difficulty. */
const PLATES = [
  { side: 6, blocks: 2 },
  { side: 7, blocks: 2 },
  { side: 8, blocks: 3 },
  { side: 8, blocks: 3 },
]
const ICE = [
  { side: 7, blocks: 1 },
  { side: 7, blocks: 1 },
  { side: 7, blocks: 2 },
  { side: 7, blocks: 2 },
]

/** Of slides laid out by chance, one in some two hundred is worth playing. */
const ICE_ATTEMPTS = 10_000

export function makePlates(rng: Rng, difficulty: number): PushPuzzle {
  const { side, blocks } = PLATES[difficulty]!
  for (let attempt = 0; attempt < 400; attempt++) {
    const { walls, free } = clearing(rng, side, 0.06)
    // The free cells are already shuffled: the first ones become plates and the next one the
    // player's place, so the player never starts the backward walk on a plate.
    const puzzle = pullApart(rng, { w: side, h: side, walls, plates: free.slice(0, blocks) }, free[blocks]!)
    if (puzzle) return puzzle
  }
  return smallest('plates')
}

export function makeIce(rng: Rng, difficulty: number): PushPuzzle {
  const { side, blocks } = ICE[difficulty]!
  for (let attempt = 0; attempt < ICE_ATTEMPTS; attempt++) {
    const { walls, free } = clearing(rng, side, 0.08)
    const plates = free.slice(0, blocks)
    const icy = free.slice(blocks, 2 * blocks)
    // Comparing by identity works because `icy` holds the very arrays of `free`. The player may
    // stand on a plate, but not on a block.
    const standable = free.filter(cell => !icy.includes(cell))
    const player = standable[Math.floor(rng.next() * standable.length)]!
    const puzzle = pushPuzzle('ice', { w: side, h: side, walls, plates }, icy, player)
    // Unlike plates, ice is laid out forwards and may have no solution, so the solver has to find
    // one of at most 18 pushes. Ways shorter than 3 are too easy and rejected.
    const way = solvePush(puzzle, 18)
    if (way && way.length >= 3) return puzzle
  }
  return smallest('ice')
}

interface Field extends Grid {
  walls: string[]
  plates: Cell[]
}

/**
 * The cells are copied because `pullApart` passes blocks that may share arrays with the plates,
 * and because `start` must stay as it is while the puzzle is played.
 */
function pushPuzzle(kind: PushPuzzle['kind'], field: Field, blocks: Cell[], player: Cell): PushPuzzle {
  const copy = (cells: readonly Cell[]) => cells.map(([x, y]): Cell => [x, y])
  return {
    kind,
    ...field,
    plates: copy(field.plates),
    blocks: copy(blocks),
    player: [...player],
    start: { blocks: copy(blocks), player: [...player] },
    moves: 0,
  }
}

/** A square with some pillars, and its free cells in random order. */
function clearing(rng: Rng, side: number, pillarShare: number): { walls: string[]; free: Cell[] } {
  const cells = Array.from({ length: side * side }, (_, i): Cell => [i % side, Math.floor(i / side)])
  // Shifting by one leaves out the outermost cells, so pillars stand only further in: with side 6,
  // x and y run from 1 to 4.
  const inner = cells.filter(([x, y]) => isInside({ w: side - 2, h: side - 2 }, x - 1, y - 1))
  const pillars = rng.shuffle(inner).slice(0, Math.floor(side * side * pillarShare))
  const free = rng.shuffle(cells.filter(cell => !pillars.includes(cell)))
  return { walls: [...ring(side), ...pillars.map(([x, y]) => cellKey(x, y))], free }
}

/**
 * The corners are left out, since steps never go diagonally.
 */
function ring(side: number): string[] {
  const along = Array.from({ length: side }, (_, i) => i)
  return [
    ...along.flatMap(x => [cellKey(x, -1), cellKey(x, side)]),
    ...along.flatMap(y => [cellKey(-1, y), cellKey(side, y)]),
  ]
}

/**
 * Plays backwards from the solved puzzle: the player walks about and pulls blocks off their plates. Pushed
 * back the same way they solve it. Null when too little moved.
 */
function pullApart(rng: Rng, field: Field, from: Cell): PushPuzzle | null {
  // Only the list is new; the cells are still those of the plates. Entries may be replaced but not
  // changed in place.
  const blocks = [...field.plates]
  let player = from
  let pulls = 0
  for (let step = 0; step < 220; step++) {
    const [dx, dy] = STEP[rng.pick(DIRS)]
    const [x, y] = player
    const next: Cell = [x + dx, y + dy]
    if (!isInside(field, ...next) || field.walls.includes(cellKey(...next))) continue
    if (blocks.some(block => sameCell(block, next))) continue
    // A block on the side the player walks away from can be pulled along. With the player at 2,2
    // stepping east and a block at 1,2, the block moves to 2,2 and the player to 3,2; a push west
    // undoes just that.
    const behind = blocks.findIndex(block => sameCell(block, [x - dx, y - dy]))
    if (behind >= 0 && rng.next() < 0.7) {
      blocks[behind] = player
      pulls++
    }
    player = next
  }

  const puzzle = pushPuzzle('plates', field, blocks, player)
  // Measures each block against the plate it began on, which shares its index.
  const distance = blocks.reduce((sum, [x, y], i) => {
    const [px, py] = field.plates[i]!
    return sum + Math.abs(x - px) + Math.abs(y - py)
  }, 0)
  // Blocks are interchangeable when solving, so a plate covered by another plate's block counts as
  // untouched too.
  const untouched = field.plates.some(plate => blocks.some(block => sameCell(block, plate)))
  return pulls >= 6 && distance >= 4 && !untouched ? puzzle : null
}

function smallest(kind: PushPuzzle['kind']): PushPuzzle {
  // Solvable for both kinds by pushing east: a stone needs two pushes, while ice slides from 2,2
  // to 4,2 in one and stops at the ring.
  return pushPuzzle(kind, { w: 5, h: 5, walls: ring(5), plates: [[4, 2]] }, [[2, 2]], [1, 2])
}
