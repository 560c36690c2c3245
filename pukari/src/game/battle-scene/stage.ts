/** The stage of its own that a battle gets, and where everybody stands on a stage. */
import { disposeTree } from '../../engine/dispose.ts'
import { paced } from '../../engine/pace.ts'
import { THREE } from '../../engine/three.ts'
import type { SideIndex } from '../../logic/battle.ts'
import type { BattleScene } from './base.ts'
import { creatureSpot } from './spots.ts'
import { BELOW_LAMPS, buildHall } from './stage/hall.ts'
import { buildMeadow } from './stage/meadow.ts'
import { setOf } from './stage/set.ts'

/** Indoors it looks like a hall. */
export async function buildStage(scene: BattleScene, region: number, indoor: boolean): Promise<void> {
  const root = emptyStage(scene)
  scene.scene.add(root)
  scene.ceiling = indoor ? BELOW_LAMPS : Number.POSITIVE_INFINITY
  const set = setOf(scene, region, indoor)
  await (indoor ? buildHall : buildMeadow)(set, paced())
}

/** Frees the last one. */
export function emptyStage(scene: BattleScene): THREE.Group {
  scene.root.removeFromParent()
  disposeTree(scene.root)
  scene.root = new THREE.Group()
  scene.inWorld = false
  scene.mounted = false
  return scene.root
}

export function slotPos({ b }: BattleScene, side: SideIndex, slot: number): THREE.Vector3 {
  return creatureSpot(b.format === 2, side, slot)
}
