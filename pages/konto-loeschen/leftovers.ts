/** What a player has left in the cloud database. */
import { installation } from '#installation'
import type { CloudAccount } from '../../cloud/shared/account.ts'
import type { Answer } from '../../cloud/shared/ask.ts'
import type { CatalogEntry } from '../../cloud/shared/catalog.ts'
import { text } from '../../cloud/shared/firestore.ts'
import { isObject, parsed, stored } from '../../cloud/shared/local-store.ts'
import { deleteAll } from '../../cloud/velmora-board/delete.ts'
import { authorised } from '../../cloud/velmora-board/player.ts'
import { readDoc } from '../../cloud/velmora-board/user-docs.ts'
import { gameRoom, ROOMS } from '../../cloud/velmora-chat/rooms.ts'
import { dayIndex, dayNum } from '../../cloud/velmora-engage/days.ts'
import { statId } from '../../cloud/velmora-engage/stats.ts'
import { loadCatalog } from '../kit/catalog.ts'

/** Each names the last document of its kind that the player has sent. */
const GUARDS = ['chat_last', 'invite_last', 'report_last', 'bug_last']
/** Documents of one listing. */
const PAGE = 100
const DAY = 86_400_000
/** So many days on which anything was played the achievements remember, the latest ones. */
const REMEMBERED = 400
/** However early a wrong clock says that a game was first played. */
const MOST_DAYS = 2000
/** Days of play on which a device may not have told the achievements yet of a game that it tried last. */
const LATEST = 30

/**
 * Returns how many documents are gone. Fails when something may be left: only its player can delete it, and without
 * the account there is no such player.
 */
export async function cleanUp(account: CloudAccount): Promise<number> {
  const { uid } = account
  let gone = 0

  /** What was never there doesn't count. */
  async function remove(path: string): Promise<void> {
    const answer = await authorised(account, `${path}?currentDocument.exists=true`, { method: 'DELETE' })
    if (answer.ok) gone++
    else if (answer.status !== 404) throw new Error(path)
  }

  async function removeWhole(paths: readonly string[]): Promise<void> {
    // years of play take hundreds of requests, and a phone loses one now and then
    const left = await deleteAll(account, await deleteAll(account, paths))
    if (left.length > 0) throw new Error(left[0])
  }

  /** `list` gives a page of documents. */
  async function removeListed(list: () => Promise<Answer>): Promise<void> {
    const answer = await list()
    if (!answer.ok) throw new Error(String(answer.status))
    const paths = pathsIn(await answer.json())
    await removeWhole(paths)
    gone += paths.length
    if (paths.length === PAGE) await removeListed(list)
  }

  const removeFound = (parent: string, collectionId: string, where?: object) => {
    const structuredQuery = { from: [{ collectionId }], where, limit: PAGE }
    const options = { method: 'POST', body: JSON.stringify({ structuredQuery }) }
    return removeListed(() => authorised(account, `${parent}:runQuery`, options))
  }

  try {
    const games = await loadCatalog()
    if (!games) throw new Error('catalog')
    const written = { fieldFilter: { field: { fieldPath: 'u' }, op: 'EQUAL', value: text(uid) } }
    const rooms = [
      ...ROOMS.map(({ id }) => id),
      ...games.flatMap(({ cloud }) => (cloud ? gameRoom(cloud.game) : [])),
    ]
    const achievements = await readDoc(account, 'ach')
    await Promise.all([
      globalThis.VelmoraBoard!.removeAll(games),
      ...rooms.map(room => removeFound(`chat/${room}`, 'm', written)),
      remove(`profiles/${uid}`),
      remove(`chat_online/${uid}`),
      removeFound(`friends/${uid}`, 'f'),
      removeFound(`invites/${uid}`, 'i'),
      removeWhole(playTimes(games, achievements, uid)),
    ])
    // they tell where all the rest is, so they go last
    await removeListed(() => authorised(account, `users/${uid}/saves?pageSize=${PAGE}`))
  } catch {
    throw new Error(
      'Es konnte noch nicht alles gelöscht werden, deshalb besteht dein Konto noch. Bitte versuche es noch einmal.',
    )
  }
  // other games may keep theirs to themselves, and a guard of the last minute still stands
  const others = [...installation.playerCollections, ...GUARDS]
  await Promise.allSettled(others.map(collection => remove(`${collection}/${uid}`)))
  return gone
}

/** A listing holds documents, a query's answer one in each row. */
function pathsIn(answer: { documents?: { name: string }[] } | { document?: { name: string } }[]): string[] {
  const documents = Array.isArray(answer)
    ? answer.flatMap(({ document }) => document ?? [])
    : answer.documents
  return (documents ?? []).map(({ name }) => name.split('/documents/')[1]!)
}

/** The days between, the latest ones first. */
function daysFrom(first: number, end: number): number[] {
  const length = Math.min(MOST_DAYS, Math.max(0, dayIndex(end) - dayIndex(first)))
  return Array.from({ length }, (_, ago) => later(end, -1 - ago))
}

const later = (day: number, days: number): number =>
  dayNum(new Date(Math.floor(day / 10_000), (Math.floor(day / 100) % 100) - 1, (day % 100) + days))

/** The rows that count how long each game was played on each day. They can't be listed, so every possible one goes. */
function playTimes(games: readonly CatalogEntry[], achievements: unknown, uid: string): string[] {
  const known = [achievements, parsed(stored('velmora-ach')), parsed(stored('velmora-seen'))].filter(isObject)
  const lists = known.map(({ d }) => (Array.isArray(d) ? d.map(Number) : []))
  // who plays at midnight is counted on the next day, too
  const days = lists.flat().flatMap(day => [day, later(day, 1)])
  // any day before those of a full list may have been forgotten
  const full = lists.filter(({ length }) => length >= REMEMBERED)
  const end = Math.max(...full.map(list => Math.min(...list)))
  const rows = known.flatMap(({ g }) =>
    Object.entries(isObject(g) ? g : {}).flatMap(([game, since]) => {
      const first = dayNum(new Date(Number(since) - DAY))
      const forgotten = full.length > 0 ? daysFrom(first, end) : []
      return [...days.filter(day => day >= first), ...forgotten].map(day => statId(game, day, uid))
    }),
  )
  const latest = [...new Set(days)].sort((a, b) => b - a).slice(0, LATEST)
  const untold = games.flatMap(({ cloud }) => (cloud ? latest.map(day => statId(cloud.game, day, uid)) : []))
  return Array.from(new Set([...rows, ...untold]), row => `stats/${row}`)
}
