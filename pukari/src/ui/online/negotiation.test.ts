/*
 * Plays trades between two simulated devices, one of which may follow the older way of trading,
 * and checks what each would find in its stored save afterwards. A message stays in the inbox of
 * its receiver until a test delivers it, so messages can cross, wait or never arrive. Each
 * delivery is followed by a pause in which the handover goes on, and the time limits run out only
 * when a test says so. Deeds in random order are tried, then a page that goes after each single
 * step, and finally a save that can't be stored.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Messages } from '../../core/net/messages.ts'
import type { Link, LinkMessage } from '../../core/net.ts'
import { createRng } from '../../core/rng.ts'
import { applyTrade } from '../../logic/link.ts'
import { type Monster, makeMonster } from '../../logic/monster.ts'
import { newSave, type Save } from '../../logic/save.ts'
import { newDeal, offer, promise, promised, receiveOffer } from './deal.ts'
import type { Trader } from './handover.ts'
import { type Negotiation, negotiate } from './negotiation.ts'

/** One end of a line on which messages wait until the test lets them arrive. */
class End extends Messages {
  /**
   * Set by meet once both ends exist; what is sent before that goes nowhere.
   */
  other: End | undefined
  /**
   * Sent to this end but not heard yet; hear takes from the front, so the order of sending is
   * kept.
   */
  readonly inbox: LinkMessage[] = []
  constructor(readonly role: 'host' | 'guest') {
    super()
  }
  send(message: LinkMessage) {
    // The copy stands for the way over the network: without it both saves could hold the same
    // creature object, and a change on one side would show on the other.
    if (!this.closed) this.other?.inbox.push(structuredClone(message))
  }
  lose() {
    this.finish({ t: 'closed', reason: 'lost' })
  }
}

type Version = 'new' | 'old'
/**
 * What both versions can do, so that the tests needn't know which one they drive.
 */
type Talk = Pick<Negotiation, 'offer' | 'promise' | 'leave'>

/** A page of the version before: it trades as soon as it knows both promises, even old ones, and says nothing then. */
function negotiateAsBefore(game: Trader, link: End): Talk {
  const deal = newDeal(link.role)
  // Keeps the pair as it was at each promise: when an old promise is matched later, the creatures
  // of that time are traded, not those offered since.
  const promises = new Map<string, [mine: Monster, theirs: Monster]>()
  // Promises heard are never forgotten, not even after a new offer.
  const theirs = new Set<string>()
  const keyOf = ({ sig, round }: Partial<ReturnType<typeof promise>>) => `${sig}@${round}`
  const stop = link.on(message => {
    if (message.t === 'offer') receiveOffer(deal, message, 'Mara')
    if (message.t === 'tradeOk') theirs.add(keyOf(message as Partial<ReturnType<typeof promise>>))
    finish()
    return true
  })
  let done = false
  function finish() {
    // A trade needs one key that both have promised, whichever round it is from.
    const key = [...promises.keys()].find(one => theirs.has(one))
    if (!key) return
    done = true
    stop()
    applyTrade(game.save, ...promises.get(key)!)
    game.saveNow()
  }
  return {
    offer(m) {
      // Only these two fields go out, whatever else the offer of today contains.
      const { t, mon } = offer(deal, m, 'Rio')
      if (!done) link.send({ t, mon })
      return true
    },
    promise() {
      if (done || promised(deal) || !deal.mine || !deal.theirs) return
      const message = promise(deal)
      promises.set(keyOf(message), [deal.mine.m, deal.theirs.m])
      link.send(message)
      // The other promise may have come first, and then no further message would set off the
      // trade.
      finish()
    },
    leave() {},
  }
}

function player(role: 'host' | 'guest', version: Version) {
  const save = newSave({ name: role })
  // Seeded with the role, so each run makes the same creatures.
  const rng = createRng(role)
  // Four different kinds, so that an `id` is enough to follow each creature through both saves.
  const team = role === 'host' ? (['glutzahn', 'blitzi'] as const) : (['plaetscher', 'fellino'] as const)
  save.team = team.map(id => makeMonster(id, 5, rng))
  const link = new End(role)
  // A copy for each time the game was saved; the last one is all that is left when the page goes.
  const stored: Save[] = []
  // push gives the new length, so saving succeeds here every time.
  const saveNow = () => stored.push(structuredClone(save)) > 0
  // Gives owned() something to find before any trade.
  saveNow()
  const game = { save, saveNow }
  const talk: Talk =
    version === 'new'
      ? negotiate(game, link as unknown as Link, 'Mara', () => {})
      : negotiateAsBefore(game, link)
  return {
    game,
    creatures: save.team.slice(),
    link,
    talk,
    /** What the player finds after the page was opened anew. */
    owned: () => [...stored.at(-1)!.team, ...stored.at(-1)!.box].map(({ id }) => id),
  }
}

type Player = ReturnType<typeof player>

interface Pair {
  first: Player
  last: Player
}

function meet(first: Version, last: Version): Pair {
  const pair = { first: player('host', first), last: player('guest', last) }
  pair.first.link.other = pair.last.link
  pair.last.link.other = pair.first.link
  return pair
}

/** Lets whoever waits for a message go on. */
const rest = () => new Promise(setImmediate)

/** Whether a message was there. */
async function hear({ link }: Player): Promise<boolean> {
  const message = link.inbox.shift()
  if (!message) return false
  link.deliver(message)
  // handOver goes on in here after its `await`, before the next message arrives.
  await rest()
  return true
}

