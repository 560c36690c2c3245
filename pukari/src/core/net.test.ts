import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { Emitter } from '../../../cloud/fire-peer/emitter.ts'
import type { PeerClass } from './net/peer.ts'
import { Link } from './net.ts'

class FakeConnection extends Emitter<{ open: []; data: [value: unknown]; close: []; error: [error: Error] }> {
  sent: unknown[] = []
  closed = false

  send(message: unknown) {
    this.sent.push(message)
  }

  close() {
    if (this.closed) return
    this.closed = true
    this.emit('close')
  }
}

/** Does nothing by itself: the test says what the broker and the other device do. */
class FakePeer extends Emitter<{
  open: []
  connection: [connection: FakeConnection]
  disconnected: []
  error: [error: Error & { type: string }]
}> {
  destroyed = false
  readonly dialled = new FakeConnection()
  readonly reconnect = vi.fn()

  constructor(readonly id?: string) {
    super()
    peers.push(this)
  }

  connect() {
    return this.dialled
  }

  destroy() {
    this.destroyed = true
  }

  fail(type: string) {
    this.emit('error', Object.assign(new Error(type), { type }))
  }

  /** Another device dials; its connection opens later. */
  visitor() {
    const connection = new FakeConnection()
    this.emit('connection', connection)
    return connection
  }
}

let peers: FakePeer[]
const newest = () => peers.at(-1)!

