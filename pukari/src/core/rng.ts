/**
 * Seeded randomness. Region layouts, trainer teams and save checksums hang on these exact sequences:
 * once a save exists, neither the hash nor the generator may change.
 */
export interface Rng {
  /** From 0 inclusive to 1 exclusive. */
  next(): number
  /** A whole number; both ends are included. */
  int(lo: number, hi: number): number
  pick<T>(list: readonly T[]): T
  /** Reorders the list in place and returns it. */
  shuffle<T>(list: T[]): T[]
}

/** 32-bit FNV-1a over the text's 16-bit code units, unsigned. */
export function hashString(text: string): number {
  let hash = 0x811c9dc5
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193)
  return hash >>> 0
}

export function createRng(seed: string | number): Rng {
  let state = typeof seed === 'string' ? hashString(seed) : seed >>> 0

  // mulberry32: one 32-bit word of state, so that a generator costs nothing to make
  function next(): number {
    state = (state + 0x6d2b79f5) | 0
    let t = Math.imul(state ^ (state >>> 15), 1 | state)
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296
  }

  const int = (lo: number, hi: number) => lo + Math.floor(next() * (hi - lo + 1))

  return {
    next,
    int,
    pick: list => {
      if (list.length === 0) throw new RangeError('pick from an empty list')
      return list[int(0, list.length - 1)]!
    },
    shuffle: list => {
      for (let i = list.length - 1; i > 0; i--) {
        const j = int(0, i)
        const moved = list[i]!
        list[i] = list[j]!
        list[j] = moved
      }
      return list
    },
  }
}
