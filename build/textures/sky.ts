/**
 * A panorama of the sky's upper half: the azimuth runs across, the horizon lies in the bottom row. Whoever shows
 * it takes the clouds out by their lack of colour, so a pixel's saturation says how much cloud there is.
 */
import { createRng, type Rng } from '../../pukari/src/core/rng.ts'
import { cirrus } from './cirrus.ts'
import { type Figure, figure, heap } from './cloud-shapes.ts'
import { cumulus } from './cumulus.ts'
import { smooth } from './noise.ts'

export const SKY_WIDTH = 4096
export const SKY_HEIGHT = 1024
/** Where the sun stands, in degrees across the width. */
const SUN = 0.6 * 360

/** In degrees. */
interface Cloud {
  /** Of the middle, and of the base above the horizon. */
  azimuth: number
  base: number
  width: number
  /** A heap has the number of balls in its base. */
  shape: Figure | number
}

/** Big clouds among small ones, with calm sky between the families and around the sun. */
const FAMILIES: readonly Cloud[] = [
  { azimuth: 18, base: 12, width: 27, shape: 8 },
  { azimuth: 38, base: 15, width: 7, shape: 3 },
  { azimuth: 1, base: 10.6, width: 9, shape: 4 },

  { azimuth: 73, base: 15.5, width: 22, shape: 'whale' },
  { azimuth: 93, base: 11.6, width: 13, shape: 5 },
  { azimuth: 60, base: 12.5, width: 5, shape: 3 },

  { azimuth: 128, base: 11.5, width: 29, shape: 9 },
  { azimuth: 154, base: 13.5, width: 13, shape: 'hare' },
  { azimuth: 111, base: 14.5, width: 5, shape: 2 },

  { azimuth: 184, base: 12.5, width: 16, shape: 'snail' },
  { azimuth: 197, base: 17, width: 7, shape: 4 },

  { azimuth: 263, base: 13, width: 18, shape: 'elephant' },
  { azimuth: 238, base: 11, width: 17, shape: 6 },
  { azimuth: 250, base: 16.5, width: 5, shape: 3 },

  { azimuth: 303, base: 11.8, width: 28, shape: 8 },
  { azimuth: 330, base: 15, width: 18, shape: 'dragon' },
  { azimuth: 346, base: 11.5, width: 10, shape: 4 },

  { azimuth: 44, base: 26, width: 17, shape: 'bear' },
  { azimuth: 106, base: 28, width: 22, shape: 'turtle' },
  { azimuth: 166, base: 30, width: 20, shape: 6 },
  { azimuth: 250, base: 32, width: 26, shape: 7 },
  { azimuth: 272, base: 28, width: 8, shape: 3 },
  { azimuth: 296, base: 38, width: 18, shape: 5 },
  { azimuth: 350, base: 26, width: 15, shape: 'duck' },
]

/** Cloud for each pixel, in rows from above. */
interface Sky {
  width: number
  height: number
  /** 0 where the sky is free. */
  cover: Float32Array
  /** How bright the cloud is, times its cover. */
  light: Float32Array
}

export function sky(width = SKY_WIDTH, height = SKY_HEIGHT): Uint8Array {
  const rng = createRng('clouds')
  const seen = veils(width, height)
  const far = [...row(rng, 5, 5), ...row(rng, 7.5, 10)]
  for (const cloud of [...far, ...FAMILIES].sort((a, b) => a.base - b.base)) draw(seen, cloud)
  return paint(seen)
}

const elevationOf = (row: number, height: number) => (1 - (row + 0.5) / height) * (Math.PI / 2)

function veils(width: number, height: number): Sky {
  const cover = new Float32Array(width * height)
  for (let row = 0, at = 0; row < height; row++) {
    const elevation = elevationOf(row, height)
    for (let column = 0; column < width; column++, at++) {
      cover[at] = cirrus(((column + 0.5) / width) * 2 * Math.PI, elevation)
    }
  }
  return { width, height, cover, light: cover.map(part => 0.97 * part) }
}

