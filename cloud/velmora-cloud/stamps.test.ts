import { beforeEach, expect, test, vi } from 'vitest'
import { createDevice } from './device.ts'
import { openDeviceStore } from './device-store.ts'
import { openEngineFiles } from './engine-files.ts'
import { fakeStorage } from './fakes.ts'
import { withSoundTimes } from './file-times.ts'
import { openOwners } from './owners.ts'
import { openStamps } from './stamps.ts'
import { hookStorage } from './storage-hook.ts'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: 5000 })
})

/** One tab of the game. */
function openTab(storage: Storage) {
  const store = openDeviceStore(storage)
  const stamps = openStamps(store, 'probe')
  const match = (key: string) => key.startsWith('p.')
  const files = withSoundTimes(openEngineFiles(null), store, 'probe')
  const device = createDevice(store, stamps, files, match, new Map(), openOwners(store, 'probe', match))
  return { store, stamps, entries: async () => (await device.localState()).entries }
}

test('the hook stamps the mirrored keys of the local store alone, once they are written', async () => {
  const local = fakeStorage({ 'p.old': 'a' })
  const session: Storage = new (local.constructor as new () => Storage)()
  const { stamps, entries } = openTab(local)
  let closed = false
  hookStorage(local, {
    mirrored: key => key.startsWith('p.'),
    closed: () => closed,
    read() {},
    written: stamps.touch,
  })
  local.setItem('p.1', 'b')
  local.setItem('other', 'c')
  session.setItem('p.session', 'd')
  local.removeItem('p.gone')
  closed = true
  local.setItem('p.1', 'too late')
  expect(await entries()).toEqual({
    'p.old': { v: 'a', t: 1 },
    'p.1': { v: 'b', t: 5000 },
    'p.gone': { v: null, t: 5000 },
  })
})

test('two tabs keep each other’s stamps', async () => {
  const storage = fakeStorage({ 'p.1': 'a', 'p.2': 'b' })
  const [first, second] = [openTab(storage), openTab(storage)]
  first.stamps.touch('p.1')
  vi.setSystemTime(6000)
  second.stamps.touch('p.2')
  const last = first.stamps.touch('p.2')
  second.stamps.touch('p.1')
  expect(last).toBeGreaterThan(6000)
  expect(await openTab(storage).entries()).toEqual({ 'p.1': { v: 'a', t: 6000 }, 'p.2': { v: 'b', t: last } })
})

test('the newest save is the newest even after the clock was set back, and no other device calls it as old', () => {
  vi.spyOn(Math, 'random').mockReturnValueOnce(0).mockReturnValueOnce(0.5)
  const times = [1, 2].map(() => {
    vi.setSystemTime(5000)
    const { stamps } = openTab(fakeStorage())
    stamps.touch('p.1')
    vi.setSystemTime(1000)
    return stamps.touch('p.1')
  })
  expect(times).toEqual([5001, 5501])
})

test('stamps that a full store refuses are kept in memory, and the game sees no other error', async () => {
  const storage = fakeStorage({ 'p.1': 'a' }, 3)
  const { stamps, entries } = openTab(storage)
  hookStorage(storage, { mirrored: () => true, closed: () => false, read() {}, written: stamps.touch })
  storage.setItem('p.1', 'b')
  expect(await entries()).toEqual({ 'p.1': { v: 'b', t: 5000 } })
  expect(() => storage.setItem('p.1', 'too long')).toThrow('full')
})

test('emptying the whole store deletes no save', async () => {
  const storage = fakeStorage({ 'p.1': 'a', 'p.2': 'b' })
  const { stamps, entries } = openTab(storage)
  stamps.touch('p.1')
  storage.clear()
  stamps.touch('p.2')
  expect(await entries()).toEqual({ 'p.2': { v: null, t: 5000 } })
})

test('an unreadable map of stamps starts empty', () => {
  for (const text of ['{', 'null', '[1]', '{"p.1":"x"}']) {
    const { stamps } = openTab(fakeStorage({ 'velmora-cloud-meta:probe': text }))
    expect(stamps.read().get('p.1')).toBeUndefined()
  }
})
