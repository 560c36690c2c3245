/** Figures whom nobody sees: with them in the world, its shaders are ready before anybody needs them, and stay. */
import { invisibleCreatures } from '../../engine/creatures.ts'
import { dissolveAsCompanion, Leaving } from '../../engine/materials/dissolve.ts'
import { invisibleAdventurer } from '../../engine/nimbrel.ts'

export function unseenFigures(): THREE.Object3D[] {
  const bystander = invisibleAdventurer()
  new Leaving().add(bystander)
  const companions = invisibleCreatures()
  for (const companion of companions) dissolveAsCompanion(companion)
  return [invisibleAdventurer(), bystander, ...companions]
}
