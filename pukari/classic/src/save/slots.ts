/** The three places where games are kept, and what this page knows of the one in use. */
import { keys, SLOTS } from '../../../src/logic/save/keys.ts'
import { blankSave, clean, type LegacySave } from './record.ts'

export type SlotStorage = Pick<Storage, 'getItem' | 'setItem'>

export interface Slots {
  readonly current: number
  /** What a slot holds; it is in use from then on, on later visits too. */
  open(slot: number): LegacySave
  /** Writes what is new. False when the storage refuses. */
  persist(save: LegacySave): boolean
  /** The game of the slot in use makes way for a new one. */
  restart(): LegacySave
}

/** Opens the slot that was chosen last. A storage that can't be read at all throws. */
export function openSlots(storage: SlotStorage): { slots: Slots; save: LegacySave } {
  let current: number = SLOTS.find(slot => slot === Number(storage.getItem(keys.selected))) ?? 1
  /**
   * The record as it was last read or written. Only what differs from it is written: a page that is merely
   * opened must not pass for the latest state of the game, which other devices would then take over.
   */
  let known = ''

  function stored(): string | null {
    return storage.getItem(keys.legacy(current)) || (current === 1 ? storage.getItem(keys.legacyRoot) : null)
  }

  function read(): LegacySave {
    const save = clean(parse(stored())) ?? blankSave()
    known = JSON.stringify(save)
    return save
  }

  function write(key: string, text: string): boolean {
    try {
      storage.setItem(key, text)
      return true
    } catch {
      return false
    }
  }

  function persist(save: LegacySave): boolean {
    const text = JSON.stringify(save)
    if (text === known) return true
    if (!write(keys.legacy(current), text)) return false
    known = text
    return true
  }

  const slots: Slots = {
    get current() {
      return current
    },
    open(slot) {
      current = slot
      write(keys.selected, String(slot))
      return read()
    },
    persist,
    restart() {
      const save = blankSave()
      // an empty slot has nothing to make way, and stays empty
      known = stored() ? '' : JSON.stringify(save)
      persist(save)
      return save
    },
  }
  return { slots, save: read() }
}

function parse(text: string | null): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return null
  }
}
