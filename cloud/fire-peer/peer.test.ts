/*
 * Runs a `Peer` against mocked claims, a mocked sign-in and a small library class, and compares
 * the events that it emits with the expected list. What `claims`, `uid` and `library.load` answer
 * decides whether the cloud serves the peer or the library takes over. `made` collects the library
 * peers with their constructor arguments, so a test can see whether one was needed and then play
 * its broker by emitting events on it. Nothing asynchronous proceeds by real time: tests advance
 * the fake timers, mostly through `settle`.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import type { Cloud } from './cloud.ts'
import { Emitter } from './emitter.ts'
import type { LibraryClass } from './library.ts'
import type { PeerOptions } from './options.ts'
import { Peer } from './peer.ts'
import { publishPeer } from './publish.ts'

/** Everything that a peer tells, as the event's name and its first argument or error type. */
function listen(peer: Peer): string[] {
  const heard: string[] = []
  for (const name of ['open', 'disconnected', 'close'] as const) {
    // An event without an argument would leave a trailing space, hence the trim: "close", but
    // "open room".
    peer.on(name, (...[id]: unknown[]) => heard.push([name, id].join(' ').trim()))
  }
  peer.on('error', ({ type }) => heard.push(`error ${type}`))
  return heard
}

/** The fallback library's peer, as far as we use it. */
class LibraryPeer extends Emitter<Record<string, unknown[]>> {
  disconnected = false
  /**
   * One emitter serves all the calls of `connect` on this peer, so a test opens the dialled
   * connection by emitting "open" here.
   */
  dialled = new Emitter<Record<string, unknown[]>>()
  connect = vi.fn(() => this.dialled)
  getConnection = () => null

  constructor(...args: unknown[]) {
    super()
    made.push([this, ...args])
  }

  // the library tells that it is disconnected even on its way out
  destroy() {
    if (!this.disconnected) this.disconnect()
    this.emit('close')
  }

  disconnect() {
    this.disconnected = true
    this.emit('disconnected', 'room')
  }

  /**
   * Emits before it clears the flag, and does nothing when still connected. The id told is "room"
   * whatever was asked for, which is why a peer made as "my.room" is heard as "room" below.
   */
  reconnect() {
    if (this.disconnected) this.emit('open', 'room')
    this.disconnected = false
  }
}

