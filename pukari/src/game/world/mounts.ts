/** Creatures that carry the player over land, water and through the air. */
import { THREE } from '../../engine/three.ts'
import type { Stance } from '../../logic/layout.ts'
import type { Monster } from '../../logic/monster.ts'
import type { World } from './base.ts'
import type { Mount } from './creatures.ts'
import { refreshFollower, standBehind } from './follower.ts'

/** Share of a creature's height at which one sits on it, and the lowest seat in metres. */
const BACK = 0.72
const LOWEST_SEAT = 0.5
/** Share of the legs that hangs down from the saddle. */
const HIPS = 0.9
/** Metres above the ground, and metres per second, at which wings and legs move in the air. */
const AIRBORNE = 0.2
const WINGBEAT = 6

const box = new THREE.Box3()

export function setMount(
  world: World,
  mode: Mount['mode'] | null,
  m?: Monster | null,
  shore: Stance | null = null,
): void {
  world.mount = mode && m ? { mode, uid: m.uid, id: m.id, m, shore, seat: 1 } : null
  refreshFollower(world)
  const { player, follower, mount } = world
  if (!player) return
  const { position, rotation } = player.root
  if (mount) {
    follower?.c.root.position.set(position.x, world.groundAt(position.x, position.z), position.z)
    follower?.c.root.rotation.set(0, rotation.y, 0)
    return
  }
  position.y = world.height(position.x, position.z)
  standBehind(world)
}

export function measureSeat({ mount, follower }: World): void {
  if (!mount || !follower) return
  const { root, bodyTop } = follower.c
  // wings and horns tower above many a back
  const back = bodyTop === undefined ? BACK * heightOf(root) : bodyTop * root.scale.y
  mount.seat = Math.max(LOWEST_SEAT, back)
}

function heightOf(root: THREE.Object3D): number {
  box.setFromObject(root)
  return box.isEmpty() ? 0 : box.max.y - box.min.y
}

/** How high the player's feet are above the creature's; 0 on foot. */
export function saddle({ mount, player }: World): number {
  return mount && player ? mount.seat - HIPS * player.dims.legLen * player.root.scale.y : 0
}

/** Holds the player at the height of a flight. Returns the speed to show. */
export function holdFlight(world: World): number {
  const { player, lift = 0 } = world
  if (!player) return 0
  const { position } = player.root
  position.y = world.groundAt(position.x, position.z) + lift + saddle(world)
  if (player.target !== 'ride') player.hold('ride')
  return lift > AIRBORNE ? WINGBEAT : 0
}
