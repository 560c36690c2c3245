/** What every wall needs: windows, a door, a lantern beside it. */
import { mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'

export interface WindowColours {
  trim: number
  roof: number
  shutter?: number
}

export interface DoorColours {
  trim: number
  roof: number
  stone?: number
}

const PANE = 0x9ed0e8
const IRON = 0x2f3a44
const BLOSSOMS = [0xf47a8a, 0xffd25a, 0xffffff, 0xc58af0] as const

export interface WindowOptions {
  /** The way the wall faces. */
  yaw?: number
  shutters?: boolean
  /** With flowers in it. */
  box?: boolean
}

/** A window of w × h, centred on (x, y, z) on a wall's face. */
export function windowAt(
  b: Builder,
  glass: Builder,
  x: number,
  y: number,
  z: number,
  w: number,
  h: number,
  pal: WindowColours,
  { yaw = 0, shutters = true, box = true }: WindowOptions = {},
): void {
  const wall = matrix(x, y, z, 0, yaw)
  const frame = new Builder()
    .box(w + 0.24, h + 0.24, 0.12, pal.trim, 0, 0, 0.02)
    .box(0.07, h, 0.06, pal.trim, 0, 0, 0.13)
    .box(w, 0.07, 0.06, pal.trim, 0, 0, 0.13)
    .box(w + 0.4, 0.1, 0.2, times(pal.trim, 1.12), 0, h / 2 + 0.15, 0.06)
  if (shutters) addShutters(frame, w, h, pal.shutter ?? times(pal.roof, 0.9))
  if (box) addFlowerBox(frame, w, h)
  b.add(frame.build(), null, wall)
  glass.add(pane(w, h, PANE).translate(0, 0, 0.11), null, wall)
}

/** Glass with its face at z = 0, over which two slanting streaks of light run. */
export function pane(w: number, h: number, colour: number): THREE.BufferGeometry {
  const slant = Math.min(0.6 * h, 0.45 * w)
  const left = -0.42 * w
  const streak = (from: number, width: number) => {
    const outline = [
      [from, -h / 2],
      [from + width, -h / 2],
      [from + width + slant, h / 2],
      [from + slant, h / 2],
    ] as const
    return new THREE.ShapeGeometry(new THREE.Shape(outline.map(([x, y]) => new THREE.Vector2(x, y))))
  }
  const shine = mix(colour, 0xffffff, 0.38)
  return new Builder()
    .box(w, h, 0.08, colour, 0, 0, -0.04)
    .add(streak(left, 0.14 * w), shine, matrix(0, 0, 0.004))
    .add(streak(left + 0.2 * w, 0.05 * w), shine, matrix(0, 0, 0.004))
    .build()
}

function addShutters(b: Builder, w: number, h: number, colour: number): void {
  for (const side of [-1, 1]) {
    const x = side * 0.75 * w
    b.box(0.45 * w, h + 0.1, 0.06, colour, x, 0, 0.06)
    for (const y of [-0.28, 0.28])
      b.box(0.45 * w - 0.14, 0.34 * h, 0.03, times(colour, 0.84), x, y * h, 0.095)
  }
}

function addFlowerBox(b: Builder, w: number, h: number): void {
  const top = -h / 2
  b.box(w + 0.2, 0.22, 0.32, 0x7a5a3c, 0, top - 0.2, 0.2)
  for (const [i, colour] of BLOSSOMS.entries()) {
    const x = (w - 0.3) * (i / 3 - 0.5)
    b.add(
      new THREE.SphereGeometry(0.15, 5, 3),
      0x5c9a4a,
      matrix(x + 0.05, top - 0.07, 0.2, 0, i, 0, 1, 0.7, 0.9),
    )
    b.add(new THREE.SphereGeometry(0.11, 5, 4), colour, matrix(x, top - 0.02, 0.24))
  }
}

export interface DoorOptions {
  w?: number
  h?: number
  color?: number
  /** A small roof over it. */
  awning?: boolean
  /** Takes the pane of a round window in the door. */
  glass?: Builder
}

/** A door on the ground, in a wall that faces +z at the depth `z`. */
export function doorAt(
  b: Builder,
  x: number,
  z: number,
  pal: DoorColours,
  { w = 1.3, h = 2.2, color = 0x7a4f32, awning = true, glass }: DoorOptions = {},
): void {
  const dark = times(color, 0.8)
  b.add(arch(w + 0.3, h + 0.15, 0.2), pal.trim, matrix(x, -0.025, z + 0.02))
  b.add(arch(w, h, 0.12), dark, matrix(x, 0, z + 0.1))
  // boards with a gap between them
  for (let i = 0; i < 4; i++) {
    const board = w / 4
    const height = h - (i % 3 ? 0.12 : 0.4)
    const tone = times(color, [1, 1.12, 0.94, 1.06][i]!)
    b.box(board - 0.03, height, 0.04, tone, x + (i - 1.5) * board, height / 2, z + 0.16)
  }
  b.box(0.92 * w, 0.06, 0.04, dark, x, 0.55 * h, z + 0.19)
  for (const y of [0.32, 0.8]) b.box(0.5 * w, 0.07, 0.03, IRON, x - 0.24 * w, y * h, z + 0.19)
  b.sphere(0.06, 0xf2c46a, x + 0.35 * w, 0.48 * h, z + 0.22, 1, 1, 1, 6)
  if (glass) {
    const disc = (r: number, thickness: number) =>
      new THREE.CylinderGeometry(r, r, thickness, 10).rotateX(Math.PI / 2)
    b.add(disc(0.24, 0.06), pal.trim, matrix(x, 0.76 * h, z + 0.18))
    glass.add(disc(0.17, 0.06), PANE, matrix(x, 0.76 * h, z + 0.2))
  }
  b.box(w + 1, 0.18, 0.9, pal.stone ?? 0xa8a29a, x, 0.09, z + 0.55)
  if (!awning) return
  b.add(new THREE.BoxGeometry(w + 0.9, 0.12, 0.9), pal.roof, matrix(x, h + 0.45, z + 0.42, 0.35))
  for (const side of [-1, 1]) {
    const strut = new THREE.BoxGeometry(0.09, 0.09, 0.75)
    b.add(strut, pal.trim, matrix(x + side * (w / 2 + 0.3), h + 0.16, z + 0.32, -0.7))
  }
}

/** A slab of w × h with a round top, standing on the ground and centred in its thickness. */
export function arch(w: number, h: number, thickness: number): THREE.BufferGeometry {
  const rise = 0.3 * w
  const outline = new THREE.Shape()
    .moveTo(-w / 2, 0)
    .lineTo(w / 2, 0)
    .lineTo(w / 2, h - rise)
    .quadraticCurveTo(w / 2, h, 0, h)
    .quadraticCurveTo(-w / 2, h, -w / 2, h - rise)
  const slab = new THREE.ExtrudeGeometry(outline, { depth: thickness, bevelEnabled: false, curveSegments: 4 })
  return slab.translate(0, 0, -thickness / 2)
}

/** A lantern on a bracket; its light shows between four iron corners. */
export function lanternAt(b: Builder, glow: Builder, x: number, y: number, z: number): void {
  b.box(0.08, 0.5, 0.08, IRON, x, y + 0.25, z)
  b.box(0.26, 0.05, 0.26, IRON, x, y + 0.085, z)
  b.box(0.26, 0.05, 0.26, IRON, x, y - 0.185, z)
  for (const dx of [-0.11, 0.11]) {
    for (const dz of [-0.11, 0.11]) b.box(0.04, 0.24, 0.04, IRON, x + dx, y - 0.05, z + dz)
  }
  glow.box(0.2, 0.24, 0.2, mix(0xffd890, 0xffffff, 0.1), x, y - 0.05, z)
}
