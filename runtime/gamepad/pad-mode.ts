/** Controller mode: the page knows that it is being played by controller. */
import { drawBadges } from './badges.ts'
import type { Layer } from './layer.ts'
import { legend } from './legend.ts'

const FIRST_LEGEND_MS = 7000

let introduced = false

export function setPad(layer: Layer, on: boolean): void {
  // Without this check a repeated call would send the page another ludovista:pad event.
  if (layer.padMode === on) return
  layer.padMode = on
  if (on) layer.yielded = false
  document.documentElement.classList.toggle('lx-pad', on)
  dispatchEvent(new CustomEvent('ludovista:pad', { detail: { on } }))
  drawBadges(layer)
  if (!on) legend(layer)
  else if (!introduced && Object.keys(layer.labels).length > 0) {
    // Set only once there are labels to show, so controller mode entered before that doesn't use
    // up the one timed introduction.
    introduced = true
    legend(layer, FIRST_LEGEND_MS)
  }
}
