/** Presses what the ring lies around, and finds the way into what that opens. */
import { oskField, oskOpen } from '../keyboard.ts'
import type { Layer } from '../layer.ts'
import { tap } from '../pointer.ts'
import { clearRing, drawRing } from './draw.ts'
import { announceInput, focusedControl, placeRing } from './move.ts'
import { closedOrigin, rememberOrigin } from './origin.ts'
import { candidates, usable } from './targets.ts'
import { winBox } from './win.ts'
import { leadsBack, leadsOn, textOf, wordsOf } from './words.ts'

/** Milliseconds that a page gets to move its buttons, and to open a window. */
const MOVED_MS = 50
const OPENED_MS = 300

/** Only the beginning of a text says what a button is for. */
const TELLING = 30

/** Puts the ring on the main button of the window in the middle; false without one. */
export function firstInWin(layer: Layer): boolean {
  const win = layer.options.plain ? null : winBox()
  return win !== null && enterWindow(layer, win)
}

function enterWindow(layer: Layer, win: Element): boolean {
  const targets = [...candidates(win)]
  const main =
    // what the page itself begins on, such as "Abbrechen" where something would be lost
    targets.find(({ element }) => element.matches('[data-pad-first], [autofocus]')) ??
    targets.find(({ element }) => leadsOn(textOf(element))) ??
    targets.find(({ element }) => !leadsBack(wordsOf(element).slice(0, TELLING)) && !oskField(element))
  if (main) placeRing(layer, main.element)
  return main !== undefined
}

/** Presses what the ring lies around; false if nothing is there. */
export function activate(layer: Layer): boolean {
  const target = layer.ring && usable(layer.ring)
  if (!target) {
    clearRing(layer)
    return false
  }
  const { x, y } = target
  const element: Element = target.element
  if (oskField(element)) {
    element.focus({ preventScroll: true })
    oskOpen(layer, element)
    return true
  }
  if (element instanceof HTMLSelectElement && nextOption(element)) return true
  const windows = new Set(openWindows())
  tap(layer.pointer, x, y)
  openedBy(layer, element, windows)
  setTimeout(() => drawRing(layer), MOVED_MS)
  setTimeout(() => followPage(layer, windows, element), OPENED_MS)
  return true
}

/** Scripts can't open the list of a select, so A goes through it. */
function nextOption(select: HTMLSelectElement): boolean {
  const open = [...select.options].filter(option => !option.matches(':disabled, :disabled > option'))
  const next = open[(open.indexOf(select.options[select.selectedIndex]!) + 1) % open.length]
  if (!next) return false
  select.selectedIndex = next.index
  announceInput(select)
  return true
}

const openWindows = (): Element[] =>
  [
    ...document.querySelectorAll('dialog[open], [role="dialog"], [role="alertdialog"], [aria-modal="true"]'),
  ].filter(win => win.checkVisibility?.() ?? true)

/** The window that wasn't there before the press; from it the ring will go back to what was pressed. */
function openedBy(layer: Layer, pressed: Element, before: ReadonlySet<Element>): Element | undefined {
  const opened = openWindows().find(win => !before.has(win))
  if (opened) rememberOrigin(layer, pressed, opened)
  return opened
}

/** As on a console, something is selected at once in a window that has opened. */
function followPage(layer: Layer, before: ReadonlySet<Element>, pressed: Element): void {
  const opened = openedBy(layer, pressed, before)
  if (layer.owner || !layer.padMode) return
  if (opened && !opened.contains(layer.ring) && enterWindow(layer, opened)) return
  if (layer.ring && (usable(layer.ring) || closedOrigin(layer))) return
  clearRing(layer)
  // the page may ask for something in place of what was pressed
  const focused = focusedControl(layer)
  const win = focused ? null : winBox()
  if (focused) placeRing(layer, focused.element)
  else if (win && enterWindow(layer, win)) rememberOrigin(layer, pressed, win)
}
