import { expect, test, vi } from 'vitest'
import { openDeviceStore } from '../../../cloud/velmora-cloud/device-store.ts'
import { fakeStorage } from '../../../cloud/velmora-cloud/fakes.ts'
import { openStamps } from '../../../cloud/velmora-cloud/stamps.ts'
import { deviceStorage } from './device-storage.ts'

test('while the cloud script is missing, saves get their times all the same, but not those of a stream', () => {
  vi.useFakeTimers({ toFake: ['Date'], now: 5000 })
  const storage = fakeStorage()
  vi.stubGlobal('localStorage', storage)
  deviceStorage.setItem('slot1', 'Höhle')
  deviceStorage.removeItem('slot2')
  vi.setSystemTime(6000)
  storage.setItem('lx-stream-save:pukari', '{"t":6000}')
  deviceStorage.setItem('slot1', 'im Stream')
  const stamps = openStamps(openDeviceStore(storage), 'pukari')
  expect(Object.fromEntries(stamps.read())).toEqual({ slot1: 5000, slot2: 5000 })
})
