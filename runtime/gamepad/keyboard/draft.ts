/** A text that is being typed, and what the keys do to it. */

export interface Draft {
  readonly text: string
  /** Of the selection; both are equal where only the caret stands. */
  readonly start: number
  readonly end: number
}

export const caretAt = (text: string, at = text.length): Draft => ({ text, start: at, end: at })

/** Null if the text would get too long. */
export function insert({ text, start, end }: Draft, typed: string, maxLength = -1): Draft | null {
  const next = text.slice(0, start) + typed + text.slice(end)
  return maxLength > 0 && next.length > maxLength ? null : caretAt(next, start + typed.length)
}

/** Removes the selection, or else the sign before the caret. Null if there is none. */
export function erase({ text, start, end }: Draft): Draft | null {
  const from = start === end ? start - signBefore(text, start) : start
  return from === end ? null : caretAt(text.slice(0, from) + text.slice(end), from)
}

export function moveCaret({ text, start, end }: Draft, by: -1 | 1): Draft {
  if (by < 0) return caretAt(text, start - signBefore(text, start))
  const [sign = ''] = text.slice(end)
  return caretAt(text, end + sign.length)
}

/** Emojis take two places. */
const signBefore = (text: string, at: number): number => [...text.slice(0, at)].at(-1)?.length ?? 0

/** What a number field can hold of it: nothing while it is no number yet, such as a lone minus sign. */
export function numberOf(text: string): string {
  const number = text.replace(',', '.')
  return /^-?(\d+\.?|\d*\.\d+)$/.test(number) ? number.replace(/\.$/, '') : ''
}
