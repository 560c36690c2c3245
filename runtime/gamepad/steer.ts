/** Turns the controller into what a page understands that knows nothing of controllers. */
import { own } from '../../pukari/src/core/lookup.ts'
import { cursorOn, hideCursor, moveCursor, pressAtCursor, releaseAtCursor } from './cursor.ts'
import { send } from './keys.ts'
import type { Layer } from './layer.ts'
import { BTN, type Button, CROSS, DIRECTIONS, type Direction, NAMES } from './names.ts'
import { DIRS } from './options.ts'
import { pressed } from './pads.ts'
import { activate, backWin, clearRing, drawRing, firstInWin, navigate } from './ring.ts'
import { pressEl } from './screen-buttons.ts'
import { pageScrolls, scrollBox, stickScroll } from './scroll.ts'
import { waysOf } from './snapshot.ts'

/** A page that handled an arrow key has a selection of its own: no second one appears for so long. */
const OWN_SELECTION_MS = 4000

const FIRST_REPEAT_MS = 400
const REPEAT_MS = 140

/** Of the right stick. */
const DEAD_ZONE = 0.18
/** CSS pixels per second at full deflection. */
const CURSOR_SPEED = 1100

export function steer(layer: Layer): void {
  for (const direction of DIRECTIONS) steerCross(layer, direction)
  steerLeftStick(layer)
  steerRightStick(layer)
  for (const button of BTN) {
    // a press may have opened a window that now owns the controller
    if (layer.owner) return
    if (pressed(layer, button)) press(layer, button)
    else if (layer.before.buttons[NAMES[button]] && !layer.now.buttons[NAMES[button]]) letUp(layer, button)
  }
  if (layer.ring) drawRing(layer)
}

function hasOwnSelection({ time, steering }: Layer): boolean {
  return time - steering.arrowHandled <= OWN_SELECTION_MS
}

function steerCross(layer: Layer, direction: Direction): void {
  const { now, before, time, steering, options, dpad } = layer
  const at = CROSS + direction
  const { repeats } = steering
  if (now.buttons[at] && !before.buttons[at]) {
    // what the stick holds down already says nothing about this press
    if (pressKeys(layer, at, dpad[direction]) === 'handled') {
      steering.arrowHandled = time
      clearRing(layer)
    } else if (options.nav && (layer.ring || !hasOwnSelection(layer))) {
      navigate(layer, direction)
      repeats[direction] = time + FIRST_REPEAT_MS
    }
  } else if (!now.buttons[at]) {
    if (before.buttons[at]) releaseKeys(layer, at)
    repeats[direction] = Number.POSITIVE_INFINITY
  } else if (layer.ring && time >= repeats[direction]) {
    navigate(layer, direction)
    repeats[direction] = time + REPEAT_MS
  }
}

function steerLeftStick(layer: Layer): void {
  const { now, before, options, steering, time } = layer
  for (const direction of DIRECTIONS) {
    if (now.stick[direction] === before.stick[direction]) continue
    const handled = send(layer, own(DIRS, options.ls)?.[direction] ?? '', now.stick[direction])
    if (!now.stick[direction]) continue
    if (handled && options.ls === 'arrows') steering.arrowHandled = time
    clearRing(layer)
  }
}

function steerRightStick(layer: Layer): void {
  const { now, before, options, cursor, step } = layer
  const keys = own(DIRS, options.rs)
  if (keys) {
    const [on, was] = [waysOf(now.right), waysOf(before.right)]
    for (const way of DIRECTIONS) if (on[way] !== was[way]) send(layer, keys[way], on[way])
    return
  }
  if (options.rs === 'scroll') {
    stickScroll(layer)
    return
  }
  if (options.rs !== 'cursor' && options.rs !== 'stay') return
  const { x, y } = now.right
  const push = Math.hypot(x, y)
  if (push <= DEAD_ZONE) {
    if (cursor.until > 0 && !cursorOn(layer)) hideCursor(layer)
  } else if (options.rs === 'cursor' && !cursorOn(layer) && hasMoreToShow(layer)) {
    stickScroll(layer)
  } else {
    const way = (CURSOR_SPEED * Math.min(1, (push - DEAD_ZONE) / (1 - DEAD_ZONE)) ** 2 * step) / push
    clearRing(layer)
    moveCursor(layer, x * way, y * way)
  }
}

function hasMoreToShow({ ring }: Layer): boolean {
  const page = document.scrollingElement ?? document.documentElement
  return pageScrolls() || (ring !== null && scrollBox(ring) !== page)
}

function press(layer: Layer, button: Button): void {
  const { map, binds, options, ring } = layer
  const at = NAMES[button]
  if (button === 'a' && (pressAtCursor(layer) || (ring && activate(layer)))) return
  const selector = own(binds, button)
  if (!map[button] && selector) {
    pressEl(layer, at, selector, true)
    return
  }
  if (pressKeys(layer, at, map[button]) !== 'ignored') return
  if (button === 'b') backWin(layer)
  if (button === 'a' && options.nav && !layer.ring && !hasOwnSelection(layer)) firstInWin(layer)
}

function letUp(layer: Layer, button: Button): void {
  if (button === 'a') releaseAtCursor(layer)
  pressEl(layer, NAMES[button], '', false)
  releaseKeys(layer, NAMES[button])
}

/** Of two keys the second goes down only if the page did nothing with the first. */
function pressKeys(layer: Layer, at: number, keys: string): 'handled' | 'held' | 'ignored' {
  const down: string[] = []
  layer.steering.keys.set(at, down)
  for (const code of keys.split('/')) {
    // by another button or the stick
    const isHeld = layer.keys.has(code)
    down.push(code)
    if (send(layer, code, true)) return 'handled'
    if (isHeld) return 'held'
  }
  return 'ignored'
}

function releaseKeys(layer: Layer, at: number): void {
  const { keys } = layer.steering
  for (const code of keys.get(at) ?? []) send(layer, code, false)
  keys.delete(at)
}
