/** What stands in rooms. Each thing faces +z. */
import { mix, times } from '../../engine/colour.ts'
import { type Builder, matrix } from '../../engine/geometry.ts'
import { THREE } from '../../engine/three.ts'
import { crown, type Plant } from '../../engine/vegetation.ts'
import { block, type Prop } from './parts.ts'

/**
 * Builds the furniture of rooms from simple shapes, with the floor at y = 0. Builders that take
 * sizes or colours return a prop, which adds its shapes when it is placed; plain props can be
 * placed as they are. Shades come from one base colour by `times` and `mix`, so a new colour
 * carries through a whole piece. Shapes overlap a little or lie at slightly different heights,
 * which hides the joints and keeps surfaces from flickering.
 */
export const WOOD = 0x9a6a44
const CASE = 0x8a6444

/** A crown of leaves. */
export function leaves(
  plant: Plant,
  r: number,
  colour: number,
  x: number,
  y: number,
  z: number,
  seed = 1,
): void {
  // Sprays grow with the crown but more slowly once `r` passes about 0.69, where the second term
  // becomes the smaller one.
  const size = Math.min(0.44 * r, 0.2 + 0.15 * r)
  // The count follows the surface, so crowns look equally dense: r = 0.45 gives a size of 0.198
  // and 26 sprays, r = 2 gives 0.5 and 80. `r` has to be above zero, as zero would divide zero by
  // zero.
  const sprays = Math.round(5 * (r / size) ** 2)
  crown(plant, r, colour, { at: [x, y, z], seed: seed + 3, sprays, size })
}

export const plant: Prop = ({ solid, leafy }) => {
  solid.cyl(0.3, 0.22, 0.42, 0xc8744a, 0, 0.21, 0, 14, { shade: 0.2 })
  solid.cyl(0.33, 0.33, 0.1, 0xd88458, 0, 0.45, 0, 14)
  solid.cyl(0.27, 0.27, 0.02, 0x4a3426, 0, 0.5, 0, 14)
  leaves(leafy, 0.45, 0x4f9a55, 0, 0.85, 0, 1)
  leaves(leafy, 0.3, 0x6fb862, 0.2, 1.15, 0.05, 2)
  leaves(leafy, 0.24, 0x5cab58, -0.2, 1.08, 0.12, 3)
  for (let i = 0; i < 5; i++) {
    // The shift by half the length puts one end of the leaf at the origin. The matrix below lifts
    // the other end and then turns the leaf about the pot, in steps of a fifth of a circle.
    const leaf = new THREE.SphereGeometry(0.3, 7, 5).scale(0.35, 0.08, 1).translate(0, 0, 0.3)
    solid.add(
      leaf,
      i % 2 ? 0x6fb862 : 0x4f9a55,
      matrix(0, 0.68, 0, 0, 1.26 * i).multiply(matrix(0, 0, 0, -0.35)),
    )
  }
}

export const table =
  (w = 1.6, d = 1, colour = WOOD): Prop =>
  ({ solid }) => {
    block(solid, w, 0.1, d, colour, 0, 0.8, 0)
    // The frame under the top is 0.1 smaller on every side, so `w` and `d` must be greater than
    // 0.2. It reaches down to 0.64 and hides the upper ends of the legs.
    block(solid, w - 0.2, 0.12, d - 0.2, times(colour, 0.85), 0, 0.7, 0)
    for (const x of [-1, 1]) {
      for (const z of [-1, 1])
        block(solid, 0.09, 0.75, 0.09, times(colour, 0.8), x * (w / 2 - 0.1), 0.37, z * (d / 2 - 0.1))
    }
  }

export const stool =
  (colour: number): Prop =>
  ({ solid }) => {
    solid.cyl(0.27, 0.25, 0.12, colour, 0, 0.5, 0, 16)
    solid.cyl(0.28, 0.28, 0.04, times(colour, 0.8), 0, 0.43, 0, 16)
    // Three legs, about a third of a turn apart, end just under the seat's lower band.
    for (let i = 0; i < 3; i++) {
      const leg = new THREE.CylinderGeometry(0.03, 0.035, 0.45, 6).translate(0.18, 0.21, 0)
      solid.add(leg, WOOD, matrix(0, 0, 0, 0, 2.1 * i))
    }
  }

const WARES = [0xd8483a, 0x3a7fd0, 0xf0c040, 0x5ac88a]

