/**
 * A panorama of the sky's upper half: the azimuth runs across, the horizon lies in the bottom row. Whoever shows
 * it takes the clouds out by their lack of colour, so a pixel's saturation says how much cloud there is.
 */
import { createRng } from '../../pukari/src/core/rng.ts'

export const SKY_WIDTH = 3072
export const SKY_HEIGHT = 768
/** Where in the width the sun stands. */
const SUN = 0.6

/** A block of billowing air that repeats in all directions. */
const BLOCK = 64

type Field = (x: number, y: number, z: number) => number

const mix = (a: number, b: number, t: number) => a + (b - a) * t

const smooth = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)))
  return t * t * (3 - 2 * t)
}

/** Noise from 0 to 1 with a period of 1, read between the points of a grid. */
function makeField(values: Float32Array): Field {
  const wrap = BLOCK - 1
  return (x, y, z) => {
    const x0 = Math.floor(x * BLOCK)
    const y0 = Math.floor(y * BLOCK)
    const z0 = Math.floor(z * BLOCK)
    const fx = x * BLOCK - x0
    const fy = y * BLOCK - y0
    const fz = z * BLOCK - z0
    const left = x0 & wrap
    const right = (x0 + 1) & wrap
    const near = (z0 & wrap) * BLOCK * BLOCK
    const far = ((z0 + 1) & wrap) * BLOCK * BLOCK
    const low = (y0 & wrap) * BLOCK
    const high = ((y0 + 1) & wrap) * BLOCK
    const a = mix(values[near + low + left]!, values[near + low + right]!, fx)
    const b = mix(values[near + high + left]!, values[near + high + right]!, fx)
    const c = mix(values[far + low + left]!, values[far + low + right]!, fx)
    const d = mix(values[far + high + left]!, values[far + high + right]!, fx)
    return mix(mix(a, b, fy), mix(c, d, fy), fz)
  }
}

/** Round puffs of several sizes, packed side by side like those of a heap of clouds. */
function billows(seed: string): Field {
  const values = new Float32Array(BLOCK ** 3)
  const { next } = createRng(seed)
  for (const [cells, weight] of [
    [4, 0.55],
    [8, 0.3],
    [16, 0.15],
  ] as const) {
    const points = Float32Array.from({ length: cells ** 3 * 3 }, next)
    const unit = cells / BLOCK
    for (let k = 0, at = 0; k < BLOCK; k++) {
      for (let j = 0; j < BLOCK; j++) {
        for (let i = 0; i < BLOCK; i++, at++) {
          values[at]! += weight * (1 - Math.min(1, nearest(points, cells, i * unit, j * unit, k * unit)))
        }
      }
    }
  }
  return makeField(values)
}

function nearest(points: Float32Array, cells: number, x: number, y: number, z: number): number {
  const wrap = cells - 1
  const x0 = Math.floor(x)
  const y0 = Math.floor(y)
  const z0 = Math.floor(z)
  let best = 9
  for (let k = z0 - 1; k <= z0 + 1; k++) {
    for (let j = y0 - 1; j <= y0 + 1; j++) {
      for (let i = x0 - 1; i <= x0 + 1; i++) {
        const at = (((k & wrap) * cells + (j & wrap)) * cells + (i & wrap)) * 3
        const dx = i + points[at]! - x
        const dy = j + points[at + 1]! - y
        const dz = k + points[at + 2]! - z
        best = Math.min(best, dx * dx + dy * dy + dz * dz)
      }
    }
  }
  return Math.sqrt(best)
}

/** Kilometres above the ground. */
const BASE = 1
const TOP = 2.6

/** Towards the sun. */
const LIGHT = { x: Math.cos(SUN * 2 * Math.PI) * 0.7, y: 0.55, z: Math.sin(SUN * 2 * Math.PI) * 0.7 }

interface Clouds {
  /** How thick the air is with cloud, 0 to 1, at a place in kilometres. */
  density: Field
  /** Kilometres that are free of clouds around a place, at least. */
  room(x: number, z: number): number
}

function heaps(): Clouds {
  const puffs = billows('clouds')
  const plan = planOf(puffs)
  const room = roomIn(plan)
  const at = (map: Float32Array, x: number, z: number) => {
    const i = Math.floor((x + REACH) * CELLS) & (PLAN - 1)
    const j = Math.floor((z + REACH) * CELLS) & (PLAN - 1)
    return map[j * PLAN + i]!
  }
  return {
    room: (x, z) => at(room, x, z),
    density(x, y, z) {
      const height = (y - BASE) / (TOP - BASE)
      if (height <= 0 || height >= 1) return 0
      const heap = at(plan, x, z)
      if (heap <= 0) return 0
      // where a heap is thick it also towers highest
      const body = heap * 1.15 - 0.8 * height - 0.66 * 1.6
      let shape = puffs(x * 0.47, y * 0.47, z * 0.47) * 0.6
      if (body + (shape + 0.4) * 1.6 <= 0) return 0
      shape += puffs(x * 1.3, y * 1.3, z * 1.3) * 0.28
      if (body + (shape + 0.12) * 1.6 <= 0) return 0
      shape += puffs(x * 3.7, y * 3.7, z * 3.7) * 0.12
      return smooth(0, 0.2, body + shape * 1.6) * smooth(0, 0.07, height)
    },
  }
}

