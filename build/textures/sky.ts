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
  return {
    room: (x, z) => room[cell((z + REACH) * CELLS) * PLAN + cell((x + REACH) * CELLS)]!,
    density(x, y, z) {
      const height = (y - BASE) / (TOP - BASE)
      if (height <= 0 || height >= 1) return 0
      // heaps lean and bulge as they rise
      const lean = (puffs(x * 0.21, y * 0.3, z * 0.21) - 0.5) * 2.4 * height
      const heap = heapAt(plan, x + lean, z - lean)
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

const cell = (x: number) => Math.floor(x) & (PLAN - 1)

/** Read between the plan's places, or the clouds would have steps. */
function heapAt(plan: Float32Array, x: number, z: number): number {
  const i = (x + REACH) * CELLS
  const j = (z + REACH) * CELLS
  const left = cell(i)
  const right = cell(i + 1)
  const near = cell(j) * PLAN
  const far = cell(j + 1) * PLAN
  const t = i - Math.floor(i)
  const a = mix(plan[near + left]!, plan[near + right]!, t)
  const b = mix(plan[far + left]!, plan[far + right]!, t)
  return mix(a, b, j - Math.floor(j))
}

/** Where heaps stand, seen from above. */
function planOf(puffs: Field): Float32Array {
  const map = new Float32Array(PLAN * PLAN)
  for (let j = 0, at = 0; j < PLAN; j++) {
    for (let i = 0; i < PLAN; i++, at++) {
      const x = i / CELLS
      const z = j / CELLS
      const heap =
        puffs(x * 0.125 + 0.3, 0.2, z * 0.125 + 0.7) * 0.6 + puffs(x * 0.34375, 0.6, z * 0.34375) * 0.4
      map[at] = smooth(0.49, 0.8, heap)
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
  const { next } = createRng('looks')
  const cover = new Float32Array(SKY_WIDTH * SKY_HEIGHT)
  const light = new Float32Array(SKY_WIDTH * SKY_HEIGHT)
  const seen: Seen = { cover: 0, light: 0 }
  for (let row = 0, at = 0; row < SKY_HEIGHT; row++) {
    const up = Math.sin(elevationOf(row))
    const out = Math.cos(elevationOf(row))
    for (let column = 0; column < SKY_WIDTH; column++, at++) {
      const azimuth = ((column + 0.5) / SKY_WIDTH) * 2 * Math.PI
      look(seen, clouds, Math.cos(azimuth) * out, up, Math.sin(azimuth) * out, next())
      cover[at] = seen.cover
      light[at] = seen.light
    }
  }
  soften(cover)
  soften(light)
  const picture = new Uint8Array(cover.length * 3)
  for (let at = 0; at < cover.length; at++) {
    const up = Math.sin(elevationOf(Math.floor(at / SKY_WIDTH)))
    paint(picture, at * 3, cover[at]!, light[at]!, up)
  }
  return picture
}

const elevationOf = (row: number) => (1 - (row + 0.5) / SKY_HEIGHT) * (Math.PI / 2)

/** Blurs by a pixel, which takes the grain away that single looks leave. */
function soften(picture: Float32Array): void {
  const source = picture.slice()
  for (let row = 1, at = SKY_WIDTH; row < SKY_HEIGHT - 1; row++) {
    for (let column = 0; column < SKY_WIDTH; column++, at++) {
      const left = column ? at - 1 : at + SKY_WIDTH - 1
      const right = column < SKY_WIDTH - 1 ? at + 1 : at - SKY_WIDTH + 1
      const beside = source[left]! + source[right]! + source[at - SKY_WIDTH]! + source[at + SKY_WIDTH]!
      picture[at] = source[at]! / 3 + beside / 6
    }
  }
}

interface Seen {
  /** 0 where the sky is free. */
  cover: number
  /** Of the clouds, weighted by their cover. */
  light: number
}

/** Follows one line of sight through the layer of clouds. `start` from 0 to 1 shifts its steps. */
function look(
  seen: Seen,
  { density, room }: Clouds,
  dx: number,
  dy: number,
  dz: number,
  start: number,
): void {
  // the earth is round: even a level look reaches the clouds some day
  const slope = Math.max(dy, 0.05)
  const end = Math.min(TOP / slope, 26)
  let clear = 1
  let light = 0
  let t = BASE / slope
  t += start * (0.03 + 0.006 * t)
  while (t < end && clear > 0.02) {
    const x = dx * t
    const y = slope * t
    const z = dz * t
    const step = 0.03 + 0.006 * t
    const here = density(x, y, z)
    if (here > 0) {
      let above = 0
      for (let k = 1; k <= 4; k++) {
        const away = k * k * 0.03
        above += density(x + LIGHT.x * away, y + LIGHT.y * away, z + LIGHT.z * away) * k * 0.06
      }
      const height = (y - BASE) / (TOP - BASE)
      const lit = 0.56 + 0.22 * Math.exp(-3.5 * above) + 0.16 * Math.min(1, height * 1.8)
      const kept = Math.exp(-here * step * 18)
      light += clear * (1 - kept) * lit
      clear *= kept
    }
    t += Math.max(room(x, z), step)
  }
  const haze = smooth(0.04, 0.16, dy)
  seen.cover = (1 - clear) * haze
  seen.light = light * haze
}

/** Mixes sky and cloud so that the saturation falls from a clear blue to nothing as the cover grows. */
function paint(picture: Uint8Array, at: number, cover: number, light: number, up: number): void {
  const most = Math.min(1, light + (1 - cover) * (0.95 - 0.2 * up))
  // readers fade clouds in along a smooth step, which is undone here
  const faded = 0.5 - Math.sin(Math.asin(2 * cover - 1) / 3)
  const saturation = 0.06 + 0.36 * faded + 0.12 * (1 - cover) ** 8
  const least = most * (1 - saturation)
  picture[at] = Math.round(255 * least)
  picture[at + 1] = Math.round(255 * (least + (most - least) * 0.55))
  picture[at + 2] = Math.round(255 * most)
}
