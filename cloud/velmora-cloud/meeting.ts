/**
 * What becomes of the saves on a device when they meet those of the account that is signed in. One player with several
 * devices goes on with the later one. Nobody's game gives way to another player's, or takes up some of its slots. What
 * was begun before anybody signed in waits for those who play without an account, unless the account has no game yet, or
 * one that was only tried.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { markKey, markOf } from './account-mark.ts'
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

  const ownLengths = Object.entries(account.document).map(([key, own]) =>
    key === markKey ? 0 : lengthOf(own),
  )
  const longestOwn = Math.max(0, ...ownLengths)
  /** Some of the account's game lies here. */
  const isHome = Object.keys(local).some(key => noteOf(key)?.owner === mark)

  const isGuests = (key: string) => noteOf(key)?.guest === 'began anew' && noteOf(key)?.owner === guests
  const begunLengths = Object.entries(local).map(([key, save]) =>
    isGuests(key) && !noteOf(key)?.found ? lengthOf(save) : 0,
  )
  const longestBegun = Math.max(0, ...begunLengths)
  /** A guest's game goes on in the account: which slot was played last, and other short saves, come from there, too. */
  const guestsGoOn = longestOwn <= tried && longestBegun > telling && outweighs(longestBegun, longestOwn)

  /** Begun without an account, and giving way to the account's own. */
  const begun = new Map<string, SaveEntry>()
  /** Begun without an account, and going on in one. */
  const joining = new Map<string, LeftSave>()
  const copies = owners.drawer.of(guests)
  /** The accounts in which some of the guests' game goes on. */
  const shared = new Set([...copies.values()].map(({ joined }) => joined))

  /** The save as it takes part; undefined where it is somebody else's and the account has a game of its own. */
  function takingPart(key: string, save: SaveEntry): SaveEntry | undefined {
    const own = entryAt(account.document, key)
    const note = noteOf(key)
    if (!own && save.v === null) return save
    // what was begun beside the account's game may well be its player's
    if (isGuests(key) && longestOwn > tried && (own?.v || !isHome)) {
      begun.set(key, save)
      return own && oldest(save)
    }
    if (own?.v === save.v) return save
    // begun in the place of another game: it has to have much more in it, and to be nobody else's
    if (note?.guest === 'began anew') {
      if (!own) return save
      const alike = isGuests(key) && guestsGoOn ? ahead(save, own) : oldest(save)
      const counted = note.found ? oldest(save) : weighed(save, own, alike)
      if (!counted.t && isGuests(key)) begun.set(key, save)
      return counted
    }
    if (note && note.owner !== mark) {
      const kept = owners.drawer.keep(note, key, save)
      // who has a game needs no other slot of a sibling's
      if (!own && longestOwn <= telling) return save
      if (!kept) aside[key] = save
      return undefined
    }
    const known = note && !note.guest
    return own && !known ? weighed(save, own) : save
  }

  /** The guests' game goes on in an account: should it end there, or make room for somebody else's, they need a copy. */
  function copy(key: string, save: SaveEntry, goesOn: boolean): void {
    const [note, former] = [noteOf(key), copies.get(key)]
    const waits = former && !former.joined
    if (!note || waits || save.v === null || save.v.length >= longestCopy) return
    const isShared = former ? former.joined === note.owner : shared.has(note.owner)
    if (isShared && (note.guest || note.owner !== mark)) {
      joining.set(key, { ...save, after: note.print, joined: note.owner })
    } else if (goesOn && note.owner === guests) joining.set(key, { ...save, joined: mark })
  }

  /** The account's game had made way for the guests', which now gives way itself: it goes on in its former place. */
  function isSpare(key: string, { v }: SaveEntry): boolean {
    const note = noteOf(key)
    const wasMoved = note?.owner === mark && !note.guest && note.print === printOf(v)
    const isBack = [...begun.keys()].some(place => lengthOf(entryAt(account.document, place)) > telling)
    return isBack && wasMoved && !entryAt(account.document, key)
  }

  const here: [string, SaveEntry][] = []
  let yields = false
  for (const [key, save] of Object.entries(local)) {
    const counted = takingPart(key, save)
    if (counted) here.push([key, counted])
    copy(key, save, Boolean(counted?.t))
    // where nothing lies, no game runs that would have to go
    if (save.v !== null && !counted?.t) yields = true
  }
  if (joining.size) owners.drawer.set(guests, new Map([...copies, ...joining]))
  // what was tried since doesn't take the place of weeks that already wait there
  const inItsPlace = new Map([...copies].filter(([key, { joined }]) => begun.has(key) && !joined))
  const waits = !outweighs(lengthOfAll(inItsPlace), lengthOfAll(begun)) && owners.setAside(begun)

  // where the account has nothing, nothing would put it into the older backup
  for (const [key, save] of begun) {
    if (!entryAt(account.document, key) && !(waits && noteOf(key)?.found)) aside[key] = save
  }

  return {
    account,
    here: Object.fromEntries(here.filter(([key, save]) => !isSpare(key, save))),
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

/** Characters. A shorter game may have been tried for ten minutes, before its player went on without signing in. */
const tried = 2000

/** Characters. A copy of what lies here anyway must leave room for other games. */
const longestCopy = 200_000

/**
 * A save with the time as which it counts where nobody knows whose it is: the one with much more in it goes on, and
 * where they are alike, the later one, unless it counts as something else then.
 */
function weighed(save: SaveEntry, own: SaveEntry | undefined, alike = save): SaveEntry {
  const [here, there] = [lengthOf(save), lengthOf(own)]
  if (here && there && Math.max(here, there) < telling) return alike
  if (own && outweighs(here, there)) return ahead(save, own)
  return outweighs(there, here) ? oldest(save) : alike
}

const ahead = (save: SaveEntry, own: SaveEntry): SaveEntry =>
  save.t > own.t ? save : { ...save, t: timeAfter(own.t) }

const oldest = (save: SaveEntry): SaveEntry => ({ ...save, t: 0 })
