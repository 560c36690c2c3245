/**
 * Heaps of cloud, seen from the side and a little from below: balls that melt together, covered with bulges, on a
 * flat base. Sun and sky light them through their own mist.
 */
import { makeBulges } from './bulges.ts'
import { mix, smooth } from './noise.ts'

/** A ball: to the right of the cloud's middle, above its base, towards the viewer. */
export interface Puff {
  x: number
  y: number
  z: number
  r: number
}

export interface View {
  /** Pixels to a unit of the puffs. */
  across: number
  upwards: number
  /** How much of the base is seen: the tangent of the angle at which one looks up. */
  below: number
  /** Towards the sun: right, up, to the viewer. It stands above. */
  sun: readonly [x: number, y: number, z: number]
  /** Any number. Each has other bulges. */
  seed: number
}

export interface Picture {
  /** The lower left corner, in pixels from the middle of the base. */
  left: number
  bottom: number
  width: number
  height: number
  /** 0 to 1, in rows from below. */
  cover: Float32Array
  /** From 0 in the deepest shade to 1 in the sun, times the cover. */
  light: Float32Array
}

/** A block of air whose places lie in rows from left to right, the rows from below, the layers from the back. */
interface Air {
  width: number
  height: number
  depth: number
  /** Places to a unit. */
  across: number
  upwards: number
  along: number
  left: number
  bottom: number
  back: number
}

const sum = (values: readonly number[]) => values.reduce((a, b) => a + b, 0)

const bulges = makeBulges('bulges')

export function cumulus(puffs: readonly Puff[], view: View): Picture {
  // the big ones set the grain of the cloud
  const grain = sum(puffs.map(({ r }) => r * r)) / sum(puffs.map(({ r }) => r))
  const air = airAround(puffs, grain, view)
  const density = fill(air, melt(air, puffs, grain), grain, view.seed)
  return look(air, density, shine(air, density, grain, view.sun), view.below)
}

/** The smooth body under the bulges is measured in every fourth place only. */
const SPARSE = 4

function airAround(puffs: readonly Puff[], grain: number, { across, upwards }: View): Air {
  const margin = 0.3 * grain + 3 / upwards
  const along = 0.6 * upwards
  const left = Math.min(...puffs.map(({ x, r }) => x - r)) - margin
  const right = Math.max(...puffs.map(({ x, r }) => x + r)) + margin
  const bottom = -0.15 * grain - 3 / upwards
  const top = Math.max(...puffs.map(({ y, r }) => y + r)) + margin
  const back = Math.min(...puffs.map(({ z, r }) => z - r)) - margin
  const front = Math.max(...puffs.map(({ z, r }) => z + r)) + margin
  const places = (length: number) => Math.ceil(length / SPARSE) * SPARSE + 1
  return {
    width: places((right - left) * across),
    height: places((top - bottom) * upwards),
    depth: places((front - back) * along),
    across,
    upwards,
    along,
    left,
    bottom,
    back,
  }
}

interface Body {
  width: number
  /** Places in a layer. */
  layer: number
  /** How deep inside a place lies; negative outside. */
  inside: Float32Array
  /** The radius of the balls around it. */
  girth: Float32Array
}

function melt(air: Air, puffs: readonly Puff[], grain: number): Body {
  const softness = 0.1 * grain
  const width = (air.width - 1) / SPARSE + 1
  const height = (air.height - 1) / SPARSE + 1
  const depth = (air.depth - 1) / SPARSE + 1
  const inside = new Float32Array(width * height * depth)
  const girth = new Float32Array(inside.length)
  for (let k = 0, at = 0; k < depth; k++) {
    const z = air.back + (k * SPARSE) / air.along
    for (let j = 0; j < height; j++) {
      const y = air.bottom + (j * SPARSE) / air.upwards
      for (let i = 0; i < width; i++, at++) {
        const x = air.left + (i * SPARSE) / air.across
        let near = 1e-30
        let sizes = 0
        for (const puff of puffs) {
          const away = Math.sqrt((x - puff.x) ** 2 + (y - puff.y) ** 2 + (z - puff.z) ** 2) - puff.r
          const weight = Math.exp(-away / softness)
          near += weight
          sizes += weight * puff.r
        }
        inside[at] = softness * Math.log(near)
        girth[at] = sizes / near
      }
    }
  }
  return { width, layer: width * height, inside, girth }
}

