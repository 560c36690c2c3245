/**
 * Takes a player's name from everywhere it may stand. The documents are noted before the first of them goes, so that
 * a withdrawal that was cut short goes on at the next visit.
 */
import type { CloudAccount } from '../shared/account.ts'
import { isObject, parsed, store, stored, storedKeys } from '../shared/local-store.ts'
import { deleteAll } from './delete.ts'
import { authorised } from './player.ts'
import { boardId } from './registry.ts'
import { readDoc } from './user-docs.ts'

const LEFT = 'Nicht alle Einträge konnten gelöscht werden.'
const SENT = 'velmora-board-sent:'
const noted = (uid: string): string => `velmora-board-left:${uid}`

export const entryPath = (board: string, uid: string): string => `boards/${board}/e/${uid}`
export const dayPath = (day: number, uid: string): string => `daily/${day}/e/${uid}`

/** Where the device keeps what a board has last taken from it. */
export const sentKey = (uid: string, board: string): string => `${SENT}${uid}:${board}`

const keysFrom = (prefix: string): string[] => storedKeys().filter(key => key.startsWith(prefix))

/** Of one player, or of all of the device. */
export function forgetSent(uid?: string): void {
  for (const key of keysFrom(uid ? sentKey(uid, '') : SENT)) store(key, null)
}

/** A ban takes all entries, and may be over before the device hears of it: they have to be sent again. */
export async function forgetGone(account: CloudAccount): Promise<void> {
  const prefix = sentKey(account.uid, '')
  const [key] = keysFrom(prefix)
  if (!key) return
  const { status } = await authorised(account, entryPath(key.slice(prefix.length), account.uid))
  if (status === 404) forgetSent(account.uid)
}

/** Whatever the device has sent is among them, since a withdrawal elsewhere may not know of it. */
export function leftOf(uid: string): string[] {
  const paths = parsed(stored(noted(uid)))
  const prefix = sentKey(uid, '')
  const sent = keysFrom(prefix).map(key => entryPath(key.slice(prefix.length), uid))
  return [...new Set([...(Array.isArray(paths) ? paths.map(String) : []), ...sent])]
}

export function noteLeft(uid: string, paths: readonly string[]): void {
  store(noted(uid), paths.length > 0 ? JSON.stringify(paths) : null)
}

/** Fails when something is left, so that nobody believes it gone. `told` hears which share of it is gone. */
export async function deleteLeft(account: CloudAccount, told?: (share: number) => void): Promise<void> {
  const { uid } = account
  if (leftOf(uid).length === 0) return
  const sent = keysFrom(sentKey(uid, ''))
  const achievements = await readDoc(account, 'ach').catch(() => {
    throw new Error(LEFT)
  })
  const known = [parsed(stored('velmora-ach')), achievements]
  const all = [...new Set([...leftOf(uid), ...known.flatMap(state => placesIn(state, uid))])]
  const left = await deleteAll(account, all, rest => {
    noteLeft(uid, rest)
    told?.(1 - rest.length / all.length)
  })
  if (left.length > 0) throw new Error(LEFT)
  for (const key of sent) store(key, null)
}

/** The achievements know the games and the days of all devices. */
function placesIn(achievements: unknown, uid: string): string[] {
  const { v, h } = isObject(achievements) ? achievements : {}
  const boards = Object.entries(isObject(v) ? v : {}).flatMap(([game, values]) =>
    Object.keys(isObject(values) ? values : {}).map(id => boardId(game, { id })),
  )
  const days = Array.isArray(h) ? h.map(Number).filter(Number.isInteger) : []
  return [
    ...boards.filter(Boolean).map(board => entryPath(board, uid)),
    ...days.map(day => dayPath(day, uid)),
  ]
}
