/*
 * Runs both sides of an exchange, the guest's `knock` and the host's `answerGuest`, against a fake
 * database and connections that don't connect by themselves. An attempt therefore ends by a time
 * limit, an error or a close, and the tests pin down which, when, and whether the request is
 * deleted. The clock is faked and starts at 0, so `timed` can read the seconds an attempt took
 * straight from it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Cloud } from './cloud.ts'
import { Conn } from './conn.ts'
import { answerGuest, knock } from './exchange.ts'
import { gathered } from './ice.ts'
import { CloudError } from './request.ts'

const second = 1000

/** Has all its candidates at once, and never finds the other device. */
class FakeConnection extends EventTarget {
  /**
   * With this state there is nothing to gather, so no waiting for candidates adds to the measured
   * times.
   */
  iceGatheringState = 'complete'
  localDescription = { sdp: 'mine' }
  close = vi.fn()
  createDataChannel = () => Object.assign(new EventTarget(), { close() {} })
  async setLocalDescription() {}
  async setRemoteDescription({ sdp }: { sdp: string }) {
    if (sdp === 'nonsense') throw new Error('no description')
  }
}

/**
 * An empty `a` is a request that nobody has answered yet; null means that the request is gone.
 */
const get = vi.fn(async (): Promise<object | null> => ({ a: '' }))
const database = { get, write: vi.fn(async () => {}), del: vi.fn(async () => {}) }
const cloud = { database } as unknown as Cloud

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  vi.stubGlobal('RTCPeerConnection', FakeConnection)
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  // Clears the recorded calls only. What `get` was told to answer stays for the next test, so a
  // test that depends on the answer sets its own.
  vi.clearAllMocks()
})

const newConn = (label = '', metadata?: unknown) => new Conn('room', label, metadata)

/** The seconds it took, and how it ended. */
async function timed(work: Promise<unknown>): Promise<[number, string]> {
  // Both outcomes are handled before the clock moves, so the time is read at the moment of the end
  // and a failure is not reported as unhandled.
  const result = work.then(
    () => [Date.now() / second, 'done'] as [number, string],
    () => [Date.now() / second, 'failed'] as [number, string],
  )
  // More than the longest wait, the 41 seconds without an answer.
  await vi.advanceTimersByTimeAsync(100 * second)
  return result
}

const visit = (conn: Conn) =>
  knock(cloud, {}, { host: 'room', holder: 'ada', uid: 'ben', guest: 'fpben' }, conn)

/**
 * Fetch rejects with a `TypeError` when no reply comes, unlike a `CloudError`, which stands for a
 * reply with a status.
 */
const lineBroke = () => new TypeError('Failed to fetch')

/** The line holds again after some requests. */
function afterBreak<Answer>(answer: () => Promise<Answer>, lost = 3): () => Promise<Answer> {
  // The count belongs to the returned function: with `lost` at 3, calls one to three throw and the
  // fourth gets the answer.
  return async () => {
    if (lost-- > 0) throw lineBroke()
    return answer()
  }
}

test.each<[string, () => Promise<object | null>, number, string]>([
  ['no answer', async () => ({ a: '' }), 41, 'failed'],
  ['no line for three seconds and then an answer', afterBreak(async () => ({ a: 'theirs' })), 18, 'failed'],
  ['an answer that leads nowhere', async () => ({ a: 'theirs' }), 15, 'failed'],
  ['nonsense', async () => ({ a: 'nonsense' }), 0, 'failed'],
  ['a refusal', async () => null, 0, 'failed'],
])('a guest who gets %s gives up and takes the request back', async (_, answer, seconds, how) => {
  get.mockImplementation(answer)
  // Once an answer is there, the guest tries for 15 seconds to connect. Three lost requests cost a
  // second each, which makes 18; a description that can't be used or a missing document ends it at
  // once.
  expect(await timed(visit(newConn()))).toEqual([seconds, how])
  expect(database.del).toHaveBeenCalledWith(expect.stringMatching(/^p2p\/room\/in_ada\/ben_[a-z2-9]{10}$/))
})