async function hearAll(...players: Player[]): Promise<void> {
  // Answers sent while hearing are heard in the next turn; it ends when neither inbox had
  // anything.
  while ((await Promise.all(players.map(hear))).includes(true)) {}
}

/** Nobody waits for ever. */
async function waitLong(): Promise<void> {
  // Lets the limit in handOver run out, which takes the place of an answer that never came.
  vi.runAllTimers()
  await rest()
}

const VERSIONS: readonly [first: Version, last: Version][] = [
  ['new', 'new'],
  ['old', 'new'],
  ['new', 'old'],
]

// Only these two are replaced: rest() needs the real setImmediate.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }))
afterEach(() => void vi.useRealTimers())

const ALL = ['blitzi', 'fellino', 'glutzahn', 'plaetscher']

test.each(VERSIONS)(
  'a page of the %s version and one of the %s agree on what was traded, whatever crosses on its way',
  async (...versions) => {
    const rng = createRng('deals')
    let trades = 0
    for (let round = 0; round < 300; round++) {
      const { first, last } = meet(...versions)
      const before = first.owned()
      for (let step = 0; step < 60; step++) {
        const one = rng.pick([first, last])
        // 0 leaves, 1 to 7 offer and 8 to 24 promise; the rest hear a message, so that talks
        // mostly get further before somebody leaves.
        const deed = rng.int(0, 60)
        if (deed === 0) one.talk.leave()
        else if (deed < 8) one.talk.offer(rng.pick(one.creatures))
        else if (deed < 25) one.talk.promise()
        else await hear(one)
      }
      await hearAll(first, last)
      await waitLong()
      // Each creature exactly once: as no page goes away here, not even a double is allowed.
      expect([...first.owned(), ...last.owned()].toSorted()).toEqual(ALL)
      if (first.owned().join() !== before.join()) trades++
    }
    // Without this the test would also pass if every deal came to nothing.
    expect(trades).toBeGreaterThan(50)
  },
)

/** Both offer and promise. Gives how much happened; after `until` of that, `away` neither does nor hears anything. */
async function trade({ first, last }: Pair, away?: Player, until = 0): Promise<number> {
  // Counts deeds and messages heard alike, so that `until` can name any moment between two of
  // them.
  let happened = 0
  const here = (one: Player) => one !== away || happened < until
  const deeds: [Player, (talk: Talk) => unknown][] = [
    [first, talk => talk.offer(first.creatures[0]!)],
    [last, talk => talk.offer(last.creatures[0]!)],
    [first, talk => talk.promise()],
    [last, talk => talk.promise()],
    // whose page is older is asked twice
    [first, talk => talk.promise()],
  ]
  for (const [who, deed] of deeds) {
    if (!here(who)) continue
    deed(who.talk)
    happened++
    // Both hear in turn until two in a row had nothing. Whoever is away counts as quiet, while its
    // inbox goes on filling.
    for (let at = 0, quiet = 0; quiet < 2; at++) {
      const one = [first, last][at % 2]!
      const heard = here(one) && (await hear(one))
      quiet = heard ? 0 : quiet + 1
      if (heard) happened++
    }
  }
  return happened
}

test.each(VERSIONS)(
  'of a page of the %s version and one of the %s either may go at any moment: no creature is lost',
  async (...versions) => {
    const whole = meet(...versions)
    // An undisturbed trade gives the number of steps, and below one page goes away after each of
    // them.
    const length = await trade(whole)
    await waitLong()
    expect([whole.first.owned(), whole.last.owned()]).toEqual([
      ['plaetscher', 'blitzi'],
      ['glutzahn', 'fellino'],
    ])
    for (let until = 0; until < length; until++) {
      for (const who of ['first', 'last'] as const) {
        for (const returns of [false, true]) {
          const pair = meet(...versions)
          const away = pair[who]
          const other = who === 'first' ? pair.last : pair.first
          await trade(pair, away, until)
          // a phone that was locked still hears what came meanwhile, and then that nobody is there any more
          if (returns) await hearAll(away)
          // A page that returns finds the line dead, while the other one is told nothing and has
          // only its time limit. If it stays away, the other one learns of the loss.
          for (const { link } of returns ? [away] : [other]) link.lose()
          await waitLong()
          const owned = [pair.first.owned(), pair.last.owned()]
          // The set forgives a creature that is in both saves, but not one that is in none.
          expect([...new Set(owned.flat())].toSorted()).toEqual(ALL)
          // Nobody has fewer than two, and at most one side has more.
          expect(Math.min(...owned.map(({ length }) => length))).toBe(2)
        }
      }
    }
  },
)

test.each(['first', 'last'] as const)('whoever promised %s and can save nothing calls it off', async who => {
  const { first, last } = meet('new', 'new')
  const { game } = { first, last }[who]
  // another tab has played on: this one's game is kept beside it
  let kept = game.save
  // Replaced after the talks were set up; it still takes effect because handOver calls it on the
  // same object.
  game.saveNow = () => {
    kept = structuredClone(game.save)
    return false
  }
  await trade({ first, last })
  await waitLong()
  // The first attempt to save kept the newcomer too; only the second one, after it was taken out,
  // leaves the box empty.
  expect(kept.box).toEqual([])
  for (const { game, creatures } of [first, last])
    expect([game.save.team, game.save.box]).toEqual([creatures, []])
})
