/** The text field on the page that the keyboard types into. */
import { SEL, usable } from '../ring/targets.ts'
import { caretAt, type Draft, numberOf } from './draft.ts'

type TextField = HTMLInputElement | HTMLTextAreaElement

const TYPES = ['text', 'search', 'email', 'url', 'tel', 'password', 'number']

/** Whether the element takes text. Pages mark fields for which they have a keyboard of their own. */
export function oskField(element: Element | null): element is HTMLElement {
  if (!(element instanceof HTMLElement) || element.closest('[data-pad-skip]')) return false
  if (!isTextField(element)) return element.isContentEditable
  return !element.matches(':disabled') && !element.readOnly
}

const isTextField = (element: Element): element is TextField =>
  element instanceof HTMLTextAreaElement ||
  (element instanceof HTMLInputElement && TYPES.includes(element.type))

export const isSingleLine = (field: Element): field is HTMLInputElement => field instanceof HTMLInputElement

export const typeOf = (field: Element): string => (isSingleLine(field) ? field.type : '')

export const fieldText = (field: HTMLElement): string =>
  isTextField(field) ? field.value : (field.textContent ?? '')

/**
 * Number and email fields tell nobody where their caret stands, and a number field drops what is no number yet. The
 * keyboard therefore remembers what was typed, and what the field made of it.
 */
export interface Memory {
  draft: Draft
  value: string
}

export function readDraft(field: HTMLElement, { draft, value }: Memory): Draft {
  const text = fieldText(field)
  if (!isTextField(field)) return caretAt(text)
  const { selectionStart: start, selectionEnd: end } = field
  if (start !== null && end !== null) return { text, start, end }
  // the page may have changed it
  return text === value ? draft : caretAt(text)
}

export function setCaret(field: HTMLElement, memory: Memory, draft: Draft): void {
  Object.assign(memory, { draft, value: fieldText(field) })
  if (isTextField(field) && field.selectionStart !== null) field.setSelectionRange(draft.start, draft.end)
}

/** Writes like a player who types, also for pages that watch the field's value. */
export function oskSet(
  field: HTMLElement,
  memory: Memory,
  draft: Draft,
  inputType: string,
  data: string | null,
): void {
  if (!isTextField(field)) return
  const kind = field instanceof HTMLTextAreaElement ? HTMLTextAreaElement : HTMLInputElement
  const text = typeOf(field) === 'number' ? numberOf(draft.text) : draft.text
  Object.getOwnPropertyDescriptor(kind.prototype, 'value')?.set?.call(field, text)
  setCaret(field, memory, draft)
  field.dispatchEvent(new InputEvent('input', { bubbles: true, inputType, data }))
}

const GROUP = 'dialog, form, [role="dialog"], section, aside, .panel, .modal'

/** Levels above a field that lies in no group. */
const LEVELS = 3

/** A form with more than these other things to press is no simple question. */
const FEW = 5

/** Whether the keyboard would get in the way if it opened unasked. */
export function busyForm(field: HTMLElement): boolean {
  if (fieldText(field)) return true
  let others = 0
  for (const control of groupOf(field).querySelectorAll(SEL)) {
    if (control !== field && usable(control)) others++
    if (others > FEW) return true
  }
  return false
}

function groupOf(field: Element): Element {
  const group = field.closest(GROUP)
  if (group) return group
  let above = field
  for (let level = 0; level < LEVELS; level++) above = above.parentElement ?? above
  return above
}
