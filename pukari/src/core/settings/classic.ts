/** The classic edition's controls, taken over while this edition has no settings of its own. */
import { type Action, DEFAULT_KEYS, type KeyMap, MAX_KEYS } from '../input.ts'
import { own } from '../lookup.ts'
import type { ProfileName } from '../profiles.ts'
import { DEFAULTS, type JsonObject, type SettingsRecord } from './record.ts'

export const CLASSIC_KEY = 'pukari.input.v2'

/** The classic names of the actions that both editions have. */
const ACTIONS_BY_NAME: Readonly<Record<string, Action>> = {
  up: 'up',
  down: 'down',
  left: 'left',
  right: 'right',
  action: 'confirm',
  menu: 'menu',
  run: 'run',
}

const PROFILES_BY_NAME: Readonly<Record<string, ProfileName>> = {
  performance: 'low',
  balanced: 'medium',
  quality: 'high',
}

export function fromClassic(controls: JsonObject): Partial<SettingsRecord> {
  /** A zero stands for nothing chosen. */
  const number = (key: string, usual: number, lowest: number, highest: number) => {
    const value = controls[key]
    return Math.min(highest, Math.max(lowest, (typeof value === 'number' && value) || usual))
  }
  return {
    keys: keysFrom(controls),
    hand: controls['hand'] === 'right' ? 'right' : 'left',
    joySize: number('joystickSize', DEFAULTS.joySize, 90, 200),
    joyOpacity: number('joystickOpacity', DEFAULTS.joyOpacity, 30, 100),
    deadzone: number('deadzone', DEFAULTS.deadzone, 0.05, 0.35),
    walkSpeed: number('speed', DEFAULTS.walkSpeed, 0.7, 1.5),
    camDistance: controls['camera'] === 'classic' ? 1.35 : 1,
    graphics: own(PROFILES_BY_NAME, controls['graphics']) ?? null,
  }
}

function keysFrom(controls: JsonObject): KeyMap {
  const keys = { ...DEFAULT_KEYS }
  for (const [name, action] of Object.entries(ACTIONS_BY_NAME)) {
    const classic = controls[name]
    if (typeof classic !== 'string' || !classic) continue
    const key = classic === 'space' ? ' ' : classic
    keys[action] = [key, ...DEFAULT_KEYS[action].filter(other => other !== key)].slice(0, MAX_KEYS)
  }
  return keys
}
