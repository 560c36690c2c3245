/** Runs the layer, one frame after the other, as long as a controller is connected. */
import { drawBadges } from './badges.ts'
import { cursorOn, hideCursor } from './cursor.ts'
import { handOver } from './hold.ts'
import { oskClose, oskField, oskInstall, oskOpen, oskScan, oskTick } from './keyboard.ts'
import type { Layer } from './layer.ts'
import { letGo } from './let-go.ts'
import { BTN, CROSS, DIRECTIONS } from './names.ts'
import { setPad } from './pad-mode.ts'
import { held, padsOf, pressed, pressesMenu, readPads } from './pads.ts'
import { drawMenu, menuClose, menuOpen, menuTick } from './remap.ts'
import { clearRing, usable } from './ring.ts'
import { stickScroll } from './scroll.ts'
import { steer } from './steer.ts'
import { candTick, dlgCheck, dlgTick, hudBtn, hudEnd, hudMode } from './windows.ts'

/** Browsers don't always tell of a pad, for example a window that lacks the focus. */
const LOOK_MS = 1000

const LONGEST_STEP = 0.05
const FIRST_STEP = 0.016

const BADGES_MS = 400
const FIELDS_MS = 300
const WINDOWS_MS = 250

/** How long a button is held to reach the buttons on the screen. */
const HOLD_MS = 500

let request = 0
let [nextBadges, nextFields] = [0, 0]

export function run(layer: Layer): void {
  addEventListener('gamepadconnected', () => start(layer))
  addEventListener('gamepaddisconnected', () => {
    if (padsOf(layer).length === 0) stop(layer)
  })
  addEventListener('blur', () => letGo(layer))
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) letGo(layer)
  })
  addEventListener('pointerdown', event => event.isTrusted && yieldToPointer(layer), { capture: true })
  oskInstall(layer)
  start(layer)
  setInterval(() => start(layer), LOOK_MS)
}

/** A real mouse or finger takes over. */
function yieldToPointer(layer: Layer): void {
  menuClose(layer)
  if (layer.takeover) hudEnd(layer)
  layer.yielded = true
  clearRing(layer)
  hideCursor(layer)
  setPad(layer, false)
}

function start(layer: Layer): void {
  if (layer.running || padsOf(layer).length === 0) return
  Object.assign(layer, { running: true, time: 0, fresh: true })
  // another pad may have come back
  drawMenu(layer)
  request = requestAnimationFrame(now => frame(layer, now))
}

function stop(layer: Layer): void {
  if (!layer.running) return
  layer.running = false
  // a pad that comes back at once would else start a second loop
  cancelAnimationFrame(request)
  oskClose(layer)
  hudEnd(layer)
  letGo(layer)
  clearRing(layer)
  hideCursor(layer)
  layer.fresh = true
  setPad(layer, false)
}

function frame(layer: Layer, now: number): void {
  const pads = padsOf(layer)
  if (pads.length === 0) {
    stop(layer)
    return
  }
  request = requestAnimationFrame(next => frame(layer, next))
  layer.step = layer.time ? Math.min(LONGEST_STEP, (now - layer.time) / 1000) : FIRST_STEP
  layer.time = now
  if (!layer.enabled || document.hidden) {
    layer.fresh = true
    return
  }
  if (pads.length < layer.pads && !layer.fresh) {
    // a pad that died has let go of nothing
    letGo(layer)
    layer.fresh = true
  }
  layer.pads = pads.length
  const { fresh } = layer
  readPads(layer, pads)
  if (BTN.some(button => pressed(layer, button))) layer.lastPress = now
  if (layer.keyboard) oskTick(layer)
  else if (layer.remap) menuTick(layer)
  else if (!fresh) play(layer)
}

/** The page has the controller, or a window on it. Each duty may end the frame. */
function play(layer: Layer): void {
  const { time, options } = layer
  const turned = DIRECTIONS.some(way => isNewWay(layer, way))
  if (!layer.padMode && (turned || BTN.some(button => pressed(layer, button)) || tiltedRight(layer)))
    setPad(layer, true)
  if (layer.padMode && time >= nextBadges) {
    nextBadges = time + BADGES_MS
    drawBadges(layer)
  }
  if (!options.plain && pressesMenu(layer)) {
    menuOpen(layer)
    return
  }
  if (turned) layer.lastDirection = time
  if (opensKeyboard(layer) || reachesForButtons(layer)) return
  if (options.info) watchWindows(layer)
  if (layer.takeover) {
    dlgTick(layer)
    return
  }
  if (!options.info) steer(layer)
  else if (layer.candidate && !layer.candidate.steered) stickScroll(layer)
}

function isNewWay({ now, before }: Layer, way: (typeof DIRECTIONS)[number]): boolean {
  const at = CROSS + way
  return (now.buttons[at] && !before.buttons[at]) || (now.stick[way] && !before.stick[way])
}

/** Only a real push: sticks tremble. */
const tiltedRight = ({ now, before }: Layer): boolean =>
  (['x', 'y'] as const).some(axis => Math.abs(now.right[axis]) > 0.6 && Math.abs(before.right[axis]) < 0.3)

function opensKeyboard(layer: Layer): boolean {
  const { activeElement: field } = document
  // the ring and the cursor show better what is meant
  const isMeant = (!layer.ring || layer.ring === field) && !cursorOn(layer)
  if (isMeant && pressed(layer, 'a') && oskField(field) && usable(field)) {
    oskOpen(layer, field)
    return true
  }
  if (layer.time < nextFields) return false
  nextFields = layer.time + FIELDS_MS
  return oskScan(layer)
}

/** Whether the player has held the button long enough that chooses among those on the screen. */
function reachesForButtons(layer: Layer): boolean {
  const { steering, time, takeover } = layer
  const button = takeover ? null : hudBtn(layer)
  if (!button) return false
  if (pressed(layer, button)) steering.hudSince = time
  if (!held(layer, button) || held(layer, 'start')) steering.hudSince = null
  if (steering.hudSince === null || time - steering.hudSince <= HOLD_MS) return false
  steering.hudSince = null
  hudMode(layer)
  return true
}

function watchWindows(layer: Layer): void {
  const { options, time } = layer
  if (layer.yielded) return
  const seeks = options.dlg !== false
  if ((seeks || options.menu) && time >= layer.nextCheck) {
    layer.nextCheck = time + WINDOWS_MS
    dlgCheck(layer)
  }
  if (seeks) candTick(layer)
}

/** To be called when the page switches the layer on or off. */
export function enable(layer: Layer, on: boolean): void {
  layer.enabled = on
  handOver(layer)
  if (on) return
  menuClose(layer)
  letGo(layer)
  clearRing(layer)
  hideCursor(layer)
}
