/** The file in which players keep a copy of their game. */
import { isRecord } from '../../../src/logic/save/read.ts'
import { clean, type LegacySave } from './record.ts'

export const FILE_NAME = 'pukari-spielstand.json'
export const MAX_BYTES = 2_000_000

export interface LegacySaveFile {
  format: 'pukari-save'
  version: 1
  /** ISO 8601, in UTC. */
  created: string
  state: LegacySave
}

export function writeFile(state: LegacySave): string {
  const file: LegacySaveFile = {
    format: 'pukari-save',
    version: 1,
    created: new Date().toISOString(),
    state,
  }
  return JSON.stringify(file, null, 2)
}

/** Throws with a reason that players can read. */
export function readFile(text: string): LegacySave {
  const file: unknown = JSON.parse(text)
  if (!isRecord(file) || file.format !== 'pukari-save' || file.version !== 1) {
    throw new Error('Kein passender Pukari-Spielstand.')
  }
  const state = clean(file.state)
  if (!state) throw new Error('Ungültige Speicherdaten.')
  return state
}
