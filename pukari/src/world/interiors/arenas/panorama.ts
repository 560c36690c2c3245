/** The region as its people painted it on the side walls of their arena, between pilasters and under pennants. */

import type { Palette } from '../../../data/land-colours.ts'
import { mix, times } from '../../../engine/colour.ts'
import { matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import { block, type Prop, pane } from '../parts.ts'
import type { Hall } from './hall.ts'

/**
 * In metres: the picture is 37 wide and reaches from 2.3 up to 7.6. Sky, hills, pilasters and
 * pennants are all measured from these four values.
 */
const LENGTH = 37
const PANELS = 5
const FOOT = 2.3
const HEIGHT = 5.3

/** Drawn on a wall behind it; `shift` moves the hills, so that no two walls are alike. */
export const panorama =
  ({ palette, tint }: Hall, shift: number): Prop =>
  ({ solid }) => {
    const [zenith, horizon] = palette.sky
    const middle = mix(zenith, horizon, 0.55)
    // Two panes make up the sky, each half as high as the picture. Both use `middle` at the edge
    // where they meet, so no seam shows. Later layers lie a few millimetres or more farther out,
    // up to 0.08 for the water.
    solid.add(pane(LENGTH, 0.5 * HEIGHT, zenith, middle), null, matrix(0, FOOT + 0.5 * HEIGHT, 0.03))
    solid.add(pane(LENGTH, 0.5 * HEIGHT, middle, horizon), null, matrix(0, FOOT, 0.03))
    solid.add(
      new THREE.CircleGeometry(0.7, 28),
      mix(palette.accent, 0xffffff, 0.5),
      matrix(9.4 - 2 * shift, FOOT + 3.9, 0.04),
    )
    for (let i = 0; i < 9; i++) {
      const puff = new THREE.CircleGeometry(0.5 + 0.2 * (i % 3), 14).scale(1.7, 0.5, 1)
      solid.add(
        puff,
        mix(horizon, 0xffffff, 0.55),
        matrix(
          4.1 * (i - 4) + 0.8 * Math.sin(5 * i + shift),
          FOOT + 3.6 + 0.9 * Math.sin(3 * i + shift),
          0.045,
        ),
      )
    }
    // The index does three jobs: it sets the depth, the shape of the wave and, at 3, the calm of
    // the water. Reordering `ranges` therefore changes more than the colours.
    for (const [i, [height, colour]] of ranges(palette).entries()) {
      solid.add(hills(height, i, shift), colour, matrix(0, FOOT, 0.05 + 0.01 * i))
    }

    const light = mix(tint, 0xfff4dc, 0.62)
    const panel = LENGTH / PANELS
    // Five panels of 7.4 metres need six pilasters, from -18.5 to 18.5. No pennants follow the
    // last one. The others start 0.3 in, at the pilaster's edge.
    for (let i = 0; i <= PANELS; i++) {
      const x = i * panel - LENGTH / 2
      block(solid, 0.6, 6.7, 0.3, light, x, FOOT + 2.75, 0.1)
      block(solid, 0.84, 0.4, 0.5, times(light, 0.88), x, FOOT + HEIGHT + 0.75, 0.12)
      if (i < PANELS) pennants(x + 0.3, panel - 0.6)
    }
    for (const y of [FOOT - 0.05, FOOT + HEIGHT + 0.12]) block(solid, LENGTH, 0.24, 0.2, light, 0, y, 0.06)

    function pennants(from: number, width: number): void {
      for (let k = 0; k < 9; k++) {
        const share = (k + 0.5) / 9
        // The string sags as a parabola, by 0.375 metres in the middle and by about 0.08 at the
        // first and last flag.
        const y = FOOT + HEIGHT + 0.1 - 1.5 * share * (1 - share)
        const flag = new THREE.ConeGeometry(0.26, 0.5, 3).rotateX(Math.PI).scale(1, 1, 0.08)
        solid.add(
          flag,
          [tint, 0xfff4dc, palette.accent][k % 3]!,
          matrix(from + share * width, y - 0.25, 0.34),
        )
      }
    }
  }

/** From the farthest to the nearest: how high they rise, and their colour. */
function ranges({ rock, grass, grass2, water, sky: [, horizon] }: Palette): [number, number][] {
  return [
    [2.7, mix(rock, horizon, 0.55)],
    [1.9, mix(grass2, horizon, 0.3)],
    [1.2, grass],
    [0.45, mix(water, 0xffffff, 0.12)],
  ]
}

function hills(height: number, i: number, shift: number): THREE.BufferGeometry {
  const strip = new THREE.PlaneGeometry(LENGTH, 1, 90, 1).translate(0, 0.5, 0)
  const position = strip.getAttribute('position')
  for (let k = 0; k < position.count; k++) {
    // Only the upper row of points moves, as the lower one must stay at 0 to keep the foot
    // straight.
    if (position.getY(k) < 0.5) continue
    const x = position.getX(k) + 7 * shift + 3 * i
    const wave = 0.55 * Math.sin((0.42 + 0.1 * i) * x) + 0.3 * Math.sin(1.07 * x + i)
    // `wave` stays within ±0.85, so the farthest range, 2.7 high, varies between about 1.67 and
    // 3.73 and stays inside the picture. Water moves by some 5 percent at most.
    position.setY(k, height * (1 + (i === 3 ? 0.06 : 0.45) * wave))
  }
  return strip
}
