/** The record of a region's plan: what lies where. */
import type { Biome, LandmarkKind, PuzzleKind, ResidentRole } from '../../data/regions.ts'
import type { VenueKind } from '../../data/towns.ts'
import type { BiomeConfig, TreeType } from './biomes.ts'
import type { Course } from './course.ts'
import { VERTICES } from './grid.ts'

/** Metres from the region's centre: x grows to the east, z to the south. */
export interface Spot {
  x: number
  z: number
}

/** A spot and the way one faces there; yaw 0 looks south, π/2 east. */
export interface Stance extends Spot {
  ry: number
}

export interface Circle extends Spot {
  r: number
}

export interface Road extends Course {
  kind: 'dirt' | 'cobble' | 'boardwalk'
  width: number
}

export interface Stream extends Course {
  kind: 'river' | 'lava'
  width: number
  depth: number
}

export interface Sea {
  kind: 'sea'
  /** +1 lies east of the shore, −1 west of it. */
  side: 1 | -1
  /** How far the shore runs from the region's middle, and how far it sways. */
  line: number
  wobble: number
  depth: number
  /** The sea lies far below the land. */
  cliff?: true
}

export interface Bay {
  kind: 'bay'
  cx: number
  cz: number
  r: number
  depth: number
}

export interface Lake {
  kind: 'lake' | 'ice'
  cx: number
  cz: number
  rx: number
  rz: number
  depth: number
  swamp?: true
}

/** The land is an island in the sky. */
export interface Clouds {
  kind: 'clouds'
  radius: number
}

export type Water = Stream | Sea | Bay | Lake | Clouds

export type BuildingKind =
  'heal' | 'shop' | 'lab' | 'house' | 'arena' | 'pavilion' | 'dome' | 'station' | 'league'

export interface Building extends Spot {
  kind: BuildingKind
  id: string
  yaw: number
  /** Width and depth in the building's own frame, whose front is +z. */
  w: number
  d: number
  door: Spot
  label: string
  /** The interior behind the door; houses without one can only be knocked at. */
  enter?: 'heal' | 'shop' | 'lab' | 'house' | 'arena' | 'station' | 'league'
  /** The champion's place. */
  venue?: VenueKind
}

/** The rooms that one can enter. */
export type InteriorKind = NonNullable<Building['enter']> | 'cave'

export interface Gate extends Spot {
  id: 'south' | 'north'
  yaw: number
  /** Region id. */
  to: number
  label: string
}

export interface Meadow extends Spot {
  rx: number
  rz: number
  w: number
  d: number
  habitat: 'grass' | 'water' | 'flowers'
  /** Shapes the outline. */
  seed: number
  /** Neither roads nor water cut holes into it. */
  nocut?: true
}

export interface Bridge extends Spot {
  /** Top of the planks at both ends, level with the banks; they rise by 0.6 m towards the middle. */
  y: number
  /** Along the road. */
  yaw: number
  len: number
  width: number
}

export interface Tree extends Spot {
  type: TreeType
  s: number
  ry: number
  y: number
  /** Set by the scene for trees that it doesn't draw: they block nobody. */
  hidden?: boolean
}

export interface Bush extends Spot {
  type: 'bush'
  s: number
  ry: number
  y: number
}

export interface Rock extends Spot {
  kind: 'flat' | 'round' | 'crystal'
  s: number
  ry: number
  y: number
}

/** Something solid; `r` is what it blocks. */
export interface Prop extends Circle {
  kind: 'fountain' | 'lamp' | 'bench' | 'flowerbed' | 'rack' | 'caveRock' | 'shrine' | 'camp' | 'healStation'
  a?: number
}

/** From `from` to `to` in minutes of the game's day; past midnight when `from` is the later one. */
export interface ScheduleSlot {
  from: number
  to: number
  at: Spot
}

