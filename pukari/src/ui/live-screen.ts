/**
 * A screen whose element is built anew whenever what it shows has changed.
 *
 *     const screen = openLive(ui, () => panel(game, 'Tasche', rows(() => screen.redraw())))
 */
import { FocusNav, isInView } from './focus-nav.ts'
import type { Screen, ScreenStack } from './screen.ts'

export interface LiveScreen extends Screen {
  /**
   * Puts the current state in place. With a key the lists stay where they were scrolled to, and the focus goes to
   * the element with that `data-key`, or to its successor when it is gone. Without one, the focus goes to the element
   * with `data-autofocus`, else to the first.
   */
  redraw(key?: string): void
  close(): void
  /** Settles when the screen has gone, whoever closed it. */
  readonly closed: Promise<void>
}

export interface LiveHandlers extends Omit<Screen, 'el' | 'nav'> {
  /** On the frame after each drawing, when sizes are known. */
  onDraw?: (() => void) | undefined
}

const SCROLLING = '.panel-body, .tabs, .scroll'

export function openLive(
  ui: ScreenStack,
  draw: (screen: LiveScreen) => HTMLElement,
  { onDraw, onClose, ...handlers }: LiveHandlers = {},
): LiveScreen {
  let gone = () => {}
  const screen: LiveScreen = {
    ...handlers,
    el: document.createElement('div'),
    redraw(key) {
      if (!isOpen(ui, screen)) return
      const old = screen.el
      const offsets = scrollOffsets(old)
      const focused = screen.nav?.current
      const place = focused ? focusables(old).indexOf(focused) : -1
      // fingers scroll away from the focus, and a list that changes by itself must not jump back
      const follow = !focused || isInView(focused)
      const el = draw(screen)
      el.classList.add('noanim')
      old.replaceWith(el)
      screen.el = el
      screen.nav = new FocusNav(el)
      if (key !== undefined) {
        restoreScroll(el, offsets)
        const kept = el.querySelector<HTMLElement>(`[data-key="${CSS.escape(key)}"]`)
        const all = focusables(el)
        screen.nav.focus(kept ?? all[Math.min(place, all.length - 1)], follow)
      }
      screen.nav.ensure()
      drawn()
    },
    close: () => ui.pop(screen),
    closed: new Promise(resolve => {
      gone = resolve
    }),
    onClose() {
      onClose?.()
      gone()
    },
  }
  screen.el = draw(screen)
  ui.push(screen)
  drawn()
  return screen

  function drawn(): void {
    if (onDraw) requestAnimationFrame(() => isOpen(ui, screen) && onDraw())
  }
}

const focusables = (el: HTMLElement): HTMLElement[] => [...el.querySelectorAll<HTMLElement>('.focusable')]

type Offset = readonly [left: number, top: number]

const scrollOffsets = (el: HTMLElement): Offset[] =>
  Array.from(el.querySelectorAll(SCROLLING), box => [box.scrollLeft, box.scrollTop])

function restoreScroll(el: HTMLElement, offsets: readonly Offset[]): void {
  el.querySelectorAll(SCROLLING).forEach((box, i) => {
    const [left, top] = offsets[i] ?? [0, 0]
    box.scrollLeft = left
    box.scrollTop = top
  })
}

export const isOpen = (ui: Pick<ScreenStack, 'stack'>, screen: Screen): boolean => ui.stack.includes(screen)
