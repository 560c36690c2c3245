import { afterEach, expect, test, vi } from 'vitest'
import { ask } from './ask.ts'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const silence = (_: string, { signal }: { signal: AbortSignal }) =>
  new Promise((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)))
const page = async () =>
  new Response('<h1>Gesperrt</h1>', { headers: { 'Content-Type': 'text/html; charset=utf-8' } })

test.each([
  ['silence', silence],
  ['a page of its own', page],
])('a network that answers with %s counts as a lost line', async (_, fetch) => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', fetch)
  const lost = expect(ask('https://cloud.test/')).rejects.toThrow('Keine Verbindung')
  await vi.advanceTimersByTimeAsync(20_000)
  await lost
})

test('a weak line gets the time that a large save takes, there and back', async () => {
  vi.useFakeTimers()
  const megabyte = JSON.stringify('x'.repeat(1_000_000))
  const text = () => new Promise(done => setTimeout(done, 25_000, megabyte))
  const weakLine = async (address: string, options: { signal: AbortSignal }) => {
    const sent = new Promise(done => setTimeout(done, 25_000, { ok: true, status: 200, text }))
    return Promise.race([sent, silence(address, options)])
  }
  vi.stubGlobal('fetch', weakLine)
  const answer = ask('https://cloud.test/', { method: 'POST', body: megabyte })
  await vi.advanceTimersByTimeAsync(60_000)
  expect((await answer).ok).toBe(true)
})
