/** The part of the picture that no words cover, so that the camera can look past them. */

/** A rectangle of the picture, in shares of its width and height from the upper left corner. */
export interface Part {
  left: number
  right: number
  top: number
  bottom: number
}

/** Milliseconds for which an answer holds: the page would have to lay itself out for each. */
const HOLDS = 250
/** Shares of the height that are always left free: for the place and the map, and under cinema bars. */
const EDGE = { wide: 0.05, upright: 0.19, cine: 0.13 }
const SIDE = 0.04
/** Whoever chooses from a tall list of answers reads, and looks at nobody. */
const LEAST = 0.38

const free: Part = { left: SIDE, right: 1 - SIDE, top: 0, bottom: 1 }
let until = 0

export function freePart(): Part {
  const now = performance.now()
  if (now < until) return free
  until = now + HOLDS
  const isCine = document.body.classList.contains('cine')
  free.top = isCine ? EDGE.cine : innerWidth < innerHeight ? EDGE.upright : EDGE.wide
  free.bottom = 1 - (isCine ? EDGE.cine : EDGE.wide)
  for (const box of document.querySelectorAll('#dialog .dlg, #dialog .who, #dialog .choices')) {
    const { top, height } = box.getBoundingClientRect()
    if (height > 0) free.bottom = Math.min(free.bottom, top / innerHeight - 0.02)
  }
  free.bottom = Math.max(free.bottom, LEAST)
  return free
}
