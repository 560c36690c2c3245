/** Checks a stored save and repairs what can be repaired. */
import { own } from '../../core/lookup.ts'
import { ITEMS } from '../../data/items.ts'
import { MOVES } from '../../data/moves.ts'
import { ALL_BADGES, STAR_LEAGUE, SUMMIT } from '../../data/regions.ts'
import { SPECIES } from '../../data/species.ts'
import { DAY } from '../daytime.ts'
import { NATURES } from '../traits.ts'
import { cleanPotentials } from './creature.ts'
import { cleanOwned } from './owned.ts'
import { entriesOf, isRecord, listOf, numberOf, recordOf, textOf, wholeOf } from './read.ts'
import {
  type DailyState,
  type Egg,
  GENDER_IDS,
  type Location,
  MANY,
  MAX_COINS,
  MAX_COUNT,
  MAX_EGGS,
  newPlayer,
  newSave,
  type Player,
  type PlayerLook,
  type QuestProgress,
  SAVE_VERSION,
  type Save,
  type TowerState,
} from './record.ts'

const MAX_NAME = 14

/**
 * Makes a playable save of what a storage or a file held; null when it is none of this version. Members that
 * only other modules know stay as they are.
 */
export function validate(value: unknown): Save | null {
  if (!isRecord(value) || value.format !== 'pukari-save' || value.version !== SAVE_VERSION) return null
  const { sum, strangers, ...members } = value
  const fresh = newSave()
  const save: Save = {
    ...fresh,
    ...members,
    format: fresh.format,
    version: fresh.version,
    created: textOf(value.created, fresh.created),
    updated: textOf(value.updated, '') || null,
    playTime: wholeOf(value.playTime, 0, MANY, 0),
    player: cleanPlayer(value.player),
    ...cleanOwned(value),
    bag: entriesOf(value.bag, (count, id) => (own(ITEMS, id) && wholeOf(count, 0, MAX_COUNT, 0)) || null),
    coins: wholeOf(value.coins, 0, MAX_COINS, 0),
    badges: wholeOf(value.badges, 0, ALL_BADGES, 0),
    champions: mapOf(value.champions),
    location: cleanLocation(value.location),
    lastHeal: cleanSpot(value.lastHeal),
    visited: mapOf(value.visited),
    flags: mapOf(value.flags),
    quests: entriesOf(value.quests, cleanQuest),
    trainers: mapOf(value.trainers),
    puzzles: mapOf(value.puzzles),
    chests: mapOf(value.chests),
    found: mapOf(value.found),
    guild: mapOf(value.guild),
    league: wholeOf(value.league, 0, STAR_LEAGUE.length, 0),
    legends: mapOf(value.legends),
    eggs: listOf(value.eggs).flatMap(cleanEgg).slice(0, MAX_EGGS),
    tower: cleanTower(value.tower),
    daily: cleanDaily(value.daily),
    rematch: mapOf(value.rematch),
    story: { chapter: wholeOf(recordOf(value.story).chapter, 0, 9, 0) },
    stats: countsOf(value.stats),
    worldTime: wholeOf(value.worldTime, 0, DAY - 1, 540),
    legacy: isRecord(value.legacy) ? value.legacy : null,
  }
  if (!isRecord(save.cheats)) delete save.cheats
  if (save.companion !== null && typeof save.companion !== 'string') delete save.companion
  return save
}

/** For maps of marks and words, which are only compared: a spoiled entry does no harm. */
function mapOf<T>(value: unknown): Record<string, T> {
  return recordOf(value) as Record<string, T>
}

function countsOf(value: unknown): Record<string, number> {
  return entriesOf(value, entry => {
    const count = numberOf(entry, Number.NaN)
    return Number.isNaN(count) ? null : count
  })
}

function cleanPlayer(value: unknown): Player {
  const { name, preset, look, gender } = recordOf(value)
  const known = GENDER_IDS.find(id => id === gender)
  return newPlayer({
    name: textOf(name, '').slice(0, MAX_NAME),
    preset: textOf(preset, ''),
    look: recordOf(look) as PlayerLook,
    ...(known && { gender: known }),
  })
}

function cleanSpot(value: unknown): Save['lastHeal'] {
  const { map, x, z } = recordOf(value)
  return { map: cleanMap(map), x: numberOf(x, 0), z: numberOf(z, 34) }
}

function cleanMap(value: unknown): string {
  const region = Number(/^region:(\d+)$/.exec(textOf(value, ''))?.[1])
  return region <= SUMMIT ? `region:${region}` : 'region:0'
}

function cleanLocation(value: unknown): Location {
  const { ry, spawn } = recordOf(value)
  return { ...cleanSpot(value), ry: numberOf(ry, 0), ...(typeof spawn === 'string' && { spawn }) }
}

function cleanQuest(value: unknown): QuestProgress | null {
  return isRecord(value) ? { ...value, step: wholeOf(value.step, 0, 99, 0) } : null
}

function cleanEgg(value: unknown): Egg[] {
  const { id, iv, nature, eggMoves, shiny, total, left } = recordOf(value)
  const kind = own(SPECIES, id)
  if (!kind) return []
  const egg: Egg = {
    id: kind.id,
    iv: cleanPotentials(iv),
    nature: wholeOf(nature, 0, NATURES.length - 1, 6),
    eggMoves: listOf(eggMoves)
      .flatMap(move => own(MOVES, move)?.id ?? [])
      .slice(0, 2),
    shiny: shiny === true,
    total: wholeOf(total, 100, 5000, 1000),
    left: wholeOf(left, 0, 5000, 1000),
  }
  return [egg]
}

function cleanTower(value: unknown): Partial<TowerState> {
  const tower = recordOf(value)
  const { best, tp, run } = tower
  const { uids, streak, seed } = recordOf(run)
  return {
    ...tower,
    ...('best' in tower && { best: wholeOf(best, 0, MANY, 0) }),
    ...('tp' in tower && { tp: wholeOf(tp, 0, MANY, 0) }),
    ...('run' in tower && {
      run: Array.isArray(uids)
        ? { uids, streak: wholeOf(streak, 0, MANY, 0), seed: numberOf(seed, 0) }
        : null,
    }),
  }
}

function cleanDaily(value: unknown): DailyState {
  const daily = recordOf(value)
  return { ...daily, ...('camp' in daily && { camp: countsOf(daily.camp) }) }
}
