/** The puzzle of turning stones. */
import type { Rng } from '../../core/rng.ts'

/** What stones and murals show, by the number that the puzzle keeps. */
export const RUNE_SYMBOLS = ['Sonne', 'Welle', 'Blatt', 'Stern'] as const

/** Stones to be turned until each shows the symbol on its mural. */
export interface RunePuzzle {
  kind: 'runes'
  /** Stones. */
  n: number
  target: number[]
  current: number[]
  solved: boolean
}

/** Stones by difficulty. */
const SIZES = [3, 4, 4, 4]

export function makeRunes(rng: Rng, difficulty: number): RunePuzzle {
  const target = Array.from({ length: SIZES[difficulty]! }, () => rng.int(0, 3))
  const current = target.map(symbol => (symbol + rng.int(1, 3)) % 4)
  return { kind: 'runes', n: target.length, target, current, solved: false }
}

/** True when all stones match. */
export function rotateRune(s: RunePuzzle, stone: number): boolean {
  s.current[stone] = (s.current[stone]! + 1) % 4
  s.solved = s.current.every((symbol, i) => symbol === s.target[i])
  return s.solved
}

/** How often to turn each stone. */
export function solveRunes(s: RunePuzzle): number[] {
  return s.target.map((symbol, i) => (symbol - s.current[i]! + 4) % 4)
}
