/** The creatures and people on the stage. */
import type { Figure, Look } from '../../engine/characters.ts'
import type { Creature } from '../../engine/creatures.ts'
import type { SideIndex } from '../../logic/battle.ts'
import type { Monster } from '../../logic/monster.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

export interface StageModel {
  c: Creature
  side: SideIndex
  slot: number
  /** Of the whole figure, when it is fully grown. */
  scale: number
  uid: string
  /** Where it was placed, in stage coordinates. */
  base: THREE.Vector3
}

export interface StageTrainer {
  figure: Figure
  side: SideIndex
  name: string
}

/** Without `appear` it stands there at once. */
export function spawnModel(
  _scene: BattleScene,
  _m: Monster,
  _side: SideIndex,
  _slot: number,
  _appear = true,
): StageModel {
  return notBuilt('spawnModel')
}

/** Takes `duration` ms. */
export async function tweenScale(
  _scene: BattleScene,
  _model: StageModel,
  _from: number,
  _to: number,
  _duration: number,
  _flash = false,
): Promise<void> {
  notBuilt('tweenScale')
}

export function spawnTrainer(_scene: BattleScene, _look: Look, _side: SideIndex, _name: string): Figure {
  return notBuilt('spawnTrainer')
}

export function removeModel(_scene: BattleScene, _uid: string): void {
  notBuilt('removeModel')
}

/** One after the other, from `delay` seconds on. */
export function cry(
  _scene: BattleScene,
  _creatures: readonly (Monster | null | undefined)[],
  _delay = 0,
  _faint = false,
): void {
  notBuilt('cry')
}
