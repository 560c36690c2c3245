/** What buttons and directions are called, and where they lie in the browser's standard layout. */

export const NAMES = {
  a: 0,
  b: 1,
  x: 2,
  y: 3,
  lb: 4,
  rb: 5,
  lt: 6,
  rt: 7,
  select: 8,
  start: 9,
  l3: 10,
  r3: 11,
} as const

export type Button = keyof typeof NAMES

export const BTN = Object.keys(NAMES) as readonly Button[]

/** The cross lies on the buttons from 12 on, in the order of the directions. */
export const CROSS = 12

export const UP = 0
export const DOWN = 1
export const LEFT = 2
export const RIGHT = 3

export type Direction = typeof UP | typeof DOWN | typeof LEFT | typeof RIGHT

export const DIRECTIONS = [UP, DOWN, LEFT, RIGHT] as const

export const WAYS = ['up', 'down', 'left', 'right'] as const

export const isButton = (name: string): name is Button => Object.hasOwn(NAMES, name)
