/** Creatures on their way between two devices. */
import type { ItemId } from '../../data/items.ts'
import { SPECIES, type SpeciesId } from '../../data/species.ts'
import { healMonster, type KnownMove, type Monster, NEW_FRIENDSHIP, type Potentials } from '../monster.ts'
import { isRecord } from '../save/read.ts'
import { cleanMonster } from '../save.ts'
import { towerCopy } from '../tower.ts'
import { peerName } from './text.ts'

/** Creatures on each side of an online battle. */
export const LINK_TEAM = 3

const MAX_NICK = 14
const MAX_TRAINER_NAME = 20

/** Its uid, health and status stay at home. */
export interface PackedMonster {
  id: SpeciesId
  lv: number
  xp: number
  iv: Potentials
  nature?: number
  friendship: number
  moves: KnownMove[]
  nick?: string
  shiny?: true
  held?: ItemId
  ball?: ItemId
  ot?: string
}

export function nameOf(m: Monster): string {
  return m.nick || SPECIES[m.id]?.name || '?'
}

export function packMon(m: Monster): PackedMonster {
  const { id, lv, xp = 0, iv, nature, friendship = NEW_FRIENDSHIP, moves, nick, shiny, held, ball, ot } = m
  return {
    id,
    lv,
    xp,
    iv: { ...iv },
    friendship,
    moves: moves.map(move => ({ id: move.id, pp: move.pp })),
    ...(nature !== undefined && { nature }),
    ...(nick && { nick }),
    ...(shiny && { shiny }),
    ...(held && { held }),
    ...(ball && { ball }),
    ...(ot && { ot }),
  }
}

export function packTeam(team: readonly Monster[]): (PackedMonster & Pick<Monster, 'uid' | 'hp'>)[] {
  return team.map(m => ({ ...packMon(m), uid: m.uid, hp: m.hp }))
}

/** A healthy creature with a uid of its own, or null when nobody could be that. */
function receive(packed: unknown): Monster | null {
  if (!isRecord(packed)) return null
  const m = cleanMonster({ ...packed, uid: null, status: null, nick: peerName(packed.nick, MAX_NICK) })
  return m && healMonster(m)
}

/** `ot` names its trainer when the creature doesn't. It has to learn to trust the new one. */
export function unpackMon(packed: unknown, { ot = '' } = {}): Monster | null {
  const m = receive(packed)
  if (!m) return null
  m.ot = peerName(m.ot, MAX_TRAINER_NAME) || peerName(ot, MAX_TRAINER_NAME) || '?'
  m.friendship = Math.min(m.friendship, NEW_FRIENDSHIP)
  return m
}

/** Copies for a battle. Their uids follow from tag and place, so that both devices call them the same. */
export function battleTeam(creatures: readonly Monster[], tag: string): Monster[] {
  return creatures
    .slice(0, LINK_TEAM)
    .map((m, place) => Object.assign(towerCopy(m), { uid: `${tag}${place}_${m.id}` }))
}

/** One impossible creature makes the whole team void. */
export function unpackTeam(list: unknown, tag: string): Monster[] | null {
  if (!Array.isArray(list) || list.length === 0) return null
  const team = list.slice(0, LINK_TEAM).map(receive)
  return team.every(m => m !== null) ? battleTeam(team, tag) : null
}
