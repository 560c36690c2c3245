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
import { login, loginReady } from './sign-in.ts'
import { styleAccount } from './style.ts'

export interface Mount {
  host: HTMLElement
  items: readonly Entry[]
  bars: (() => Bar[]) | undefined
  open: boolean
  button: HTMLButtonElement
  /** Both are on the page only while they are shown. */
  menu: HTMLElement
  error: HTMLElement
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
    menu: element('div', { className: 'lx-acc-m' }),
    error: element('div', { className: 'lx-acc-err', role: 'alert' }),
  }
  shield(made.menu, ...scrollEvents)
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
  if (mount.open) moveFocus(mount.menu, 'first')
}

export function drawMounts(): void {
  for (const mount of mounts) draw(mount)
}

function draw(mount: Mount): void {
  const { host, button, menu, error } = mount
  // whoever sees nothing happen signs out once more
  const user = session.logout ? null : currentUser()
  if (!user) mount.open = false
  const pairing = !user && inApp() ? (cloud()?.pairInfo() ?? null) : null
  host.classList.toggle('lx-acc-dark', hasLightText(host))
  drawButton(button, user, mount.open || pairing !== null)

  if (user && mount.open) {
    drawAccountMenu(menu, user, mount, () => close(mount))
    loadSummary().then(news => {
      if (news) drawMounts()
    })
  } else if (pairing) {
    drawPairingMenu(menu, pairing.link, session.error)
  }
  attach(menu, host, mount.open || pairing !== null)

  error.textContent = session.error
  attach(error, host, !user && !pairing && session.error !== '')
  place(mount)
}

function attach(floating: HTMLElement, host: HTMLElement, shown: boolean): void {
  if (!shown) floating.remove()
  else if (!floating.isConnected) raise(floating, host)
}

/** As pages with a dark background do. */
function hasLightText(host: HTMLElement): boolean {
  const channels =
    getComputedStyle(host)
      .color.match(/[\d.]+/g)
      ?.slice(0, 3) ?? []
  return channels.reduce((sum, channel) => sum + Number(channel), 0) > 3 * 128
}

function drawButton(button: HTMLButtonElement, user: AccountUser | null, open: boolean): void {
  const busy = !user && (session.login !== null || session.logout !== null || !loginReady())
  const name = user ? user.name.trim().split(/\s+/)[0]! : busy ? 'Anmelden …' : 'Anmelden'
  button.ariaLabel = user ? `Konto von ${user.name}` : 'Mit Google anmelden'
  button.ariaExpanded = String(open)
  button.disabled = busy
  button.classList.toggle('lx-acc-in', user !== null)
  show(button, user ? avatar(user) : googleLogo('lx-acc-g'), element('span', { className: 'lx-acc-n' }, name))
}

function place({ menu, error, button }: Mount): void {
  if (menu.isConnected) placeMenu(menu, button)
  if (error.isConnected) placeBox(error, button)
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
  // on their way down, since a page or a game may keep events from coming up again
  addEventListener('click', ({ target }) => leave(target as Node), { capture: true })
  addEventListener(
    'keydown',
    ({ key }) => {
      if (key === 'Escape') mounts.filter(({ open }) => open).forEach(close)
    },
    { capture: true },
  )
}

/** Closes the menus that a click went past; an error has been read by then. */
function leave(clicked: Node): void {
  if (!session.error && !mounts.some(({ open }) => open)) return
  const inside = mounts.find(({ host }) => host.contains(clicked))
  if (!inside) session.error = ''
  for (const mount of mounts) mount.open &&= mount === inside
  drawMounts()
}
