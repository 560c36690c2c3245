import type { Palette } from '../../world/types.ts'
import { Builder, matrix } from '../geometry.ts'
import { signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { finish } from './finish.ts'
import { doorAt } from './openings.ts'
import { sign } from './signs.ts'

const WHITE = 0xf3f4f2
const STEEL = 0x5d7f99

/** A professor's laboratory: white walls, and a roof full of instruments. */
export function lab(pal: Palette): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  const group = new THREE.Group()

  b.box(12.4, 1.4, 9.4, 0xb4b0a8, 0, -0.3, 0)
  b.box(12, 4.2, 9, WHITE, 0, 2.5, 0, 0, { shade: 0.08 })
  b.box(12.3, 0.4, 9.3, STEEL, 0, 4.8, 0)
  b.box(12.1, 0.3, 0.2, STEEL, 0, 3.6, 4.5)

  for (const x of [-3, 0, 3]) {
    b.add(new THREE.BoxGeometry(2.5, 0.06, 1.7), 0xdfe6ea, matrix(x, 5.31, -1, -0.35))
    b.add(new THREE.BoxGeometry(2.4, 0.08, 1.6), 0x2b3f63, matrix(x, 5.35, -1, -0.35))
    b.box(0.1, 0.7, 0.1, 0x8a9aa8, x, 5.3, -0.4)
  }
  b.cyl(0.06, 0.06, 2.6, 0x8a9aa8, 4.6, 6.1, -2.8)
  b.add(new THREE.SphereGeometry(0.35, 10, 6), 0xdfe6ea, matrix(4.6, 7.4, -2.8, 0, 0, 0, 1, 0.4, 1))

  for (const x of [-3.6, 0, 3.6]) {
    b.box(2.6, 1.6, 0.1, WHITE, x, 2.6, 4.5)
    glass.box(2.4, 1.4, 0.08, 0xa6dcf0, x, 2.6, 4.55)
    b.box(2.6, 0.12, 0.25, STEEL, x, 1.85, 4.6)
  }
  doorAt(b, 0, 4.5, { ...pal, trim: STEEL }, { color: 0x6f8fa6, awning: false })
  const name = signTexture('Labor', { icon: '✦', bg: '#4f6f8a' })
  group.add(sign(b, WHITE, name, 3.8, 0.95, 0, 3.9, 4.7))
  return finish(group, b, glass)
}
