/** The account button of a page's header, with its menu. */
import type { AccountUser } from '../shared/account.ts'
import { inApp } from '../shared/app-mode.ts'
import { element, raise, scrollEvents, shield, show } from '../shared/elements.ts'
import { googleLogo } from '../shared/google-logo.ts'
import { avatar } from './avatar.ts'
import { type Bar, loadSummary } from './bars.ts'
import { type Entry, standardItems } from './entries.ts'
import { drawAccountMenu, drawPairingMenu, moveFocus } from './menu.ts'
import { cloud } from './neighbours.ts'
import { placeBox, placeMenu } from './place.ts'
import { currentUser, session } from './session.ts'
import { login } from './sign-in.ts'
import { styleAccount } from './style.ts'

export interface Mount {
  host: HTMLElement
  items: readonly Entry[]
  bars: (() => Bar[]) | undefined
  open: boolean
  button: HTMLButtonElement
  /** Null while nothing is shown under the button. */
  menu: HTMLElement | null
  error: HTMLElement | null
}

export interface MountOptions {
  /** Where the collection's pages lie; see `standardItems`. */
  base?: string
  items?: readonly Entry[]
  bars?: () => Bar[]
}

const mounts: Mount[] = []

export function mount(target: Element | string, { base, items = [], bars }: MountOptions = {}): Mount | null {
  const host = typeof target === 'string' ? document.querySelector<HTMLElement>(target) : target
  if (!(host instanceof HTMLElement)) return null
  styleAccount()
  host.classList.add('lx-acc')
  const button = element('button', { type: 'button', className: 'lx-acc-b', ariaHasPopup: 'menu' })
  const made: Mount = {
    host,
    items: [...items, ...(items.length ? ['-' as const] : []), ...standardItems(base)],
    bars,
    open: false,
    button,
    menu: null,
    error: null,
  }
  button.addEventListener('click', event => {
    event.stopPropagation()
    press(made)
  })
  host.replaceChildren(button)
  mounts.push(made)
  draw(made)
  return made
}

function press(mount: Mount): void {
  if (!currentUser()) {
    login()
    return
  }
  mount.open = !mount.open
  draw(mount)
  if (mount.menu) moveFocus(mount.menu, 'first')
}

export function drawMounts(): void {
  for (const mount of mounts) draw(mount)
}

function draw(mount: Mount): void {
  const user = currentUser()
  if (!user) mount.open = false
  const pairing = !user && inApp() ? (cloud()?.pairInfo() ?? null) : null
  const shown = mount.open || pairing !== null
  mount.host.classList.toggle('lx-acc-dark', hasLightText(mount.host))
  drawButton(mount.button, user, shown)

  mount.menu = keep(mount, mount.menu, shown, 'lx-acc-m')
  if (mount.menu) {
    if (user) drawAccountMenu(mount.menu, user, mount, () => close(mount))
    else drawPairingMenu(mount.menu, pairing!.link, session.error)
  }
  if (mount.menu && user) {
    loadSummary().then(news => {
      if (news) drawMounts()
    })
  }

  const failed = !user && !shown && session.error !== ''
  mount.error = keep(mount, mount.error, failed, 'lx-acc-err')
  if (mount.error) mount.error.textContent = session.error
  place(mount)
}

/** As pages with a dark background do. */
function hasLightText(host: HTMLElement): boolean {
  const channels =
    getComputedStyle(host)
      .color.match(/[\d.]+/g)
      ?.slice(0, 3) ?? []
  return channels.reduce((sum, channel) => sum + Number(channel), 0) > 3 * 128
}

/** Makes or removes what floats under the button. */
function keep({ host }: Mount, floating: HTMLElement | null, shown: boolean, className: string) {
  if (!shown) floating?.remove()
  if (!shown || floating) return shown ? floating : null
  const made = element('div', { className })
  if (className === 'lx-acc-err') made.role = 'alert'
  else shield(made, ...scrollEvents)
  raise(made, host)
  return made
}

function drawButton(button: HTMLButtonElement, user: AccountUser | null, open: boolean): void {
  const busy = !user && session.login !== null
  const name = user ? user.name.trim().split(/\s+/)[0]! : busy ? 'Anmelden …' : 'Anmelden'
  button.ariaLabel = user ? `Konto von ${user.name}` : 'Mit Google anmelden'
  button.ariaExpanded = String(open)
  button.disabled = busy
  button.classList.toggle('lx-acc-in', user !== null)
  show(button, user ? avatar(user) : googleLogo('lx-acc-g'), element('span', { className: 'lx-acc-n' }, name))
}

function place({ menu, error, button }: Mount): void {
  if (menu) placeMenu(menu, button)
  if (error) placeBox(error, button)
}

function close(mount: Mount): void {
  mount.open = false
  draw(mount)
  mount.button.focus({ preventScroll: true })
}

/** What the page tells all menus at once. */
export function followPage(): void {
  const placeAll = () => mounts.forEach(place)
  addEventListener('resize', placeAll)
  addEventListener('scroll', placeAll, { capture: true, passive: true })
  // while it goes down, since a page or a game may keep an event from coming up again
  addEventListener(
    'click',
    ({ target }) => {
      const left = mounts.filter(({ open, host }) => open && !host.contains(target as Node))
      for (const mount of left) mount.open = false
      left.forEach(draw)
    },
    { capture: true },
  )
  addEventListener(
    'keydown',
    ({ key }) => {
      if (key === 'Escape') mounts.filter(({ open }) => open).forEach(close)
    },
    { capture: true },
  )
}
