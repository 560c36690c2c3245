/** Sends messages, as long as they are friendly and not too many. */
import type { CloudAccount } from '../../cloud/shared/account.ts'
import type { Answer } from '../../cloud/shared/ask.ts'
import { isRecent } from '../../cloud/shared/local-store.ts'
import type { ChatMessage } from '../../cloud/velmora-chat/message.ts'
import { BANNED, isBanned } from '../kit/ban.ts'
import { refusal } from '../kit/nickname.ts'
import { post } from '../kit/requests.ts'

const PAUSE = 2600
const REPEATED_AFTER = 30_000

export interface Sender {
  banned: boolean
  /** The text as it may go out; fails with what the player should know. */
  check(typed: string): string
  /** Fails with what the player should know. */
  send(player: CloudAccount, room: string, message: ChatMessage): Promise<void>
  reset(): void
}

export function createSender(): Sender {
  const chat = globalThis.VelmoraChat!
  const { FS } = globalThis.VelmoraCloud!
  let last = { text: '', at: 0 }

  async function failureOf({ ok, status }: Answer, { uid }: CloudAccount): Promise<string> {
    if (ok) return ''
    if (status !== 403 && status !== 400) return 'Senden gerade nicht möglich.'
    sender.banned = await isBanned(uid).catch(() => false)
    return sender.banned
      ? BANNED
      : 'Senden nicht möglich – zu schnell oder keine Berechtigung. Bitte kurz warten.'
  }

  const sender: Sender = {
    banned: false,
    reset() {
      last = { text: '', at: 0 }
      sender.banned = false
    },
    check(typed) {
      if (sender.banned) throw new Error(BANNED)
      const { ok, reason, text } = globalThis.VelmoraChatFilter!.check(typed)
      if (!ok) throw new Error(refusal(reason))
      if (isRecent(last.at, PAUSE)) throw new Error('Langsam – bitte eine Sekunde warten.')
      if (text === last.text && isRecent(last.at, REPEATED_AFTER))
        throw new Error('Diese Nachricht hast du gerade schon geschrieben.')
      last = { text, at: Date.now() }
      return text
    },
    async send(player, room, { id, n, x }) {
      try {
        const { body } = chat.sendBody(FS, room, player.uid, n, x, id)
        const failure = await failureOf(await post(chat.commitUrl(FS), body), player)
        if (failure) throw new Error(failure)
      } catch (error) {
        // nobody has read it, so it may be written again; and without a line, nobody was too fast
        if (last.text === x) last = { text: '', at: error instanceof TypeError ? 0 : last.at }
        throw error
      }
    },
  }
  return sender
}
