/** The settings of keys, joystick, controller and picture. They stay on the device. */
import { isRecord } from '../../../src/logic/save/read.ts'

export const DEFAULTS = {
  up: 'w',
  down: 's',
  left: 'a',
  right: 'd',
  action: 'e',
  menu: 'escape',
  run: 'shift',
  /** Pixels. */
  joystickSize: 126,
  /** Percent. */
  joystickOpacity: 75,
  deadzone: 0.16,
  speed: 1,
  camera: 'follow' as 'follow' | 'classic',
  vibration: true,
  hand: 'left' as 'left' | 'right',
  graphics: 'balanced' as 'balanced' | 'performance' | 'quality',
}

export type Controls = typeof DEFAULTS

export const KEY = 'pukari.input.v2'

const CHOICES: Partial<Record<keyof Controls, readonly unknown[]>> = {
  camera: ['follow', 'classic'],
  hand: ['left', 'right'],
  graphics: ['balanced', 'performance', 'quality'],
}

const RANGES: Partial<Record<keyof Controls, readonly [number, number]>> = {
  joystickSize: [100, 182],
  joystickOpacity: [40, 105],
  deadzone: [0.08, 0.32],
  speed: [0.7, 1.6],
}

/** Whatever is missing or makes no sense is as usual; fields of others stay. */
export function readControls(text: string | null): Controls {
  const stored = parse(text)
  const controls: Record<string, unknown> = { ...DEFAULTS, ...stored }
  for (const [name, usual] of Object.entries(DEFAULTS)) {
    if (!fits(name as keyof Controls, controls[name])) controls[name] = usual
  }
  return controls as Controls
}

function fits(name: keyof Controls, value: unknown): boolean {
  const [lowest, highest] = RANGES[name] ?? []
  if (lowest !== undefined) return typeof value === 'number' && value >= lowest && value <= highest!
  return typeof value === typeof DEFAULTS[name] && value !== '' && (CHOICES[name]?.includes(value) ?? true)
}

function parse(text: string | null): object {
  try {
    const value: unknown = JSON.parse(text ?? '')
    return isRecord(value) ? value : {}
  } catch {
    return {}
  }
}
