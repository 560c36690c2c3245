/** The adventurers: trainers and travellers whose figures come from model files. */
import { figureFactories } from './characters/figure.ts'
import { NimbrelCharacter } from './nimbrel/character.ts'

export { NimbrelCharacter } from './nimbrel/character.ts'
export { loadItem } from './nimbrel/items.ts'

figureFactories.set('nimbrel', (look, options) => {
  if (!('nimbrel' in look && look.nimbrel)) throw new Error('This look is no adventurer')
  return new NimbrelCharacter(look.nimbrel, { ...options, look, height: look.height ?? 1.74 })
})
