/** Scrolling, one step for the ring or continuously with the right stick. Not built yet. */
import type { Layer } from './layer.ts'
import type { Direction } from './names.ts'

/** One step; false if nothing moved. */
export const scrollOn = (_layer: Layer, _direction: Direction): boolean => false

/** The nearest box around the element that scrolls, or else the page. */
export const scrollBox = (_element: Element | null): Element =>
  document.scrollingElement ?? document.documentElement

export const pageScrolls = (): boolean => false

/** By `now.right` and `step` of the layer; false while the stick rests. */
export const stickScroll = (_layer: Layer): boolean => false
