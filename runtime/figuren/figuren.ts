/**
 * People for games with the 3D library: two bodies and one set of movements, dressed by a few colours.
 *
 *     const people = LudoFiguren.create()
 *     const mara = await people.make({ body: 'w', hair: { style: 'bob', color: '#5a3a22' } })
 *     scene.add(mara.root)
 *     mara.play('dance')
 *     mara.update(seconds) // in every frame
 */
import { createKit, type FigureKit, type KitOptions } from './people/kit.ts'

declare global {
  var LudoFiguren: { create(options?: KitOptions): FigureKit } | undefined
}

globalThis.LudoFiguren ??= { create: createKit }
