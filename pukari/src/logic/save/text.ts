/** A save as text: in the storage of this device, and as a file that players keep. */
import { hashString } from '../../core/rng.ts'
import { isLegacy, migrateV1 } from './legacy.ts'
import { isRecord, type Unchecked } from './read.ts'
import { SAVE_VERSION, type Save } from './record.ts'
import { validate } from './validate.ts'

const MAX_FILE_LENGTH = 4_000_000
/** Real saves need eight. What nests much deeper could be read, but never written again. */
const MAX_DEPTH = 30

export type Damage = 'empty' | 'json' | 'checksum' | 'format'

export type Reading = { save: Save; migrated?: true } | { save: null; error: Damage }

/** The checksum stands last and covers all that stands before it. */
export function serialize(save: Save): string {
  const text = JSON.stringify({ ...save, updated: new Date().toISOString(), sum: undefined })
  return `${text.slice(0, -1)},"sum":${hashString(text)}}`
}

export function deserialize(text: string | null | undefined): Reading {
  if (!text) return { save: null, error: 'empty' }
  const value = parse(text)
  if (value === undefined) return { save: null, error: 'json' }
  if (isLegacy(value)) {
    const save = migrateV1(value)
    if (save) return { save, migrated: true }
  }
  const save = validate(value)
  if (!save) return { save: null, error: 'format' }
  return isIntact(value as Unchecked) ? { save } : { save: null, error: 'checksum' }
}

/** Members keep the order in which they were read, so writing them again gives the text that was summed. */
function isIntact({ sum, ...members }: Unchecked): boolean {
  return sum === undefined || sum === hashString(JSON.stringify(members))
}

export function exportJSON(save: Save): string {
  const file = {
    format: 'pukari-save',
    version: SAVE_VERSION,
    exported: new Date().toISOString(),
    state: { ...save, sum: undefined },
  }
  const text = JSON.stringify(file, null, 2)
  // without its indentation a file is less than half as long
  return text.length > MAX_FILE_LENGTH ? JSON.stringify(file) : text
}

/** Throws with a German reason. */
export function importJSON(text: unknown): Save {
  if (typeof text !== 'string' || text.length > MAX_FILE_LENGTH) throw new Error('Datei zu groß oder leer.')
  const file = parse(text)
  if (file === undefined) throw new Error('Die Datei ist kein gültiges JSON.')
  if (isRecord(file) && file.format === 'pukari-save') {
    if (file.version === 1 && 'state' in file) return importLegacy(file.state)
    if (file.version === SAVE_VERSION) return importState('state' in file ? file.state : file)
  }
  if (isLegacy(file)) return importLegacy(file)
  throw new Error('Kein passender Pukari-Spielstand.')
}

function importLegacy(state: unknown): Save {
  const save = migrateV1(state)
  if (!save) throw new Error('Version-1-Spielstand konnte nicht gelesen werden.')
  return save
}

/** A file that lost its content must not replace a running game with an empty one. */
function importState(state: unknown): Save {
  const holdsGame = isRecord(state) && ('player' in state || 'team' in state)
  const save = holdsGame && validate({ ...state, format: 'pukari-save', version: SAVE_VERSION })
  if (!save) throw new Error('Ungültige Speicherdaten.')
  return save
}

/** Undefined when the text is no JSON. */
function parse(text: string): unknown {
  try {
    const value: unknown = JSON.parse(text)
    return isShallow(value, MAX_DEPTH) ? value : undefined
  } catch {
    return undefined
  }
}

function isShallow(value: unknown, depth: number): boolean {
  if (typeof value !== 'object' || value === null) return true
  return depth > 0 && Object.values(value).every(member => isShallow(member, depth - 1))
}
