/**
 * The cheat menu. Switches are marks in the save that other rules read. Gifts change the save and remember
 * how to take back exactly what they gave.
 */

export { allOff, type Switched, set, toggle } from './cheats/set.ts'
export { anyOn, battleFlags, ensure, isOn } from './cheats/switches.ts'
export {
  CHEAT,
  CHEAT_COINS,
  CHEAT_LEVEL,
  CHEATS,
  type CheatDef,
  type CheatId,
  ITEM_COUNT,
} from './cheats/table.ts'
