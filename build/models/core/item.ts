/** Things to hold or hang up: without bones, in metres, the grip at the origin, the shaft along y. */
import type { items } from '../roster.ts'
import { joined } from './assemble.ts'
import type { Figure } from './figure.ts'
import { type Detail, fleshOut } from './flesh.ts'
import { palettePicture, placeInPalette } from './picture.ts'
import { Sketch } from './sketch.ts'
import { documentOf, toText } from './write.ts'

const usual: Detail = { triangles: 390, cell: 0.01, soft: 1 }

/** Model it on one bone; sharp things come out best as `part`s. */
export const item = (
  name: (typeof items)[number],
  model: (figure: Sketch) => void,
  detail: Partial<Detail> = {},
): Figure => ({
  name,
  path: `nimbrel/${name}.gltf`,
  async make() {
    const sketch = new Sketch()
    model(sketch)
    const meshes = joined(fleshOut(sketch, { ...usual, ...detail }).meshes, ({ paint }) => ({
      name,
      material: 'palette',
      coordinate: normal => placeInPalette(paint, normal),
    })).map(({ influences: _, ...mesh }) => mesh)
    return toText(
      documentOf({
        materials: [{ name: 'palette', colour: 0xffffff, picture: palettePicture() }],
        meshes,
        joints: [],
        clips: [],
        shift: [0, 0, 0],
      }),
    )
  },
})