/** Kilometres to each side that the plan of the heaps covers. */
const REACH = 32
const PLAN = 2048
const CELLS = PLAN / (2 * REACH)

/** Where heaps stand, seen from above. */
function planOf(puffs: Field): Float32Array {
  const map = new Float32Array(PLAN * PLAN)
  for (let j = 0, at = 0; j < PLAN; j++) {
    for (let i = 0; i < PLAN; i++, at++) {
      const x = i / CELLS
      const z = j / CELLS
      const heap =
        puffs(x * 0.125 + 0.3, 0.2, z * 0.125 + 0.7) * 0.6 + puffs(x * 0.34375, 0.6, z * 0.34375) * 0.4
      map[at] = smooth(0.42, 0.74, heap)
    }
  }
  return map
}

/** The distance from each place of the plan to the next heap, in kilometres. */
function roomIn(plan: Float32Array): Float32Array {
  const room = plan.map(heap => (heap > 0 ? 0 : 1e9))
  const spread = (at: number, from: number, cost: number) => {
    room[at] = Math.min(room[at]!, (room[from] ?? 1e9) + cost)
  }
  for (let at = 0; at < room.length; at++) {
    spread(at, at - 1, 1)
    spread(at, at - PLAN, 1)
  }
  for (let at = room.length - 1; at >= 0; at--) {
    spread(at, at + 1, 1)
    spread(at, at + PLAN, 1)
  }
  // steps along the axes overrate the way by up to √2
  return room.map(steps => steps / CELLS / 1.5)
}

export function sky(): Uint8Array {
  const clouds = heaps()
  const picture = new Uint8Array(SKY_WIDTH * SKY_HEIGHT * 3)
  for (let row = 0; row < SKY_HEIGHT; row++) {
    const elevation = (1 - (row + 0.5) / SKY_HEIGHT) * (Math.PI / 2)
    const up = Math.sin(elevation)
    const out = Math.cos(elevation)
    for (let column = 0; column < SKY_WIDTH; column++) {
      const azimuth = ((column + 0.5) / SKY_WIDTH) * 2 * Math.PI
      const seen = look(clouds, Math.cos(azimuth) * out, up, Math.sin(azimuth) * out)
      paint(picture, (row * SKY_WIDTH + column) * 3, seen, up)
    }
  }
  return picture
}

interface Seen {
  /** 0 where the sky is free. */
  cover: number
  /** Of the cloud that is seen. */
  light: number
}

/** Follows one line of sight through the layer of clouds: in long strides until it meets one. */
function look({ density, room }: Clouds, dx: number, dy: number, dz: number): Seen {
  // the earth is round: even a level look reaches the clouds some day
  const slope = Math.max(dy, 0.05)
  const end = Math.min(TOP / slope, 26)
  const stride = Math.max(0.12, (end - BASE / slope) / 40)
  const step = stride / 4
  let clear = 1
  let light = 0
  let free = 9
  for (let t = BASE / slope; t < end && clear > 0.02; ) {
    const x = dx * t
    const y = slope * t
    const z = dz * t
    const here = density(x, y, z)
    if (!here) {
      t += Math.max(room(x, z), free++ < 8 ? step : stride)
      continue
    }
    if (free >= 8) {
      // the cloud began somewhere on the last stride
      free = 0
      t -= stride - step
      continue
    }
    free = 0
    let above = 0
    for (let k = 1; k <= 4; k++) {
      const away = k * k * 0.03
      above += density(x + LIGHT.x * away, y + LIGHT.y * away, z + LIGHT.z * away) * k * 0.06
    }
    const height = (y - BASE) / (TOP - BASE)
    const lit = 0.56 + 0.34 * Math.exp(-4 * above) + 0.22 * Math.min(1, height * 1.6)
    const kept = Math.exp(-here * step * 18)
    light += clear * (1 - kept) * lit
    clear *= kept
    t += step
  }
  const haze = smooth(0.04, 0.16, dy)
  return { cover: (1 - clear) * haze, light: clear < 1 ? light / (1 - clear) : 0 }
}

/** Mixes sky and cloud so that the saturation falls from a clear blue to nothing as the cover grows. */
function paint(picture: Uint8Array, at: number, { cover, light }: Seen, up: number): void {
  const most = cover * Math.min(1, light) + (1 - cover) * (0.95 - 0.2 * up)
  // readers fade clouds in along a smooth step, which is undone here
  const faded = 0.5 - Math.sin(Math.asin(1 - 2 * (1 - cover)) / 3)
  const saturation = 0.06 + 0.36 * faded + 0.12 * (1 - cover) ** 8
  const least = most * (1 - saturation)
  picture[at] = Math.round(255 * least)
  picture[at + 1] = Math.round(255 * (least + (most - least) * 0.55))
  picture[at + 2] = Math.round(255 * most)
}
