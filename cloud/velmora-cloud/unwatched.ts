/** Times for what a game writes while the cloud-save script isn't there: on a weak line it comes late, or never. */
import type {} from '../shared/cloud-script.ts'
import { openDeviceStore } from './device-store.ts'
import { openStamps } from './stamps.ts'
import { streamMark } from './stream-guard.ts'

/**
 * To be called after each write and removal. Without its own time, a save would count as older than what another device
 * wrote before it. Nobody sees here whether the game knows what it replaces, so it has to look before it writes.
 */
export function stampUnwatched(storage: Storage, game: string, key: string): void {
  if (globalThis.VelmoraCloud) return
  const store = openDeviceStore(storage)
  // the script also stays away from a stream, whose saves are not the player's
  if (store.get(streamMark(game)) === null) openStamps(store, game).touch(key)
}
