/**
 * What becomes of the saves on a device when they meet those of the account that is signed in. One player with several
 * devices goes on with the later one. Nobody's game gives way to another player's. Where a game was begun before
 * anybody signed in, the one with much more in it goes on.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { displaced, entryAt, type Merged, merge } from './merge.ts'
import { begunAnew, markOf, type Owners, outweighs } from './owners.ts'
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
  const notes = owners.notes(document)
  const left = drawer.of(mark)
  const account = merge(document, left.saves)
  const aside = displaced(
    document,
    left.saves,
    null,
    () => false,
    (key, value) => left.after[key] === printOf(value),
  )

  const here = new Map(Object.entries(local))
  let yields = false
  for (const [key, entry] of here) {
    const own = entryAt(account.document, key)
    const note = notes.get(key)
    if (!own || own.v === entry.v || note?.owner === mark) continue
    if (note && !begunAnew(note, entry.v)) {
      here.delete(key)
      yields ||= entry.v !== null
      const sent = note.print === printOf(entry.v)
      if (!sent && !drawer.put(note.owner, key, entry, note.print)) aside[key] = entry
    } else if (outweighs(lengthOf(own), lengthOf(entry))) {
      here.set(key, { ...entry, t: 0 })
      yields ||= entry.v !== null
    } else if (entry.t <= own.t && outweighs(lengthOf(entry), lengthOf(own))) {
      here.set(key, { ...entry, t: timeAfter(own.t) })
    }
  }

  return {
    account,
    here: Object.fromEntries(here),
    yields,
    aside,
    had(key, value) {
      const note = notes.get(key)
      return note?.owner === mark && note.print === printOf(value)
    },
  }
}

const lengthOf = ({ v }: SaveEntry) => v?.length ?? 0
