import { type Figure, type FigureOptions, figureFactories } from './figure.ts'
import { type ClassicLook, type Look, NIMBREL_MODELS } from './look.ts'
import { classicStandIn } from './look-safe.ts'
import { createPerson } from './person.ts'

/** Every look as a figure. Nobody goes without: whatever can't be built as asked becomes a procedural person. */
export function createCharacter(look: Look = {}, options: FigureOptions = {}): Figure {
  const outline = options.outline ?? false
  if (look.nimbrel) {
    const standIn = () => createPerson(classicStandIn(look), outline)
    const adventurer = NIMBREL_MODELS.includes(look.nimbrel) && figureFactories.get('nimbrel')
    return adventurer ? adventurer(look, { fallback: standIn, ...options }) : standIn()
  }
  if (look.fenro === true) {
    const fox = figureFactories.get('fenro')
    if (fox) return fox(look, options)
  }
  return createPerson(look as ClassicLook, outline)
}
