/** x grows to the east, y to the south. */
export type Cell = [x: number, y: number]

/**
 * The push solver's neighbour table follows this order, and its walk counts on exactly four
 * entries.
 */
export const DIRS = ['n', 's', 'w', 'e'] as const
export type Dir = (typeof DIRS)[number]

export const STEP: Readonly<Record<Dir, Readonly<Cell>>> = { n: [0, -1], s: [0, 1], w: [-1, 0], e: [1, 0] }
export const OPPOSITE: Readonly<Record<Dir, Dir>> = { n: 's', s: 'n', w: 'e', e: 'w' }

export interface Grid {
  w: number
  h: number
}

/**
 * Also used for cells outside the grid: the ring of walls has keys such as `-1,0`.
 */
export function cellKey(x: number, y: number): string {
  return `${x},${y}`
}

export function isInside({ w, h }: Grid, x: number, y: number): boolean {
  return x >= 0 && x < w && y >= 0 && y < h
}

export function sameCell([ax, ay]: Readonly<Cell>, [bx, by]: Readonly<Cell>): boolean {
  return ax === bx && ay === by
}
