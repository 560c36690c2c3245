/** The eight element types, what they do to each other, and the nine moves. */

/** With the symbol that stands before names. The regional forms count through them in this order. */
export const TYPES = {
  normal: '⭐',
  feuer: '🔥',
  wasser: '💧',
  pflanze: '🌱',
  elektro: '⚡',
  gestein: '🪨',
  flug: '🪽',
  geist: '👻',
} as const

export type TypeId = keyof typeof TYPES

interface Move {
  name: string
  type: TypeId
  power: number
}

export const MOVES = {
  stoss: { name: 'Kugelstoß', type: 'normal', power: 40 },
  hieb: { name: 'Wirbelhieb', type: 'normal', power: 65 },
  funken: { name: 'Funkenschlag', type: 'elektro', power: 48 },
  glut: { name: 'Glutfunken', type: 'feuer', power: 48 },
  ranke: { name: 'Dornenranke', type: 'pflanze', power: 48 },
  spritzer: { name: 'Wasserperlen', type: 'wasser', power: 48 },
  fluegel: { name: 'Böenschlag', type: 'flug', power: 48 },
  stein: { name: 'Brockenwurf', type: 'gestein', power: 48 },
  spuk: { name: 'Spukhauch', type: 'geist', power: 48 },
} satisfies Record<string, Move>

export type MoveId = keyof typeof MOVES

export const TYPE_MOVE: Readonly<Record<TypeId, MoveId>> = {
  normal: 'stoss',
  feuer: 'glut',
  wasser: 'spritzer',
  pflanze: 'ranke',
  elektro: 'funken',
  gestein: 'stein',
  flug: 'fluegel',
  geist: 'spuk',
}

/** By the move's type, then the defender's. */
const ADVANTAGE: Readonly<Record<TypeId, Partial<Record<TypeId, number>>>> = {
  feuer: { pflanze: 2, wasser: 0.5, gestein: 0.5 },
  wasser: { feuer: 2, gestein: 2, pflanze: 0.5 },
  pflanze: { wasser: 2, gestein: 2, feuer: 0.5, flug: 0.5 },
  elektro: { wasser: 2, flug: 2, pflanze: 0.5 },
  gestein: { feuer: 2, flug: 2 },
  flug: { pflanze: 2, gestein: 0.5 },
  geist: { geist: 2, normal: 0 },
  normal: { geist: 0 },
}

export function advantage(move: TypeId, defender: TypeId): number {
  return ADVANTAGE[move][defender] ?? 1
}