/** How thick the mist is in each place, 0 to 1. */
function fill(air: Air, body: Body, grain: number, seed: number): Float32Array {
  const density = new Float32Array(air.width * air.height * air.depth)
  const pixel = 1 / air.upwards
  const mist = mistOf(grain, pixel, seed)
  const sag = sagging(air, grain, seed)
  const soft = 0.06 * grain + 1.5 * pixel
  for (let k = 0, at = 0; k < air.depth; k++) {
    const z = air.back + k / air.along
    for (let j = 0; j < air.height; j++) {
      const y = air.bottom + j * pixel
      for (let i = 0; i < air.width; i++, at++) {
        const floor = smooth(-soft, soft, y - sag[k * air.width + i]!)
        if (floor === 0) continue
        const inside = depthAt(body, i / SPARSE, j / SPARSE, k / SPARSE)
        if (inside < -0.3 * grain) continue
        const girth = body.girth[placeAt(body, i / SPARSE, j / SPARSE, k / SPARSE)]!
        const x = air.left + i / air.across
        density[at] = floor * (inside > 0.5 * grain ? 1 : mist(x, y, z, inside, girth))
      }
    }
  }
  return density
}

/** A base is never quite level. */
function sagging(air: Air, grain: number, seed: number): Float32Array {
  const heights = new Float32Array(air.width * air.depth)
  for (let k = 0, at = 0; k < air.depth; k++) {
    const z = air.back + k / air.along
    for (let i = 0; i < air.width; i++, at++) {
      const x = air.left + i / air.across
      heights[at] = 0.2 * grain * (0.6 - bulges(x / grain / 1.6, seed, z / grain / 1.6))
    }
  }
  return heights
}

const placeAt = ({ width, layer }: Body, x: number, y: number, z: number) =>
  Math.floor(z) * layer + Math.floor(y) * width + Math.floor(x)

/** Reads between the sparse places. */
function depthAt(body: Body, x: number, y: number, z: number): number {
  const { inside, width, layer } = body
  const fx = x % 1
  const fy = y % 1
  // beyond the last place there is nothing to read, nor anything to mix in
  const right = fx ? 1 : 0
  const up = fy ? width : 0
  const a = placeAt(body, x, y, z)
  const b = z % 1 ? a + layer : a
  const back = mix(
    mix(inside[a]!, inside[a + right]!, fx),
    mix(inside[a + up]!, inside[a + up + right]!, fx),
    fy,
  )
  const front = mix(
    mix(inside[b]!, inside[b + right]!, fx),
    mix(inside[b + up]!, inside[b + up + right]!, fx),
    fy,
  )
  return mix(back, front, z % 1)
}

/** Covers the body with bulges of three sizes, as far as the pixels can show them. Thin limbs get small ones. */
function mistOf(grain: number, pixel: number, seed: number) {
  const big = 1 / (1.25 * grain)
  const middle = 1 / (0.52 * grain)
  const small = 1 / (0.2 * grain)
  const finest = 1 / (3 * pixel)
  /** Between the creases and the tops of the bulges. */
  const level = 0.62
  return (x: number, y: number, z: number, inside: number, girth: number) => {
    const first = bulges(x * big + seed, y * big, z * big + 0.37 * seed)
    let deep = inside + 0.46 * Math.min(girth, 1.3 * grain) * (first - level)
    if (middle < finest) {
      const bulge = bulges(x * middle + 3.3, y * middle + seed, z * middle)
      deep += Math.min(0.24 * grain, 0.5 * girth) * (bulge - level)
    }
    if (small < finest) {
      const bulge = bulges(x * small + 6.1, y * small, z * small + seed)
      deep += Math.min(0.1 * grain, 0.35 * girth) * (bulge - level)
    }
    // some edges are crisp, others fray
    return smooth(0, 2.2 * pixel + grain * (0.02 + 0.16 * (1 - first) ** 2), deep)
  }
}

