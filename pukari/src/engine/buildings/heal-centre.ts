import type { Palette } from '../../world/types.ts'
import { mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { emblemTexture, signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { finish } from './finish.ts'
import { windowAt } from './openings.ts'
import { medallion, sign } from './signs.ts'

const CREAM = 0xfff4ea
const RED = 0xe0566e
const WHITE = 0xffffff
const GLASS = 0xb8e4f4

/** Depth of the bowed front before the straight wall, at its middle. */
const BOW = 2.1

/** A piece of the front's curve. */
function bow(r: number, height: number, depth = BOW): THREE.BufferGeometry {
  const half = new THREE.CylinderGeometry(r, r, height, 24, 1, false, -Math.PI / 2, Math.PI)
  return half.scale(1, 1, depth / r)
}

/** Where creatures are nursed: a friendly round front under a red roof. */
export function healCenter(pal: Palette): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  const group = new THREE.Group()

  b.box(12.6, 1.4, 10.6, 0xc9c2b8, 0, -0.3, 0)
  b.box(12, 4.6, 10, CREAM, 0, 2.7, 0, 0, { shade: 0.1 })
  b.add(bow(6, 4.6), CREAM, matrix(0, 2.7, 5), { shade: 0.1 })
  b.add(bow(6.15, 0.4, BOW + 0.15), 0xc9c2b8, matrix(0, 0.2, 5))
  b.add(bow(6.05, 0.3, BOW + 0.05), mix(RED, WHITE, 0.3), matrix(0, 3.25, 5))

  b.box(12.4, 0.5, 10.4, RED, 0, 5.2, 0)
  b.add(bow(6.2, 0.5, BOW + 0.26), RED, matrix(0, 5.2, 5))
  b.add(bow(6.3, 0.14, BOW + 0.36), times(RED, 0.8), matrix(0, 4.98, 5))
  const dome = new THREE.SphereGeometry(3.4, 18, 8, 0, 2 * Math.PI, 0, Math.PI / 2)
  b.add(dome, RED, matrix(0, 5.4, -0.5, 0, 0, 0, 1.4, 0.55, 1.1))

  glass.box(3.6, 2.8, 0.1, GLASS, 0, 1.8, 7.08)
  b.box(3.9, 0.18, 0.2, WHITE, 0, 3.25, 7.12)
  b.box(0.12, 2.8, 0.15, WHITE, 0, 1.8, 7.1)
  for (const side of [-1, 1]) {
    b.box(0.16, 2.9, 0.24, WHITE, side * 1.87, 1.8, 7.08)
    const onCurve = matrix(side * 3.6, 2.4, 5 + BOW * 0.8, 0, side * 0.26)
    const pane = new THREE.BoxGeometry(1.6, 1.4, 0.1).translate(0, 0, 0.06)
    glass.add(pane, GLASS, onCurve)
    b.add(new THREE.BoxGeometry(1.8, 1.6, 0.1), WHITE, onCurve)
    b.add(new THREE.BoxGeometry(1.8, 0.15, 0.25).translate(0, -0.75, 0.08), WHITE, onCurve)
    windowAt(
      b,
      glass,
      side * 6,
      2.6,
      0,
      1.4,
      1.2,
      { ...pal, trim: WHITE },
      {
        yaw: (side * Math.PI) / 2,
        shutters: false,
        box: false,
      },
    )
    b.cyl(0.4, 0.28, 0.55, 0xc9785a, side * 2.6, 0.38, 8.4, 10)
    b.cyl(0.15, 0.15, 1, 0x8a8a8a, side * 2.6, 0.5, 8.4)
    b.sphere(0.45, 0x4f9a5a, side * 2.6, 1.2, 8.4, 1, 1, 1, 8, { shade: 0.25 })
  }
  b.box(5, 0.2, 2.2, 0xd8d0c4, 0, 0.1, 8)
  b.box(2.4, 0.04, 1.2, RED, 0, 0.22, 8)

  const heart = emblemTexture('❤\uFE0E', '#ffffff', '#e0566e')
  group.add(medallion(b, WHITE, heart, 1.1, 0, 6.3, 5.5))
  const name = signTexture('Heilzentrum', { bg: '#d84f68' })
  group.add(sign(b, WHITE, name, 4.6, 1.15, 0, 4.05, 7.28))
  return finish(group, b, glass)
}
