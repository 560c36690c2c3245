/** The device's settings. The record in memory is the truth; storage is rewritten with every change. */
import { deviceStorage } from './device-storage.ts'
import { Emitter } from './emitter.ts'
import { DEFAULT_KEYS, DEFAULT_PAD, migratePad } from './input.ts'
import { detectProfile } from './profiles.ts'
import { CLASSIC_KEY, fromClassic } from './settings/classic.ts'
import { DEFAULTS, isObject, type JsonObject, readable, type SettingsRecord } from './settings/record.ts'

export { DEFAULTS, type SettingsRecord }

/** The cloud saves mirror it between devices. */
const KEY = 'pukari.settings.v3'

export type SettingsStorage = Pick<Storage, 'getItem' | 'setItem'>

type Key = keyof SettingsRecord

/** A change names its key and the new value, or "*" when several keys went back to their defaults. */
export class Settings extends Emitter<{ change: [key: Key | '*', value?: SettingsRecord[Key]] }> {
  readonly #storage: SettingsStorage
  readonly #record: SettingsRecord
  /** Where nothing is chosen. It isn't stored, so another device that gets the settings finds its own profile. */
  readonly #usual: SettingsRecord = { ...DEFAULTS, graphics: detectProfile() }

  constructor(storage: SettingsStorage = deviceStorage) {
    super()
    this.#storage = storage
    this.#record = load(storage)
  }

  get<K extends Key>(key: K): SettingsRecord[K] {
    return this.#record[key] ?? this.#usual[key]
  }

  set<K extends Key>(key: K, value: SettingsRecord[K]): void {
    this.#record[key] = value
    this.save()
    this.emit('change', key, value)
  }

  reset(keys: readonly Key[]): void {
    for (const key of keys) Object.assign(this.#record, { [key]: structuredClone(DEFAULTS[key]) })
    this.save()
    this.emit('change', '*')
  }

  save(): void {
    try {
      this.#storage.setItem(KEY, JSON.stringify(this.#record))
    } catch {
      // full or forbidden: the settings hold as long as the page does
    }
  }
}

/** Nothing is written here, so an untouched device is looked at anew with each start. */
function load(storage: SettingsStorage): SettingsRecord {
  const stored = read(storage, KEY)
  const classic = stored ? undefined : read(storage, CLASSIC_KEY)
  const record = migratePad(stored ? readable(stored) : classic ? fromClassic(classic) : {})
  return {
    ...DEFAULTS,
    ...record,
    keys: { ...DEFAULT_KEYS, ...record.keys },
    pad: { ...DEFAULT_PAD, ...record.pad },
  }
}

function read(storage: SettingsStorage, key: string): JsonObject | undefined {
  try {
    const record: unknown = JSON.parse(storage.getItem(key) ?? '')
    return isObject(record) && Object.keys(record).length > 0 ? record : undefined
  } catch {
    return undefined
  }
}
