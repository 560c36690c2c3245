/**
 * Whose games lie on this device. They stay here when their player signs out, and the next one may have another game in
 * the cloud. The saves themselves don't tell whether one player has gone on with a game or a sibling has begun another
 * one, and the later of the two must not simply win. So the device notes for each key whose game lies there, what that
 * account's cloud has had of it, and what somebody has done since who couldn't know the cloud. `meeting.ts` decides by
 * these notes which game goes on. An account is known by a mark that its document carries.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { isObject, parsed } from '../shared/local-store.ts'
import { hasReceipt, markKey, markOf, newLabel, withReceipt } from './account-mark.ts'
import type { DeviceStore } from './device-store.ts'
import { type Drawer, guests, type LeftSave, openDrawer } from './drawer.ts'
import { outweighs, telling } from './lengths.ts'
import { entryAt } from './merge.ts'
import type { Access } from './portal-store.ts'
import { hashOf, lengthIn, printOf } from './prints.ts'

/** So many of those who have asked the cloud from here are known again. */
const mostAccounts = 9
/** Stands where nobody can tell whose games lie here: the store had no room for notes, or no cloud has answered yet. */
const unknown = '{}'

export interface Note {
  /** The mark of the account whose game it is, or `guests`. */
  owner: string
  /** The print of what that account's cloud last had, too. */
  print: string
  /** The print of what was sent there since, as long as nobody knows whether it has arrived. */
  sent?: string
  /** What somebody has done there since, without signing in or before the cloud's first answer. */
  guest?: 'went on' | 'began anew'
  /** It is no account's: it has waited here once, and its players have found it again, or their account is deleted. */
  found?: true
  /** It is about to give way, and a copy of it waits already. */
  copied?: true
}

interface Notes {
  /** Nothing lay here when a page began, and no cloud has answered since. */
  unmet: boolean
  /** By who asked the cloud, the mark of their account. */
  accounts: Map<string, string>
  /** Stands in the account's document once what was sent last has arrived. */
  receipt: string
  keys: Map<string, Note>
}

export interface Owners {
  /** What those who have gone have left here. */
  drawer: Drawer
  /** The document with its account's mark, also if the cloud has lost it: the player's saves were deleted there. */
  marked(document: AccountDocument, access: Access): AccountDocument
  /** What is known of each key, after a look at what has arrived in the account's document. */
  notes(document: AccountDocument): (key: string) => Note | undefined
  /** The document as it is sent: with its account's mark and a receipt, since a page that closes hears no answer. */
  addressed(document: AccountDocument, here: AccountDocument): AccountDocument
  /** These saves lie here now, and the account's cloud has had them. What the game will never `read`, it doesn't follow. */
  agree(
    document: AccountDocument,
    here: AccountDocument,
    read?: (key: string, save: SaveEntry) => boolean,
  ): void
  /** A game has written there that knew nothing of what it replaced, as if nothing had lain there. */
  unread(key: string): void
  /**
   * This lies here as a page begins. What is begun where nothing lies follows nothing, and neither does what an engine
   * writes where a browser that is short of space has deleted its files, but not the notes on them.
   */
  begin(here: AccountDocument): void
  /** The guests' saves are about to give way, and wait. False when the device has no room for that. */
  setAside(saves: ReadonlyMap<string, SaveEntry>): boolean
  /** These saves lie here again, and are the guests' or those of the account in which they go on. Others are `gone`. */
  agreeWithGuests(here: ReadonlyMap<string, LeftSave>, gone: readonly string[]): void
  /** Somebody plays without signing in, and this is what lies here by now. */
  watchGuests(here: AccountDocument): void
  /** Another tab has `stored` something: the keys where somebody else's game lies since then. */
  changed(stored: string | null): string[]
  /** The account of these identities is deleted: its game belongs to those who play here without one. */
  forget(identities: readonly string[]): void
}

