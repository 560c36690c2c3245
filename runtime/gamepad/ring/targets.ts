/** What can be pressed on a page, and whether the player can see it. */
import type { Layer } from '../layer.ts'
import type { Spot } from './distance.ts'

/** Something on the page that can be pressed. */
export interface Target extends Spot {
  readonly element: HTMLElement
  readonly box: DOMRect
}

/** Kinds of elements that are made to be pressed. */
export const SEL = `button, a[href], input:not([type="hidden"]), select, textarea, summary, ${[
  'button',
  'menuitem',
  'tab',
  'option',
  'link',
]
  .map(role => `[role="${role}"]`)
  .join(', ')}, [onclick], [tabindex]:not([tabindex="-1"])`

/** The account button floats above games, and would open a window in the middle of one. */
const SKIP = '[data-pad-skip], button[aria-label="Mit Google speichern"]'

/** Pages may have far more elements; those that react only to clicks are sought among so many. */
const SEARCHED = 4000

/** CSS pixels in both directions. */
const SMALLEST = 6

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
  if (element.matches(':disabled') || element.closest(SKIP) || !isVisible(element)) return null
  if (takesPress(element, spot)) return spot
  // a link that breaks over lines has nothing in the middle of its box
  const pieces = element.getClientRects()
  if (pieces.length < 2) return null
  const piece = targetAt(element, pieces[0]!)
  return takesPress(element, piece) ? { ...spot, x: piece.x, y: piece.y } : null
}

const takesPress = (element: Element, { x, y }: Spot): boolean =>
  element.contains(document.elementFromPoint(x, y))

const isVisible = (element: Element): boolean =>
  element.checkVisibility?.({ checkOpacity: true, checkVisibilityCSS: true }) ?? true

/** Whether it lies beyond the top or bottom edge of the screen. */
export function below(element: Element): boolean {
  const { width, height, top, bottom } = element.getBoundingClientRect()
  return width > EDGE + 1 && height > EDGE + 1 && (top > innerHeight - EDGE || bottom < EDGE)
}

/** Whether it is something to press, rather than a part of one or of the picture. */
export function isControl(element: Element): boolean {
  if (element instanceof HTMLLabelElement) return standsIn(element)
  return element.matches(SEL) || (!(element instanceof HTMLCanvasElement) && hasHand(element))
}

/** Pages often draw their own checkboxes, and leave only the label of the real one to be seen. */
function standsIn({ control }: HTMLLabelElement): boolean {
  const type = control instanceof HTMLInputElement ? control.type : ''
  return ['checkbox', 'radio', 'file'].includes(type) && !usable(control!)
}

/** Elements that react only to clicks show the hand; what lies in them inherits it. */
function hasHand(element: Element): boolean {
  const { parentElement: parent } = element
  return (
    getComputedStyle(element).cursor === 'pointer' &&
    (!parent || getComputedStyle(parent).cursor !== 'pointer')
  )
}

/** The window that the ring doesn't leave, or the whole page. */
export const baseOf = ({ scope }: Layer): Element => (scope?.isConnected ? scope : document.documentElement)

/** Everything in a part of the page that may turn out to be a target; those made to be pressed come first. */
export function elementsIn(base: Element): Element[] {
  const made = new Set(base.querySelectorAll(SEL))
  const all = (base === document.documentElement ? document.body : base)?.querySelectorAll('*') ?? []
  const others = Array.from({ length: Math.min(SEARCHED, all.length) }, (_, at) => all[at]!)
  return [...made, ...others.filter(element => !made.has(element))]
}

export function* candidates(base: Element): Generator<Target> {
  for (const element of elementsIn(base)) {
    const spot = spotOf(element)
    if (spot && isControl(element) && pressable(spot)) yield spot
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
