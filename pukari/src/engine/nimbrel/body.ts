/** Puts an adventurer together from a model file: clothes, gear and what the hands hold become one skin. */
import type { NimbrelLook } from '../characters/look.ts'
import { markShared } from '../dispose.ts'
import { makeFigure, skeletonOf } from '../rigged/figure.ts'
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

const FACE = /^(mouth|gape|brow|lash)/
const HANDS = ['handslotr', 'handslotl']

function isWorn(part: string, look: NimbrelLook): boolean {
  if (!FANTASY.some(ending => part.endsWith(ending))) return true
  if (look.cape && part.endsWith('_Cape')) return true
  return Boolean(look.hood) && (part.endsWith('RogueHooded_Cape') || part.endsWith('_Mask'))
}

/** `look` is a trainer's; travellers have none and hold `items`, by hand. */
export function dressAdventurer(
  file: ModelFile,
  look: NimbrelLook | null,
  items: readonly (ModelFile | undefined)[],
  outline: boolean,
): THREE.Object3D {
  const parts = meshesOf(file.scene)
  const picture = parts[0]!.material.map!
  const { bones } = skeletonOf(file.scene)
  const bone = (name: string) => {
    const index = bones.findIndex(each => each.name === name)
    return index < 0 ? undefined : { index, at: bones[index]!.getWorldPosition(new THREE.Vector3()) }
  }
  const part = (ending: string) => parts.findLast(({ name }) => name.endsWith(ending))!.geometry
  const pieces: Piece[] = parts
    .filter(({ name }) => !look || isWorn(name, look))
    .map(({ geometry }) => ({ geometry }))
  const gear = look ? gearPieces(look, { head: part('_Head'), body: part('_Body'), bone }) : []
  for (const [hand, item] of items.entries()) {
    const slot = bone(HANDS[hand]!)
    if (!item || !slot) continue
    const grip = bones[slot.index]!.matrixWorld
    // items are coloured from the same picture as the figures
    for (const { geometry } of meshesOf(item.scene)) pieces.push({ geometry, matrix: grip, bone: slot.index })
  }
  const face = bones.flatMap(({ name }, i) => (FACE.test(name) ? [i] : []))
  const skin = new Skin([...pieces, ...gear], new Set(face))
  for (const { geometry } of gear) geometry.dispose()
  return makeFigure(file, skin, clothOf(look ? dyedPicture(picture, look) : picture), outline)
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
