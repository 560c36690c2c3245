/** What is printed on the button that the player has to press, whatever was remapped or exchanged. */
import { own } from '../../pukari/src/core/lookup.ts'
import type { Layer } from './layer.ts'
import { BTN, CROSS, isButton, NAMES, WAYS } from './names.ts'
import type { PadKind } from './pad-kind.ts'

type Table = Readonly<Record<string, string>>

const GLYPH: Table = {
  a: 'A',
  b: 'B',
  x: 'X',
  y: 'Y',
  lb: 'LB',
  rb: 'RB',
  lt: 'LT',
  rt: 'RT',
  select: '⧉',
  start: '☰',
  l3: 'L3',
  r3: 'R3',
  up: '↑',
  down: '↓',
  left: '←',
  right: '→',
  dpad: '✚',
  ls: 'L-Stick',
  rs: 'R-Stick',
}

const SLATE = '#334155'

const GSTYLE: Readonly<Record<PadKind, { glyphs: Table; colours: Table }>> = {
  xbox: { glyphs: {}, colours: { a: '#16a34a', b: '#dc2626', x: '#2563eb', y: '#d97706' } },
  ps: {
    glyphs: {
      a: '✕',
      b: '○',
      x: '□',
      y: '△',
      lb: 'L1',
      rb: 'R1',
      lt: 'L2',
      rt: 'R2',
      select: 'Create',
      start: 'Options',
    },
    colours: { a: '#2563eb', b: '#dc2626', x: '#db2777', y: '#16a34a' },
  },
  switch: {
    glyphs: {
      a: 'B',
      b: 'A',
      x: 'Y',
      y: 'X',
      lb: 'L',
      rb: 'R',
      lt: 'ZL',
      rt: 'ZR',
      select: '−',
      start: '+',
    },
    colours: {},
  },
}

const styleOf = ({ normal }: Layer) => GSTYLE[normal?.kind() ?? 'xbox']

/** Of a place on the pad; the place's name for one that has no glyph. */
export const glyph = (layer: Layer, place: string): string =>
  own(styleOf(layer).glyphs, place) ?? own(GLYPH, place) ?? place

export const gcol = (layer: Layer, place: string): string => own(styleOf(layer).colours, place) ?? SLATE

/** The physical button that produces a logical one in this game. */
export const physOf = ({ normal }: Layer, button: number): number => normal?.remap()[button] ?? button

/** Where a button really lies when A and B are exchanged. */
export const swp = ({ normal }: Layer, button: number): number =>
  button < 2 && normal?.swapped() ? 1 - button : button

export const posOf = (layer: Layer, button: number): number => swp(layer, physOf(layer, button))

const placeName = (index: number): string => BTN[index] ?? WAYS[index - CROSS] ?? `${index}`

/** The place on the pad that now does what the page binds to this name. */
export const placeOf = (layer: Layer, name: string): string =>
  isButton(name) ? placeName(posOf(layer, NAMES[name])) : name

export interface Entry {
  readonly glyph: string
  readonly label: string
  readonly name: string
}

const LISTED = ['ls', 'rs', 'dpad', ...WAYS, ...BTN]

/** The buttons that the page has words for. */
export function legendList(layer: Layer): Entry[] {
  return LISTED.flatMap(name => {
    const label = own(layer.labels, name)
    const place = placeOf(layer, name)
    return label ? [{ glyph: glyph(layer, place), label, name: place }] : []
  })
}
