/** A creature becomes another before the player's eyes. */
import type { SpeciesId } from '../../data/species.ts'
import type { Monster } from '../../logic/monster.ts'
import type { BattleScene } from '../battle-scene.ts'
import { notBuilt } from './not-built.ts'

export async function evolutionSequence(_scene: BattleScene, _m: Monster, _to: SpeciesId): Promise<void> {
  notBuilt('evolutionSequence')
}
