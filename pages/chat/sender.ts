/** Sends messages, as long as they are friendly and not too many. */
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { refusal } from '../kit/nickname.ts'
import { readable } from '../kit/operator.ts'
import { post } from '../kit/requests.ts'

const PAUSE = 2600
const REPEATED_AFTER = 30_000
const BANNED = 'Du wurdest vom Chat ausgeschlossen.'

export interface Sender {
  banned: boolean
  /** Fails with what the player should know. */
  send(player: CloudAccount, nick: string, room: string, typed: string): Promise<void>
  reset(): void
}

export function createSender(): Sender {
  const chat = globalThis.VelmoraChat!
  const { FS } = globalThis.VelmoraCloud!
  let last = { text: '', at: 0 }

  return {
    banned: false,
    reset() {
      last = { text: '', at: 0 }
      this.banned = false
    },
    async send(player, nick, room, typed) {
      if (this.banned) throw new Error(BANNED)
      const { ok, reason, text } = globalThis.VelmoraChatFilter!.check(typed)
      if (!ok) throw new Error(refusal(reason))
      const since = Date.now() - last.at
      if (since < PAUSE) throw new Error('Langsam – bitte eine Sekunde warten.')
      if (text === last.text && since < REPEATED_AFTER)
        throw new Error('Diese Nachricht hast du gerade schon geschrieben.')
      last = { text, at: Date.now() }

      const { body } = chat.sendBody(FS, room, player.uid, nick, text)
      const answer = await post(chat.commitUrl(FS), body)
      if (answer.ok) return
      if (answer.status !== 403 && answer.status !== 400) throw new Error('Senden gerade nicht möglich.')
      this.banned = await readable(`chat_ban/${player.uid}`).catch(() => false)
      throw new Error(
        this.banned
          ? BANNED
          : 'Senden nicht möglich – zu schnell oder keine Berechtigung. Bitte kurz warten.',
      )
    },
  }
}
