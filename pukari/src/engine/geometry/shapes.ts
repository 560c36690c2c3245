/** Shapes that the 3D library lacks. */
import { THREE } from '../three.ts'

/** Radius and height of each point, from bottom to top. */
export type Profile = readonly (readonly [radius: number, y: number])[]

function extrude(outline: readonly (readonly [x: number, y: number])[], depth: number): THREE.BufferGeometry {
  const shape = new THREE.Shape(outline.map(([x, y]) => new THREE.Vector2(x, y)))
  const solid = new THREE.ExtrudeGeometry(shape, { depth, bevelEnabled: false })
  return solid.translate(0, 0, -depth / 2)
}

/** A gabled roof shell over walls of w × d. The ridge runs along z at height h; the eaves lie at 0. */
export function roofGeometry(w: number, d: number, h: number, overhang = 0.35): THREE.BufferGeometry {
  const half = w / 2 + overhang
  const shell = [
    [-half, 0],
    [0, h],
    [half, 0],
    [half - 0.18, 0],
    [0, h - 0.22],
    [-half + 0.18, 0],
  ] as const
  return extrude(shell, d + 2 * overhang)
}

/** A solid prism that fills the gables below a roof. */
export function roofSolid(w: number, d: number, h: number): THREE.BufferGeometry {
  const gable = [
    [-w / 2, 0],
    [0, h],
    [w / 2, 0],
  ] as const
  return extrude(gable, d)
}

/** A body of revolution about y. */
export function lathe(profile: Profile, segments = 14): THREE.BufferGeometry {
  // a radius of 0 would leave triangles without an area, and so without a normal
  const points = profile.map(([radius, y]) => new THREE.Vector2(Math.max(0.001, radius), y))
  return new THREE.LatheGeometry(points, segments)
}

/** Centred, along y. `len` is the straight middle; each round end has `rings` rings. */
export function capsule(r: number, len: number, segments = 10, rings = 4): THREE.BufferGeometry {
  const quarter = (from: number, y: number) =>
    Array.from({ length: rings + 1 }, (_, i) => {
      const angle = from + ((i / rings) * Math.PI) / 2
      return [r * Math.cos(angle), r * Math.sin(angle) + y] as const
    })
  return lathe([...quarter(-Math.PI / 2, -len / 2), ...quarter(0, len / 2)], segments)
}
