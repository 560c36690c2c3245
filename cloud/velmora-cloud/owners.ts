/**
 * Whose games lie on this device. They stay here when their player signs out, and are often newer than what the next
 * one has in the cloud. So each account's document carries a mark of its own, and the device notes for each key whose
 * game lies there, and what that account's cloud has had of it.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { isObject, parsed } from '../shared/local-store.ts'
import { hasReceipt, markKey, markOf, newLabel, withReceipt } from './account-mark.ts'
import type { DeviceStore } from './device-store.ts'
import { type Drawer, openDrawer } from './drawer.ts'
import { entryAt } from './merge.ts'
import { lengthIn, printOf } from './prints.ts'

/** Of a game that was only tried, the save is so many times shorter than that of weeks of play. */
const muchLonger = 2

export const outweighs = (length: number, other: number): boolean => length > muchLonger * other

export interface Note {
  /** The mark of the account whose game it is; empty while nobody knows. */
  owner: string
  /** The print of what that account's cloud last had, too. */
  print: string
  /** The print of what was sent there since, as long as nobody knows whether it has arrived. */
  sent?: string
  /** What somebody has done there since, without signing in. */
  guest?: 'went on' | 'began anew'
}

interface Notes {
  /** Stands in the account's document once what was sent last has arrived. */
  receipt: string
  keys: Map<string, Note>
}

export interface Owners {
  /** What those who have gone have left here. */
  drawer: Drawer
  /** What is known of each key, after a look at what has arrived in the account's document. */
  notes(document: AccountDocument): (key: string) => Note | undefined
  /**
   * The document as it is sent: with its account's mark, and with a receipt, since a page that closes hears no answer.
   * Games follow only those saves that they have left `untouched` until now.
   */
  addressed(
    document: AccountDocument,
    uid: string,
    here: AccountDocument,
    untouched: AccountDocument,
  ): AccountDocument
  /** These saves lie here now, and the account's cloud has had them. What the game will never `read`, it doesn't follow. */
  agree(
    document: AccountDocument,
    here: AccountDocument,
    read?: (key: string, save: SaveEntry) => boolean,
  ): void
  /** A game has written there that knew nothing of what it replaced: that isn't what it follows. */
  unread(key: string): void
  /** Somebody plays without signing in, and this is what lies here by now. */
  watchGuest(here: AccountDocument): void
  /** Another tab has `stored` something: the keys where somebody else's game lies since then. */
  changed(stored: string | null): string[]
}

export function openOwners(
  store: DeviceStore,
  state: { options: { game: string }; signIns: number },
): Owners {
  const { game } = state.options
  const notesKey = `${markKey}:${game}`
  /** In case the store is full. */
  let unstored: Notes | null = null
  let known = read().keys
  /** No notes yet. Guests leave some, too, so whoever is signed in has been so all along, and all games here are theirs. */
  let alone = store.get(notesKey) === null

  function read(): Notes {
    if (unstored) return unstored
    const stored = parsed(store.get(notesKey))
    const { receipt = '', keys } = isObject(stored) ? stored : {}
    return {
      receipt: String(receipt),
      keys: new Map(Object.entries(isObject(keys) ? keys : {}).filter(isNote)),
    }
  }

  function change(work: (notes: Notes) => void): void {
    const notes = read()
    work(notes)
    const text = JSON.stringify({ receipt: notes.receipt, keys: Object.fromEntries(notes.keys) })
    unstored = store.tryToSet(notesKey, text) ? null : notes
    // The older ones may name somebody else by now. Without any, the games would count as those of whoever comes next.
    if (unstored) store.tryToSet(notesKey, '{}')
    known = notes.keys
  }

  return {
    drawer: openDrawer(store, game),

    notes(document) {
      const owner = markOf(document)
      if (hasReceipt(document, read().receipt)) {
        change(notes => {
          notes.receipt = ''
          for (const [key, { sent }] of notes.keys) {
            if (sent !== undefined) notes.keys.set(key, { owner, print: sent })
          }
        })
      }
      const { keys } = read()
      return key => {
        const note = keys.get(key)
        if (note?.owner) return note
        return alone && state.signIns === 0 ? { owner, print: '' } : undefined
      }
    },

    addressed(document, uid, here, untouched) {
      const receipt = newLabel()
      const sent = withReceipt(document, receipt, read().receipt, uid)
      // a new mark that is made by chance may never arrive, and the next one will be another
      const owner = markOf(uid ? sent : document)
      change(notes => {
        notes.receipt = receipt
        for (const note of notes.keys.values()) delete note.sent
        for (const [key, { v }] of Object.entries(here)) {
          if (v === null || entryAt(document, key)?.v !== v) continue
          const note = notes.keys.get(key) ?? { owner, print: '' }
          notes.keys.set(key, { ...note, sent: Object.hasOwn(untouched, key) ? printOf(v) : '' })
        }
      })
      return sent
    },

    agree(document, here, read = () => true) {
      const owner = markOf(document)
      change(({ keys }) => {
        for (const [key, save] of Object.entries(here)) {
          const print = read(key, save) ? printOf(save.v) : (keys.get(key)?.print ?? '')
          if (save.v === null) keys.delete(key)
          else keys.set(key, { owner, print })
        }
      })
    },

    unread(key) {
      if (!read().keys.has(key)) return
      change(({ keys }) => {
        const { sent, ...note } = keys.get(key)!
        keys.set(key, { ...note, print: '' })
      })
    },

    watchGuest(here) {
      const { keys } = read()
      const played = new Map<string, Note>()
      for (const [key, { owner, print, sent, guest }] of keys) {
        const save = entryAt(here, key)?.v ?? null
        if (printOf(save) === (sent ?? print)) continue
        const begunAnew = guest === 'began anew' || outweighs(lengthIn(print), save?.length ?? 0)
        const now = begunAnew ? 'began anew' : 'went on'
        // whether what was sent before has arrived says nothing of this
        if (now !== guest || sent !== undefined) played.set(key, { owner, print, guest: now })
      }
      if (!played.size && !alone) return
      alone = false
      change(notes => {
        for (const [key, note] of played) notes.keys.set(key, note)
      })
    },

    changed(stored) {
      if (stored !== notesKey) return []
      const { keys } = read()
      const others = [...keys].filter(([key, { owner }]) => known.get(key)?.owner !== owner)
      known = keys
      return others.map(([key]) => key)
    },
  }
}

const isNote = (entry: [string, unknown]): entry is [string, Note] =>
  isObject(entry[1]) && typeof entry[1]['owner'] === 'string' && typeof entry[1]['print'] === 'string'
