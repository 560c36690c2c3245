/** What the walls of a house are dressed with. */
import { mix, times } from '../../colour.ts'
import { matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { CORNERS, FLOOR, type Plan } from './plan.ts'

/** Beams, posts and braces between plastered panels. */
export function timbers({ b, pal, w, d, wallHeight, top }: Plan): void {
  const beam = FLOOR + 0.55 * wallHeight
  for (const [x, z] of CORNERS) {
    // The box is placed by its centre, so half the wall height above FLOOR puts its foot on the
    // floor. Its centre lies 0.05 inside the corner, and with half a width of 0.14 it stands 0.09
    // proud of both wall faces.
    b.box(0.28, wallHeight, 0.28, pal.trim, x * (w / 2 - 0.05), FLOOR + wallHeight / 2, z * (d / 2 - 0.05))
    const strut = new THREE.BoxGeometry(0.12, 1.7, 0.16)
    // The tilt takes the sign of z, so the two struts on a side mirror each other and spread apart
    // as they rise.
    b.add(strut, pal.trim, matrix((x * w) / 2, top + 0.72, z * 1.3, z * 0.55))
  }
  // Here side means left or right for the braces and the beams along z, but back or front for the
  // beam along x. The braces therefore stand on the front only.
  for (const side of [-1, 1]) {
    const brace = new THREE.BoxGeometry(0.16, 1.5, 0.1)
    b.add(brace, pal.trim, matrix(side * 2.6, FLOOR + 0.8 * wallHeight, d / 2, 0, 0, side * 0.5))
    b.box(w + 0.1, 0.22, 0.12, pal.trim, 0, beam, (side * d) / 2)
    b.box(0.12, 0.22, d, pal.trim, (side * w) / 2, beam, 0)
    b.box(0.14, 0.24, d, pal.trim, (side * w) / 2, top, 0)
    b.box(0.12, 1.9, 0.2, pal.trim, (side * w) / 2, top + 0.9, 0)
  }
}

/** A painted foot, and corner stones that are long and short in turn. */
export function cornerStones({ b, pal, w, d, wallHeight, wall }: Plan): void {
  const paint = mix(wall, pal.roof, 0.35)
  b.box(w + 0.06, 0.5, d + 0.06, paint, 0, FLOOR + 0.25, 0)
  const courses = 6
  for (const [x, z] of CORNERS) {
    for (let course = 0; course < courses; course++) {
      // These are the sizes along x and along z, whichever is greater: even courses get 0.4 by
      // 0.62, odd ones 0.62 by 0.4. The swap makes the stones interlock around the corner.
      const long = course % 2 ? 0.62 : 0.4
      const short = course % 2 ? 0.4 : 0.62
      // Half a course is added to reach the middle of each one. With a wall height of 3 the
      // centres run from 0.25 to 2.75 above FLOOR, 0.5 apart, while the stones stay 0.44 high.
      const y = FLOOR + ((course + 0.5) * wallHeight) / courses
      const tone = mix(wall, 0xffffff, course % 2 ? 0.55 : 0.7)
      // Taking off half the stone's own size keeps the outer faces 0.07 beyond the wall for both
      // lengths, and so in front of the painted foot, which stands out by 0.03.
      b.box(long, 0.44, short, tone, x * (w / 2 + 0.07 - long / 2), y, z * (d / 2 + 0.07 - short / 2))
    }
  }
}

/** Lying logs that cross at the corners. */
export function logs(colour: number) {
  return ({ b, w, d, wallHeight }: Plan): void => {
    const log = (length: number) => new THREE.CylinderGeometry(0.2, 0.2, length, 7)
    for (let course = 0; course < 7; course++) {
      // Six gaps spread seven courses over any wall height. At a height of 3 they lie 0.45 apart,
      // just over the log's thickness of 0.4.
      const y = FLOOR + 0.25 + (course * (wallHeight - 0.3)) / 6
      const tone = course % 2 ? colour : times(colour, 0.88)
      for (const side of [-1, 1]) {
        b.add(log(w + 0.7), tone, matrix(0, y, side * (d / 2 + 0.05), 0, 0, Math.PI / 2))
        // The logs along z lie 0.12 higher than those along x, so that the ends, 0.35 past the
        // wall, cross at different heights.
        b.add(log(d + 0.7), tone, matrix(side * (w / 2 + 0.05), y + 0.12, 0, Math.PI / 2))
      }
    }
  }
}

/** Flat stones that show through the plaster. */
export function stones({ b, plaster, w, d }: Plan): void {
  for (let i = 0; i < 14; i++) {
    const width = 0.6 + 0.2 * (i % 3)
    // The remainders replace chance, so a plan gives the same pattern every time. The factor 7
    // visits the five rows in the order 0, 2, 4, 1, 3, which keeps neighbours in i off the same
    // row.
    const y = 0.8 + 0.55 * ((7 * i) % 5)
    // The remainder needs w above 1, and the one below needs d above 1.2.
    const across = 0.6 + ((1.13 * i) % (w - 1))
    b.box(width, 0.32, 0.08, times(plaster, 0.88), across - w / 2, y, d / 2 + 0.03)
    const along = 0.6 + ((1.37 * i) % (d - 1.2))
    // Odd stones go to the right wall and even ones to the left, because a remainder of 0 falls
    // through to -1.
    b.box(
      0.08,
      0.32,
      width,
      times(plaster, i % 2 ? 0.8 : 0.93),
      ((i % 2 || -1) * (w + 0.06)) / 2,
      y,
      along - d / 2,
    )
  }
}

/** Glowing cracks in the front, and embers on the chimney. */
export function embers({ glass, w, d, wallHeight, top }: Plan): void {
  glass.box(0.5, 0.18, 0.5, 0xff7a2f, 0.22 * w, top + 0.7 * 2.6 + 1, -0.18 * d)
  // between the shutters and the pillars
  const bends = [0, 0.14, -0.03, 0.12, 0.02, 0.1]
  // Six bends bound five pieces. Together they cover the wall from 0.15 to 0.85 of its height.
  const piece = (0.7 * wallHeight) / (bends.length - 1)
  for (const side of [-1, 1]) {
    // As the first bend is cut off, i points at the bend before this one, the lower end of the
    // piece.
    for (const [i, bend] of bends.slice(1).entries()) {
      const step = bend - bends[i]!
      // The length follows the slope between two bends, and the extra 0.04 closes the joints. Each
      // piece is thinner than the last, from 0.1 down to 0.052.
      const crack = new THREE.BoxGeometry(0.1 - 0.012 * i, Math.hypot(piece, step) + 0.04, 0.06)
      const x = side * (0.44 * w + (bend + bends[i]!) / 2)
      const y = FLOOR + 0.15 * wallHeight + (i + 0.5) * piece
      // A positive turn about z would tip the top towards -x, so the minus sign sends it the way
      // of the bend, and side mirrors it.
      glass.add(crack, 0xff8a3a, matrix(x, y, d / 2 + 0.04, 0, 0, -side * Math.atan2(step, piece)))
    }
  }
}

/** Leaning pillars that hold heavy walls. */
export function buttresses({ b, w, d, wall, wallHeight }: Plan): void {
  for (const [x, z] of CORNERS) {
    // Four segments make a square pillar with its edges on the axes. The eighth of a turn brings
    // its flat faces parallel to the walls.
    const pillar = new THREE.CylinderGeometry(0.24, 0.46, wallHeight, 4).rotateY(Math.PI / 4)
    b.add(pillar, times(wall, 0.8), matrix((x * w) / 2, FLOOR + wallHeight / 2, (z * d) / 2), { shade: 0.2 })
  }
}

/** A veranda on posts that stand in the water, with a railing on both sides of the door. */
export function stilts({ b, glass, w, d, top }: Plan): void {
  const wood = 0x5a4636
  const planks = 0x8a6c4e
  b.box(w + 0.9, 0.16, d + 1.1, planks, 0, FLOOR - 0.07, 0.1, 0, { jitter: 0.12 })
  for (const [x, z] of CORNERS) {
    b.cyl(0.18, 0.2, 2.2, wood, x * (w / 2 - 0.3), -0.6, z * (d / 2 - 0.3), 6)
    // From the lake bed at -1.7 up to top: with top at 4 the post is 5.7 long and its centre is at
    // 1.15.
    b.cyl(0.1, 0.13, top + 1.7, wood, x * (w / 2 + 0.3), (top - 1.7) / 2, z * (d / 2 + 0.4), 6)
  }
  for (const side of [-1, 1]) {
    b.cyl(0.1, 0.12, 2.7, wood, side * 1.3, 0, d / 2 + 0.5, 6)
    for (const y of [0.85, 1.25]) {
      // The rail runs from the post beside the door at 1.3 to the corner post at w / 2 + 0.3. It
      // needs w above 2 to have any length.
      b.box(w / 2 - 1, 0.07, 0.07, planks, side * (w / 4 + 0.8), y, d / 2 + 0.45)
    }
    b.cyl(0.012, 0.012, 0.5, wood, side * 0.45 * w, top - 0.45, d / 2 + 0.4, 4)
    glass.sphere(0.17, 0xfff0c0, side * 0.45 * w, top - 0.8, d / 2 + 0.4, 1, 1.15, 1, 8)
  }
}

/** Dark posts outside the corners, under a ring beam. */
export function posts({ b, w, d, wallHeight, top }: Plan): void {
  const wood = 0x5a2e2a
  for (const [x, z] of CORNERS) {
    b.box(0.32, wallHeight, 0.32, wood, x * (w / 2 + 0.05), FLOOR + wallHeight / 2, z * (d / 2 + 0.05))
  }
  b.box(w + 0.3, 0.3, d + 0.3, wood, 0, top, 0)
}

/** Ends of the roof beams, which stick out of the front. */
export function beamEnds({ b, d, top }: Plan): void {
  for (const x of [-2.8, -1.4, 0, 1.4, 2.8]) {
    const peg = new THREE.CylinderGeometry(0.08, 0.08, 0.6, 5)
    // The peg is laid along z and starts 0.05 inside the wall, so no gap shows behind it.
    b.add(peg, 0x7a5a3a, matrix(x, top - 0.3, d / 2 + 0.25, Math.PI / 2))
  }
}

/** A painted ribbon around a round wall. */
export function ribbon({ b, pal, w, d, top }: Plan): void {
  const band = new THREE.CylinderGeometry(1, 1, 0.34, 20, 1, true)
  // A unit cylinder is scaled to the half axes, so an oval house gets an oval band, 0.03 off the
  // wall.
  b.add(band, pal.roof, matrix(0, top - 0.55, 0, 0, 0, 0, w / 2 + 0.03, 1, d / 2 + 0.03))
  for (let i = 0; i < 20; i++) {
    const angle = (i * Math.PI) / 10
    const spot = new THREE.ConeGeometry(0.2, 0.3, 3)
    const [x, z] = [Math.sin(angle) * (w / 2 + 0.02), Math.cos(angle) * (d / 2 + 0.02)]
    // The scale of 0.2 along the cone's own z flattens it before the turn by angle lays it against
    // the band.
    b.add(spot, pal.accent, matrix(x, top - 0.55, z, 0, angle, 0, 1, 1, 0.2))
  }
}
