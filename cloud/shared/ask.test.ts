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
  const lost = expect(ask('https://cloud.test/')).rejects.toThrow(TypeError)
  await vi.advanceTimersByTimeAsync(30_000)
  await lost
})
