/** The keyboard on the screen, for typing by controller. */
import { handOver } from './hold.ts'
import { caretAt, type Draft, erase, insert, moveCaret } from './keyboard/draft.ts'
import {
  busyForm,
  fieldText,
  isSingleLine,
  oskField,
  oskSet,
  readDraft,
  setCaret,
  typeOf,
} from './keyboard/field.ts'
import { type Key, keyAt, oskMove, type Place } from './keyboard/keys.ts'
import { hidePanel, isOnPanel, oskDraw, showPanel } from './keyboard/panel.ts'
import { send } from './keys.ts'
import type { Layer } from './layer.ts'
import { hideLegend } from './legend.ts'
import type { Keyboard } from './owner.ts'
import { held, pressed, stepOf } from './pads.ts'
import { clearRing } from './ring/draw.ts'
import { isVisible, usable } from './ring/targets.ts'
import { directionOf } from './snapshot.ts'

export { oskField } from './keyboard/field.ts'

/** What appears or takes the focus later than this after a press was not asked for by the player. */
const ANSWER_MS = 3000

/** Whoever walks through a form with the cross doesn't want to type into every field. */
const WALKING_MS = 400

const FIRST_STEP_MS = 260
const STEP_MS = 90
const FIRST_ERASE_MS = 450
const ERASE_MS = 60

/** On the "s", in the middle of the letters that are needed most. */
const START: Place = { row: 2, at: 1 }

/** Lists to choose from belong to a form, which is no single question. */
const FIELDS = 'input, textarea, [contenteditable], select'

/** The fields that the page had when it was last looked at; one that is scrolled into view is no new one. */
let seen: ReadonlySet<Element> | null = null

/** Keys that write, on real keyboards and on those of phones. */
const WRITES = /^(.|Backspace|Delete|Enter|Dead|Process|Unidentified)$/u

const isAnswer = ({ lastPress }: Layer): boolean => performance.now() - lastPress < ANSWER_MS

/**
 * Opens the keyboard when a field gets the focus, closes it when a real pointer presses outside or somebody types.
 * Called once.
 */
export function oskInstall(layer: Layer): void {
  document.addEventListener('focusin', ({ target }) => {
    const { padMode, enabled, running, remap, keyboard, lastDirection, now } = layer
    if (!padMode || !enabled || !running || remap || !oskField(target as Element)) return
    if (!isAnswer(layer)) return
    if (performance.now() - lastDirection < WALKING_MS || directionOf(now) !== null) return
    // a page may lead from one field to the next while the player types
    if (keyboard || !busyForm(target as HTMLElement)) oskOpen(layer, target as HTMLElement)
  })
  const closeOutside = (event: Event) => event.isTrusted && !isOnPanel(event) && oskClose(layer)
  addEventListener('pointerdown', closeOutside, { capture: true })
  const closeForTyping = ({ isTrusted, key }: KeyboardEvent) =>
    isTrusted && WRITES.test(key) && oskClose(layer)
  addEventListener('keydown', closeForTyping, { capture: true })
}

export function oskOpen(layer: Layer, field: HTMLElement): void {
  if (layer.keyboard?.field === field) return
  const text = fieldText(field)
  const keyboard: Keyboard = {
    field,
    ringed: layer.ring !== null,
    place: START,
    mode: /^(number|tel)$/.test(typeOf(field)) ? 'sym' : 'abc',
    shift: false,
    eraseAt: 0,
    draft: caretAt(text),
    value: text,
  }
  layer.keyboard = keyboard
  handOver(layer)
  clearRing(layer)
  hideLegend()
  if (document.activeElement !== field) field.focus({ preventScroll: true })
  setCaret(field, keyboard, caretAt(text))
  showPanel(field, place => {
    if (!layer.keyboard) return
    layer.keyboard.place = place
    oskPress(layer, layer.keyboard)
    draw(layer)
  })
  draw(layer)
}

export function oskClose(layer: Layer): void {
  if (!layer.keyboard) return
  layer.keyboard = null
  seen = null
  hidePanel()
  handOver(layer)
}

function leave(layer: Layer, { field, ringed }: Keyboard): void {
  oskClose(layer)
  if (ringed) layer.ring = field
}

/** Every frame while it is open. */
export function oskTick(layer: Layer): void {
  const { keyboard } = layer
  if (!keyboard) return
  const { field, mode, place } = keyboard
  if (!oskField(field) || field.getClientRects().length === 0) {
    oskClose(layer)
    return
  }
  const step = stepOf(layer, FIRST_STEP_MS, STEP_MS)
  if (step !== null) keyboard.place = oskMove(mode, place, step)
  if (act(layer, keyboard) || step !== null) draw(layer)
}

/** At most one thing a frame. Says whether it did anything. */
function act(layer: Layer, keyboard: Keyboard): boolean {
  const { time } = layer
  if (pressed(layer, 'a')) oskPress(layer, keyboard)
  else if (pressed(layer, 'b')) {
    if (!draftOf(keyboard).text) {
      leave(layer, keyboard)
      keyboard.field.blur()
      return false
    }
    eraseOne(keyboard)
    keyboard.eraseAt = time + FIRST_ERASE_MS
  } else if (held(layer, 'b') && keyboard.eraseAt && time >= keyboard.eraseAt) {
    eraseOne(keyboard)
    keyboard.eraseAt = time + ERASE_MS
  } else if (pressed(layer, 'x')) type(keyboard, ' ')
  else if (pressed(layer, 'y')) switchShift(keyboard)
  else if (pressed(layer, 'lb')) stepCaret(keyboard, -1)
  else if (pressed(layer, 'rb')) stepCaret(keyboard, 1)
  else if (pressed(layer, 'select')) switchMode(keyboard)
  else if (pressed(layer, 'start')) oskDone(layer, keyboard)
  else return false
  return true
}

