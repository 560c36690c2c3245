/** A capsule is thrown at a wild creature, shakes, and holds or not. */
import { own as lookUp } from '../../core/lookup.ts'
import { ITEMS } from '../../data/items.ts'
import { ballModel } from '../../engine/buildings.ts'
import { disposeTree } from '../../engine/dispose.ts'
import type { Grain } from '../../engine/particles.ts'
import { THREE } from '../../engine/three.ts'
import type { BattleEvent } from '../../logic/battle.ts'
import type { StageModel } from './actors.ts'
import { SHOCK } from './attacks/attack.ts'
import type { BattleScene } from './base.ts'
import { cut } from './camera.ts'
import { burst } from './particles.ts'
import { lookAtCapsule, watchFight } from './shots.ts'
import { leave } from './story.ts'
import { Trail } from './trail.ts'

export type BallEvent = Extract<BattleEvent, { t: 'ball' }>

const SIZE = 0.22
const CAPSULE = 'capsule'
const HAND = new THREE.Vector3(-5, 0, 5)

const GLINT: Grain = {
  shape: 'star',
  colour: [0xffffff, 0xffd860],
  size: [0.3, 0.08],
  life: 0.5,
  out: 0.5,
  spin: 4,
}
/** The creature becomes light and is drawn into the capsule. */
const DRAWN: Grain = {
  shape: 'soft',
  colour: [0xffffff, 0xff9aa8],
  size: [0.3, 0.1],
  life: 0.34,
  around: 1.5,
  inward: true,
}

export async function throwBall(scene: BattleScene, event: BallEvent): Promise<void> {
  const { clock, audio, fx } = scene
  const target = scene.models.get(event.uid)
  const goal = target?.base ?? scene.slotPos(1, 0)
  const told = scene.log(event.text, 500)
  const own = [...scene.models.values()].find(({ side }) => side === 0)
  if (own && target) watchFight(scene, own, target)
  scene.playerCh?.play('throw', 0.8)
  await clock.wait(380)
  audio.sfx('throw')

  const item = lookUp(ITEMS, event.item)
  const capsule = ballModel(item?.category === 'ball' ? item.color : undefined, SIZE)
  capsule.name = CAPSULE
  scene.root.add(capsule)
  const at = scene.up(goal, 1.2)
  await fly(scene, capsule, scene.up(HAND, 1.8), at)

  audio.sfx('ballOpen')
  burst(scene, at, 0xffffff, 30, 1, 'star', 0.6)
  fx.emit(DRAWN, at, 50, { over: 0.15 })
  if (target) await scene.tweenScale(target, target.scale, 0.01, 260)
  await drop(scene, capsule)
  lookAtCapsule(scene, capsule.position)
  for (let i = 0; i < event.shakes; i++) await shake(scene, capsule)
  await clock.wait(400)

  if (event.caught) await close(scene, capsule, event.uid)
  else breakFree(scene, target)
  await told
}

async function fly(
  scene: BattleScene,
  capsule: THREE.Object3D,
  from: THREE.Vector3,
  to: THREE.Vector3,
): Promise<void> {
  const { clock, fx, camLocal } = scene
  const trail = new Trail(0xffb020)
  scene.root.add(trail.mesh)
  const halo: Grain = {
    shape: 'soft',
    colour: [0xfff2b0, 0xfff2b0],
    size: [0.9, 0.9],
    life: 0.08,
    even: true,
  }
  await clock.tween(600, u => {
    capsule.position.lerpVectors(from, to, u)
    capsule.position.y += Math.sin(u * Math.PI) * 2.2
    capsule.rotation.x = u * 15
    trail.push(capsule.position, camLocal)
    fx.emit(halo, capsule.position)
    if (Math.random() < 0.45) fx.emit(GLINT, capsule.position, 2)
  })
  void trail.fade(clock)
}

async function drop(scene: BattleScene, { position, rotation }: THREE.Object3D): Promise<void> {
  const high = position.y
  const ground = scene.floorAt(position.x, position.z) + SIZE
  // it shows the camera both of its colours
  const { camLocal } = scene
  rotation.set(0, Math.atan2(camLocal.x - position.x, camLocal.z - position.z) + 0.3, 0)
  await scene.clock.tween(350, u => {
    position.y = high + (ground - high) * u * u
  })
  scene.fx.emit({ ...SHOCK, size: [0.3, 1.6], life: 0.3 }, position)
  await scene.clock.tween(160, u => {
    position.y = ground + 0.22 * Math.sin(u * Math.PI)
  })
}

async function shake({ clock, audio, fx }: BattleScene, { position, rotation }: THREE.Object3D) {
  await clock.wait(450)
  audio.sfx('shake')
  fx.emit({ ...SHOCK, size: [0.4, 1.5], life: 0.35, colour: [0xffffff, 0x8ff0ff] }, position)
  await clock.tween(380, u => {
    rotation.z = Math.sin(u * 2 * Math.PI) * 0.5
  })
}

/** It lies there while the player cheers. */
async function close(scene: BattleScene, { position }: THREE.Object3D, uid: string): Promise<void> {
  burst(scene, position, 0xffe080, 40, 0.8, 'star', 1.2, 2)
  scene.fx.emit({ ...SHOCK, colour: [0xffffff, 0xffd860], size: [0.4, 3.4], life: 0.6 }, position, 2, {
    over: 0.2,
  })
  scene.removeModel(uid)
  leave(scene.story, uid)
  scene.renderHUD()
  await scene.clock.wait(300)
}

function breakFree(scene: BattleScene, target: StageModel | undefined): void {
  scene.audio.sfx('ballOpen')
  removeCapsule(scene)
  // it is too large for the picture of a capsule
  scene.defaultCam()
  cut(scene)
  if (!target) return
  burst(scene, scene.up(target.base, 0.4), 0xffffff, 24, 1, 'star', 0.6)
  void scene.tweenScale(target, 0.01, target.scale, 200)
  target.c.play('happy', 0.6)
}

export function removeCapsule({ root }: BattleScene): void {
  const capsule = root.getObjectByName(CAPSULE)
  if (!capsule) return
  capsule.removeFromParent()
  disposeTree(capsule)
}
