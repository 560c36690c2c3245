/** The whole progress of a player. The new edition reads this record as it stands. */
import { own } from '../../../src/core/lookup.ts'
import { isRecord, numberOf, recordOf, type Unchecked } from '../../../src/logic/save/read.ts'
import { HOME } from '../data/places.ts'
import { SPECIES, speciesOf } from '../data/species.ts'
import { type LegacyMonster, MAX_LEVEL, maxHp } from '../rules/creature.ts'

/** What has been done or found, by the name or number that it has in a save. */
export type Marks = Record<string, true>

export interface LegacySave {
  team: LegacyMonster[]
  box: LegacyMonster[]
  /** Light seals; also the number of the next arena. */
  badges: number
  balls: number
  potions: number
  coins: number
  /** 1 for a species that was seen, 2 for one that was owned. */
  dex: Record<string, 1 | 2>
  x: number
  z: number
  wins: number
  // the rest is there once it is needed
  metProfessor?: true
  visited?: Marks
  chests?: Marks
  puzzles?: Marks
  champions?: Marks
  /** Route trainers by their number, guild fights by 200 and their site. */
  trainers?: Record<string, 1>
  guild?: Marks
  quests?: Marks
  crystals?: Marks
  /** Trials of the star league won, up to 5. */
  league?: number
}

export const TEAM_SIZE = 6
export const BOX_SIZE = 100
export const MAX_SEALS = 16
const MAX_COINS = 999_999
/** Saves end a little before the land does. */
const EDGE = 58

export function blankSave(): LegacySave {
  return { team: [], box: [], badges: 0, balls: 8, potions: 3, coins: 120, dex: {}, ...HOME, wins: 0 }
}

const MAPS = ['visited', 'chests', 'puzzles', 'champions', 'trainers', 'guild', 'quests', 'crystals'] as const

/** Repairs the record itself, so that fields of others stay where they are. Null when it is none. */
export function clean(value: unknown): LegacySave | null {
  if (!isRecord(value) || !Array.isArray(value.team)) return null
  const isFit = (m: Unchecked) => Number.isFinite(m.lv) && Number.isFinite(m.hp)
  value.team = value.team.filter(isCreature).filter(isFit).slice(0, TEAM_SIZE).map(cleanCreature)
  value.box = (Array.isArray(value.box) ? value.box : [])
    .filter(isCreature)
    .slice(0, BOX_SIZE)
    .map(cleanCreature)
  value.badges = whole(value.badges, MAX_SEALS)
  value.coins = whole(value.coins ?? 120, MAX_COINS)
  value.balls = whole(value.balls)
  value.potions = whole(value.potions)
  value.wins = whole(value.wins)
  value.dex = recordOf(value.dex)
  value.x = coordinate(value.x, HOME.x)
  value.z = coordinate(value.z, HOME.z)
  if ('league' in value) value.league = whole(value.league, 5)
  for (const name of MAPS) if (name in value && !isRecord(value[name])) delete value[name]
  return value as unknown as LegacySave
}

const isCreature = (value: unknown): value is Unchecked => isRecord(value) && !!own(SPECIES, value.id)

function cleanCreature(m: Unchecked): LegacyMonster {
  const creature = m as unknown as LegacyMonster
  creature.lv = Math.max(1, whole(m.lv, MAX_LEVEL))
  creature.xp = whole(m.xp)
  creature.hp = whole(m.hp, maxHp(creature))
  creature.pp = recordOf(m.pp)
  for (const move of speciesOf(creature).moves) {
    if (!Number.isFinite(creature.pp[move])) delete creature.pp[move]
  }
  return creature
}

/** Zero for whatever is no number. */
function whole(value: unknown, most = Number.MAX_SAFE_INTEGER): number {
  return Math.min(most, Math.max(0, Math.floor(numberOf(value, 0))))
}

function coordinate(value: unknown, usual: number): number {
  return typeof value === 'number' && Number.isFinite(value) ? Math.min(EDGE, Math.max(-EDGE, value)) : usual
}

/** Sets a mark, in a map that is made with its first one. */
export function mark(
  save: LegacySave,
  map: Exclude<(typeof MAPS)[number], 'trainers'>,
  key: string | number,
): void {
  save[map] ??= {}
  save[map][key] = true
}

/** Names of places are free text, and every object answers to "constructor". */
export function isMarked(map: Readonly<Record<string, unknown>> | undefined, key: string | number): boolean {
  return !!map && Object.hasOwn(map, key) && !!map[key]
}

/** Ids of all species that were owned. */
export function ownedSpecies(save: LegacySave): string[] {
  return Object.keys(SPECIES).filter(id => own(save.dex, id) === 2)
}
