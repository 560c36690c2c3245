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
export function rotateRune(puzzle: RunePuzzle, stone: number): boolean {
  puzzle.current[stone] = (puzzle.current[stone]! + 1) % 4
  puzzle.solved = puzzle.current.every((symbol, i) => symbol === puzzle.target[i])
  return puzzle.solved
}

/** How often to turn each stone. */
export function solveRunes(puzzle: RunePuzzle): number[] {
  return puzzle.target.map((symbol, i) => (symbol - puzzle.current[i]! + 4) % 4)
}
