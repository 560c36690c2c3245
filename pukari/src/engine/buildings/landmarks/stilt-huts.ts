/** Three fishers' huts over the moor. */
import { times } from '../../colour.ts'
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { doorAt, windowAt } from '../openings.ts'
import { gableFill, gableRoof } from '../roofs.ts'
import { REED } from '../tiles.ts'
import type { Landmark } from './site.ts'

/**
 * Top of the deck: the slab is 0.15 thick around y 1.2, so 1.2 + 0.075 = 1.275. Change it together
 * with the slab, or the doors float or sink.
 */
const DECK = 1.275
const PLANK = 0x7a5f44
const PILE = 0x5a4636

export const boardwalk: Landmark = ({ b, glass, pal }) => {
  const walls = [0xb8b29a, 0xa8b0a0, 0xc0a88e] as const
  for (const [i, x] of [-7, 0, 7].entries()) {
    // A hut is built around x 0 and moved as a whole at the end. Its glowing parts skip that move,
    // because they go into the shared glass, so they take x one by one.
    const hut = new Builder()
    const light = new Builder()
    const colours = { trim: 0x5a4c3c, roof: 0x4e5a52, shutter: times(pal.accent, 0.8) }
    hut.box(6.5, 0.15, 5.2, PLANK, 0, 1.2, 0, 0, { jitter: 0.1 })
    for (const side of [-2.2, 2.2]) {
      for (const z of [-1.6, 1.6]) hut.cyl(0.15, 0.15, 2.6, PILE, side, 0, z, 5)
    }
    hut.box(5, 2.8, 4, walls[i]!, 0, 2.6, -0.2, 0, { shade: 0.2 })
    for (const dx of [-2.5, 2.5]) for (const z of [-2.2, 1.8]) hut.box(0.2, 2.8, 0.2, PILE, dx, 2.6, z)

    // The door is given no height of its own, so it gets a separate builder that is raised by
    // DECK. The window below brings its height of 2.8 along and needs no lift.
    const front = new Builder()
    doorAt(front, -0.9, 1.8, colours, { w: 1, h: 1.9, awning: false, glass: light })
    hut.add(front.build(), null, matrix(0, DECK))
    glass.add(light.build(), null, matrix(x, DECK))
    const pane = new Builder()
    windowAt(hut, pane, 1.2, 2.8, 1.8, 1, 0.8, colours)
    glass.add(pane.build(), null, matrix(x))

    gableFill(hut, 4, -0.2, 4, 5, 1.7, walls[i]!)
    gableRoof(hut, 3.95, -0.2, {
      span: 4,
      length: 5,
      height: 1.8,
      overhang: 0.4,
      colour: 0x5e6a58,
      cover: REED,
      sway: 0.12,
    })
    addRailing(hut)
    b.add(hut.build(), null, matrix(x))
    glass.sphere(0.17, 0xfff0c0, x + 2.9, 2.55, 2.4, 1, 1.2, 1, 8)
  }
}

function addRailing(b: Builder): void {
  for (const x of [-3.1, 3.1]) {
    b.box(0.07, 0.07, 4.9, PLANK, x, 2.05, 0)
    for (const z of [-2.4, 0, 2.4]) b.cyl(0.06, 0.06, 0.9, PILE, x, 1.65, z, 5)
  }
  // Carries the lamp that boardwalk sets at the same 2.9 and 2.4, so move both together.
  b.cyl(0.05, 0.05, 1.8, PILE, 2.9, 2, 2.4, 5)
  // a ladder down to the moor
  for (const x of [-1.25, -0.55]) {
    b.add(new THREE.BoxGeometry(0.08, 2.2, 0.08), PILE, matrix(x, 0.3, 2.9, -0.25))
  }
  // A rung sits 0.32 higher and 0.08 further in than the one before, a slope of 0.25 that fits the
  // side rails' lean of 0.25 radians.
  for (let rung = 0; rung < 4; rung++) {
    b.box(0.7, 0.06, 0.08, PLANK, -0.9, 0.15 + 0.32 * rung, 2.94 - 0.08 * rung)
  }
}
