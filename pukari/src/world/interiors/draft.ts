/** An interior while it is being furnished. */
import type { Region } from '../../data/regions.ts'
import { markShared } from '../../engine/dispose.ts'
import { envMaterial, foliageMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import type { Save } from '../../logic/save.ts'
import type { Interior, InteriorKind } from '../types.ts'
import { gameLightOf } from './game-light.ts'
import { rectGrid } from './grid.ts'
import { bakeLight, type Exposure, shadeFloor } from './light.ts'
import { newParts, type Parts, type Prop } from './parts.ts'

/** Who comes in, and where. */
export interface Visit {
  /** 0 to 16. */
  id: number
  /** The summit borrows the last region's. */
  region: Region
  save?: Save | undefined
}

export interface Draft extends Parts {
  place: Interior
  /** Takes the furniture's shade. */
  floor?: THREE.Mesh
  walls?: THREE.Mesh
  /** Fits the colours to the lamps that the game hangs into every interior. */
  exposure: Pick<Exposure, 'base' | 'full'>
  material: THREE.Material
}

/** The door is in the middle of the wall at +z. */
export function draft(kind: InteriorKind, region: number, w: number, d: number, h = 4.2): Draft {
  return {
    ...newParts(),
    exposure: { base: 0.97, full: 1.16 },
    material: envMaterial({ scale: 1, strength: 0.25 }),
    place: {
      kind,
      region,
      group: new THREE.Group(),
      w,
      d,
      h,
      grid: rectGrid(w, d),
      spawn: { x: 0, z: d / 2 - 1.6, ry: Math.PI },
      exit: { x: 0, z: d / 2 - 0.5 },
      npcs: [],
      interact: [],
      light: 0xfff2dc,
      ambience: 'indoor',
      music: 'lab',
      animators: [],
      dynamic: [],
      height: () => 0,
    },
  }
}

const brightMaterial = markShared(new THREE.MeshBasicMaterial({ vertexColors: true }))
const hazeMaterial = markShared(
  new THREE.MeshBasicMaterial({
    vertexColors: true,
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
    side: THREE.DoubleSide,
    forceSinglePass: true,
  }),
)

const exposureIn = (place: Interior, exposure: Draft['exposure']): Exposure => ({
  ...exposure,
  game: gameLightOf(place),
  h: place.h,
})

/** A thing that moves, and so can't be merged with the furniture. It is lit as if no lamp were near. */
export function moving({ place, exposure, material }: Draft, prop: Prop): THREE.Group {
  const { solid, bright, haze } = newParts(prop)
  const group = new THREE.Group()
  if (!solid.empty) {
    const body = new THREE.Mesh(solid.build(), material)
    bakeLight(body.geometry, [], exposureIn(place, exposure))
    group.add(body)
  }
  if (!bright.empty) group.add(new THREE.Mesh(bright.build(), brightMaterial))
  if (!haze.empty) group.add(new THREE.Mesh(haze.build(), hazeMaterial))
  place.group.add(group)
  return group
}

/** Merges all furniture, lights it and hands the interior over. */
export function finish({
  place,
  solid,
  leafy,
  bright,
  haze,
  lamps,
  exposure,
  floor,
  walls,
  material,
}: Draft): Interior {
  const furniture = new THREE.Mesh(solid.build(), material)
  furniture.castShadow = true
  furniture.receiveShadow = true
  if (floor) shadeFloor(floor.geometry, furniture.geometry, place.w, place.d)
  let plants: THREE.Mesh | undefined
  if (!leafy.empty) {
    plants = new THREE.Mesh(leafy.build(), foliageMaterial({ sway: 0 }))
    plants.castShadow = true
  }
  for (const mesh of [furniture, plants, floor, walls]) {
    if (!mesh) continue
    bakeLight(mesh.geometry, lamps, exposureIn(place, exposure))
    place.group.add(mesh)
  }
  if (!bright.empty) place.group.add(new THREE.Mesh(bright.build(), brightMaterial))
  if (!haze.empty) place.group.add(new THREE.Mesh(haze.build(), hazeMaterial))
  return place
}
