/** What the operator does about a message or its author. */
import { baseOf, commitUrl } from '../../cloud/shared/firestore.ts'
import { banBody } from '../../cloud/velmora-chat/moderation.ts'
import { confirmed } from './dialog.ts'
import { api, post } from './requests.ts'
import { toast } from './toast.ts'

export const messageAddress = (room: string, id: string): string =>
  `${baseOf(globalThis.VelmoraCloud!.FS)}/chat/${room}/m/${id}`

/** Whether the message is gone. */
export async function removeMessage(room: string, id: string): Promise<boolean> {
  const gone = await succeeds(() => api(messageAddress(room, id), { method: 'DELETE' }))
  if (!gone) toast('Löschen nicht möglich.')
  return gone
}

/** Whether the player is banned. */
export async function ban(uid: string, question: string): Promise<boolean> {
  if (!(await confirmed(question, 'Ausschließen'))) return false
  const { FS } = globalThis.VelmoraCloud!
  const sent = await succeeds(() => post(commitUrl(FS), banBody(FS, uid)))
  toast(sent ? '⛔ Gesperrt.' : 'Sperren nicht möglich.')
  return sent
}

async function succeeds(request: () => Promise<Response>): Promise<boolean> {
  try {
    return (await request()).ok
  } catch {
    return false
  }
}
