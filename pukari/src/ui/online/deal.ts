/** What both sides of a trade offer, and what they have promised. */
import type { LinkMessage } from '../../core/net.ts'
import { type PackedMonster, packMon, unpackMon } from '../../logic/link.ts'
import type { Monster } from '../../logic/monster.ts'

interface Offer {
  m: Monster
  packed: PackedMonster
}

export interface Deal {
  readonly role: 'host' | 'guest'
  mine: Offer | null
  theirs: Offer | null
  /** How often each side has offered something. */
  offersMade: number
  offersSeen: number
  /** The terms that each side has promised last. Whoever offers something else has changed them. */
  promise: string
  theirPromise: string
  /** Whether the other page says when it has a creature in its save; those of the version before don't. */
  theyTell: boolean
}

export const newDeal = (role: Deal['role']): Deal => ({
  role,
  mine: null,
  theirs: null,
  offersMade: 0,
  offersSeen: 0,
  promise: '',
  theirPromise: '',
  theyTell: false,
})

export function offer(
  deal: Deal,
  m: Monster,
  trainer: string,
): { t: 'offer'; mon: PackedMonster; tells: true } {
  const packed = { ...packMon(m), ot: m.ot || trainer }
  deal.mine = { m, packed }
  deal.offersMade++
  return { t: 'offer', mon: packed, tells: true }
}

/** A creature that can't be counts as no offer. */
export function receiveOffer(deal: Deal, { mon, tells }: LinkMessage, trainer: string): void {
  const m = unpackMon(mon, { ot: trainer })
  // what the peer sent may lack members that the check has filled in
  deal.theirs = m && { m, packed: packMon(m) }
  deal.offersSeen++
  deal.theyTell = tells === true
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

export const promised = (deal: Deal): boolean => deal.promise === currentKey(deal)
export const theyPromised = (deal: Deal): boolean => deal.theirPromise === currentKey(deal)
export const agreed = (deal: Deal): boolean => promised(deal) && theyPromised(deal)

/** To be called only when both have offered something. */
export function promise(deal: Deal): { t: 'tradeOk'; sig: string; round: string } {
  const terms = currentTerms(deal)
  deal.promise = keyOf(terms.sig, terms.round)
  return { t: 'tradeOk', ...terms }
}

export function receivePromise(deal: Deal, { sig, round }: LinkMessage): void {
  deal.theirPromise = keyOf(sig, round)
}
