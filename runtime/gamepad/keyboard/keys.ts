/** The keys of the keyboard on the screen, and the way from one to the next. */
import { type Direction, LEFT, RIGHT, UP } from '../names.ts'

export type Mode = 'abc' | 'sym'

type Kind = 'ch' | 'shift' | 'bs' | 'mode' | 'space' | 'left' | 'right' | 'ok'

export interface Key {
  readonly kind: Kind
  readonly label: string
  /** On a grid of eleven columns. */
  readonly column: number
  readonly width: number
}

export interface Place {
  readonly row: number
  readonly at: number
}

/** Each sign stands for the key that types it; ⇧ and ⌫ stand for themselves. */
const OSK_ROWS: Readonly<Record<Mode, readonly string[]>> = {
  abc: ['1234567890ß', 'qwertzuiopü', 'asdfghjklöä', '⇧yxcvbnm-.⌫'],
  sym: ['1234567890ß', `!?@#&()":;'`, '+-*/=%€$_,.', '⇧<>[]{}~^|⌫'],
}

const KINDS: Readonly<Record<string, Kind>> = { '⇧': 'shift', '⌫': 'bs' }

const keyRow = (signs: string): Key[] =>
  [...signs].map((label, column) => ({ kind: KINDS[label] ?? 'ch', label, column, width: 1 }))

const lastRow = (mode: Mode): Key[] => [
  { kind: 'mode', label: mode === 'abc' ? '&123' : 'abc', column: 0, width: 2 },
  { kind: 'space', label: 'Leerzeichen', column: 2, width: 5 },
  { kind: 'left', label: '◀', column: 7, width: 1 },
  { kind: 'right', label: '▶', column: 8, width: 1 },
  { kind: 'ok', label: '✓ Fertig', column: 9, width: 2 },
]

const rowsOf = (mode: Mode) => [...OSK_ROWS[mode].map(keyRow), lastRow(mode)]

const ROWS: Readonly<Record<Mode, readonly (readonly Key[])[]>> = { abc: rowsOf('abc'), sym: rowsOf('sym') }

export const oskKeys = (mode: Mode): readonly (readonly Key[])[] => ROWS[mode]

export const keyAt = (mode: Mode, { row, at }: Place): Key => oskKeys(mode)[row]![at]!

const middleOf = ({ column, width }: Key) => column + width / 2

/** All rows and the keyboard as a whole are rings. */
export function oskMove(mode: Mode, place: Place, direction: Direction): Place {
  const rows = oskKeys(mode)
  const { length } = rows[place.row]!
  if (direction === LEFT) return { ...place, at: (place.at + length - 1) % length }
  if (direction === RIGHT) return { ...place, at: (place.at + 1) % length }
  const row = (place.row + (direction === UP ? rows.length - 1 : 1)) % rows.length
  const from = middleOf(keyAt(mode, place))
  const distances = rows[row]!.map(key => Math.abs(middleOf(key) - from))
  return { row, at: distances.indexOf(Math.min(...distances)) }
}
