/** What the steps of a region's build work on and add to. */

import type { Palette } from '../../data/land-colours.ts'
import { solid } from '../../engine/buildings.ts'
import type { House } from '../../engine/covers.ts'
import type { Builder } from '../../engine/geometry.ts'
import { bedTexture } from '../../engine/terrain.ts'
import { THREE } from '../../engine/three.ts'
import { heightAt, type Layout, type Spot } from '../../logic/layout.ts'
import type { Save } from '../../logic/save.ts'
import type { RegionScene } from '../types.ts'

/** What the scene reads of a save. Viewers pass only parts of one. */
export type SceneSave = Partial<Pick<Save, 'flags' | 'chests' | 'guild' | 'found'>>

export interface Site extends Pick<RegionScene, 'surfaces' | 'interact' | 'dynamic' | 'animators'> {
  L: Layout
  palette: Palette
  save: SceneSave
  root: THREE.Group
  /** Holds what never moves; in the end its meshes are merged into a few. */
  still: THREE.Group
  /** What hides people as a whole. */
  houses: House[]
  /** Thin things in the way that the layout doesn't know. */
  posts: Spot[]
  /** The ground's heights, for the water above it. */
  bed: THREE.Texture
}

export function openSite(L: Layout, palette: Palette, save: SceneSave): Site {
  const root = new THREE.Group()
  root.name = `region:${L.region}`
  const still = new THREE.Group()
  still.name = 'still'
  root.add(still)
  const bed = bedTexture(L)
  return {
    L,
    palette,
    save,
    root,
    still,
    bed,
    houses: [],
    posts: [],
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

/** Puts something that may move or change on the ground, or `lift` metres above it. */
export function place<T extends THREE.Object3D>(
  { L, root }: Site,
  object: T,
  { x, z }: Spot,
  yaw = 0,
  lift = 0,
): T {
  object.position.set(x, heightAt(L, x, z) + lift, z)
  object.rotation.y = yaw
  root.add(object)
  return object
}

/** The same for something that stays as it is for good. */
export function settle<T extends THREE.Object3D>(site: Site, object: T, at: Spot, yaw = 0, lift = 0): T {
  place(site, object, at, yaw, lift)
  site.still.add(object)
  return object
}

/**
 * Lets a model that stands in its place go as a whole when the middle of it is between the camera and the player;
 * `hw` and `hd` are half of what that covers along x and z.
 */
export function hides({ houses }: Site, model: THREE.Object3D, hw: number, hd: number): void {
  const whole = new THREE.Box3().setFromObject(model)
  const { x, z } = model.position
  const core = new THREE.Box3(
    new THREE.Vector3(x - hw, whole.min.y, z - hd),
    new THREE.Vector3(x + hw, whole.max.y, z + hd),
  )
  houses.push({ core, whole })
}

/** The same for a part of something larger, as it stands in the region: its feet go, too. */
export function hidesPart({ houses }: Site, part: THREE.BufferGeometry): void {
  part.computeBoundingBox()
  const whole = part.boundingBox!.clone()
  whole.min.y -= 0.3
  houses.push({ core: whole, whole })
}

/** Places a model whose user data may bring an animation. */
export function enliven(site: Site, model: THREE.Group, at: Spot, yaw = 0): THREE.Group {
  const animate: ((t: number, night: number) => void) | null | undefined = model.userData['animate']
  if (!animate) return settle(site, model, at, yaw)
  site.animators.push(animate)
  return place(site, model, at, yaw)
}

/** Adds parts that were built in the region's own frame. */
export function addSolid(site: Site, parts: Builder): void {
  if (!parts.empty) site.still.add(solid(parts))
}
