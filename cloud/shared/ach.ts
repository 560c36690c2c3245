/** What the leaderboards' runtime needs of the achievements. */
import type { BoardScript } from './board.ts'

export interface AchievementPush {
  /** Tells the player's profile what this game knows, at most every quarter of an hour. */
  pushGame(game: string, board: BoardScript, gameAch: unknown): Promise<unknown>
}

declare global {
  var VelmoraAch: AchievementPush | undefined
  var VelmoraGameAch: unknown
}
