/** What travellers hold in the right and in the left hand. */
import type { NimbrelModel } from '../characters/look.ts'

export const CARRIED: Readonly<Record<NimbrelModel, readonly string[]>> = {
  Knight: ['sword_A', 'shield_A'],
  Mage: ['staff_A'],
  Ranger: ['bow_A_withString'],
  Rogue: ['dagger_A', 'dagger_A'],
  Rogue_Hooded: ['dagger_A'],
  Barbarian: ['axe_A', 'shield_C'],
}
