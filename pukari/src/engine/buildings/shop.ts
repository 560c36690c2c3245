/** The store under its striped awning, with goods before the door. */
import type { Palette } from '../../data/land-colours.ts'
import { mix } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { finish } from './finish.ts'
import { doorAt, pane, windowAt } from './openings.ts'
import { gableFill, gableRoof } from './roofs.ts'
import { sign } from './signs.ts'

const BLUE = 0x3f7fc4
const WHITE = 0xffffff
const FRUITS = [0xff5a4a, 0xffc04a, 0x7fd06a] as const

/**
 * Solid parts gather in b and panes in glass until finish takes both together with the group. The
 * front wall's face lies at z = 4 and the side walls at x = ±5; these numbers recur in every part
 * below, so resizing the walls means moving the parts too.
 */
export function shop(pal: Palette): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  const group = new THREE.Group()
  const wall = mix(pal.wall, 0xf1ead8, 0.5)

  b.box(10.4, 1.4, 8.4, 0xa49e94, 0, -0.3, 0)
  b.box(10, 3.6, 8, wall, 0, 2.2, 0, 0, { shade: 0.1 })
  // The filling peaks at 4 + 2.1 = 6.1, just under the tiles' ridge at 3.95 + 2.2 = 6.15, so it
  // stays hidden even where the ridge sags.
  gableFill(b, 4, 0, 8, 10, 2.1, wall)
  gableRoof(b, 3.95, 0, {
    span: 8,
    length: 10,
    height: 2.2,
    overhang: 0.45,
    colour: BLUE,
    edge: WHITE,
    sway: 0.16,
  })

  for (let i = 0; i < 8; i++) {
    const slat = new THREE.BoxGeometry(1.25, 0.08, 1.8)
    // Half a disc bulging towards +z. It is flattened first and turned after, which sends +z
    // downwards; the other way round the scaling would thin the cloth instead of shortening the
    // scallop.
    const flap = new THREE.CylinderGeometry(0.62, 0.62, 0.05, 10, 1, false, -Math.PI / 2, Math.PI)
    const tone = i % 2 ? WHITE : BLUE
    const x = (i - 3.5) * 1.25
    // Tilted by 0.32, the slat's front edge drops to about 3 - 0.9 * sin 0.32 = 2.72 at z = 5.7,
    // just where the flap hangs.
    b.add(slat, tone, matrix(x, 3, 4.85, 0.32))
    b.add(flap.scale(1, 1, 0.5).rotateX(Math.PI / 2), tone, matrix(x, 2.72, 5.7))
  }

  for (const side of [-1, 1]) {
    glass.add(pane(2.6, 1.6, 0xbfe6f5), null, matrix(side * 2.8, 1.9, 4.09))
    windowAt(b, glass, side * 5, 2.3, 0, 1.2, 1.1, { ...pal, roof: BLUE }, { yaw: (side * Math.PI) / 2 })
    windowAt(
      b,
      glass,
      side * 5,
      4.8,
      0,
      0.8,
      0.7,
      { ...pal, roof: BLUE },
      {
        yaw: (side * Math.PI) / 2,
        shutters: false,
        box: false,
      },
    )
    b.box(2.8, 1.8, 0.1, pal.trim, side * 2.8, 1.9, 4)
    b.box(0.08, 1.6, 0.08, pal.trim, side * 2.8, 1.9, 4.09)
    b.box(2.8, 0.15, 0.3, WHITE, side * 2.8, 1.05, 4.12)
  }
  doorAt(b, 0, 4, pal, { color: 0x3f6a9a, awning: false, glass })

  b.box(0.8, 0.8, 0.8, 0x9a6a44, -4.2, 0.4, 5.4, 0.3, { jitter: 0.1 })
  b.box(0.6, 0.6, 0.6, 0xa87a50, -4, 1.1, 5.4, 0.7, { jitter: 0.1 })
  b.cyl(0.4, 0.4, 0.9, 0x7a5232, 4.3, 0.45, 5.3, 10)
  for (const y of [0.2, 0.7]) b.cyl(0.42, 0.42, 0.07, 0x4a4f55, 4.3, y, 5.3, 10)
  for (let i = 0; i < 6; i++) {
    b.sphere(0.13, FRUITS[i % 3]!, 4.08 + 0.12 * (i % 3), 0.98, i < 3 ? 5.2 : 5.4, 1, 1, 1, 6)
  }

  const name = signTexture('Laden', { icon: '◉', bg: '#3f7fc4' })
  for (const x of [-1.6, 1.6]) b.box(0.1, 1, 0.1, WHITE, x, 4.5, 4.2)
  // The board joins b, so this must run before b is handed to finish; the picture comes back as
  // its own mesh.
  group.add(sign(b, WHITE, name, 4, 1, 0, 5.05, 4.35))
  return finish(group, b, glass)
}
