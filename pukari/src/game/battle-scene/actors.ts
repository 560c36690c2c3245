/** Who stands on a battle's stage. */
import type { Figure } from '../../engine/characters.ts'
import type { Creature } from '../../engine/creatures.ts'
import type { SideIndex } from '../../logic/battle.ts'

export interface StageModel {
  c: Creature
  side: SideIndex
  slot: number
  /** Of the whole figure, when it is fully grown. */
  scale: number
  /** What it takes up then, around its feet and before it turns. */
  box: THREE.Box3
  uid: string
  /** Where it was placed, in stage coordinates. */
  base: THREE.Vector3
}

export interface StageTrainer {
  figure: Figure
  side: SideIndex
  name: string
}

/** What a battle asks of a trainer; a player who rides stays seated and answers nothing of it. */
export type Actor = Pick<Figure, 'root' | 'play' | 'hold' | 'setTalking'>
