/** What the devices write and the game reads, one record for all of them. */
import type { Action, Direction } from './actions.ts'
import type { PadLayout, PadMap } from './buttons.ts'
import type { KeyMap } from './keys.ts'

export type Device = 'touch' | 'keyboard' | 'gamepad'

export interface InputOptions {
  keys: KeyMap
  pad: PadMap
  padLayout: PadLayout | 'custom'
  /** Fraction of a stick's full deflection. */
  deadzone: number
  /** Factor. */
  camSensitivity: number
  /** Diameter in CSS pixels. */
  joySize: number
  /** Per cent. */
  joyOpacity: number
  joyMode: 'floating' | 'fixed'
  /** The hand that moves the player. */
  hand: 'left' | 'right'
}

/** Read on every use, so that a change applies at once. */
export interface InputSettings {
  get<Key extends keyof InputOptions>(key: Key): InputOptions[Key]
  set<Key extends keyof InputOptions>(key: Key, value: InputOptions[Key]): void
}

/** A stick pushed far enough steps through menus without being a press of its direction. */
export type Press = Action | `nav_${Direction}`

export interface Vector {
  x: number
  y: number
}

export interface Controls {
  readonly settings: InputSettings
  readonly held: Set<Action>
  /** Pressed since the end of the last frame, and not read yet. */
  readonly edges: Set<Press>
  /** Gathered since it was last taken: radians, and the share by which to move away. */
  readonly camera: Vector & { zoom: number }
  lastDevice: Device
}

export function press({ held, edges }: Controls, action: Action): void {
  held.add(action)
  edges.add(action)
}

/** Turns the camera by a distance times the radians of one unit of it. */
export function turnCamera({ camera, settings }: Controls, dx: number, dy: number, rate: Vector): void {
  const factor = settings.get('camSensitivity')
  camera.x += dx * rate.x * factor
  camera.y += dy * rate.y * factor
}
