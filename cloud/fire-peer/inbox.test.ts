/*
 * Runs an inbox on fake timers, with mocked claims and database, and counts its looks, claims and
 * releases. `requests` is what a query returns and `answered` collects what the inbox passes on;
 * both start empty in each test. One event target plays document and window, so a test can hide,
 * leave or restore the page by dispatching events on it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Cloud } from './cloud.ts'
import { createInbox, type JoinRequest } from './inbox.ts'

const second = 1000
const minute = 60 * second

let page: EventTarget & { hidden: boolean }
let requests: object[]
let answered: JoinRequest[]
const claim = vi.fn(async () => true)
const release = vi.fn()
const del = vi.fn(async () => {})
const query = vi.fn(async () => requests)

beforeEach(() => {
  vi.useFakeTimers({ now: 0 })
  page = Object.assign(new EventTarget(), { hidden: false })
  vi.stubGlobal('document', page)
  vi.stubGlobal('addEventListener', page.addEventListener.bind(page))
  vi.stubGlobal('removeEventListener', page.removeEventListener.bind(page))
  requests = []
  answered = []
})
afterEach(() => {
  vi.clearAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

async function openInbox() {
  const cloud = { identity: { now: Date.now }, claims: { claim, release }, database: { del, query } }
  const inbox = createInbox(cloud as unknown as Cloud, 'room', 'me', request => answered.push(request))
  expect(await inbox.open()).toBe(true)
  return inbox
}

/** How often it looked within the next milliseconds. */
async function looks(ms: number): Promise<number> {
  query.mockClear()
  await vi.advanceTimersByTimeAsync(ms)
  return query.mock.calls.length
}

test('a host looks less often the longer nothing happens, and hardly while hidden', async () => {
  const inbox = await openInbox()
  // A look every 2 s for two minutes makes 60, then every 4 s until ten minutes makes 120, then
  // every 8 s makes 8 in 64 s.
  expect(await looks(2 * minute)).toBe(60)
  expect(await looks(8 * minute)).toBe(120)
  expect(await looks(64 * second)).toBe(8)
  inbox.stir()
  // `stir` doesn't shorten the pause that is already running, so up to 8 s pass before the short
  // pauses are back.
  await looks(8 * second)
  expect(await looks(10 * second)).toBe(5)

  page.hidden = true
  await looks(2 * second)
  expect(await looks(minute)).toBe(2)
  page.hidden = false
  // Becoming visible replaces the pending 30 s pause by one of 2 s, as the last stir is only 80 s
  // ago.
  page.dispatchEvent(new Event('visibilitychange'))
  expect(await looks(4 * second)).toBe(2)
})

test('each guest is answered once, and who waited too long is forgotten', async () => {
  await openInbox()
  await vi.advanceTimersByTimeAsync(20 * minute)
  // The query goes on returning the same list, as the mocked `del` removes nothing. So `ada_1` and
  // `ben_1` are found again and must not be answered twice. Ben's peer id doesn't fit the pattern,
  // so his request id takes its place, and his broken metadata becomes undefined.
  requests = [
    { id: 'ada_1', o: 'offer', a: '', p: 'fpada', t: Date.now(), l: 'duel', m: '{"seat":2}' },
    { id: 'ben_1', o: 'offer', a: '', p: '<b>', t: Date.now(), m: '{' },
    { id: 'old_1', o: 'offer', a: '', p: 'fpold', t: Date.now() - 11 * minute },
    { id: 'odd_1', a: '', t: Date.now() },
  ]
  await vi.advanceTimersByTimeAsync(30 * second)
  const inbox = 'p2p/room/in_me'
  expect(answered).toEqual([
    { path: `${inbox}/ada_1`, offer: 'offer', guest: 'fpada', label: 'duel', metadata: { seat: 2 } },
    { path: `${inbox}/ben_1`, offer: 'offer', guest: 'ben_1', label: '', metadata: undefined },
  ])
  // A set, because the two are deleted again at each look.
  expect(new Set(del.mock.calls.flat())).toEqual(new Set([`${inbox}/old_1`, `${inbox}/odd_1`]))
})

test('the id is renewed while the page lives, and given back when it is left or the host leaves', async () => {
  const inbox = await openInbox()
  await vi.advanceTimersByTimeAsync(16 * minute)
  // One claim on opening, then renewals at the first look more than five minutes after the last:
  // at 304, 608 and 912 s.
  expect(claim).toHaveBeenCalledTimes(4)
  page.dispatchEvent(new Event('pagehide'))
  expect(release).toHaveBeenLastCalledWith('room', true)
  page.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  expect(claim).toHaveBeenCalledTimes(5)

  inbox.close()
  expect(release).toHaveBeenCalledTimes(2)
  page.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  expect(await looks(minute)).toBe(0)
  expect(claim).toHaveBeenCalledTimes(5)
})