export interface Resident extends Spot {
  /** Place in the region's list of residents. */
  idx: number
  role: ResidentRole
  name: string
  schedule: ScheduleSlot[]
}

export interface TrainerPost extends Stance {
  /** Trainer id. */
  id: string
}

interface Find extends Spot {
  /** Saves keep what was found under this id: it never changes. */
  id: string
}

export interface HiddenLoot extends Find {
  item: string
  count: number
  flag?: never
}

/** Something a quest waits for. */
export interface QuestFind extends Find {
  quest: string
  /** The save's flag that says it was found. */
  flag: string
  label: string
  item?: never
}

export type HiddenItem = HiddenLoot | QuestFind

export interface Sign extends Spot {
  text: string
  /** The puzzle's board. */
  hint?: true
}

/** Ground that is kept for something. */
export type Area =
  | (Circle & { kind: 'dome' | 'puzzle' | 'guild' | 'shrine' | 'landmark' })
  | (Circle & { kind: 'hill'; height: number })

export interface Obstacle extends Spot {
  kind: 'boulder' | 'thorns'
  reward: Spot & { item: string; id: string }
}

/**
 * Everything that stands and lies in a region. The summit has no town: what is optional here and no
 * region's specialty is missing there.
 */
export interface Layout {
  /** 16 is the summit. */
  region: number
  biome: Biome | 'summit'
  cfg: BiomeConfig
  /** −1 in odd regions: they are laid out the other way round in x. */
  mirror: 1 | -1
  water: Water[]
  roads: Road[]
  bridges: Bridge[]
  buildings: Building[]
  gates: Gate[]
  grass: Meadow[]
  trees: Tree[]
  bushes: Bush[]
  rocks: Rock[]
  props: Prop[]
  npcs: Resident[]
  trainers: TrainerPost[]
  items: HiddenItem[]
  signs: Sign[]
  areas: Area[]
  /** `start` is where whoever names no other spawn arrives. */
  spawn: { south: Stance; heal: Stance; start: Stance; north?: Stance }
  plaza: Circle
  landmark: Spot & { kind: LandmarkKind | 'machine'; name: string }
  /** The champion's place. */
  pavilion?: Spot
  puzzle?: Spot & { size: number; kind: PuzzleKind }
  chest?: Spot
  nest?: Spot
  obstacle?: Obstacle
  guild?: Spot
  cave?: Spot & { name: string }
  legend?: Spot
  /** Where the shadow guild waits for travellers. */
  ambush?: Circle
  /** The first region's glass dome with the starter creatures. */
  dome?: Circle & { yaw: number; podium: Spot }
  /** Where the professor waits for the player in the first region. */
  ulme?: Spot
  /** The summit's healing spring. */
  healStation?: Spot
  /** Ground height of each vertex of the height grid, row by row along z. */
  heights: Float32Array
  /** Metres to the next water at the same vertices, negative inside it. */
  waterDist: Float32Array
  /** Height of lakes and seas. */
  waterLevel: number
}

/** An empty place, to be filled step by step. */
export function blankLayout(region: number, biome: Layout['biome'], cfg: BiomeConfig): Layout {
  const nowhere = () => ({ x: 0, z: 0, ry: 0 })
  return {
    region,
    biome,
    cfg,
    mirror: region % 2 === 1 ? -1 : 1,
    water: [],
    roads: [],
    bridges: [],
    buildings: [],
    gates: [],
    grass: [],
    trees: [],
    bushes: [],
    rocks: [],
    props: [],
    npcs: [],
    trainers: [],
    items: [],
    signs: [],
    areas: [],
    spawn: { south: nowhere(), heal: nowhere(), start: nowhere() },
    plaza: { x: 0, z: 16, r: 13 },
    landmark: { x: 0, z: 0, kind: 'machine', name: '' },
    heights: new Float32Array(VERTICES * VERTICES),
    waterDist: new Float32Array(VERTICES * VERTICES),
    waterLevel: -0.55,
  }
}
