/** The records that a region of the world is made of. */
import type { ItemId } from '../items.ts'
import type { SpeciesId } from '../species.ts'
import type { TypeId } from '../types.ts'
import type { SkyWeather } from './sky-weather.ts'

export type { SkyWeather } from './sky-weather.ts'

export type Biome =
  | 'valley'
  | 'coast'
  | 'plains'
  | 'grove'
  | 'forest'
  | 'cliffs'
  | 'volcanic'
  | 'meadow-night'
  | 'swamp'
  | 'snow'
  | 'canopy'
  | 'savanna'
  | 'crystal'
  | 'bay-night'
  | 'mesa'
  | 'sky'

export type LandmarkKind =
  | 'mill'
  | 'lighthouse'
  | 'windmills'
  | 'shrine'
  | 'mushrooms'
  | 'windtower'
  | 'volcano'
  | 'observatory'
  | 'boardwalk'
  | 'frozenlake'
  | 'bigtree'
  | 'stormtowers'
  | 'crystalspires'
  | 'moonarch'
  | 'suntemple'
  | 'skybridge'

export type PuzzleKind = 'plates' | 'ice' | 'switches' | 'order' | 'runes' | 'crystals' | 'maze'

/** Colours are 0xRRGGBB. */
export interface Palette {
  grass: number
  grass2: number
  dirt: number
  rock: number
  /** Day sky from zenith to horizon. */
  sky: readonly [zenith: number, horizon: number]
  fog: number
  /** In the volcanic region this is the lava. */
  water: number
  roof: number
  wall: number
  trim: number
  accent: number
}

export interface Landmark {
  kind: LandmarkKind
  name: string
}

export interface Professor {
  /** "Professor" or "Professorin" and the name; the only form that is shown. */
  title: string
  name: string
  /** Completes "Mein Fachgebiet: …". */
  focus: string
}

export interface Gym {
  leader: string
  ace: SpeciesId
  /** The region's measure of difficulty: wild creatures and every team follow from it. */
  level: number
  /** The puzzle inside the arena. */
  mechanic: PuzzleKind
  theme: string
  /** The theme in a sentence: the gate "des Heckenlabyrinths". */
  of: string
  /** How the arena's own puzzle goes. */
  intro: string
  /** What the leader says before the battle, when that puzzle is solved. */
  challenge: string
  defeat: string
}

export interface Champion {
  name: string
  ace: SpeciesId
  intro: string
  defeat: string
}

/** The puzzle in the open that unseals the arena's door. */
export interface SealPuzzle {
  kind: PuzzleKind
  name: string
  hint: string
  /** Where the last tip for its kind doesn't help. */
  tip?: string
}

export type ResidentRole =
  'handwerker' | 'kind' | 'haendler' | 'reisender' | 'trainer' | 'familie' | 'forscher'

export interface RegionNpc {
  role: ResidentRole
  /** Saves count talks under this name: it never changes. */
  name: string
  lines: ResidentLines
}

export interface ResidentLines {
  /** Until the region's seal is won. The first line is also heard through closed doors, out of context. */
  pre: readonly string[]
  /** Until the region's champion is beaten. */
  post: readonly string[]
  done: readonly string[]
}

export interface Reward {
  coins?: number
  items?: Readonly<Partial<Record<ItemId, number>>>
  /** One piece. */
  keyItem?: ItemId
}

interface Errand {
  /** Saves keep the quest's state under this id: it never changes. */
  id: string
  title: string
  /** A resident's name, the professor's title, or somebody who only comes for this errand; each gives one. */
  giver: string
  /** Village of the classic edition whose finished quest counts for this one. */
  legacyKey?: string
  /** Said when the quest is offered, and shown as its first step. */
  desc: string
  reward: Reward
}

/** Catch `count` species of one type. */
export interface CatchTypeQuest extends Errand {
  kind: 'catchType'
  type: TypeId
  count: number
}

/** Catch `count` species of any type. */
export interface DexCountQuest extends Errand {
  kind: 'dexCount'
  count: number
}

/** Find what lies hidden near the region's landmark. */
export interface FindQuest extends Errand {
  kind: 'find'
  /** What was lost, where the title doesn't name it. */
  thing?: string
  target: 'lostItem'
}

export type RegionQuest = CatchTypeQuest | DexCountQuest | FindQuest

export interface Region {
  /** The region's place in the list, and the number of seals a player holds on arriving. */
  id: number
  name: string
  /**
   * The name in a sentence: something happens "im Käferwald", somebody is champion "vom Käferwald", and who has
   * beaten everybody there has mastered "den Käferwald".
   */
  at: string
  of: string
  whole: string
  town: string
  /** The first is the main type: its colour marks arena, seal and map. */
  types: readonly [main: TypeId, second: TypeId]
  biome: Biome
  palette: Palette
  /** Each visit draws one; a kind that stands twice is twice as likely. */
  weather: readonly [SkyWeather, SkyWeather, SkyWeather]
  /** Ambience bed by day. */
  ambience: string
  /** Music track inside the town. */
  music: string
  landmark: Landmark
  professor: Professor
  gym: Gym
  champion: Champion
  puzzle: SealPuzzle
  /** Village of the classic edition that stood here. */
  villageQuest?: string
  /** The ancient guardian whose shrine stands here. */
  legend?: SpeciesId
  /** Saves keep the cave's crystals under this name: it never changes. */
  cave?: string
  /** The shadow guild's site. Site 0 exists: ask whether the field is there, not whether it is true. */
  guild?: number
  npcs: readonly RegionNpc[]
  quests: readonly [RegionQuest, ...RegionQuest[]]
}
