import { THREE } from '../three.ts'

/** Numbers that describe one plant: x, y, z, scale, yaw and colour. */
export const STRIDE = 6

/** The plants of one type that stand close together. */
export interface Chunk {
  sphere: THREE.Sphere
  count: number
  /** 16 numbers for each plant. */
  transforms: Float32Array
  /** 3 numbers for each plant. */
  colours: Float32Array
  level: 'none' | 'high' | 'low'
  shaded: boolean
}

/** Metres that a plant of scale 1 may reach away from where it stands. */
const REACH = 6
/** Spheres are centred above the ground, about in the middle of the trees. */
const LIFT = 3

/** Sorts plants into squares of `size` metres. `extent` is how much further than others they reach. */
export function divide(items: readonly number[], size: number, extent: number): Chunk[] {
  const places = new Map<number, number[]>()
  for (let at = 0; at < items.length; at += STRIDE) {
    const column = Math.floor(items[at]! / size)
    const row = Math.floor(items[at + 2]! / size)
    const key = row * 100_000 + column
    const place = places.get(key)
    if (place) place.push(at)
    else places.set(key, [at])
  }
  return Array.from(places.values(), place => makeChunk(items, place, extent))
}

function makeChunk(items: readonly number[], place: readonly number[], extent: number): Chunk {
  const count = place.length
  const centre = new THREE.Vector3()
  for (const at of place) {
    centre.x += items[at]! / count
    centre.y += items[at + 1]! / count
    centre.z += items[at + 2]! / count
  }
  let radius = 0
  const transforms = new Float32Array(count * 16)
  const colours = new Float32Array(count * 3)
  for (const [i, at] of place.entries()) {
    const [x, y, z, s, ry, colour] = items.slice(at, at + STRIDE) as [
      number,
      number,
      number,
      number,
      number,
      number,
    ]
    radius = Math.max(radius, Math.hypot(x - centre.x, z - centre.z) + REACH * s + extent)
    const cos = s * Math.cos(ry)
    const sin = s * Math.sin(ry)
    transforms.set([cos, 0, -sin, 0, 0, s, 0, 0, sin, 0, cos, 0, x, y, z, 1], i * 16)
    colours.set(
      [colour >> 16, (colour >> 8) & 255, colour & 255].map(channel => channel / 255),
      i * 3,
    )
  }
  centre.y += LIFT
  return {
    sphere: new THREE.Sphere(centre, radius),
    count,
    transforms,
    colours,
    level: 'none',
    shaded: false,
  }
}
