/** The creatures that players own, meet and fight: their records, stats, growth, evolution and moves. */
export {
  describeEvolution,
  type Evolved,
  evolutionChain,
  evolutionTarget,
  evolve,
} from './monster/evolution.ts'
export { type Gains, type GrowthEvent, gainXp, levelUp } from './monster/growth.ts'
export { forgetMove, knows, relearnableMoves, replaceMove, teachMove } from './monster/moves.ts'
export {
  befriend,
  firstHealthy,
  type Gender,
  genderOf,
  healMonster,
  isFainted,
  type KnownMove,
  MAX_FRIENDSHIP,
  MAX_LEVEL,
  MAX_MOVES,
  type Monster,
  makeMonster,
  maxPP,
  NEW_FRIENDSHIP,
  newUid,
  type Potentials,
  species,
  TEAM_SIZE,
} from './monster/record.ts'
export { baseExp, maxHp, type Stat, statOf, xpReward, xpToNext } from './monster/stats.ts'
