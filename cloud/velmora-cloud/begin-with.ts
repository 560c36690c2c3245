/** How a page leaves the game that it runs for another player's. */
import type { AccountDocument } from '../shared/account.ts'
import type { Device, Snapshot } from './device.ts'
import type { Leaving } from './leaving.ts'
import type { CloudState } from './state.ts'

/**
 * The page begins anew with the game, once whose it is has been noted. Where the device has no room for all of it, this
 * fails, and the `former` one lies there as before.
 */
export type BeginWith = (game: AccountDocument, former: Snapshot, note: () => void) => Promise<void>

/** What leaves the device without counting as deleted: its player has it in the cloud, or finds it here again. */
export const gone = (keys: readonly string[]): AccountDocument =>
  Object.fromEntries(keys.map(key => [key, { v: null, t: 0 }]))

export const createBeginWith =
  (state: CloudState, device: Device, leaving: Leaving): BeginWith =>
  async (game, former, note) => {
    state.leaving = true
    try {
      await device.write(game, null, false)
    } catch (error) {
      await device.write(former.entries, null, false).catch(() => {})
      state.leaving = false
      throw error
    }
    note()
    await device.write({}, null, true).catch(() => {})
    leaving.leave()
  }
