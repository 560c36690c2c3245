import { expect, test, vi } from 'vitest'
import { Messages } from '../../core/net/messages.ts'
import type { Link } from '../../core/net.ts'
import { createRng } from '../../core/rng.ts'
import type { SpeciesId } from '../../data/species.ts'
import { createBattle } from '../../logic/battle.ts'
import { battleTeam } from '../../logic/link.ts'
import { makeMonster } from '../../logic/monster.ts'
import { newScene, openForEver } from './fixtures.ts'

/** One end of a connection in memory; what travels is copied, as on a real one. */
class End extends Messages {
  other: End | null = null

  send(message: { t: string }): void {
    const copy = structuredClone(message)
    if (!this.closed) setImmediate(() => this.other?.closed || this.other?.deliver(copy))
  }

  close(): void {
    for (const end of [this, this.other]) if (end && !end.closed) end.finish({ t: 'closed', reason: 'lost' })
  }
}

const TEAMS: Record<'host' | 'guest', SpeciesId[]> = {
  host: ['glutzahn', 'plaetscher', 'samenling'],
  guest: ['samenling', 'glutzahn', 'plaetscher'],
}

/** Two devices before their first turn. */
function meet(format: 'single' | 'double' = 'single') {
  const [host, guest] = [new End(), new End()]
  host.other = guest
  guest.other = host
  const team = (who: 'host' | 'guest') =>
    battleTeam(
      TEAMS[who].map(id => makeMonster(id, 30, createRng(`${who}${id}`))),
      who,
    )
  const device = (who: 'host' | 'guest', link: End) => {
    const { scene, played, stack } = newScene()
    const name = who === 'host' ? 'Gast' : 'Wirt'
    scene.opts = {
      kind: 'trainer',
      foeTeam: [],
      online: { link: link as unknown as Link, host: who === 'host', name },
    }
    scene.b = createBattle({
      rng: createRng(who),
      kind: 'trainer',
      format,
      pvp: true,
      player: { team: team(who), name: who },
      foe: { team: team(who === 'host' ? 'guest' : 'host'), name, trainer: true },
    })
    return { scene, played, stack, link, fight: () => scene.onlineLoop(scene.b, scene.opts.online!) }
  }
  return { host: device('host', host), guest: device('guest', guest) }
}

test.each(['single', 'double'] as const)(
  'two devices fight a %s battle to the end and agree after every turn',
  async format => {
    const { host, guest } = meet(format)
    const health = ({ scene }: typeof host, own: 0 | 1) =>
      [own, 1 - own].map(side => scene.b.sides[side as 0 | 1].team.map(({ hp }) => hp))
    guest.scene.b.rng = {
      next() {
        throw new Error('the guest computes nothing')
      },
    }
    const turns: { host: unknown[]; guest: unknown[] } = { host: [], guest: [] }
    for (const [who, own] of [
      ['host', 0],
      ['guest', 1],
    ] as const) {
      const device = { host, guest }[who]
      const { playEvents } = device.scene
      device.scene.playEvents = async events => {
        turns[who].push(health(device, own))
        await playEvents(events)
      }
    }
    await Promise.all([host.fight(), guest.fight()])
    expect(turns.host.length).toBeGreaterThan(3)
    expect(turns.guest).toEqual(turns.host)
    const outcomes = [host, guest].map(({ scene }) => scene.b.result?.outcome)
    expect(outcomes.toSorted()).toEqual(['lose', 'win'])
    expect([host.stack, guest.stack]).toEqual([[], []])
    expect(guest.link.listeners.size).toBe(0)
  },
)

type Device = ReturnType<typeof meet>['host']
const idle = ({ scene }: Device) => {
  scene.chooseAction = () => openForEver(scene, 'cancel')
}
const giveUp = ({ scene }: Device) => {
  scene.chooseAction = async slot => ({ slot, type: 'forfeit' })
}
const LOST = [
  'run: Die Verbindung zu Gast ist abgerissen. Der Kampf endet ohne Sieger.',
  'run: Die Verbindung zu Wirt ist abgerissen. Der Kampf endet ohne Sieger.',
] as const

test.each<[string, (host: Device, guest: Device) => void, host: string, guest: string]>([
  [
    'the guest gives up while the host waits',
    (_, guest) => giveUp(guest),
    'win: Gast gibt auf. Du gewinnst!',
    'lose: Du gibst auf.',
  ],
  [
    'the guest gives up while the host still chooses',
    (host, guest) => [idle(host), giveUp(guest)],
    'win: Gast gibt auf. Du gewinnst!',
    'lose: Du gibst auf.',
  ],
  [
    'the host gives up while the guest still chooses',
    (host, guest) => [giveUp(host), idle(guest)],
    'lose: Du gibst auf.',
    'win: Wirt gibt auf. Du gewinnst!',
  ],
  [
    'the line breaks while one chooses and the other waits',
    (host, guest) => [idle(host), setTimeout(() => guest.link.close(), 20)],
    ...LOST,
  ],
  [
    'the line breaks while a creature faints',
    (host, { scene, link }) => {
      scene.b.sides[0].team[0]!.hp = host.scene.b.sides[1].team[0]!.hp = 1
      scene.chooseSwitch = () => openForEver(scene, -1)
      const { playEvents } = scene
      scene.playEvents = async events => {
        link.close()
        await playEvents(events)
      }
    },
    ...LOST,
  ],
  [
    'the host sends what nobody can play',
    (host, guest) => [idle(host), guest.link.deliver({ t: 'turn', ev: 'all', snap: 7 })],
    ...LOST,
  ],
  [
    'the host sends one turn after the other in which the guest has no say',
    (host, guest) => {
      idle(host)
      for (let i = 0; i < 3; i++) guest.link.deliver({ t: 'turn', ev: [], snap: { phase: 'replace' } })
    },
    ...LOST,
  ],
])('%s', async (_, happen, hostSees, guestSees) => {
  const { host, guest } = meet()
  happen(host, guest)
  await Promise.all([host.fight(), guest.fight()])
  const ends = [host, guest].map(({ played }) => {
    const last = played.at(-1)
    return last?.t === 'end' && `${last.outcome}: ${last.text}`
  })
  expect(ends).toEqual([hostSees, guestSees])
})

test('whoever waits for a partner that never chooses can leave', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const { host, guest } = meet()
  idle(guest)
  host.scene.offerRetreat = async () => true
  const fights = Promise.all([host.fight(), guest.fight()])
  // the offer comes once the host has chosen
  await vi.waitUntil(() => vi.getTimerCount() > 0)
  vi.runAllTimers()
  await fights
  vi.useRealTimers()
  expect([host, guest].map(({ scene }) => scene.b.result?.outcome)).toEqual(['lose', 'win'])
  expect([host.link.queue, host.link.waiters]).toEqual([[], []])
})

test('a pick that names no creature on the bench is replaced by the first one there', async () => {
  const { host, guest } = meet()
  guest.scene.b.sides[0].team[0]!.hp = host.scene.b.sides[1].team[0]!.hp = 1
  guest.scene.chooseSwitch = async () => {
    guest.scene.chooseAction = async slot => ({ slot, type: 'forfeit' })
    return 0
  }
  await Promise.all([host.fight(), guest.fight()])
  expect(host.played).toContainEqual(
    expect.objectContaining({ t: 'switchIn', side: 1, uid: 'guest1_glutzahn' }),
  )
})
