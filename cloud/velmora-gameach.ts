/** Finds the achievements that games keep in their own saves. It only ever reads. */
import { installation } from '#installation'
import type { GameAchDef, GameAchResult, GameAchRow, GameAchScript, UnlockMap } from './shared/ach.ts'
import { isObject, parsed, stored, storedKeys } from './shared/local-store.ts'
import { pukari } from './velmora-gameach/pukari.ts'

/** Games without a row write their achievements under this key and their cloud name. */
const OWN_KEY = 'velmora-gameach.'
const MOST = 500

const REG: Readonly<Record<string, GameAchRow>> = { pukari, ...installation.gameAchievements }

function collectOne(game: string): GameAchResult | null {
  const row = Object.hasOwn(REG, game) ? REG[game] : undefined
  if (row) return resultOf(row.title, row.defs, readRow(row))
  const record = parsed(stored(OWN_KEY + game))
  if (!isObject(record)) return null
  const { t, d, u } = record
  const defs = cleanDefs(d)
  if (defs.length === 0) return null
  const title = typeof t === 'string' && t ? t.slice(0, 60) : game
  return resultOf(title, defs, (isObject(u) ? u : {}) as UnlockMap)
}

/** A time says more than a mere mark, whichever key it comes from. */
function readRow({ keys, read }: GameAchRow): UnlockMap {
  const found = new Map<string, number>()
  for (const key of keys) {
    const text = stored(key)
    if (text === null) continue
    let unlocked: UnlockMap = {}
    try {
      unlocked = read(text)
    } catch {
      // the next key may be readable
    }
    for (const [id, value] of Object.entries(unlocked)) {
      if (value && (!found.has(id) || value > 1)) found.set(id, value)
    }
  }
  return Object.fromEntries(found)
}

function resultOf(title: string, defs: readonly GameAchDef[], found: UnlockMap): GameAchResult {
  const unlocked: UnlockMap = {}
  for (const { id } of defs) {
    if (Object.hasOwn(found, id) && found[id]) unlocked[id] = Math.max(1, Number(found[id]) || 1)
  }
  return { title, defs, unlocked, total: defs.length, done: Object.keys(unlocked).length }
}

function cleanDefs(list: unknown): GameAchDef[] {
  const taken = new Set<string>()
  const short = (value: unknown, length: number, other: string) =>
    typeof value === 'string' ? value.slice(0, length) : other
  return (Array.isArray(list) ? list : [])
    .flatMap((entry: unknown) => {
      if (!isObject(entry)) return []
      const { id, icon, title, desc } = entry
      if (typeof id !== 'string' || !id || taken.has(id) || typeof title !== 'string') return []
      taken.add(id)
      return [
        {
          id: id.slice(0, 60),
          icon: short(icon, 8, '🏅'),
          title: title.slice(0, 80),
          desc: short(desc, 200, ''),
        },
      ]
    })
    .slice(0, MOST)
}

const script: GameAchScript = {
  REG,
  collectOne,
  cleanDefs,
  collect() {
    const others = storedKeys().flatMap(key => (key.startsWith(OWN_KEY) ? [key.slice(OWN_KEY.length)] : []))
    const results = [...new Set([...Object.keys(REG), ...others])].map(
      game => [game, collectOne(game)] as const,
    )
    return Object.fromEntries(results.filter((entry): entry is [string, GameAchResult] => entry[1] !== null))
  },
  definitions: () =>
    Object.fromEntries(Object.entries(REG).map(([game, { title, defs }]) => [game, { title, defs }])),
}

globalThis.VelmoraGameAch = script
