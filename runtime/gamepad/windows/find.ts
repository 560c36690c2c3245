/** Finds the windows that somebody has to steer: one in the middle of the screen, or one of the game's menus. */
import type { Layer } from '../layer.ts'
import { below, fillsScreen, middleElement, SEL, usable, windowAround } from '../ring.ts'

const hasUsable = (element: Element): boolean => [...element.querySelectorAll(SEL)].some(usable)

/** The window in the middle, unless the game shows by its focus or by a marking of its own that it steers it. */
export function overlayAt(): Element | null {
  let box = middleElement()
  while (box && box !== document.body && !hasUsable(box)) box = box.parentElement
  if (!box || box === document.body || fillsScreen(box.getBoundingClientRect())) return null
  const win = windowAround(box)
  return win && !isLed(win) ? win : null
}

function isLed(win: Element): boolean {
  const { activeElement: focused } = document
  if (focused && focused !== document.body) {
    if (win.contains(focused)) return true
    if (focused.matches('button, a, input, select') && usable(focused)) return true
  }
  const marked = win.querySelector('[class*="focus" i]')
  return marked !== null && marked.getClientRects().length > 0
}

/** The uppermost menu screen that the page has declared and that is open. */
export function menuAt({ options }: Layer): Element | null {
  return options.menu ? (findAll(options.menu).findLast(isOpenMenu) ?? null) : null
}

/** The selectors come from the page's tag, and may be wrong. */
function findAll(selectors: string): Element[] {
  try {
    return [...document.querySelectorAll(selectors)]
  } catch {
    return []
  }
}

function isOpenMenu(menu: Element): boolean {
  if (menu.getClientRects().length === 0 || getComputedStyle(menu).visibility === 'hidden') return false
  const controls = [...menu.querySelectorAll(SEL)]
  return controls.some(control => usable(control) || (!control.matches(':disabled') && below(control)))
}
