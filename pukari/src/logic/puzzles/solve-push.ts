/** Solves puzzles with blocks to push. */
import { type Cell, cellKey, DIRS, type Dir, isInside, OPPOSITE, STEP } from './grid.ts'
import type { PushPuzzle } from './push.ts'

export interface Push {
  block: number
  dir: Dir
}

/** The blocks' cells in their order, and a cell of the area that the player can walk in. */
interface Position {
  blocks: number[]
  player: number
  before?: Position
  push?: Push
}

/** After so many the search gives up. */
const MAX_POSITIONS = 200_000

/**
 * A shortest way to cover all plates. Null says that none was found with `maxPushes`, or before the search gave up:
 * there may still be one.
 */
export function solvePush(puzzle: PushPuzzle, maxPushes = 40): Push[] | null {
  const { w, h } = puzzle
  const numberOf = ([x, y]: Readonly<Cell>) => y * w + x
  const neighbours = neighboursOf(puzzle)
  const plates = puzzle.plates.map(numberOf)
  const occupied = new Uint8Array(w * h)
  const stack = new Int32Array(w * h)
  const walkable = new Uint32Array(w * h)
  const walkableAfter = new Uint32Array(w * h)
  let stamp = 0

  /** Stamps all cells that can be walked to from `from` and names the area by the smallest of them. */
  function explore(reached: Uint32Array, from: number): number {
    stamp++
    let smallest = from
    let waiting = 1
    stack[0] = from
    reached[from] = stamp
    while (waiting > 0) {
      const cell = stack[--waiting]!
      if (cell < smallest) smallest = cell
      for (let dir = 0; dir < 4; dir++) {
        const next = neighbours[4 * cell + dir]!
        if (next < 0 || occupied[next] || reached[next] === stamp) continue
        reached[next] = stamp
        stack[waiting++] = next
      }
    }
    return smallest
  }

  /** The blocks look alike: which one stands where makes no other position. */
  function keyOf(blocks: readonly number[], player: number): number {
    return blocks.toSorted((a, b) => a - b).reduce((key, cell) => key * w * h + cell, player)
  }

  function pushesFrom({ blocks, player }: Position, found: (next: Position) => void): void {
    for (const cell of blocks) occupied[cell] = 1
    explore(walkable, player)
    const here = stamp
    blocks.forEach((from, block) => {
      DIRS.forEach((dir, at) => {
        const behind = neighbours[4 * from + DIRS.indexOf(OPPOSITE[dir])]!
        if (behind < 0 || walkable[behind] !== here) return
        let to = from
        for (let next = neighbours[4 * to + at]!; next >= 0 && !occupied[next]; ) {
          to = next
          if (puzzle.kind !== 'ice') break
          next = neighbours[4 * to + at]!
        }
        if (to === from) return
        occupied[from] = 0
        occupied[to] = 1
        found({ blocks: blocks.with(block, to), player: explore(walkableAfter, from), push: { block, dir } })
        occupied[to] = 0
        occupied[from] = 1
      })
    })
    for (const cell of blocks) occupied[cell] = 0
  }

  const blocks = puzzle.blocks.map(numberOf)
  for (const cell of blocks) occupied[cell] = 1
  const start: Position = { blocks, player: explore(walkable, numberOf(puzzle.player)) }
  for (const cell of blocks) occupied[cell] = 0

  const seen = new Set([keyOf(start.blocks, start.player)])
  let level = [start]
  for (let pushes = 0; level.length > 0 && pushes <= maxPushes && seen.size <= MAX_POSITIONS; pushes++) {
    const nextLevel: Position[] = []
    for (const position of level) {
      if (plates.every(plate => position.blocks.includes(plate))) return wayTo(position)
      pushesFrom(position, next => {
        const key = keyOf(next.blocks, next.player)
        if (seen.has(key)) return
        seen.add(key)
        nextLevel.push({ ...next, before: position })
      })
    }
    level = nextLevel
  }
  return null
}

/** Four entries a cell, in the order of `DIRS`; -1 where the grid ends or a pillar stands. */
function neighboursOf(puzzle: PushPuzzle): Int32Array {
  const walls = new Set(puzzle.walls)
  const neighbours = new Int32Array(4 * puzzle.w * puzzle.h)
  for (let cell = 0; cell < puzzle.w * puzzle.h; cell++) {
    DIRS.forEach((dir, at) => {
      const x = (cell % puzzle.w) + STEP[dir][0]
      const y = Math.floor(cell / puzzle.w) + STEP[dir][1]
      neighbours[4 * cell + at] = isInside(puzzle, x, y) && !walls.has(cellKey(x, y)) ? y * puzzle.w + x : -1
    })
  }
  return neighbours
}

function wayTo(position: Position): Push[] {
  const pushes: Push[] = []
  for (let at: Position | undefined = position; at?.push; at = at.before) pushes.push(at.push)
  return pushes.reverse()
}
