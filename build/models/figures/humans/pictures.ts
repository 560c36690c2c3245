/** Small pictures for skin, eyes and brows. */
import sharp from 'sharp'
import { clamp, mix, smoothstep, type Vec } from '../../core/vector.ts'

function picture(
  width: number,
  height: number,
  colourAt: (u: number, v: number) => Vec,
): Promise<Uint8Array> {
  const bytes = new Uint8Array(width * height * 3)
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const colour = colourAt((x + 0.5) / width, (y + 0.5) / height)
      for (const [i, value] of colour.entries()) {
        bytes[(y * width + x) * 3 + i] = clamp(Math.round(value), 0, 255)
      }
    }
  }
  return sharp(bytes, { raw: { width, height, channels: 3 } })
    .png({ compressionLevel: 9 })
    .toBuffer()
}

/** Games tell the look's skin colour from the mean of the picture. */
const skin: Vec = [199, 140, 107]
const lips: Vec = [186, 84, 78]
const cloth: Vec = [38, 40, 52]

/** The part of the picture's width that the lips take. */
const lipShare = 0.2
const [lightest, darkest] = [1.22, 0.72]

const times = (colour: Vec, by: number): Vec => [colour[0] * by, colour[1] * by, colour[2] * by]
const blend = (a: Vec, b: Vec, t: number): Vec => [mix(a[0], b[0], t), mix(a[1], b[1], t), mix(a[2], b[2], t)]

/**
 * Not a drawing of the body but a chart of tones: from lips over bare skin to skin in the shade along x, and across y
 * the border of the underwear. Each point of the body looks its tone up, which needs no seams.
 */
export const skinPicture = (): Promise<Uint8Array> =>
  picture(64, 64, (u, v) => {
    const shade = clamp((u - lipShare) / (1 - lipShare))
    const bare = blend(
      times(lips, 1.12),
      times(skin, mix(lightest, darkest, shade)),
      smoothstep(lipShare - 0.06, lipShare, u),
    )
    return blend(bare, times(cloth, mix(1.1, 0.6, shade)), v > 0.5 ? 1 : 0)
  })

export interface Tone {
  /** 0 in full light, 1 in a fold. */
  shade: number
  /** Metres to the edge of the lips, negative on them. */
  toLips: number
  /** Metres to the edge of the underwear, negative under it. */
  toCloth: number
}

/** Where a tone stands in the chart. */
export function placeInChart({ shade, toLips, toCloth }: Tone): [u: number, v: number] {
  // round the mouth all skin is equally light, so that the lips keep their edge
  const near = smoothstep(0.03, 0.008, toLips)
  const tone = mix(clamp(shade), 0.08, near)
  const u = toLips < 0.004 ? lipShare + (toLips - 0.001) * 20 : lipShare + 0.01 + tone * (0.97 - lipShare)
  return [clamp(u, 0.02, 0.98), clamp(0.5 - toCloth * 8, 0.02, 0.98)]
}

/** An eye from the front. The glint stands on the same side in both eyes. */
export const eyePicture = (): Promise<Uint8Array> =>
  picture(96, 96, (u, v) => {
    const [x, y] = [(u - 0.5) * 2, (v - 0.5) * 2]
    const out = Math.hypot(x, y)
    const white = times([206, 198, 192], mix(0.62, 1, smoothstep(-0.6, 0.05, y)))
    const iris = blend(
      [120, 78, 42],
      [64, 38, 22],
      smoothstep(0.36, 0.56, out) + 0.35 * smoothstep(0.1, -0.5, y),
    )
    const glint = smoothstep(0.13, 0.08, Math.hypot(x + 0.17, y + 0.2))
    const eye = blend(
      blend([14, 11, 12], iris, smoothstep(0.23, 0.28, out)),
      white,
      smoothstep(0.5, 0.56, out),
    )
    return blend(eye, [255, 255, 255], glint)
  })

/** Grey strands, since games multiply them with the colour of the hair. */
export const browPicture = (): Promise<Uint8Array> =>
  picture(32, 8, u => {
    const grey = 96 + 22 * Math.sin(u * 90) * Math.sin(u * 37)
    return [grey, grey, grey]
  })
