/** Where a region's leader takes up challenges: a hall in the colour of the region's type. */
import type { Palette } from '../../data/land-colours.ts'
import { css, mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { emblemTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { column } from './blocks.ts'
import { finish } from './finish.ts'
import { arch } from './openings.ts'
import { porch } from './porch.ts'
import { gableRoof, pediment } from './roofs.ts'
import { medallion } from './signs.ts'
import { GREAT_TILES } from './tiles.ts'

const GOLD = 0xf5cd77
const MARBLE = 0xf3eee2

/**
 * Solid parts gather in `b` and panes in `glass`, both around the middle of the hall, whose front
 * wall stands at z = 8. `finish` receives both at the end, so every part has to be added before
 * that.
 */
export function arena(pal: Palette, typeColor: number, emblem = '✦'): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  const group = new THREE.Group()
  const wall = mix(pal.wall, 0xe8e2d4, 0.4)

  b.box(20.3, 1.6, 16.3, 0x8f8a82, 0, -0.2, 0, 0, { jitter: 0.05 })
  b.box(20, 7, 16, wall, 0, 4.1, 0, 0, { shade: 0.15 })
  b.box(20.6, 0.8, 16.6, pal.trim, 0, 8, 0)
  b.box(20.8, 0.2, 16.8, GOLD, 0, 8.3, 0)

  // An eighth of a half turn brings a flat side of the octagon to the front instead of an edge.
  const crown = (shape: THREE.BufferGeometry, colour: number, y: number, shade = 0) =>
    b.add(shape, colour, matrix(0, y, -1, 0, Math.PI / 8), { shade })
  crown(new THREE.CylinderGeometry(7.6, 9.2, 2.2, 8), typeColor, 9.5, 0.2)
  crown(new THREE.CylinderGeometry(7.9, 7.9, 0.3, 8), GOLD, 10.6)
  // Starts at 12.2 - 1.6 = 10.6, where the drum ends; the gold ring hides the seam.
  crown(new THREE.ConeGeometry(8, 3.2, 8), times(typeColor, 0.8), 12.2)
  b.sphere(0.6, GOLD, 0, 14, -1, 1, 1, 1, 10)

  b.box(14, 0.6, 3.2, pal.trim, 0, 6.4, 9.6)
  const portico = { overhang: 0.2, colour: typeColor, cover: GREAT_TILES, edge: MARBLE }
  gableRoof(b, 6.7, 9.6, { span: 3.6, length: 14.4, height: 1.8, ...portico })
  pediment(b, 0, 6.7, 11.5, MARBLE, { span: 7.6, length: 3.4, height: 2.9, ...portico })
  // From -6.4 to 6.4 in steps of 2.56. An even number leaves the middle open before the door, and
  // the heads at 6.1 meet the underside of the beam.
  for (let i = 0; i < 6; i++) column(b, MARBLE, -6.4 + 2.56 * i, 10.8, 0.35, 0.42, 0.6, 6.1)
  porch(b, 'arena', 0xb8b1a3)

  for (const side of [-1, 1]) {
    b.box(1.6, 4.2, 0.08, typeColor, side * 8.6, 4.45, 8.06)
    // A cone with three sides, pressed flat, makes a triangle. Turned upside down, it continues
    // the banner from 2.35 downwards.
    const tip = new THREE.ConeGeometry(0.8, 0.7, 3).scale(1, 1, 0.05)
    b.add(tip, typeColor, matrix(side * 8.6, 2, 8.06, 0, 0, Math.PI))
    b.box(1.7, 0.2, 0.15, GOLD, side * 8.6, 6.55, 8.08)
    // The two inner pillars stand midway between the windows at -5, -0.5 and 4.
    for (const z of [-7.6, -2.75, 1.75, 7.6]) b.box(0.5, 7, 0.7, MARBLE, side * 10, 4.1, z)
    for (const z of [-5, -0.5, 4]) {
      const yaw = (side * Math.PI) / 2
      b.add(arch(1.6, 2.3, 0.12), pal.trim, matrix(side * 10, 2.3, z, 0, yaw))
      glass.add(arch(1.2, 1.9, 0.08), 0xaad6ea, matrix(side * 10.06, 2.45, z, 0, yaw))
    }
  }

  // Frame, door, seam and knobs each lie a little further out, so that none vanishes in the one
  // behind.
  b.add(arch(4, 4.5, 0.3), GOLD, matrix(0, 0.6, 8))
  b.add(arch(3.2, 4, 0.15), 0x4a3426, matrix(0, 0.6, 8.15))
  b.box(0.08, 3.8, 0.06, 0x2c1e16, 0, 2.5, 8.23)
  for (const side of [-1, 1]) b.sphere(0.13, GOLD, side * 0.3, 2.5, 8.3, 1, 1, 1, 8)

  const crest = emblemTexture(emblem, '#fff8e2', css(typeColor))
  group.add(medallion(b, GOLD, crest, 1.5, 0, 7.6, 12))
  return finish(group, b, glass)
}