/** A case with three boards of things to buy or to read. */
export const shelf =
  (w = 2.4, colours: readonly number[] = WARES, holds: 'wares' | 'books' = 'wares'): Prop =>
  ({ solid }) => {
    const dark = times(CASE, 0.62)
    block(solid, w, 2.2, 0.08, dark, 0, 1.1, -0.26)
    for (const side of [-1, 1]) block(solid, 0.1, 2.2, 0.6, CASE, side * (w / 2 - 0.05), 1.1, 0)
    for (const y of [0.1, 0.22 + 0.65, 0.22 + 1.3]) block(solid, w - 0.1, 0.07, 0.56, CASE, 0, y, 0, 0, 0.02)
    block(solid, w + 0.12, 0.12, 0.68, times(CASE, 1.1), 0, 2.2, 0)
    for (let k = 0; k < 3; k++) {
      const y = 0.25 + 0.65 * k
      for (let i = 0; i < 6; i++) {
        // Six things have five gaps between them, hence the 5. At a width of 2.4 they run from
        // -0.95 to 0.95 in steps of 0.38.
        const x = -w / 2 + 0.25 + (i * (w - 0.5)) / 5
        // Adding `k` moves the colours on by one from board to board. The list must not be empty,
        // or there is no colour to take.
        const colour = colours[(i + k) % colours.length]!
        if (holds === 'books') books(solid, colour, x, y - 0.1, i + k)
        else ware(solid, colour, x, y - 0.1, i + 2 * k)
      }
    }
  }

/** A box, a jar or a bottle. */
function ware(b: Builder, colour: number, x: number, y: number, kind: number): void {
  const z = 0.1
  if (kind % 3 === 0) {
    // Odd kinds are turned slightly; the label below uses the same angle to stay on the front.
    block(b, 0.28, 0.4, 0.28, colour, x, y + 0.2, z, 0.1 * (kind % 2), 0.03)
    block(b, 0.2, 0.16, 0.02, mix(colour, 0xffffff, 0.7), x, y + 0.22, z + 0.145, 0.1 * (kind % 2), 0.01)
  } else if (kind % 3 === 1) {
    b.cyl(0.14, 0.14, 0.28, mix(colour, 0xffffff, 0.25), x, y + 0.14, z, 12)
    b.cyl(0.15, 0.15, 0.07, times(colour, 0.75), x, y + 0.31, z, 12)
  } else {
    b.cyl(0.09, 0.12, 0.24, colour, x, y + 0.12, z, 10)
    b.cyl(0.035, 0.05, 0.12, mix(colour, 0xffffff, 0.4), x, y + 0.3, z, 8)
    b.cyl(0.045, 0.045, 0.05, 0xf2e6c8, x, y + 0.38, z, 8)
  }
}

/** Four upright books, the last of them leaning. */
function books(b: Builder, colour: number, x: number, y: number, seed: number): void {
  for (let i = 0; i < 4; i++) {
    const h = 0.34 + 0.05 * ((i + seed) % 3)
    // Four books in a row take the four tones once each; the seed just decides which comes first.
    const tone = [colour, times(colour, 0.75), mix(colour, 0xf4e4c0, 0.45), times(colour, 1.2)][
      (i + seed) % 4
    ]!
    // The last book tips towards the others. Its top moves left by about 0.08 * h, and the shift
    // of 0.064 * h to the right in the matrix makes up for most of that, so it rests beside its
    // neighbour instead of inside it.
    const lean = i === 3 ? -0.16 : 0
    b.add(
      new THREE.BoxGeometry(0.075, h, 0.3),
      tone,
      matrix(x - 0.14 + 0.085 * i - 0.4 * lean * h, y + h / 2, 0.06, 0, 0, -lean),
    )
  }
}

export const sofa =
  (colour = 0x3a7fd0): Prop =>
  ({ solid }) => {
    const dark = times(colour, 0.85)
    block(solid, 2.2, 0.34, 0.9, dark, 0, 0.27, 0, 0, 0.1)
    for (const side of [-1, 1]) {
      // Each seat covers 0.01 to 0.93 from the middle, which leaves a thin seam between the two
      // and ends just before the arm at 0.94.
      block(solid, 0.92, 0.2, 0.78, colour, side * 0.47, 0.5, 0.08, 0, 0.09)
      block(solid, 0.92, 0.5, 0.22, colour, side * 0.47, 0.82, -0.28, 0, 0.1)
      block(solid, 0.24, 0.62, 0.95, dark, side * 1.06, 0.4, 0, 0, 0.1)
      block(solid, 0.1, 0.12, 0.1, WOOD, side * 0.95, 0.05, 0.35)
    }
    block(solid, 2.2, 0.72, 0.2, dark, 0, 0.6, -0.4, 0, 0.1)
    solid.add(cushion(), mix(colour, 0xffe9b0, 0.75), matrix(-0.72, 0.8, 0.02, -0.5, 0.3, 0.2))
  }

const cushion = () => new THREE.SphereGeometry(0.24, 12, 8).scale(1, 1, 0.45)

