/**
 * Games that had to make room for somebody else's wait here for their players: the last steps of those who went before
 * their cloud had them, and the whole game of those who play without an account.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { isObject, parsed } from '../shared/local-store.ts'
import type { DeviceStore } from './device-store.ts'
import { isEntry } from './document.ts'
import { lengthOf, lengthOfAll, outweighs } from './lengths.ts'
import { entryAt } from './merge.ts'
import { printOf } from './prints.ts'

/** In the place of an account's mark: the game of those who play without signing in. */
export const guests = ''

export interface LeftSave extends SaveEntry {
  /** The print of what it follows in its player's cloud, if there is one. */
  after?: string
  /** The mark of the account in which the guests' game goes on: it waits only if it is begun anew or removed there. */
  joined?: string
}

export interface Drawer {
  /** By the saves' keys. */
  of(owner: string): Map<string, LeftSave>
  /**
   * What somebody has played there since their cloud last had it, by its `print`. False when the device has no room for
   * it.
   */
  keep(whose: { owner: string; print: string }, key: string, save: SaveEntry): boolean
  /** From now on this is all that waits for them. False when the device has no room for it: then nothing changes. */
  set(owner: string, saves: ReadonlyMap<string, LeftSave>): boolean
  /** These are the account's saves by now: what has ended there waits for the guests again. */
  release(mark: string, saves: AccountDocument): void
  /** The owner goes by another name from now on. */
  rename(owner: string, name: string): void
}

export function openDrawer(store: DeviceStore, game: string): Drawer {
  const drawerKey = `velmora-cloud-left:${game}`

  function all(): Map<string, unknown> {
    const left = parsed(store.get(drawerKey))
    return new Map(isObject(left) ? Object.entries(left) : [])
  }

  function write(left: Map<string, unknown>): boolean {
    if (left.size) return store.tryToSet(drawerKey, JSON.stringify(Object.fromEntries(left)))
    store.remove(drawerKey)
    return true
  }

  function of(owner: string): Map<string, LeftSave> {
    const saves = all().get(owner)
    return new Map(isObject(saves) ? Object.entries(saves).filter(isLeft) : [])
  }

  function set(owner: string, saves: ReadonlyMap<string, LeftSave>): boolean {
    const left = all()
    left.delete(owner)
    return write(saves.size ? left.set(owner, Object.fromEntries(saves)) : left)
  }

  return {
    of,
    set,
    keep: ({ owner, print }, key, save) =>
      print === printOf(save.v) || set(owner, of(owner).set(key, { ...save, after: print })),

    release(mark, saves) {
      const copies = of(guests)
      // a game with several slots may have moved it to another one
      const length = lengthOfAll(new Map(Object.entries(saves)))
      const ended = [...copies].filter(([key, copy]) => {
        const save = entryAt(saves, key)
        return copy.joined === mark && save && (save.v === null || outweighs(lengthOf(copy), length))
      })
      for (const [key, { v, t }] of ended) copies.set(key, { v, t })
      if (ended.length) set(guests, copies)
    },

    rename(owner, name) {
      const left = all()
      if (left.delete(owner)) write(left.set(name, Object.fromEntries([...of(owner), ...of(name)])))
      const copies = [...of(guests)]
      if (!copies.some(([, { joined }]) => joined === owner)) return
      set(
        guests,
        new Map(copies.map(([key, copy]) => [key, copy.joined === owner ? { ...copy, joined: name } : copy])),
      )
    },
  }
}

const isLeft = (kept: [string, unknown]): kept is [string, LeftSave] => isEntry(kept[1])
