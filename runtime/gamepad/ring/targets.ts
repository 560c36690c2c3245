/** What can be pressed on a page, and whether the player can see it. */
import type { Spot } from './distance.ts'

/** Something on the page that can be pressed. */
export interface Target extends Spot {
  readonly element: HTMLElement
  readonly box: DOMRect
}

const ROLES = ['button', 'menuitem', 'tab', 'option', 'link'].map(role => `[role="${role}"]`).join(', ')

/** Made to be pressed. */
const PRESSED = `button, a[href], input:not([type="hidden"]), select, textarea, summary, ${ROLES}, [onclick]`

/** Kinds of elements that can be targets. */
export const SEL = `${PRESSED}, [tabindex]:not([tabindex="-1"])`

/** The account button floats above games, and would open a window in the middle of one. */
const SKIP = '[data-pad-skip], button[aria-label="Mit Google speichern"]'

/** Pages may have far more elements; those that react only to clicks are sought among so many. */
const SEARCHED = 4000

/** CSS pixels in both directions. */
const SMALLEST = 6

/** Whatever covers more of the screen is the game's own picture. */
const LARGEST = 0.92

/** Elements nearer to the edge of the screen than this can't be seen. */
const EDGE = 4

const clamp = (value: number, most: number) => Math.min(most - 1, Math.max(0, value))

/** Where it lies by its box alone; null if that's out of sight or too small. */
export function spotOf(element: Element): Target | null {
  const box = element.getBoundingClientRect()
  if (box.width < SMALLEST || box.height < SMALLEST) return null
  if (box.bottom < 0 || box.right < 0 || box.top > innerHeight || box.left > innerWidth) return null
  return targetAt(element, box)
}

/** Its point stays on the screen. */
export const targetAt = (element: Element, box: DOMRect): Target => ({
  element: element as HTMLElement,
  box,
  x: clamp(box.left + box.width / 2, innerWidth),
  y: clamp(box.top + box.height / 2, innerHeight),
})

/** Null for what is hidden, covered, faded out, too small, disabled or out of sight. */
export function usable(element: Element): Target | null {
  const spot = spotOf(element)
  return spot && pressable(spot)
}

/** Of something whose box is in sight. */
export function pressable(spot: Target): Target | null {
  const { element } = spot
  if (element.matches(':disabled') || element.closest(SKIP) || !isVisible(element) || isPicture(spot))
    return null
  if (takesPress(element, spot)) return spot
  // a link that breaks over lines has nothing in the middle of its box
  const pieces = element.getClientRects()
  if (pieces.length < 2) return null
  const piece = targetAt(element, pieces[0]!)
  return takesPress(element, piece) ? { ...spot, x: piece.x, y: piece.y } : null
}

const takesPress = (element: Element, { x, y }: Spot): boolean =>
  element.contains(document.elementFromPoint(x, y))

export const fillsScreen = ({ width, height }: DOMRect): boolean =>
  width * height > LARGEST * innerWidth * innerHeight

/** Games give it the focus to hear keys, and A is one of those keys. */
function isPicture({ element, box }: Target): boolean {
  if (!fillsScreen(box)) return false
  return (
    element.matches('canvas') || !(element.matches(PRESSED) || getComputedStyle(element).cursor === 'pointer')
  )
}

/** Wherever it lies: not hidden, nor faded out. */
export const isVisible = (element: Element): boolean =>
  element.checkVisibility?.({ checkOpacity: true, checkVisibilityCSS: true }) ?? true

/** Whether it lies beyond the top or bottom edge of the screen. */
export function below(element: Element): boolean {
  const { width, height, top, bottom } = element.getBoundingClientRect()
  return width > EDGE + 1 && height > EDGE + 1 && (top > innerHeight - EDGE || bottom < EDGE)
}

/** Pages often draw their own checkboxes, and leave only the label of the real one to be seen. */
function standsIn({ control }: HTMLLabelElement): boolean {
  const type = control instanceof HTMLInputElement ? control.type : ''
  return /^(checkbox|radio|file)$/.test(type) && !control!.matches(':disabled') && !isVisible(control!)
}

/** The window that the ring doesn't leave, or the whole page. */
export const baseOf = ({ scope }: { readonly scope: Element | null }): Element =>
  scope?.isConnected ? scope : document.documentElement

/**
 * Everything to press in a part of the page, in sight or not: first what is made for it, then what only reacts to
 * clicks.
 */
export function controlsIn(base: Element): Element[] {
  const made = [...base.querySelectorAll(SEL)]
  const known = new Set(made)
  const others = withHand(base).filter(element => !known.has(element) && !element.matches('canvas, label'))
  return [...made, ...[...base.querySelectorAll('label')].filter(standsIn), ...others]
}

/** Elements that react only to clicks show the hand. What lies in them inherits it, so the outermost counts. */
function withHand(base: Element): Element[] {
  const all = base.getElementsByTagName('*')
  const hands = new Set<Element | null>()
  const outermost: Element[] = []
  // a plain loop, since this is most of what a press costs on a large page
  for (let at = 0; at < SEARCHED; at++) {
    const element = all[at]
    if (!element) break
    if (getComputedStyle(element).cursor !== 'pointer') continue
    if (!hands.has(element.parentElement)) outermost.push(element)
    hands.add(element)
  }
  return outermost
}

/** All of them that can be pressed now. */
export function* candidates(base: Element): Generator<Target> {
  for (const element of controlsIn(base)) {
    const target = usable(element)
    if (target) yield target
  }
}

/** Whether it belongs to a header or leads out of the game. */
export function side(element: Element): boolean {
  const bar = element.closest('header, nav, [role="banner"], [role="navigation"]')
  // a whole menu may be built as one
  if (bar && bar.getBoundingClientRect().height < 0.3 * innerHeight) return true
  const address = element.closest('a[href]')?.getAttribute('href')
  return address ? leadsOut(address) : false
}

const folderOf = ({ pathname }: URL) => pathname.replace(/[^/]*$/, '')

function leadsOut(address: string): boolean {
  try {
    const page = new URL(document.baseURI)
    const target = new URL(address, page)
    if (target.protocol === 'javascript:') return false
    return target.origin !== page.origin || folderOf(target) !== folderOf(page)
  } catch {
    return false
  }
}
