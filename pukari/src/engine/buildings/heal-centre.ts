/** Where creatures are nursed: a friendly round front under a red roof. */
import type { Palette } from '../../data/land-colours.ts'
import { mix, times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { emblemTexture, signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { finish } from './finish.ts'
import { pane, windowAt } from './openings.ts'
import { medallion, sign } from './signs.ts'

const CREAM = 0xfff4ea
const RED = 0xe0566e
const WHITE = 0xffffff
const PANE = 0xb8e4f4

/** Where the side walls end and the round front begins, which reaches the edge of the footprint. */
const SHOULDER = 2.9
const BOW = 2.1

/** A slice of the building: straight sides and a round front. `more` is how far it stands out of the walls. */
function slice(b: Builder, more: number, y: number, height: number, colour: number, shade = 0): void {
  const depth = SHOULDER + 5 + more
  b.box(12 + 2 * more, height, depth, colour, 0, y, SHOULDER - depth / 2, 0, { shade })
  const front = new THREE.CylinderGeometry(6 + more, 6 + more, height, 24, 1, false, -Math.PI / 2, Math.PI)
  b.add(front.scale(1, 1, (BOW + more) / (6 + more)), colour, matrix(0, y, SHOULDER), { shade })
}

export function healCenter(pal: Palette): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  const group = new THREE.Group()

  slice(b, 0.3, -0.3, 1.4, 0xc9c2b8)
  slice(b, 0, 2.7, 4.6, CREAM, 0.1)
  slice(b, 0.05, 3.25, 0.3, mix(RED, WHITE, 0.3))
  slice(b, 0.35, 4.98, 0.16, times(RED, 0.8))
  slice(b, 0.2, 5.2, 0.5, RED)
  const dome = new THREE.SphereGeometry(3.4, 18, 8, 0, 2 * Math.PI, 0, Math.PI / 2)
  b.add(dome, RED, matrix(0, 5.4, -1, 0, 0, 0, 1.4, 0.55, 1.1))
  b.cyl(1.1, 1.2, 0.5, CREAM, 0, 7.3, -1, 12)
  glass.cyl(0.8, 0.8, 0.5, PANE, 0, 7.7, -1, 12)
  b.add(new THREE.ConeGeometry(1.1, 0.6, 12), RED, matrix(0, 8.2, -1))

  addEntrance(b, glass)
  for (const side of [-1, 1]) {
    const onFront = matrix(side * 3.6, 2.4, SHOULDER + 0.8 * BOW, 0, side * 0.26)
    b.add(new THREE.BoxGeometry(1.8, 1.6, 0.14), WHITE, onFront)
    glass.add(pane(1.6, 1.4, PANE).translate(0, 0, 0.1), null, onFront)
    b.add(new THREE.BoxGeometry(0.08, 1.4, 0.08).translate(0, 0, 0.09), WHITE, onFront)
    b.add(new THREE.BoxGeometry(1.8, 0.15, 0.25).translate(0, -0.75, 0.1), WHITE, onFront)
    for (const z of [-2.6, 0.6]) {
      windowAt(
        b,
        glass,
        side * 6,
        2.2,
        z,
        1.4,
        1.2,
        { ...pal, trim: WHITE },
        {
          yaw: (side * Math.PI) / 2,
          shutters: false,
          box: false,
        },
      )
    }
  }

  const heart = emblemTexture('❤\uFE0E', '#ffffff', '#e0566e')
  group.add(medallion(b, WHITE, heart, 1.1, 0, 6.7, 3.9))
  const name = signTexture('Heilzentrum', { bg: '#d84f68' })
  group.add(sign(b, WHITE, name, 4.6, 1.15, 0, 4.1, 5.2))
  return finish(group, b, glass)
}

/** Glass doors behind a forecourt with two clipped trees. */
function addEntrance(b: Builder, glass: Builder): void {
  const z = SHOULDER + BOW
  for (const x of [-0.9, 0.9]) glass.add(pane(1.8, 2.8, PANE), null, matrix(x, 1.8, z + 0.05))
  b.box(3.9, 0.18, 0.2, WHITE, 0, 3.25, z + 0.04)
  b.box(0.12, 2.8, 0.15, WHITE, 0, 1.8, z + 0.02)
  for (const side of [-1, 1]) {
    b.box(0.16, 2.9, 0.24, WHITE, side * 1.87, 1.8, z)
    b.box(0.06, 0.7, 0.08, RED, side * 0.22, 1.7, z + 0.08)
    b.cyl(0.4, 0.28, 0.55, 0xc9785a, side * 2.6, 0.38, z + 1.3, 10)
    b.cyl(0.08, 0.08, 1, 0x7a5a3c, side * 2.6, 0.7, z + 1.3, 6)
    b.sphere(0.45, 0x4f9a5a, side * 2.6, 1.3, z + 1.3, 1, 1, 1, 8, { shade: 0.25 })
  }
  b.box(5, 0.12, 2.2, 0xd8d0c4, 0, 0.06, z + 0.9)
  b.box(2.4, 0.03, 1.2, RED, 0, 0.13, z + 1)
}
