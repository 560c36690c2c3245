/** What the ground, rocks and trunks are grained with. */
import { createRng } from '../../pukari/src/core/rng.ts'
import { average, blend, type Grey, greyOf, level, relief, withoutBroad } from './grey.ts'
import { layered, makeCells, makeNoise, smooth } from './noise.ts'

/** Pixels. */
export const SIZE = 512
/** Meadows and bare earth repeat over wide land, which nothing broader in them may show. */
const BROAD = 96

/** Blades lying over each other, the upper ones brighter. */
export function grass(): Uint8Array {
  const { next } = createRng('grass')
  const patches = layered(makeNoise('grass patches'), 3)
  const meadow = greyOf(SIZE, () => 0.2)
  const blades = 9000
  for (let i = 0; i < blades; i++) {
    const x = next() * SIZE
    const y = next() * SIZE
    const bright = 0.25 + 0.5 * (i / blades) + 0.22 * next() + 0.25 * patches(x / SIZE, y / SIZE, 3)
    drawBlade(
      meadow,
      x,
      y,
      next() * Math.PI * 2,
      16 + next() * 34,
      1 + next() * 1.5,
      (next() - 0.5) * 2.4,
      bright,
    )
  }
  return level(withoutBroad(meadow, BROAD), 0.17)
}

/** Tapers towards its tip and is darker at its foot. */
function drawBlade(
  { size, values }: Grey,
  x: number,
  y: number,
  angle: number,
  length: number,
  width: number,
  bend: number,
  bright: number,
): void {
  // Three steps to two pixels let the discs stamped along the path overlap: a length of 16 gives
  // 24 steps of two thirds of a pixel.
  const steps = Math.ceil(length * 1.5)
  for (let step = 0; step < steps; step++) {
    const t = step / steps
    // Squaring t keeps the foot nearly straight and leaves most of the bend to the tip: halfway
    // along, only a quarter of it is reached.
    const heading = angle + bend * t * t
    x += (Math.cos(heading) * length) / steps
    y += (Math.sin(heading) * length) / steps
    const radius = width * (1 - 0.8 * t)
    const grey = bright * (0.55 + 0.5 * t)
    for (let j = Math.floor(y - radius - 1); j <= y + radius + 1; j++) {
      for (let i = Math.floor(x - radius - 1); i <= x + radius + 1; i++) {
        // Full cover ends half a pixel inside the radius and fades to none half a pixel outside. A
        // tip with a radius below 0.5 therefore never covers fully.
        const cover = Math.min(1, Math.max(0, radius + 0.5 - Math.hypot(i - x, j - y)))
        if (!cover) continue
        // What leaves one edge comes in at the opposite one, so no seam appears. Adding size once
        // suffices because blades start inside the picture and are shorter than 50 pixels.
        const at = ((j + size) % size) * size + ((i + size) % size)
        values[at]! += (grey - values[at]!) * cover
      }
    }
  }
}

/** Fine soil with dry blades on it, and here and there a flat stone that hardly rises above it. */
export function ground(): Uint8Array {
  const noise = makeNoise('ground')
  const earth = layered(noise, 6)
  const slabs = makeCells('slabs', 11, 11, 0.9)
  const heights = greyOf(SIZE, () => 0)
  const soil = greyOf(SIZE, (u, v) => {
    const slab = slabs(u + 0.03 * earth(u, v, 7), v + 0.03 * earth(u + 0.5, v, 9))
    // Only cells with a tone below 0.13 hold a stone, and the tone also sets its radius: 0.1 gives
    // 0.4 of a cell, with the rim fading from 0.328 outwards.
    const stone = slab.tone < 0.13 ? 1 - smooth(0.82, 1, slab.near / (0.2 + 2 * slab.tone)) : 0
    const grain = (1 - stone) * noise(u, v, 96)
    // Heights are filled in passing while greyOf computes the soil, so relief may read them only
    // after that call has returned.
    heights.values[pixel(u, v)] = 0.02 * grain + 0.16 * earth(u, v, 9) + 0.1 * stone
    const dust = 0.34 * earth(u + 0.3, v + 0.7, 5) + 0.14 * grain
    return dust + stone * (0.06 + 2 * (slab.tone - 0.07))
  })
  const picture = blend([relief(heights, 8), 0.7], [soil, 1])
  const { next } = createRng('straw')
  const tone = average(picture.values)
  for (let i = 0; i < 420; i++) {
    // Two straws in three are brighter than the average, by 0.4 to 0.5; every third is darker, by
    // 0.1 to 0.2.
    const bright = tone + (i % 3 ? 0.4 : -0.2) + 0.1 * next()
    drawBlade(
      picture,
      next() * SIZE,
      next() * SIZE,
      next() * Math.PI * 2,
      9 + next() * 26,
      0.8 + 0.5 * next(),
      next() - 0.5,
      bright,
    )
  }
  return level(withoutBroad(picture, BROAD), 0.115)
}

