/** Pins the glyph of a controller button to the button on the screen that it presses. */
import { gcol, glyph, placeOf } from './glyphs.ts'
import type { Layer } from './layer.ts'
import { createOverlay, hideOverlay, type Overlay, placeOverlay, showOverlay } from './overlay.ts'
import { boundTarget } from './screen-buttons.ts'

const rules = `
  .lx-pad-badge {
    box-sizing: border-box; min-width: 20px; height: 20px; padding: 0 4px; margin: -6px 0 0 -14px;
    border: 2px solid #fff; border-radius: 10px; box-shadow: 0 1px 4px #0008;
    color: #fff; font-size: 11px; font-weight: 700; line-height: 16px; text-align: center;
  }
`

const badges = new Map<string, Overlay>()

export function drawBadges(layer: Layer): void {
  if (layer.options.plain) return
  for (const [name, selector] of Object.entries(layer.binds)) {
    const target = layer.padMode ? boundTarget(selector) : null
    const shown = badges.get(name)
    if (!target) {
      if (shown) hideOverlay(shown)
      continue
    }
    const badge = shown ?? createOverlay('badge', rules)
    badges.set(name, badge)
    const place = placeOf(layer, name)
    badge.root.textContent = glyph(layer, place)
    badge.root.style.setProperty('background', gcol(layer, place), 'important')
    placeOverlay(badge, Math.round(target.box.right), Math.round(target.box.top))
    showOverlay(badge)
  }
}
