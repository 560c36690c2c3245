/** Weapons on the arena's walls and on the racks beside its stairs. */

import { SUMMIT } from '../../data/regions.ts'
import { Builder } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { heightAt } from '../../logic/layout.ts'
import { addSolid, type Site } from './site.ts'

/** Hands out a copy of a weapon or shield, and fails where there is none. */
export type ItemLoader = (name: string) => Promise<THREE.Object3D>

const SHIELDS = ['shield_A', 'shield_B', 'shield_C'] as const

/** From left to right on a rack. Long weapons stand with their middle higher. */
const RACK = [
  { name: 'spear_A', long: true },
  { name: 'halberd', long: true },
  { name: 'axe_A', long: false },
  { name: 'sword_A', long: false },
  { name: 'hammer_A', long: false },
] as const
/** Metres from which the weapons on a rack are too small to be missed; each is drawn for itself. */
const SMALL = 50

/** The items arrive whenever they have been loaded; a missing one is left out. */
export function hangArms(site: Site, loadItem: ItemLoader | undefined): void {
  const { L, root } = site
  const arena = L.buildings.find(building => building.kind === 'arena')
  if (L.region === SUMMIT || !arena) return

  const hang = (
    parent: THREE.Object3D,
    name: string,
    scale: number,
    x: number,
    y: number,
    z: number,
    turn = [0, 0],
  ) => {
    loadItem?.(name).then(
      item => {
        item.position.set(x, y, z)
        item.rotation.set(turn[0]!, 0, turn[1]!)
        item.scale.setScalar(scale)
        parent.add(item)
      },
      () => {},
    )
  }

  const wall = new THREE.Group()
  wall.position.set(arena.x, heightAt(L, arena.x, arena.z), arena.z)
  wall.rotation.y = arena.yaw
  root.add(wall)
  const front = arena.d / 2
  for (const side of [-1, 1]) {
    for (const lean of [-1, 1]) {
      hang(wall, 'sword_C', 2, 5.6 * side - 0.05 * lean, 3.9, front + 0.12, [0, 0.75 * lean])
    }
    hang(wall, SHIELDS[L.region % SHIELDS.length]!, 1.3, 5.6 * side, 5, front + 0.3)
  }

  const frames = new Builder()
  for (const { x, z } of L.props.filter(prop => prop.kind === 'rack')) {
    const y = heightAt(L, x, z)
    for (const side of [-1.1, 1.1]) frames.box(0.14, 1.7, 0.14, 0x6a4a32, x + side, y + 0.85, z)
    frames.box(2.5, 0.12, 0.14, 0x7a5a3c, x, y + 1.55, z)
    frames.box(2.5, 0.1, 0.5, 0x7a5a3c, x, y + 0.2, z + 0.1)
    const weapons = new THREE.Group()
    const near = new THREE.LOD().addLevel(weapons).addLevel(new THREE.Object3D(), SMALL)
    near.position.set(x, y, z)
    root.add(near)
    for (const [i, { name, long }] of RACK.entries()) {
      hang(weapons, name, long ? 0.85 : 0.95, 0.45 * i - 0.9, long ? 1 : 0.6, 0.12, [-0.18, 0])
    }
  }
  addSolid(site, frames)
}
