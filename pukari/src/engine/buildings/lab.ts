/** A professor's laboratory: white walls, and a roof full of instruments. */
import type { Palette } from '../../data/land-colours.ts'
import { mix } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { roundedBlock } from './blocks.ts'
import { finish } from './finish.ts'
import { doorAt, pane } from './openings.ts'
import { sign } from './signs.ts'

/**
 * Builds the laboratory around the origin with its front towards +z. Solid parts are gathered in
 * one builder and everything glazed in a second, and finish receives both together with the group
 * once all parts are in. The roof helpers only add to the builders they are handed, with fixed
 * positions that suit a roof whose top is at 5. Whoever changes the height of the walls must move
 * the instruments too.
 */
const WHITE = 0xf3f4f2
const STEEL = 0x5d7f99
const PIPE = 0x8a9aa8
const PANE = 0xa6dcf0

export function lab(pal: Palette): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  const group = new THREE.Group()

  // The blocks are stacked by their centres: the plinth ends at 0.4, the walls reach from there to
  // 4.6, and the roof slab ends at 5.
  b.add(roundedBlock(12.4, 1.4, 9.4, 1.4), 0xb4b0a8, matrix(0, -0.3))
  b.add(roundedBlock(12, 4.2, 9, 1.2), WHITE, matrix(0, 2.5), { shade: 0.08 })
  b.add(roundedBlock(12.1, 0.3, 9.1, 1.25), STEEL, matrix(0, 3.6))
  b.add(roundedBlock(12.3, 0.4, 9.3, 1.35), STEEL, matrix(0, 4.8))

  for (const side of [-3.6, 3.6]) {
    b.box(2.6, 1.6, 0.1, STEEL, side, 2.6, 4.5)
    // The frame's front is at 4.55, so the pane lies 0.04 before it, and the bars reach a little
    // further out still.
    glass.add(pane(2.4, 1.4, PANE), null, matrix(side, 2.6, 4.59))
    for (const x of [-0.4, 0.4]) b.box(0.07, 1.4, 0.06, STEEL, side + x, 2.6, 4.59)
    b.box(2.6, 0.12, 0.25, STEEL, side, 1.85, 4.6)
  }
  // the middle window lies over the door
  glass.add(pane(2.4, 0.7, PANE), null, matrix(0, 2.95, 4.59))
  b.box(2.6, 0.12, 0.25, STEEL, 0, 2.52, 4.6)
  // The palette is copied with another trim, which leaves the caller's own unchanged.
  doorAt(b, 0, 4.5, { ...pal, trim: STEEL }, { color: 0x6f8fa6, awning: false, glass })
  for (const side of [-1, 1]) {
    for (const z of [-2, 1.2]) {
      const port = (r: number) => new THREE.CylinderGeometry(r, r, 0.14, 16).rotateZ(Math.PI / 2)
      b.add(port(0.72), STEEL, matrix(side * 6, 2.4, z))
      // The glass is narrower and sits 0.04 further out than the steel disc, so the steel shows as
      // a ring around it.
      glass.add(port(0.56), PANE, matrix(side * 6.04, 2.4, z))
    }
  }

  addSolarPanels(b)
  addGreenhouse(b, glass, -4.1, 2.3)
  b.cyl(0.06, 0.06, 2.6, PIPE, 4.6, 6.1, -2.8)
  b.add(new THREE.SphereGeometry(0.35, 10, 6), 0xdfe6ea, matrix(4.6, 7.4, -2.8, 0, 0, 0, 1, 0.4, 1))
  addTelescope(b, glass)

  const name = signTexture('Labor', { icon: '✦', bg: '#4f6f8a' })
  group.add(sign(b, WHITE, name, 3.8, 0.95, 0, 4.15, 4.75))
  return finish(group, b, glass)
}

function addSolarPanels(b: Builder): void {
  for (const x of [-3, 0, 3]) {
    // The negative tilt raises the edge towards +z, and the post at z -0.4 stands under that
    // raised half.
    b.add(new THREE.BoxGeometry(2.5, 0.06, 1.7), 0xdfe6ea, matrix(x, 5.31, -1, -0.35))
    // The dark plate is 0.1 smaller both ways and lies 0.04 higher, which leaves the light one as
    // a rim of 0.05.
    b.add(new THREE.BoxGeometry(2.4, 0.08, 1.6), 0x2b3f63, matrix(x, 5.35, -1, -0.35))
    b.box(0.1, 0.7, 0.1, PIPE, x, 5.3, -0.4)
  }
}

/** Seedlings under a small glass dome. */
function addGreenhouse(b: Builder, glass: Builder, x: number, z: number): void {
  b.cyl(1.25, 1.35, 0.35, WHITE, x, 5.15, z, 16)
  const dome = new THREE.SphereGeometry(1.1, 14, 6, 0, 2 * Math.PI, 0, Math.PI / 2)
  glass.add(dome, mix(PANE, 0x8fd08a, 0.5), matrix(x, 5.3, z))
  for (let i = 0; i < 3; i++) {
    // Each rib is a half circle over the top, from foot to foot. Three of them, 60 degrees apart,
    // look like six, and a radius of 1.12 keeps them just outside the glass.
    const rib = new THREE.TorusGeometry(1.12, 0.04, 3, 12, Math.PI).rotateY((i * Math.PI) / 3)
    b.add(rib, WHITE, matrix(x, 5.3, z))
  }
}

function addTelescope(b: Builder, glass: Builder): void {
  b.cyl(0.12, 0.3, 0.9, PIPE, 4, 5.4, 2.2)
  // A tube is shifted along its own axis before it is aimed. As all parts share one matrix, they
  // stay in line when the aim changes.
  const tube = (r: number, length: number, at: number) =>
    new THREE.CylinderGeometry(r, r, length, 10).translate(0, at, 0)
  const aim = matrix(4, 6, 2.2, 0.9, 0, -0.3)
  b.add(tube(0.3, 1.9, 0.2), 0xe8a03a, aim)
  b.add(tube(0.36, 0.24, 1.1), STEEL, aim)
  b.add(tube(0.16, 0.5, -0.9), STEEL, aim)
  // The lens ends at 1.24 along the axis and its steel ring at 1.22, so the glass is not buried.
  glass.add(tube(0.27, 0.04, 1.22), PANE, aim)
}
