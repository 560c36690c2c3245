/** Shows a page of the collection over a page of somebody else. */
import { installation } from '#installation'
import { element } from '../shared/elements.ts'
import { cloud } from './neighbours.ts'
import { currentUser, emit, forgetSession, token } from './session.ts'
import { styleOverlay } from './style.ts'

const permissions = [
  'fullscreen',
  'autoplay',
  'gamepad',
  'accelerometer',
  'gyroscope',
  'microphone',
  'camera',
  'clipboard-write',
  'web-share',
  'screen-wake-lock',
].join('; ')

interface Overlay {
  layer: HTMLDialogElement
  title: HTMLElement
  frame: HTMLIFrameElement
}

let overlay: Overlay | undefined

export function openPage(address: string, title: string): void {
  overlay ??= build()
  overlay.title.textContent = title
  load(overlay, address)
  if (!overlay.layer.open) overlay.layer.showModal()
}

function build(): Overlay {
  styleOverlay()
  const title = element('h2', { className: 'lx-acc-page-title', id: 'lx-acc-page-title' })
  const close = element('button', { type: 'button' }, '✕ Schließen')
  close.addEventListener('click', () => layer.close())
  const frame = element('iframe')
  const layer = element(
    'dialog',
    { className: 'lx-acc-page', role: 'dialog', ariaModal: 'true' },
    element('header', {}, title, close),
    frame,
  )
  layer.setAttribute('aria-labelledby', title.id)
  document.body.append(layer)

  const built = { layer, title, frame }
  layer.addEventListener('close', () => {
    // by now the next page may be open
    if (!layer.open) load(built, 'about:blank')
  })
  addEventListener('message', ({ source, origin, data }) => {
    if (!layer.open || source !== built.frame.contentWindow) return
    // the player may have followed a link out of our pages
    if (origin !== new URL(built.frame.src).origin && !installation.trustedOrigins.includes(origin)) return
    const type = data?.type ?? data
    if (type === 'ludovista:close') layer.close()
    if (type === 'ludovista:account-deleted') accountDeleted()
    if (type === 'velmora-account-hello') greet(source as Window, origin)
  })
  return built
}

/** A new frame each time: another address in the same one would be a step of the browser's way back. */
function load(built: Overlay, address: string): void {
  const frame = element('iframe', { title: 'ludovista', allow: permissions, src: address })
  built.frame.replaceWith(frame)
  built.frame = frame
}

/** A page of ours in the frame has the account of the page around it; the player may have followed a link out. */
function greet(frame: Window, origin: string): void {
  if (origin !== new URL(installation.publicBase).origin || !token()) return
  frame.postMessage({ type: 'velmora-account', token: token(), user: currentUser() }, origin)
}

function accountDeleted(): void {
  forgetSession()
  cloud()
    ?.signOut()
    .catch(() => {})
  emit()
}
