/** The entrance to the rules of battles, turn by turn, for one or two creatures a side. */
export { STATUS } from '../data/moves.ts'
export { catchChance, catchContext } from './battle/catching.ts'
export type * from './battle/choice.ts'
export { type BattleOptions, createBattle } from './battle/create.ts'
export { calcDamage } from './battle/damage.ts'
export type { BattleEvent } from './battle/event.ts'
export { gainsText } from './battle/experience.ts'
export {
  type BattleSummary,
  battleSummary,
  type MoveOption,
  type PlayerOptions,
  playerOptions,
} from './battle/menu.ts'
export {
  activeList,
  activeMon,
  type BattleCheats,
  type BattleResult,
  type BattleState,
  bench,
  type Outcome,
  type Side,
  type SideIndex,
  type Stages,
  targetsFor,
} from './battle/state.ts'
export { doSwitch, replace, replaceFoe } from './battle/switching.ts'
export { runTurn } from './battle/turn.ts'
