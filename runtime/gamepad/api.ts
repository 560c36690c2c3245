/** What pages can ask of their controller layer. */
import { type Entry, glyph, legendList, placeOf } from './glyphs.ts'
import type { Layer } from './layer.ts'
import { legend } from './legend.ts'
import { enable } from './loop.ts'
import type { Config } from './options.ts'
import { menuOpen } from './remap.ts'
import { drawRing } from './ring.ts'
import { hudEnd, hudMode } from './windows.ts'

/** The tables are live: whoever changes them changes what the buttons do. */
export interface PadApi extends Config {
  readonly version: 3
  enabled(on?: unknown): boolean
  /** Puts the ring around an element. */
  focus(element?: Element | null): void
  /** Lets the player choose among the buttons on the screen, or in one element. False if that can't be now. */
  hud(element?: Element | null): boolean
  /** Whether the page is being played by controller. */
  active(): boolean
  legend(): Entry[]
  showLegend(ms?: number): void
  /** What is printed on the button that now does what `name` stands for. */
  glyph(name: string): string
  openMenu(): void
}

const LEGEND_MS = 8000

export const padApi = (layer: Layer): PadApi => ({
  version: 3,
  map: layer.map,
  dpad: layer.dpad,
  labels: layer.labels,
  binds: layer.binds,
  options: layer.options,
  enabled(on) {
    if (on !== undefined) enable(layer, Boolean(on))
    return layer.enabled
  },
  focus(element) {
    if (!element) return
    layer.ring = element
    if (layer.running) drawRing(layer)
  },
  hud(element) {
    if (!layer.running || layer.remap || layer.keyboard) return false
    if (layer.takeover) hudEnd(layer)
    return hudMode(layer, element ?? undefined)
  },
  active: () => layer.padMode,
  legend: () => legendList(layer),
  showLegend: (ms = LEGEND_MS) => legend(layer, ms),
  glyph: name => glyph(layer, placeOf(layer, name)),
  openMenu: () => menuOpen(layer),
})
