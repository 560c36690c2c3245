/** How a creature's record is made, and what follows from it. */

import { createRng, type Rng } from '../../core/rng.ts'
import { MOVES, type MoveId } from '../../data/moves.ts'
import { movesAtLevel, SPECIES, type Species } from '../../data/species.ts'
import { NATURES } from '../traits.ts'
import type { Gender, KnownMove, Monster } from './monster.ts'
import { maxHp } from './stats.ts'

export const MAX_LEVEL = 70
/** Further creatures go to the box. */
export const TEAM_SIZE = 6
export const NEW_FRIENDSHIP = 70
export const MAX_FRIENDSHIP = 255
export const MAX_MOVES = 4

let made = 0

export function newUid(rng: Rng = chance()): string {
  made = (made + 1) % 1_000_000
  const random = Math.floor(rng.next() * 1_000_000_000)
  return `t${[Date.now(), made, random].map(part => part.toString(36)).join('')}`
}

function chance(): Rng {
  return createRng(Math.random() * 2 ** 32)
}

/** The members of `extra` replace what was drawn. */
export function makeMonster(
  id: string,
  lv: number,
  rng: Rng = chance(),
  extra: Partial<Monster> = {},
): Monster {
  const kind = SPECIES[id]
  if (!kind) throw new Error(`Unknown species ${id}`)
  const level = Math.min(MAX_LEVEL, Math.max(1, Math.round(lv)))
  const potential = () => rng.int(0, 15)
  const m: Monster = {
    uid: newUid(rng),
    id: kind.id,
    lv: level,
    xp: 0,
    hp: 0,
    iv: { hp: potential(), atk: potential(), def: potential(), speed: potential() },
    moves: movesAtLevel(kind.id, level).map(freshMove),
    status: null,
    friendship: NEW_FRIENDSHIP,
    nature: rng.int(0, NATURES.length - 1),
    ...extra,
  }
  m.hp = maxHp(m)
  return m
}

export function species(m: Monster): Species {
  return SPECIES[m.id]
}

/** Ids that a save may still hold though the catalogue lacks them count 20. */
export function maxPP(moveId: string): number {
  return MOVES[moveId]?.pp ?? 20
}

export function freshMove(id: MoveId): KnownMove {
  return { id, pp: maxPP(id) }
}

export function healMonster(m: Monster): Monster {
  m.hp = maxHp(m)
  m.status = null
  m.statusTurns = 0
  for (const move of m.moves) move.pp = maxPP(move.id)
  return m
}

export function isFainted(m: Monster): boolean {
  return m.hp <= 0
}

export function firstHealthy(team: readonly Monster[]): Monster | null {
  return team.find(m => m.hp > 0) ?? null
}

export function befriend(m: Monster, points: number): void {
  m.friendship = Math.min(MAX_FRIENDSHIP, (m.friendship ?? NEW_FRIENDSHIP) + points)
}

/** Follows from the uid, so that nothing is stored and a creature keeps its gender. Ancients have none. */
export function genderOf(m: Monster | null | undefined): Gender | null {
  if (!m || SPECIES[m.id]?.ancient) return null
  if (m.g === 'm' || m.g === 'w') return m.g
  const text = m.uid || m.id
  let hash = 0
  for (let i = 0; i < text.length; i++) hash = (Math.imul(hash, 31) + text.charCodeAt(i)) | 0
  return hash & 8 ? 'w' : 'm'
}
