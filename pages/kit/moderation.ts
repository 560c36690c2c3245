/** What the operator does about a message or its author. */
import type { Answer } from '../../cloud/shared/ask.ts'
import { baseOf, commitUrl } from '../../cloud/shared/firestore.ts'
import { deleteAll } from '../../cloud/velmora-board/delete.ts'
import { publicPlaces } from '../../cloud/velmora-board/withdrawal.ts'
import { banBody } from '../../cloud/velmora-chat/moderation.ts'
import { loadCatalog } from './catalog.ts'
import { confirmed } from './dialog.ts'
import { api, post } from './requests.ts'
import { toast } from './toast.ts'

export const messageAddress = (room: string, id: string): string =>
  `${baseOf(globalThis.VelmoraCloud!.FS)}/chat/${room}/m/${id}`

/** Whether the message is gone. */
export async function removeMessage(room: string, id: string, question: string): Promise<boolean> {
  if (!(await confirmed(question, 'Löschen'))) return false
  const gone = await succeeds(() => api(messageAddress(room, id), { method: 'DELETE' }))
  if (!gone) toast('Löschen nicht möglich.')
  return gone
}

/** Whether the player is banned, and gone from every list. */
export async function ban(uid: string, question: string): Promise<boolean> {
  if (!(await confirmed(question, 'Ausschließen'))) return false
  const { FS } = globalThis.VelmoraCloud!
  const sent = await succeeds(() => post(commitUrl(FS), banBody(FS, uid)))
  const gone = sent && (await removeEntries(uid).catch(() => false))
  toast(gone ? '⛔ Gesperrt.' : sent ? LEFT : 'Sperren nicht möglich.')
  return gone
}

const LEFT = '⛔ Gesperrt. In Ranglisten steht der Name noch: bitte noch einmal sperren.'

async function removeEntries(uid: string): Promise<boolean> {
  const [operator, games] = [await globalThis.VelmoraCloud!.account(), await loadCatalog()]
  return (
    operator !== null && games !== null && (await deleteAll(operator, publicPlaces(games, uid))).length === 0
  )
}

async function succeeds(request: () => Promise<Answer>): Promise<boolean> {
  try {
    return (await request()).ok
  } catch {
    return false
  }
}
