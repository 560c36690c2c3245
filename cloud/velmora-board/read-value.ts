/** Reads one number out of what a game has saved. */
import type { BoardDef } from '../shared/board.ts'
import { parsed } from '../shared/local-store.ts'

export const MOST = 1e12

/** Whether a game may count so. */
export const isScore = (value: unknown): value is number =>
  typeof value === 'number' && value >= 0 && value <= MOST

function numberOf(value: unknown): number | null {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return isScore(number) ? number : null
}

export function walk(value: unknown, parts: readonly string[]): unknown[] {
  const [part, ...rest] = parts
  if (part === undefined) return [value]
  if (typeof value !== 'object' || value === null) return []
  if (part === '*') return Object.values(value).flatMap(child => walk(child, rest))
  return walk(Object.hasOwn(value, part) ? (value as Record<string, unknown>)[part] : undefined, rest)
}

/** Without `agg`, the path must lead to exactly one number. */
export function readValue(raw: string | null | undefined, path = '', agg?: BoardDef['agg']): number | null {
  if (raw === null || raw === undefined) return null
  const structured = Boolean(path || agg) || /^\s*["[{]/.test(raw)
  const value = structured ? parsed(raw) : raw
  if (value === undefined) return null
  if (!path && !agg) return numberOf(value)
  const hits = walk(value, path ? path.split('.') : [])
    .map(numberOf)
    .filter(hit => hit !== null)
  if (hits.length === 0) return null
  switch (agg) {
    case 'sum':
      return hits.reduce((sum, hit) => sum + hit, 0)
    case 'max':
      return hits.reduce((a, b) => Math.max(a, b))
    case 'min':
      return hits.reduce((a, b) => Math.min(a, b))
    case undefined:
      return hits.length === 1 && !path.split('.').includes('*') ? hits[0]! : null
  }
}
