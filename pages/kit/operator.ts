/** Whether the player runs this site. It decides only what is shown: the database checks the right itself. */

import { installation } from '#installation'
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { baseOf } from '../../cloud/shared/firestore.ts'
import { api } from './requests.ts'

export async function isOperator({ uid }: CloudAccount): Promise<boolean> {
  const email = globalThis.VelmoraCloud!.user()?.email?.toLowerCase()
  const known = Boolean(email) && email === installation.operatorEmail.toLowerCase()
  if (known) return true
  const answer = await api(`${baseOf(globalThis.VelmoraCloud!.FS)}/chat_admin/${uid}`).catch(() => null)
  return answer?.ok === true
}
