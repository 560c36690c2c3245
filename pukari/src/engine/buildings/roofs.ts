/** Roofs with eaves: gables that are covered tile by tile, and the swung tiers of a pagoda. */
import { times } from '../colour.ts'
import { Builder, matrix, roofGeometry, roofSolid } from '../geometry.ts'
import { THREE } from '../three.ts'
import { type Cover, TILES, tiles } from './tiles.ts'

export interface Gable {
  /** From wall to wall, across the ridge. */
  span: number
  /** Along the ridge. */
  length: number
  height: number
  overhang: number
  colour: number
  cover?: Cover
  /** Colour of the boards along the gables; none without. */
  edge?: number
  /** How far the ridge's ends rise over its middle. */
  sway?: number
}

/** A gabled roof with its ridge along x, standing on `y`. */
export function gableRoof(
  b: Builder,
  y: number,
  z: number,
  { span, length, height, overhang, colour, cover = TILES, edge, sway = 0 }: Gable,
): void {
  const half = span / 2 + overhang
  const width = length + 2 * overhang
  const run = Math.hypot(half, height)
  const pitch = Math.atan2(height, half)
  const roof = new Builder()
  // the shell is one piece from gable to gable, so it has to hang below where the ridge sags
  roof.add(
    roofGeometry(span, length, height, overhang),
    times(colour, 0.7),
    matrix(0, -sway, 0, 0, Math.PI / 2),
  )
  const slope = tiles(width, run, colour, cover)
  for (const back of [false, true]) {
    const down = back ? matrix(0, height, 0, -pitch, Math.PI) : matrix(0, height, 0, pitch)
    roof.add(slope, null, down)
    if (edge === undefined) continue
    for (const side of [-1, 1]) {
      const board = new THREE.BoxGeometry(0.1, 0.34, run + 0.12)
      roof.add(board.translate(side * (width / 2 + 0.02), -0.05, run / 2), edge, down)
    }
  }
  slope.dispose()
  b.add(swayed(roof.build(), width / 2, sway), null, matrix(0, y, z))
}

/** A gable that looks to the front: its face stands at (x, y, z), and its roof runs back into the one behind it. */
export function pediment(b: Builder, x: number, y: number, z: number, wall: number, gable: Gable): void {
  const { span, length, height } = gable
  // built facing +x, like every gable
  const front = new Builder()
  gableFill(front, 0, 0, span, length, 0.95 * height, wall)
  gableRoof(front, 0, 0, gable)
  b.add(front.build(), null, matrix(x, y, z - length / 2, 0, -Math.PI / 2))
}

/** Lifts the ends of what lies along x. */
export function swayed(geometry: THREE.BufferGeometry, half: number, rise: number): THREE.BufferGeometry {
  const position = geometry.getAttribute('position')
  for (let i = 0; i < position.count; i++) {
    position.setY(i, position.getY(i) + rise * (position.getX(i) / half) ** 2)
  }
  return geometry
}

/** What closes the gables under a roof: a prism with its ridge along x. */
export function gableFill(
  b: Builder,
  y: number,
  z: number,
  span: number,
  length: number,
  height: number,
  colour: number,
): void {
  b.add(roofSolid(span, length, height), colour, matrix(0, y, z, 0, Math.PI / 2))
}

/** One roof of a pagoda: a pyramid that swings out to the eaves, whose corners turn up. */
export function pagodaTier(
  b: Builder,
  y: number,
  sx: number,
  sz: number,
  height: number,
  colour: number,
): void {
  // rows of tiles: each row's lower edge stands out from the one below
  const rows = 5
  const swing = Array.from({ length: rows }, (_, row) => {
    const reach = (at: number) => (1 - at / rows) ** 1.35
    const rise = (row / rows) * height
    return [
      new THREE.Vector2(reach(row) * Math.SQRT1_2, rise),
      new THREE.Vector2(reach(row) * Math.SQRT1_2, rise + 0.07),
      new THREE.Vector2(
        Math.max(0.001, (reach(row + 1) - 0.015) * Math.SQRT1_2),
        ((row + 1) / rows) * height,
      ),
    ]
  })
  // a four-sided body stands on its corner: turned, and as wide as a square of 1
  const pyramid = new THREE.LatheGeometry(swing.flat(), 4).rotateY(Math.PI / 4).toNonIndexed()
  pyramid.computeVertexNormals()
  b.add(pyramid, colour, matrix(0, y, 0, 0, 0, 0, sx, 1, sz), { jitter: 0.05 })
  const slab = new THREE.CylinderGeometry(Math.SQRT1_2, 1.06 * Math.SQRT1_2, 0.18, 4).rotateY(Math.PI / 4)
  b.add(slab, times(colour, 0.7), matrix(0, y, 0, 0, 0, 0, sx, 1, sz))
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) {
      const tip = new THREE.ConeGeometry(0.14, 0.7, 5)
      b.add(tip, times(colour, 0.8), matrix((x * sx) / 2, y + 0.15, (z * sz) / 2, z * 0.6, 0, x * -0.6))
    }
  }
}
