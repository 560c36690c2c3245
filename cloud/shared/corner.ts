/** Keeps a floating button out of the way of what the page shows. All lengths are in px. */
const edge = 8
const size = 40
const gap = 4

interface Corner {
  x: 'left' | 'right'
  y: 'top' | 'bottom'
}

const corners: readonly Corner[] = [
  { x: 'left', y: 'bottom' },
  { x: 'right', y: 'bottom' },
  { x: 'left', y: 'top' },
  { x: 'right', y: 'top' },
]

/** Games build their controls in their own time (ms). */
const laterLooks = [1500, 5000, 15_000]
const afterResize = 200

/** Writes the corner into the button's `data-x` and `data-y`, and into those of the panel that it opens. */
export function keepInFreeCorner(button: HTMLElement, panel?: HTMLElement): void {
  function settle(): void {
    if (panel && !panel.hidden) return
    const parts = panel ? [button, panel] : [button]
    const pressed = boxesOf(document.querySelectorAll(controls), parts)
    const seen = [
      ...pressed,
      ...boxesOf(document.querySelectorAll(pictures), parts),
      ...boxesOf(texts(), parts),
    ]
    // long pages have text everywhere
    const corner =
      corners.find(corner => isFree(corner, seen)) ??
      corners.find(corner => isFree(corner, pressed)) ??
      corners[0]!
    for (const part of parts) {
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
const pictures = 'img, svg'

/** The page's words, wherever they stand. */
function* texts(): Generator<Text> {
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
  while (walker.nextNode()) if (walker.currentNode.textContent?.trim()) yield walker.currentNode as Text
}

function boxesOf(nodes: Iterable<Element | Text>, own: readonly HTMLElement[]): DOMRect[] {
  const range = document.createRange()
  return [...nodes].flatMap(node => {
    const element = node instanceof Element ? node : node.parentElement
    if (!element || own.some(part => part.contains(element)) || !isVisible(element)) return []
    range.selectNode(node)
    const box = (node instanceof Element ? node : range).getBoundingClientRect()
    return box.width >= 2 && box.height >= 2 ? [box] : []
  })
}

function isVisible(control: Element): boolean {
  const { visibility, display, opacity } = getComputedStyle(control)
  return visibility !== 'hidden' && display !== 'none' && Number(opacity) > 0.05
}

function isFree({ x, y }: Corner, taken: readonly DOMRect[]): boolean {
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
