/** The box of which furniture is made. */
import { THREE } from '../../engine/three.ts'

/** A box whose edges are rounded enough to catch the light. */
export function softBox(w: number, h: number, d: number, bevel = 0.05): THREE.BufferGeometry {
  const half = [w / 2, h / 2, d / 2] as const
  // The bevel takes at most 45 % of the shortest half side, so that opposite edges never meet: a
  // sheet 0.01 thick gets 0.00225 instead of 0.05.
  const r = Math.min(bevel, ...half.map(side => 0.45 * side))
  const position: number[] = []
  const normal: number[] = []
  // each corner has a point on each of the three faces that meet there
  for (let corner = 0; corner < 8; corner++) {
    // Point 3 * corner + face lies on the face across that axis and is drawn in by r along the
    // other two. The corner's bits tell the side: bit 0 for x, 1 for y, 2 for z.
    for (let face = 0; face < 3; face++) {
      for (let axis = 0; axis < 3; axis++) {
        const side = corner & (1 << axis) ? 1 : -1
        position.push(side * (half[axis]! - (axis === face ? 0 : r)))
        normal.push(axis === face ? side : 0)
      }
    }
  }

  const index: number[] = []
  const triangle = (...points: [number, number, number]) => {
    const [a, b, c] = points.map(i => new THREE.Vector3().fromArray(position, 3 * i)) as Corner
    // Callers needn't mind the winding: as the box is convex and centred on the origin, a normal
    // that points away from the origin points outwards, and other triangles are reversed.
    const outwards = b.clone().sub(a).cross(c.clone().sub(a)).dot(a) > 0
    index.push(...(outwards ? points : points.reverse()))
  }
  const quad = (a: number, b: number, c: number, d: number) => {
    triangle(a, b, c)
    triangle(a, c, d)
  }
  for (let axis = 0; axis < 3; axis++) {
    const u = (axis + 1) % 3
    const v = (axis + 2) % 3
    const point = (corner: number, face: number) => 3 * corner + face
    for (const side of [0, 1 << axis]) {
      const corners = [0, 1 << u, (1 << u) | (1 << v), 1 << v].map(bits => point(side | bits, axis))
      quad(...(corners as [number, number, number, number]))
    }
    // Two corners that differ only in this axis bound an edge. Its strip joins points with
    // different normals, which makes the shading look round.
    for (const bits of [0, 1 << u, 1 << v, (1 << u) | (1 << v)]) {
      const end = bits | (1 << axis)
      quad(point(bits, u), point(end, u), point(end, v), point(bits, v))
    }
  }
  for (let corner = 0; corner < 8; corner++) triangle(3 * corner, 3 * corner + 1, 3 * corner + 2)

  return new THREE.BufferGeometry()
    .setAttribute('position', new THREE.Float32BufferAttribute(position, 3))
    .setAttribute('normal', new THREE.Float32BufferAttribute(normal, 3))
    .setIndex(index)
}

type Corner = [THREE.Vector3, THREE.Vector3, THREE.Vector3]
