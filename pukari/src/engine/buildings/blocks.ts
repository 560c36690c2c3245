/** Solid shapes that the great and the modern buildings share. */
import { times } from '../colour.ts'
import type { Builder } from '../geometry.ts'
import { THREE } from '../three.ts'

/** A block with round corners, centred like a box. */
export function roundedBlock(w: number, h: number, d: number, r: number): THREE.BufferGeometry {
  const outline = new THREE.Shape()
  const [x, y] = [w / 2 - r, d / 2 - r]
  outline.absarc(x, y, r, 0, Math.PI / 2)
  outline.absarc(-x, y, r, Math.PI / 2, Math.PI)
  outline.absarc(-x, -y, r, Math.PI, 1.5 * Math.PI)
  outline.absarc(x, -y, r, 1.5 * Math.PI, 2 * Math.PI)
  const block = new THREE.ExtrudeGeometry(outline, { depth: h, bevelEnabled: false, curveSegments: 5 })
  return block.rotateX(-Math.PI / 2).translate(0, -h / 2, 0)
}

/** A round column between two plates, from `foot` up to `head`. */
export function column(
  b: Builder,
  colour: number,
  x: number,
  z: number,
  top: number,
  bottom: number,
  foot: number,
  head: number,
): void {
  const plate = 2 * bottom + 0.1
  const stone = times(colour, 0.92)
  b.cyl(top, bottom, head - foot, colour, x, (foot + head) / 2, z, 12)
  b.box(plate, 0.3, plate, stone, x, foot + 0.15, z)
  b.box(plate, 0.3, plate, stone, x, head - 0.15, z)
}
