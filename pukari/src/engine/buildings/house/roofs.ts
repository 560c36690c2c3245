/** How a house is covered. */
import { mix, times } from '../../colour.ts'
import { matrix, smoothNormals } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { crown } from '../../vegetation/parts.ts'
import { windowAt } from '../openings.ts'
import { gableFill, gableRoof, pagodaTier, pediment, swayed } from '../roofs.ts'
import type { Cover } from '../tiles.ts'
import { CORNERS, type Plan } from './plan.ts'

/** How far the ends of a ridge stand above its middle. */
const SWAY = 0.16
const OVERHANG = 0.45

export function gable(height: number, cover: Cover) {
  return ({ b, pal, w, d, top, wall, roof }: Plan): void => {
    gableFill(b, top, 0, d, w, 0.96 * height, wall)
    gableRoof(b, top - 0.05, 0, {
      span: d,
      length: w,
      height,
      overhang: OVERHANG,
      colour: roof,
      cover,
      edge: pal.trim,
      sway: SWAY,
    })
    const ridge = swayed(new THREE.BoxGeometry(w + 1, 0.25, 0.3, 6), w / 2 + 0.5, SWAY)
    b.add(ridge, times(roof, 0.75), matrix(0, top + height))
    const chimney = { x: 0.22 * w, y: top + 0.7 * height, z: -0.18 * d }
    b.box(0.7, 1.6, 0.7, pal.stone, chimney.x, chimney.y, chimney.z, 0, { jitter: 0.1 })
    b.box(0.9, 0.2, 0.9, times(pal.stone, 0.8), chimney.x, chimney.y + 0.85, chimney.z)
  }
}

/** A small window that looks out of the roof; every other house has one. */
export function dormer(cover: Cover) {
  return ({ b, glass, pal, d, top, wall, roof, variant }: Plan): void => {
    if (variant % 2) return
    const x = -1.5
    const front = d / 2 - 0.5
    b.box(1.9, 1, 2.6, wall, x, top + 1, front - 1.3)
    pediment(b, x, top + 1.46, front, wall, {
      span: 1.9,
      length: 2.6,
      height: 0.8,
      overhang: 0.24,
      colour: roof,
      cover,
      edge: pal.trim,
    })
    windowAt(b, glass, x, top + 1.12, front, 0.8, 0.7, pal, { shutters: false, box: false })
  }
}

/** A thick blanket of snow, and icicles under the eaves. */
export function snowCap(height: number) {
  return ({ b, w, d, top }: Plan): void => {
    const snow = 0xf4f8fb
    const half = d / 2 + OVERHANG
    const pitch = Math.atan2(height, half)
    const y = top + height + 0.05
    for (const back of [false, true]) {
      const down = back ? matrix(0, y, 0, -pitch, Math.PI) : matrix(0, y, 0, pitch)
      b.add(blanket(w + 2 * OVERHANG + 0.1, Math.hypot(half, height)), snow, down)
    }
    for (let i = 0; i < 13; i++) {
      const length = 0.25 + 0.3 * ((i * 0.37) % 1)
      const icicle = new THREE.ConeGeometry(0.05, length, 4)
      b.add(icicle, 0xcfeaf6, matrix((i / 12 - 0.5) * w, top - length / 2, half - 0.05, Math.PI))
    }
    for (const [x, z] of CORNERS) b.sphere(0.9, snow, (x * w) / 2, 0, (z * d) / 2, 1, 0.5, 1, 8)
  }
}

/** Soft snow on a slope that runs down along z; its lower edge hangs in waves. */
function blanket(width: number, run: number): THREE.BufferGeometry {
  const snow = new THREE.BoxGeometry(width, 0.4, run, 12, 1, 4).translate(0, 0.1, run / 2).toNonIndexed()
  const position = snow.getAttribute('position')
  for (let i = 0; i < position.count; i++) {
    const x = position.getX(i)
    const down = position.getZ(i) / run
    const wave = 0.16 * Math.sin(2.3 * x) + 0.1 * Math.sin(5.1 * x + 1)
    position.setZ(i, position.getZ(i) + down ** 3 * (wave - 0.15))
    position.setY(i, position.getY(i) + 0.06 * Math.sin(1.7 * x + 5 * down))
  }
  snow.computeVertexNormals()
  return smoothNormals(snow)
}

/** A tree grows through the house, and its crown over the roof. */
export function leaves({ b, plant, w, d, top }: Plan): void {
  const greens = [0x5aa154, 0x6fb35a, 0x4e8f48] as const
  b.cyl(0.35, 0.6, 3.4, 0x7a5a3c, 0, top + 1.7, -0.3 * d, 7)
  const ball = (i: number, r: number, x: number, y: number, z: number) =>
    crown(plant, r, greens[i % 3]!, {
      at: [x, top + y, z],
      scale: [1, 0.75, 1],
      seed: i,
      sprays: 26,
      size: 0.62,
    })
  for (let i = 0; i < 5; i++) {
    const y = 0.55 * 2.6 + (i % 2 ? 0.5 : 0)
    ball(i, i % 2 ? 1.6 : 1.2, 0.22 * w * (i - 2), y, -0.35 * d + 0.3 * (i % 3))
  }
  for (const [i, x] of [-1.3, 0.2, 1.5].entries()) ball(i + 5, 1.6, x, 3.3 + 0.5 * (i % 2), -0.28 * d)
}