/** Another edition of the game may know more keys: the page has to tell which ones are `mine`. */
export function openOwners(store: DeviceStore, game: string, mine: (key: string) => boolean): Owners {
  const notesKey = `${markKey}:${game}`
  const drawer = openDrawer(store, game)
  /** Who asks the cloud: one account is known by a `uid`, and by the portal's tokens. */
  let who = ''
  /** In case the store is full. */
  let unstored: Notes | null = null
  let known = read().keys

  function read(): Notes {
    if (unstored) return unstored
    const stored = parsed(store.get(notesKey))
    const { unmet, accounts, receipt = '', keys } = isObject(stored) ? stored : {}
    return {
      unmet: unmet === true,
      accounts: new Map(Object.entries(isObject(accounts) ? accounts : {}).filter(isMark)),
      receipt: String(receipt),
      keys: new Map(
        Object.entries(isObject(keys) ? keys : {})
          .filter(isNote)
          .map(([key, note]) => [key, asGuests(note)]),
      ),
    }
  }

  function change(work: (notes: Notes) => void): void {
    const notes = read()
    work(notes)
    const { unmet, accounts, receipt, keys } = notes
    const text = JSON.stringify({
      unmet,
      accounts: Object.fromEntries([...accounts].slice(-mostAccounts)),
      receipt,
      keys: Object.fromEntries(keys),
    })
    unstored = store.tryToSet(notesKey, text) ? null : notes
    // The older ones may name somebody else by now. Without any, the games would count as those of whoever comes next.
    if (unstored) store.tryToSet(notesKey, unknown)
    known = keys
  }

  return {
    drawer,

    marked(document, { uid, token }) {
      who = hashOf(uid || token)
      const notes = read()
      const former = notes.accounts.get(who) ?? who
      const mark = markOf(document) || former
      // another device was the first to name the account, or has begun its saves anew
      if (mark !== former && notes.keys.size) {
        change(({ keys }) => {
          for (const note of keys.values()) if (note.owner === former) note.owner = mark
        })
        drawer.rename(former, mark)
      }
      return markOf(document) ? document : { ...document, [markKey]: { v: mark, t: 1 } }
    },

    notes(document) {
      const owner = markOf(document)
      if (hasReceipt(document, read().receipt)) {
        change(notes => {
          for (const [key, { sent }] of notes.keys) {
            if (sent !== undefined) notes.keys.set(key, { owner, print: sent })
          }
        })
      }
      const { unmet, keys } = read()
      return key => {
        const note = keys.get(key)
        if (note?.owner || note?.guest === 'began anew') return note
        // begun before the first answer: its player couldn't know what lies in the cloud
        return unmet ? { owner, print: '', guest: 'began anew' } : undefined
      }
    },

    addressed(document, here) {
      const receipt = newLabel()
      const sent = withReceipt(document, receipt, read().receipt)
      const owner = markOf(document)
      change(notes => {
        notes.receipt = receipt
        // the new receipt says nothing of what was sent before, maybe for a sibling
        for (const note of notes.keys.values()) delete note.sent
        for (const [key, { v }] of Object.entries(here)) {
          if (entryAt(document, key)?.v !== v) continue
          const note = notes.keys.get(key) ?? { owner, print: '' }
          notes.keys.set(key, { ...note, sent: printOf(v) })
        }
      })
      return sent
    },

    agree(document, here, read = () => true) {
      const owner = markOf(document)
      drawer.release(owner, here)
      change(notes => {
        const { accounts, keys } = notes
        notes.unmet = false
        accounts.set(who, owner)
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
        keys.set(key, { ...note, print: printOf(null) })
      })
    },

    begin(here) {
      if (store.get(notesKey) === null) store.tryToSet(notesKey, unknown)
      const { unmet, keys } = read()
      const isEmpty = !Object.keys(here).length
      const vanished = [...keys].filter(([key]) => mine(key) && !entryAt(here, key))
      if ((unmet || !isEmpty) && !vanished.length) return
      change(notes => {
        notes.unmet ||= isEmpty
        for (const [key, { owner }] of vanished) {
          notes.keys.set(key, { owner, print: '', guest: 'began anew' })
        }
      })
    },

    setAside(saves) {
      if (!saves.size) return true
      if (!drawer.set(guests, new Map([...drawer.of(guests), ...saves]))) return false
      change(({ keys }) => {
        for (const key of saves.keys()) keys.set(key, { ...keys.get(key)!, copied: true })
      })
      return true
    },

    agreeWithGuests(here, gone) {
      change(({ keys }) => {
        for (const [key, { v, after = '', joined }] of here) {
          const found: Note = { owner: guests, print: printOf(v), guest: 'began anew', found: true }
          keys.set(key, joined ? { owner: joined, print: after } : found)
        }
        for (const key of gone) keys.delete(key)
      })
    },

    watchGuests(here) {
      const { keys } = read()
      const played = new Map<string, Note>()
      for (const [key, { owner, print, sent, guest }] of keys) {
        if (!mine(key)) continue
        const save = entryAt(here, key)?.v ?? null
        if (printOf(save) === (sent ?? print)) continue
        const followed = lengthIn(print)
        const begunAnew = guest === 'began anew' || followed === 0 || outweighs(followed, save?.length ?? 0)
        const now = begunAnew ? 'began anew' : 'went on'
        // whether what was sent before has arrived says nothing of this
        if (now === guest && sent === undefined) continue
        played.set(key, { owner: begunAnew ? guests : owner, print, guest: now })
      }
      const isUnknown = store.get(notesKey) === unknown
      for (const [key, { v }] of Object.entries(here)) {
        if (keys.has(key)) continue
        const print = printOf(v)
        // the game of somebody who has signed out may have made way for a new one
        const moved = lengthIn(print) > telling && [...keys.values()].find(note => note.print === print)
        const note = { owner: moved ? moved.owner : '', print }
        // it may be the game of somebody who has signed out
        played.set(key, isUnknown || note.owner ? note : { ...note, guest: 'began anew' })
      }
      change(notes => {
        for (const [key, note] of played) notes.keys.set(key, note)
      })
    },

    changed(stored) {
      if (stored !== notesKey) return []
      const { keys } = read()
      const others = [...keys].filter(([key, { owner }]) => (known.get(key)?.owner ?? '') !== owner)
      known = keys
      return others.map(([key]) => key)
    },

    forget(identities) {
      const { accounts, keys } = read()
      const marks = new Set(identities.map(hashOf).flatMap(who => [who, accounts.get(who) ?? who]))
      for (const mark of marks) drawer.set(mark, new Map())
      const copies = drawer.of(guests)
      for (const [key, { v, t, joined }] of copies) {
        if (!joined || !marks.has(joined)) continue
        if (marks.has(keys.get(key)?.owner ?? '')) copies.delete(key)
        else copies.set(key, { v, t })
      }
      drawer.set(guests, copies)
      if (store.get(notesKey) === unknown) return
      change(({ accounts, keys }) => {
        for (const [who, mark] of accounts) if (marks.has(mark)) accounts.delete(who)
        for (const [key, { owner, print }] of keys) {
          if (marks.has(owner)) keys.set(key, { owner: guests, print, guest: 'began anew', found: true })
        }
      })
    },
  }
}

const isMark = (entry: [string, unknown]): entry is [string, string] => typeof entry[1] === 'string'

/**
 * Scripts from before the site's last update left a game that was begun without an account under the mark of the player
 * whose game it had replaced. What was begun where an account's game had vanished follows nothing, and is that player's.
 */
const asGuests = (note: Note): Note =>
  note.guest === 'began anew' && note.print ? { ...note, owner: guests } : note

const isNote = (entry: [string, unknown]): entry is [string, Note] =>
  isObject(entry[1]) && typeof entry[1]['owner'] === 'string' && typeof entry[1]['print'] === 'string'
