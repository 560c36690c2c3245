/**
 * Those who play here without an account. While somebody is signed in who has a game of their own, the guests' game
 * waits in the drawer. It comes back when nobody is signed in any more and somebody opens the page.
 */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import { type BeginWith, gone } from './begin-with.ts'
import type { Snapshot } from './device.ts'
import { guests } from './drawer.ts'
import { lengthOf, lengthOfAll, outweighs, telling } from './lengths.ts'
import { entryAt } from './merge.ts'
import type { Owners } from './owners.ts'

/**
 * Milliseconds without anybody looking at the page: whoever comes back then may be somebody else. Signing in takes a
 * player away from it, too, but not for so long.
 */
const longAbsence = 600_000

/** Characters. A game is longer after ten minutes. */
const longestSettings = 1100

export interface Guests {
  /** Notes what they have played. With `visit` somebody has just come, and finds the guests' game again. */
  look(visit: boolean): Promise<void>
}

export function createGuests(
  wholeState: () => Promise<Snapshot | null>,
  owners: Owners,
  beginWith: BeginWith,
): Guests {
  const { drawer } = owners

  async function comeBack(local: Snapshot): Promise<void> {
    const noteOf = owners.notes({})
    const copies = [...drawer.of(guests)]
    const inAccounts = copies.filter(([, { joined }]) => joined)
    // what goes on in an account waits, too, as soon as a third player's game has taken its place
    const lies = (key: string, joined: string) => [guests, joined].includes(noteOf(key)?.owner ?? 'nobody')
    const waiting = new Map(copies.filter(([key, { joined }]) => !joined || !lies(key, joined)))
    // whoever had signed in was gone before these gave way, and they have gone on since
    const stayed = [...waiting.keys()].filter(key => noteOf(key)?.copied)
    for (const key of stayed) waiting.delete(key)
    if (stayed.length) drawer.set(guests, new Map([...inAccounts, ...waiting]))
    /** How much there is in another one that they have begun meanwhile, on a page that was still open. */
    let begun = 0
    /** Whose game gives way. */
    const leaving = new Set<string>()
    for (const key of waiting.keys()) {
      const save = entryAt(local.entries, key)
      if (!save) continue
      const note = noteOf(key)
      if (note?.owner === guests) begun += lengthOf(save)
      // it stays where it would be lost: nobody knows whose it is, or the device has no room for both
      else if (!note || !drawer.keep(note, key, save)) return
      else leaving.add(note.owner)
    }
    if (!outweighs(lengthOfAll(waiting), begun)) return
    // who has muted a new phone, signed in and out again still finds the game there
    if (onlySettings(waiting, local.entries)) leaving.clear()
    // their other slots, too, and which one they have chosen
    const others = Object.entries(local.entries).filter(([key, save]) => {
      const note = noteOf(key)
      return note && leaving.has(note.owner) && !drawer.of(guests).has(key) && drawer.keep(note, key, save)
    })
    const left = others.map(([key]) => key)
    await beginWith({ ...Object.fromEntries(waiting), ...gone(left) }, local, () => {
      owners.agreeWithGuests(waiting, left)
      drawer.set(guests, new Map(inAccounts))
    })
  }

  return {
    async look(visit) {
      const local = await wholeState()
      if (!local) return
      owners.watchGuests(local.entries)
      // without room for it, the game of whoever was signed in stays
      if (visit) await comeBack(local).catch(() => {})
    },
  }
}

/** Neither what waits nor what lies in its place is a game, since a longer one lies beside them. */
function onlySettings(waiting: ReadonlyMap<string, SaveEntry>, here: AccountDocument): boolean {
  const places = [...waiting].flatMap(([key, save]) => [lengthOf(save), lengthOf(entryAt(here, key))])
  const longest = Math.max(...Object.values(here).map(lengthOf))
  return longest > telling && Math.max(...places) < Math.min(longest, longestSettings)
}

/** Answers each time whether somebody has just opened the page, or come back to it after a long time. */
export function createVisits(): () => boolean {
  /** Null while somebody looks at the page. */
  let unseenSince: number | null = Number.NEGATIVE_INFINITY
  return () => {
    const now = Date.now()
    if (document.visibilityState === 'hidden') {
      unseenSince ??= now
      return false
    }
    const since = unseenSince ?? now
    unseenSince = null
    return now - since > longAbsence
  }
}
