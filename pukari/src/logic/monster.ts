/** The creatures that players own, meet and fight: their records, stats, growth, evolution and moves. */
export {
  describeEvolution,
  type Evolved,
  evolutionChain,
  evolutionTarget,
  evolve,
} from './monster/evolution.ts'
export { type Gains, type GrowthEvent, gainXp, levelUp } from './monster/growth.ts'
export type * from './monster/monster.ts'
export { forgetMove, knows, relearnableMoves, replaceMove, teachMove } from './monster/moves.ts'
export {
  befriend,
  firstHealthy,
  genderOf,
  healMonster,
  isFainted,
  MAX_FRIENDSHIP,
  MAX_LEVEL,
  MAX_MOVES,
  makeMonster,
  maxPP,
  NEW_FRIENDSHIP,
  newUid,
  species,
  TEAM_SIZE,
} from './monster/record.ts'
export { baseExp, maxHp, type Stat, statOf, xpReward, xpToNext } from './monster/stats.ts'
