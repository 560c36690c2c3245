/** Dresses a loaded adventurer as a trainer: recoloured by class, without fantasy parts, in gear of simple shapes. */
import {
  Box3,
  BoxGeometry,
  type BufferGeometry,
  CanvasTexture,
  CircleGeometry,
  Color,
  CylinderGeometry,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  SphereGeometry,
  type Texture,
  TorusGeometry,
  Vector3,
} from 'three'
import type { Costume } from './costumes.ts'

/**
 * Factors for red, green and blue, indexed by `Costume.skin`. They multiply the painted skin, so
 * its shading survives.
 */
const skins = [
  [1.04, 1, 1],
  [0.95, 0.86, 0.8],
  [0.82, 0.68, 0.58],
  [0.64, 0.5, 0.42],
  [0.46, 0.35, 0.3],
] as const

/**
 * `outfit` and `accent` are also field names of `Costume`, and `shade` uses them to look up the
 * new colour.
 */
type Kind = 'skin' | 'outfit' | 'accent' | 'kept'

/**
 * The first match wins. The palette's skin 0xeacaac has hue 0.08, saturation 0.6 and lightness 0.8
 * and passes the first test; silver 0xc6cad0 has saturation 0.1 and falls to the outfit as a grey.
 * Shifting a limit can move palette colours into another class.
 */
function kindOf(colour: Color): Kind {
  const { h, s, l } = colour.getHSL({ h: 0, s: 0, l: 0 })
  if (h > 0.03 && h < 0.11 && s > 0.45 && l > 0.72) return 'skin'
  if (s < 0.14 && l > 0.3 && l < 0.82) return 'outfit'
  if (s > 0.3 && h > 0.2 && h < 0.5 && l > 0.2 && l < 0.75) return 'outfit'
  // Red lies at both ends of the hue circle, hence the two ranges; the upper one takes in the
  // blues as well.
  if (s > 0.5 && (h < 0.03 || h > 0.5) && l < 0.75) return 'accent'
  return 'kept'
}

const light = ({ r, g, b }: Color): number => 0.3 * r + 0.59 * g + 0.11 * b

/**
 * Treats the texture as 8 by 4 fields, and works on a copy so that the loaded texture stays as it
 * was.
 */
function recoloured(texture: Texture, costume: Costume): Texture {
  const { width, height } = texture.image as ImageBitmap
  const canvas = document.createElement('canvas')
  canvas.width = width
  canvas.height = height
  const paper = canvas.getContext('2d')!
  paper.drawImage(texture.image as ImageBitmap, 0, 0)
  const picture = paper.getImageData(0, 0, width, height)
  // The width must be divisible by 8 and the height by 4, because the loops below use these
  // borders as pixel positions.
  const [wide, high] = [width / 8, height / 4]
  const read = (x: number, y: number) => {
    const at = (Math.floor(y) * width + Math.floor(x)) * 4
    return new Color(...([0, 1, 2].map(i => picture.data[at + i]! / 255) as [number, number, number]))
  }
  // Outfit and accent keep just the brightness of the painting, relative to the field's sample: a
  // pixel of 0.4 in a field sampled at 0.5 gets 0.8 of the costume's colour. The limit of 1.15
  // tames highlights.
  const shade = (colour: Color, kind: Exclude<Kind, 'kept'>, top: number): Color => {
    if (kind === 'skin') return colour.multiply(new Color(...skins[costume.skin]!))
    return new Color(costume[kind]).multiplyScalar(Math.min(1.15, light(colour) / top))
  }
  for (let field = 0; field < 32; field++) {
    const [left, upper] = [(field % 8) * wide, Math.floor(field / 8) * high]
    // One pixel, halfway across and a quarter down, decides the class of the whole field.
    const sample = read(left + wide / 2, upper + high / 4)
    const kind = kindOf(sample)
    if (kind === 'kept') continue
    // The lower bound keeps the division in `shade` from blowing up in very dark fields.
    const top = Math.max(0.08, light(sample))
    for (let y = upper; y < upper + high; y++) {
      for (let x = left; x < left + wide; x++) {
        const { r, g, b } = shade(read(x, y), kind, top)
        picture.data.set(
          [r, g, b].map(value => Math.min(255, value * 255)),
          (y * width + x) * 4,
        )
      }
    }
  }
  paper.putImageData(picture, 0, 0)
  const made = new CanvasTexture(canvas)
  // The new texture must be oriented like the old one, or the model's coordinates would hit other
  // fields.
  const { flipY, wrapS, wrapT, magFilter, minFilter } = texture
  return Object.assign(made, { flipY, wrapS, wrapT, magFilter, minFilter, generateMipmaps: false })
}

