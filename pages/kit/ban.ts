/** Whoever is banned writes nothing that other players see. */
import { baseOf } from '../../cloud/shared/firestore.ts'
import { forgetSent } from '../../cloud/velmora-board/left.ts'
import { api } from './requests.ts'

export const BANNED = 'Du wurdest vom Chat ausgeschlossen.'

/** Fails when it can't be told now. Of somebody banned, the device also forgets what the leaderboards have taken. */
export async function isBanned(uid: string): Promise<boolean> {
  const { ok, status } = await api(`${baseOf(globalThis.VelmoraCloud!.FS)}/chat_ban/${uid}`)
  // players may read a ban of their own, and not that there is none
  if (!ok && status !== 403) throw new Error('load')
  // it went with the ban, and is sent again once that is lifted
  if (ok) forgetSent(uid)
  return ok
}
