/** How two players introduce themselves. */

import { LINK_VERSION } from '../../core/room-code.ts'
import { ALL_BADGES } from '../../data/regions.ts'
import { isRecord, type Unchecked, wholeOf } from '../save/read.ts'
import { MANY, type PlayerLook, type Save } from '../save.ts'
import { peerName, peerText } from './text.ts'

const MAX_NAME = 16
const MAX_LOOK_TEXT = 24

export interface Hello {
  t: 'hello'
  v: number
  name: string
  look: PlayerLook | null
  badges: number
  /** Species caught. */
  caught: number
}

export function hello({ player, badges, dex }: Save): Hello {
  const caught = Object.values(dex).filter(mark => mark === 2).length
  return { t: 'hello', v: LINK_VERSION, name: player.name, look: player.look ?? null, badges, caught }
}

export interface PeerInfo extends Omit<Hello, 't' | 'look'> {
  /** As it came: `cleanLook` makes a figure's look of it. */
  look: Unchecked | null
}

/** Versions are told apart by the peer ids; nobody is refused for another one. */
export function cleanHello(message: unknown): PeerInfo | null {
  if (!isRecord(message) || message.t !== 'hello') return null
  const { v, name, look, badges, caught } = message
  return {
    v: typeof v === 'number' && Number.isFinite(v) ? Math.trunc(v) : 0,
    name: peerName(name, MAX_NAME) || 'Trainer',
    look: isRecord(look) ? look : null,
    badges: wholeOf(badges, 0, ALL_BADGES, 0),
    caught: wholeOf(caught, 0, MANY, 0),
  }
}

/** Lays the plain members of a peer's look over a sound one. */
export function cleanLook<Look extends object>(look: unknown, base: Look): Look {
  const clean = { ...base } as Unchecked
  for (const [name, value] of Object.entries(isRecord(look) ? look : {})) {
    if (!['string', 'number', 'boolean'].includes(typeof value) || Number.isNaN(value)) continue
    if (Object.hasOwn(base, name) && typeof clean[name] !== typeof value) continue
    clean[name] = typeof value === 'string' ? peerText(value, MAX_LOOK_TEXT) : value
  }
  return clean as Look
}
