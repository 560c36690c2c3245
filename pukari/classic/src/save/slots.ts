/**
 * The three places where games are kept, and what this page knows of the one in use. Cloud saves, other tabs and the
 * new edition change them meanwhile: what they put there is never written over unasked.
 */
import { displace, type TextStorage } from '../../../src/logic/save/displace.ts'
import { keys, SLOTS } from '../../../src/logic/save/keys.ts'
import { blankSave, clean, type LegacySave } from './record.ts'

export interface Slots {
  readonly current: number
  /** The game with which others have played on in the slot. Until the player has chosen, both are kept. */
  readonly other: LegacySave | null
  /** What a slot holds; it is in use from then on, on later visits too. */
  open(slot: number): LegacySave
  /** Writes what is new, once there is a game. False when the storage refuses, or others have played on. */
  persist(save: LegacySave): boolean
  /** Takes the slot back from the others, whose game moves beside it. */
  insist(save: LegacySave): boolean
  /** The game of the slot in use makes way for a new one. */
  restart(): LegacySave
}

/** Who has no creature yet has nothing to lose, and must not take the place of a game that is only now arriving. */
export const hasBegun = ({ team, box }: LegacySave): boolean => team.length + box.length > 0

/** Opens the slot that was chosen last. A storage that can't be read at all throws. */
export function openSlots(storage: TextStorage): { slots: Slots; save: LegacySave } {
  let current: number = SLOTS.find(slot => slot === Number(storage.getItem(keys.selected))) ?? 1
  /** The slot's text as this page last read or wrote it. */
  let seen: string | null = null
  /**
   * The record as it was last read or written. Only what differs from it is written: a page that is merely
   * opened must not pass for the latest state of the game, which other devices would then take over.
   */
  let known = ''
  let other: LegacySave | null = null

  const slotText = () => storage.getItem(keys.legacy(current))
  /** Slot 1 also holds the game from before there were slots. */
  const stored = () => slotText() || (current === 1 ? storage.getItem(keys.legacyRoot) : null)

  function read(): LegacySave {
    seen = slotText()
    other = null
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

  function noteWritten(text: string): void {
    seen = known = text
    other = null
  }

  function fromOthers(): LegacySave | null {
    const text = slotText()
    const save = text === seen ? null : clean(parse(text))
    return save && hasBegun(save) ? save : null
  }

  function persist(save: LegacySave): boolean {
    const text = JSON.stringify(save)
    const theirs = fromOthers()
    if (theirs) {
      // without room for both there is nothing to choose
      other = hasBegun(save) && !write(keys.legacyBeside(current), text) ? null : theirs
      return false
    }
    if (text === known || !hasBegun(save)) return true
    if (!write(keys.legacy(current), text)) return false
    noteWritten(text)
    return true
  }

  const slots: Slots = {
    get current() {
      return current
    },
    get other() {
      return other
    },
    open(slot) {
      current = slot
      write(keys.selected, String(slot))
      return read()
    },
    persist,
    insist(save) {
      const text = JSON.stringify(save)
      other = null
      try {
        if (!displace(storage, keys.legacy(current), keys.legacyBeside(current), text)) return false
      } catch {
        return false
      }
      noteWritten(text)
      return true
    },
    restart() {
      const save = blankSave()
      const text = JSON.stringify(save)
      // an empty slot has nothing to make way, and stays empty
      if (!stored()) known = text
      else if (write(keys.legacy(current), text)) noteWritten(text)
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