beforeEach(() => {
  peers = []
  vi.useFakeTimers()
  vi.stubGlobal('PukariPeer', FakePeer satisfies PeerClass)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

async function hosting(onGuest = () => {}): Promise<[Link, FakePeer]> {
  const link = new Link()
  const room = link.host(onGuest)
  newest().emit('open')
  await room
  return [link, newest()]
}

async function linked(): Promise<[Link, FakeConnection]> {
  const [link, peer] = await hosting()
  const guest = peer.visitor()
  guest.emit('open')
  return [link, guest]
}

/** What became of an operation: its result, or the message of its error. */
const outcome = (operation: Promise<unknown>) => operation.catch((error: Error) => error.message)

describe('messages', () => {
  test('wait for whoever asks for their kind, and go to the oldest who waits', async () => {
    const [link, guest] = await linked()
    for (const n of [1, 2, 3]) guest.emit('data', { t: 'offer', n })
    guest.emit('data', { t: 'hello' })
    expect(await link.recv('hello', 'bye')).toEqual({ t: 'hello' })
    expect(await link.recv('offer')).toEqual({ t: 'offer', n: 1 })
    link.drop('offer')

    const waiting = [link.recv('team'), link.recv('offer', 'team'), link.recv('offer')]
    for (const n of [4, 5, 6]) guest.emit('data', { t: n < 6 ? 'team' : 'offer', n })
    expect(await Promise.all(waiting)).toEqual([
      { t: 'team', n: 4 },
      { t: 'team', n: 5 },
      { t: 'offer', n: 6 },
    ])
  })

  test('can be kept by a listener, whatever happens to another one', async () => {
    const [link, guest] = await linked()
    const error = vi.spyOn(console, 'error').mockImplementation(() => {})
    link.on(() => {
      throw new Error('broken')
    })
    const stop = link.on(({ t }) => t === 'pos')
    guest.emit('data', { t: 'pos' })
    guest.emit('data', { t: 'emote' })
    expect(link.queue).toEqual([{ t: 'emote' }])
    stop()
    guest.emit('data', { t: 'pos' })
    expect(await link.recv('pos')).toEqual({ t: 'pos' })
    expect(error).toHaveBeenCalledTimes(3)
    error.mockRestore()
  })

  test('from the other device are records with a kind, and none says that the link is closed', async () => {
    const [link, guest] = await linked()
    const strange = [null, 7, 'bye', [], {}, { t: 1 }, { t: 'closed', reason: 'lost' }]
    for (const value of strange) guest.emit('data', value)
    expect(link.queue).toEqual([])
    expect(link.open).toBe(true)
  })
})

describe('a link ends once', () => {
  test.each<[string, (link: Link, guest: FakeConnection) => void]>([
    ['bye', (_, guest) => guest.emit('data', { t: 'bye' })],
    ['full', (_, guest) => guest.emit('data', { t: 'full' })],
    ['lost', (_, guest) => guest.close()],
    ['lost', (_, guest) => guest.emit('error', new Error('broken'))],
    ['bye-self', link => link.close()],
    ['retry', link => link.end('retry')],
  ])('with the reason "%s"', async (reason, happen) => {
    const [link, guest] = await linked()
    const heard = vi.fn()
    link.on(heard)
    const waiting = link.recv('offer')
    happen(link, guest)
    link.end('too late')
    guest.emit('data', { t: 'offer' })
    expect(await waiting).toBeNull()
    expect(await link.recv('offer')).toBeNull()
    expect(heard.mock.calls).toEqual([[{ t: 'closed', reason }]])
    expect([link.reason, link.open]).toEqual([reason, false])

    // a last message still leaves before the connection goes
    expect(newest().destroyed).toBe(false)
    vi.advanceTimersByTime(200)
    expect([guest.closed, newest().destroyed]).toEqual([true, true])
    expect(guest.sent).toEqual(reason === 'bye-self' ? [{ t: 'bye' }] : [])
  })
})

describe('a host', () => {
  test('draws another code when one is taken, but not for ever', async () => {
    const link = new Link()
    const room = link.host(() => {})
    newest().fail('unavailable-id')
    await vi.waitFor(() => expect(peers).toHaveLength(2))
    newest().emit('open')
    expect(newest().id).toBe(`pukari-${await room}`)
    expect(peers.map(({ destroyed }) => destroyed)).toEqual([true, false])

    const unlucky = outcome(new Link().host(() => {}))
    for (let tries = 1; tries <= 6; tries++) {
      newest().fail('unavailable-id')
      await vi.advanceTimersByTimeAsync(0)
    }
    expect(await unlucky).toBe('broker')
    expect(peers).toHaveLength(8)
  })

  test('takes the first guest whose connection opens, and turns away all others', async () => {
    const onGuest = vi.fn()
    const [link, peer] = await hosting(onGuest)
    const [gone, slow, quick] = [peer.visitor(), peer.visitor(), peer.visitor()]
    gone.emit('error', new Error('no way through'))
    gone.close()
    quick.emit('open')
    slow.emit('open')
    slow.emit('data', { t: 'hello' })
    expect(onGuest).toHaveBeenCalledTimes(1)
    expect(slow.sent).toEqual([{ t: 'full' }])
    vi.advanceTimersByTime(3000)
    expect([slow.closed, quick.closed]).toEqual([true, false])
    expect([link.open, link.queue]).toEqual([true, []])
  })

  test('goes back to the broker at once, then with pauses', async () => {
    const [, peer] = await hosting()
    for (let times = 0; times < 3; times++) peer.emit('disconnected')
    expect(peer.reconnect).toHaveBeenCalledTimes(1)
    vi.advanceTimersByTime(2000)
    expect(peer.reconnect).toHaveBeenCalledTimes(2)
  })
})

describe('what goes wrong on the way', () => {
  const idle = () => {}
  const operations = {
    host: (link: Link) => link.host(idle),
    hostAt: (link: Link) => link.hostAt('pukari-wonder-v1-0', idle),
    join: (link: Link) => link.join('ABCDE'),
    joinAt: (link: Link) => link.joinAt('pukari-wonder-v1-0', 6000),
  }
  type Operation = keyof typeof operations

  test.each<[Operation, (link: Link) => void, unknown]>([
    ['host', () => newest().fail('network'), 'broker'],
    ['host', () => vi.advanceTimersByTime(15_000), 'broker'],
    ['host', link => link.reset(), 'broker'],
    ['host', link => link.end(), 'broker'],
    ['hostAt', () => newest().fail('unavailable-id'), 'taken'],
    ['hostAt', () => newest().fail('network'), 'err'],
    ['hostAt', () => vi.advanceTimersByTime(12_000), 'err'],
    ['hostAt', link => link.reset(), 'err'],
    ['join', () => newest().fail('peer-unavailable'), 'nocode'],
    ['join', () => newest().fail('network'), 'broker'],
    ['join', () => newest().dialled.close(), 'broker'],
    ['join', () => vi.advanceTimersByTime(16_000), 'timeout'],
    ['join', link => link.end(), 'broker'],
    ['joinAt', () => newest().fail('peer-unavailable'), false],
    ['joinAt', () => vi.advanceTimersByTime(6000), false],
  ])('%s, %s: %s', async (name, happen, expected) => {
    const link = new Link()
    const result = outcome(operations[name](link))
    if (name.startsWith('join')) newest().emit('open')
    happen(link)
    expect(await result).toBe(expected)
    // otherwise its id would stay taken
    expect(peers.map(({ destroyed }) => destroyed)).toEqual([true])

    newest().emit('open')
    newest().dialled.emit('open')
    expect([link.role, link.open]).toEqual(['', false])
  })

  test.each(Object.keys(operations) as Operation[])('%s needs a peer class', async name => {
    vi.stubGlobal('PukariPeer', undefined)
    expect(await outcome(operations[name](new Link()))).toBe('lib')
  })

  test('a link that was reset can try again', async () => {
    const link = new Link()
    const first = link.hostAt('pukari-wonder-v1-0', idle)
    link.reset()
    const second = link.joinAt('pukari-wonder-v1-1')
    newest().emit('open')
    newest().dialled.emit('open')
    expect(await Promise.all([first, second])).toEqual(['err', true])
    expect([link.role, link.code, link.open]).toEqual(['guest', 'pukari-wonder-v1-1', true])
  })
})
