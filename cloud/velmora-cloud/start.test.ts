import { beforeEach, expect, test, vi } from 'vitest'
import { openDeviceStore } from './device-store.ts'
import { contents, fakeStorage } from './fakes.ts'
import { keepStorage } from './lasting.ts'
import { createLeaving } from './leaving.ts'
import { takeNativeSignIn } from './native-sign-in.ts'
import { readTag } from './options.ts'
import { createState } from './state.ts'
import { streamRuns } from './stream-guard.ts'

const now = 10_000_000
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now })
})

test('a running live stream has saves of its own; after it the real ones return', () => {
  const saves = { 'p.1': 'stream', 'lx-real:p.1': 'real', 'lx-real:q.1': 'other game' }
  const match = (key: string) => key.startsWith('p.')
  const runs = (mark: string) => {
    const storage = fakeStorage({ ...saves, 'lx-stream-save:probe': mark })
    return [streamRuns(openDeviceStore(storage), 'probe', match), contents(storage)]
  }
  expect(runs(`{"t":${now - 10_000}}`)).toEqual([true, expect.objectContaining(saves)])
  const back = { 'lx-stream:p.1': 'stream', 'p.1': 'real', 'lx-real:q.1': 'other game' }
  expect(runs(`{"t":${now - 120_000}}`)).toEqual([false, back])
  expect(runs('{}')).toEqual([false, back])
  // its clock was a day ahead
  expect(runs(`{"t":${now + 86_400_000}}`)).toEqual([false, back])
  expect(runs('{')).toEqual([false, expect.objectContaining(saves)])
})

test('after loading, a page reloads itself until somebody plays, and at most every ten minutes', () => {
  const signs = new EventTarget()
  vi.stubGlobal('addEventListener', signs.addEventListener.bind(signs))
  const state = createState(readTag({ src: 'https://site.test/cloud/x.js', getAttribute: () => null }))
  const storage = fakeStorage()
  const { afterLoading } = createLeaving(state, openDeviceStore(storage))
  expect([afterLoading(), afterLoading()]).toEqual(['reload', 'stay'])
  vi.setSystemTime(now + 600_000)
  signs.dispatchEvent(new Event('ludovista:pad'))
  expect([afterLoading(), afterLoading()]).toEqual(['ask', 'stay'])

  // it would forget that it did, and go on for ever
  const full = createLeaving(state, openDeviceStore(fakeStorage({}, 3)))
  expect(full.afterLoading()).toBe('ask')

  const page = [{ domContentLoadedEventEnd: 1_000 }]
  vi.stubGlobal('performance', { now: () => 20_000, getEntriesByType: () => page })
  const late = createLeaving(state, openDeviceStore(fakeStorage()))
  expect(late.afterLoading()).toBe('ask')
})

test("the app's own sign-in takes the place of an older one", () => {
  const storage = fakeStorage({ 'velmora-cloud-rt': 'old' })
  const bridge = { cloudRt: () => '' }
  vi.stubGlobal('SDXNative', bridge)
  takeNativeSignIn(openDeviceStore(storage))
  expect(contents(storage)).toEqual({ 'velmora-cloud-rt': 'old' })
  bridge.cloudRt = () => 'new'
  takeNativeSignIn(openDeviceStore(storage))
  expect(contents(storage)).toEqual({ 'velmora-cloud-rt': 'new', 'velmora-cloud-on': '1' })
})

test('the first save asks once for storage that lasts, where the browser answers by itself', async () => {
  const persist = vi.fn(async () => true)
  const storage = { persist } as unknown as StorageManager
  keepStorage({ userAgent: 'Mozilla/5.0 (Android 14; Mobile) Firefox/140.0', storage })
  expect(persist).not.toHaveBeenCalled()
  for (const _ of ['first', 'second']) keepStorage({ userAgent: 'Version/18.0 Mobile Safari/604.1', storage })
  expect(persist).toHaveBeenCalledTimes(1)
})
