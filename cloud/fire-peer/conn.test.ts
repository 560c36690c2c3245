/*
 * Plays the browser to a `Conn` and checks when it tells the game that it is open. One fake device
 * stands for the host, and its stats report says whether the channel really connects, whatever the
 * events claim. The channel of our own and the fallback library's connection are both reduced to
 * `open` and `receive`, so the same cases run over either.
 */
import type { DataConnection } from 'peerjs'
import { afterEach, expect, test, vi } from 'vitest'
import { Conn } from './conn.ts'
import { Emitter } from './emitter.ts'

type Device = ReturnType<typeof newDevice>

/** The host's end of a channel that the guest has made. */
function newDevice() {
  // The report holds this very object, so a test that changes `state` changes what the next look
  // finds.
  const channel = { type: 'data-channel', state: 'connecting' }
  const conn = new Conn('fpben', '', undefined)
  const heard: unknown[] = []
  conn.on('open', () => heard.push('open'))
  conn.on('data', message => heard.push(message))
  const getStats = async () => new Map([['D1', channel]])
  return { conn, heard, channel, connection: Object.assign(new EventTarget(), { getStats }) }
}

function ownChannel({ conn, connection }: Device) {
  const channel = new EventTarget()
  conn.carryOn(connection as unknown as RTCPeerConnection)
  conn.useChannel(channel as RTCDataChannel)
  return {
    open: () => channel.dispatchEvent(new Event('open')),
    receive: (message: string) =>
      channel.dispatchEvent(Object.assign(new Event('message'), { data: JSON.stringify(message) })),
  }
}

function libraryConnection({ conn, connection }: Device) {
  const library = new Emitter<{ open: []; data: [message: string] }>()
  conn.wrap(Object.assign(library, { peerConnection: connection }) as unknown as DataConnection)
  return { open: () => library.emit('open'), receive: (message: string) => library.emit('data', message) }
}

afterEach(() => {
  vi.useRealTimers()
})

// some browsers say "open" a second time when it really is
test.each([
  ['a channel', ownChannel, 1],
  ['a channel', ownChannel, 2],
  ["the fallback library's connection", libraryConnection, 1],
  ["the fallback library's connection", libraryConnection, 2],
])('%s opens once, when it can send', async (_, useIt, times) => {
  vi.useFakeTimers()
  const device = newDevice()
  const end = useIt(device)
  end.open()
  // Stays below the three seconds after which `Conn` stops doubting, so only the report can keep
  // it closed here.
  await vi.advanceTimersByTimeAsync(2000)
  expect([device.conn.open, device.heard]).toEqual([false, []])
  device.channel.state = 'open'
  if (times > 1) end.open()
  await vi.advanceTimersByTimeAsync(2000)
  // A second "open" starts a second round of looks, yet the game hears of it once, because
  // `#opens` does nothing on an open connection.
  expect([device.conn.open, device.heard]).toEqual([true, ['open']])
})

test.each([
  ['always calls it connecting', {}],
  ['never tells', { getStats: () => new Promise(() => {}) }],
])('a channel opens after a while in a browser that %s', async (_, quirk) => {
  vi.useFakeTimers()
  const device = newDevice()
  Object.assign(device.connection, quirk)
  ownChannel(device).open()
  await vi.advanceTimersByTimeAsync(5000)
  expect([device.conn.open, device.heard]).toEqual([true, ['open']])
  // The time limit opened it after 3 seconds, and neither that timer nor a next look is left
  // behind.
  expect(vi.getTimerCount()).toBe(0)
})

test.each([
  ['a channel', ownChannel],
  ["the fallback library's connection", libraryConnection],
])('%s is open before its first message', async (_, useIt) => {
  const device = newDevice()
  const end = useIt(device)
  end.open()
  // The report still says "connecting", but a message proves that the channel works, so it opens
  // at once without waiting for a look.
  end.receive('hello')
  expect(device.heard).toEqual(['open', 'hello'])
  device.conn.close()
})
