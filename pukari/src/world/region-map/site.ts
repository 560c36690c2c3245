/** What the steps of a region's build work on and add to. */
import { bedTexture } from '../../engine/terrain.ts'
import { THREE } from '../../engine/three.ts'
import { heightAt, type Layout, type Spot } from '../../logic/layout.ts'
import type { Save } from '../../logic/save.ts'
import type { Palette, RegionScene } from '../types.ts'

/** What the scene reads of a save. Viewers pass only parts of one. */
export type SceneSave = Partial<Pick<Save, 'flags' | 'chests' | 'guild' | 'found'>>

export interface Site extends Pick<RegionScene, 'surfaces' | 'interact' | 'dynamic' | 'animators'> {
  L: Layout
  palette: Palette
  save: SceneSave
  /** The ground's heights, for the water above it. */
  bed: THREE.Texture
  root: THREE.Group
  /** Holds what never moves; in the end its meshes are merged into a few. */
  still: THREE.Group
}

export function openSite(L: Layout, palette: Palette, save: SceneSave): Site {
  const root = new THREE.Group()
  root.name = `region:${L.region}`
  const still = new THREE.Group()
  still.name = 'still'
  root.add(still)
  return {
    L,
    palette,
    save,
    bed: bedTexture(L),
    root,
    still,
    surfaces: [],
    interact: [],
    dynamic: [],
    animators: [],
  }
}

/** The yaw that turns a thing's front from one spot towards another. */
export function towards(from: Spot, to: Spot): number {
  return Math.atan2(to.x - from.x, to.z - from.z)
}

/** Puts an object on the ground, or `lift` metres above it. */
export function place<T extends THREE.Object3D>(
  { L, root }: Site,
  object: T,
  { x, z }: Spot,
  yaw = 0,
  lift = 0,
  parent: THREE.Object3D = root,
): T {
  object.position.set(x, heightAt(L, x, z) + lift, z)
  object.rotation.y = yaw
  parent.add(object)
  return object
}
