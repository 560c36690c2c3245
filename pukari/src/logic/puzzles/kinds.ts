/** What all kinds of puzzles have in common. */
import { own } from '../../core/lookup.ts'
import { createRng, type Rng } from '../../core/rng.ts'
import type { PuzzleKind } from '../../data/regions.ts'
import { type CrystalPuzzle, makeCrystals, solveCrystals } from './crystals.ts'
import type { Cell } from './grid.ts'
import { makeIce, makePlates } from './make-push.ts'
import { type MazePuzzle, makeMaze, solveMaze } from './maze.ts'
import { makeOrder, type OrderPuzzle, solveOrder } from './order.ts'
import { type PushPuzzle, pushSolved } from './push.ts'
import { makeRunes, type RunePuzzle, solveRunes } from './runes.ts'
import { type Push, solvePush } from './solve-push.ts'
import { makeSwitches, type SwitchPuzzle, solveSwitches, switchesSolved } from './switches.ts'

export type Puzzle = PushPuzzle | SwitchPuzzle | OrderPuzzle | RunePuzzle | CrystalPuzzle | MazePuzzle

/** How each kind is explained to the player. */
export const PUZZLE_TEXT: Readonly<Record<PuzzleKind, string>> = {
  plates: 'Schiebe alle Steine auf die leuchtenden Bodenplatten. Der Hebel setzt das Rätsel zurück.',
  ice: 'Eisblöcke rutschen, bis sie anstoßen. Bringe sie auf die Frostplatten. Der Hebel setzt zurück.',
  switches: 'Jede Laterne schaltet auch ihre Nachbarn. Bringe alle Laternen zum Leuchten.',
  order: 'Betritt die Platten in der Reihenfolge der Punkte auf den Säulen – von wenigen zu vielen.',
  runes: 'Drehe jeden Runenstein, bis er das Zeichen auf seinem Wandbild zeigt.',
  crystals: 'Drehe die Spiegel, bis der Lichtstrahl den Zielkristall trifft.',
  maze: 'Finde den Weg durch das Labyrinth. Leuchtende Blätter markieren Abzweigungen des richtigen Pfades.',
}

/**
 * Makers such as `makePlates` index a table by difficulty without a check, so the limits set in
 * `generatePuzzle` have to hold before the call.
 */
const MAKERS: Readonly<Record<PuzzleKind, (rng: Rng, difficulty: number) => Puzzle>> = {
  plates: makePlates,
  ice: makeIce,
  switches: makeSwitches,
  order: makeOrder,
  runes: makeRunes,
  crystals: makeCrystals,
  maze: makeMaze,
}

/** The same for the same arguments; the difficulty runs from 0 to 3. */
export function generatePuzzle(kind: PuzzleKind, seed: string | number, difficulty = 0): Puzzle {
  const make = own(MAKERS, kind)
  if (!make) throw new Error(`Unknown puzzle kind ${kind}`)
  // The kind is part of the seed, so plates and ice given the same seed still start their
  // generators differently. A difficulty of 7 becomes 3 and -1 becomes 0; a fraction is not
  // rounded and would miss the makers' tables, so it has to be a whole number.
  return make(createRng(`puzzle:${kind}:${seed}`), Math.min(3, Math.max(0, difficulty)))
}

/**
 * Push and switch puzzles are judged by where the blocks stand and which lanterns shine, so a
 * reset or another press can make them unsolved again. The others rely on their `solved` flag,
 * which for the maze the caller has to set.
 */
export function isSolved(puzzle: Puzzle): boolean {
  switch (puzzle.kind) {
    case 'plates':
    case 'ice':
      return pushSolved(puzzle)
    case 'switches':
      return switchesSolved(puzzle)
    case 'order':
    case 'runes':
    case 'crystals':
    case 'maze':
      return puzzle.solved
  }
}

/** What solves the puzzle from where it stands, as its kind's own solver tells it; null when it found nothing. */
export function solve(puzzle: Puzzle): Push[] | number[] | Cell[] | null {
  switch (puzzle.kind) {
    case 'plates':
    case 'ice':
      // Overrides the solver's default of 40, so null means no way within 60 pushes or too many
      // positions.
      return solvePush(puzzle, 60)
    case 'switches':
      return solveSwitches(puzzle)
    case 'order':
      return solveOrder(puzzle)
    case 'runes':
      // Turns for each stone by index, not a sequence of stones: one at 3 that should show 1 gives
      // (1 - 3 + 4) % 4 = 2.
      return solveRunes(puzzle)
    case 'crystals':
      return solveCrystals(puzzle)
    case 'maze':
      return solveMaze(puzzle)
  }
}