/** Layers of straw over an oval. */
export function thatch({ b, pal, w, d, top }: Plan): void {
  const straw = 0xc9a45a
  const height = 3.4
  const eaves = top - 0.2
  const layers = 4
  for (let layer = 0; layer < layers; layer++) {
    // each layer's lower edge stands out from the one below
    const lower = 1 - layer / layers + (layer ? 0.05 : 0)
    const upper = Math.max(0.001, 1 - (layer + 1) / layers)
    const cone = new THREE.CylinderGeometry(upper, lower, height / layers, 20, 1)
    const y = eaves + ((layer + 0.5) * height) / layers
    const tone = times(straw, layer % 2 ? 1.06 : 0.96)
    b.add(cone, tone, matrix(0, y, 0, 0, 0, 0, w / 2 + 1, 1, d / 2 + 1), { jitter: 0.12, shade: 0.16 })
  }
  const ring = new THREE.CylinderGeometry(1, 1, 0.25, 20)
  b.add(ring, times(straw, 0.8), matrix(0, top - 0.1, 0, 0, 0, 0, w / 2 + 1.05, 1, d / 2 + 1.05), {
    jitter: 0.2,
  })
  b.cyl(0.07, 0.07, 1.4, 0x5a4030, 0, top + 3.6, 0, 5)
  b.sphere(0.2, pal.accent, 0, top + 4.3, 0)
}

/** Two swung roofs over each other, with a lit storey between them. */
export function tiers({ b, glass, w, d, top, wall, roof }: Plan): void {
  const gold = 0xd8b04a
  pagodaTier(b, top + 0.1, w + 2.2, d + 2.2, 1.5, roof)
  b.box(0.5 * w, 0.9, 0.5 * d, wall, 0, top + 1.6, 0)
  for (const x of [-1.2, 0, 1.2]) glass.box(0.8, 0.4, 0.06, 0xffe6b8, x, top + 1.68, 0.25 * d + 0.02)
  for (const side of [-1, 1]) {
    const x = side * (w / 2 + 0.6)
    b.cyl(0.015, 0.015, 0.5, 0x2e2a30, x, top - 0.2, d / 2 + 0.7, 4)
    glass.sphere(0.24, 0xffb09a, x, top - 0.65, d / 2 + 0.7, 1, 1.25, 1, 8)
  }
  pagodaTier(b, top + 2, 0.5 * w + 1.6, 0.5 * d + 1.6, 1.4, roof)
  b.cyl(0.06, 0.1, 1, gold, 0, top + 3.8, 0)
  b.sphere(0.18, gold, 0, top + 4.35, 0)
}

/** A flat roof with a chamber on it and a ladder up to it. */
export function terrace({ b, glass, w, d, top, wall, pal }: Plan): void {
  const wood = 0x7a5a3a
  b.box(w + 0.3, 0.35, d + 0.3, times(wall, 0.92), 0, top + 0.15, 0)
  b.box(0.46 * w, 1.7, 0.44 * d, wall, -0.2 * w, top + 1.15, -0.2 * d, 0, { shade: 0.1 })
  b.box(0.46 * w + 0.24, 0.24, 0.44 * d + 0.24, times(wall, 0.92), -0.2 * w, top + 2.05, -0.2 * d)
  glass.box(0.6, 0.7, 0.06, 0x9ed0e8, -0.2 * w, top + 1.3, 0.02 * d + 0.02)
  b.box(0.8, 0.1, 0.12, pal.trim, -0.2 * w, top + 0.9, 0.02 * d + 0.03)
  const ladder = (dx: number, dy: number, width: number, height: number) =>
    b.add(
      new THREE.BoxGeometry(width, height, 0.07).translate(dx, dy, 0),
      wood,
      matrix(0.42 * w, 0, d / 2 + 1, -0.2),
    )
  for (const side of [-0.25, 0.25]) ladder(side, 2.4, 0.07, 4.8)
  for (let rung = 0; rung < 8; rung++) ladder(0, 0.4 + 0.55 * rung, 0.5, 0.07)
}

/** A round roof with golden ribs over a cornice. */
export function dome({ b, pal, w, d, top, roof }: Plan): void {
  const span = Math.min(w, d)
  const place = matrix(0, top, 0, 0, 0, 0, w / span, 0.8, d / span)
  b.add(new THREE.SphereGeometry(0.55 * span, 16, 8, 0, 2 * Math.PI, 0, Math.PI / 2), roof, place)
  for (let i = 0; i < 4; i++) {
    const rib = new THREE.TorusGeometry(0.55 * span, 0.06, 3, 16, Math.PI).rotateY(
      (i * Math.PI) / 4 + Math.PI / 8,
    )
    b.add(rib, pal.trim, place)
  }
  b.box(w + 0.3, 0.22, d + 0.3, mix(pal.wall, 0xffffff, 0.5), 0, top, 0)
  for (const [x, z] of CORNERS) b.sphere(0.26, pal.trim, x * (w / 2 - 0.1), top + 0.32, z * (d / 2 - 0.1))
  b.sphere(0.25, pal.accent, 0, top + 0.45 * span, 0)
}
