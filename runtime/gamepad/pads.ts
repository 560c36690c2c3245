/** The controllers of a page, read once a frame for everybody in the layer. */
import type { Layer } from './layer.ts'
import { type Button, type Direction, NAMES } from './names.ts'
import { directionOf, snapshotOf } from './snapshot.ts'

/** The connected pads as the page sees them; as they really are while a window of the layer owns them. */
export function padsOf({ owner, normal }: Layer): Gamepad[] {
  const pads = listed()
  if (owner && normal) pads.push(...normal.physical().filter(pad => pad !== null))
  return pads.filter(pad => pad.connected !== false && !isSkipped(pad))
}

function listed(): Gamepad[] {
  try {
    return Array.from(navigator.getGamepads()).filter(pad => pad !== null)
  } catch {
    // a framing page may keep controllers from its frames
    return []
  }
}

function isSkipped(pad: Gamepad): boolean {
  const { LUDOVISTA_PAD_SKIP: skips } = globalThis as { LUDOVISTA_PAD_SKIP?: (pad: Gamepad) => unknown }
  try {
    return Boolean(skips?.(pad))
  } catch {
    return false
  }
}

/** Begins a frame. What is down when somebody takes over the controller was meant for somebody else. */
export function readPads(layer: Layer, pads: readonly Gamepad[]): void {
  const now = snapshotOf(pads)
  layer.before = layer.fresh ? now : layer.now
  layer.now = now
  if (layer.fresh) Object.assign(layer.repeat, { direction: directionOf(now), at: Number.POSITIVE_INFINITY })
  layer.fresh = false
}

export const held = ({ now }: Layer, button: Button): boolean => now.buttons[NAMES[button]] === true

/** Whether the button went down in this frame. */
export const pressed = (layer: Layer, button: Button): boolean =>
  held(layer, button) && !layer.before.buttons[NAMES[button]]

/** Select and Start together open the remap window, and close it again. */
export const pressesMenu = (layer: Layer): boolean =>
  held(layer, 'select') && held(layer, 'start') && (pressed(layer, 'select') || pressed(layer, 'start'))

/**
 * The step that a window of the layer takes in this frame: one with the press, one after `first` milliseconds
 * and then one every `next`. To be asked once a frame.
 */
export function stepOf({ now, repeat, time }: Layer, first: number, next: number): Direction | null {
  const direction = directionOf(now)
  const turned = direction !== repeat.direction
  if (!turned && time < repeat.at) return null
  repeat.direction = direction
  repeat.at = time + (turned ? first : next)
  return direction
}
