/** Draws the glowing ring around what A will press. */
import { element } from '../../../cloud/shared/elements.ts'
import type { Layer } from '../layer.ts'
import { createOverlay, hideOverlay, type Overlay, placeOverlay, showOverlay, YELLOW } from '../overlay.ts'
import { backToOrigin, closedOrigin } from './origin.ts'
import { rebuilt, strayed } from './stray.ts'
import { type Target, usable } from './targets.ts'

const BORDER = 3
/** CSS pixels between the target and the outer edge of the ring. */
const OUTSIDE = 5
const CORNER = 10

/** Milliseconds in which it glides to the next target. */
const GLIDE_MS = 110

const rules = `
  .lx-pad-ring > .frame {
    border: ${BORDER}px solid ${YELLOW};
    box-shadow: 0 0 0 2px #0b1220cc, inset 0 0 0 2px #0b122099, 0 0 18px 4px ${YELLOW}99;
  }
  .lx-pad-ring.glides, .lx-pad-ring.glides > .frame {
    transition: transform ${GLIDE_MS}ms ease-out, width ${GLIDE_MS}ms ease-out, height ${GLIDE_MS}ms ease-out;
  }
  @media (prefers-reduced-motion: reduce) {
    .lx-pad-ring.glides, .lx-pad-ring.glides > .frame { transition: none; }
  }
`

let overlay: Overlay | undefined
let frame: HTMLElement | undefined
/** Where the ring was drawn last. */
let drawn: Target | null = null
let glidesUntil = 0

/** To be called every frame while there is a target, since targets move. */
export function drawRing(layer: Layer): void {
  if (!layer.ring || layer.options.plain) return
  if (drawn?.element === layer.ring) layer.ring = rebuilt(drawn) ?? layer.ring
  const target = usable(layer.ring) ?? backToOrigin(layer)
  if (target) surround(target)
  else if (!strayed(layer.ring) && !closedOrigin(layer)) clearRing(layer)
  else if (overlay) hideOverlay(overlay)
}

export function clearRing(layer: Layer): void {
  layer.ring = null
  if (overlay) hideOverlay(overlay)
}

function surround(target: Target): void {
  if (!overlay || !frame) {
    frame = element('div', { className: 'frame' })
    overlay = createOverlay('ring', rules)
    overlay.root.append(frame)
  }
  const now = performance.now()
  if (overlay.shown && drawn?.element !== target.element) glidesUntil = now + GLIDE_MS
  drawn = target
  const { left, top, right, bottom } = visibleFrame(target.box)
  const corner = cornerOf(target.element)
  const look = `${left} ${top} ${right} ${bottom} ${corner}`
  if (overlay.root.classList.contains('glides') !== now < glidesUntil) overlay.root.classList.toggle('glides')
  // every change makes the browser lay out the page again
  if (look !== frame.dataset['look']) {
    frame.dataset['look'] = look
    placeOverlay(overlay, left, top)
    setLook(frame, 'width', `${right - left}px`)
    setLook(frame, 'height', `${bottom - top}px`)
    setLook(frame, 'border-radius', corner)
  }
  showOverlay(overlay)
}

/** All four sides stay on the screen, even around something that fills it. */
const visibleFrame = (box: DOMRect) => ({
  left: Math.max(1, box.left - OUTSIDE),
  top: Math.max(1, box.top - OUTSIDE),
  right: Math.min(innerWidth - 1, box.right + OUTSIDE),
  bottom: Math.min(innerHeight - 1, box.bottom + OUTSIDE),
})

/** Round buttons get a round ring. */
function cornerOf(target: Element): string {
  const corner = getComputedStyle(target).borderTopLeftRadius
  return corner.endsWith('%') ? corner : `${Math.max(CORNER, Number.parseFloat(corner) + OUTSIDE)}px`
}

function setLook({ style }: HTMLElement, property: string, value: string): void {
  style.setProperty(property, value, 'important')
}
