/** Steers a window in the game's place; the game sees no controller meanwhile. */
import { handOver } from '../hold.ts'
import { send } from '../keys.ts'
import type { Layer } from '../layer.ts'
import { UP } from '../names.ts'
import type { Takeover } from '../owner.ts'
import { pressed, stepOf } from '../pads.ts'
import { backToOrigin, rememberOrigin } from '../ring/origin.ts'
import { leadsBack, textOf, wordsOf } from '../ring/words.ts'
import {
  activate,
  candidates,
  clearRing,
  drawRing,
  navigate,
  pick,
  placeRing,
  side,
  usable,
} from '../ring.ts'
import { stickScroll } from '../scroll.ts'
import { menuAt, overlayAt } from './find.ts'
import { candSet, isForsaken } from './reaction.ts'

const FIRST_STEP_MS = 320
const STEP_MS = 150

/** Only the beginning of a text says what a button is for; longer ones are no names of buttons. */
const TELLING = 30
const LONGEST_TEXT = 40

/** Looks for windows; the loop calls it every 250 ms. */
export function dlgCheck(layer: Layer): void {
  const { takeover, options } = layer
  if (takeover?.manual) return
  const menu = menuAt(layer)
  const win = options.dlg === false ? null : overlayAt()
  // a question in front of the menu comes first
  const isMenu = menu !== null && (!win || menu.contains(win) || win.contains(menu))
  const found = isMenu ? menu : win
  if (takeover && found === takeover.element) {
    if (!layer.ring) choose(layer, takeover)
  } else if (takeover && !found) endTakeover(layer)
  else if (found && (takeover || isMenu)) dlgTake(layer, found, isMenu)
  else candSet(layer, found)
}

/** Tests whether the game reacts in the candidate. Every frame, in info mode. */
export function candTick(layer: Layer): void {
  if (isForsaken(layer)) dlgTake(layer, layer.candidate!.element, false)
}

function dlgTake(layer: Layer, element: Element, menu: boolean): void {
  const chosen = layer.ring ?? layer.takeover?.chosen ?? null
  const isBack = backToOrigin(layer) !== null
  if (!isBack) rememberOrigin(layer, layer.ring, element)
  const takeover = { element, menu, manual: false, chosen }
  Object.assign(layer, { takeover, scope: element })
  handOver(layer)
  const stays = (menu || isBack) && layer.ring && element.contains(layer.ring) && usable(layer.ring)
  if (stays) drawRing(layer)
  else choose(layer, takeover)
}

function choose(layer: Layer, takeover: Takeover): void {
  clearRing(layer)
  const first = mainControl(takeover) ?? pick(layer, UP)?.element
  if (first) placeRing(layer, first)
}

function mainControl({ element, menu, chosen }: Takeover): Element | undefined {
  const again = menu && chosen && !chosen.isConnected ? likeness(element, chosen) : undefined
  const main = again ?? [...element.querySelectorAll('[data-pad-first], [autofocus], .primary')].find(usable)
  if (main || !menu) return main
  const entries = candidates(element)
  for (const { element: entry } of entries) {
    if (!leadsBack(textOf(entry).slice(0, TELLING)) && !side(entry)) return entry
  }
  return undefined
}

/** The same button after the menu was drawn anew. */
const likeness = (menu: Element, lost: Element): Element | undefined =>
  [...menu.querySelectorAll(lost.tagName)].find(other => textOf(other) === textOf(lost) && usable(other))

export function endTakeover(layer: Layer): void {
  Object.assign(layer, { takeover: null, scope: null, nextCheck: 0 })
  clearRing(layer)
  candSet(layer, null)
  handOver(layer)
}

/** Moves the ring with the cross and the left stick, and scrolls with the right one. */
export function steerRing(layer: Layer): void {
  stickScroll(layer)
  const step = stepOf(layer, FIRST_STEP_MS, STEP_MS)
  if (step !== null) navigate(layer, step)
  drawRing(layer)
}

/** Every frame while a window is taken over. */
export function steerWindow(layer: Layer, takeover: Takeover): void {
  if (takeover.element.getClientRects().length === 0) {
    dlgCheck(layer)
    return
  }
  steerRing(layer)
  takeover.chosen = layer.ring ?? takeover.chosen
  if (pressed(layer, 'a') || pressed(layer, 'start')) {
    layer.nextCheck = 0
    const first = activate(layer) ? null : pick(layer, UP)
    if (first) placeRing(layer, first.element)
  } else if (pressed(layer, 'b')) {
    layer.nextCheck = 0
    goBack(layer, takeover)
  }
}

function goBack(layer: Layer, { element }: Takeover): void {
  for (const { element: button } of candidates(element)) {
    const words = wordsOf(button)
    if (words.length >= LONGEST_TEXT || !leadsBack(words)) continue
    placeRing(layer, button)
    activate(layer)
    return
  }
  // cards, wheels and pause screens close by it
  send(layer, 'Escape', true)
  send(layer, 'Escape', false)
}
