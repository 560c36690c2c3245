/**
 * When each mirrored key was last written. The stored map belongs to all tabs of the game, so every change
 * starts from what is stored; the tab's own stamps are kept beside it, in case the store is full or another
 * tab wrote at the same moment.
 */
import type { DeviceStore } from './device-store.ts'

export interface Stamps {
  read(): Map<string, number>
  /** The game wrote or removed the key just now; answers with the time that this got. */
  touch(key: string): number
  /** The keys hold values from the cloud, as old as they are there. */
  adopt(times: Iterable<readonly [string, number]>): void
  /** Another tab wrote the key (null: emptied the store), so what this one remembers of it is over. */
  forget(key: string | null): void
}

/** Later than the entry it replaces, even when the clock was set back meanwhile. */
export function timeAfter(replaced = 0): number {
  const now = Date.now()
  // By chance, or two devices that both follow a third one's fast clock would call different saves equally old. With
  // fractions no two ever meet, and yet the clock soon catches up.
  return now > replaced ? now : replaced + 1 + Math.random() * 1000
}

export function openStamps(store: DeviceStore, game: string): Stamps {
  const metaKey = `velmora-cloud-meta:${game}`
  const own = new Map<string, number>()
  let stored = false

  function read(): Map<string, number> {
    const text = store.get(metaKey)
    // Who empties the whole store deletes no save: without their stamps, missing keys are just missing.
    if (text === null && stored) own.clear()
    stored = text !== null
    const times = parseTimes(text)
    for (const [key, time] of own) times.set(key, Math.max(time, times.get(key) ?? 0))
    return times
  }

  function adopt(times: Iterable<readonly [string, number]>): void {
    const all = read()
    for (const [key, time] of times) {
      all.set(key, time)
      own.set(key, time)
    }
    // a full store must not disturb the game; the own stamps hold until the page goes
    if (store.tryToSet(metaKey, JSON.stringify(Object.fromEntries(all)))) stored = true
  }

  return {
    read,
    adopt,
    touch(key) {
      const time = timeAfter(read().get(key))
      adopt([[key, time]])
      return time
    },
    forget(key) {
      if (key === null) own.clear()
      else own.delete(key)
    },
  }
}

export function parseTimes(text: string | null): Map<string, number> {
  try {
    const entries = Object.entries(JSON.parse(text ?? '{}') ?? {})
    return new Map(entries.filter((entry): entry is [string, number] => Number.isFinite(entry[1])))
  } catch {
    return new Map()
  }
}
