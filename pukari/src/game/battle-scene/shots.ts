/** Camera places for an attack: close enough to feel it, and always on the same side of the two who fight. */
import { THREE } from '../../engine/three.ts'
import type { BattleScene } from '../battle-scene.ts'
import { chest, type StageModel } from './figures.ts'
import { towards } from './motions.ts'
import { creatureSpot, TRAINER_SPOTS } from './spots.ts'

/** From the player's side, over the shoulder of the own creature. */
const OVER_SHOULDER = 0.62
/** Metres from the middle of the two, besides their own distance. */
const ROOM = 3.6
/** Metres above the ground. */
const HEIGHT = 2.5
/** Farther away and higher with companions, who would stand before everything. */
const PAIRS = { room: 1.4, height: 2.2 }
/** The player's plate covers the lower left: the look goes nearer to the own creature, and lower, in metres. */
const OWN_SHARE = 0.34
const LOWER = 0.75

/** Both of them in the picture, the player's on the left. `speed` as the camera's. */
export function watchFight(scene: BattleScene, one: StageModel, other: StageModel, speed = 3.5): void {
  const [own, foe] = one.side === 0 ? [one, other] : [other, one]
  const size = Math.max(1, own.scale / 1.6, foe.scale / 1.6)
  // on a slope one of them stands higher
  const [near, far] = [scene.up(own.base, 0.9 * size), scene.up(foe.base, 0.9 * size)]
  const upright = scene.camera.aspect < 1
  const look = near.clone().lerp(far, upright ? 0.42 : OWN_SHARE)
  look.y -= LOWER
  const way = scene.slotPos(1, 0).sub(scene.slotPos(0, 0)).setY(0).normalize()
  const aside = new THREE.Vector3(-way.z, 0, way.x).addScaledVector(way, -OVER_SHOULDER).normalize()
  const more = scene.b.format === 2 ? PAIRS : { room: 0, height: 0 }
  const room = ROOM + more.room
  const distance = 0.62 * near.distanceTo(far) + room * size + Math.abs(near.y - far.y)
  const pos = look.clone().addScaledVector(aside, distance)
  pos.y = Math.max(look.y + LOWER + size, scene.up(pos, HEIGHT * size + more.height).y)
  scene.camTarget = { pos, look, speed }
}

/** Straight ahead from where the camera stands: a swing would take longer than a creature gathers its strength. */
export function lookCloser(scene: BattleScene, { base, scale }: StageModel): void {
  // it leaps
  const heart = scene.up(base, scale)
  const { camLocal, camTarget } = scene
  scene.camTarget = {
    pos: camLocal.clone().lerp(heart, 0.36),
    look: camTarget.look.clone().lerp(heart, 0.7),
    speed: 5,
  }
}

/** Close to the ground, where it shakes or doesn't. */
export function lookAtCapsule(scene: BattleScene, at: THREE.Vector3): void {
  const pos = towards(at, scene.camLocal, 2.6)
  scene.camTarget = { pos: scene.up(pos, 1), look: scene.up(at, 0.3), speed: 4 }
}

/** The player's face, from beside the own creature. */
export function lookAtPlayer(scene: BattleScene): void {
  const [x, z] = TRAINER_SPOTS[0]
  const pos = scene.up(new THREE.Vector3(x + 3.2, 0, z + 0.1), 1.5)
  scene.camTarget = { pos, look: scene.up(new THREE.Vector3(x, 0, z), 0.9), speed: 4 }
}

/** The opponent's creatures, from the point `[x, y, z]`, or from behind it where they are giants. */
export function lookAtFoes(
  scene: BattleScene,
  foes: readonly StageModel[],
  [x, y, z]: readonly [number, number, number],
  speed: number,
): void {
  const middle = creatureSpot(false, 1, 0)
  const heart = Math.max(1, ...foes.map(chest))
  const size = Math.max(1, heart / 1.4)
  const pos = new THREE.Vector3(x, 0, z).sub(middle).multiplyScalar(size).add(middle)
  scene.camTarget = { pos: scene.up(pos, y * size), look: scene.up(middle, heart), speed }
}

/** The opponent's face. */
export function lookAtTrainer(scene: BattleScene): void {
  const [x, z] = TRAINER_SPOTS[1]
  const pos = scene.up(new THREE.Vector3(x - 2.7, 0, z + 2.5), 1.6)
  scene.camTarget = { pos, look: scene.up(new THREE.Vector3(x, 0, z), 1), speed: 3 }
}