/** Call it while the figure has its own size. */
export function dressAsTrainer(figure: Object3D, costume: Costume): void {
  // The boxes and bone positions below are in world space and need current matrices. `addGear`
  // uses them as positions inside the figure, which agrees only while the figure itself is not
  // moved or scaled.
  figure.updateMatrixWorld(true)
  // Meshes that share a texture also share its recoloured copy, so the pixels are worked through
  // once.
  const maps = new Map<Texture, Texture>()
  const measures: Record<string, Box3> = {}
  figure.traverse(node => {
    const mesh = node as Mesh<BufferGeometry, MeshStandardMaterial>
    if (!mesh.isMesh) return
    const part = mesh.name.slice(mesh.name.lastIndexOf('_') + 1)
    measures[part] = new Box3().setFromObject(mesh)
    const isFantasy = ['Helmet', 'HelmetVisor', 'Cape', 'Quiver', 'BearHat', 'Hat', 'Mask'].includes(part)
    // The hooded rogue's cape carries the hood, so `hood` shows it even without `cape`.
    const isHood = mesh.name === 'RogueHooded_Cape' || part === 'Mask'
    mesh.visible = !isFantasy || !!(costume.cape && part === 'Cape') || !!(costume.hood && isHood)
    const map = mesh.material.map!
    if (!maps.has(map)) maps.set(map, recoloured(map, costume))
    // Cloned, so that other users of the same material keep their map.
    mesh.material = mesh.material.clone()
    mesh.material.map = maps.get(map)!
  })
  addGear(figure, costume, measures['Head']!, measures['Body']!)
}

type Place = readonly [x: number, y: number, z: number]

/**
 * Measures are fractions of the head's width, with `r` as half of it, so the gear fits heads of
 * different sizes. Front is towards positive z.
 */
