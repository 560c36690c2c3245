/** What the camera shows when: always from the same side of the two who fight, so that nobody gets lost. */
import { THREE } from '../../engine/three.ts'
import type { SideIndex } from '../../logic/battle.ts'
import type { StageModel } from './actors.ts'
import type { BattleScene } from './base.ts'
import { creatureSubject, cut, shoot, uprightSubject } from './camera.ts'
import type { Shot } from './camera-target.ts'
import { placeOpponent } from './figures.ts'
import { creatureSpot, TRAINER_SPOTS } from './spots.ts'

/** The way from the opponent's creature to the player's, as the camera's yaw right behind the latter. */
const BEHIND_OWN = (() => {
  const own = creatureSpot(false, 0, 0)
  const foe = creatureSpot(false, 1, 0)
  return Math.atan2(own.x - foe.x, own.z - foe.z)
})()

/** Radians from there to the side, and down, by what happens and the window's shape. */
interface Angle {
  aside: number
  pitch: number
}
/** In an upright window the opponent stands above one's own creature, else beside it: there one fights in profile. */
const UPRIGHT: Angle = { aside: 0.24, pitch: 0.38 }
const CHOOSING: Angle = { aside: 0.62, pitch: 0.2 }
const FIGHTING: Angle = { aside: 1, pitch: 0.16 }
/** Companions would stand before everything. */
const OVER_PAIRS = 0.12

/** From below one sees bellies and sky. */
const LEAST_SLOPE = -0.12

const PERSON = { w: 0.6, h: 1.85 }

function angleOf(scene: BattleScene, wide: Angle): { yaw: number; pitch: number } {
  const { camera, b } = scene
  const { aside, pitch } = camera.aspect < 1 ? UPRIGHT : wide
  return { yaw: BEHIND_OWN + aside, pitch: pitch + slope(scene) + (b.format === 2 ? OVER_PAIRS : 0) }
}

/** How much the opponent stands lower, or higher, as the camera's pitch. */
function slope(scene: BattleScene): number {
  const [own, foe] = [scene.slotPos(0, 0), scene.slotPos(1, 0)]
  const drop = scene.up(own, 0).y - scene.up(foe, 0).y
  return Math.max(LEAST_SLOPE, Math.atan2(drop, own.distanceTo(foe)))
}

/** Everybody, while the player chooses. */
export function defaultCam(scene: BattleScene): void {
  placeOpponent(scene)
  const who = [...scene.models.values()].map(model => creatureSubject(model))
  if (who.length > 0) shoot(scene, { who, speed: 2.5, ...angleOf(scene, CHOOSING) })
}

/** Both of them, the player's on the left or below. `speed` as the camera's. */
export function watchFight(scene: BattleScene, one: StageModel, other: StageModel, speed = 3.5): void {
  // whoever strengthens itself leaps for joy
  const who = one === other ? [creatureSubject(one, true)] : [one, other].map(model => creatureSubject(model))
  shoot(scene, { who, speed, ...angleOf(scene, FIGHTING) })
}

/** One creature alone, which may leap. */
export function lookCloser(scene: BattleScene, model: StageModel): void {
  const { camLocal, camTarget } = scene
  // straight ahead from where the camera stands: a swing would take longer than a creature gathers its strength
  const way = camLocal.clone().sub(camTarget.look)
  shoot(scene, {
    who: [creatureSubject(model, true)],
    yaw: Math.atan2(way.x, way.z),
    pitch: 0.12,
    speed: 5,
    nearest: 0.6 * way.length(),
  })
}

/** The larger the creature, the farther away. */
export function focusOn(scene: BattleScene, model: StageModel, distance = 1): void {
  const yaw = model.side === 0 ? 2.44 : -0.72
  shoot(scene, { who: [creatureSubject(model)], yaw, pitch: 0.3, speed: 4, nearest: 5 * distance })
}

/** Close to the ground, where it shakes or doesn't. */
export function lookAtCapsule(scene: BattleScene, at: THREE.Vector3): void {
  const { x, z } = scene.camLocal
  const who = [uprightSubject(scene.up(at, 0), 1, 0.5, 0.7)]
  shoot(scene, { who, yaw: Math.atan2(x - at.x, z - at.z), pitch: 0.25, speed: 4, nearest: 2.8 })
}

/** Whoever sends creatures to that side. A player who rides is no figure of the stage, but sits there. */
function peopleOf(scene: BattleScene, side: SideIndex): Shot['who'] {
  const [x, z] = TRAINER_SPOTS[side]
  const places = scene.trainers.filter(one => one.side === side).map(({ figure }) => figure.root.position)
  if (places.length === 0) places.push(new THREE.Vector3(x, 0, z))
  return places.map(place => uprightSubject(scene.up(place, 0), side, PERSON.w, PERSON.h))
}

/** At once, since they stand far from those who fight. */
function lookAtPeople(scene: BattleScene, side: SideIndex, yaw: number): void {
  shoot(scene, { who: peopleOf(scene, side), yaw, pitch: 0.14, speed: 3, nearest: 3.2 })
  cut(scene)
}

/** The player's face, from beside the own creature. */
export const lookAtPlayer = (scene: BattleScene): void => lookAtPeople(scene, 0, 1.54)

/** The opponent's face, or both of them. */
export const lookAtTrainer = (scene: BattleScene): void => lookAtPeople(scene, 1, -0.82)

/** The opponent's creatures, from the side `yaw`. */
export function lookAtFoes(
  scene: BattleScene,
  foes: readonly StageModel[],
  yaw: number,
  speed: number,
): void {
  const who = foes.map(model => creatureSubject(model))
  shoot(scene, { who, yaw, pitch: 0.2, speed, nearest: 4.5 })
}

/** Where a creature of that size stands alone; at once, since nobody else is left to see. */
export function lookAtMiddle(scene: BattleScene, size: number): void {
  const who = [uprightSubject(scene.up(new THREE.Vector3(), 0), 0, 1.3 * size, 2.6 * size)]
  shoot(scene, { who, yaw: 0, pitch: 0.12, speed: 3, nearest: 6.5 * size })
  cut(scene)
}

/** The player, who calls a creature into the field, and whom it meets there. */
export function watchThrow(scene: BattleScene): void {
  const who = [...peopleOf(scene, 0), ...[...scene.models.values()].map(model => creatureSubject(model))]
  shoot(scene, { who, speed: 3, nearest: 6.5, ...angleOf(scene, CHOOSING) })
  cut(scene)
}
