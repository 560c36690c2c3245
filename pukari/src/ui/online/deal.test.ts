import { expect, test } from 'vitest'
import type { LinkMessage } from '../../core/net.ts'
import { createRng } from '../../core/rng.ts'
import { type Monster, makeMonster } from '../../logic/monster.ts'
import { agreed, type Deal, newDeal, offer, promise, promised, receiveOffer, receivePromise } from './deal.ts'

function player(role: 'host' | 'guest', creatures: readonly Monster[]) {
  return { deal: newDeal(role), creatures, inbox: [] as LinkMessage[] }
}

function read(deal: Deal, message: LinkMessage): void {
  // as it arrives over the network
  const copy = structuredClone(message)
  if (copy.t === 'offer') receiveOffer(deal, copy, 'Mara')
  else receivePromise(deal, copy)
}

test('both sides always agree on what was traded, however late a promise or a change of mind arrives', () => {
  const rng = createRng('deals')
  let trades = 0
  for (let round = 0; round < 500; round++) {
    const host = player('host', [makeMonster('glutzahn', 5, rng), makeMonster('fellino', 9, rng)])
    const guest = player('guest', [makeMonster('plaetscher', 5, rng), makeMonster('samenling', 7, rng)])
    const sides = [
      { me: host, other: guest },
      { me: guest, other: host },
    ]
    for (let step = 0; step < 30; step++) {
      const { me, other } = rng.pick(sides)
      const deed = rng.int(0, 4)
      if (deed <= 1) {
        const message = me.inbox.shift()
        if (message) read(me.deal, message)
      } else if (!agreed(me.deal)) {
        // who has traded picks and promises no more
        const message = deed === 2 ? offer(me.deal, rng.pick(me.creatures), 'Rio') : promise(me.deal)
        if (message) other.inbox.push(message)
      }
    }
    for (const { me } of sides) for (const message of me.inbox.splice(0)) read(me.deal, message)

    const [mine, theirs] = [agreed(host.deal), agreed(guest.deal)]
    expect(mine?.mine.id).toBe(theirs?.theirs.id)
    expect(mine?.theirs.id).toBe(theirs?.mine.id)
    if (mine) trades++
  }
  expect(trades).toBeGreaterThan(50)
})

test('an incomplete offer is filled up, one of an unknown species is refused', () => {
  const deal = newDeal('host')
  offer(deal, makeMonster('glutzahn', 5, createRng('deal')), 'Rio')
  receiveOffer(deal, { t: 'offer', mon: { id: 'fellino', iv: null, moves: 'all' } }, 'Mara')
  expect(deal.theirs?.m.id).toBe('fellino')
  promise(deal)
  expect(promised(deal)).toBe(true)
  receiveOffer(deal, { t: 'offer', mon: { id: 'constructor' } }, 'Mara')
  expect(promise(deal)).toBeNull()
})
