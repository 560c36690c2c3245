/** The record of the player's settings: what there is, what holds at first, and how stored ones are read. */
import { ACTIONS, DEFAULT_KEYS, DEFAULT_PAD, type InputOptions } from '../input.ts'
import { own } from '../lookup.ts'
import type { ProfileName } from '../profiles.ts'

/** Volumes go from 0 to 1. */
export interface SettingsRecord extends InputOptions {
  /** Empty until the player chooses one. */
  graphics: ProfileName | null
  /** Whether the render resolution follows the frame rate. */
  adaptive: boolean
  showStats: boolean
  /** The day passes with the game, stays at 11:00, or follows the device's clock. */
  dayCycle: 'cycle' | 'day' | 'realtime'
  musicVolume: number
  /** Slug of the chosen station; empty when the radio is off. */
  radio: string
  radioVolume: number
  /** Whether the radio makes way for speech. */
  radioDuck: boolean
  sfxVolume: number
  ambienceVolume: number
  muted: boolean
  voice: true | 'babble' | false
  voiceVolume: number
  /** Factor. */
  voiceRate: number
  /** Slow, normal or fast. */
  textSpeed: 1 | 2 | 3
  /** Factor. */
  walkSpeed: number
  /** Whether the run action walks instead. */
  autoRun: boolean
  invertY: boolean
  vibration: boolean
  /** Factor. */
  camDistance: number
  /** Whether the camera swings behind the walking player. */
  camAuto: boolean
  /** Stored with the others; nothing reads it. */
  showHints: boolean
}

export const DEFAULTS: Readonly<SettingsRecord> = {
  graphics: null,
  adaptive: true,
  showStats: false,
  dayCycle: 'cycle',
  musicVolume: 0.6,
  radio: '',
  radioVolume: 0.4,
  radioDuck: true,
  sfxVolume: 0.8,
  ambienceVolume: 0.5,
  muted: false,
  voice: true,
  voiceVolume: 0.9,
  voiceRate: 1,
  hand: 'left',
  joySize: 132,
  joyOpacity: 80,
  joyMode: 'floating',
  deadzone: 0.14,
  camSensitivity: 1,
  invertY: false,
  walkSpeed: 1,
  autoRun: false,
  textSpeed: 2,
  vibration: true,
  camDistance: 1,
  camAuto: true,
  keys: DEFAULT_KEYS,
  pad: DEFAULT_PAD,
  padLayout: 'switch',
  showHints: true,
}

type SettingsKey = keyof SettingsRecord

/** Of the settings that are neither a switch nor a record, those that don't take any text or number. */
type ChoiceKey = {
  [Key in SettingsKey]: SettingsRecord[Key] extends boolean | object
    ? never
    : string extends SettingsRecord[Key]
      ? never
      : number extends SettingsRecord[Key]
        ? never
        : Key
}[SettingsKey]

/** Where more than the kind of a value matters. */
const CHOICES: { readonly [Key in ChoiceKey]: readonly SettingsRecord[Key][] } = {
  graphics: ['low', 'medium', 'high'],
  dayCycle: ['cycle', 'day', 'realtime'],
  voice: [true, 'babble', false],
  textSpeed: [1, 2, 3],
  hand: ['left', 'right'],
  joyMode: ['floating', 'fixed'],
  padLayout: ['switch', 'xbox', 'custom'],
}

const VOLUMES = ['musicVolume', 'radioVolume', 'sfxVolume', 'ambienceVolume', 'voiceVolume'] as const

export type JsonObject = Record<string, unknown>

export const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** What can be used of a stored record. Keys that only other editions know stay in it. */
export function readable(stored: JsonObject): Partial<SettingsRecord> {
  const record = Object.fromEntries(Object.entries(stored).filter(([key, value]) => fits(key, value)))
  if (isObject(record['keys'])) record['keys'] = bindings(record['keys'], isKeyList)
  if (isObject(record['pad'])) record['pad'] = bindings(record['pad'], isPadBinding)
  for (const key of VOLUMES) {
    const volume = record[key]
    if (typeof volume === 'number') record[key] = Math.min(1, Math.max(0, volume))
  }
  return record
}

function fits(key: string, value: unknown): boolean {
  if (!Object.hasOwn(DEFAULTS, key)) return true
  const choices: readonly unknown[] | undefined = own(CHOICES, key)
  if (choices) return choices.includes(value)
  const usual = DEFAULTS[key as keyof SettingsRecord]
  if (isObject(usual)) return isObject(value)
  return typeof value === typeof usual && (typeof value !== 'number' || Number.isFinite(value))
}

const bindings = (map: JsonObject, valid: (binding: unknown) => boolean) =>
  Object.fromEntries(Object.entries(map).filter(([action, binding]) => !isAction(action) || valid(binding)))

const isAction = (name: string) => ACTIONS.some(action => action === name)

const isKeyList = (value: unknown) => Array.isArray(value) && value.every(key => typeof key === 'string')

const isPadBinding = (value: unknown) =>
  Number.isInteger(value) || (Array.isArray(value) && value.every(Number.isInteger))
