/** What several centrepieces stand on. */
import type { Palette } from '../../../data/land-colours.ts'
import { times } from '../../colour.ts'
import { type Builder, lathe, matrix } from '../../geometry.ts'
import { waterMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import type { Piece } from '../piece.ts'
import { count, varied } from '../shapes.ts'

/**
 * Builds the supports that centrepieces share, centred on the origin and rising from the ground.
 * Still parts go into a builder, while the water's surface is a mesh of its own in `extras`,
 * because it has its own material.
 */
export interface CentrePiece extends Piece {
  palette: Pick<Palette, 'water'>
}

/** A round basin of stones, full of water. */
export function basin({ b, extras }: CentrePiece, r: number, colour: number, water: number): void {
  const wall = lathe(
    [
      [r + 0.2, 0],
      [r + 0.02, 0.5],
      [r - 0.3, 0.5],
      [r - 0.3, 0.4],
    ],
    24,
  )
  b.add(wall, times(colour, 0.9), null, { shade: 0.25 })
  // coping stones
  const stones = Math.round(2 * r * 3)
  // The stones are about a metre long: a radius of 3 gives 18 of 20 degrees each. The small angles
  // left out at both ends of the outline make the joints.
  const turn = (2 * Math.PI) / stones
  for (const i of count(stones)) {
    const outline = new THREE.Shape()
      .absarc(0, 0, r + 0.08, 0.006, turn - 0.006, false)
      .absarc(0, 0, r - 0.36, turn - 0.007, 0.007, true)
    const stone = new THREE.ExtrudeGeometry(outline, { depth: 0.22, bevelEnabled: false, curveSegments: 2 })
    // Tipping turns the extrusion's depth into height, so the stones reach from 0.49 to 0.71 and
    // sit 1 cm deep in the wall.
    b.add(stone.rotateX(-Math.PI / 2), varied(colour, i, 0.12), matrix(0, 0.49, 0, 0, i * turn))
  }
  // deep enough for the water's waves
  b.cyl(r - 0.3, r - 0.3, 0.1, 0x6a94a8, 0, 0.4, 0, 24)
  const surface = new THREE.Mesh(
    new THREE.CircleGeometry(r - 0.35, 24).rotateX(-Math.PI / 2),
    waterMaterial(water, { opacity: 0.85 }),
  )
  surface.position.y = 0.59
  extras.push(surface)
}

/** A broad column to stand something on. */
export function plinth(b: Builder, r: number, h: number, colour: number): void {
  b.cyl(r, r + 0.25, h, colour, 0, h / 2, 0, 12, { shade: 0.2 })
  b.cyl(r + 0.4, r + 0.5, 0.25, times(colour, 0.85), 0, 0.12, 0, 12)
  // Centred 6 cm below `h` and 16 cm high, so the real top is at `h` + 0.02.
  b.cyl(r + 0.12, r + 0.06, 0.16, times(colour, 1.06), 0, h - 0.06, 0, 12)
}
