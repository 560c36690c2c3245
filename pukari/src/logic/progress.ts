/** How far the player has come: gates, quests, and what the story wants next. */
export { caughtCount, guardiansLeft, seenCount } from './progress/dex.ts'
export {
  ambushPending,
  arenaOpen,
  championAvailable,
  guildActive,
  guildNext,
  LEAGUE_TRIALS,
  leaderAvailable,
  leagueOpen,
  northGateOpen,
  postgame,
  regionUnlocked,
  summitOpen,
} from './progress/gates.ts'
export { chapterOf, mainObjective, type Objective, type ObjectiveTarget } from './progress/objective.ts'
export {
  acceptQuest,
  activeQuests,
  type QuestStatus,
  questState,
  stepProgress,
  turnInQuest,
} from './progress/quest-log.ts'
export { ALL_QUESTS, type Quest, type QuestStep, questById, regionQuests } from './progress/quests.ts'
export { grantReward } from './progress/reward.ts'