test('a guest who closes before the answer deletes the request', async () => {
  get.mockImplementation(async () => ({ a: '' }))
  const conn = newConn()
  setTimeout(() => conn.close(), 5500)
  // Ends at the very moment of the close and counts as done, since leaving is no failure.
  expect(await timed(visit(conn))).toEqual([5.5, 'done'])
  expect(database.del).toHaveBeenCalledTimes(1)
})

test('a guest whose request got through looks for its answer, even if it never heard so', async () => {
  get.mockImplementation(async () => ({ a: 'theirs' }))
  const there = async () => {
    throw new CloudError('exists', 409)
  }
  // The first write breaks off and the second finds the document there already. That 409 counts as
  // success: one second for the repeat and 15 for connecting make 16.
  database.write.mockImplementationOnce(afterBreak(there)).mockImplementationOnce(there)
  expect(await timed(visit(newConn()))).toEqual([16, 'failed'])
})

test('a guest who is on the way stays when the host hears no word of its answer', async () => {
  const connections: FakeConnection[] = []
  vi.stubGlobal(
    'RTCPeerConnection',
    class extends FakeConnection {
      constructor() {
        super()
        connections.push(this)
      }
    },
  )
  database.write.mockImplementationOnce(async () => {
    throw lineBroke()
  })
  const conn = newConn()
  const request = { path: 'request', offer: 'offer', guest: 'fpben', label: '', metadata: undefined }
  // By then the host has made its connection, though the write of its answer failed. The guest may
  // have read that answer all the same, so its channel must still be accepted.
  setTimeout(() => {
    const channel = new EventTarget()
    connections[0]!.dispatchEvent(Object.assign(new Event('datachannel'), { channel }))
    channel.dispatchEvent(new Event('open'))
  }, 500)
  await timed(answerGuest(cloud, {}, request, conn))
  expect(conn.open).toBe(true)
})

test('a request carries only as much as the database takes', async () => {
  for (const conn of [newConn('a'.repeat(50), { seat: 2 }), newConn('', 'b'.repeat(2000))]) {
    setTimeout(() => conn.close())
    await timed(visit(conn))
  }
  // The label is cut to 40 characters and left out when empty. Metadata goes as JSON, and if too
  // long it is left out whole, as a part of it could not be parsed.
  expect(database.write.mock.calls.map(([, fields]: unknown[]) => fields)).toEqual([
    { o: 'mine', a: '', p: 'fpben', l: 'a'.repeat(40), m: '{"seat":2}' },
    { o: 'mine', a: '', p: 'fpben' },
  ])
})

test.each([
  ['offer', 30],
  ['nonsense', 0],
])('a host forgets a guest whose %s leads nowhere', async (offer, seconds) => {
  const conn = newConn()
  const request = { path: 'request', offer, guest: 'fpben', label: '', metadata: undefined }
  // The host waits 30 seconds for the guest's channel. Even an unusable offer ends as done, not
  // failed: one bad guest is no error for the host.
  expect(await timed(answerGuest(cloud, {}, request, conn))).toEqual([seconds, 'done'])
  expect(conn.done).toBe(true)
  expect(database.del).toHaveBeenCalledWith('request')
})

// A relay found at 1 second leaves others another 0.3 to turn up, hence 1.3. A host candidate
// alone ends nothing, so the limit of 3 seconds applies.
test.each([
  ['all candidates are there', [[500, 'complete']], 0.5],
  ['a relay was found', [[1000, 'relay']], 1.3],
  ['three seconds have passed', [[1000, 'host']], 3],
] as const)('a description is sent once %s', async (_, events, seconds) => {
  const connection = Object.assign(new FakeConnection(), { iceGatheringState: 'gathering' })
  for (const [at, what] of events) {
    setTimeout(() => {
      if (what === 'complete') connection.iceGatheringState = what
      const candidate = { candidate: `candidate:1 1 udp 1 10.0.0.1 9 typ ${what}` }
      // Fires in each case, so a state that is still "gathering" must not end the wait.
      connection.dispatchEvent(new Event('icegatheringstatechange'))
      connection.dispatchEvent(Object.assign(new Event('icecandidate'), { candidate }))
    }, at)
  }
  expect(await timed(gathered(connection as unknown as RTCPeerConnection))).toEqual([seconds, 'done'])
})