const PRESSES: Readonly<Record<Key['kind'], (layer: Layer, keyboard: Keyboard, label: string) => void>> = {
  ch(_layer, keyboard, label) {
    type(keyboard, keyboard.shift ? label.toUpperCase() : label)
    keyboard.shift = false
  },
  space: (_layer, keyboard) => type(keyboard, ' '),
  bs: (_layer, keyboard) => eraseOne(keyboard),
  left: (_layer, keyboard) => stepCaret(keyboard, -1),
  right: (_layer, keyboard) => stepCaret(keyboard, 1),
  shift: (_layer, keyboard) => switchShift(keyboard),
  mode: (_layer, keyboard) => switchMode(keyboard),
  ok: (layer, keyboard) => oskDone(layer, keyboard),
}

function oskPress(layer: Layer, keyboard: Keyboard): void {
  const { kind, label } = keyAt(keyboard.mode, keyboard.place)
  PRESSES[kind](layer, keyboard, label)
}

function switchShift(keyboard: Keyboard): void {
  keyboard.shift = !keyboard.shift
}

function switchMode(keyboard: Keyboard): void {
  keyboard.mode = keyboard.mode === 'abc' ? 'sym' : 'abc'
}

const draftOf = (keyboard: Keyboard): Draft => readDraft(keyboard.field, keyboard)

function type(keyboard: Keyboard, text: string): void {
  const { field } = keyboard
  if (field.isContentEditable) {
    document.execCommand('insertText', false, text)
    return
  }
  if (typeOf(field) === 'number' && !/^[\d.,-]$/.test(text)) return
  const { maxLength } = field as HTMLInputElement
  const next = insert(draftOf(keyboard), text, maxLength)
  if (next) oskSet(field, keyboard, next, 'insertText', text)
}

function eraseOne(keyboard: Keyboard): void {
  const { field } = keyboard
  if (field.isContentEditable) {
    document.execCommand('delete')
    return
  }
  const next = erase(draftOf(keyboard))
  if (next) oskSet(field, keyboard, next, 'deleteContentBackward', null)
}

function stepCaret(keyboard: Keyboard, by: -1 | 1): void {
  const { field } = keyboard
  if (field.isContentEditable) getSelection()?.modify('move', by < 0 ? 'backward' : 'forward', 'character')
  else setCaret(field, keyboard, moveCaret(draftOf(keyboard), by))
}

/** Like Enter on a real keyboard, except that a text of several lines isn't sent by it. */
function oskDone(layer: Layer, keyboard: Keyboard): void {
  const { field } = keyboard
  leave(layer, keyboard)
  const handled = send(layer, 'Enter', true)
  send(layer, 'Enter', false)
  field.dispatchEvent(new Event('change', { bubbles: true }))
  const sends = !handled && isSingleLine(field) && field.isConnected && field.form !== null
  if (sends) submit(field.form!)
  // the browser is pointing out what is wrong with it
  if (sends && field.matches(':invalid')) return
  if (document.activeElement === field) field.blur()
}

/** As browsers do: by the form's own button, and not at all while that is disabled. */
function submit(form: HTMLFormElement): void {
  const button = [...form.elements].find(control =>
    control.matches('button:not([type="button"], [type="reset"]), input:is([type="submit"], [type="image"])'),
  )
  if (button) (button as HTMLElement).click()
  else form.requestSubmit()
}

/** Opens the keyboard on a single field that has newly appeared over the page; true if it did. */
export function oskScan(layer: Layer): boolean {
  const fields = [...document.querySelectorAll(FIELDS)].filter(
    field => (oskField(field) || field.matches('select')) && isVisible(field),
  )
  const added = seen ? fields.filter(field => !seen!.has(field)) : []
  seen = new Set(fields)
  const [field] = added
  if (added.length !== 1 || !oskField(field!) || layer.remap || oskField(document.activeElement)) return false
  if (!isAnswer(layer) || !isInFront(field)) return false
  if (!usable(field) || busyForm(field) || isInMenu(layer, field)) return false
  oskOpen(layer, field)
  return true
}

/** A field among the rest of a page is there for whoever wants to write, and no question. */
function isInFront(field: Element): boolean {
  for (let at: Element | null = field; at && at !== document.body; at = at.parentElement) {
    if (/absolute|fixed/.test(getComputedStyle(at).position)) return true
  }
  return false
}

/** In the game's own menu screens only A on a field opens the keyboard. */
function isInMenu({ options }: Layer, field: Element): boolean {
  try {
    return options.menu !== '' && field.closest(options.menu) !== null
  } catch {
    // the selectors come from the page's tag
    return false
  }
}

function draw({ keyboard }: Layer): void {
  if (!keyboard) return
  const { field, mode, shift, place } = keyboard
  oskDraw({
    draft: draftOf(keyboard),
    secret: typeOf(field) === 'password',
    placeholder: (field as HTMLInputElement).placeholder ?? '',
    mode,
    shift,
    place,
  })
}
