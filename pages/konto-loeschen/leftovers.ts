/** What a player has left in the cloud database. Whatever can't be deleted is passed over. */
import { installation } from '#installation'
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { baseOf } from '../../cloud/shared/firestore.ts'
import { loadCatalog } from '../kit/catalog.ts'

/** Returns how many documents are gone. */
export async function cleanUp({ uid, token }: CloudAccount): Promise<number> {
  const base = baseOf(globalThis.VelmoraCloud!.FS)
  const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' }
  let gone = 0

  async function remove(path: string): Promise<void> {
    const answer = await fetch(`${base}/${path}`, { method: 'DELETE', headers })
    if (answer.ok) gone++
  }

  /** Names are those of whole documents. */
  const removeAll = (names: readonly string[]) =>
    Promise.allSettled(names.map(name => remove(name.split('/documents/')[1]!)))

  async function friends(): Promise<void> {
    const structuredQuery = { from: [{ collectionId: 'f' }], limit: 100 }
    const answer = await fetch(`${base}/friends/${uid}:runQuery`, {
      method: 'POST',
      headers,
      body: JSON.stringify({ structuredQuery }),
    })
    const rows: { document?: { name: string } }[] = answer.ok ? await answer.json() : []
    await removeAll(rows.flatMap(({ document }) => document?.name ?? []))
  }

  async function saves(): Promise<void> {
    const answer = await fetch(`${base}/users/${uid}/saves?pageSize=100`, { headers })
    const { documents = [] }: { documents?: { name: string }[] } = answer.ok ? await answer.json() : {}
    await removeAll(documents.map(({ name }) => name))
  }

  async function boards(): Promise<void> {
    await globalThis.VelmoraBoard?.removeAll((await loadCatalog()) ?? [])
  }

  const own = ['chat_online', 'profiles', ...installation.playerCollections]
  await Promise.allSettled([
    boards(),
    friends(),
    saves(),
    ...own.map(collection => remove(`${collection}/${uid}`)),
  ])
  return gone
}
