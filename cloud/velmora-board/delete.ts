/** Deletes documents of the cloud database, many with one request. */
import type { CloudAccount } from '../shared/account.ts'
import { commitUrl, docName } from '../shared/firestore.ts'
import { cloud, send } from './player.ts'

/** Documents in one request, and requests at once. */
const TOGETHER = 100
const AT_ONCE = 4

/** Never fails: it returns what is left, and tells it after every request that succeeds. */
export async function deleteAll(
  account: CloudAccount,
  paths: readonly string[],
  told?: (left: string[]) => void,
): Promise<string[]> {
  const { FS } = cloud()!
  const left = new Set(paths)
  const waiting = [...left]

  async function deleteSome(): Promise<void> {
    while (waiting.length > 0) {
      const some = waiting.splice(0, TOGETHER)
      const body = JSON.stringify({ writes: some.map(path => ({ delete: docName(FS, path) })) })
      const answer = await send(account, commitUrl(FS), { method: 'POST', body }).catch(() => null)
      if (!answer?.ok) continue
      for (const path of some) left.delete(path)
      told?.([...left])
    }
  }
  await Promise.all(Array.from({ length: AT_ONCE }, deleteSome))
  return [...left]
}