let made: [LibraryPeer, ...unknown[]][]
const claims = { claim: vi.fn(), release: vi.fn(), holder: vi.fn(async () => null as string | null) }
const uid = vi.fn(async () => 'me')
const library = { load: vi.fn(async () => LibraryPeer as unknown as LibraryClass), adopt() {} }

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('document', { hidden: false, querySelector: () => null })
  vi.stubGlobal('addEventListener', () => {})
  vi.stubGlobal('removeEventListener', () => {})
  made = []
  claims.claim.mockResolvedValue(true)
})
afterEach(() => {
  // Also takes away the failures that a test has set. `uid` and `load` get their usual answers
  // back here, `claim` gets its own in `beforeEach`.
  vi.resetAllMocks()
  uid.mockResolvedValue('me')
  library.load.mockResolvedValue(LibraryPeer as unknown as LibraryClass)
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

function makePeer(wanted?: string, options: PeerOptions = {}): [Peer, string[]] {
  // The query finds no requests, so a host in these tests never has a guest to answer.
  const cloud = { identity: { uid }, claims, database: { query: async () => [] } } as unknown as Cloud
  const peer = new Peer({ cloud, library, available: () => true }, wanted, options)
  return [peer, listen(peer)]
}
const settle = () => vi.advanceTimersByTimeAsync(1)

describe('in the cloud', () => {
  test('a host can leave the broker, come back and go for good', async () => {
    const [peer, heard] = makePeer('room')
    await settle()
    peer.disconnect()
    expect(claims.release).toHaveBeenCalledTimes(1)
    peer.reconnect()
    await settle()
    expect([peer.open, peer.via]).toEqual([true, 'firebase'])
    peer.destroy()
    peer.destroy()
    expect(heard).toEqual(['open room', 'disconnected room', 'open room', 'close'])
    expect(claims.release).toHaveBeenCalledTimes(2)
  })

  test('an id that is taken is left alone', async () => {
    claims.claim.mockResolvedValue(false)
    const [, heard] = makePeer('room')
    await settle()
    expect(heard).toEqual(['close', 'error unavailable-id'])
    // The id belongs to another device, so giving it back would be wrong. The inbox clears `held`
    // when the claim answers false, and closing it then releases nothing.
    expect(claims.release).not.toHaveBeenCalled()
  })

  test('coming back fails when the id is taken, and can be tried again when the cloud is away', async () => {
    const [peer, heard] = makePeer('room')
    await settle()
    // The first round fails for want of a network and leaves the peer able to try again; the
    // second finds the id taken. The peer is already disconnected in the second round, so
    // "disconnected" is heard once only. Unlike a failed first claim, neither round emits "close".
    for (const outcome of [() => Promise.reject(new Error('offline')), async () => false]) {
      claims.claim.mockImplementation(outcome)
      peer.disconnect()
      peer.reconnect()
      await settle()
    }
    expect(heard.slice(1)).toEqual(['disconnected room', 'error network', 'error unavailable-id'])
  })

  test('a peer that is destroyed during its claim gives the id back and says no more', async () => {
    // The claim still succeeds, a second after it began and after the peer was destroyed. That
    // late success must bring neither an "open" nor a second release.
    claims.claim.mockReturnValue(new Promise(resolve => setTimeout(resolve, 1000, true)))
    const [peer, heard] = makePeer('room')
    await settle()
    peer.destroy()
    await vi.advanceTimersByTimeAsync(1000)
    expect(heard).toEqual(['close'])
    expect(claims.release).toHaveBeenCalledTimes(1)
  })

  test('a listener that throws stops no other, and the page learns of it', async () => {
    const [peer, heard] = makePeer()
    // Removes the listener that `listen` added, so that only "still" can be recorded.
    peer.removeAllListeners('open')
    peer.once('open', () => {
      throw new Error('broken')
    })
    peer.on('open', () => heard.push('still'))
    // The error comes out of the timer run, so it is reported without keeping the second listener
    // from its turn.
    await expect(settle()).rejects.toThrow('broken')
    expect(heard).toEqual(['still'])
  })
})

describe('the fallback library', () => {
  test.each<[string, () => unknown, string?, PeerOptions?]>([
    ['an id that the cloud would not take', () => {}, 'my.room'],
    ['a broker of its own', () => {}, 'room', { host: 'broker.test' }],
    ['a sign-in that fails', () => uid.mockRejectedValue(new Error('off')), 'room'],
    ['a claim that fails', () => claims.claim.mockRejectedValue(new Error('offline')), 'room'],
  ])('takes over for %s', async (_, prepare, id, options) => {
    prepare()
    const [peer, heard] = makePeer(id, options)
    // Dialled before any broker is known, so the connection has to wait and be handed to the
    // library peer later. It counts as open only after two steps: the substitute opens, then the
    // connection that it dialled.
    const early = peer.connect('friend')
    const opened = vi.fn()
    early.on('open', opened)
    await settle()
    const [[substitute, ...args]] = made as [[LibraryPeer, ...unknown[]]]
    expect(args).toEqual([id, expect.objectContaining(options ?? {})])
    substitute.emit('open', id)
    await settle()
    substitute.dialled.emit('open')
    await settle()
    expect(opened).toHaveBeenCalledTimes(1)
    // The failure of the cloud is not told as an error; the game hears a single "open".
    expect([peer.via, peer.id, heard]).toEqual(['peerjs', id, [`open ${id}`]])
  })

  test('does not get back to its broker on the way out', async () => {
    const [peer, heard] = makePeer('my.room')
    await settle()
    // A game that always reconnects is the hard case: the library emits "disconnected" while being
    // destroyed, and passing that on would bring the peer back. Only the first loss, before
    // `destroy`, may reach this listener.
    peer.on('disconnected', () => peer.reconnect())
    made[0]![0].disconnect()
    peer.destroy()
    expect(heard).toEqual(['disconnected room', 'open room', 'close'])
    expect(made[0]![0].disconnected).toBe(true)
  })

  test('goes on looking for whom the cloud does not know after it lost its broker', async () => {
    const [peer] = makePeer()
    await settle()
    // Dials someone the cloud doesn't know, lets the newest library peer open, and returns how
    // often each library peer has dialled so far.
    const dial = async () => {
      peer.connect('friend')
      await settle()
      made.at(-1)![0].emit('open', 'side')
      await settle()
      return made.map(([side]) => side.connect.mock.calls.length)
    }
    await dial()
    // The second dial reuses the library peer of the first. Once that has lost its broker, the
    // next dial makes another, hence 2 and 1.
    expect(await dial()).toEqual([2])
    made[0]![0].disconnect()
    expect(await dial()).toEqual([2, 1])
  })

  test('gets its turn in time where the cloud never answers', async () => {
    // The lookup fails only after 9 s. A second one in a row would last until 18 s, so the library
    // must get its turn after the first to be there within 10 s.
    const silence = () => new Promise<null>((_, fail) => setTimeout(fail, 9000, new TypeError('aborted')))
    claims.holder.mockImplementation(silence)
    const [peer] = makePeer()
    peer.connect('friend')
    await vi.advanceTimersByTimeAsync(10_000)
    expect(made.length).toBe(1)
  })

  test('that cannot be loaded is an error of the network', async () => {
    library.load.mockRejectedValue(new Error('404'))
    const [, heard] = makePeer('my.room')
    await settle()
    expect(heard).toEqual(['error network'])
  })
})

test('the page global stays our class, and whatever is put there becomes the fallback', async () => {
  vi.stubGlobal('location', { search: '?p2p=peerjs' })
  // Stubbed beforehand, both names are restored by `unstubAllGlobals` after the test.
  vi.stubGlobal('Peer', undefined)
  vi.stubGlobal('FirePeer', undefined)
  publishPeer()
  const published = globalThis.Peer!
  expect([published, published.isFirePeer]).toEqual([globalThis.FirePeer, true])
  // The assignment doesn't replace the published class but supplies the library's, as a script
  // that sets the page global would.
  Object.assign(globalThis, { Peer: LibraryPeer })
  expect(globalThis.Peer).toBe(published)
  // some games call it without "new"
  for (const peer of [published('room'), new published({ debug: 1 })]) expect(peer).toBeInstanceOf(published)
  await settle()
  // Without an id, the options are the library's first argument; no undefined id is put before
  // them.
  expect(made.map(([, ...args]) => args)).toEqual([
    ['room', expect.anything()],
    [expect.objectContaining({ debug: 1 })],
  ])
})
