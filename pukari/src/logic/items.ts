/** The bag, what its items do, what creatures hold, and the shop. */
export { add, count, remove } from './items/bag.ts'
export { ballRate, type CatchContext } from './items/capsules.ts'
export { giveHeld, heldEffect, takeHeld } from './items/held.ts'
export { buy, type Purchase, type Sale, sell } from './items/shop.ts'
export {
  type Applied,
  applyItem,
  diskCompatible,
  type Used,
  usableInBattle,
  usableOutside,
  useFromBag,
} from './items/use.ts'
