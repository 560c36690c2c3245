/** Elements that the layer shows above the page: above its dialogs, popovers and full-screen elements too. */
import { element, raise } from '../../cloud/shared/elements.ts'
import { addStyles, untouched } from '../../cloud/shared/styles.ts'

export interface Overlay {
  readonly root: HTMLElement
  shown: boolean
}

/** The yellow that marks what is chosen, in the ring, the keyboard and the remap window. */
export const YELLOW = '#facc15'

const shown = new Set<Overlay>()

/** Made hidden, at the top left corner, and transparent to the pointer. `rules` style `.lx-pad-<name>` and below. */
export function createOverlay(name: string, rules = ''): Overlay {
  followTopLayer()
  const look = `.lx-pad-${name}`
  addStyles(
    `lx-pad-${name}-look`,
    `${untouched(look)}
    ${look} {
      display: none; position: fixed; inset: 0 auto auto 0; z-index: 2147483647; pointer-events: none;
      user-select: none; -webkit-user-select: none; color: #f8fafc;
    }
    ${rules}`,
  )
  const root = element('div', { className: `lx-pad-overlay lx-pad-${name}`, ariaHidden: 'true' })
  // no target of the ring
  root.dataset['padSkip'] = ''
  return { root, shown: false }
}

/**
 * What lies in an open dialog stays usable by mouse and finger only if it is shown inside that dialog. All else stands
 * beside the body, which some games zoom to fit the screen.
 */
export function showOverlay(overlay: Overlay, host: HTMLElement = document.documentElement): void {
  const { root } = overlay
  if (overlay.shown && root.isConnected && root.parentElement === host) return
  overlay.shown = true
  shown.add(overlay)
  root.style.setProperty('display', 'block', 'important')
  raise(root, host)
}

export function hideOverlay(overlay: Overlay): void {
  if (!overlay.shown) return
  overlay.shown = false
  shown.delete(overlay)
  overlay.root.style.setProperty('display', 'none', 'important')
}

export function placeOverlay({ root }: Overlay, x: number, y: number): void {
  root.style.setProperty('transform', `translate(${x}px, ${y}px)`, 'important')
}

let following = false

/** Whatever opens later covers what was shown before it. */
function followTopLayer(): void {
  if (following) return
  following = true
  const reraise = () => {
    for (const { root } of shown) if (root.parentElement) raise(root, root.parentElement)
  }
  document.addEventListener(
    'toggle',
    event => {
      const { newState, target } = event as ToggleEvent
      const own = target instanceof Element && target.classList.contains('lx-pad-overlay')
      if (newState === 'open' && !own) reraise()
    },
    { capture: true },
  )
  document.addEventListener('fullscreenchange', reraise)
}
