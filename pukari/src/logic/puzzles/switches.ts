/** The puzzle of lanterns that switch their neighbours. */
import type { Rng } from '../../core/rng.ts'
import { firstSubset } from './subsets.ts'

/** Every lantern switches its neighbours too; all are to shine. */
export interface SwitchPuzzle {
  kind: 'switches'
  /** Lanterns. */
  n: number
  /** The lanterns stand in a circle: the first and the last are neighbours. */
  ring: boolean
  lit: boolean[]
  /** Presses that light all again. */
  solution: number[]
  /** Presses made. */
  moves?: number
}

/** By difficulty. */
const SIZES = [
  { n: 5, ring: false },
  { n: 6, ring: false },
  { n: 7, ring: true },
  { n: 7, ring: true },
]

export function makeSwitches(rng: Rng, difficulty: number): SwitchPuzzle {
  const { n, ring } = SIZES[difficulty]!
  const puzzle: SwitchPuzzle = { kind: 'switches', n, ring, lit: Array(n).fill(true), solution: [] }
  const { solution } = puzzle
  while (solution.length < Math.max(2, Math.floor(n / 2))) {
    const lantern = rng.int(0, n - 1)
    if (!solution.includes(lantern)) solution.push(lantern)
  }
  for (const lantern of solution) toggle(puzzle, lantern)
  if (switchesSolved(puzzle)) {
    toggle(puzzle, 0)
    solution.push(0)
  }
  return puzzle
}

function toggle({ n, ring, lit }: SwitchPuzzle, lantern: number): void {
  for (const near of [lantern - 1, lantern, lantern + 1]) {
    const i = ring ? (near + n) % n : near
    if (i >= 0 && i < n) lit[i] = !lit[i]
  }
}

/** True when all are lit. */
export function pressSwitch(puzzle: SwitchPuzzle, lantern: number): boolean {
  toggle(puzzle, lantern)
  puzzle.moves = (puzzle.moves ?? 0) + 1
  return switchesSolved(puzzle)
}

export function switchesSolved(puzzle: SwitchPuzzle): boolean {
  return puzzle.lit.every(Boolean)
}

/** The lanterns to press, or null when no presses light all. */
export function solveSwitches(puzzle: SwitchPuzzle): number[] | null {
  return firstSubset(puzzle.n, lanterns => {
    const tried = { ...puzzle, lit: [...puzzle.lit] }
    for (const lantern of lanterns) toggle(tried, lantern)
    return switchesSolved(tried)
  })
}
