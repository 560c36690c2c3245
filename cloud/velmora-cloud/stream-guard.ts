/** A live stream plays on saves of its own; the player's real ones lie aside meanwhile. */
import { isRecent } from '../shared/local-store.ts'
import type { DeviceStore } from './device-store.ts'

const heartbeat = 60_000

export const streamMark = (game: string): string => `lx-stream-save:${game}`

/** True while a stream runs. When one has ended without cleaning up, the player's own saves come back. */
export function streamRuns(store: DeviceStore, game: string, match: (key: string) => boolean): boolean {
  const markKey = streamMark(game)
  try {
    const mark = JSON.parse(store.get(markKey) ?? 'null')
    if (!mark) return false
    if (isRecent(mark.t, heartbeat)) return true
    endStream(store, match)
    store.remove(markKey)
  } catch {
    // a stream's leftovers never keep the game from saving
  }
  return false
}

function endStream(store: DeviceStore, match: (key: string) => boolean): void {
  const aside = 'lx-real:'
  const keys = store.keys()
  for (const key of keys.filter(match)) {
    store.set(`lx-stream:${key}`, store.get(key)!)
    store.remove(key)
  }
  for (const key of keys.filter(key => key.startsWith(aside) && match(key.slice(aside.length)))) {
    store.set(key.slice(aside.length), store.get(key)!)
    store.remove(key)
  }
}
