/** Which leaderboards a game has. */
import { installation } from '#installation'
import type { BoardDef } from '../shared/board.ts'

/** Games that name their boards themselves. An empty row keeps a game out of everything public. */
export const REG: Record<string, readonly BoardDef[]> = { ...installation.boards }

/** For games without a row: their values are found in whatever they save. */
export const SLOTS: readonly BoardDef[] = [
  { id: 'hi', title: 'Highscore', order: 'desc', unit: 'Punkte' },
  { id: 'sum', title: 'Gesamtpunkte', order: 'desc', unit: 'Punkte' },
  { id: 'time', title: 'Bestzeit', order: 'asc', fmt: 'sec' },
  { id: 'wins', title: 'Siege', order: 'desc', unit: 'Siege' },
  { id: 'stars', title: 'Sterne', order: 'desc', unit: '★' },
  { id: 'xp', title: 'Erfahrung', order: 'desc', unit: 'XP' },
]

export const rowOf = (game: string): readonly BoardDef[] | undefined =>
  Object.hasOwn(REG, game) ? REG[game] : undefined

export const boardsFor = (game: string): readonly BoardDef[] => rowOf(game) ?? SLOTS
export const isAuto = (game: string): boolean => rowOf(game) === undefined
export const isOptOut = (game: string): boolean => rowOf(game)?.length === 0

/** Name of the board's document. */
export function boardId(game: string, { id }: Pick<BoardDef, 'id'>): string {
  const name = !id || id === 'main' ? game : `${game}__${id}`
  return name.replace(/[^\w-]/g, '').slice(0, 60)
}

/** Whether `a` beats `b`. */
export function better(order: BoardDef['order'], a: number, b: number | null | undefined): boolean {
  if (b === null || b === undefined) return true
  return order === 'asc' ? a < b : a > b
}
