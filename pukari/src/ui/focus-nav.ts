/** The focus of arrow keys, stick and d-pad: it moves by where things lie on the screen. */
import type { Direction } from '../core/input.ts'

/** Pixels by which another element must lie in the direction at least. */
const BAND = 4
/** How much more distance across the direction counts than distance along it. */
const ACROSS = 2.2
/** Pixels by which a later element must be nearer: of two below a wide one, rounding would choose either. */
const TIE = 1
/** Pixels that stay between the focused element and the edge it was scrolled to. */
const MARGIN = 6

/** Share of a list's height by which it is scrolled where there is nothing more to focus. */
const STEP = 0.6
/** Pixels below which nothing but an empty edge can be hidden. */
const EDGE = 40

const SCROLLING = '.panel-body, .tabs, .scroll'
/** Bars that stay at the top of their list, over what scrolls below them. */
const PINNED = '.pinned'
/** Buttons of other scripts don't have our class: whoever gives them room says that they count. */
const CANDIDATES = '.focusable, [data-guests] :is(button, a[href])'

export class FocusNav {
  readonly root: HTMLElement
  current: HTMLElement | null = null

  constructor(root: HTMLElement) {
    this.root = root
  }

  /** Everything that can be focused now, in document order. */
  get items(): HTMLElement[] {
    return this.#marked().filter(isCandidate)
  }

  focus(element: HTMLElement | null | undefined, scroll = true): void {
    if (!element) return
    this.current?.classList.remove('focus')
    this.current = element
    element.classList.add('focus')
    if (scroll) bringIntoView(element)
    element.dispatchEvent(new CustomEvent('navfocus', { bubbles: true }))
  }

  /** Gives the focus to somebody if nobody has it any more. */
  ensure(): void {
    if (this.#holds()) return
    const marked = this.#marked()
    // long lists are not measured as a whole just to find their first entry
    const first =
      marked.find(element => element.dataset['autofocus'] !== undefined && isCandidate(element)) ??
      marked.find(isCandidate)
    if (first) this.focus(first)
    else this.current = null
  }

  /** Returns whether the focus was placed. */
  move(direction: Direction): boolean {
    const { items, current } = this
    if (items.length === 0) return false
    const at = current ? items.indexOf(current) : -1
    const near = at < 0 ? items[0] : neighbour(items, items[at]!, direction)
    if (!near && scrollOn(items[at]!, direction)) return true
    const next = near ?? wrap(items, at, direction)
    this.focus(next)
    return next !== undefined
  }

  /** Clicks the focused element, if there is one. */
  activate(): boolean {
    // other scripts rebuild their buttons as they like, and what nobody sees must not be pressed
    if (!this.current || !this.root.contains(this.current)) {
      this.ensure()
      return false
    }
    this.current.click()
    return true
  }

  #marked(): HTMLElement[] {
    return [...this.root.querySelectorAll<HTMLElement>(CANDIDATES)]
  }

  #holds(): boolean {
    return this.current !== null && this.root.contains(this.current) && isCandidate(this.current)
  }
}

function isCandidate(element: HTMLElement): boolean {
  return !element.matches(':disabled, .disabled') && element.getClientRects().length > 0
}

/** On the way up, a pinned bar comes after all that is hidden below it. */
function neighbour(
  items: readonly HTMLElement[],
  from: HTMLElement,
  direction: Direction,
): HTMLElement | undefined {
  const below = direction === 'up' && !from.closest(PINNED) ? items.filter(item => !item.closest(PINNED)) : []
  return nearest(below, from, direction) ?? nearest(items, from, direction)
}

function nearest(
  items: readonly HTMLElement[],
  from: HTMLElement,
  direction: Direction,
): HTMLElement | undefined {
  const start = centre(from)
  const vertical = direction === 'up' || direction === 'down'
  const sign = direction === 'up' || direction === 'left' ? -1 : 1
  let best: HTMLElement | undefined
  let least = Number.POSITIVE_INFINITY
  for (const item of items) {
    if (item === from) continue
    const { x, y } = centre(item)
    const along = sign * (vertical ? y - start.y : x - start.x)
    if (along <= BAND) continue
    const score = along + ACROSS * Math.abs(vertical ? x - start.x : y - start.y)
    if (score > least - TIE) continue
    least = score
    best = item
  }
  return best
}

function centre(element: HTMLElement): { x: number; y: number } {
  const { left, top, width, height } = element.getBoundingClientRect()
  return { x: left + width / 2, y: top + height / 2 }
}

function wrap(items: readonly HTMLElement[], at: number, direction: Direction): HTMLElement | undefined {
  if (direction === 'left' || direction === 'right') return undefined
  return items.at((at + (direction === 'down' ? 1 : -1)) % items.length)
}

/** Whether any of it can be seen in the list that it belongs to. */
export function isInView(element: HTMLElement): boolean {
  const box = element.closest(SCROLLING)
  if (!box) return true
  const view = box.getBoundingClientRect()
  const { top, bottom } = element.getBoundingClientRect()
  return bottom > view.top && top < view.bottom
}

/** Shows more of what can only be read; false when there is no more. */
function scrollOn(element: HTMLElement, direction: Direction): boolean {
  if (direction === 'left' || direction === 'right') return false
  for (
    let box = element.closest(SCROLLING);
    box;
    box = box.parentElement ? box.parentElement.closest(SCROLLING) : null
  ) {
    const { scrollTop, scrollHeight, clientHeight } = box
    const hidden = direction === 'up' ? scrollTop : scrollHeight - clientHeight - scrollTop
    if (hidden <= EDGE) continue
    const step = Math.min(hidden, STEP * clientHeight)
    box.scrollTop += direction === 'up' ? -step : step
    return true
  }
  return false
}

/** Below which the element can be seen. */
function topEdge(box: Element, element: HTMLElement): number {
  const bar = element.closest(PINNED) ? null : box.querySelector(PINNED)
  return (bar ?? box).getBoundingClientRect()[bar ? 'bottom' : 'top']
}

function bringIntoView(element: HTMLElement): void {
  for (
    let box = element.closest(SCROLLING);
    box;
    box = box.parentElement ? box.parentElement.closest(SCROLLING) : null
  ) {
    const view = box.getBoundingClientRect()
    const { top, bottom, left, right } = element.getBoundingClientRect()
    const edge = topEdge(box, element)
    if (top < edge) box.scrollTop -= edge - top + MARGIN
    else if (bottom > view.bottom) box.scrollTop += bottom - view.bottom + MARGIN
    if (left < view.left) box.scrollLeft -= view.left - left + MARGIN
    else if (right > view.right) box.scrollLeft += right - view.right + MARGIN
  }
  // browsers scroll clipped frames too, which would carry off the window's head
  for (
    let frame = element.closest('.panel, .screen');
    frame;
    frame = frame.parentElement?.closest('.panel, .screen') ?? null
  ) {
    frame.scrollTop = 0
    frame.scrollLeft = 0
  }
}
