/** Noise that repeats, so that what is made of it can be laid side by side without seams. */
import { createRng } from '../../pukari/src/core/rng.ts'

export const mix = (a: number, b: number, t: number) => a + (b - a) * t

/** 0 up to `from`, 1 beyond `to`, and no corners between. */
export const smooth = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)))
  return t * t * (3 - 2 * t)
}

const fade = (t: number) => t * t * t * (t * (t * 6 - 15) + 10)
const mod = (n: number, period: number) => ((n % period) + period) % period

/** Waves of gradient noise over the unit square, `across` and `down` of them; between about −1 and 1. */
export type Noise = (u: number, v: number, across: number, down?: number) => number

export function makeNoise(seed: string): Noise {
  const rng = createRng(seed)
  const order = rng.shuffle(Array.from({ length: 256 }, (_, i) => i))
  const hash = Uint8Array.from([...order, ...order])
  const gx = Float64Array.from({ length: 256 }, (_, i) => Math.cos((i / 256) * Math.PI * 2))
  const gy = Float64Array.from({ length: 256 }, (_, i) => Math.sin((i / 256) * Math.PI * 2))

  return (u, v, across, down = across) => {
    const x = u * across
    const y = v * down
    const x0 = Math.floor(x)
    const y0 = Math.floor(y)
    const fx = x - x0
    const fy = y - y0
    const left = hash[mod(x0, across) & 255]!
    const right = hash[mod(x0 + 1, across) & 255]!
    const above = mod(y0, down) & 255
    const below = mod(y0 + 1, down) & 255
    const a = hash[left + above]!
    const b = hash[right + above]!
    const c = hash[left + below]!
    const d = hash[right + below]!
    const sx = fade(fx)
    const top = mix(gx[a]! * fx + gy[a]! * fy, gx[b]! * (fx - 1) + gy[b]! * fy, sx)
    const bottom = mix(gx[c]! * fx + gy[c]! * (fy - 1), gx[d]! * (fx - 1) + gy[d]! * (fy - 1), sx)
    return mix(top, bottom, fade(fy)) * 1.5
  }
}

/** Layers of noise, each twice as fine and half as strong as the one before. */
export function layered(noise: Noise, octaves: number): Noise {
  return (u, v, across, down = across) => {
    let sum = 0
    for (let i = 0, weight = 0.5; i < octaves; i++, weight /= 2) {
      // the shift keeps the layers' lattices from lining up
      sum += weight * noise(u + i * 0.37, v + i * 0.61, across << i, down << i)
    }
    return sum
  }
}

export interface Cell {
  /** Distance to the nearest point and to the border of its cell, in cells. */
  near: number
  border: number
  /** From the point, in cells. */
  dx: number
  dy: number
  /** Of the nearest point: random, from 0 to 1. */
  tone: number
}

/** Cells around scattered points, as stones lie in a pavement. `jitter` 0 leaves them in rows. */
export function makeCells(seed: string, across: number, down: number, jitter: number, bond = 0) {
  const { next } = createRng(seed)
  const points = Array.from({ length: across * down }, () => ({
    x: 0.5 + (next() - 0.5) * jitter,
    y: 0.5 + (next() - 0.5) * jitter,
    tone: next(),
  }))
  return (u: number, v: number): Cell => {
    const y = v * down
    const row = Math.floor(y)
    let best: Cell = { near: 9, border: 9, dx: 0, dy: 0, tone: 0 }
    const around: { dx: number; dy: number; tone: number }[] = []
    for (let j = row - 1; j <= row + 1; j++) {
      // every other row is shifted, as masons lay them
      const x = u * across + (mod(j, down) % 2) * bond
      for (let i = Math.floor(x) - 1; i <= Math.floor(x) + 1; i++) {
        const point = points[mod(j, down) * across + mod(i, across)]!
        const dx = x - i - point.x
        const dy = y - j - point.y
        around.push({ dx, dy, tone: point.tone })
        const near = Math.hypot(dx, dy)
        if (near < best.near) best = { near, border: 9, dx, dy, tone: point.tone }
      }
    }
    for (const { dx, dy } of around) {
      const apart = Math.hypot(dx - best.dx, dy - best.dy)
      if (apart < 1e-6) continue
      const border = ((best.dx + dx) * (dx - best.dx) + (best.dy + dy) * (dy - best.dy)) / (2 * apart)
      best.border = Math.min(best.border, border)
    }
    return best
  }
}
