/** The messages of one room, as they come in. */
import type { ChatMessage } from '../../cloud/velmora-chat/message.ts'
import { post } from '../kit/requests.ts'
import { failure } from '../kit/texts.ts'

/** Milliseconds between two questions: in a lively room, and after some that brought nothing. */
const LIVELY = 4000
const QUIET = 12_000
const CALM_AFTER = 6
const MOST_CALM = 20

export interface Feed {
  /** Asks at once: somebody has just written, or come back. */
  wake(): void
  stop(): void
}

interface Listener {
  /** Messages that weren't there before; `first` for those that the room opens with. */
  messages(fresh: readonly ChatMessage[], first: boolean): void
  /** Empty when all is well again. */
  problem(text: string): void
}

/** Asks again and again until it is stopped, but not while the page is hidden. */
export function openFeed(room: string, listener: Listener): Feed {
  const chat = globalThis.VelmoraChat!
  const { FS } = globalThis.VelmoraCloud!
  const seen = new Set<string>()
  let last = ''
  let opened = false
  let calm = 0
  let stopped = false
  let asking = false
  /** Something has happened since the question that is under way. */
  let again = false
  let timer: ReturnType<typeof setTimeout> | undefined

  async function ask(): Promise<void> {
    const answer = await post(chat.roomQueryUrl(FS, room), chat.listQuery(last))
    if (answer.status === 401 || answer.status === 403)
      throw new Error('Kein Zugriff auf den Chat (bitte neu anmelden).')
    if (!answer.ok) throw new Error('Chat gerade nicht erreichbar.')
    const rows = chat.parse(await answer.json())
    if (stopped) return
    const fresh = rows.filter(({ id }) => !seen.has(id))
    for (const { id, ts } of fresh) {
      seen.add(id)
      if (ts > last) last = ts
    }
    calm = fresh.length > 0 ? 0 : Math.min(MOST_CALM, calm + 1)
    listener.problem('')
    listener.messages(fresh, !opened)
    opened = true
  }

  async function poll(): Promise<void> {
    clearTimeout(timer)
    again = asking
    if (stopped || asking || document.hidden) return
    asking = true
    let pause = QUIET
    try {
      await ask()
      if (calm <= CALM_AFTER) pause = LIVELY
    } catch (error) {
      if (!stopped) listener.problem(failure(error))
    }
    asking = false
    if (!stopped) timer = setTimeout(poll, again ? 0 : pause)
  }

  poll()
  return {
    wake() {
      calm = 0
      poll()
    },
    stop() {
      stopped = true
      clearTimeout(timer)
    },
  }
}
