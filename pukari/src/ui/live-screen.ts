/**
 * A screen whose element is built anew whenever what it shows has changed.
 *
 *     const screen = openLive(ui, () => panel(game, 'Tasche', rows(() => screen.redraw())))
 */
import { FocusNav } from './focus-nav.ts'
import type { Screen, UI } from './ui.ts'

export interface LiveScreen extends Screen {
  /**
   * Puts the current state in place. The focus goes to the element whose `data-key` is named, with the lists
   * left where they were scrolled to; else to the one with `data-autofocus`, else to the first.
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
  ui: UI,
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
      const el = draw(screen)
      el.classList.add('noanim')
      old.replaceWith(el)
      screen.el = el
      screen.nav = new FocusNav(el)
      const kept = key === undefined ? null : el.querySelector<HTMLElement>(`[data-key="${CSS.escape(key)}"]`)
      if (kept) {
        restoreScroll(el, offsets)
        screen.nav.focus(kept)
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

export const isOpen = (ui: UI, screen: Screen): boolean => ui.stack.includes(screen)
