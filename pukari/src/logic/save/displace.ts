/** How one game takes the place of another. */

export type TextStorage = Pick<Storage, 'getItem' | 'setItem'>

/**
 * Puts a text where another is, which moves beside it. Both happen or none: on a full device there is room for the
 * two as soon as what was beside has gone. False when the storage refuses.
 */
export function displace(storage: TextStorage, slot: string, beside: string, text: string): boolean {
  const replaced = storage.getItem(slot)
  const older = storage.getItem(beside)
  try {
    if (replaced !== null && older !== null) storage.setItem(beside, '')
    storage.setItem(slot, text)
    if (replaced !== null) storage.setItem(beside, replaced)
    return true
  } catch {
    // what has been there has room again
    if (replaced !== null) storage.setItem(slot, replaced)
    if (older !== null) storage.setItem(beside, older)
    return false
  }
}
