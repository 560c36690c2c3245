/** The window in which players move an action of the game to another button. */
import { element } from '../../cloud/shared/elements.ts'
import { own } from '../../pukari/src/core/lookup.ts'
import { drawBadges } from './badges.ts'
import { glyph, placeOf, swp } from './glyphs.ts'
import { handOver } from './hold.ts'
import type { Layer } from './layer.ts'
import { badge, fillLegend, hideLegend } from './legend.ts'
import { BTN, DOWN, UP } from './names.ts'
import type { Remap } from './normal.ts'
import type { RemapWindow } from './owner.ts'
import { pressed, pressesMenu, stepOf } from './pads.ts'

/** Select, Start and the cross always stay: this window and every menu needs them. */
export const REMAPPABLE: readonly number[] = [0, 1, 2, 3, 4, 5, 6, 7, 10, 11]

type Row = { index: number; label: string } | 'reset' | 'close'

/**
 * Only actions with a label get a row, in the order of REMAPPABLE; reset and close follow, so the
 * list is never empty.
 */
export const menuRows = ({ labels }: Layer): Row[] => [
  ...REMAPPABLE.flatMap(index => {
    const label = own(labels, BTN[index])
    return label ? [{ index, label }] : []
  }),
  'reset',
  'close',
]

export function menuOpen(layer: Layer): void {
  if (layer.remap) return
  layer.remap = { row: 0, waiting: null }
  handOver(layer)
  drawMenu(layer)
}

export function menuClose(layer: Layer): void {
  if (!layer.remap) return
  layer.remap = null
  handOver(layer)
  hideLegend()
  drawBadges(layer)
}

/** Every frame while it is open. */
export function menuTick(layer: Layer): void {
  const { remap } = layer
  if (!remap) return
  // Checked before the closing buttons, so that B can be picked as the new button instead of
  // closing the window.
  if (remap.waiting !== null) {
    awaitButton(layer, remap, remap.waiting)
    return
  }
  if (pressesMenu(layer) || pressed(layer, 'b')) {
    menuClose(layer)
    return
  }
  const rows = menuRows(layer)
  // With no end to either delay, a direction held down moves the row once and has to be let go or
  // changed before the next step.
  const step = stepOf(layer, Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY)
  if (step === UP || step === DOWN) {
    // Going up adds the length minus one to avoid a negative remainder: with 5 rows, row 0 goes to
    // (0 + 4) % 5 = 4.
    remap.row = (remap.row + (step === UP ? rows.length - 1 : 1)) % rows.length
    drawMenu(layer)
  }
  if (pressed(layer, 'a')) choose(layer, remap, rows[remap.row])
}

function awaitButton(layer: Layer, remap: RemapWindow, waiting: number): void {
  // When several go down in one frame, the first in REMAPPABLE wins; Select or Start alone ends
  // the waiting with nothing changed.
  const button = REMAPPABLE.find(index => pressed(layer, BTN[index]!))
  if (button !== undefined) assign(layer, waiting, button)
  else if (!pressed(layer, 'select') && !pressed(layer, 'start')) return
  remap.waiting = null
  drawMenu(layer)
}

function choose(layer: Layer, remap: RemapWindow, row: Row | undefined): void {
  if (row === 'close') {
    menuClose(layer)
    return
  }
  // An empty table stands for the standard layout, since exchange leaves out buttons that keep
  // their own number; the window stays open.
  if (row === 'reset') layer.normal?.remap({})
  else if (row) remap.waiting = row.index
  drawMenu(layer)
}

/** The action that the button had gets the old one in exchange, so that none is left without. */
export function exchange(remap: Remap, logical: number, physical: number): Remap {
  const producing = (button: number) => remap[button] ?? button
  // With {0: 1, 1: 0}, moving 2 to button 1 finds 0 as the holder of 1; 0 then gets 2, giving {0:
  // 2, 1: 0, 2: 1}.
  const other = REMAPPABLE.find(button => producing(button) === physical)
  const next: Remap = { ...remap, [logical]: physical }
  if (other !== undefined && other !== logical) next[other] = producing(logical)
  // Object.entries turns the keys into strings, hence Number; a button mapped to itself is
  // dropped, so undoing a swap gives an empty table.
  return Object.fromEntries(Object.entries(next).filter(([from, to]) => Number(from) !== to))
}

export function assign({ normal }: Layer, logical: number, physical: number): void {
  normal?.remap(exchange(normal.remap(), logical, physical))
}

export function drawMenu(layer: Layer): void {
  const { remap } = layer
  if (!remap) return
  // Built anew from the same list that menuTick indexes, so the marked row is the one that A acts
  // on.
  const rows = menuRows(layer).map((row, at) => {
    const chosen = at === remap.row ? ' chosen' : ''
    return element('div', { className: `row${chosen}` }, ...rowContent(layer, remap, row))
  })
  const printed = (button: number) => glyph(layer, BTN[swp(layer, button)]!)
  fillLegend(
    true,
    element('div', { className: 'title' }, '🎮 CONTROLLER-BELEGUNG · dieses Spiel'),
    ...rows,
    element('div', { className: 'foot' }, `✚ wählen · ${printed(0)} ändern · ${printed(1)} schließen`),
  )
}

function rowContent(layer: Layer, { waiting }: RemapWindow, row: Row): (Node | string)[] {
  if (row === 'reset') return ['↺ Standard-Belegung']
  if (row === 'close') return ['✕ Schließen']
  const button =
    row.index === waiting
      ? element('i', {}, 'Neuen Knopf drücken …')
      : badge(layer, placeOf(layer, BTN[row.index]!))
  return [element('span', {}, row.label), button]
}
