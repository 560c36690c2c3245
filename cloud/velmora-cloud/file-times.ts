/**
 * When an engine's files count as written. Engines set the times themselves: too early, if another device's clock is
 * ahead or this one's was. They also put back what they hold in memory, with the time that it had. So each version of
 * a file gets the time that it counts as when it is first seen here, and keeps it.
 */
import type { AccountDocument } from '../shared/account.ts'
import type { DeviceStore } from './device-store.ts'
import type { EngineFiles } from './engine-files.ts'
import { parseTimes, timeAfter } from './stamps.ts'

/** Older versions are forgotten: of each file, an engine holds only the last one. */
const olderNotes = 200
const lastLook = 'last look'

export interface SoundFiles extends EngineFiles {
  /**
   * The version lay there when the page began, or nobody but its engine can have written it. What came from the cloud
   * or another tab since then, the engine may never read.
   */
  own(key: string, time: number): boolean
}

export function withSoundTimes(files: EngineFiles, store: DeviceStore, game: string): SoundFiles {
  const notesKey = `velmora-cloud-files:${game}`
  /** In case the store is full. */
  let kept = new Map<string, number>()
  /** Of every file that is there, two notes have to stay. */
  let mostNotes = 0
  const own = new Set<string>()
  let begun = false

  /** By version: the time that it counts as. By file: the newest of these. */
  function change(entries: AccountDocument, work: (notes: Map<string, number>) => void): void {
    mostNotes = Math.max(mostNotes, olderNotes + 2 * Object.keys(entries).length)
    const notes = new Map([...kept, ...parseTimes(store.get(notesKey))])
    // those that are stored may be older: then the newer ones found no room
    for (const [name, time] of kept) notes.set(name, Math.max(time, notes.get(name)!))
    work(notes)
    kept = new Map([...notes].slice(-mostNotes))
    store.tryToSet(notesKey, JSON.stringify(Object.fromEntries(kept)))
  }

  return {
    ...files,
    own: (key, time) => own.has(version(key, time)),

    async idbRead() {
      const now = Date.now()
      const found = await files.idbRead()
      if (!found) return null
      const entries: AccountDocument = {}
      change(found, notes => {
        const last = notes.get(lastLook) ?? 0
        // the clock was set back since
        const looked = last > now ? 0 : last
        for (const [key, { v, t }] of Object.entries(found)) {
          const newest = notes.get(key) ?? 0
          // while the clock had yet to reach the newest time, whatever was written since is newer all the same
          const written = t <= newest && newest > looked ? timeAfter(newest) : t
          const known = notes.get(version(key, t))
          const time = known ?? written
          if (!begun || known === undefined) own.add(version(key, time))
          note(notes, key, t, time)
          entries[key] = { v, t: time }
        }
        renew(notes, lastLook, now)
      })
      begun = true
      return entries
    },

    async idbWrite(entries, since, hold) {
      const loaded = Object.entries(entries)
      if (loaded.length) {
        change(entries, notes => {
          // files keep whole milliseconds
          for (const [key, { t }] of loaded) note(notes, key, Math.trunc(t), t)
        })
      }
      await files.idbWrite(entries, since, hold)
    },
  }
}

const version = (key: string, engineTime: number) => `${engineTime} ${key}`

function note(notes: Map<string, number>, key: string, engineTime: number, time: number): void {
  renew(notes, version(key, engineTime), time)
  renew(notes, key, Math.max(time, notes.get(key) ?? 0))
}

/** What was noted last is forgotten last. */
function renew(notes: Map<string, number>, name: string, time: number): void {
  notes.delete(name)
  notes.set(name, time)
}
