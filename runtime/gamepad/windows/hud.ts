/** Lets the player reach the buttons that a game shows on the screen, in the middle of playing. */
import { handOver } from '../hold.ts'
import type { Layer } from '../layer.ts'
import { hideLegend } from '../legend.ts'
import { UP } from '../names.ts'
import { createOverlay, hideOverlay, type Overlay, showOverlay } from '../overlay.ts'
import type { Takeover } from '../owner.ts'
import { pressed } from '../pads.ts'
import { activate, baseOf, candidates, nearest, pick, placeRing, type Target, usable } from '../ring.ts'
import { endTakeover, steerRing } from './takeover.ts'

const rules = `
  .lx-pad-tip {
    inset: max(12px, env(safe-area-inset-top)) auto auto 50%; transform: translateX(-50%);
    width: max-content; max-width: 92vw; padding: 0.6em 1.15em;
    border: 1px solid #ffffff2e; border-radius: 1.5em; background: #0b1220ee; box-shadow: 0 0.4em 1.5em #0009;
    font-size: min(max(14px, 1.25vw), 30px, 5vh); font-weight: 600; line-height: 1.35; text-align: center; text-wrap: balance;
  }
`

const TIP = '🎮 Knöpfe auf dem Bildschirm: ✚/Stick wählen · A drücken · B zurück ins Spiel'

/** Milliseconds in which a page draws anew what a press has changed. */
const REDRAWN_MS = 120

let tip: Overlay | undefined

/** False if there is nothing to choose. */
export function hudMode(layer: Layer, scope?: Element): boolean {
  layer.scope = scope ?? null
  const first = pick(layer, UP)
  if (!first) {
    layer.scope = null
    return false
  }
  const { element } = scope ? first : (nearest(middleOfScreen(), baseOf(layer)) ?? first)
  layer.takeover = { element: scope ?? document.body, menu: false, manual: true, chosen: null }
  handOver(layer)
  placeRing(layer, element)
  // it may lie over the buttons
  hideLegend()
  tip ??= createOverlay('tip', rules)
  tip.root.textContent = TIP
  showOverlay(tip)
  return true
}

const middleOfScreen = () => ({ x: innerWidth / 2, y: innerHeight / 2 })

/** Ends any takeover. */
export function hudEnd(layer: Layer): void {
  if (tip) hideOverlay(tip)
  endTakeover(layer)
}

/** Every frame while the player chooses among them. */
export function steerButtons(layer: Layer, takeover: Takeover): void {
  const { scope } = layer
  if (pressed(layer, 'b') || (scope && !usable(scope) && isEmpty(layer))) {
    hudEnd(layer)
    return
  }
  steerRing(layer)
  const target = pressed(layer, 'a') && layer.ring ? usable(layer.ring) : null
  if (target && activate(layer)) setTimeout(() => follow(layer, takeover, target), REDRAWN_MS)
}

const isEmpty = (layer: Layer): boolean => candidates(baseOf(layer)).next().done === true

/** The button may have opened others, or its card may have been drawn anew. */
function follow(layer: Layer, takeover: Takeover, pressed: Target): void {
  if (layer.takeover !== takeover || layer.keyboard || (layer.ring && usable(layer.ring))) return
  const next = nearest(pressed, baseOf(layer))
  if (next) placeRing(layer, next.element)
  else if (layer.scope) hudEnd(layer)
}
