import '../world/fixtures/page.ts'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Messages } from '../core/net/messages.ts'
import type { Link, LinkMessage } from '../core/net.ts'
import { createRng } from '../core/rng.ts'
import { cleanHello } from '../logic/link.ts'
import { makeMonster } from '../logic/monster.ts'
import type { DailyRaid } from '../logic/raid.ts'
import { Coop } from './coop.ts'
import type { Game } from './game.ts'
import { newWorld, openField } from './world/fixtures.ts'

/** One end of a line between two devices. */
class Wire extends Messages {
  other: Wire | undefined
  get open() {
    return !this.closed
  }
  send(message: object) {
    this.other?.deliver(JSON.parse(JSON.stringify(message)) as LinkMessage)
  }
  close() {
    for (const end of [this, this.other!]) if (!end.closed) end.finish({ t: 'closed', reason: 'lost' })
  }
}

function player(name: string, id: 'glutzahn' | 'samenling') {
  const both = newWorld()
  openField(both, ['   ', '   '])
  const { game, world } = both
  game.save.team = [makeMonster(id, 20, createRng(name))]
  const ui = { toast: vi.fn(), blocking: false, ask: vi.fn(async () => 0) }
  const raidBattle = vi.fn(async () => ({}))
  Object.assign(game, { world, ui, raidBattle, state: 'world', coop: null })
  world.placePlayer(10, 10, 0)
  const hello = cleanHello({ t: 'hello', name, look: { hat: 'cap', skin: 99, hairColor: 'red' } })!
  return { game: game as typeof game & Game, world, hello, ui, raidBattle, wire: new Wire() }
}

let mara = player('Mara', 'glutzahn')
let timo = player('Timo', 'samenling')
let coop: Coop
let partner: Coop

beforeEach(() => {
  vi.useFakeTimers()
  mara = player('Mara', 'glutzahn')
  timo = player('Timo', 'samenling')
  mara.wire.other = timo.wire
  timo.wire.other = mara.wire
  coop = new Coop(mara.game, mara.wire as unknown as Link, timo.hello)
  partner = new Coop(timo.game, timo.wire as unknown as Link, mara.hello)
})
afterEach(() => {
  vi.useRealTimers()
})

const raid: DailyRaid = { id: 'glutzahn', lv: 40, stars: 3, region: 0, key: '2026-05-01:0', shiny: false }
const told = ({ ui }: typeof mara) => ui.toast.mock.calls.map(([text]) => text)

function frames(seconds: number): void {
  for (let t = 0; t < seconds - 0.001; t += 0.05) {
    vi.advanceTimersByTime(50)
    partner.update(0.05)
    coop.update(0.05)
  }
}

test('the partner walks where they walk on their own device', () => {
  const at = timo.world.player!.root
  frames(0.2)
  const { root, ch } = coop.ghost!
  expect(root.parent).toBe(mara.world.scene)
  // both stand at the same spot: a step aside, so that one sees both
  expect(root.position).toMatchObject({ x: 8.8, z: 10 })
  mara.world.player!.root.position.z -= 3
  frames(2)
  expect(root.position.x).toBeCloseTo(10)
  expect(coop.partnerHere()).toEqual({ name: 'Timo' })

  at.rotation.y = 3.1
  frames(2)
  expect(root.rotation.y).toBeCloseTo(3.1, 1)
  at.rotation.y = -3.1
  let before = root.position.x
  for (let i = 0; i < 20; i++) {
    at.position.x += 0.2
    frames(0.05)
    expect(root.position.x - before).toBeLessThan(0.4)
    expect(Math.cos(root.rotation.y)).toBeLessThan(-0.99)
    before = root.position.x
  }
  expect(root.position.x).toBeGreaterThan(13)
  expect(ch.speed).toBeCloseTo(4, 0)
})

test('the partner vanishes indoors, in other regions and after five seconds without news', () => {
  const { world } = timo
  const seen = () => {
    frames(0.2)
    return coop.ghost!.root.visible && coop.partnerHere() !== null
  }
  const field = world.current!
  expect(seen()).toBe(true)
  world.current = { ...field, type: 'interior' } as typeof field
  expect(seen()).toBe(false)
  world.current = { ...field, region: 3 } as typeof field
  expect(seen()).toBe(false)
  world.current = field
  expect(seen()).toBe(true)
  vi.spyOn(partner, 'update').mockReturnValue()
  frames(4.5)
  expect(seen()).toBe(true)
  frames(0.5)
  expect(seen()).toBe(false)
})

