/** The hair styles. All start from a shell over the head whose hem forms the fringe. */
import { own } from '../../core/lookup.ts'
import { type Hem, mirrored, onHead, shell } from './head.ts'
import type { Sitter } from './person.ts'
import { ball, type Ring, sweep } from './shapes.ts'
import { tint } from './tint.ts'

type Add = (part: THREE.BufferGeometry, factor?: number) => void
type Style = (add: Add, sitter: Sitter) => void

export function hair(sitter: Sitter): void {
  const { look, addToHead } = sitter
  own(STYLES, look.hair)?.((part, factor = 1) => addToHead(part, tint(look.hairColor, factor)), sitter)
}

/** A lock that ends in a point. It starts on the head and passes through the further places. */
function lock(from: readonly [azimuth: number, polar: number], ...rings: Ring[]): THREE.BufferGeometry {
  const [x, y, z] = onHead(from[0], from[1], -0.05)
  return sweep([[x, y, z, rings[0]![3] * 1.05, rings[0]![4] ?? rings[0]![3]], ...rings], { sides: 7, steps: 1 })
}

/** Swept to one side, cut short over the ears and at the nape. */
const SHORT: Hem = [
  [-178, 122],
  [-160, 126],
  [-142, 118],
  [-124, 124],
  [-108, 106],
  [-98, 80],
  [-86, 96],
  [-76, 84],
  [-62, 66],
  [-48, 72],
  [-36, 56],
  [-20, 68],
  [-6, 54],
  [10, 66],
  [24, 50],
  [40, 62],
  [56, 54],
  [72, 76],
  [84, 94],
  [96, 80],
  [108, 106],
  [124, 124],
  [142, 118],
  [160, 126],
]

const FRINGE: Hem = [
  [0, 58],
  [10, 68],
  [20, 55],
  [34, 72],
  [46, 58],
  [62, 78],
]

const STYLES: Readonly<Record<string, Style>> = {
  short: add => add(shell(SHORT, { lift: 0.12, crown: 0.02, back: 0.05 })),

  spiky: (add, { look }) => {
    const isCovered = look.hat === 'cap' || look.hat === 'beanie'
    add(shell(SHORT, { lift: 0.11 }))
    const spikes = isCovered ? 0 : 7
    for (let i = 0; i < spikes; i++) {
      const azimuth = (360 * i) / spikes
      const [x, y, z] = onHead(azimuth, 32, 0.2)
      const [tipX, tipY, tipZ] = onHead(azimuth, 44, 0.62)
      add(lock([azimuth, 26], [x, y, z, 0.24, 0.2], [tipX, tipY + 0.1, tipZ - 0.1, 0.02]))
    }
  },

  ponytail: add => {
    add(shell(mirrored([...FRINGE, [76, 90], [88, 84], [98, 74], [112, 100], [140, 112], [180, 116]])))
    add(
      sweep(
        [
          [0, 1.45, -0.95, 0.14],
          [0, 1.4, -1.3, 0.26],
          [0, 0.8, -1.5, 0.24],
          [0, 0.2, -1.35, 0.03],
        ],
        { steps: 2 },
      ),
    )
  },

  long: add => add(shell(mirrored([...FRINGE, [80, 130], [96, 150], [130, 160], [180, 165]]), { fall: 0.9 })),

  bun: add => {
    add(
      shell(
        mirrored([
          [0, 44],
          [30, 52],
          [60, 68],
          [78, 88],
          [96, 78],
          [112, 104],
          [180, 118],
        ]),
      ),
    )
    add(ball([0, 1.95, -0.55], 0.4))
  },

  bob: add =>
    add(
      shell(
        mirrored([
          [0, 66],
          [20, 68],
          [45, 70],
          [60, 80],
          [70, 128],
          [110, 134],
          [180, 136],
        ]),
        { fall: 0.8, lift: 0.14 },
      ),
    ),

  curly: add => {
    add(shell(SHORT))
    for (let i = 0; i < 14; i++) {
      const a = (2 * Math.PI * i) / 14
      const b = 0.35 * (i % 3)
      add(ball([Math.cos(a) * (0.8 - 0.4 * b), 1.35 + 0.5 * b, Math.sin(a) * (0.75 - 0.4 * b) - 0.12], 0.34))
    }
  },

  twin: add => {
    add(shell(mirrored([...FRINGE, [76, 90], [88, 84], [98, 74], [112, 100], [140, 112], [180, 116]])))
    for (const side of [1, -1]) {
      add(
        sweep(
          [
            [0.95 * side, 1.3, -0.25, 0.14],
            [1.25 * side, 1.2, -0.3, 0.22],
            [1.3 * side, 0.6, -0.3, 0.22],
            [1.2 * side, 0.1, -0.2, 0.03],
          ],
          { steps: 2 },
        ),
      )
    }
  },
}
