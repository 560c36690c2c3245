/** The window in which players move an action of the game to another button. */

export interface RemapWindow {
  /** Selected row. */
  row: number
  /** The logical button that waits for a new physical one. */
  waiting: number | null
}