function addGear(figure: Object3D, costume: Costume, head: Box3, body: Box3): void {
  const size = head.getSize(new Vector3())
  const middle = head.getCenter(new Vector3())
  const [wide, r] = [size.x, size.x / 2]
  const dark = 0x2a2d36
  const add = (
    bone: string,
    shape: BufferGeometry,
    colour: number,
    at: Place,
    tilt = 0,
    stretch: Place = [1, 1, 1],
  ) => {
    const material = new MeshStandardMaterial({ color: colour })
    // already as it shall be seen
    material.userData['isPlain'] = true
    const thing = new Mesh(shape, material)
    thing.position.set(...at)
    thing.rotation.x = tilt
    thing.scale.set(...stretch)
    figure.add(thing)
    thing.updateMatrixWorld(true)
    // `attach` changes the parent but keeps the place in the world, so gear is positioned in the
    // figure's space and afterwards follows the bone.
    figure.getObjectByName(bone)!.attach(thing)
  }
  const placeOf = (bone: string) => figure.getObjectByName(bone)!.getWorldPosition(new Vector3())
  const { cap, glasses, nursecap, apron, backpack, belt } = costume
  // Compared with `undefined` because black is 0 and would count as missing.
  if (cap !== undefined) {
    const [y, z] = [head.max.y - 0.5 * r, middle.z + 0.51 * size.z]
    const band = new TorusGeometry(r, 0.1 * r, 8, 28)
    // The ring is stretched before it is tilted flat, so the second factor fits it to the head's
    // depth and the third makes the band taller.
    add('head', band, cap, [middle.x, y, middle.z], Math.PI / 2, [1.04, (size.z / wide) * 1.04, 1.25])
    for (const x of [middle.x - 0.3 * r, middle.x + 0.3 * r]) {
      const frame = new CylinderGeometry(0.22 * r, 0.24 * r, 0.16 * r, 16)
      add('head', frame, dark, [x, y + 0.06 * r, z], Math.PI / 2 - 0.25)
      // The frame reaches 0.08 r forward from its centre; the glass sits at 0.085 r, just in front
      // of it.
      add('head', new CircleGeometry(0.17 * r, 16), 0x8ff0ff, [x, y + 0.08 * r, z + 0.085 * r], -0.25)
    }
  }
  if (glasses) {
    const [y, z] = [head.min.y + 0.44 * size.y, head.max.z + 0.02 * r]
    for (const x of [middle.x - 0.3 * r, middle.x + 0.3 * r])
      add('head', new TorusGeometry(0.17 * r, 0.03 * r, 6, 18), dark, [x, y, z])
    // The rings leave a gap of 0.2 r, so a bar of 0.24 r reaches into both.
    add('head', new BoxGeometry(0.24 * r, 0.04 * r, 0.04 * r), dark, [middle.x, y + 0.03 * r, z])
  }
  if (nursecap !== undefined) {
    const z = middle.z + 0.25 * r
    add('head', new BoxGeometry(0.9 * r, 0.32 * r, 0.5 * r), 0xffffff, [middle.x, head.max.y - 0.12 * r, z])
    // Slightly larger than the cap, so the stripe stands out from its sides.
    add('head', new BoxGeometry(0.92 * r, 0.08 * r, 0.52 * r), nursecap, [middle.x, head.max.y - 0.2 * r, z])
  }
  if (apron !== undefined) {
    const trunk = body.getSize(new Vector3())
    const cloth = new BoxGeometry(trunk.x / 2, trunk.y / 2, 0.02 * trunk.x)
    // Half as tall as the body and centred at 0.12 of its height, so the cloth hangs 0.13 below
    // the body's lower edge.
    add('hips', cloth, apron, [middle.x, body.min.y + 0.12 * trunk.y, body.max.z - 0.02 * trunk.x])
  }
  if (backpack !== undefined) {
    const { x, y, z } = placeOf('chest')
    add('chest', new BoxGeometry(0.62 * wide, 0.7 * wide, 0.3 * wide), backpack, [x, y, z - 0.42 * wide])
    const pocket = new Color(backpack).multiplyScalar(0.75).getHex()
    const size: Place = [0.5 * wide, 0.26 * wide, 0.1 * wide]
    // The pack ends 0.57 behind the chest and the pocket begins at 0.55, so they overlap without a
    // gap.
    add('chest', new BoxGeometry(...size), pocket, [x, y - 0.12 * wide, z - 0.6 * wide])
  }
  if (belt) {
    const { x, y, z } = placeOf('hips')
    const k = 0.05 * wide
    // Angles in radians round the hips, 0 being straight ahead.
    for (const angle of [-0.6, 0, 0.6]) {
      const at: Place = [
        x + Math.sin(angle) * 0.42 * wide,
        y + 0.05 * wide,
        z + Math.cos(angle) * 0.36 * wide,
      ]
      // The cylinder ends at 0.8 k above and below its centre, where the two spheres sit, giving a
      // capsule 3.6 k tall.
      add('hips', new CylinderGeometry(k, k, 1.6 * k, 12), 0x2ab0c0, at)
      add('hips', new SphereGeometry(k, 12, 6), 0xf5cd77, [at[0], at[1] + 0.8 * k, at[2]])
      add('hips', new SphereGeometry(k, 12, 6), 0x2ab0c0, [at[0], at[1] - 0.8 * k, at[2]])
    }
  }
}
