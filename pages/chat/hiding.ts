/** Players whom the player doesn't want to read, and the way back to them: at once in their place, later in a list. */
import { element } from '../../cloud/shared/elements.ts'
import type { ChatMessage } from '../../cloud/velmora-chat/message.ts'
import { openDialog } from '../kit/dialog.ts'
import { hiddenPlayers, keepHidden } from '../kit/hidden.ts'
import { button } from '../kit/page.ts'
import { toast } from '../kit/toast.ts'
import type { MessageAction, MessageList } from './message-list.ts'

export interface Hiding {
  action: MessageAction
  /** Whether the author is hidden. */
  hides(message: ChatMessage): boolean
}

/** `opener` shows the list, and is there only while somebody is on it. */
export function createHiding(list: MessageList, opener: HTMLButtonElement): Hiding {
  const players = hiddenPlayers()
  const named = (name: string) => globalThis.VelmoraChatFilter!.mask(name) || 'Spieler'

  function changed(): void {
    keepHidden(players)
    draw()
  }

  function draw(): void {
    opener.hidden = players.size === 0
    opener.textContent = `Ausgeblendete Spieler (${players.size})`
  }

  const wayBack = (uid: string, className?: string) =>
    button(
      'Wieder zeigen',
      () => {
        players.delete(uid)
        list.show(uid)
        changed()
      },
      className,
    )

  function row([uid, name]: [string, string]): HTMLElement {
    const back = wayBack(uid)
    back.addEventListener('click', () => {
      back.disabled = true
      back.textContent = '✓ Zu sehen'
    })
    return element('li', {}, element('span', { className: 'grow' }, named(name)), back)
  }

  opener.addEventListener('click', () => {
    const done = button('Schließen', () => close(), 'main')
    done.autofocus = true
    const title = 'Ausgeblendete Spieler'
    const rows = element('ul', { className: 'rows' }, ...Array.from(players, row))
    const close = openDialog(
      [element('h2', {}, title), rows, element('div', { className: 'buttons' }, done)],
      title,
    )
  })
  draw()

  return {
    action: {
      icon: '🚫',
      label: 'Spieler ausblenden',
      run({ u, n }, entry) {
        players.set(u, n)
        changed()
        list.hide(u, entry, `„${named(n)}“ ist ausgeblendet. `, wayBack(u, 'textual'))
        toast('Spieler ausgeblendet.')
        return true
      },
    },
    hides({ u, n }) {
      if (players.get(u) === '') players.set(u, n)
      return players.has(u)
    },
  }
}
