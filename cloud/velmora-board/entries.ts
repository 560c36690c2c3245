/** The public entries: reading the best, sending one's own when they have improved, and taking them all back. */

import type { CloudAccount } from '../shared/account.ts'
import type { BoardDef, BoardRow, SavedPair } from '../shared/board.ts'
import { type CatalogEntry, prefixesOf } from '../shared/catalog.ts'
import { decimal, parseDocs, simple, text, whole } from '../shared/firestore.ts'
import { isObject, parsed, store, stored, storedKeys } from '../shared/local-store.ts'
import { forgetSent, nick, sentBoards, sentKey, shared } from './consent.ts'
import { cleanName, isCurrent } from './format.ts'
import { authorised, cloud, player, signedIn } from './player.ts'
import { better, boardId, boardsFor, isAuto, isOptOut, REG, SLOTS } from './registry.ts'
import { values } from './values.ts'

const LOCKED = 'Ranglisten sind noch nicht freigeschaltet.'
const LIMIT = 25

let lastMessage = ''
let sending = false

export const message = (): string => lastMessage

const entryPath = (board: string, uid: string): string => `boards/${board}/e/${uid}`

export const entryFields = (name: string, value: number, order: BoardDef['order']) => ({
  n: text(name),
  s: decimal(value),
  o: text(order),
  t: whole(Date.now()),
})

/** Anybody may look, signed in or not. */
export async function query(game: string, board: BoardDef, limit = LIMIT): Promise<BoardRow[]> {
  const direction = board.order === 'asc' ? 'ASCENDING' : 'DESCENDING'
  const structuredQuery = {
    from: [{ collectionId: 'e' }],
    orderBy: [{ field: { fieldPath: 's' }, direction }],
    limit,
  }
  const answer = await fetch(`${cloud()!.FS}boards/${boardId(game, board)}:runQuery`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ structuredQuery }),
  })
  if (answer.status === 403) throw new Error(LOCKED)
  if (!answer.ok) throw new Error('Rangliste gerade nicht erreichbar.')
  return parseDocs(await answer.json())
    .map(({ id, f }) => ({ uid: id, n: cleanName(f['n']) || '–', s: Number(f['s']) }))
    .filter(({ s }) => isCurrent(board.fmt, s))
}

/** For games without boards of their own: those where somebody has an entry, or the player a value. */
export async function probe(game: string, pairs: readonly SavedPair[]): Promise<readonly BoardDef[]> {
  if (!isAuto(game)) return boardsFor(game)
  const own = new Set(values(game, pairs).map(({ id }) => id))
  const worthShowing = await Promise.all(
    SLOTS.map(async board => {
      const rows = await query(game, board, 1).catch(() => [])
      return own.has(board.id) || rows.length > 0
    }),
  )
  return SLOTS.filter((_, i) => worthShowing[i])
}

/** Never fails: what could not be sent waits for the next call. */
export async function submitGame(game: string, pairs: readonly SavedPair[]): Promise<void> {
  if (sending || isOptOut(game)) return
  sending = true
  try {
    const account = await player()
    if (!account) return
    for (const { id, order, v } of values(game, pairs)) {
      if (order === 'asc' && v <= 0) continue
      // withdrawn meanwhile, perhaps in another tab
      if (!shared()) return
      await submit(account, boardId(game, { id }), order, v)
    }
  } catch {
    // the network is gone, or the sign-in
  } finally {
    sending = false
  }
}

async function submit(
  account: CloudAccount,
  board: string,
  order: BoardDef['order'],
  value: number,
): Promise<void> {
  const name = nick()
  const key = sentKey(account.uid, board)
  const record = parsed(stored(key))
  const sent = isObject(record) ? record : {}
  const previous = typeof sent['v'] === 'number' ? sent['v'] : null
  const improved = better(order, value, previous)
  if (!improved && sent['n'] === name) return
  // for a new name alone, the better old value stays
  const best = improved || previous === null ? value : previous
  const path = entryPath(board, account.uid)
  const fields = entryFields(name, best, order)
  const answer = await authorised(account, path, { method: 'PATCH', body: JSON.stringify({ fields }) })
  if (answer.ok) store(key, JSON.stringify({ v: best, n: name }))
  if (answer.status !== 403) return

  // the cloud may know a better one from another device
  const known = await authorised(account, path)
  const kept = known.ok ? Number(simple((await known.json()).fields)['s'] ?? Number.NaN) : Number.NaN
  if (Number.isFinite(kept)) store(key, JSON.stringify({ v: kept, n: name }))
  else lastMessage = LOCKED
}

/** Keys of the community's own scripts are no saves. */
export function localPairs(prefixes?: readonly string[]): SavedPair[] {
  const wanted = prefixes
    ? (key: string) => prefixes.some(prefix => key.startsWith(prefix))
    : (key: string) => cloud()?.mine(key) === true
  return storedKeys()
    .filter(key => key && !key.startsWith('velmora-') && wanted(key))
    .map(key => [key, stored(key)] as const)
}

export async function submitLocal(games: readonly CatalogEntry[]): Promise<void> {
  for (const game of games) {
    const prefixes = prefixesOf(game)
    if (game.cloud && prefixes.length > 0) await submitGame(game.cloud.game, localPairs(prefixes))
  }
}

/** Fails when entries are left, so that nobody believes them gone. */
export async function removeAll(games: readonly CatalogEntry[]): Promise<void> {
  const account = await signedIn()
  const automatic = [...games.flatMap(({ cloud }) => cloud?.game ?? []), cloud()?.game ?? '']
    .filter(game => game && isAuto(game))
    .flatMap(game => SLOTS.map(board => boardId(game, board)))
  const curated = Object.entries(REG).flatMap(([game, boards]) => boards.map(board => boardId(game, board)))
  let left = 0
  for (const board of new Set([...curated, ...automatic, ...sentBoards(account.uid)])) {
    const answer = await authorised(account, entryPath(board, account.uid), { method: 'DELETE' }).catch(
      () => null,
    )
    if (!answer?.ok && answer?.status !== 404) left++
  }
  if (left > 0) throw new Error('Nicht alle Einträge konnten gelöscht werden.')
  forgetSent()
}
