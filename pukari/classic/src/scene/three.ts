/** The page's 3D library. */
import type * as Library from '../../../src/engine/library.d.ts'

const library = (globalThis as { THREE?: typeof Library }).THREE
if (!library) throw new Error('Die 3D-Bibliothek dieser Seite konnte nicht geladen werden.')

export const THREE = library
