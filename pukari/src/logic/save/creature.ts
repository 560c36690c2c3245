/** Reads creatures from saves and from other players. */
import { own } from '../../core/lookup.ts'
import { ITEMS, type ItemId } from '../../data/items.ts'
import { MOVES, STATUS, type StatusId } from '../../data/moves.ts'
import { SUMMIT } from '../../data/regions.ts'
import { movesAtLevel, SPECIES } from '../../data/species.ts'
import {
  type KnownMove,
  MAX_FRIENDSHIP,
  MAX_LEVEL,
  MAX_MOVES,
  type Monster,
  maxHp,
  maxPP,
  NEW_FRIENDSHIP,
  newUid,
  type Potentials,
  xpToNext,
} from '../monster.ts'
import { NATURES } from '../traits.ts'
import { isRecord, listOf, recordOf, textOf, type Unchecked, wholeOf } from './read.ts'

const MAX_NICK = 14
const MAX_TRAINER_NAME = 20

/** A sound copy of a stored or received creature; null when its species is unknown. */
export function cleanMonster(value: unknown): Monster | null {
  if (!isRecord(value)) return null
  const kind = own(SPECIES, value.id)
  if (!kind) return null
  const lv = wholeOf(value.lv, 1, MAX_LEVEL, 5)
  const m: Monster = {
    uid: isUid(value.uid) ? value.uid : newUid(),
    id: kind.id,
    lv,
    xp: wholeOf(value.xp, 0, xpToNext(lv) - 1, 0),
    hp: 0,
    iv: cleanPotentials(value.iv),
    moves: cleanMoves(value.moves),
    status: own(STATUS, value.status) ? (value.status as StatusId) : null,
    friendship: wholeOf(value.friendship, 0, MAX_FRIENDSHIP, NEW_FRIENDSHIP),
    ...keepsakes(value),
  }
  if (m.moves.length === 0) m.moves = movesAtLevel(m.id, lv).map(id => ({ id, pp: maxPP(id) }))
  const max = maxHp(m)
  m.hp = wholeOf(value.hp, 0, max, max)
  return m
}

/** Tables keep creatures by uid, and writing to "__proto__" would change the table itself. */
function isUid(value: unknown): value is string {
  return typeof value === 'string' && value !== '' && value !== '__proto__'
}

export function cleanPotentials(value: unknown): Potentials {
  const iv = recordOf(value)
  const potential = (stat: keyof Potentials) => wholeOf(iv[stat], 0, 15, 8)
  return { hp: potential('hp'), atk: potential('atk'), def: potential('def'), speed: potential('speed') }
}

function cleanMoves(value: unknown): KnownMove[] {
  return listOf(value)
    .filter(isRecord)
    .flatMap(({ id, pp }) => {
      const move = own(MOVES, id)
      return move ? [{ id: move.id, pp: wholeOf(pp, 0, move.pp, move.pp) }] : []
    })
    .slice(0, MAX_MOVES)
}

/** What only some creatures have. */
function keepsakes({ nature, nick, shiny, ot, caughtIn, ball, held, g }: Unchecked): Partial<Monster> {
  const nickname = textOf(nick, '').trim().slice(0, MAX_NICK)
  const trainer = textOf(ot, '').replace(/[<>]/g, '').trim().slice(0, MAX_TRAINER_NAME)
  return {
    ...(isPlace(nature, NATURES.length) && { nature }),
    ...(nickname && { nick: nickname }),
    ...(shiny === true && { shiny }),
    ...(trainer && { ot: trainer }),
    ...(isPlace(caughtIn, SUMMIT + 1) && { caughtIn }),
    ...(own(ITEMS, ball) && { ball: ball as ItemId }),
    ...(own(ITEMS, held)?.category === 'held' && { held: held as ItemId }),
    ...((g === 'm' || g === 'w') && { g }),
  }
}

function isPlace(value: unknown, length: number): value is number {
  return typeof value === 'number' && Number.isInteger(value) && value >= 0 && value < length
}
