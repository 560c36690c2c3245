/** Tells the player which button does what, for a while. */
import { element } from '../../cloud/shared/elements.ts'
import { gcol, glyph, legendList } from './glyphs.ts'
import type { Layer } from './layer.ts'
import { createOverlay, hideOverlay, type Overlay, showOverlay, YELLOW } from './overlay.ts'
import { symbolRules, withSymbols } from './symbols.ts'
import { hudBtn } from './windows/hud-button.ts'

/** Read from a sofa as well as from a phone that lies low. */
const rules = `${symbolRules}
  .lx-pad-legend {
    inset: auto auto max(16px, env(safe-area-inset-bottom)) 50%; transform: translateX(-50%);
    width: max-content; max-width: 92vw; padding: 0.85em 1.15em 0.95em;
    border: 1px solid #ffffff2e; border-radius: 1.1em; background: #0b1220ee; box-shadow: 0 0.6em 2em #0009;
    font-size: min(max(14px, 1.25vw), 30px, 4vh); line-height: 1.3;
    columns: 2 220px; column-gap: 20px;
  }
  .lx-pad-legend.single { columns: auto; min-width: 260px; font-size: min(max(14px, 1.25vw), 30px, 2.7vh); }
  .lx-pad-legend > .title {
    column-span: all; margin-bottom: 0.6em; color: #a5b4cb; font-size: 0.8em; font-weight: 700; letter-spacing: 0.04em;
  }
  .lx-pad-legend > .entry {
    display: grid; grid-template-columns: 4.4em auto; align-items: center; justify-items: start; gap: 0.7em;
    padding: 0.2em 0; break-inside: avoid; white-space: nowrap;
  }
  .lx-pad-legend > .entry > .glyph { justify-self: center; }
  .lx-pad-legend .glyph {
    min-width: 2em; height: 2em; padding: 0 0.5em; border-radius: 1em;
    color: #fff; font-size: 0.85em; font-weight: 700; line-height: 2em; text-align: center;
    box-shadow: inset 0 0 0 1px #ffffff40;
  }
  .lx-pad-legend > .row {
    display: flex; align-items: center; justify-content: space-between; gap: 2em;
    min-height: 2.3em; padding: 0 0.7em; border-radius: 0.6em; white-space: nowrap;
  }
  .lx-pad-legend > .row.chosen { background: ${YELLOW}; color: #111827; font-weight: 700; }
  .lx-pad-legend > .row > i { font-style: italic; font-weight: 400; }
  .lx-pad-legend > .foot { margin-top: 0.7em; color: #a5b4cb; font-size: 0.8em; text-align: center; }
`

let box: Overlay | undefined
let timer: ReturnType<typeof setTimeout> | undefined

/** The remap window is drawn into the same box. */
export function legendBox(): Overlay {
  box ??= createOverlay('legend', rules)
  return box
}

export function fillLegend(single: boolean, ...content: Node[]): void {
  const overlay = legendBox()
  clearTimeout(timer)
  overlay.root.classList.toggle('single', single)
  overlay.root.replaceChildren(...content)
  showOverlay(overlay)
}

export function hideLegend(): void {
  clearTimeout(timer)
  if (box) hideOverlay(box)
}

/** A place's glyph in the colour of its button. */
export function badge(layer: Layer, place: string): HTMLElement {
  const made = element('span', { className: 'glyph' }, ...withSymbols(glyph(layer, place)))
  made.style.setProperty('background', gcol(layer, place), 'important')
  return made
}

/** Without a time it hides the legend. The remap window keeps the box for itself. */
export function legend(layer: Layer, ms = 0): void {
  if (layer.remap) return
  if (!ms || layer.options.plain) {
    hideLegend()
    return
  }
  const entries = legendList(layer)
  if (entries.length === 0) return
  const held = hudBtn(layer)
  const title = [
    `🎮 CONTROLLER · ${glyph(layer, 'select')} + ${glyph(layer, 'start')}: Belegung ändern`,
    ...(held ? [`${glyph(layer, held)} halten: Knöpfe auf dem Bildschirm`] : []),
  ]
  fillLegend(
    false,
    element('div', { className: 'title' }, ...withSymbols(title.join(' · '))),
    ...entries.map(({ name, label }) =>
      element('div', { className: 'entry' }, badge(layer, name), element('span', {}, label)),
    ),
  )
  timer = setTimeout(hideLegend, ms)
}
