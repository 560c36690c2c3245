/** How values are read that a file, a storage or a peer may have spoiled. */

export type Unchecked = Record<string, unknown>

export function isRecord(value: unknown): value is Unchecked {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

export function recordOf(value: unknown): Unchecked {
  return isRecord(value) ? value : {}
}

export function listOf(value: unknown): unknown[] {
  return Array.isArray(value) ? value : []
}

export function textOf(value: unknown, fallback: string): string {
  return typeof value === 'string' ? value : fallback
}

/** Numbers may arrive as text. */
export function numberOf(value: unknown, fallback: number): number {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value
  return typeof number === 'number' && Number.isFinite(number) ? number : fallback
}

/** Rounded and brought into the range. */
export function wholeOf(value: unknown, lo: number, hi: number, fallback: number): number {
  return Math.min(hi, Math.max(lo, Math.round(numberOf(value, fallback))))
}

/** The entries that `read` can make sense of. */
export function entriesOf<T>(
  value: unknown,
  read: (entry: unknown, key: string) => T | null,
): Record<string, T> {
  return Object.fromEntries(
    Object.entries(recordOf(value)).flatMap(([key, entry]) => {
      const sound = read(entry, key)
      return sound === null ? [] : [[key, sound]]
    }),
  )
}
