/** The last steps of players who went before the cloud had them: they wait here until their player signs in again. */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { isObject, parsed } from '../shared/local-store.ts'
import type { DeviceStore } from './device-store.ts'

export interface Left {
  saves: AccountDocument
  /** By key, the print of what the save follows in its player's cloud. */
  after: Record<string, string>
}

export interface Drawer {
  of(owner: string): Left
  /** False when the device has no room for it. */
  put(owner: string, key: string, save: SaveEntry, after: string): boolean
  empty(owner: string): void
}

export function openDrawer(store: DeviceStore, game: string): Drawer {
  const drawerKey = `velmora-cloud-left:${game}`

  function all(): Map<string, Left> {
    const left = parsed(store.get(drawerKey))
    return new Map(isObject(left) ? Object.entries(left as Record<string, Left>) : [])
  }

  const keep = (left: Map<string, Left>) =>
    store.tryToSet(drawerKey, JSON.stringify(Object.fromEntries(left)))

  const of = (owner: string) => all().get(owner) ?? { saves: {}, after: {} }

  return {
    of,

    put(owner, key, save, print) {
      const { saves, after } = of(owner)
      return keep(all().set(owner, { saves: { ...saves, [key]: save }, after: { ...after, [key]: print } }))
    },

    empty(owner) {
      const left = all()
      if (!left.delete(owner)) return
      if (left.size) keep(left)
      else store.remove(drawerKey)
    },
  }
}
