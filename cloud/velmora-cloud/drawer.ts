/** The last steps of players who went before the cloud had them: they wait here until their player signs in again. */
import type { SaveEntry } from '../shared/account.ts'
import { isObject, parsed } from '../shared/local-store.ts'
import type { DeviceStore } from './device-store.ts'
import { isEntry } from './document.ts'

export interface LeftSave extends SaveEntry {
  /** The print of what it follows in its player's cloud. */
  after: string
}

export interface Drawer {
  /** By the saves' keys. */
  of(owner: string): Map<string, LeftSave>
  /** False when the device has no room for it. */
  put(owner: string, key: string, save: LeftSave): boolean
  empty(owner: string): void
}

export function openDrawer(store: DeviceStore, game: string): Drawer {
  const drawerKey = `velmora-cloud-left:${game}`

  function all(): Map<string, unknown> {
    const left = parsed(store.get(drawerKey))
    return new Map(isObject(left) ? Object.entries(left) : [])
  }

  const keep = (left: Map<string, unknown>) =>
    store.tryToSet(drawerKey, JSON.stringify(Object.fromEntries(left)))

  function of(owner: string): Map<string, LeftSave> {
    const saves = all().get(owner)
    return new Map(isObject(saves) ? Object.entries(saves).filter(isLeft) : [])
  }

  return {
    of,
    put: (owner, key, save) => keep(all().set(owner, Object.fromEntries(of(owner).set(key, save)))),

    empty(owner) {
      const left = all()
      if (!left.delete(owner)) return
      if (left.size) keep(left)
      else store.remove(drawerKey)
    },
  }
}

const isLeft = (kept: [string, unknown]): kept is [string, LeftSave] => isEntry(kept[1])
