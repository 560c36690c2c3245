/** How creatures throw themselves into a fight and are thrown back, around the spot where they stand. */
import { THREE } from '../../engine/three.ts'
import type { StageModel } from './actors.ts'
import type { BattleScene } from './base.ts'

const place = new THREE.Vector3()

/** Sets it down at the share `u` of the way from `from` to `to`, `lift` metres above the ground. */
function put(
  scene: BattleScene,
  { c }: StageModel,
  from: THREE.Vector3,
  to: THREE.Vector3,
  u: number,
  lift = 0,
) {
  place.lerpVectors(from, to, u)
  c.root.position.set(place.x, scene.floorAt(place.x, place.z) + lift, place.z)
}

/** Above 0 it is pressed down and wide, below 0 stretched. */
function squash({ c, scale }: StageModel, amount: number): void {
  c.root.scale.set(scale * (1 + amount * 0.5), scale * (1 - amount), scale * (1 + amount * 0.5))
}

/** The point `distance` metres from `from` towards `to`, level. */
export function towards(from: THREE.Vector3, to: THREE.Vector3, distance: number): THREE.Vector3 {
  const way = to.clone().sub(from).setY(0)
  return way.setLength(way.length() > 0.01 ? distance : 0).add(from)
}

/** Crouches back before it strikes. */
export function windUp(scene: BattleScene, model: StageModel, foe: THREE.Vector3, ms: number): Promise<void> {
  const back = towards(model.base, foe, -0.45)
  return scene.clock.tween(ms, u => {
    const bent = Math.sin((u * Math.PI) / 2)
    put(scene, model, model.base, back, bent)
    squash(model, 0.16 * bent)
  })
}

/** Leaps at the foe; the promise settles when it gets there. */
export function lunge(
  scene: BattleScene,
  model: StageModel,
  foe: THREE.Vector3,
  ms: number,
  height = 0.5,
): Promise<void> {
  const from = model.c.root.position.clone()
  const reach = model.base.distanceTo(foe) - 0.9 * model.scale
  const to = towards(model.base, foe, Math.max(0.5, reach))
  return scene.clock.tween(ms, u => {
    put(scene, model, from, to, u * u, height * Math.sin(u * Math.PI))
    squash(model, -0.14 * Math.sin(u * Math.PI))
  })
}

/** Springs back to its place, `height` metres up. */
export function goHome(scene: BattleScene, model: StageModel, ms = 340, height = 0.7): Promise<void> {
  const from = model.c.root.position.clone()
  return scene.clock.tween(ms, u => {
    put(scene, model, from, model.base, 1 - (1 - u) ** 2, height * Math.sin(u * Math.PI))
    squash(model, u > 0.8 ? 0.1 * Math.sin((u - 0.8) * 5 * Math.PI) : 0)
  })
}

/** Is knocked away from `foe` and catches itself; `force` 1 is a good blow. */
export function recoil(
  scene: BattleScene,
  model: StageModel,
  foe: THREE.Vector3,
  force: number,
): Promise<void> {
  const away = towards(model.base, foe, -0.55 * force)
  return scene.clock.tween(420, u => {
    const off = u < 0.18 ? u / 0.18 : (1 - (u - 0.18) / 0.82) ** 2
    put(scene, model, model.base, away, off)
    squash(model, 0.16 * force * Math.sin(Math.min(1, u * 2) * Math.PI))
  })
}

/** Hops out of an attack's way. */
export function dodge(scene: BattleScene, model: StageModel, foe: THREE.Vector3): Promise<void> {
  const way = foe.clone().sub(model.base).setY(0).normalize()
  // towards the camera, which sees attacks from the side
  if (model.side === 1) way.negate()
  const aside = model.base.clone().add(new THREE.Vector3(-way.z * 1.6, 0, way.x * 1.6))
  return scene.clock.tween(620, u => {
    put(
      scene,
      model,
      model.base,
      aside,
      Math.sin(u * Math.PI) ** 0.7,
      0.45 * Math.abs(Math.sin(2 * u * Math.PI)),
    )
  })
}
