/** What two devices must agree on: codes, greetings, trades, and a battle that only one of them computes. */

export { CODE_CHARS, isCode, LINK_PREFIX, LINK_VERSION, newCode, normCode } from '../core/room-code.ts'
export { cleanChoices } from './link/choices.ts'
export {
  battleTeam,
  LINK_TEAM,
  nameOf,
  type PackedMonster,
  packMon,
  packTeam,
  unpackMon,
  unpackTeam,
} from './link/creature.ts'
export { mirrorEvents } from './link/events.ts'
export { cleanHello, cleanLook, type Hello, hello, type PeerInfo } from './link/greeting.ts'
export { applySnapshot, type BattleSnapshot, snapshot } from './link/snapshot.ts'
export { applyTrade, canOffer, type Trade } from './link/trade.ts'
