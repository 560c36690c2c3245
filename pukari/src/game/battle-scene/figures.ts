/** The creatures and people on the stage. */
import { SPECIES } from '../../data/species.ts'
import { createCharacter, type Figure, type Look } from '../../engine/characters.ts'
import { type Creature, createCreature, displayScale } from '../../engine/creatures.ts'
import { freeFigure } from '../../engine/dispose.ts'
import { modelReady } from '../../engine/models.ts'
import { nextFrame } from '../../engine/pace.ts'
import { THREE } from '../../engine/three.ts'
import type { SideIndex } from '../../logic/battle.ts'
import type { Monster } from '../../logic/monster.ts'
import type { StageModel } from './actors.ts'
import type { BattleScene } from './base.ts'
import { burst } from './particles.ts'
import { FACING, opponentSpot, TRAINER_SPOTS } from './spots.ts'

/** Nobody misses the tips of wings and tails; many rise as they breathe. */
const MOST = new THREE.Vector3(0.85, 1.1, 0.85)
/** What a creature takes up whose model is still on its way, before its scale. */
const UNSEEN = new THREE.Box3(new THREE.Vector3(-0.7, 0, -0.7), new THREE.Vector3(0.7, 1.5, 0.7))
/** Giants beside a common creature. */
const GIANT = 2.1
/** Milliseconds in which a creature grows to its size. */
const GROWING = 350
/** A scale of 0 can't be drawn. */
const LEAST = 0.001
/** Seconds between two cries. */
const CRY = 0.55

/** Builds everybody's shape ahead, one in each frame, so that nobody's entrance holds the battle up. */
export async function shapeAhead(team: readonly Monster[]): Promise<void> {
  for (const { id, shiny = false } of team) {
    freeFigure(createCreature(id, { shiny }))
    await nextFrame()
  }
}

/** Metres above the ground at which a creature strikes and is struck. */
export const chest = ({ c, scale }: StageModel): number => Math.max(0.5, 0.6 * (c.bodyTop ?? 1.2) * scale)

/** Without `appear` it stands there at once. */
export function spawnModel(
  scene: BattleScene,
  m: Monster,
  side: SideIndex,
  slot: number,
  appear = true,
): StageModel {
  removeModel(scene, m.uid)
  const c = createCreature(m.id, { outline: scene.game.quality.outlines, shiny: m.shiny === true })
  const scale = displayScale(m.id, 'battle') * (m.boss ? GIANT : 1)
  const box = roomOf(c, scale)
  c.root.scale.setScalar(scale)
  const base = scene.up(scene.slotPos(side, slot), 0)
  c.root.position.copy(base)
  c.root.rotation.y = FACING[side]
  scene.root.add(c.root)
  const model: StageModel = { c, side, slot, scale, box, uid: m.uid, base }
  scene.models.set(m.uid, model)
  if (appear) comeOut(scene, model)
  if (!modelReady(m.id)) void c.ready?.then(() => welcome(scene, model, m))
  return model
}

/** Also for somebody who was there before, but hidden. */
export function comeOut(scene: BattleScene, model: StageModel): void {
  model.c.root.visible = true
  void scene.tweenScale(model, 0.01, model.scale, GROWING, true)
}

/** What a figure takes up that nobody has placed yet. */
function roomOf({ root }: Creature, scale: number): THREE.Box3 {
  const box = new THREE.Box3().setFromObject(root)
  if (box.isEmpty()) box.copy(UNSEEN)
  for (const corner of [box.min, box.max]) corner.multiplyScalar(scale).multiply(MOST)
  return box
}

/** Its model has come late: the camera learns how large it is. */
function welcome(scene: BattleScene, model: StageModel, { id, uid }: Monster): void {
  if (scene.models.get(uid) !== model) return
  // it stands somewhere and moves, so another one is measured
  const twin = createCreature(id)
  model.box.copy(roomOf(twin, model.scale))
  freeFigure(twin)
  // whoever chooses sees everybody, and may take their time
  if (scene.cancelChoice) scene.defaultCam()
}

/** Takes `duration` ms. */
export async function tweenScale(
  scene: BattleScene,
  { c, base }: StageModel,
  from: number,
  to: number,
  duration: number,
  flash = false,
): Promise<void> {
  const show = (scale: number) => c.root.scale.setScalar(Math.max(LEAST, scale))
  if (flash) burst(scene, scene.up(base, 1), 0xffffff, 18, 1.6)
  await scene.clock.tween(duration, u => show(from + (to - from) * (1 - (1 - u) ** 3)))
  // a battle that has ended calls no step any more
  show(to)
}

export function spawnTrainer(scene: BattleScene, look: Look, side: SideIndex, name: string): Figure {
  const figure = createCharacter(look, { outline: scene.game.quality.outlines })
  const [x, z] = TRAINER_SPOTS[side]
  figure.root.position.set(x, scene.floorAt(x, z), z)
  figure.root.rotation.y = FACING[side]
  scene.root.add(figure.root)
  scene.trainers.push({ figure, side, name })
  const dress = () => scene.people[side].add(figure.root)
  dress()
  // the model may still be on its way, or somebody stand in for it
  figure.root.addEventListener('childadded', dress)
  return figure
}

/** Where one sees them beside their creature, also when the window has been turned. */
export function placeOpponent(scene: BattleScene): void {
  const { foeCh, b, camera } = scene
  if (!foeCh) return
  const [x, z] = opponentSpot(b.format === 2, camera.aspect < 1)
  foeCh.root.position.set(x, scene.floorAt(x, z), z)
}

export function removeModel({ models }: BattleScene, uid: string): void {
  const model = models.get(uid)
  if (!model) return
  models.delete(uid)
  freeFigure(model.c)
}

/** One after the other, from `delay` seconds on. */
export function cry(
  { audio }: BattleScene,
  creatures: readonly (Monster | null | undefined)[],
  delay = 0,
  faint = false,
): void {
  for (const [i, m] of creatures.entries()) {
    if (m) audio.sfx('cry', { id: m.id, sp: SPECIES[m.id], when: delay + i * CRY, faint })
  }
}
