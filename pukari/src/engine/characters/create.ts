/** Every look as a figure, wherever it came from: what can't be built as asked becomes a procedural person. */
import { type Figure, type FigureOptions, figureFactories } from './figure.ts'
import type { Look } from './look.ts'
import { classicStandIn, safeLook } from './look-safe.ts'
import { createPerson } from './person.ts'

export function createCharacter(look: Look = {}, options: FigureOptions = {}): Figure {
  const sound = safeLook(look)
  const outline = options.outline ?? false
  if (sound.nimbrel) {
    const fallback = () => createPerson(classicStandIn(sound), outline)
    return figureFactories.get('nimbrel')?.(sound, { fallback, ...options }) ?? fallback()
  }
  if (sound.fenro) return figureFactories.get('fenro')!(sound, options)
  return createPerson(sound, outline)
}
