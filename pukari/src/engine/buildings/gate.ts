/** The gateway between two regions, across a road that runs along z. */
import type { Palette } from '../../data/land-colours.ts'
import { times } from '../colour.ts'
import { Builder } from '../geometry.ts'
import { signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { lit, solid } from './finish.ts'
import { lanternAt } from './openings.ts'
import { gableRoof } from './roofs.ts'
import { picture, twoFaced } from './signs.ts'

/** Its sign can be read from both sides. */
export function gate(pal: Palette, label: string, open = true): THREE.Group {
  const b = new Builder()
  const lamps = new Builder()
  for (const side of [-1, 1]) {
    addPillar(b, side * 4, pal.stone)
    addWall(b, side * 7.9, pal.stone)
    for (const z of [-1.05, 1.05]) lanternAt(b, lamps, side * 4, 4.1, z)
  }
  b.box(9.6, 0.9, 1.4, pal.trim, 0, 6.6, 0)
  gableRoof(b, 7, 0, {
    span: 1.8,
    length: 10.4,
    height: 1.2,
    overhang: 0.2,
    colour: pal.roof,
    edge: pal.trim,
    sway: 0.15,
  })
  if (!open) {
    for (let k = -3; k <= 3; k++) b.box(0.18, 5.4, 0.18, 0x5a4636, k * 0.9, 2.7, 0)
  }

  b.box(6.56, 1.26, 0.12, pal.trim, 0, 5.5, 0.68)
  for (const x of [-2.4, 2.4]) b.box(0.1, 0.5, 0.16, 0x2f3a44, x, 6.2, 0.68)
  const sign = picture(signTexture(label, { w: 744 }), twoFaced(6.4, 1.1, 0.14))
  sign.position.set(0, 5.5, 0.68)
  return new THREE.Group().add(solid(b), lit(lamps), sign)
}

/** Hewn blocks, no two quite alike. */
function addPillar(b: Builder, x: number, stone: number): void {
  for (let course = 0; course < 6; course++) {
    const size = 1.6 - 0.08 * (course % 2) + (course ? 0 : 0.2)
    const tone = times(stone, 0.94 + 0.04 * ((course * 2) % 3))
    b.box(size, 1, size, tone, x, course + 0.5, 0, 0, { jitter: 0.05 })
  }
  b.box(2, 0.5, 2, times(stone, 0.85), x, 6.2, 0)
}

function addWall(b: Builder, x: number, stone: number): void {
  b.box(6.2, 2.8, 1.2, stone, x, 1.4, 0, 0, { jitter: 0.05 })
  for (let i = 0; i < 6; i++) {
    const tone = times(stone, i % 2 ? 0.82 : 0.9)
    b.box(1, 0.24 + 0.05 * (i % 3), 1.4, tone, x + (i - 2.5) * 1.03, 2.9, 0)
  }
}
