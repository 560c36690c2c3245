/** What grows on a face or is worn on it. */

import { times } from '../colour.ts'
import { THREE } from '../three.ts'
import { type Band, band, faceDepth, onHead, stroke } from './head.ts'
import { ball, block, drum, sweep } from './shapes.ts'
import type { Sitter } from './sitter.ts'

const SIDES = [1, -1] as const

export function faceGear(sitter: Sitter): void {
  const { look, addToHead } = sitter
  if (look.beard !== false) beard(sitter, look.beard === true ? look.hairColor : look.beard)
  if (look.glasses) glasses(sitter)
  if (look.goggles) goggles(sitter)
  if (look.mask)
    addToHead(
      band(
        around(azimuth => [100 - 12 * Math.cos(azimuth), 150]),
        0.07,
      ),
      0x2a2232,
    )
}

/** An edge all round the head, `at` being asked for an angle in radians from the nose. */
function around(at: (azimuth: number) => readonly [top: number, bottom: number]): Band {
  return Array.from({ length: 20 }, (_, i) => [18 * i, ...at((18 * i * Math.PI) / 180)] as const)
}

const BEARD: Band = [
  [0, 127, 178],
  [14, 125, 178],
  [26, 117, 178],
  [40, 108, 178],
  [58, 100, 174],
  [74, 88, 160],
  [88, 76, 140],
  [98, 80, 110],
  [104, 110, 112],
]

function beard({ addToHead }: Sitter, colour: number): void {
  const left = BEARD.filter(([azimuth]) => azimuth > 0)
  const right = left.map(([azimuth, ...edges]) => [360 - azimuth, ...edges] as const).reverse()
  const behind = [130, 155, 180, 205, 230].map(azimuth => [azimuth, 130, 131] as const)
  addToHead(band([BEARD[0]!, ...left, ...behind, ...right], 0.085), colour, { shade: 0.15 })
  for (const side of SIDES) {
    const half = [
      [0.01, 0.765, 0.04],
      [0.12, 0.76, 0.05],
      [0.23, 0.71, 0.036],
      [0.31, 0.64, 0.008],
    ] as const
    const points = half.map(([x, y, thick]) => [x * side, y, thick] as const)
    addToHead(stroke(side > 0 ? points : points.reverse(), { lift: 0.055 }), times(colour, 0.9))
  }
}

/** A ring that stands upright and looks ahead. */
function rim(x: number, y: number, z: number, radius: number, tube: number): THREE.BufferGeometry {
  return new THREE.TorusGeometry(radius, tube, 6, 18).translate(x, y, z)
}

function glasses({ addToHead }: Sitter): void {
  const colour = 0x2a2f3a
  const z = 1.02
  for (const side of SIDES) {
    addToHead(rim(0.37 * side, 1.05, z, 0.27, 0.03), colour)
    const [x, y, back] = onHead(86 * side, 88, 0.04)
    addToHead(
      sweep(
        [
          [0.63 * side, 1.1, z - 0.01, 0.025],
          [0.9 * side, 1.1, 0.62, 0.025],
          [x, y, back, 0.025],
        ],
        { sides: 5 },
      ),
      colour,
    )
  }
  addToHead(
    sweep(
      [
        [-0.11, 1.1, z + 0.01, 0.025],
        [0, 1.13, z + 0.03, 0.025],
        [0.11, 1.1, z + 0.01, 0.025],
      ],
      { sides: 5 },
    ),
    colour,
  )
}

/** A lens in a rim that looks ahead and up by `tilt` radians. */
export function lens(
  { addToHead }: Sitter,
  [x, y, z]: readonly [number, number, number],
  tilt: number,
  rimColour: number,
  glass: number,
): void {
  const turned = (part: THREE.BufferGeometry) => part.rotateX(-tilt).translate(x, y, z)
  const rim = drum([0, -0.03, 0], 0.27, 0.19, { top: 0.255, sides: 12 }).rotateX(Math.PI / 2)
  addToHead(turned(rim), rimColour)
  addToHead(turned(ball([0, 0, 0.07], 0.205, 0.205, 0.05, 9)), glass)
  addToHead(turned(ball([-0.07, 0.08, 0.105], 0.055, 0.045, 0.02, 6)), 0xffffff)
}

/** A band round the head at a height, leaning back. */
export function headband(radius: number, height: number, y: number, tilt: number): THREE.BufferGeometry {
  const ring = sweep(
    [
      [0, -height / 2, 0, radius * 0.9, radius * 0.88],
      [0, -height / 2, 0, radius, radius * 0.98],
      [0, height / 2, 0, radius * 0.98, radius * 0.96],
      [0, height / 2, 0, radius * 0.88, radius * 0.86],
    ],
    { sides: 18, ends: 'open' },
  )
  return ring.rotateX(-tilt).translate(0, y, -0.03)
}

function goggles(sitter: Sitter): void {
  sitter.addToHead(headband(1.13, 0.14, 1.5, 0.2), 0x3a3d45)
  for (const side of SIDES)
    lens(sitter, [0.3 * side, 1.66, faceDepth(0.3, 1.66) + 0.2], 0.5, 0x9aa3ad, 0xf0974f)
  sitter.addToHead(block([0, 1.66, 1.0], 0.16, 0.08, 0.08), 0x3a3d45)
}
