/** What this game knows of its slot. */

export interface Ledger {
  /** The slot's text as this game last read or wrote it. */
  stored: string | null
  /** Whether the player did anything since the last save: a device left lying must not win by its clock. */
  touched: boolean
  /** The slot holds somebody else's progress, and the player has yet to choose. */
  other: boolean
  /** The device refused the last save, and the player knows. */
  refused: boolean
}

export const newLedger = (): Ledger => ({ stored: null, touched: false, other: false, refused: false })
