/** Which of a controller's own buttons and axes make up the standard layout. */

export type ButtonSource = { b: number } | { a: number; s: number } | { h: number; d: number }

export type AxisSource = { a: number; inv?: boolean } | { n: ButtonSource; p: ButtonSource }

/** What is missing is read from the button or axis of the same index. */
export interface PadMap {
  b?: (ButtonSource | null)[]
  a?: (AxisSource | null)[]
}
