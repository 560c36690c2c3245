/** The device's three save slots. */
import { displace } from './displace.ts'
import { keys, SLOTS } from './keys.ts'
import type { Save } from './record.ts'
import { type Damage, deserialize, serialize } from './text.ts'

export { keys, PREFIX, SLOTS } from './keys.ts'

export type SaveStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>

export type SlotLoad =
  | { save: Save; source: 'v2' | 'backup' | 'legacy'; warnings: string[] }
  | { save: null; source: 'none'; warnings: string[] }

export type SlotSummary =
  | { slot: number; empty: true }
  | {
      slot: number
      empty?: never
      source: 'v2' | 'backup' | 'legacy'
      name: string
      badges: number
      /** Species of the team. */
      team: string[]
      /** Number of species caught. */
      dex: number
      playTime: number
      updated: string | null
      region: number
      league: number
    }

export interface SlotStore {
  /** Nothing is written while loading. */
  load(slot: number): SlotLoad
  /** False when the storage refuses. */
  write(slot: number, save: Save): boolean
  /** A second copy, for milestones. */
  backup(slot: number, save: Save): boolean
  /**
   * This device's game, in whose slot others have played on, until the player has chosen between the two. While somebody
   * else is signed in, whose adventure lies there, it waits.
   */
  undecided(slot: number): Save | null
  /** False when the device has no room for both games. */
  keepUndecided(slot: number, save: Save): boolean
  /**
   * The player has chosen: this device's game takes the slot, or leaves it to the others'. Whichever doesn't go on
   * becomes the backup. False when the storage refuses; then both stay as they were.
   */
  decide(slot: number, save: Save, goesOn: boolean): boolean
  /** As it is stored, so that a game notices what others have put there. */
  text(slot: number): string | null
  /** Writes over what others have put into the slot, which becomes its backup; false when the storage refuses. */
  displace(slot: number, save: Save): boolean
  /**
   * The slot's game takes the place of another one, together with the question between two games that may be open
   * there. It needs no more room than before. False when the storage refuses.
   */
  move(slot: number, to: number): boolean
  /** A save of the first version stays. */
  remove(slot: number): void
  summary(slot: number): SlotSummary
  selected(): number
  select(slot: number): void
}

/** More characters than the cloud script notes while a game moves. */
const NOTES = 1000

/** Storage that fails counts as empty or full. */
export function createStore(storage: SaveStorage): SlotStore {
  function get(key: string): string | null {
    try {
      return storage.getItem(key)
    } catch {
      return null
    }
  }

  function set(key: string, text: string): boolean {
    try {
      storage.setItem(key, text)
      return true
    } catch {
      return false
    }
  }

  /** On a full device the slot's older milestone makes room, or stays when that doesn't help. */
  function setFirst(slot: number, key: string, text: string): boolean {
    if (set(key, text)) return true
    const milestone = get(keys.backup(slot))
    if (!milestone) return false
    set(keys.backup(slot), '')
    if (set(key, text)) return true
    set(keys.backup(slot), milestone)
    return false
  }

  function drop(key: string): void {
    try {
      storage.removeItem(key)
    } catch {
      // it can't be read either
    }
  }

  /**
   * Word for word, by which those who still play it know it again. The cloud script notes each change in the same
   * storage: on a full device these notes would take the room that the text has just left.
   */
  function rename(slot: number, key: (slot: number) => string, to: number): boolean {
    const text = get(key(slot))
    if (text === null) return true
    if (!setFirst(slot, key(to), text.slice(0, NOTES))) return false
    drop(key(slot))
    if (set(key(to), text)) return true
    drop(key(to))
    set(key(slot), text)
    return false
  }

  const undecided = (slot: number) => deserialize(get(keys.undecided(slot))).save
  const begun = (slot: number) => deserialize(get(keys.v2(slot))).save?.created ?? ''

  function isRival(slot: number): boolean {
    const rival = get(keys.rival(slot))
    return !rival || [rival, ''].includes(begun(slot))
  }

  const write = (slot: number, save: Save) => setFirst(slot, keys.v2(slot), serialize(save))
  const backup = (slot: number, save: Save) => set(keys.backup(slot), serialize(save))

  function load(slot: number): SlotLoad {
    const text = get(keys.v2(slot))
    const current = deserialize(text)
    if (current.save) return { save: current.save, source: 'v2', warnings: [] }

    const save = undecided(slot) ?? deserialize(get(keys.backup(slot))).save
    if (save) return { save, source: 'backup', warnings: text === null ? [] : [damaged(current.error)] }

    const old = deserialize(get(keys.legacy(slot)) ?? (slot === 1 ? get(keys.legacyRoot) : null))
    // the classic edition leaves a record without creatures where a game was begun anew
    if (old.save && old.save.team.length > 0) {
      return {
        save: old.save,
        source: 'legacy',
        warnings: ['Dein Spielstand aus Version 1 wurde übernommen.'],
      }
    }
    return { save: null, source: 'none', warnings: [] }
  }

  function summary(slot: number): SlotSummary {
    const { save, source } = load(slot)
    if (!save) return { slot, empty: true }
    return {
      slot,
      source,
      name: save.player.name,
      badges: save.badges,
      team: save.team.map(({ id }) => id),
      dex: Object.values(save.dex).filter(mark => mark === 2).length,
      playTime: save.playTime,
      updated: save.updated,
      region: Number(save.location.map.split(':')[1]) || 0,
      league: save.league,
    }
  }

  function takeOver(slot: number, save: Save): boolean {
    // what nobody can read must not take the place of a good backup
    if (!deserialize(get(keys.v2(slot))).save) return write(slot, save)
    try {
      return displace(storage, keys.v2(slot), keys.backup(slot), serialize(save))
    } catch {
      return false
    }
  }

  return {
    load,
    write,
    backup,
    undecided: slot => (isRival(slot) ? undecided(slot) : null),
    keepUndecided(slot, save) {
      set(keys.rival(slot), begun(slot))
      return setFirst(slot, keys.undecided(slot), serialize(save))
    },
    decide(slot, save, goesOn) {
      const waiting = get(keys.undecided(slot))
      // first, since a full device has no room for a third game
      drop(keys.undecided(slot))
      if (goesOn ? takeOver(slot, save) : backup(slot, save)) return true
      if (waiting !== null) set(keys.undecided(slot), waiting)
      return false
    },
    text: slot => get(keys.v2(slot)),
    displace(slot, save) {
      drop(keys.rival(slot))
      return takeOver(slot, save)
    },
    move(slot, to) {
      const { save, source } = load(slot)
      if (source === 'v2') return [keys.v2, keys.undecided, keys.rival].every(key => rename(slot, key, to))
      return save !== null && write(to, save)
    },
    remove(slot) {
      for (const key of [keys.v2, keys.backup, keys.undecided]) drop(key(slot))
    },
    summary,
    selected: () => SLOTS.find(slot => String(slot) === get(keys.selected)) ?? 1,
    select(slot) {
      set(keys.selected, String(slot))
    },
  }
}

function damaged(error: Damage): string {
  return `Der Spielstand war beschädigt (${error}). Die letzte Sicherung wurde geladen.`
}
