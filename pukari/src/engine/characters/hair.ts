/** The hair styles. All start from a shell over the head whose hem forms the fringe. */
import { own } from '../../core/lookup.ts'
import { times } from '../colour.ts'
import { COVERING } from './hats.ts'
import { type Hem, mirrored, onHead, type ShellOptions, shell, wisp } from './head.ts'
import { ball, type Ring, sweep } from './shapes.ts'
import type { Sitter } from './sitter.ts'

type Add = (part: THREE.BufferGeometry, factor?: number) => void
type Style = (add: Add, sitter: Sitter) => void

export function hair(sitter: Sitter): void {
  const { look, addToHead } = sitter
  own(STYLES, look.hair)?.((part, factor = 1) => addToHead(part, times(look.hairColor, factor)), sitter)
}

/** Where a lock grows, where its tip points, how far that stands off the head, and how thick it is. */
type Lock = readonly [
  azimuth: number,
  polar: number,
  toAzimuth: number,
  toPolar: number,
  off: number,
  thick: number,
]

/** Pointed locks; one beside the parting has its twin on the other side. */
function locks(add: Add, list: readonly Lock[]): void {
  for (const [azimuth, polar, toAzimuth, toPolar, off, thick] of list) {
    for (const side of azimuth % 180 === 0 && toAzimuth % 180 === 0 ? [1] : [1, -1]) {
      const root = onHead(azimuth * side, polar, -0.1)
      const bow = onHead(((azimuth + toAzimuth) / 2) * side, (polar + toPolar) / 2, 0.55 * off)
      const tip = onHead(toAzimuth * side, toPolar, off)
      add(
        sweep(
          [
            [...root, thick, thick * 0.9],
            [...bow, thick * 0.75, thick * 0.6],
            [...tip, 0.015],
          ],
          { sides: 6, steps: 1, ends: 'open' },
        ),
      )
    }
  }
}

/** A shell of hair with a few darker strands, or the back of the head would look like a ball. */
function mop(add: Add, hem: Hem, length: number, options: ShellOptions): void {
  add(shell(hem, options))
  for (const [azimuth, from, to] of [
    [180, 0.5, 0.88],
    [152, 0.62, 0.95],
    [-148, 0.42, 0.8],
    [118, 0.4, 0.78],
    [-112, 0.55, 0.9],
  ] as const) {
    const { lift = 0.1, back = 0 } = options
    const middle = Math.sin((Math.PI * (from + to)) / 2)
    add(wisp(azimuth, from * length, to * length, { ...options, lift: lift + back * middle }), 0.8)
  }
}

/** Swept to one side, cut short over the ears and at the nape. */
const SHORT: Hem = [
  [-170, 124],
  [-154, 130],
  [-138, 120],
  [-122, 126],
  [-108, 110],
  [-98, 80],
  [-88, 100],
  [-77, 84],
  [-62, 70],
  [-50, 78],
  [-37, 58],
  [-22, 74],
  [-7, 55],
  [9, 71],
  [23, 51],
  [40, 66],
  [56, 56],
  [73, 82],
  [84, 98],
  [96, 80],
  [108, 110],
  [122, 126],
  [138, 120],
  [154, 130],
  [170, 122],
]

/** A fringe with a tip between the eyes and locks beside the temples. */
const FRINGE: Hem = [
  [0, 72],
  [11, 57],
  [24, 73],
  [38, 58],
  [54, 76],
  [66, 68],
]

/** Combed back over the ears, for hair that is tied behind. */
const COMBED: Hem = [
  [78, 108],
  [88, 92],
  [98, 80],
  [112, 100],
  [140, 114],
  [180, 118],
]

const CURLS = 27

