/** Small records that only their owner reads and writes. */

import type { CloudAccount } from '../shared/account.ts'
import { simple, text, whole } from '../shared/firestore.ts'
import { parsed } from '../shared/local-store.ts'
import { authorised, cloud, player } from './player.ts'

const pathOf = (uid: string, name: string): string => `users/${uid}/saves/__${name}`

/** Null when there is none; fails with "load", so that nobody takes a failure for an empty record. */
export async function getUserDoc(name: string): Promise<unknown> {
  const account = await player()
  if (!account || !cloud()?.FS) return null
  try {
    return await readDoc(account, name)
  } catch {
    throw new Error('load')
  }
}

export async function readDoc(account: CloudAccount, name: string): Promise<unknown> {
  const answer = await authorised(account, pathOf(account.uid, name))
  if (answer.status === 404) return null
  if (!answer.ok) throw new Error(String(answer.status))
  const { fields } = await answer.json()
  return parsed(String(simple(fields)['d'] ?? '')) ?? null
}

export async function putUserDoc(name: string, record: unknown): Promise<void> {
  const account = await player()
  if (!account || !cloud()?.FS) throw new Error('login')
  if (!(await writeDoc(account, name, record))) throw new Error('save')
}

export async function writeDoc(account: CloudAccount, name: string, record: unknown): Promise<boolean> {
  const fields = { d: text(JSON.stringify(record)), t: whole(Date.now()) }
  const options = { method: 'PATCH', body: JSON.stringify({ fields }) }
  return (await authorised(account, pathOf(account.uid, name), options)).ok
}