/** How bright every second place is: the light comes down layer by layer and is lost in the mist. */
function shine(air: Air, density: Float32Array, grain: number, sun: View['sun']): Float32Array {
  const width = air.width >> 1
  const height = air.height >> 1
  const depth = air.depth >> 1
  const light = new Float32Array(width * height * depth)
  /** The mist on the way to the sun, and to the open sky before the cloud. */
  let shade = new Float32Array(width * depth)
  let cave = new Float32Array(width * depth)
  const step = 2 / air.upwards / grain
  const dx = (sun[0] / sun[1]) * (air.across / air.upwards)
  const dz = (sun[2] / sun[1]) * (air.along / air.upwards)
  for (let j = height - 1; j >= 0; j--) {
    shade = shifted(shade, width, depth, dx, dz)
    cave = shifted(cave, width, depth, 0, 0.8 * (air.along / air.upwards))
    for (let k = 0, at = 0; k < depth; k++) {
      const row = 2 * (k * air.height + j) * air.width
      for (let i = 0; i < width; i++, at++) {
        const here = density[row + 2 * i]! * step
        shade[at]! += here / sun[1]
        cave[at]! += here
        const direct = 0.48 * Math.exp(-3.4 * shade[at]!) + 0.22 * Math.exp(-0.8 * shade[at]!)
        light[(k * height + j) * width + i] = direct + 0.2 * Math.exp(-2.2 * cave[at]!) + (0.1 * j) / height
      }
    }
  }
  return light
}

/** What a layer receives from the one above, where the light falls at a slant. */
function shifted(
  above: Float32Array,
  width: number,
  depth: number,
  dx: number,
  dz: number,
): Float32Array<ArrayBuffer> {
  const layer = new Float32Array(above.length)
  const x0 = Math.floor(dx)
  const z0 = Math.floor(dz)
  const read = (x: number, z: number) =>
    x < 0 || z < 0 || x >= width || z >= depth ? 0 : above[z * width + x]!
  for (let k = 0, at = 0; k < depth; k++) {
    for (let i = 0; i < width; i++, at++) {
      const far = mix(read(i + x0, k + z0), read(i + x0 + 1, k + z0), dx - x0)
      const near = mix(read(i + x0, k + z0 + 1), read(i + x0 + 1, k + z0 + 1), dx - x0)
      layer[at] = mix(far, near, dz - z0)
    }
  }
  return layer
}

/** Looks through the air from the front to the back. */
function look(air: Air, density: Float32Array, light: Float32Array, below: number): Picture {
  const { width, depth } = air
  // the sight rises on its way, and so meets the front of the base first
  const slope = below * (air.upwards / air.along)
  const sunk = Math.ceil((slope * depth) / 2)
  const height = air.height + 2 * sunk
  const cover = new Float32Array(width * height)
  const seen = new Float32Array(width * height)
  const w = width >> 1
  const h = air.height >> 1
  for (let k = depth - 1; k >= 0; k--) {
    const rise = slope * (depth / 2 - k)
    const part = rise - Math.floor(rise)
    const layer = Math.min(k >> 1, (depth >> 1) - 1) * h
    for (let j = 0; j < air.height - 1; j++) {
      const row = (k * air.height + j) * width
      const y = Math.min(h - 2, (j + part) / 2)
      const y0 = Math.floor(y)
      let at = (j - Math.floor(rise) + sunk) * width
      for (let i = 0; i < width; i++, at++) {
        const clear = 1 - cover[at]!
        if (clear < 0.01) continue
        const here = mix(density[row + i]!, density[row + width + i]!, part)
        if (here === 0) continue
        const x0 = Math.min(w - 2, i >> 1)
        const from = (layer + y0) * w + x0
        const low = mix(light[from]!, light[from + 1]!, i / 2 - x0)
        const high = mix(light[from + w]!, light[from + w + 1]!, i / 2 - x0)
        const added = 0.4 * clear * here
        cover[at]! += added
        seen[at]! += added * mix(low, high, y - y0)
      }
    }
  }
  const bottom = Math.round(air.bottom * air.upwards) - sunk
  return { left: air.left * air.across, bottom, width, height, cover, light: seen }
}
