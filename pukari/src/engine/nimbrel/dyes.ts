/** Dyes an adventurer's clothes: the colours of the figure stand in one small picture, in fields of a few kinds. */
import type { NimbrelLook } from '../characters/look.ts'
import { markShared } from '../dispose.ts'
import { THREE } from '../three.ts'

export type Dyes = Pick<NimbrelLook, 'outfit' | 'accent' | 'skin'>

const COLUMNS = 8
const ROWS = 4
const LONGEST_SIDE = 256

/** Factors on the red, green and blue of the lightest skin. */
const SKINS = [
  [1.04, 1, 1],
  [0.95, 0.86, 0.8],
  [0.82, 0.68, 0.58],
  [0.64, 0.5, 0.42],
  [0.46, 0.35, 0.3],
] as const

type Kind = 'skin' | 'outfit' | 'accent' | 'kept'

/** Hair, leather, gold and wood stay as they are. */
function kindOf(colour: THREE.Color): Kind {
  const { h, s, l } = colour.getHSL({ h: 0, s: 0, l: 0 })
  if (h > 0.03 && h < 0.11 && s > 0.45 && l > 0.72) return 'skin'
  // greys and metal
  if (s < 0.14 && l > 0.3 && l < 0.82) return 'outfit'
  // greens
  if (s > 0.3 && h > 0.2 && h < 0.5 && l > 0.2 && l < 0.75) return 'outfit'
  // strong reds, blues and purples
  if (s > 0.5 && (h < 0.03 || h > 0.5) && l < 0.75) return 'accent'
  return 'kept'
}

const light = (r: number, g: number, b: number): number => 0.3 * r + 0.59 * g + 0.11 * b

const dyed = new Map<string, THREE.Texture>()

/** The figure's picture in a trainer's colours; whoever wears the same shares it. */
export function dyedPicture(source: THREE.Texture, dyes: Dyes): THREE.Texture {
  const image = source.image as ImageBitmap | undefined
  if (!image?.width) return source
  const key = [source.uuid, dyes.outfit, dyes.accent, dyes.skin].join()
  const known = dyed.get(key)
  if (known) return known
  const scale = Math.min(1, LONGEST_SIDE / Math.max(image.width, image.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(image.width * scale)
  canvas.height = Math.round(image.height * scale)
  const paper = canvas.getContext('2d', { willReadFrequently: true })!
  paper.drawImage(image, 0, 0, canvas.width, canvas.height)
  const picture = paper.getImageData(0, 0, canvas.width, canvas.height)
  dye(picture, dyes)
  paper.putImageData(picture, 0, 0)

  const made = markShared(new THREE.CanvasTexture(canvas))
  const { flipY, wrapS, wrapT, magFilter, minFilter } = source
  Object.assign(made, { flipY, wrapS, wrapT, magFilter, minFilter, generateMipmaps: false })
  dyed.set(key, made)
  return made
}

export function dye({ data, width, height }: Pick<ImageData, 'data' | 'width' | 'height'>, dyes: Dyes): void {
  const [wide, high] = [width / COLUMNS, height / ROWS]
  const sample = new THREE.Color()
  const skin = SKINS[dyes.skin] ?? SKINS[0]
  for (let field = 0; field < COLUMNS * ROWS; field++) {
    const [column, row] = [field % COLUMNS, Math.floor(field / COLUMNS)]
    // the brightest place of a field lies near its top
    const bright = 4 * (Math.floor((row + 0.25) * high) * width + Math.floor((column + 0.5) * wide))
    sample.setRGB(data[bright]! / 255, data[bright + 1]! / 255, data[bright + 2]! / 255)
    const kind = kindOf(sample)
    if (kind === 'kept') continue
    const top = Math.max(0.08, light(sample.r, sample.g, sample.b))
    const target = kind === 'skin' ? 0 : dyes[kind]
    for (let y = Math.floor(row * high); y < Math.floor((row + 1) * high); y++) {
      for (let x = Math.floor(column * wide); x < Math.floor((column + 1) * wide); x++) {
        const at = 4 * (y * width + x)
        const shade = Math.min(1.15, light(data[at]!, data[at + 1]!, data[at + 2]!) / 255 / top)
        for (let channel = 0; channel < 3; channel++) {
          const colour = (target >> (16 - 8 * channel)) & 255
          const value = kind === 'skin' ? data[at + channel]! * skin[channel]! : colour * shade
          data[at + channel] = Math.min(255, Math.round(value))
        }
      }
    }
  }
}
