/** What a player has left in the cloud database. Whatever can't be deleted is passed over. */
import { installation } from '#installation'
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { baseOf, text } from '../../cloud/shared/firestore.ts'
import { isObject, parsed, stored } from '../../cloud/shared/local-store.ts'
import { loadCatalog } from '../kit/catalog.ts'

const ROOMS = ['lobby', 'mitspieler', 'tipps']

/** Returns how many documents are gone. */
export async function cleanUp({ uid, token }: CloudAccount): Promise<number> {
  const base = baseOf(globalThis.VelmoraCloud!.FS)
  const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' }
  const games = (await loadCatalog()) ?? []
  let gone = 0

  /** What was never there doesn't count. */
  async function remove(path: string): Promise<void> {
    const answer = await fetch(`${base}/${path}?currentDocument.exists=true`, { method: 'DELETE', headers })
    if (answer.ok) gone++
  }

  /** Names are those of whole documents. */
  const removeAll = (names: readonly string[]) =>
    Promise.allSettled(names.map(name => remove(name.split('/documents/')[1]!)))

  async function removeFound(parent: string, collectionId: string, where?: object): Promise<void> {
    const structuredQuery = { from: [{ collectionId }], where, limit: 100 }
    const answer = await fetch(`${base}/${parent}:runQuery`, {
      method: 'POST',
      headers,
      body: JSON.stringify({ structuredQuery }),
    })
    const rows: { document?: { name: string } }[] = answer.ok ? await answer.json() : []
    const names = rows.flatMap(({ document }) => document?.name ?? [])
    const before = gone
    await removeAll(names)
    // there may be more, as long as they can be deleted
    if (names.length === 100 && gone > before) await removeFound(parent, collectionId, where)
  }

  async function saves(): Promise<void> {
    const answer = await fetch(`${base}/users/${uid}/saves?pageSize=100`, { headers })
    const { documents = [] }: { documents?: { name: string }[] } = answer.ok ? await answer.json() : {}
    await removeAll(documents.map(({ name }) => name))
  }

  /** The daily challenge shows the player's name on every day on which they took part. */
  async function challenges(): Promise<void> {
    const shared = await globalThis.VelmoraBoard?.getUserDoc('ach').catch(() => null)
    const days = [shared, parsed(stored('velmora-ach'))].flatMap(state =>
      isObject(state) && Array.isArray(state['h']) ? state['h'].map(Number) : [],
    )
    await Promise.allSettled(Array.from(new Set(days), day => remove(`daily/${day}/e/${uid}`)))
  }

  const written = { fieldFilter: { field: { fieldPath: 'u' }, op: 'EQUAL', value: text(uid) } }
  const rooms = [...ROOMS, ...games.flatMap(({ cloud }) => (cloud ? `g-${cloud.game}` : []))]
  const own = ['chat_online', 'profiles', ...installation.playerCollections]
  // the days stand among the saves
  await challenges()
  await Promise.allSettled([
    globalThis.VelmoraBoard?.removeAll(games),
    removeFound(`friends/${uid}`, 'f'),
    removeFound(`invites/${uid}`, 'i'),
    saves(),
    ...rooms.map(room => removeFound(`chat/${room}`, 'm', written)),
    ...own.map(collection => remove(`${collection}/${uid}`)),
  ])
  return gone
}
