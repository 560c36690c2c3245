/** Tells the operator of a message. */
import type { ChatMessage } from '../../cloud/velmora-chat/message.ts'
import { post } from '../kit/requests.ts'
import { toast } from '../kit/toast.ts'

/** Milliseconds between two reports, a little more than the database asks for. */
const PAUSE = 5500

let last = Number.NEGATIVE_INFINITY

/** Whether it has arrived. Who reports several in a row waits, instead of being sent away. */
export async function report(room: string, message: ChatMessage, reporter: string): Promise<boolean> {
  const wait = last + PAUSE - performance.now()
  last = Math.max(last + PAUSE, performance.now())
  if (wait > 0) await new Promise(done => setTimeout(done, wait))
  const sent = await send(room, message, reporter).catch(() => false)
  toast(sent ? '⚑ Danke, die Nachricht wurde gemeldet.' : 'Melden gerade nicht möglich.')
  return sent
}

async function send(room: string, message: ChatMessage, reporter: string): Promise<boolean> {
  const chat = globalThis.VelmoraChat!
  const { FS } = globalThis.VelmoraCloud!
  const answerTo = (proven: boolean) =>
    post(chat.commitUrl(FS), chat.reportBody(FS, room, message, reporter, proven))
  const answer = await answerTo(true)
  // its author may have taken it back since
  return answer.ok || (answer.status === 403 && (await answerTo(false)).ok)
}
