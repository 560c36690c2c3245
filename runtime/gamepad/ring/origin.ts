/** Where the ring was before it went into a window, so that it can go back there. */
import type { Layer, Origin } from '../layer.ts'
import { isVisible, type Target, usable } from './targets.ts'

export function rememberOrigin(layer: Layer, from: Element | null, win: Element): void {
  if (!from?.isConnected || win.contains(from)) return
  const others = layer.origins.filter(known => known.win !== win && isOpen(known.win))
  layer.origins = [...others, { from, win }]
}

const isOpen = (win: Element): boolean => win.isConnected && isVisible(win)

/** Leads the ring back if its window has closed. Null while that window still fades away, and for none. */
export function backToOrigin(layer: Layer): Target | null {
  const origin = closedOrigin(layer)
  const target = origin && usable(origin.from)
  if (!target) return null
  layer.ring = origin.from
  layer.origins.splice(layer.origins.indexOf(origin))
  return target
}

/** Of the outermost of the windows that have closed. */
export const closedOrigin = ({ origins }: Layer): Origin | undefined =>
  origins.find(({ from, win }) => !isOpen(win) && from.isConnected && isVisible(from))
