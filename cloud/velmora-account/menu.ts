/** The menu's inside. */
import type { AccountUser } from '../shared/account.ts'
import { element, show } from '../shared/elements.ts'
import { avatar } from './avatar.ts'
import { type Bar, drawBars } from './bars.ts'
import type { Action, Entry } from './entries.ts'
import { cloud } from './neighbours.ts'
import { logout } from './sign-in.ts'

export function drawAccountMenu(
  menu: HTMLElement,
  user: AccountUser,
  { items, bars }: { items: readonly Entry[]; bars: (() => Bar[]) | undefined },
  close: () => void,
): void {
  const who = element('div', {}, element('b', {}, user.name), element('small', {}, 'Mit Google angemeldet'))
  const entries: Entry[] = [...items, '-', { icon: '⎋', label: 'Abmelden', fn: logout }]
  show(
    menu,
    element('div', { className: 'lx-acc-h' }, avatar(user), who),
    drawBars(bars),
    drawEntries(entries, close),
  )
}

export function drawPairingMenu(menu: HTMLElement, link: string, error: string): void {
  const note =
    'Öffne diesen Link im Browser (auch auf einem anderen Gerät), melde dich mit Google an und komm hierher zurück. Die App erkennt es automatisch.'
  const entries: Entry[] = [
    { note },
    { icon: '🌐', label: 'Link im Browser öffnen', href: link, blank: true },
    { icon: '⧉', label: 'Link kopieren', fn: () => navigator.clipboard.writeText(link).catch(() => {}) },
    { icon: '✕', label: 'Abbrechen', fn: () => cloud()?.cancelPair() },
  ]
  const failure = element('div', { className: 'lx-acc-note lx-acc-bad', role: 'alert' }, error)
  show(
    menu,
    ...(error ? [failure] : []),
    drawEntries(entries, () => {}),
  )
}

function drawEntries(entries: readonly Entry[], close: () => void): HTMLElement {
  const list = element('div', { className: 'lx-acc-list', role: 'menu', ariaLabel: 'Konto' })
  list.append(...entries.map(entry => drawEntry(entry, close)))
  list.addEventListener('keydown', event => {
    const step = steps[event.key]
    if (!step) return
    event.preventDefault()
    event.stopPropagation()
    moveFocus(list, step)
  })
  return list
}

function drawEntry(entry: Entry, close: () => void): HTMLElement {
  if (entry === '-' || 'sep' in entry) return element('div', { className: 'lx-acc-sep', role: 'separator' })
  if ('note' in entry) return element('div', { className: 'lx-acc-note', role: 'note' }, entry.note)
  const drawn = drawAction(entry)
  const icon = element('span', { className: 'lx-acc-icon', ariaHidden: 'true' }, entry.icon ?? '')
  drawn.append(icon, element('span', {}, entry.label))
  drawn.addEventListener('click', event => {
    if (entry.fn) event.preventDefault()
    close()
    entry.fn?.()
  })
  return drawn
}

function drawAction({ href, blank }: Action): HTMLElement {
  const common = { className: 'lx-acc-i', role: 'menuitem' }
  if (!href) return element('button', { ...common, type: 'button' })
  return element('a', { ...common, href, ...(blank && { target: '_blank', rel: 'noopener' }) })
}

type Step = 'first' | 'last' | 1 | -1

const steps: Readonly<Record<string, Step>> = { ArrowDown: 1, ArrowUp: -1, Home: 'first', End: 'last' }

export function moveFocus(menu: HTMLElement, step: Step): void {
  const entries = [...menu.querySelectorAll<HTMLElement>('[role=menuitem]')]
  const at = entries.indexOf(document.activeElement as HTMLElement)
  const next = step === 'first' ? 0 : step === 'last' ? -1 : (at + step) % entries.length
  entries.at(next)?.focus()
}
