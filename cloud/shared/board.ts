/** Public leaderboards as the scripts and pages share them. */
import type { CatalogEntry } from './catalog.ts'

export interface BoardDef {
  /** "main" gives the board the game's cloud name alone as its document. */
  id: string
  title: string
  /** Where the value is stored; the automatic boards find theirs themselves. */
  key?: string
  /** Names separated by dots; "*" stands for all children. */
  path?: string
  agg?: 'sum' | 'max' | 'min'
  /** Whether more is better, or less. */
  order: 'desc' | 'asc'
  unit?: string
  fmt?: 'int' | 'sec' | 'ms' | 'daily' | 'weekly'
}

export interface BoardValue {
  id: string
  order: BoardDef['order']
  v: number
}

/** A key of the device's storage and the text that it holds. */
export type SavedPair = readonly [key: string, text: string | null]

export interface BoardRow {
  uid: string
  /** Nickname. */
  n: string
  /** Value. */
  s: number
}

/** The page global `VelmoraBoard`. */
export interface BoardScript {
  /** By the games' cloud names; an empty list keeps a game out. Read anew with every call. */
  readonly REG: Readonly<Record<string, readonly BoardDef[]>>
  readonly SLOTS: readonly BoardDef[]
  boardsFor(game: string): readonly BoardDef[]
  isOptOut(game: string): boolean
  isAuto(game: string): boolean
  readValue(raw: string | null | undefined, path?: string, agg?: BoardDef['agg']): number | null
  detect(pairs: readonly SavedPair[]): Partial<Record<string, number>>
  values(game: string, pairs: readonly SavedPair[]): BoardValue[]
  fmt(kind: string, value: number): string
  cleanName(name: unknown): string
  /** The best entries; its errors are German texts. */
  query(game: string, board: BoardDef, limit?: number): Promise<BoardRow[]>
  /** The boards that are worth showing. */
  probe(game: string, pairs: readonly SavedPair[]): Promise<readonly BoardDef[]>
  /** Whether the signed-in player shares their values, after a look at their profile. */
  loadProfile(force?: boolean): Promise<boolean>
  saveProfile(share: boolean, name: string): Promise<void>
  shared(): boolean
  nick(): string
  /** These two never fail, and tell whether a board has taken something new. */
  submitGame(game: string, pairs: readonly SavedPair[]): Promise<boolean>
  submitLocal(games: readonly CatalogEntry[]): Promise<boolean>
  /** By default the keys that the page mirrors. */
  localPairs(prefixes?: readonly string[]): SavedPair[]
  /** Ends the consent. Fails when entries are left; `told` hears which share of them is gone, up to 1. */
  removeAll(games: readonly CatalogEntry[], told?: (share: number) => void): Promise<void>
  getUserDoc(name: string): Promise<unknown>
  putUserDoc(name: string, record: unknown): Promise<void>
  message(): string
  /** Notes that a game was played today. */
  touch(game: string): void
  flag(name: string): void
  pushAch?(): Promise<void>
  submit?(): Promise<void>
  /** For tools that read saves without a page. */
  readonly _t: Readonly<Record<string, unknown>>
}

declare global {
  var VelmoraBoard: BoardScript | undefined
}
