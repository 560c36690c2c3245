import { afterEach, expect, test, vi } from 'vitest'
import { request } from './request.ts'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('an answer that begins and never ends fails after nine seconds', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', async (_: string, { signal }: { signal: AbortSignal }) => ({
    ok: true,
    text: () => new Promise((_, fail) => signal.addEventListener('abort', () => fail(signal.reason))),
  }))
  const ended = vi.fn()
  request('/', {}).catch(ended)
  await vi.advanceTimersByTimeAsync(8999)
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(ended).toHaveBeenCalledOnce()
})

test("a network's own page is no word that anything was written", async () => {
  vi.stubGlobal('fetch', async () => new Response('<!DOCTYPE html><title>Gesperrt</title>'))
  await expect(request('/', { method: 'POST' })).rejects.toThrow()
})
