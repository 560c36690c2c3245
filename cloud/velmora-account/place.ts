/** Finds room for the menu beside its button. All lengths are in px. */
const edge = 8

/** Heights above the page's bottom, and shares of its width, at which bars of the page are looked for. */
const probeHeights = [6, 60, 110, 160, 210, 260]
const probeShares = [0.25, 0.6, 0.9]

/** Players and navigation often stay fixed at the bottom of a page; the menu must not cover them. */
function lowerLimit(menu: HTMLElement, width: number, height: number): number {
  let limit = height
  for (const above of probeHeights) {
    for (const share of probeShares) {
      for (const found of document.elementsFromPoint(width * share, height - above)) {
        if (menu.contains(found) || found.contains(menu)) continue
        const { top } = found.getBoundingClientRect()
        if (top <= height * 0.45 || top >= limit) continue
        if (/fixed|sticky/.test(getComputedStyle(found).position)) limit = top
      }
    }
  }
  return limit
}

const leastHeight = 160
/** With less room below, the menu looks for more above. */
const enoughBelow = 240

export function placeMenu(menu: HTMLElement, button: HTMLElement): void {
  const width = document.documentElement.clientWidth || 360
  const height = innerHeight || 600
  const at = button.getBoundingClientRect()
  const below = lowerLimit(menu, width, height) - at.bottom - 2 * edge
  const above = at.top - 2 * edge
  const upwards = below < enoughBelow && above > below
  set(menu, {
    right: alignRight(menu.offsetWidth || 300, at, width),
    top: upwards ? null : Math.max(edge, at.bottom + edge),
    bottom: upwards ? Math.max(edge, height - at.top + edge) : null,
    room: Math.max(leastHeight, upwards ? above : below),
  })
}

/** An error stays right under its button, even when that leaves the screen. */
export function placeBox(box: HTMLElement, button: HTMLElement): void {
  const at = button.getBoundingClientRect()
  const right = alignRight(box.offsetWidth, at, document.documentElement.clientWidth)
  set(box, { right, top: at.bottom + edge })
}

/** In line with the button's right edge, but never off the screen. */
const alignRight = (width: number, button: DOMRect, page: number) =>
  Math.min(Math.max(edge, page - button.right), Math.max(edge, page - width - edge))

function set(floating: HTMLElement, lengths: Record<string, number | null>): void {
  for (const [name, length] of Object.entries(lengths)) {
    floating.style.setProperty(`--${name}`, length === null ? 'auto' : `${Math.round(length)}px`)
  }
}
