import '../../world/fixtures/page.ts'
import { afterEach, expect, test, vi } from 'vitest'
import { fakeStorage } from '../../../../cloud/velmora-cloud/fakes.ts'
import { gameStorage, loadAlbum, storeAlbum } from './album.ts'

const photos = (count: number) =>
  Array.from({ length: count }, (_, t) => ({ src: `data:image/jpeg,${'x'.repeat(500_000)}`, t }))

/** A device for so many characters, whose album may be older than its limit. */
function openDevice(room: number, album: readonly object[] = []): Storage {
  const storage = fakeStorage({ 'pukari.photos.v1': JSON.stringify(album) })
  const { setItem } = storage
  storage.setItem = (key, text) => {
    const keys = Array.from({ length: storage.length }, (_, at) => storage.key(at)!)
    const others = keys.filter(other => other !== key).map(other => storage.getItem(other)!)
    if ([...others, text].join('').length > room) throw new DOMException('no', 'QuotaExceededError')
    setItem.call(storage, key, text)
  }
  vi.stubGlobal('localStorage', storage)
  return storage
}

afterEach(() => vi.unstubAllGlobals())

test('photos leave room for the saves of the whole site', () => {
  const device = openDevice(5_000_000)
  storeAlbum(photos(12))
  expect(loadAlbum()).toEqual(photos(8))
  device.setItem('schach', 'x'.repeat(400_000))
})

test.each([
  ['as many as needed', 1_000_000, 6],
  ['all', 4_900_000, 0],
])('on a full device photos make room for a game: %s', (_, length, left) => {
  const device = openDevice(5_000_000, photos(9))
  gameStorage.setItem('slot1', 'x'.repeat(length))
  expect([device.getItem('slot1')?.length, loadAlbum()]).toEqual([length, photos(left)])
})

test.each([
  ['is locked', 0],
  ['has no room for the game even without them', 2_000_000],
])('photos stay where the device %s', (_, room) => {
  openDevice(room, photos(2))
  expect(() => gameStorage.setItem('slot1', 'x'.repeat(2_100_000))).toThrow()
  expect(loadAlbum()).toEqual(photos(2))
})
