/**
 * What becomes of the saves on a device when they meet those of the account that is signed in. One player with several
 * devices goes on with the later one. Nobody's game gives way to another player's. Where a game was begun before
 * anybody signed in, the one with much more in it goes on; the other one waits for those who play without an account.
 * Once they have found it again, it always waits.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { markOf } from './account-mark.ts'
import { guests, type LeftSave } from './drawer.ts'
import { isFileKey } from './engine-files.ts'
import { lengthOf, lengthOfAll, outweighs, telling } from './lengths.ts'
import { displaced, entryAt, type Merged, merge } from './merge.ts'
import type { Owners } from './owners.ts'
import { lengthIn, printOf } from './prints.ts'
import { timeAfter } from './stamps.ts'

export interface Meeting {
  /** The account's own saves: the cloud's, and those that it had to leave on this device. */
  account: Merged
  /** The device's saves as far as they take part, with the times as which they count. */
  here: AccountDocument
  /** A game that lies here gives way to the account's own, however old that is: the page that runs it has to go. */
  yields: boolean
  /** What belongs into the older backup already. */
  aside: AccountDocument
  /** Nobody has noted so far that the account's game lies there. */
  isNew(key: string): boolean
  /** Whether the account's cloud has had the value that lay here, and the game went on from it. */
  had(key: string, value: string | null): boolean
}

export function meet(document: AccountDocument, local: AccountDocument, owners: Owners): Meeting {
  const mark = markOf(document)
  const noteOf = owners.notes(document)

  const left = owners.drawer.of(mark)
  const leftSaves = [...left].map(([key, { v, t }]) => [key, weighed({ v, t }, entryAt(document, key))])
  const follows = (key: string, value: string | null) => left.get(key)?.after === printOf(value)
  const aside = displaced(document, Object.fromEntries(leftSaves), null, () => false, follows)
  const account = merge(document, Object.fromEntries(leftSaves))

  /** Begun without an account, and giving way to the account's own. */
  const begun = new Map<string, SaveEntry>()
  /** Begun without an account, and going on in this one. */
  const joining = new Map<string, LeftSave>()
  const copies = owners.drawer.of(guests)

  /** The save as it takes part; undefined where it is somebody else's and the account has its own. */
  function takingPart(key: string, save: SaveEntry): SaveEntry | undefined {
    const own = entryAt(account.document, key)
    const note = noteOf(key)
    if (own?.v === save.v) return save
    // begun in the place of another game: it has to have much more in it, and to be nobody else's
    if (note?.guest === 'began anew') {
      if (!own) return save
      const counted = note.found ? oldest(save) : weighed(save, own, oldest(save))
      if (!counted.t && note.owner === guests) begun.set(key, save)
      return counted
    }
    if (note && note.owner !== mark) {
      const kept = owners.drawer.keep(note, key, save)
      if (!own) return save
      if (!kept) aside[key] = save
      return undefined
    }
    const known = note && !note.guest
    return own && !known ? weighed(save, own) : save
  }

  /** The guests' game goes on in this account: should it begin anew there, they need a copy. */
  function joins(key: string, save: SaveEntry): boolean {
    const [note, copy] = [noteOf(key), copies.get(key)]
    const isGuests = note?.owner === guests && (!copy || copy.joined !== undefined)
    const isSharedAlready = note?.guest !== undefined && copy?.joined === mark
    return (isGuests || isSharedAlready) && save.v !== null && save.v.length < longestCopy
  }

  const here: [string, SaveEntry][] = []
  let yields = false
  for (const [key, save] of Object.entries(local)) {
    const counted = takingPart(key, save)
    if (counted) here.push([key, counted])
    if (counted?.t && joins(key, save)) joining.set(key, { ...save, joined: mark })
    // where nothing lies, no game runs that would have to go
    if (save.v !== null && !counted?.t) yields = true
  }
  if (joining.size) owners.drawer.set(guests, new Map([...copies, ...joining]))
  // what was tried since doesn't take the place of weeks that already wait there
  const inItsPlace = new Map([...copies].filter(([key, { joined }]) => begun.has(key) && !joined))
  const waits = !outweighs(lengthOfAll(inItsPlace), lengthOfAll(begun)) && owners.setAside(begun)

  return {
    account,
    here: Object.fromEntries(here),
    yields,
    aside,
    isNew: key => noteOf(key)?.owner !== mark,
    had(key, value) {
      const note = noteOf(key)
      // some engines' files are always of one length: somebody else may have begun anew
      const unclear = isFileKey(key) && lengthIn(note?.print ?? '') === lengthOf(entryAt(local, key))
      if (note?.guest === 'went on' && unclear) return false
      // its players will find it again, and the account's older backup is for its own
      if (waits && note?.found && begun.get(key)?.v === value) return true
      return note?.owner === mark && note.print === printOf(value)
    },
  }
}

/** Characters. A copy of what lies here anyway must leave room for other games. */
const longestCopy = 200_000

/**
 * A save with the time as which it counts where nobody knows whose it is: the one with much more in it goes on, and
 * where they are alike, the later one, unless it counts as something else then.
 */
function weighed(save: SaveEntry, own: SaveEntry | undefined, alike = save): SaveEntry {
  const [here, there] = [lengthOf(save), lengthOf(own)]
  if (here && there && Math.max(here, there) < telling) return alike
  if (own && outweighs(here, there)) return save.t > own.t ? save : { ...save, t: timeAfter(own.t) }
  return outweighs(there, here) ? oldest(save) : alike
}

const oldest = (save: SaveEntry): SaveEntry => ({ ...save, t: 0 })
