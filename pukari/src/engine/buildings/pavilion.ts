/** An open stage under a pointed roof, where a champion waits. */

import type { Palette } from '../../data/land-colours.ts'
import { VENUE_SOLIDS } from '../../data/towns.ts'
import { mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

const GOLD = 0xf5cd77
/** Turns an octagon so that a side, not a corner, looks to the front. */
const EIGHTH = Math.PI / 8

export function pavilion(pal: Pick<Palette, 'trim'>, typeColor: number): THREE.Group {
  const b = new Builder()
  const octagon = (top: number, bottom: number, height: number, colour: number, y: number) =>
    b.add(new THREE.CylinderGeometry(top, bottom, height, 8), colour, matrix(0, y, 0, 0, EIGHTH))
  octagon(5.6, 6, 0.8, 0xd8d0c0, 0.1)
  octagon(4.6, 4.6, 0.12, typeColor, 0.56)
  octagon(3.2, 3.2, 0.04, mix(typeColor, 0xffffff, 0.45), 0.62)
  octagon(2.9, 2.9, 0.04, typeColor, 0.64)
  octagon(5.6, 5.4, 0.5, pal.trim, 5.1)
  octagon(5.75, 5.75, 0.12, GOLD, 5.36)
  // the hill lets one look up under the roof
  octagon(6.35, 6.35, 0.06, times(pal.trim, 1.3), 5.34)

  for (let i = 0; i < 8; i++) {
    const angle = EIGHTH + 2 * i * EIGHTH
    const [x, z] = [4.8 * Math.sin(angle), 4.8 * Math.cos(angle)]
    b.cyl(0.25, 0.3, 4.4, 0xf4efe4, x, 2.7, z, 10)
    b.cyl(0.4, 0.42, 0.25, 0xe0d8c8, x, 0.62, z, 8)
    b.cyl(0.42, 0.3, 0.3, GOLD, x, 4.7, z, 8)
    addGore(b, angle, i % 2 ? typeColor : mix(typeColor, 0xffffff, 0.3))
    addDrape(b, 2 * i * EIGHTH, typeColor)
  }
  b.sphere(0.5, GOLD, 0, 8.3, 0, 1, 1, 1, 10)
  b.add(new THREE.ConeGeometry(0.12, 0.8, 6), GOLD, matrix(0, 9))
  for (let i = 0; i < 3; i++) b.box(3.2, 0.25, 1, 0xcfc6b4, 0, 0.42 - 0.25 * i, 5.6 + 0.7 * i)
  // what bars the way to every other side must be seen
  for (const [x, z] of VENUE_SOLIDS.pavilion) addPlanter(b, x, z, typeColor)
  return new THREE.Group().add(solid(b))
}

/** A stone bowl of flowers on a pedestal, 1.2 m across. */
function addPlanter(b: Builder, x: number, z: number, colour: number): void {
  b.cyl(0.46, 0.54, 0.5, 0xd8d0c0, x, 0.15, z, 12)
  b.cyl(0.24, 0.34, 0.4, 0xe0d8c8, x, 0.58, z, 12)
  b.cyl(0.6, 0.3, 0.4, 0xf4efe4, x, 0.92, z, 14, { shade: 0.2 })
  b.cyl(0.62, 0.62, 0.07, GOLD, x, 1.12, z, 14)
  b.sphere(0.54, 0x5c9a4a, x, 1.12, z, 1, 0.6, 1, 9)
  for (let i = 0; i < 11; i++) {
    const [angle, r] = [2.4 * i, 0.15 * Math.sqrt(i)]
    const y = 1.12 + 0.6 * Math.sqrt(0.54 ** 2 - r * r)
    const blossom = [colour, 0xffffff, GOLD][i % 3]!
    b.sphere(0.11, blossom, x + r * Math.cos(angle), y, z + r * Math.sin(angle), 1, 0.8, 1, 6)
  }
}

/** An eighth of the roof, which swings out to the eaves, with a rib along its edge. */
function addGore(b: Builder, angle: number, colour: number): void {
  const outline = [
    [6.4, 0],
    [6.4, 0.14],
    [4.1, 0.85],
    [2, 1.8],
    [0.001, 2.8],
  ] as const
  const profile = outline.map(([r, y]) => new THREE.Vector2(r, y))
  const gore = new THREE.LatheGeometry(profile, 1, angle, 2 * EIGHTH).toNonIndexed()
  gore.computeVertexNormals()
  b.add(gore, colour, matrix(0, 5.3), { shade: 0.25 })
  for (const [i, [r, y]] of outline.slice(1, -1).entries()) {
    const [next, top] = outline[i + 2]!
    const rib = new THREE.BoxGeometry(0.14, 0.12, Math.hypot(r - next, top - y))
    const along = matrix(0, 5.33 + (y + top) / 2, (r + next) / 2, Math.atan2(top - y, r - next))
    b.add(rib, GOLD, matrix(0, 0, 0, 0, angle).multiply(along))
  }
}

/** Cloth that hangs in an arc between two columns. */
function addDrape(b: Builder, angle: number, colour: number): void {
  const cloth = new THREE.Shape()
    .moveTo(-1.75, 0)
    .quadraticCurveTo(0, -1.1, 1.75, 0)
    .lineTo(1.75, 0.35)
    .lineTo(-1.75, 0.35)
  const slab = new THREE.ExtrudeGeometry(cloth, { depth: 0.06, bevelEnabled: false, curveSegments: 5 })
  b.add(slab.translate(0, 4.55, 4.62), times(colour, 0.92), matrix(0, 0, 0, 0, angle))
}
