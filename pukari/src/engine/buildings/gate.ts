import type { Palette } from '../../world/types.ts'
import { times } from '../colour.ts'
import { Builder } from '../geometry.ts'
import { signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'
import { gableRoof } from './roofs.ts'
import { picture, twoFaced } from './signs.ts'

/** The gateway between two regions, across a road that runs along z. Its sign can be read from both sides. */
export function gate(pal: Palette, label: string, open = true): THREE.Group {
  const b = new Builder()
  const cap = times(pal.stone, 0.85)
  for (const side of [-1, 1]) {
    b.box(1.6, 6, 1.6, pal.stone, side * 4, 3, 0, 0, { jitter: 0.05 })
    b.box(2, 0.5, 2, cap, side * 4, 6.2, 0)
    b.box(6, 3, 1.2, pal.stone, side * 8, 1.5, 0, 0, { jitter: 0.05 })
  }
  b.box(9.6, 0.9, 1.4, pal.trim, 0, 6.6, 0)
  gableRoof(b, 7, 0, { span: 1.8, length: 10.4, height: 1.2, overhang: 0.2, colour: pal.roof })
  if (!open) {
    for (let k = -3; k <= 3; k++) b.box(0.18, 5.4, 0.18, 0x5a4636, k * 0.9, 2.7, 0)
  }
  b.box(6.6, 1.3, 0.12, pal.trim, 0, 5.5, 0.68)
  const sign = picture(signTexture(label, { w: 744 }), twoFaced(6.4, 1.1, 0.14))
  sign.position.set(0, 5.5, 0.68)
  return new THREE.Group().add(solid(b), sign)
}
