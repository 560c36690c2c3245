/** The puzzle of plates that want to be stepped on in order. */
import type { Rng } from '../../core/rng.ts'

/** Plates to be stepped on from the fewest dots to the most. */
export interface OrderPuzzle {
  kind: 'order'
  /** Plates. */
  n: number
  /** 1 to `n`, each once. */
  dots: number[]
  /** Plates stepped on rightly so far. */
  progress: number
  solved: boolean
}

/** Plates by difficulty. */
const SIZES = [4, 5, 6, 6]

export function makeOrder(rng: Rng, difficulty: number): OrderPuzzle {
  const n = SIZES[difficulty]!
  const dots = rng.shuffle(Array.from({ length: n }, (_, i) => i + 1))
  return { kind: 'order', n, dots, progress: 0, solved: false }
}

/** A wrong plate puts all of them out. */
export function stepOrder(puzzle: OrderPuzzle, plate: number): { ok: boolean; solved: boolean } {
  if (puzzle.dots[plate] !== puzzle.progress + 1) {
    puzzle.progress = 0
    return { ok: false, solved: false }
  }
  puzzle.progress++
  if (puzzle.progress === puzzle.n) puzzle.solved = true
  return { ok: true, solved: puzzle.solved }
}

/** The plates in the order in which to step on them. */
export function solveOrder(puzzle: OrderPuzzle): number[] {
  return puzzle.dots.map((_, plate) => plate).sort((a, b) => puzzle.dots[a]! - puzzle.dots[b]!)
}
