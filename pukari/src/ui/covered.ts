/** How much of the picture lies under boxes, so that the camera can look past them. */
import type { Covered } from '../game/framing.ts'

/** Milliseconds for which an answer holds: the page would have to lay itself out for each. */
const HOLDS = 250
/** Shares of the height that are always left free: for the place and the map, and under cinema bars. */
const EDGE = { wide: 0.05, upright: 0.19, cine: 0.13 }
const SIDE = 0.04
/** Whoever chooses from a tall list of answers reads, and looks at nobody. */
const MOST = 0.62

const covered: Covered = { top: 0, bottom: 0, side: SIDE }
let until = 0

export function coveredNow(): Covered {
  const now = performance.now()
  if (now < until) return covered
  until = now + HOLDS
  const isCine = document.body.classList.contains('cine')
  covered.top = isCine ? EDGE.cine : innerWidth < innerHeight ? EDGE.upright : EDGE.wide
  covered.bottom = isCine ? EDGE.cine : EDGE.wide
  for (const box of document.querySelectorAll('#dialog .dlg, #dialog .who, #dialog .choices')) {
    const { top, height } = box.getBoundingClientRect()
    if (height > 0) covered.bottom = Math.max(covered.bottom, 1 - top / innerHeight + 0.02)
  }
  covered.bottom = Math.min(covered.bottom, MOST)
  return covered
}
