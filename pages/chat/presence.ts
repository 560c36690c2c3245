/** Who is in the chat, and telling the others that the player is. */
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { element, show } from '../../cloud/shared/elements.ts'
import { baseOf } from '../../cloud/shared/firestore.ts'
import { visible } from '../../cloud/shared/visible.ts'
import { presentPlayers } from '../kit/present.ts'
import { post } from '../kit/requests.ts'

const BEAT = 60_000
const LOOK = 30_000
const NAMES = 12

export interface PresenceShow {
  /** Beats and looks at once. */
  refresh(): void
  /** Takes the player off the list; `page` when it is being left, which the request outlives. */
  leave(): void
}

export function showPresence(host: HTMLElement, player: CloudAccount, nick: () => string): PresenceShow {
  const chat = globalThis.VelmoraChat!
  const { FS } = globalThis.VelmoraCloud!

  /** The one that the last beat had, since a page that is left can't wait for another. */
  let { token } = player

  async function beat(): Promise<void> {
    token = (await globalThis.VelmoraCloud!.account())?.token ?? token
    if (!document.hidden && nick()) await post(chat.commitUrl(FS), chat.presenceBody(FS, player.uid, nick()))
  }

  async function look(): Promise<void> {
    if (document.hidden) return
    const present = await presentPlayers()
    // a name that needs hiding is none
    const names = present
      .map(({ n }) => visible(n))
      .filter(n => n && globalThis.VelmoraChatFilter!.mask(n) === n)
    const chips = names.slice(0, NAMES).map(name => element('span', {}, name))
    show(host, element('b', {}, `● ${present.length} im Chat`), ...chips)
  }

  const quietly = (action: () => Promise<void>) => () => void action().catch(() => {})
  const timers = [setInterval(quietly(beat), BEAT), setInterval(quietly(look), LOOK)]

  function remove(): void {
    if (!nick()) return
    const address = `${baseOf(FS)}/chat_online/${player.uid}`
    const headers = { Authorization: `Bearer ${token}` }
    fetch(address, { method: 'DELETE', headers, keepalive: true }).catch(() => {})
  }
  addEventListener('pagehide', remove)

  return {
    refresh() {
      // one after the other, so that the player finds themselves on the list
      beat()
        .then(look, look)
        .catch(() => {})
    },
    leave() {
      for (const timer of timers) clearInterval(timer)
      removeEventListener('pagehide', remove)
      remove()
    },
  }
}
