/** The game's state on this device: its mirrored keys and its engine's files. */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import type { DeviceStore } from './device-store.ts'
import { isFileKey } from './engine-files.ts'
import type { SoundFiles } from './file-times.ts'
import { entryAt, pick } from './merge.ts'
import type { Owners } from './owners.ts'
import type { Stamps } from './stamps.ts'
import type { CloudState } from './state.ts'

export interface Device {
  /** The key belongs to the game. */
  mine(key: string): boolean
  localState(): Promise<Snapshot>
  /** The game wrote or removed the key just now. */
  written(key: string): void
  /** The game reads the key just now. */
  read(key: string): void
  /** The game goes on with what lies there, whoever put it there, and no longer with what it held. */
  taken(key: string): void
  /**
   * The running game found this version when it started, or wrote it. What came here since then, from the cloud
   * or from another tab, it may never read: what it writes next builds on something older.
   */
  seen(key: string, time: number): boolean
  /** Something has taken the place there of what the running game found or wrote. */
  replaced(key: string): boolean
  /** Those of the entries whose keys the game has left alone since the snapshot. */
  untouched(entries: AccountDocument, since: Snapshot): AccountDocument
  /**
   * Puts cloud entries in place without stamping them anew. Keys are written at once, files follow; a file
   * that changed since the snapshot stays. With `hold` the engine can't write any more until the page is gone.
   */
  write(entries: AccountDocument, since: Snapshot | null, hold: boolean): Promise<void>
}

export interface Snapshot {
  entries: AccountDocument
  /** The engine's files could be read. Otherwise they are unknown and have to be left alone. */
  files: boolean
}

/** The time of a value that was stored before anybody noted when. */
const unknownAge = 1

export function createDevice(
  store: DeviceStore,
  stamps: Stamps,
  files: SoundFiles,
  match: (key: string) => boolean,
  behind: CloudState['behind'],
  owners: Owners,
): Device {
  /** Without a time, or with the earliest one, nobody has deleted what is missing. */
  function entryOf(key: string, time: number | undefined): SaveEntry | undefined {
    const value = store.get(key)
    if (value !== null) return { v: value, t: time || unknownAge }
    return time ? { v: null, t: time } : undefined
  }

  function keyEntries(): AccountDocument {
    const times = stamps.read()
    const keys = new Set([...store.keys(), ...times.keys()].filter(match))
    const entries = [...keys].map(key => [key, entryOf(key, times.get(key))] as const)
    return Object.fromEntries(entries.flatMap(([key, entry]) => (entry ? [[key, entry]] : [])))
  }

  let looked = keyEntries()
  /** By key, the times of the versions that the running game knows. */
  const known = new Map(Object.entries(looked).map(([key, { t }]) => [key, new Set([t])]))
  const seen = (key: string, time: number) => known.get(key)?.has(time) === true
  const see = (key: string, time: number) => void known.set(key, (known.get(key) ?? new Set()).add(time))

  /** Where saves were loaded into an empty place: a game that reads one of them holds no other of that place. */
  const filled = new Set<string>()

  /** Games also write as in `localStorage.score = 7`, which the hook doesn't hear. */
  function look(): AccountDocument {
    const now = keyEntries()
    const silent = Object.entries(now).filter(([key, { v, t }]) => {
      const then = entryAt(looked, key)
      return v !== null && v !== then?.v && t === (then?.t ?? unknownAge)
    })
    for (const [key] of silent) written(key)
    looked = silent.length ? keyEntries() : now
    return looked
  }

  const taken = (key: string) => see(key, stamps.read().get(key) ?? unknownAge)

  function written(key: string): void {
    // What the game goes on writing there keeps its old time, or it would replace the newer value in the cloud. Another
    // tab may have found room for that one since.
    const missing = behind.get(key)
    const replaced = stamps.read().get(key)
    if (missing && missing > (replaced ?? 0)) return
    if (replaced && !seen(key, replaced)) owners.unread(key)
    see(key, stamps.touch(key))
  }

  function noteLoaded(entries: AccountDocument, since: AccountDocument): void {
    for (const [key, { v, t }] of Object.entries(entries)) {
      const before = entryAt(since, key)
      if (before?.v === v && seen(key, before.t)) see(key, t)
      if (v !== null && !before?.v) filled.add(key)
    }
  }

  return {
    mine: key => isFileKey(key) || match(key),

    async localState() {
      const entries = look()
      const found = await files.idbRead()
      for (const [key, { t }] of Object.entries(found ?? {})) {
        if (files.own(key, t)) see(key, t)
      }
      return { entries: { ...entries, ...found }, files: found !== null }
    },

    written,

    read(key) {
      if (filled.delete(key)) taken(key)
    },

    taken,

    seen,

    replaced: key => known.has(key) && !seen(key, stamps.read().get(key) ?? unknownAge),

    untouched(entries, since) {
      const times = stamps.read()
      return pick(entries, key => {
        if (isFileKey(key)) return since.files
        const then = entryAt(since.entries, key)
        const now = entryOf(key, times.get(key))
        return now?.v === then?.v && now?.t === then?.t
      })
    },

    async write(entries, since, hold) {
      noteLoaded(entries, since?.entries ?? {})
      const written: [string, number][] = []
      let failure: unknown
      for (const [key, { v, t }] of Object.entries(entries)) {
        if (isFileKey(key)) continue
        try {
          if (v === null) store.remove(key)
          else store.set(key, v)
          written.push([key, t])
        } catch (error) {
          failure = error
          behind.set(key, t)
        }
      }
      if (written.length) stamps.adopt(written)
      const fileEntries = pick(entries, isFileKey)
      if (hold || Object.keys(fileEntries).length)
        await files.idbWrite(fileEntries, since?.entries ?? null, hold)
      if (failure) throw failure
    },
  }
}