test("impossible positions and damage from the partner's device are limited, and no frame fails", () => {
  vi.spyOn(partner, 'update').mockReturnValue()
  const wild = { t: 'pos', r: 0, x: 1e9, z: -1e9, ry: 1e300, v: 1e6 }
  coop.onMsg(wild)
  expect(coop.remote).toMatchObject({ r: 0, x: 130, z: -130, v: 32 })
  frames(0.1)
  coop.onMsg({ t: 'pos', r: 'constructor', x: null, z: {}, ry: Number.NaN })
  expect(coop.remote).toMatchObject({ r: -1, x: 0, z: 0, ry: 0, v: 0 })
  coop.onMsg({ t: 'raidDmg', n: -5 })
  coop.onMsg({ t: 'raidDmg', n: 'many' })
  coop.onMsg({ t: 'raidDmg', n: 1e12 })
  expect(coop.incoming).toBe(99_999)
  expect(coop.look).toMatchObject({ hat: 'cap', skin: 99, hairColor: 8 })
  expect(coop.onMsg({ t: 'trade' })).toBe(false)

  coop.onMsg({ ...wild, x: 5, z: 5 })
  const log = vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(mara.world, 'height').mockImplementation(() => {
    throw new Error('no ground')
  })
  frames(0.2)
  expect(log).toHaveBeenCalledOnce()
})

test('friends fight the same giant and share its health', async () => {
  timo.raidBattle.mockImplementation(async () => {
    const [, { share }] = timo.raidBattle.mock.calls[0] as unknown as [
      DailyRaid,
      { share: (n: number) => number },
    ]
    expect(share(12.4)).toBe(0)
    return {}
  })
  // the fall of an earlier giant must not fell this one
  coop.onMsg({ t: 'raidDmg', n: 5000 })
  await coop.inviteRaid(raid)
  await vi.runAllTimersAsync()
  for (const [{ raidBattle }, name, id] of [
    [mara, 'Timo', 'samenling'],
    [timo, 'Mara', 'glutzahn'],
  ] as const) {
    const friend = { name, mon: { id, ot: name } }
    expect(raidBattle).toHaveBeenCalledExactlyOnceWith(
      raid,
      expect.objectContaining({ friend: expect.anything() }),
    )
    expect(raidBattle.mock.calls[0]).toMatchObject([raid, { friend }])
  }
  const [, { share }] = mara.raidBattle.mock.calls[0] as unknown as [
    DailyRaid,
    { share: (n: number) => number },
  ]
  partner.share()(20)
  expect(share(0)).toBe(20)
  expect(share(0)).toBe(0)
})

test('whoever is busy, or is asked to an impossible raid, refuses at once', async () => {
  timo.game.busy = 1
  await coop.inviteRaid(raid)
  timo.game.busy = 0
  for (const wrong of [{ id: 'constructor' }, { region: 16 }, { region: 'length' }]) {
    await coop.inviteRaid({ ...raid, ...wrong } as DailyRaid)
  }
  timo.ui.ask.mockResolvedValue(1)
  await coop.inviteRaid(raid)
  expect(timo.ui.ask).toHaveBeenCalledOnce()
  expect(told(mara).filter(text => text === 'Timo kann gerade nicht.')).toHaveLength(5)
  expect(mara.raidBattle).not.toHaveBeenCalled()

  timo.ui.ask.mockResolvedValue(0)
  await coop.inviteRaid({ ...raid, key: 'x'.repeat(99), lv: 1e9, stars: -1 })
  expect(timo.raidBattle.mock.calls[0]).toMatchObject([{ key: 'x'.repeat(32), lv: 100, stars: 1 }, {}])
})

test('an invitation ends after half a minute, and at once when the partner is gone', async () => {
  timo.ui.ask.mockReturnValue(new Promise(() => {}))
  const ended = vi.fn()
  coop.inviteRaid(raid).then(ended)
  await vi.advanceTimersByTimeAsync(29_900)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(200)
  expect(ended).toHaveBeenCalledOnce()
  expect(told(mara)).toContain('Keine Antwort von Timo.')

  frames(0.2)
  const { root } = coop.ghost!
  coop.inviteRaid(raid).then(ended)
  timo.wire.close()
  await vi.advanceTimersByTimeAsync(0)
  expect(ended).toHaveBeenCalledTimes(2)
  expect(told(mara).at(-1)).toBe('Koop beendet: Timo ist nicht mehr verbunden.')
  expect(mara.game.coop).toBeNull()
  expect(root.parent).toBeNull()
})

test('the player can wave and leave', () => {
  frames(0.2)
  const wave = vi.spyOn(partner.ghost!.ch, 'play')
  coop.wave()
  expect(wave).toHaveBeenCalledWith('wave', 1.6)
  expect(told(timo)).toContain('Mara winkt dir zu!')
  coop.end()
  coop.end()
  expect(mara.wire.closed).toBe(true)
  expect(told(mara).filter(text => text.startsWith('Koop beendet'))).toEqual(['Koop beendet.'])
  expect(told(timo).at(-1)).toBe('Koop beendet: Mara ist nicht mehr verbunden.')
})

test('a proposal that arrives in the open world is announced and kept for the lobby', () => {
  mara.wire.send({ t: 'ask', what: 'trade' })
  expect(told(timo).at(-1)).toContain('Mara wartet auf dich')
  expect(timo.wire.queue).toEqual([{ t: 'ask', what: 'trade' }])
})
