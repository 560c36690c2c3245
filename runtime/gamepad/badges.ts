/** Pins the glyph of a controller button to the button on the screen that it presses. */
import { element } from '../../cloud/shared/elements.ts'
import { gcol, glyph, placeOf } from './glyphs.ts'
import type { Layer } from './layer.ts'
import { createOverlay, hideOverlay, type Overlay, placeOverlay, showOverlay } from './overlay.ts'
import { boundTarget } from './screen-buttons.ts'
import { symbolRules, withSymbols } from './symbols.ts'

/** They grow on televisions. */
const rules = `${symbolRules}
  .lx-pad-badge {
    font-size: max(20px, 1.3vw);
    box-sizing: border-box; min-width: 1em; height: 1em; padding: 0 0.2em; margin: -0.3em 0 0 -0.7em;
    border: 0.1em solid #fff; border-radius: 0.5em; box-shadow: 0 1px 4px #0008;
  }
  .lx-pad-badge > span {
    display: block; color: #fff; font-size: 0.55em; font-weight: 700; line-height: 1.45; text-align: center;
  }
`

/**
 * By name in `binds`. A badge is made once, then hidden and shown again, so its element is reused
 * for as long as the page lives.
 */
const badges = new Map<string, Overlay>()

export function drawBadges(layer: Layer): void {
  if (layer.options.plain) return
  for (const [name, selector] of Object.entries(layer.binds)) {
    // Outside controller play every target is null, so the same branch that handles a missing
    // button also hides all badges.
    const target = layer.padMode ? boundTarget(selector) : null
    const shown = badges.get(name)
    if (!target) {
      if (shown) hideOverlay(shown)
      continue
    }
    const badge = shown ?? createOverlay('badge', rules)
    badges.set(name, badge)
    const place = placeOf(layer, name)
    // The text and colour are set anew on every call, because remapping or exchanging buttons can
    // move a name to another place on the pad.
    badge.root.replaceChildren(element('span', {}, ...withSymbols(glyph(layer, place))))
    badge.root.style.setProperty('background', gcol(layer, place), 'important')
    // The anchor is the target's upper right corner; the negative margins in the rules then shift
    // the badge up and to the left, over the button.
    placeOverlay(badge, Math.round(target.box.right), Math.round(target.box.top))
    showOverlay(badge)
  }
}
