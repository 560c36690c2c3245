/**
 * What becomes of the saves on a device when they meet those of the account that is signed in. One player with several
 * devices goes on with the later one. Nobody's game gives way to another player's. Where a game was begun before
 * anybody signed in, the one with much more in it goes on.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { markOf } from './account-mark.ts'
import { displaced, entryAt, type Merged, merge } from './merge.ts'
import { type Owners, outweighs } from './owners.ts'
import { printOf } from './prints.ts'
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
  /** Whether the account's cloud has had the value that lay here. */
  had(key: string, value: string | null): boolean
}

export function meet(document: AccountDocument, local: AccountDocument, owners: Owners): Meeting {
  const { drawer } = owners
  const mark = markOf(document)
  const noteOf = owners.notes(document)

  const left = drawer.of(mark)
  const saves = Object.entries(left.saves).map(([key, save]) => [key, weighed(save, entryAt(document, key))])
  const leftSaves: AccountDocument = Object.fromEntries(saves)
  const follows = (key: string, value: string | null) => left.after[key] === printOf(value)
  const aside = displaced(document, leftSaves, null, () => false, follows)
  const account = merge(document, leftSaves)

  const here = new Map(Object.entries(local))
  for (const [key, save] of here) {
    const own = entryAt(account.document, key)
    const note = noteOf(key)
    if (own?.v === save.v || (note?.owner === mark && !note.guest)) continue
    const others = note !== undefined && note.owner !== mark && note.guest !== 'other'
    const unsent = others && note.print !== printOf(save.v)
    const homeless = unsent && !drawer.put(note.owner, key, save, note.print)
    // it joins the account
    if (!own) continue
    if (homeless) aside[key] = save
    if (others) here.delete(key)
    // begun in the place of another game, it has to have much more in it
    else here.set(key, weighed(save, own, note?.guest === 'other' ? oldest(save) : save))
  }

  return {
    account,
    here: Object.fromEntries(here),
    yields: Object.entries(local).some(([key, { v }]) => v !== null && !here.get(key)?.t),
    aside,
    had(key, value) {
      const note = noteOf(key)
      return note?.owner === mark && note.print === printOf(value)
    },
  }
}

/**
 * A save with the time as which it counts where nobody knows whose it is: the one with much more in it goes on, and
 * where they are alike, the later one.
 */
function weighed(save: SaveEntry, own: SaveEntry | undefined, alike = save): SaveEntry {
  const [here, there] = [lengthOf(save), lengthOf(own)]
  if (own && outweighs(here, there)) return save.t > own.t ? save : { ...save, t: timeAfter(own.t) }
  return outweighs(there, here) ? oldest(save) : alike
}

const lengthOf = (save: SaveEntry | undefined) => save?.v?.length ?? 0
const oldest = (save: SaveEntry): SaveEntry => ({ ...save, t: 0 })