/** Small clouds near the horizon, in flocks. */
function row({ next, int }: Rng, base: number, gap: number): Cloud[] {
  const clouds: Cloud[] = []
  for (let azimuth = next() * gap; azimuth < 360; azimuth += gap * (0.6 + 4 * next() ** 4)) {
    const cloud = { azimuth, base: base + next(), width: base * (0.6 + 1.1 * next()), shape: int(4, 7) }
    const free = apart(azimuth, SUN) > 12 && !FAMILIES.some(near => hides(near, cloud))
    if (free) clouds.push(cloud)
  }
  return clouds
}

const apart = (a: number, b: number) => Math.abs(((a - b + 540) % 360) - 180)

/** What looks out from under a near cloud would seem to carry it. */
const hides = (near: Cloud, far: Cloud) =>
  apart(near.azimuth, far.azimuth) < near.width / 2 && near.base < far.base + 0.45 * far.width

function draw(sky: Sky, { azimuth, base, width, shape }: Cloud): void {
  // from its own place, so that moving one cloud leaves the others as they are
  const { next } = createRng(`${azimuth} ${base}`)
  const puffs = typeof shape === 'number' ? heap(next, shape) : figure(next, shape)
  const left = Math.min(...puffs.map(({ x, r }) => x - r))
  const right = Math.max(...puffs.map(({ x, r }) => x + r))
  const degree = sky.width / 360
  const upwards = (width * degree) / (right - left)
  const raised = (base * Math.PI) / 180
  const turned = ((SUN - azimuth) * Math.PI) / 180
  const cloud = cumulus(puffs, {
    // the panorama is stretched towards the zenith
    across: upwards / Math.cos(raised + 0.1),
    upwards,
    below: Math.tan(raised),
    // never quite from behind, or a cloud before the sun would be all shade
    sun: [0.7 * Math.sin(turned), 0.75, 0.25 - 0.35 * Math.cos(turned)],
    seed: next() * 8,
  })
  const haze = 0.5 * (1 - smooth(2, 14, base))
  const x0 = Math.round(azimuth * degree + cloud.left) + sky.width
  const y0 = Math.round(sky.height - base * degree - cloud.bottom)
  for (let j = 0, from = 0; j < cloud.height; j++) {
    for (let i = 0; i < cloud.width; i++, from++) {
      const cover = cloud.cover[from]!
      if (cover === 0) continue
      const at = (y0 - j) * sky.width + ((x0 + i) % sky.width)
      const light = cover * (0.66 + 0.25 * smooth(0.05, 0.75, cloud.light[from]! / cover))
      sky.cover[at] = sky.cover[at]! * (1 - cover) + cover
      sky.light[at] = sky.light[at]! * (1 - cover) + light + (0.86 * cover - light) * haze
    }
  }
}

/** Mixes sky and cloud so that the saturation falls from a clear blue to nothing as the cover grows. */
function paint({ width, height, cover, light }: Sky): Uint8Array {
  const picture = new Uint8Array(cover.length * 3)
  for (let at = 0; at < cover.length; at++) {
    const part = cover[at]!
    const blue = 0.95 - 0.2 * Math.sin(elevationOf(Math.floor(at / width), height))
    const most = Math.min(1, light[at]! + (1 - part) * blue)
    // readers fade clouds in along a smooth step, which is undone here
    const faded = 0.5 - Math.sin(Math.asin(2 * part - 1) / 3)
    const saturation = 0.06 + 0.36 * faded + 0.12 * (1 - part) ** 8
    const least = most * (1 - saturation)
    picture[at * 3] = Math.round(255 * least)
    picture[at * 3 + 1] = Math.round(255 * (least + (most - least) * 0.55))
    picture[at * 3 + 2] = Math.round(255 * most)
  }
  return picture
}
