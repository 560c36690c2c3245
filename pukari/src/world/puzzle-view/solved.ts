/** Puzzles that the player has solved before. */
import type { Puzzle } from '../../logic/puzzles.ts'

/** Arranges a puzzle that was solved on an earlier visit as it was left. */
export function arrangeSolved(puzzle: Puzzle): void {
  switch (puzzle.kind) {
    case 'plates':
    case 'ice':
      puzzle.blocks = puzzle.plates.map(([x, y]) => [x, y])
      return
    case 'switches':
      puzzle.lit.fill(true)
      return
    case 'order':
      puzzle.progress = puzzle.n
      break
    case 'runes':
      puzzle.current = [...puzzle.target]
      break
    case 'crystals':
      for (const mirror of puzzle.mirrors) mirror.o = mirror.solution ?? mirror.o
      break
    case 'maze':
  }
  puzzle.solved = true
}
