/** The adventurers: trainers and travellers whose figures come from model files. */
import type { Urgency } from '../core/downloads.ts'
import { figureFactories } from './characters/figure.ts'
import { type Look, NIMBREL_MODELS } from './characters/look.ts'
import { safeLook } from './characters/look-safe.ts'
import { NimbrelCharacter } from './nimbrel/character.ts'
import { loadAdventurer } from './nimbrel/files.ts'

export { invisibleAdventurer } from './nimbrel/body.ts'
export { NimbrelCharacter } from './nimbrel/character.ts'
export { loadItem } from './nimbrel/items.ts'

figureFactories.set('nimbrel', (look, options) => {
  if (!('nimbrel' in look && look.nimbrel)) throw new Error('This look is no adventurer')
  return new NimbrelCharacter(look.nimbrel, { ...options, look, height: look.height ?? 1.74 })
})

/** Asks for the files of that look, if it needs any. */
export function sendForPerson(look: Look, urgency: Urgency): void {
  const { nimbrel } = safeLook(look)
  if (nimbrel) loadAdventurer(nimbrel, urgency).catch(() => {})
}

/** Asks for all of them, for whom one will need soon. */
export function sendForAdventurers(): void {
  for (const model of NIMBREL_MODELS) loadAdventurer(model).catch(() => {})
}
