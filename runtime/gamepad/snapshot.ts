/** All controllers of a page as one, read once a frame for everybody in the layer. */
import type { Layer } from './layer.ts'
import { type Button, CROSS, DIRECTIONS, type Direction, NAMES } from './names.ts'
import type { Ways } from './options.ts'

export interface Vector {
  readonly x: number
  readonly y: number
}

export interface Snapshot {
  /** Down on any pad, by their index in the standard layout; the cross lies on 12 to 15. */
  readonly buttons: readonly boolean[]
  /** The left stick as directions. */
  readonly stick: Readonly<Ways<boolean>>
  readonly left: Vector
  readonly right: Vector
}

const BUTTONS = 16

/** Deflection from which a stick counts as a direction, and a trigger as pressed. */
export const PUSHED = 0.5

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

export function snapshotOf(pads: readonly Gamepad[]): Snapshot {
  const widest = (axis: number) =>
    pads.reduce((most, { axes }) => (Math.abs(axes[axis] ?? 0) > Math.abs(most) ? axes[axis]! : most), 0)
  const left = { x: widest(0), y: widest(1) }
  return {
    buttons: Array.from({ length: BUTTONS }, (_, index) => pads.some(pad => isDown(pad, index))),
    stick: waysOf(left),
    left,
    right: { x: widest(2), y: widest(3) },
  }
}

export const waysOf = ({ x, y }: Vector): Ways<boolean> => [y < -PUSHED, y > PUSHED, x < -PUSHED, x > PUSHED]

function isDown({ buttons }: Gamepad, index: number): boolean {
  const button = buttons[index]
  return button !== undefined && (button.pressed || button.value > PUSHED)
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

/** On the cross or the left stick. */
export const holdsDirection = ({ buttons, stick }: Snapshot, direction: Direction): boolean =>
  buttons[CROSS + direction] === true || stick[direction]

export const directionOf = (snapshot: Snapshot): Direction | null =>
  DIRECTIONS.find(direction => holdsDirection(snapshot, direction)) ?? null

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
