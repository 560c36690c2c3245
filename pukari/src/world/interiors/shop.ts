/** The shop, full to the ceiling. */
import { mix, times } from '../../engine/colour.ts'
import { matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { type Draft, draft, type Visit } from './draft.ts'
import { plant, rug, shelf, WOOD } from './furniture.ts'
import { KEEPSAKES } from './keepsakes.ts'
import { pendant } from './lamps.ts'
import { entrance, poster, viewFor, windowOn } from './openings.ts'
import { block, type Prop, place } from './parts.ts'
import { room } from './room.ts'

const TRIM = 0x3f7fc4

/**
 * Placing a thing only draws it, so whatever should stand in the way is also entered in the grid.
 * The sizes given there are about half of the thing's own: the counter's top is 5.2 wide and
 * blocks 2.7. Whoever moves a thing must move both.
 */
export function shop(visit: Visit): Draft {
  const d = draft('shop', visit.id, 14, 11)
  const { grid } = d.place
  room(d, { wall: 0xeef4fa, floor: 0xd8c8a8, trim: TRIM, floorKind: 'wood' })

  place(d, counter, -3.2, -2.6)
  // The counter's top ends at 1.08 + 0.07 = 1.15, so the keepsake stands a centimetre above it.
  // Every region that has a shop needs an entry in KEEPSAKES.
  place(d, KEEPSAKES[visit.region.id]!, -5.2, -2.6, 0.3, 1.16)
  grid.block(-3.2, -2.6, 2.7, 0.8)
  place(d, shelf(3.4), 4, -4.9)
  grid.block(4, -4.9, 1.8, 0.5)
  place(d, shelf(3, [0x5ac88a, 0xf0c040, 0xe88a4a, 0x8a6fd0]), -2, -4.9)
  grid.block(-2, -4.9, 1.6, 0.5)
  // Turned to face -x, away from the right wall, so its two half sizes change places in the grid.
  place(d, shelf(3, [0xf2a0b0, 0x6ac0d8, 0xf6e08a, 0x8ac86a]), 6.2, 1, -Math.PI / 2)
  grid.block(6.2, 1, 0.5, 1.6)
  // The crates stand at z = 2.5, 3.4 and 4.3, and one blocked area around the middle one covers
  // the row.
  for (let i = 0; i < 3; i++) place(d, crate(i), -5.6, 2.5 + 0.9 * i, 0.2 * i)
  grid.block(-5.6, 3.4, 0.6, 1.6)
  place(d, plant, 5.8, 4.2)
  grid.block(5.8, 4.2, 0.4, 0.4)
  place(d, capsuleStand, 1.7, 0.6)
  grid.block(1.7, 0.6, 0.6, 0.6)

  const view = viewFor(visit)
  // The back wall is at -5.5 and the left one at -7; the windows sit a few centimetres in front,
  // or the wall would cover them.
  place(d, windowOn(view, 1.6, 1.3, 0xf6f8fa, 0x7fb0e0), 1.1, -5.42, 0, 1.5)
  place(d, windowOn(view, 1.9, 1.5, 0xf6f8fa, 0x7fb0e0, 1.3), -6.95, -0.4, Math.PI / 2, 1.3)
  place(d, rug(TRIM, 2.6, 1.8), 0, 2.2)
  // none hangs between the door and the shop's name
  for (const x of [-1.4, 3.2]) place(d, pendant(0x5a9ae0, 4.1), x, -2.6)
  poster(d, `Laden ${visit.region.town}`, -3.9, 3.2, -5.39, 0, TRIM)
  entrance(d, visit, 0x3f6a9a)

  d.place.spawn.z = 3.9
  d.place.exit.z = 5
  d.place.npcs.push({ id: 'clerk', role: 'clerk', name: 'Verkäufer', x: -3.2, z: -3.8, ry: 0 })
  // The clerk stands behind the counter, while the spot for shopping lies in front of it, where
  // the customer can get to.
  d.place.interact.push({
    id: 'counter',
    kind: 'shop',
    x: -3.2,
    z: -1.4,
    r: 1.8,
    label: 'Verkaufstresen',
    prompt: 'Einkaufen',
  })
  return d
}

const counter: Prop = ({ solid, bright }) => {
  block(solid, 5, 1, 1.2, 0xe8d8b8, 0, 0.55, 0, 0, 0.1)
  block(solid, 5.2, 0.14, 1.4, TRIM, 0, 1.08, 0)
  // Five panels, 0.95 apart and 0.84 wide, are half sunk into the front of the counter at z = 0.6.
  for (let i = 0; i < 5; i++)
    block(
      solid,
      0.84,
      0.66,
      0.06,
      i % 2 ? 0xf6ecd4 : mix(TRIM, 0xffffff, 0.55),
      -1.9 + 0.95 * i,
      0.6,
      0.6,
      0,
      0.03,
    )
  // the till
  block(solid, 0.6, 0.32, 0.5, 0xd8483a, 1, 1.3, -0.1, 0, 0.08)
  block(solid, 0.44, 0.26, 0.12, 0x8a2a2a, 1, 1.55, -0.2)
  bright.box(0.34, 0.14, 0.02, 0xa8f0b8, 1, 1.56, -0.13)
  // sweets
  for (const [i, x] of [-0.3, -0.7].entries()) {
    solid.cyl(0.14, 0.14, 0.26, [0xf6a0b8, 0xa0e0c8][i]!, x, 1.28, 0.2, 14)
    solid.cyl(0.15, 0.15, 0.05, 0xd8b04a, x, 1.43, 0.2, 14)
  }
}

const crate =
  (i: number): Prop =>
  ({ solid }) => {
    // The crates measure 0.85, 0.77 and 0.69. Only 0 to 2 will do for `i`, as there are three
    // colours of fruit.
    const size = 0.85 - 0.08 * i
    block(solid, size, size, size, WOOD, 0, size / 2, 0)
    for (const y of [0.1, size - 0.1]) block(solid, size + 0.05, 0.12, size + 0.05, times(WOOD, 0.8), 0, y, 0)
    const fruit = [0xff7a4a, 0xffd04a, 0x8ad06a][i]!
    // Nine fruits in rows of three: k = 5 lies at x = 0.22, z = 0. Their centres are 0.04 above
    // the lid, so most of each lower half is sunk in the crate.
    for (let k = 0; k < 9; k++) {
      solid.sphere(
        0.11,
        times(fruit, 1 - 0.07 * (k % 3)),
        0.22 * ((k % 3) - 1),
        size + 0.04,
        0.22 * (Math.floor(k / 3) - 1),
        1,
        1,
        1,
        9,
      )
    }
  }

/** A pyramid of the capsules that everybody comes for. */
const capsuleStand: Prop = ({ solid }) => {
  solid.cyl(0.55, 0.6, 0.5, 0xf6f8fa, 0, 0.25, 0, 20)
  solid.cyl(0.6, 0.6, 0.07, TRIM, 0, 0.52, 0, 20)
  for (let layer = 0; layer < 3; layer++) {
    const count = [6, 3, 1][layer]!
    for (let i = 0; i < count; i++) {
      // Adding the layer turns each ring by one radian more, so that the capsules don't lie in
      // line with those below.
      const angle = (i / count) * 2 * Math.PI + layer
      const r = [0.34, 0.17, 0][layer]!
      const at = matrix(r * Math.cos(angle), 0.7 + 0.24 * layer, r * Math.sin(angle), 0, angle)
      solid.add(
        new THREE.CapsuleGeometry(0.115, 0.12, 5, 12).rotateZ(Math.PI / 2),
        [0xe9523f, 0x3a7fd0, 0xf0c040][(i + layer) % 3]!,
        at,
      )
      // The band shares the capsule's matrix and is 0.007 thicker, so it stays around the middle
      // and shows.
      solid.add(new THREE.CylinderGeometry(0.122, 0.122, 0.05, 12).rotateZ(Math.PI / 2), 0x2e3446, at)
    }
  }
}
