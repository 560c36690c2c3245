/** Wild creatures that hide in grass, water and caves. Steps bring them out, not time. */

import { isOn } from '../../logic/cheats.ts'
import type { Habitat } from '../../logic/encounters.ts'
import { grassAt } from '../../logic/layout.ts'
import type { World } from './base.ts'

export interface EncounterZone {
  habitat: Habitat
  /** Chance at each check. */
  rate: number
}

/** Metres from one check to the next. */
const STRIDE = 1.4
const MEADOW_RATE = 0.11
const OPEN_WATER: EncounterZone = { habitat: 'water', rate: 0.07 }
/** Checks from one encounter to the first that can bring the next. */
const REST = 4

/** Null where nothing hides. */
export function inGrass({ current, player, mount }: World): EncounterZone | null {
  if (!current || !player) return null
  if (current.type === 'interior') return current.interior.encounters ?? null
  if (mount?.mode === 'surf') return OPEN_WATER
  const { x, z } = player.root.position
  const meadow = grassAt(current.layout, x, z)
  return meadow ? { habitat: meadow.habitat, rate: MEADOW_RATE } : null
}

export function checkEncounters(world: World): void {
  const { game, save } = world
  if (world.metresSinceCheck < STRIDE) return
  world.metresSinceCheck = 0
  if (isOn(save, 'noenc')) return
  world.encounterCooldown--
  const zone = inGrass(world)
  if (!zone || world.encounterCooldown > 0 || !save.flags.firstQuest) return
  if (Math.random() >= zone.rate) return
  world.encounterCooldown = REST
  game.script(() => game.randomEncounter(zone.habitat))
}