const STYLES: Readonly<Record<string, Style>> = {
  short: (add, { look }) => {
    mop(add, SHORT, 120, { lift: 0.12, crown: 0.02, back: 0.03 })
    if (!COVERING.has(look.hat)) locks(add, [[0, 18, 25, 8, 0.3, 0.13]])
  },

  spiky: (add, { look }) => {
    add(shell(SHORT, { lift: 0.11, locks: 0.05 }))
    if (COVERING.has(look.hat)) {
      locks(add, [
        [180, 95, 180, 112, 0.45, 0.2],
        [145, 95, 150, 108, 0.42, 0.2],
        [112, 92, 118, 104, 0.36, 0.18],
        [0, 62, 8, 78, 0.12, 0.13],
        [30, 64, 38, 78, 0.12, 0.12],
      ])
      return
    }
    locks(add, [
      [0, 40, 0, 26, 0.62, 0.25],
      [38, 40, 42, 30, 0.55, 0.24],
      [80, 48, 84, 46, 0.5, 0.24],
      [125, 48, 128, 54, 0.55, 0.26],
      [180, 36, 180, 46, 0.65, 0.28],
      [105, 78, 108, 84, 0.4, 0.2],
      [158, 80, 160, 92, 0.45, 0.23],
    ])
  },

  ponytail: (add, { look, addToHead }) => {
    mop(add, mirrored([...FRINGE, ...COMBED]), 112, { lift: 0.1 })
    addToHead(ball([0, 1.52, -0.98], 0.17, 0.17, 0.13, 8), look.hatColor)
    const tail: Ring[] = [
      [0, 1.5, -0.98, 0.12],
      [0, 1.56, -1.26, 0.25, 0.2],
      [0, 1.12, -1.52, 0.3, 0.22],
      [0, 0.55, -1.45, 0.22, 0.17],
      [0.04, 0.05, -1.2, 0.02],
    ]
    add(sweep(tail, { sides: 9, steps: 1, ends: 'open' }))
  },

  long: add => {
    const ends: Hem = [
      [76, 128],
      [88, 158],
      [100, 142],
      [116, 164],
      [132, 150],
      [150, 170],
      [165, 156],
      [180, 172],
    ]
    mop(add, mirrored([...FRINGE, ...ends]), 160, { fall: 0.92, lift: 0.12 })
  },

  bun: (add, { look }) => {
    add(shell(mirrored([[0, 46], [24, 54], [50, 64], [66, 78], ...COMBED])))
    const [y, z] = COVERING.has(look.hat) ? [0.85, -1.2] : [1.98, -0.55]
    add(ball([0, y, z], 0.42, 0.38, 0.42, 12))
    add(ball([0, y - 0.08, z + 0.1], 0.44, 0.2, 0.44, 12), 0.82)
  },

  bob: add => {
    const cut: Hem = [
      [0, 73],
      [14, 74],
      [30, 75],
      [46, 76],
      [58, 82],
      [66, 132],
      [84, 140],
      [110, 138],
      [145, 138],
      [180, 138],
    ]
    mop(add, mirrored(cut), 134, { fall: 0.7, lift: 0.15, locks: 0 })
  },

  curly: (add, { look }) => {
    add(shell(SHORT, { lift: 0.1 }))
    for (let i = 0; i < CURLS; i++) {
      // spread evenly by the golden angle, from the crown down to the temples
      const polar = 10 + 108 * Math.sqrt(i / CURLS)
      const azimuth = 137.5 * i
      const isFace = Math.cos((azimuth * Math.PI) / 180) > 0.55 && polar > 56
      if (COVERING.has(look.hat) && (isFace || polar < 80)) continue
      add(
        ball([...onHead(azimuth, isFace ? 53 : polar, 0.03)], 0.37 - 0.001 * polar, undefined, undefined, 8),
      )
    }
  },

  twin: (add, { look, addToHead }) => {
    mop(add, mirrored([...FRINGE, ...COMBED]), 112, { lift: 0.1 })
    for (const side of [1, -1]) {
      addToHead(ball([0.98 * side, 1.4, -0.3], 0.14, 0.16, 0.16, 8), look.hatColor)
      const tail: Ring[] = [
        [1.02 * side, 1.42, -0.3, 0.12],
        [1.3 * side, 1.42, -0.34, 0.22],
        [1.48 * side, 0.9, -0.36, 0.25],
        [1.4 * side, 0.35, -0.3, 0.17],
        [1.24 * side, -0.05, -0.2, 0.02],
      ]
      add(sweep(tail, { sides: 9, steps: 1, ends: 'open' }))
    }
  },
}
