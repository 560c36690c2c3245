/** Flat shapes that are laid on the skin: eyes, mouths, spots, stripes. */
import { THREE } from '../three.ts'
import type { Place, Surface } from './solids.ts'

export interface BlotOptions {
  /** Cuts off what lies above a line: its height in the middle and its rise to the right, both in half heights. */
  lid?: readonly [height: number, rise: number]
  sides?: number
  /** Radians, counterclockwise. */
  roll?: number
}

/** An oval of a half width and a half height, as seen from the side that `out` points to. */
export function blot(
  { at, out }: { at: THREE.Vector3; out: THREE.Vector3 },
  [width, height]: readonly [number, number],
  { lid, sides = 12, roll = 0 }: BlotOptions = {},
): Surface {
  const right = new THREE.Vector3(0, 1, 0).cross(out)
  if (right.lengthSq() < 0.01) right.set(1, 0, 0)
  right.normalize()
  const up = new THREE.Vector3().crossVectors(out, right)
  const place = (x: number, y: number) => {
    const [rx, ry] = [x * Math.cos(roll) - y * Math.sin(roll), x * Math.sin(roll) + y * Math.cos(roll)]
    return at.clone().addScaledVector(right, rx).addScaledVector(up, ry)
  }
  const ring = (share: number) =>
    Array.from({ length: sides }, (_, i) => {
      const angle = (i / sides) * 2 * Math.PI
      const [x, y] = [Math.cos(angle) * share, Math.sin(angle) * share]
      const cut = lid ? Math.min(y, lid[0] + lid[1] * x) : y
      return place(x * width, cut * height)
    })
  const middle = place(0, lid ? Math.min(0, lid[0]) * height : 0)
  const isLarge = Math.max(width, height) > 0.14
  const rings = isLarge ? [ring(0.55), ring(1)] : [ring(1)]
  const triangles: number[] = []
  for (let i = 0; i < sides; i++) {
    const next = (i + 1) % sides
    triangles.push(0, 1 + i, 1 + next)
    if (isLarge) {
      const [a, b, c, d] = [1 + i, 1 + next, 1 + sides + i, 1 + sides + next]
      triangles.push(a, c, b, b, c, d)
    }
  }
  return { points: [middle, ...rings.flat()], triangles }
}

/** A line along places on the skin, widest in its middle. `out` tells which side is seen. */
export function stroke(
  places: readonly Place[],
  width: number,
  out: (at: THREE.Vector3) => THREE.Vector3,
  steps = 3,
): Surface {
  const path = new THREE.CatmullRomCurve3(places.map(place => new THREE.Vector3(...place)))
  const count = (places.length - 1) * steps
  const points: THREE.Vector3[] = []
  const triangles: number[] = []
  for (let i = 0; i <= count; i++) {
    const t = i / count
    const at = path.getPoint(t)
    const side = new THREE.Vector3().crossVectors(out(at), path.getTangent(t)).normalize()
    const half = (width / 2) * Math.max(0.15, Math.sin(Math.PI * t) ** 0.5)
    points.push(at.clone().addScaledVector(side, half), at.clone().addScaledVector(side, -half))
    if (i > 0) {
      const last = points.length - 1
      triangles.push(last - 3, last - 2, last - 1, last - 1, last - 2, last)
    }
  }
  return { points, triangles }
}
