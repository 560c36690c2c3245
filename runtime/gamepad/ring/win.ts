/** The window in the middle of the screen: its main button, and the one that closes it. */
import type { Layer } from '../layer.ts'
import { click } from '../pointer.ts'
import { middle } from '../scroll.ts'
import { below, fillsScreen, SEL, usable } from './targets.ts'
import { allWordsOf, leadsBack, meansDone } from './words.ts'

/** Milliseconds in which a page that reads the controller itself may close its window. */
const PATIENCE_MS = 160

/** Longer texts name no button. */
const LONGEST_TEXT = 40

const isPage = (element: Element) => element === document.body || element === document.documentElement

/** The largest box around an element that still is no more than a window. */
export function windowAround(element: Element): Element | null {
  let win: Element | null = null
  for (let box: Element | null = element; box && !isPage(box); box = box.parentElement) {
    if (fillsScreen(box.getBoundingClientRect())) break
    win = box
  }
  return win
}

/** Null where the game's picture is. */
export function middleElement(): Element | null {
  const found = middle()
  return !found || isPage(found) || found.matches('canvas, iframe, video') ? null : found
}

export function winBox(): Element | null {
  const found = middleElement()
  return found && windowAround(found)
}

export function backBtn(win: Element): HTMLElement | null {
  const buttons = [...win.querySelectorAll<HTMLElement>(SEL)]
  const find = (fits: (text: string) => boolean) =>
    buttons.find(button => {
      const text = allWordsOf(button)
      return text.length < LONGEST_TEXT && fits(text) && isInReach(button)
    })
  return find(leadsBack) ?? find(meansDone) ?? null
}

const isInReach = (button: Element): boolean =>
  !button.matches(':disabled') && (usable(button) !== null || below(button))

/** Closes the window in the middle by its back button, unless the page does so itself. */
export function backWin(layer: Layer): void {
  const win = winBox()
  const button = win && backBtn(win)
  if (!button) return
  setTimeout(() => {
    if (layer.owner || !button.isConnected || !isInReach(button)) return
    const target = usable(button)
    if (target) click(button, target.x, target.y)
    else button.click()
  }, PATIENCE_MS)
}
