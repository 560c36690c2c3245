/** Keeps the floating button out of the way of the page's own controls. All lengths are in px. */
const edge = 8
/**
 * The button's width and height, which the styles set as well: the two must change together.
 */
const size = 40
const gap = 4

interface Corner {
  x: 'left' | 'right'
  y: 'top' | 'bottom'
}

/**
 * In order of preference. The first is also the fallback when the page's controls take all four.
 */
const corners: readonly Corner[] = [
  { x: 'left', y: 'bottom' },
  { x: 'right', y: 'bottom' },
  { x: 'left', y: 'top' },
  { x: 'right', y: 'top' },
]

/** Games build their controls in their own time (ms). */
const laterLooks = [1500, 5000]
const afterResize = 200

export function keepInFreeCorner(panel: HTMLElement, button: HTMLElement): void {
  function settle(): void {
    // An open panel stays where it is, even if a timer or a resize asks for a new corner.
    if (!panel.hidden) return
    const taken = controlsOfPage(panel, button)
    const corner = corners.find(corner => isFree(corner, taken)) ?? corners[0]!
    for (const part of [panel, button]) {
      part.dataset['x'] = corner.x
      part.dataset['y'] = corner.y
    }
  }

  settle()
  for (const delay of laterLooks) setTimeout(settle, delay)
  let timer: ReturnType<typeof setTimeout> | undefined
  addEventListener('resize', () => {
    clearTimeout(timer)
    timer = setTimeout(settle, afterResize)
  })
}

const controls = 'button, a[href], [role=button], input, select'

function controlsOfPage(panel: HTMLElement, button: HTMLElement): DOMRect[] {
  return [...document.querySelectorAll(controls)]
    .filter(control => control !== button && !panel.contains(control) && isVisible(control))
    .map(control => control.getBoundingClientRect())
    .filter(({ width, height }) => width >= 2 && height >= 2)
}

function isVisible(control: Element): boolean {
  // A control under an ancestor with `display: none` passes here, but its box is empty and the
  // size filter drops it.
  const { visibility, display, opacity } = getComputedStyle(control)
  return visibility !== 'hidden' && display !== 'none' && Number(opacity) > 0.05
}

function isFree({ x, y }: Corner, taken: readonly DOMRect[]): boolean {
  // In a window 1000 wide the right corner's button starts at 1000 - 8 - 40 = 952, so a control is
  // in the way if it ends beyond 948 and starts before 996, and overlaps in height as well.
  const left = x === 'left' ? edge : innerWidth - edge - size
  const top = y === 'top' ? edge : innerHeight - edge - size
  return !taken.some(
    at =>
      at.right > left - gap &&
      at.left < left + size + gap &&
      at.bottom > top - gap &&
      at.top < top + size + gap,
  )
}
