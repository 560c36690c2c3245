/** A leaderboard's value as players read it. */
import type { BoardDef } from '../../cloud/shared/board.ts'

export function boardValue({ fmt, unit }: BoardDef, value: number): string {
  const text = globalThis.VelmoraBoard!.fmt(fmt ?? 'int', value)
  return !fmt && unit ? `${text} ${unit}` : text
}
