/** Finds the side from which nothing is hidden by hills or by somebody else, and keeps the camera above the ground. */
import { THREE } from '../../engine/three.ts'
import type { BattleScene } from './base.ts'
import type { CameraTarget, Shot } from './camera-target.ts'
import { groundY } from './world-stage.ts'

/** Radians to either side, and down, by which the camera may leave its angle, the nearest first. */
const TURNS = [0, 0.2, -0.2, 0.4, -0.4, 0.7, -0.7, 1, -1]
const STEEPER = [0, 0.15, 0.3]
/** In an upright window two beside each other are small: it rather looks down on both. */
const STEEPER_UPRIGHT = [...STEEPER, 0.45]
/** How much worse a view is for a turn of 1, for looking down by 1 more, and for a creature that it doesn't show. */
const COST = { turn: 0.7, turnUpright: 2.2, steeper: 0.9, hidden: 1.2, legless: 0.6, close: 2, offStage: 2 }
/** How far below its heart a creature's knees are, as a part of the way to the ground. */
const KNEES = 0.7
/** Metres around the middle of a stage of its own that no tree or column reaches into. */
const OPEN = 13.6

/** Wings, ears and tails hide more than the body. */
const WINGS = 1.2
/** Metres from a creature's skin. */
const TOO_CLOSE = 1.2
/** Metres around a trainer's heart. */
const PERSON = 0.7

interface Body {
  heart: THREE.Vector3
  r: number
}

const knees = new THREE.Vector3()

/** `put` sets the shot's angles and answers what the camera would see; it is left at the best of them. */
export function findSide(
  scene: BattleScene,
  { who, yaw, pitch }: Shot,
  put: (yaw: number, pitch: number) => CameraTarget,
): void {
  const shown = who.map(({ corners }) => bodyBetween(corners[0]!, corners[7]!))
  const creatures = creaturesIn(scene, who)
  const people = scene.trainers.map(({ figure, side }) => ({ ...personAt(figure.root.position), side }))
  const isUpright = scene.camera.aspect < 1
  const turnCost = isUpright ? COST.turnUpright : COST.turn
  let best = { yaw, pitch }
  let least = Number.POSITIVE_INFINITY
  for (const steeper of isUpright ? STEEPER_UPRIGHT : STEEPER) {
    for (const turn of TURNS) {
      let cost = turnCost * Math.abs(turn) + COST.steeper * steeper
      if (cost >= least) continue
      const { pos: eye, whole } = put(yaw + turn, pitch + steeper)
      // whoever would be cut dissolves, and hides nobody
      const others = [...creatures, ...people.filter(({ side }) => whole?.[side])]
      for (const one of shown) {
        if (scene.inWorld) {
          knees.copy(one.heart).y -= KNEES * one.r
          if (!isSeen(scene, eye, one.heart)) cost += COST.hidden
          else if (!isSeen(scene, eye, knees)) cost += COST.legless
        }
        for (const other of others) cost += COST.hidden * hiddenBehind(eye, one, other)
      }
      if (!scene.inWorld && !isOnStage(scene, eye)) cost += COST.offStage
      for (const { heart, r } of others) if (eye.distanceTo(heart) < r + TOO_CLOSE) cost += COST.close
      if (cost >= least) continue
      best = { yaw: yaw + turn, pitch: pitch + steeper }
      least = cost
    }
  }
  put(best.yaw, best.pitch)
}

function bodyBetween(a: { x: number; y: number; z: number }, b: typeof a): Body {
  const heart = new THREE.Vector3(a.x + b.x, a.y + b.y, a.z + b.z).multiplyScalar(0.5)
  return { heart, r: 0.5 * Math.abs(b.y - a.y) }
}

/** All creatures that could stand before somebody, also those that the shot waits for. */
function creaturesIn({ models }: BattleScene, who: Shot['who']): Body[] {
  const bodies: Body[] = []
  for (const model of models.values()) {
    const r = 0.5 * model.box.max.y
    const isThere = model.c.root.visible || who.some(one => one.model === model)
    if (isThere) bodies.push({ heart: model.base.clone().setY(model.base.y + r), r })
  }
  return bodies
}

const personAt = (feet: THREE.Vector3): Body => ({ heart: feet.clone().setY(feet.y + 1), r: PERSON })

export const isOnStage = ({ ceiling }: BattleScene, { x, y, z }: THREE.Vector3): boolean =>
  Math.hypot(x, z) <= OPEN && y <= ceiling

/** Before the columns and trees of a stage of its own, and below its lamps. */
export function stayOnStage({ ceiling }: BattleScene, place: THREE.Vector3): void {
  const near = Math.min(1, OPEN / Math.hypot(place.x, place.z))
  place.set(place.x * near, Math.min(place.y, ceiling), place.z * near)
}

const sight = new THREE.Vector3()
const offset = new THREE.Vector3()

/** The share of `one` that `other` hides from the eye. */
function hiddenBehind(eye: THREE.Vector3, one: Body, other: Body): number {
  sight.subVectors(one.heart, eye)
  offset.subVectors(other.heart, eye)
  const along = offset.dot(sight) / sight.lengthSq()
  if (along <= 0 || along >= 0.95) return 0
  const between = offset.addScaledVector(sight, -along).length()
  // a creature behind looks smaller, as far away as the other
  const behind = one.r * along
  return Math.min(1, Math.max(0, (WINGS * other.r + behind - between) / (2 * behind)))
}

/** Metres between the points of a line of sight that are looked at. */
const STEP = 0.7
const point = new THREE.Vector3()

/** Over the hills; all else that is in the way dissolves. */
function isSeen({ game: { world }, root }: BattleScene, eye: THREE.Vector3, thing: THREE.Vector3): boolean {
  const steps = Math.ceil(eye.distanceTo(thing) / STEP)
  for (let i = 0; i < steps; i++) {
    const { x, y, z } = root.localToWorld(point.lerpVectors(eye, thing, i / steps))
    if (world.height(x, z) > y) return false
  }
  return true
}

/** Metres to the ground. */
const LOWEST = 0.9

/** In world coordinates. */
export function stayAbove(scene: BattleScene, camera: THREE.Vector3): void {
  camera.y = Math.max(camera.y, groundY(scene, camera.x, camera.z) + LOWEST)
}
