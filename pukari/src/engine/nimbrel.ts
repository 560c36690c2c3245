/** The adventurers: trainers and travellers whose figures come from model files. */
import { figureFactories } from './characters/figure.ts'
import { NIMBREL_MODELS } from './characters/look.ts'
import { NimbrelCharacter } from './nimbrel/character.ts'
import { loadClips } from './nimbrel/clips.ts'
import { loadFile } from './rigged/file.ts'

export { invisibleAdventurer } from './nimbrel/body.ts'
export { NimbrelCharacter } from './nimbrel/character.ts'
export { loadItem } from './nimbrel/items.ts'

figureFactories.set('nimbrel', (look, options) => {
  if (!('nimbrel' in look && look.nimbrel)) throw new Error('This look is no adventurer')
  return new NimbrelCharacter(look.nimbrel, { ...options, look, height: look.height ?? 1.74 })
})

/** Asks for the files of all adventurers, for whom one will need soon. Those that fail are asked for again. */
export function sendForAdventurers(): void {
  const files = NIMBREL_MODELS.map(name => loadFile(`nimbrel/characters/${name}.glb`))
  Promise.all([...files, loadClips()]).catch(() => {})
}
