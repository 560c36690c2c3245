/** Saves of the game's first version: one world instead of regions, and creatures without traits. */
import { SPECIES as CLASSIC_SPECIES } from '../../../classic/src/data/species.ts'
import { own } from '../../core/lookup.ts'
import { MOVES, type MoveId } from '../../data/moves.ts'
import { REGIONS } from '../../data/regions.ts'
import { movesAtLevel, SPECIES, STARTERS } from '../../data/species.ts'
import { TRAINERS } from '../../data/trainers.ts'
import { furthestRegion } from '../furthest.ts'
import { evolutionChain, MAX_LEVEL, MAX_MOVES, type Monster, maxHp } from '../monster.ts'
import { cleanMonster } from './creature.ts'
import { isRecord, listOf, numberOf, recordOf, wholeOf } from './read.ts'
import { MAX_COINS, MAX_COUNT, newSave, type Save } from './record.ts'
import { validate } from './validate.ts'

/** They carry no format and no version of their own. */
export function isLegacy(value: unknown): boolean {
  return isRecord(value) && Array.isArray(value.team) && !('format' in value) && !('version' in value)
}

export function migrateV1(old: unknown): Save | null {
  if (!isRecord(old) || !Array.isArray(old.team)) return null
  const fresh = newSave()
  const team = old.team.flatMap(bringOver)
  const badges = wholeOf(old.badges, 0, 16, 0)
  const champions = regionsIn(old.champions)
  const guild = guildIn(old.guild)
  const map = `region:${furthestRegion({ badges, champions })}`
  return validate({
    ...fresh,
    team,
    box: listOf(old.box).flatMap(bringOver),
    bag: {
      pukariball: wholeOf(old.balls, 0, MAX_COUNT, 0),
      trank: wholeOf(old.potions, 0, MAX_COUNT, 0),
      brixcode: guild[6] || badges === 16 ? 1 : 0,
      pfadkarte: team.length > 0 ? 1 : 0,
    },
    coins: wholeOf(old.coins ?? 120, 0, MAX_COINS, 0),
    badges,
    champions,
    dex: Object.fromEntries(Object.entries(recordOf(old.dex)).map(([id, mark]) => [id, mark === 2 ? 2 : 1])),
    location: { map, x: 0, z: 34, ry: Math.PI, spawn: 'heal' },
    lastHeal: { map, x: 0, z: 34 },
    visited: Object.fromEntries(REGIONS.filter(({ id }) => id <= badges).map(({ id }) => [id, true])),
    flags: flagsOf(team, badges, old.metProfessor === true),
    quests: questsIn(old.quests),
    trainers: trainersIn(old.trainers),
    puzzles: regionsIn(old.puzzles, 'region:'),
    chests: regionsIn(old.chests, 'region:'),
    found: marked(keysOf(old.crystals).map(crystal => `crystal:${crystal}`)),
    guild,
    league: old.league,
    story: { chapter: Math.floor(badges / 4) },
    stats: { ...fresh.stats, wins: wholeOf(old.wins, 0, 10_000_000, 0) },
    legacy: {
      migratedAt: fresh.created,
      from: 1,
      x: old.x,
      z: old.z,
      ...marked(keysOf(old.visited).map(place => `visited:${place}`)),
    },
  })
}

/** With health and moves as fresh or worn as they were, though both are counted differently now. */
function bringOver(value: unknown): Monster[] {
  const { id, lv, xp, hp, pp } = recordOf(value)
  const kind = own(SPECIES, id)
  if (!kind || Number.isNaN(numberOf(lv, Number.NaN))) return []
  const level = wholeOf(lv, 1, MAX_LEVEL, 5)
  const moves = movesAtLevel(kind.id, level)
  for (const move of kind.moves) {
    if (moves.length < MAX_MOVES && !moves.includes(move)) moves.unshift(move)
  }
  const m = cleanMonster({ id, lv: level, xp, moves: moves.map(move => withOldUses(move, pp)) })
  if (!m) return []

  const health = numberOf(hp, 0)
  const { hp: oldBase } = own(CLASSIC_SPECIES, id) ?? kind
  const oldMaxHp = Math.floor((oldBase * 2 * level) / 100) + level + 10
  const left = Math.round(Math.min(1, health / oldMaxHp) * maxHp(m))
  m.hp = Math.max(health > 0 ? 1 : 0, left)
  return [m]
}

function withOldUses(id: MoveId, uses: unknown): { id: MoveId; pp: number } {
  const { power, pp } = MOVES[id]
  const oldMax = power >= 60 ? 12 : 20
  return { id, pp: Math.round((numberOf(own(recordOf(uses), id), oldMax) / oldMax) * pp) }
}

/** The keys of what was done or found. */
function keysOf(value: unknown): string[] {
  return Object.entries(recordOf(value)).flatMap(([key, done]) => (done ? [key] : []))
}

function marked(keys: readonly string[]): Record<string, true> {
  return Object.fromEntries(keys.map(key => [key, true]))
}

function regionsIn(value: unknown, prefix = ''): Record<string, true> {
  const done = keysOf(value)
  return marked(REGIONS.filter(({ id }) => done.includes(String(id))).map(({ id }) => `${prefix}${id}`))
}

function questsIn(value: unknown): Save['quests'] {
  const villages = keysOf(value)
  const done = REGIONS.flatMap(region => region.quests).filter(
    ({ legacyKey }) => legacyKey && villages.includes(legacyKey),
  )
  return Object.fromEntries(done.map(({ id }) => [id, { done: true, step: 99 }]))
}

function trainersIn(value: unknown): Save['trainers'] {
  const beaten = keysOf(value)
  const known = Object.values(TRAINERS).filter(
    ({ legacyId }) => legacyId !== undefined && beaten.includes(String(legacyId)),
  )
  return marked(known.map(({ id }) => id))
}

/** The guild has twice as many sites now; the old ones are every other. */
function guildIn(value: unknown): Save['guild'] {
  const cleared = keysOf(value)
  const sites = [0, 1, 2, 3].filter(site => cleared.includes(String(site)))
  return Object.fromEntries(sites.map(site => [site * 2, 'done']))
}

function flagsOf(team: readonly Monster[], badges: number, metProfessor: boolean): Save['flags'] {
  const started = team.length > 0
  const starter = team.map(({ id }) => evolutionChain(id)[0]).find(base => STARTERS.some(id => id === base))
  return {
    ...((metProfessor || started) && { metUlme: true }),
    ...(started && {
      introDone: true,
      starterChosen: true,
      firstBattle: true,
      firstQuest: true,
      travelStarted: true,
    }),
    ...(badges === 16 && { summitDone: true }),
    ...(starter && { starter }),
  }
}