export const bed =
  (colour = 0xe86a6a): Prop =>
  ({ solid }) => {
    block(solid, 1.3, 0.3, 2.3, times(WOOD, 0.9), 0, 0.25, 0)
    block(solid, 1.4, 1, 0.12, WOOD, 0, 0.55, -1.14, 0, 0.05)
    block(solid, 1.4, 0.6, 0.12, WOOD, 0, 0.35, 1.14, 0, 0.05)
    block(solid, 1.16, 0.22, 2.14, 0xf6f0e4, 0, 0.48, 0, 0, 0.09)
    // Wider than the mattress and with its top 0.05 higher, so the blanket seems to hang over the
    // edge.
    block(solid, 1.26, 0.24, 1.4, colour, 0, 0.52, 0.36, 0, 0.1)
    block(solid, 1.28, 0.1, 0.26, mix(colour, 0xffffff, 0.6), 0, 0.61, -0.34, 0, 0.05)
    block(solid, 0.8, 0.2, 0.42, 0xffffff, 0, 0.66, -0.82, 0, 0.1)
  }

/** A flat round or square cloth in two colours. */
export const rug =
  (colour: number, w: number, d = 0, border = mix(colour, 0xfff2d8, 0.6)): Prop =>
  ({ solid }) => {
    // The depth selects the form and changes the meaning of `w`: in a square rug it is the full
    // width, in a round one the radius. With w = 2 the round rug is 4 across.
    if (d) {
      block(solid, w, 0.03, d, border, 0, 0.015, 0, 0, 0.01)
      block(solid, w - 0.3, 0.03, d - 0.3, colour, 0, 0.025, 0, 0, 0.01)
      // Both sides have to exceed 0.8 for this cloth. The layers end at 0.03, 0.04 and 0.047,
      // below the 0.08 up to which draft.ts ignores things on the floor.
      block(solid, w - 0.8, 0.03, d - 0.8, times(colour, 1.12), 0, 0.032, 0, 0, 0.01)
      return
    }
    // Smaller discs lie higher, so the larger ones show as rings around them.
    for (const [share, tone, y] of [
      [1, border, 0.015],
      [0.88, colour, 0.025],
      [0.5, border, 0.03],
      [0.42, times(colour, 1.12), 0.035],
    ] as const) {
      solid.cyl(share * w, share * w, 0.02, tone, 0, y, 0, 36)
    }
  }

export const cup =
  (colour: number): Prop =>
  ({ solid }) => {
    solid.cyl(0.07, 0.055, 0.11, colour, 0, 0.055, 0, 12)
    solid.cyl(0.055, 0.055, 0.01, 0x6a4028, 0, 0.108, 0, 12)
    solid.add(new THREE.TorusGeometry(0.035, 0.012, 5, 10), colour, matrix(0.08, 0.055, 0))
  }

/** Lying books, with or without a cup on top. */
export const bookPile =
  (...colours: number[]): Prop =>
  ({ solid }) => {
    // Books are 0.07 thick and follow at 0.072, which leaves a hairline between them. Higher ones
    // are narrower, and the sine turns them to and fro.
    for (const [i, colour] of colours.entries()) {
      block(
        solid,
        0.34 - 0.02 * i,
        0.07,
        0.26,
        colour,
        0,
        0.035 + 0.072 * i,
        0,
        0.5 * Math.sin(2.3 * i),
        0.015,
      )
      // The pages must keep the same angle as their cover. They are thinner and set forward to
      // 0.137, past the cover's 0.13, so they show at the front.
      block(
        solid,
        0.31 - 0.02 * i,
        0.045,
        0.25,
        0xf6eedc,
        0.015,
        0.035 + 0.072 * i,
        0.012,
        0.5 * Math.sin(2.3 * i),
        0.005,
      )
    }
  }

/** An open book. */
export const journal: Prop = ({ solid }) => {
  for (const side of [-1, 1]) {
    // Each half is moved out from the spine before it is tilted, so both hinge at x = 0 and their
    // outer edges rise.
    const page = new THREE.BoxGeometry(0.36, 0.03, 0.46).translate(side * 0.18, 0, 0)
    solid.add(page, 0xfbf4e2, matrix(0, 0.04, 0, 0, 0, side * 0.14))
    const cover = new THREE.BoxGeometry(0.39, 0.02, 0.5).translate(side * 0.19, 0, 0)
    solid.add(cover, 0x8a4a3a, matrix(0, 0.015, 0, 0, 0, side * 0.14))
    for (let line = 0; line < 5; line++) {
      // Raised to 0.018 before the tilt, just above the page's surface at 0.015, so the ink stays
      // on the sloping paper. The widths alternate between 0.26 and 0.21.
      const ink = new THREE.BoxGeometry(0.26 - 0.05 * (line % 2), 0.004, 0.012).translate(
        side * 0.18,
        0.018,
        0,
      )
      solid.add(ink, 0x8a7a6a, matrix(0, 0.04, -0.14 + 0.07 * line, 0, 0, side * 0.14))
    }
  }
}
