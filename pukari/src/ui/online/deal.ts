/**
 * What both sides of a trade have offered and promised. A trade is done exactly when both have promised the same
 * pair of offers of the same round, whatever either of them did afterwards: both devices see both promises, so they
 * always agree, and nobody's creature is doubled or lost.
 */
import type { LinkMessage } from '../../core/net.ts'
import { type PackedMonster, packMon, unpackMon } from '../../logic/link.ts'
import type { Monster } from '../../logic/monster.ts'

interface Offer {
  m: Monster
  packed: PackedMonster
}

interface Pair {
  mine: Monster
  theirs: Monster
}

export interface Deal {
  readonly role: 'host' | 'guest'
  mine: Offer | null
  theirs: Offer | null
  /** How often each side has offered something. */
  offersMade: number
  offersSeen: number
  /** The pairs that this side has promised, by their keys. */
  readonly promises: Map<string, Pair>
  readonly theirPromises: Set<string>
}

export const newDeal = (role: Deal['role']): Deal => ({
  role,
  mine: null,
  theirs: null,
  offersMade: 0,
  offersSeen: 0,
  promises: new Map(),
  theirPromises: new Set(),
})

export function offer(deal: Deal, m: Monster, trainer: string): { t: 'offer'; mon: PackedMonster } {
  const packed = { ...packMon(m), ot: m.ot || trainer }
  deal.mine = { m, packed }
  deal.offersMade++
  return { t: 'offer', mon: packed }
}

/** A creature that can't be counts as no offer. */
export function receiveOffer(deal: Deal, { mon }: LinkMessage, trainer: string): void {
  const m = unpackMon(mon, { ot: trainer })
  // what the peer sent may lack members that the check has filled in
  deal.theirs = m && { m, packed: packMon(m) }
  deal.offersSeen++
}

/** The same text on both devices; it names both creatures and the round. */
function currentTerms({ role, mine, theirs, offersMade, offersSeen }: Deal): { sig: string; round: string } {
  const sides = [signature(mine), signature(theirs)]
  const rounds = [offersMade, offersSeen]
  if (role === 'guest') {
    sides.reverse()
    rounds.reverse()
  }
  return { sig: sides.join('|'), round: rounds.join('.') }
}

function signature(offered: Offer | null): string {
  if (!offered) return '-'
  const { id, lv, iv, nature, moves } = offered.packed
  return [id, lv, iv.hp, iv.atk, iv.def, iv.speed, nature, moves.map(move => move.id).join('+')].join(':')
}

const keyOf = (sig: unknown, round: unknown): string => `${sig}@${round}`

const currentKey = (deal: Deal): string => {
  const { sig, round } = currentTerms(deal)
  return keyOf(sig, round)
}

export const promised = (deal: Deal): boolean => deal.promises.has(currentKey(deal))
export const theyPromised = (deal: Deal): boolean => deal.theirPromises.has(currentKey(deal))

/** Null unless both have offered something. */
export function promise(deal: Deal): { t: 'tradeOk'; sig: string; round: string } | null {
  const { mine, theirs } = deal
  if (!mine || !theirs) return null
  const terms = currentTerms(deal)
  deal.promises.set(keyOf(terms.sig, terms.round), { mine: mine.m, theirs: theirs.m })
  return { t: 'tradeOk', ...terms }
}

export function receivePromise(deal: Deal, { sig, round }: LinkMessage): void {
  deal.theirPromises.add(keyOf(sig, round))
}

/** The pair that both have promised. */
export function agreed({ promises, theirPromises }: Deal): Pair | null {
  for (const [key, pair] of promises) if (theirPromises.has(key)) return pair
  return null
}
