/** The puzzles that seal arenas and their leaders: made from a seed, changed by the player, solvable. */
export {
  type Beam,
  type CrystalPuzzle,
  type Mirror,
  type Orientation,
  rotateMirror,
  solveCrystals,
  traceBeam,
} from './puzzles/crystals.ts'
export type { Cell, Dir } from './puzzles/grid.ts'
export { generatePuzzle, isSolved, PUZZLE_TEXT, type Puzzle, solve } from './puzzles/kinds.ts'
export { type MazePuzzle, solveMaze } from './puzzles/maze.ts'
export { type OrderPuzzle, solveOrder, stepOrder } from './puzzles/order.ts'
export { type PushPuzzle, pushBlock, pushSolved, resetPush } from './puzzles/push.ts'
export { RUNE_SYMBOLS, type RunePuzzle, rotateRune, solveRunes } from './puzzles/runes.ts'
export { type Push, solvePush } from './puzzles/solve-push.ts'
export { pressSwitch, type SwitchPuzzle, solveSwitches, switchesSolved } from './puzzles/switches.ts'
