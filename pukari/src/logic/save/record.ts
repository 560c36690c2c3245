/** The record of a save: one player's whole journey. */
import type { MoveId, StatusId } from '../../data/moves.ts'
import type { SpeciesId } from '../../data/species.ts'
import type { KnownMove, Monster, Potentials } from '../monster.ts'

export const SAVE_VERSION = 2
export const GENDER_IDS = ['m', 'w', 'd'] as const
export const MAX_COINS = 9_999_999
/** Of one item. */
export const MAX_COUNT = 999
/** More than anyone plays, walks or wins. */
export const MANY = 1_000_000_000
export const DAYCARE_SLOTS = 2
/** That the player can carry. */
export const MAX_EGGS = 6

/**
 * All that a player has achieved. The rule modules change it in place; members that only other modules know
 * survive loading and writing. Other pages read `badges` and `champions` straight from the stored text.
 */
export interface Save {
  format: 'pukari-save'
  version: typeof SAVE_VERSION
  /** ISO 8601, as all times in here. */
  created: string
  /** Last write, as of the last load. */
  updated: string | null
  /** Seconds. */
  playTime: number
  player: Player
  /** At most six. The first one leads. */
  team: Monster[]
  box: Monster[]
  /** How many of each item; what has run out has no entry. */
  bag: Bag
  coins: number
  /** Light seals won, 0 to 16. */
  badges: number
  /** By region. */
  champions: Marks
  /** By species: 1 seen, 2 caught. */
  dex: Record<string, DexMark>
  location: Location
  /** Where the team was last healed. */
  lastHeal: { map: string; x: number; z: number }
  /** By region. */
  visited: Marks
  /** Story and tutorial marks and small counters. */
  flags: Record<string, string | number | boolean>
  quests: Record<string, QuestProgress>
  /** Beaten ones, by trainer id. */
  trainers: Marks
  /** Solved ones: "region:3", "gym:3". */
  puzzles: Marks
  /** Opened ones. */
  chests: Marks
  /** Things picked up in the world. */
  found: Marks
  /** By guild site, 0 to 7. */
  guild: Record<string, 'done'>
  /** Star league rounds won, 0 to 5. */
  league: number
  /** By species id: "caught". */
  legends: Record<string, string>
  daycare: DaycareState
  /** At most six. */
  eggs: Egg[]
  tower: Partial<TowerState>
  daily: DailyState
  /** By trainer id: the day of the last rematch won. */
  rematch: Record<string, string>
  story: { chapter: number }
  stats: Record<string, number>
  /** Minute of the game's day, 0 to 1439. */
  worldTime: number
  /** What only a save of the first version knew. */
  legacy: Record<string, unknown> | null
  cheats?: CheatState
  /** `uid` of the creature that follows the player. */
  companion?: string | null
  /** Creatures of species that only a newer edition of the game knows, as they were stored. */
  strangers?: unknown[]
}

export type Marks = Record<string, true>
export type Bag = Record<string, number>
export type DexMark = 1 | 2

export interface Player {
  name: string
  /** Figure that was chosen first. */
  preset: string
  look: PlayerLook
  gender?: (typeof GENDER_IDS)[number]
}

/** Whoever builds the figure knows the keys. */
export type PlayerLook = Record<string, string | number | boolean | null>

export interface Location {
  /** "region:" and its number, 16 for the summit. */
  map: string
  /** Metres; x grows to the east, z to the south. */
  x: number
  z: number
  /** Radians. */
  ry: number
  /** Point of the region's layout that replaces x and z. */
  spawn?: string
}

export interface QuestProgress {
  step: number
  done?: boolean
}

export interface DaycareState {
  /** At most two, in the order in which they came. */
  mons: DaycareEntry[]
  /** Towards the next chance of an egg. */
  steps: number
  /** An egg waits. */
  egg: boolean
}

export interface DaycareEntry {
  m: Monster
  steps: number
  startLv: number
}

export interface Egg {
  id: SpeciesId
  iv: Potentials
  nature: number
  eggMoves: MoveId[]
  shiny: boolean
  /** Steps it takes, and those still to go. */
  total: number
  left: number
}

export interface TowerState {
  /** Longest streak ever. */
  best: number
  /** Points to spend. */
  tp: number
  run: TowerRun | null
}

export interface TowerRun {
  /** The three creatures that fight. */
  uids: string[]
  /** Battles won. */
  streak: number
  /** Decides who comes. */
  seed: number
}

/** Days are written as `dayKey` does. */
export interface DailyState {
  /** Day of the last spin. */
  wheel?: string
  /** The day to which the counts in `camp` belong. */
  campDay?: string
  /** Friendship gained that day, by `uid`. */
  camp?: Record<string, number>
  /** "raid:" and the region: the raid last won there. */
  [raid: `raid:${number}`]: string
  /** "giant:" and the region: the raid whose beaten giant still waits for the player's decision. */
  [giant: `giant:${number}`]: string
}

export interface CheatState {
  /** In the order in which they were switched on. */
  on: Record<string, true>
  undo: CheatUndo
}

/** What switching a gift off takes back. */
export interface CheatUndo {
  allmons?: { dex: DexBefore; uids: string[] }
  maxevo?: { before: Record<string, CreatureBefore>; dex: DexBefore }
  items?: { added: Record<string, number>; coins: number }
}

/** 0: not even seen. */
export type DexBefore = Record<string, DexMark | 0>

export interface CreatureBefore {
  id: SpeciesId
  lv: number
  xp: number
  hp: number
  status: StatusId | null
  moves: KnownMove[]
}

export function newSave(player: Partial<Player> = {}): Save {
  return {
    format: 'pukari-save',
    version: SAVE_VERSION,
    created: new Date().toISOString(),
    updated: null,
    playTime: 0,
    player: newPlayer(player),
    team: [],
    box: [],
    bag: { pukariball: 5, trank: 3 },
    coins: 300,
    badges: 0,
    champions: {},
    dex: {},
    location: { map: 'region:0', x: 0, z: 34, ry: Math.PI },
    lastHeal: { map: 'region:0', x: 0, z: 34 },
    visited: { 0: true },
    flags: {},
    quests: {},
    trainers: {},
    puzzles: {},
    chests: {},
    found: {},
    guild: {},
    league: 0,
    legends: {},
    daycare: { mons: [], steps: 0, egg: false },
    eggs: [],
    tower: {},
    daily: {},
    rematch: {},
    story: { chapter: 0 },
    stats: { wins: 0, caught: 0, battles: 0, losses: 0, steps: 0 },
    worldTime: 540,
    legacy: null,
  }
}

export function newPlayer({ name, preset, look, gender }: Partial<Player>): Player {
  return { name: name || 'Rio', preset: preset || 'rio', look: { ...look }, ...(gender && { gender }) }
}
