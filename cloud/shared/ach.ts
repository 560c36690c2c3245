/** Achievements over all games, and those of the games themselves, as scripts and pages share them. */
import type { BoardScript, BoardValue } from './board.ts'
import type { CatalogEntry } from './catalog.ts'

export interface GameAchDef {
  /** Unique within the game. */
  id: string
  icon: string
  title: string
  desc: string
}

/** By achievement: when it was unlocked in milliseconds, or 1 where the game keeps no time. */
export type UnlockMap = Record<string, number>

export interface GameAchResult {
  title: string
  defs: readonly GameAchDef[]
  unlocked: UnlockMap
  total: number
  done: number
}

/** How a game's own achievements are found in its saves. */
export interface GameAchRow {
  title: string
  keys: readonly string[]
  /** Empty for whatever it can't read. */
  read(text: string): UnlockMap
  defs: readonly GameAchDef[]
}

/** The page global `VelmoraGameAch`. */
export interface GameAchScript {
  readonly REG: Readonly<Record<string, GameAchRow>>
  collectOne(game: string): GameAchResult | null
  collect(): Record<string, GameAchResult>
  definitions(): Record<string, Pick<GameAchResult, 'title' | 'defs'>>
  cleanDefs(list: unknown): GameAchDef[]
}

/** What all devices of a player share. Days are written as 20270131, times in milliseconds. */
export interface AchievementState {
  /** When each stage was first reached. */
  u: Record<string, number>
  /** The same for the games' own achievements. */
  gu: Record<string, number>
  /** First play of each game. */
  g: Record<string, number>
  /** Days of play. */
  d: number[]
  /** Days entered in the daily challenge. */
  h: number[]
  /** First time of each occasion. */
  f: Record<string, number>
  /** Most games on one day. */
  m: number
  /** Best values by game and board. */
  v: Record<string, Record<string, number>>
  /** Days on which each game was played. */
  n: Record<string, number>
  /** Counters of live streams. */
  t: Record<string, number>
  /** Games streamed, and days of streaming. */
  tg: Record<string, number>
  td: number[]
}

/** One game as the evaluation sees it. */
export interface GameFacts {
  id: string
  multi: boolean
  /** Its saves lie on this device. */
  played: boolean
  vals: readonly BoardValue[]
}

export type OwnCount = Pick<GameAchResult, 'total' | 'done' | 'unlocked'>

export interface GameMedals {
  days: number
  got: boolean[]
}

export type AchievementStats = Record<string, number>

export interface AchievementItem {
  id: string
  icon: string
  /** Only earned while streaming. */
  tiktok: boolean
  name: string
  levels: number
  level: number
  value: number
  next: number | null
  unit: string
  /** On the way to the next stage. */
  pct: number
  desc: string
  /** When the stage was reached; 0 for none. */
  at: number
}

export interface AchievementRank {
  name: string
  index: number
  pts: number
  from: number
  to: number | null
  nextName: string | null
}

export interface AchievementEvaluation {
  items: AchievementItem[]
  stats: AchievementStats
  perGame: Record<string, GameMedals>
  /** Stages that this very evaluation found reached. */
  fresh: { id: string; level: number; icon: string; name: string; key: string }[]
  state: AchievementState
  rank: AchievementRank
  done: number
  total: number
}

export interface RunOptions {
  own?: Readonly<Record<string, OwnCount>>
  /** Signed in. */
  cloud?: boolean
  /** Best values are shared. */
  board?: boolean
}

/** The page global `VelmoraAch`. */
export interface AchScript {
  readonly MEDALS: readonly { id: string; icon: string; title: string; desc: string; days: number }[]
  readonly RANKS: readonly (readonly [points: number, name: string])[]
  readonly GENRE_OF: Readonly<Record<string, string>>
  streak(days: readonly number[]): number
  loadState(): AchievementState
  run(games: readonly CatalogEntry[], board: BoardScript, options?: RunOptions): AchievementEvaluation
  /** Settles with the merged state; `saved` tells whether the cloud was reached. */
  sync(board: BoardScript): Promise<{ state: AchievementState; saved: boolean }>
  pushGame(game: string, board: BoardScript, gameAch?: GameAchScript): Promise<void>
  /** Returns the number of days entered. */
  markChallenge(day: number): number
}

declare global {
  var VelmoraAch: AchScript | undefined
  var VelmoraGameAch: GameAchScript | undefined
}
