/** The messages on the page, with what can be done about each. */
import type { CatalogEntry } from '../../cloud/shared/catalog.ts'
import { element } from '../../cloud/shared/elements.ts'
import type { ChatMessage } from '../../cloud/velmora-chat/message.ts'
import { shortTitle } from '../kit/catalog.ts'

const MOST_SHOWN = 150
/** Whoever has scrolled up further than this is reading. */
const NEAR_END = 80
const SEEKS = /^🎮 Sucht Mitspieler: (.{1,60})$/u

export interface MessageAction {
  icon: string
  label: string
  /** It can be done only once. */
  once?: true
  /** Whether it is done. */
  run(message: ChatMessage, entry: HTMLElement): boolean | Promise<boolean>
}

export interface MessageList {
  clear(): void
  /** Whether there is nothing but notices. */
  empty(): boolean
  /** A message that waited there already moves to its place. */
  add(message: ChatMessage, own: boolean, hidden: boolean, actions: readonly MessageAction[]): void
  /** Shows an own message that is still on its way. */
  addWaiting(message: ChatMessage): void
  /** Takes such a message back; false when it has arrived after all. */
  takeBack(id: string): boolean
  notice(text: string): void
  toEnd(): void
  /** Leaves a line where the entry was. */
  hide(author: string, entry: HTMLElement, ...line: (string | Node)[]): void
  show(author: string): void
}

const clock = new Intl.DateTimeFormat('de-DE', { hour: '2-digit', minute: '2-digit' })

export function createMessageList(host: HTMLElement, games: () => readonly CatalogEntry[]): MessageList {
  const mask = (text: string) => globalThis.VelmoraChatFilter!.mask(text)
  const toEnd = () => {
    host.scrollTop = host.scrollHeight
  }

  function append(entry: HTMLElement): void {
    const following = host.scrollHeight - host.scrollTop - host.clientHeight < NEAR_END
    host.append(entry)
    while (host.childElementCount > MOST_SHOWN) host.firstElementChild!.remove()
    if (following) toEnd()
  }

  function actionButton(
    { icon, label, once, run }: MessageAction,
    message: ChatMessage,
    entry: HTMLElement,
  ): HTMLElement {
    const made = element('button', { type: 'button', title: label, ariaLabel: label }, icon)
    made.addEventListener('click', async () => {
      made.disabled = true
      if ((await run(message, entry)) && once) made.remove()
      made.disabled = false
    })
    return made
  }

  /** Whoever looks for players names a game, which is one press away then. */
  function gameLink(text: string): HTMLElement[] {
    const title = SEEKS.exec(text)?.[1]
    const game = games().find(entry => entry.cloud?.game && shortTitle(entry) === title)
    return game ? [element('a', { className: 'button', href: game.path || './' }, `▶ ${title} öffnen`)] : []
  }

  const entriesBy = (author: string) =>
    Array.from(host.querySelectorAll<HTMLElement>('li')).filter(({ dataset }) => dataset['author'] === author)
  const entryOf = (id: string): HTMLElement | null => host.querySelector(`li[data-id="${CSS.escape(id)}"]`)

  const list: MessageList = {
    clear: () => host.replaceChildren(),
    empty: () => !host.querySelector('li:not(.notice)'),
    toEnd,
    addWaiting(message) {
      list.add(message, true, false, [])
      entryOf(message.id)!.classList.add('waiting')
      toEnd()
    },
    takeBack(id) {
      const entry = entryOf(id)
      if (entry && !entry.classList.contains('waiting')) return false
      entry?.remove()
      return true
    },
    add(message, own, hidden, actions) {
      const { id, u, n, x, t } = message
      const entry = element('li', { className: own ? 'own' : '', hidden })
      Object.assign(entry.dataset, { id, author: u })
      entry.append(
        element(
          'header',
          {},
          element('b', {}, mask(n) || '?'),
          element('time', {}, t ? clock.format(t) : ''),
          ...actions.map(action => actionButton(action, message, entry)),
        ),
        element('p', {}, mask(globalThis.VelmoraChatFilter!.tidy(x))),
        ...gameLink(x),
      )
      const waiting = entryOf(id)
      append(entry)
      waiting?.remove()
    },
    notice: text => append(element('li', { className: 'notice' }, text)),
    hide(author, entry, ...line) {
      for (const each of entriesBy(author)) each.hidden = true
      const notice = element('li', { className: 'notice' }, ...line)
      notice.dataset['author'] = author
      entry.after(notice)
    },
    show(author) {
      for (const each of entriesBy(author)) {
        if (each.classList.contains('notice')) each.remove()
        else each.hidden = false
      }
    },
  }
  return list
}
