/** How a house is covered. */
import { times } from '../../colour.ts'
import { matrix, roofGeometry } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { gableFill, gableRoof, pagodaTier, swayed } from '../roofs.ts'
import type { Cover } from '../tiles.ts'
import type { Plan } from './plan.ts'

const SWAY = 0.16

export function gable(height: number, cover: Cover) {
  return ({ b, pal, w, d, top, wall, roof }: Plan): void => {
    gableFill(b, top, 0, d, w, 0.96 * height, wall)
    gableRoof(b, top - 0.05, 0, {
      span: d,
      length: w,
      height,
      overhang: 0.45,
      colour: roof,
      cover,
      edge: pal.trim,
      sway: SWAY,
    })
    const ridge = swayed(new THREE.BoxGeometry(w + 1, 0.25, 0.3, 6), w / 2 + 0.5, SWAY)
    b.add(ridge, times(roof, 0.75), matrix(0, top + height))
    chimney(b, 0.22 * w, top + 0.7 * height, -0.18 * d, pal.stone)
  }
}

function chimney(b: Plan['b'], x: number, y: number, z: number, colour: number): void {
  b.box(0.7, 1.6, 0.7, colour, x, y, z, 0, { jitter: 0.1 })
  b.box(0.9, 0.2, 0.9, times(colour, 0.8), x, y + 0.85, z)
  for (const side of [-1, 1]) b.cyl(0.1, 0.13, 0.3, 0xb5694a, x + side * 0.17, y + 1.1, z, 6)
}

export function snowCap(height: number) {
  return ({ b, w, d, top }: Plan): void => {
    const cap = roofGeometry(d, w, height, 0.5)
    b.add(cap, 0xf4f8fb, matrix(0, top + 0.12, 0, 0, Math.PI / 2, 0, 1, 1, 0.98))
  }
}

/** A crown of leaves that grows over the roof. */
export function leaves({ b, w, d, top }: Plan): void {
  const greens = [0x5aa154, 0x6fb35a, 0x4e8f48] as const
  for (let i = 0; i < 5; i++) {
    const y = top + 0.55 * 2.6 + (i % 2 ? 0.5 : 0)
    b.sphere(
      i % 2 ? 1.6 : 1.2,
      greens[i % 3]!,
      0.22 * w * (i - 2),
      y,
      -0.35 * d + 0.3 * (i % 3),
      1,
      0.75,
      1,
      8,
    )
  }
}

export function thatch({ b, pal, w, d, top }: Plan): void {
  const straw = 0xc9a45a
  const cone = (r: number, h: number) => new THREE.ConeGeometry(r, h, 20)
  b.add(cone(1, 3.4), straw, matrix(0, top + 1.5, 0, 0, 0, 0, w / 2 + 1, 1, d / 2 + 1), { jitter: 0.06 })
  const eaves = new THREE.CylinderGeometry(1, 1, 0.25, 20)
  b.add(eaves, times(straw, 0.8), matrix(0, top - 0.1, 0, 0, 0, 0, w / 2 + 1.05, 1, d / 2 + 1.05))
  b.cyl(0.07, 0.07, 1.4, 0x5a4030, 0, top + 3.6, 0, 5)
  b.sphere(0.2, pal.accent, 0, top + 4.3, 0)
}

export function tiers({ b, w, d, top, wall, roof }: Plan): void {
  const gold = 0xd8b04a
  pagodaTier(b, top + 0.1, w + 2.2, d + 2.2, 1.5, roof)
  b.box(0.5 * w, 0.9, 0.5 * d, wall, 0, top + 1.6, 0)
  pagodaTier(b, top + 2, 0.5 * w + 1.6, 0.5 * d + 1.6, 1.4, roof)
  b.cyl(0.06, 0.1, 1, gold, 0, top + 3.8, 0)
  b.sphere(0.18, gold, 0, top + 4.35, 0)
}

export function terrace({ b, w, d, top, wall }: Plan): void {
  b.box(w + 0.3, 0.35, d + 0.3, times(wall, 0.92), 0, top + 0.15, 0)
}

export function dome({ b, pal, w, d, top, roof }: Plan): void {
  const span = Math.min(w, d)
  const half = new THREE.SphereGeometry(0.55 * span, 16, 8, 0, 2 * Math.PI, 0, Math.PI / 2)
  b.add(half, roof, matrix(0, top, 0, 0, 0, 0, w / span, 0.8, d / span))
  b.sphere(0.25, pal.accent, 0, top + 0.45 * span, 0)
}