/**
 * Undoes the half-pixel offset of greyOf: column 10 arrives as 10.5 / SIZE and floors back to 10.
 * Both u and v must stay below 1.
 */
const pixel = (u: number, v: number) => Math.floor(v * SIZE) * SIZE + Math.floor(u * SIZE)

/** Cobbles in shifted rows, worn round, each with a tone of its own. */
export function paving(): Uint8Array {
  // The number of rows has to be even, since every other one is shifted by half a stone: row 11 is
  // shifted and meets the unshifted row 0 across the seam.
  const stones = makeCells('paving', 9, 12, 0.3, 0.5)
  const noise = makeNoise('paving')
  const grain = layered(noise, 5)
  const heights = greyOf(SIZE, () => 0)
  const tones = greyOf(SIZE, (u, v) => {
    const wobble = noise(u, v, 20) * 0.006
    const { border, tone } = stones(u + wobble, v - wobble)
    // Steep at the joint and flat from 0.42 inwards: halfway there, at 0.21, the dome already has
    // 0.875 of its height.
    const dome = 1 - (1 - Math.min(1, border / 0.42)) ** 3
    const joint = 1 - smooth(0.03, 0.12, border)
    heights.values[pixel(u, v)] = dome + grain(u, v, 20) * 0.12
    return (0.55 + 0.35 * (tone - 0.5) + grain(u, v, 10) * 0.2) * (1 - 0.6 * joint)
  })
  return level(blend([relief(heights, 7), 0.6], [tones, 1]), 0.15)
}

/** Weathered stone, broken along its layers. */
export function rock(): Uint8Array {
  const noise = makeNoise('rock')
  const rough = layered(noise, 6)
  const broad = layered(noise, 3)
  const heights = greyOf(SIZE, () => 0)
  const stains = greyOf(SIZE, (u, v) => {
    const bend = broad(u, v, 3) * 0.12
    let edges = 0
    for (let i = 0, weight = 0.6; i < 5; i++, weight *= 0.55) {
      // Noise near zero gives a sharp ridge of height 1, while 0.5 gives -0.1. Each round doubles
      // the waves, from 3 by 4 to 48 by 64, and weighs 0.55 of the one before.
      edges += weight * (1 - Math.abs(noise(u + bend + i * 0.37, v - bend + i * 0.21, 3 << i, 4 << i)) * 2.2)
    }
    // Cracks follow the lines where the broad noise changes sign; from 0.07 on either side the
    // stone is whole.
    const crack = smooth(0, 0.07, Math.abs(broad(u + 0.5 + bend, v + bend, 3, 5)))
    heights.values[pixel(u, v)] = 0.5 * edges + 0.14 * crack + 0.3 * rough(u, v, 12)
    return broad(u + 0.2, v + 0.4, 4) * 0.6 + 0.5 * rough(u, v + 0.3, 14) + 0.12 * crack
  })
  return level(blend([relief(heights, 11), 1], [stains, 0.4]), 0.16)
}

/** Furrows that run up the trunk and part around long plates. */
export function bark(): Uint8Array {
  const noise = makeNoise('bark')
  const rough = layered(noise, 5)
  const broad = layered(noise, 3)
  const heights = greyOf(SIZE, () => 0)
  const depth = greyOf(SIZE, (u, v) => {
    const bend = broad(u, v, 3, 3) * 0.1
    // Far fewer waves down than across stretch the furrows along the trunk. They are deepest where
    // both noises are near zero.
    const furrow = Math.abs(noise(u + bend, v, 11, 3)) + 0.5 * Math.abs(noise(u + bend + 0.4, v + 0.3, 19, 5))
    const plate = smooth(0.04, 0.5, furrow)
    const height = plate + 0.3 * rough(u + bend, v, 26, 6) + 0.12 * rough(u, v, 16, 20)
    heights.values[pixel(u, v)] = height
    return height
  })
  return level(blend([relief(heights, 8), 0.9], [depth, 0.4]), 0.17)
}
