/** Finds the camera places that see what happens, and keeps it out of hills. */
import { THREE } from '../../engine/three.ts'
import type { BattleScene } from '../battle-scene.ts'
import type { CameraTarget } from './camera.ts'

/** Radians to either side and metres of height by which the camera may leave its place, the nearest first. */
const TURNS = [0, 0.22, -0.22, 0.45, -0.45, 0.7, -0.7, 1, -1]
const LIFTS = [0, 1.5, 3]
/** How much worse a view is for a turn of 1, a metre of height, and a thing that it doesn't show. */
const COST = { turn: 0.6, lift: 0.12, subject: 2, creature: 1.2 }
/** Metres around the middle of a stage of its own that no tree or column reaches into. */
const OPEN = 13.6

/** Wings, ears and tails hide more than the body. */
const WINGS = 1.4
/** Metres from a creature's skin. */
const TOO_CLOSE = 1.2

/** Radians. */
const HALF_PICTURE = 0.6

const UP = new THREE.Vector3(0, 1, 0)
const eye = new THREE.Vector3()

/** The place nearest to the target's own that sees what happens, in stage coordinates. */
export function findView(scene: BattleScene, { pos, look }: CameraTarget): THREE.Vector3 {
  const { game, root, models, inWorld } = scene
  const subject = root.localToWorld(look.clone())
  const wanted = root.localToWorld(pos.clone())
  const bodies = [...models.values()].map(({ base, scale }) => {
    const heart = base.clone().setY(base.y + 0.6 * scale)
    return { heart: root.localToWorld(heart), r: 0.75 * scale }
  })
  const creatures = bodies.filter(({ heart }) => isInPicture(heart, wanted, subject))

  let best = pos
  let least = Number.POSITIVE_INFINITY
  for (const lift of LIFTS) {
    for (const turn of TURNS) {
      let cost = COST.turn * Math.abs(turn) + COST.lift * lift
      if (cost >= least) continue
      const place = pos.clone().sub(look).applyAxisAngle(UP, turn).add(look)
      place.y += lift
      if (!inWorld) stayOnStage(place)
      root.localToWorld(eye.copy(place))
      if (inWorld) {
        eye.y = Math.max(eye.y, game.world.height(eye.x, eye.z) + LOWEST)
        if (!isSeen(scene, subject)) cost += COST.subject
        for (const { heart } of creatures) if (!isSeen(scene, heart)) cost += COST.creature
      }
      for (const { heart, r } of bodies) if (eye.distanceTo(heart) < r + TOO_CLOSE) cost += COST.subject
      for (const one of creatures) {
        for (const other of creatures) cost += COST.creature * hiddenBehind(one, other)
      }
      if (cost >= least) continue
      best = place
      least = cost
    }
  }
  return best
}

/** Roughly: nobody misses a creature that stands beside or behind the camera. */
function isInPicture(thing: THREE.Vector3, from: THREE.Vector3, subject: THREE.Vector3): boolean {
  return sight.subVectors(subject, from).angleTo(offset.subVectors(thing, from)) < HALF_PICTURE
}

/** Before the columns and trees of a stage of its own. */
export function stayOnStage(place: THREE.Vector3): void {
  const away = Math.hypot(place.x, place.z)
  if (away <= OPEN) return
  place.x *= OPEN / away
  place.z *= OPEN / away
}

interface Body {
  heart: THREE.Vector3
  r: number
}

const sight = new THREE.Vector3()
const offset = new THREE.Vector3()

/** The share of `one` that `other` hides from the eye. */
function hiddenBehind(one: Body, other: Body): number {
  sight.subVectors(one.heart, eye)
  offset.subVectors(other.heart, eye)
  const along = offset.dot(sight) / sight.lengthSq()
  if (one === other || along <= 0 || along >= 1) return 0
  const between = offset.addScaledVector(sight, -along).length()
  // a creature behind looks smaller, as far away as the other
  const behind = one.r * along
  return Math.min(1, Math.max(0, (WINGS * other.r + behind - between) / (2 * behind)))
}

/** Metres between the points of a line of sight that are looked at. */
const STEP = 2
const point = new THREE.Vector3()

/** From `eye`, over the hills; all else that is in the way dissolves. */
function isSeen({ game: { world } }: BattleScene, thing: THREE.Vector3): boolean {
  const steps = Math.ceil(eye.distanceTo(thing) / STEP)
  for (let i = 0; i < steps; i++) {
    const { x, y, z } = point.lerpVectors(eye, thing, i / steps)
    if (world.height(x, z) > y) return false
  }
  return true
}

/** Metres to the ground. */
const LOWEST = 0.9

/** Keeps a camera that is on its way above the ground; in world coordinates. */
export function stayAbove(scene: BattleScene, camera: THREE.Vector3): void {
  camera.y = Math.max(camera.y, scene.groundY(camera.x, camera.z) + LOWEST)
}
