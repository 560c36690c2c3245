/** Puts an adventurer together from a model file: clothes, gear and what the hands hold become one skin. */
import type { NimbrelLook } from '../characters/look.ts'
import { markShared } from '../dispose.ts'
import { invisibleFigure, makeFigure, skeletonOf } from '../rigged/figure.ts'
import { type ModelFile, meshesOf } from '../rigged/file.ts'
import { skinMaterial } from '../rigged/material.ts'
import { type Piece, Skin } from '../rigged/skin.ts'
import { THREE } from '../three.ts'
import { dyedPicture } from './dyes.ts'
import { gearPieces } from './gear.ts'
import { LIGHT } from './items.ts'

const EDGE = 0.005

/** Parts that belong to a fantasy world and not to a trainer. */
const FANTASY = ['_Helmet', '_HelmetVisor', '_Cape', '_Quiver', '_BearHat', '_Hat', '_Mask']

/** What sits on bare hair, and what leaves no room for it. */
const CROWNS = ['_Crown', '_Hood']
const COVERS = ['_BearHat', '_Hat', 'RogueHooded_Cape']

const FACE = /^(mouth|gape|brow|lash)/
const HANDS = ['handslotr', 'handslotl']

const isOneOf = (endings: readonly string[], part: string) => endings.some(ending => part.endsWith(ending))

function wornParts<T extends { name: string }>(parts: readonly T[], look: NimbrelLook | null): T[] {
  const worn = look ? parts.filter(({ name }) => isWorn(name, look)) : parts
  const isCovered = worn.some(({ name }) => isOneOf(COVERS, name))
  return worn.filter(({ name }) => !isCovered || !isOneOf(CROWNS, name))
}

function isWorn(part: string, look: NimbrelLook): boolean {
  // at home the hood is down
  if (part.endsWith('_Hood')) return look.belt
  if (!isOneOf(FANTASY, part)) return true
  if (look.cape && part.endsWith('_Cape')) return true
  return Boolean(look.hood) && (part.endsWith('RogueHooded_Cape') || part.endsWith('_Mask'))
}

/** `look` is a trainer's; travellers have none and hold `items`, by hand. */
export function dressAdventurer(
  file: ModelFile,
  look: NimbrelLook | null,
  items: readonly (ModelFile | undefined)[],
  outline: boolean,
  near?: number,
): THREE.Object3D {
  const parts = meshesOf(file.scene)
  const picture = parts[0]!.material.map!
  const { bones } = skeletonOf(file.scene)
  const bone = (name: string) => {
    const index = bones.findIndex(each => each.name === name)
    return index < 0 ? undefined : { index, at: bones[index]!.getWorldPosition(new THREE.Vector3()) }
  }
  const part = (ending: string) => parts.findLast(({ name }) => name.endsWith(ending))!.geometry
  const worn = wornParts(parts, look)
  const pieces: Piece[] = worn.map(({ geometry }) => ({ geometry }))
  const hood = worn.filter(({ name }) => name.endsWith('_Hood')).map(({ geometry }) => geometry)
  const gear = look ? gearPieces(look, { head: part('_Head'), hood, body: part('_Body'), bone }) : []
  for (const [hand, item] of items.entries()) {
    const slot = bone(HANDS[hand]!)
    if (!item || !slot) continue
    const grip = bones[slot.index]!.matrixWorld
    // items are coloured from the same picture as the figures
    for (const { geometry } of meshesOf(item.scene)) pieces.push({ geometry, matrix: grip, bone: slot.index })
  }
  const makeSkin = () => {
    const face = bones.flatMap(({ name }, i) => (FACE.test(name) ? [i] : []))
    return new Skin([...pieces, ...gear], new Set(face))
  }
  const isPlain = gear.length === 0 && pieces.length === worn.length
  const skin = isPlain ? plainSkin(file, worn.map(({ name }) => name).join(), makeSkin) : makeSkin()
  for (const { geometry } of gear) geometry.dispose()
  return makeFigure(file, skin, clothOf(look ? dyedPicture(picture, look) : picture), outline, near)
}

/** Gives a figure its height, from the soles to the hair; a cowlick or a bow comes on top. */
export function setHeight(figure: THREE.Object3D, { scene, box }: ModelFile, height: number): void {
  const { geometry } = meshesOf(scene).findLast(({ name }) => name.endsWith('_Head'))!
  if (!geometry.boundingBox) geometry.computeBoundingBox()
  const scale = height / Math.max(0.01, geometry.boundingBox!.max.y - box.min.y)
  figure.scale.setScalar(scale)
  figure.position.y = -box.min.y * scale
}

/** With it in a scene, its shaders are ready before the first adventurer comes. */
export const invisibleAdventurer = (): THREE.Object3D =>
  invisibleFigure(clothOf(new THREE.DataTexture(new Uint8Array(4), 1, 1)))

const plainSkins = new WeakMap<ModelFile, Map<string, Skin>>()

/** Half a town wears nothing over its clothes, and their colours are no part of the skin. */
function plainSkin(file: ModelFile, worn: string, make: () => Skin): Skin {
  const skins = plainSkins.get(file) ?? new Map<string, Skin>()
  plainSkins.set(file, skins)
  const skin = skins.get(worn) ?? markShared(make())
  skins.set(worn, skin)
  return skin
}

const cloths = new WeakMap<THREE.Texture, THREE.MeshToonMaterial>()

/** One material for all who wear the same colours. */
function clothOf(map: THREE.Texture): THREE.MeshToonMaterial {
  const known = cloths.get(map)
  if (known) return known
  const made = markShared(skinMaterial({ map, edge: EDGE, ...LIGHT }))
  cloths.set(map, made)
  return made
}
