/** The arenas of stars, sun and crystals. */
import { mix, times } from '../../../engine/colour.ts'
import { lumpy, matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import { moving } from '../draft.ts'
import { block, type Prop, pane, place, toned } from '../parts.ts'
import { star } from '../star.ts'
import {
  besideDoor,
  besideLeader,
  channel,
  lamp,
  onStands,
  onWalls,
  scattered,
  type Theme,
  tree,
} from './hall.ts'

/**
 * Furnishes four arenas: a planetarium, a crystal grotto, a court of sundials and a hall of clouds
 * and mirrors. A theme takes the hall and hands prop builders to the helpers from hall.ts, which
 * put them in place. The builders add shapes around their own origin: lit ones to `solid`, ones
 * that keep their plain colour to `bright`, and light sources to `lamps`. The planetarium also
 * hangs up groups that turn, through `moving` and the place's animators.
 */
const GOLD = 0xe2b04a

const bigTelescope: Prop = ({ solid }) => {
  // One leg, turned about the upright axis: 2.09 is about a third of a full turn in radians.
  for (let i = 0; i < 3; i++)
    solid.add(
      new THREE.CylinderGeometry(0.04, 0.05, 1.2, 6).rotateX(0.42).translate(0, 0.55, 0.3),
      0x8a6444,
      matrix(0, 0, 0, 0, 2.09 * i),
    )
  // Shifts along the axis first and tilts afterwards, so that parts with the same tilt stay in
  // line. `at` is therefore measured along the tube: the body covers -0.15 to 0.95, and the gold
  // ring at 0.92 wraps its upper end.
  const tube = (top: number, foot: number, h: number, at: number) =>
    new THREE.CylinderGeometry(top, foot, h, 16).translate(0, at, 0).rotateX(0.8)
  solid.add(tube(0.2, 0.15, 1.1, 0.4), 0x47407a, matrix(0, 1.25, 0))
  solid.add(tube(0.22, 0.22, 0.12, 0.92), GOLD, matrix(0, 1.25, 0))
  solid.add(tube(0.09, 0.09, 0.5, -0.3), GOLD, matrix(0, 1.25, 0))
}

/** A piece of night sky with a constellation. */
const starChart =
  (seed: number): Prop =>
  ({ solid, bright, lamps }) => {
    block(solid, 4.5, 3.4, 0.1, GOLD, 0, 1.7, 0.03)
    bright.add(pane(4.2, 3.1, 0x161c52, 0x3a3a86), null, matrix(0, 0.15, 0.1))
    // The sine keeps y between 0.7 and 2.7, well inside the frame, which ends at 3.4. The seed
    // shifts the wave: with seed 0, point 1 lies at x -0.99 and y 2.45.
    const points = Array.from(
      { length: 6 },
      (_, i) => [0.66 * (i - 2.5), 1.7 + Math.sin(2.3 * i + 1.7 * seed)] as const,
    )
    for (const [i, [x, y]] of points.entries()) {
      bright.add(star(0.13, 0.05, 4), 0xfff2b0, matrix(x, y, 0.13))
      const next = points[i + 1]
      // The last star has no successor, so six stars get five lines.
      if (!next) continue
      // The line is a thin strip as long as the gap, centred between both stars and turned to
      // their slope. It lies at 0.12, behind the stars at 0.13 and before the sky at 0.1, so that
      // no two layers share a plane and flicker.
      const length = Math.hypot(next[0] - x, next[1] - y)
      bright.add(
        new THREE.PlaneGeometry(length, 0.018),
        0x9aa0e8,
        matrix((x + next[0]) / 2, (y + next[1]) / 2, 0.12, 0, 0, Math.atan2(next[1] - y, next[0] - x)),
      )
    }
    // The fractions of multiples of 0.618 and 0.414 scatter the dots without a random source, so a
    // seed gives the same sky again. With seed 0, dot 3 gets x = 3.9 * (0.854 - 0.5) = 1.38 and y
    // = 0.3 + 2.8 * 0.242 = 0.98.
    for (let i = 0; i < 26; i++)
      bright.add(
        new THREE.CircleGeometry(0.014 + 0.01 * (i % 3), 5),
        0xffffff,
        matrix(3.9 * (((i * 0.618 + seed * 0.3) % 1) - 0.5), 0.3 + 2.8 * ((i * 0.414) % 1), 0.115),
      )
    lamps.push(lamp(0xa8b0ff, 0.5, 5, 1.7, 1.2))
  }

export const planetarium: Theme = hall => {
  const { d } = hall
  channel(hall, 0x8a90f0, 0.5)
  // Globes get the even numbers, so i / 2 is whole and can index the four colours: 0, 2, 4 and 6
  // take them in turn, and 8 starts again.
  onStands(hall, 7, i =>
    i % 2 ? bigTelescope : globe([0xc79bff, 0x6ab0f0, 0xffc46a, 0x8ad0a8][(i / 2) % 4]!),
  )
  onWalls(hall, 4, 3.6, starChart)
  besideLeader(hall, 1, () => globe(0x5a8ad8, 1.9))
  besideDoor(hall, 0.7, () => bigTelescope)
  // planets circle over the leader
  const sun = moving(d, ({ bright }) => bright.sphere(0.62, 0xffe49a, 0, 0, 0, 1, 1, 1, 20))
  // The orbits copy this position, but the lamp further down repeats the numbers. Move both
  // together, or the light no longer comes from the sun.
  sun.position.set(0, 7, -15)
  for (const [i, [r, size, colour]] of (
    [
      [1.5, 0.2, 0xe88a6a],
      [2.4, 0.32, 0x6ab0f0],
      [3.5, 0.26, 0xc79bff],
      [4.6, 0.44, 0xf0c890],
    ] as const
  ).entries()) {
    // The planet sits at distance r from the group's origin, so turning the group carries it
    // around the ring. The radii leave room between neighbours: the third planet reaches out to
    // 3.76, and the ring of the fourth comes in to 3.87.
    const orbit = moving(d, ({ solid }) => {
      solid.add(new THREE.TorusGeometry(r, 0.018, 4, 48).rotateX(Math.PI / 2), GOLD)
      solid.sphere(size, colour, r, 0, 0, 1, 1, 1, 16)
      // The ring's inner radius is 0.66 - 0.07 = 0.59, which clears the planet's 0.44.
      if (i === 3)
        solid.add(
          new THREE.TorusGeometry(0.66, 0.07, 4, 24).rotateX(Math.PI / 2 - 0.4).scale(1, 0.3, 1),
          0xfff0c8,
          matrix(r, 0, 0),
        )
    })
    orbit.position.copy(sun.position)
    // The angle follows from t itself and not from the last frame, so a skipped frame causes no
    // drift. Outer planets are slower, 0.5 down to 0.2 radians per unit of t, and 1.7 * i keeps
    // them from starting in a row.
    d.place.animators.push(t => {
      orbit.rotation.y = (0.5 - 0.1 * i) * t + 1.7 * i
    })
  }
  d.lamps.push({ x: 0, y: 7, z: -15, colour: 0xffe0a0, power: 1, range: 10 })
  scattered(
    hall,
    34,
    i =>
      ({ bright }) =>
        bright.add(star(0.16, 0.06, 4), i % 3 ? 0xb8bcff : 0xfff0b0, matrix(0, 0.02, 0, -Math.PI / 2)),
  )
}

/**
 * Every measure is multiplied by `s`, so the parts keep touching at any size: the foot ends at
 * 0.2, the stem at 0.6, and there the ball begins, as 1.1 - 0.5 = 0.6.
 */
const globe =
  (colour: number, s = 1): Prop =>
  ({ solid }) => {
    solid.cyl(0.3 * s, 0.4 * s, 0.2 * s, 0x8a6444, 0, 0.1 * s, 0, 16)
    solid.cyl(0.06 * s, 0.08 * s, 0.4 * s, GOLD, 0, 0.4 * s, 0, 8)
    solid.sphere(0.5 * s, colour, 0, 1.1 * s, 0, 1, 1, 1, 22)
    // The right-hand matrix acts first: it pushes the lump out of the centre, then the left one
    // turns it around the ball. The middle lump reaches about 0.31 + 0.24 = 0.55, so just a
    // shallow cap rises above the radius of 0.5.
    for (let i = 0; i < 5; i++)
      solid.add(
        lumpy(new THREE.SphereGeometry(0.24 * s, 8, 6), 0.3, i),
        times(colour, 0.78),
        matrix(0, 1.1 * s, 0, 0, 1.3 * i).multiply(matrix(0, 0.12 * s * (i - 2), 0.31 * s)),
      )
    solid.add(new THREE.TorusGeometry(0.6 * s, 0.03 * s, 6, 30), GOLD, matrix(0, 1.1 * s, 0, 0, 0, 0.4))
  }

const cluster =
  (colour: number, s: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.add(
      lumpy(new THREE.DodecahedronGeometry(0.9 * s, 1), 0.25, 4, false),
      0x6e6590,
      matrix(0, 0.1 * s, 0, 0, 0, 0, 1.2, 0.5, 1),
      { shade: 0.3 },
    )
    // The first crystal is the tallest and stands upright in the middle. Later ones are shorter,
    // further out and lean more; steps of 2.4 radians keep neighbours in the count on different
    // sides.
    for (let i = 0; i < 7; i++) {
      const h = s * (2.3 - 0.24 * i)
      const r = s * (0.32 - 0.025 * i)
      const lean = matrix(0, 0.2 * s, 0, 0, 2.4 * i).multiply(matrix(0, 0, 0.09 * i * s, 0.13 * i))
      // The shaft ends at 0.745 * h and the tip starts there, 0.885 - 0.14. Both have radius `r`
      // and six sides at the joint, so change their numbers together or a gap opens.
      const shard = new THREE.CylinderGeometry(r, 0.7 * r, 0.75 * h, 6).translate(0, 0.37 * h, 0)
      const tip = new THREE.ConeGeometry(r, 0.28 * h, 6).translate(0, 0.885 * h, 0)
      // Tips 0, 3 and 6 glow, the others are lit like the shaft. The semicolon that starts the
      // next statement is needed, or its bracket would be read as a call on this one.
      solid.add(shard, mix(colour, 0xffffff, 0.13 * (i % 4)), lean, { shade: 0.45 })
      ;(i % 3 ? solid : bright).add(tip, mix(colour, 0xffffff, 0.45), lean)
    }
    lamps.push(lamp(colour, 0.9, 4.5 * s, 1.2 * s, 0.6))
  }

const rockFace: Prop = ({ solid }) => {
  // Centres are 1.7 apart and the rocks have a radius of 1.5 before scaling, so they overlap into
  // one face.
  for (let i = 0; i < 4; i++) {
    solid.add(
      lumpy(new THREE.DodecahedronGeometry(1.5, 1), 0.25, i + 2, false),
      times(0x6e6590, 0.85 + 0.12 * (i % 3)),
      matrix(1.7 * (i - 1.5), 0.5 * (i % 2), -0.5, 0, i, 0, 1.1, 1.3, 0.7),
      { shade: 0.3 },
    )
  }
}

export const crystalGrotto: Theme = hall => {
  const colours = [0xc79bff, 0x8ab8ff, 0xf0a0e0]
  channel(hall, 0xa878f0, 0.6)
  onWalls(hall, 5, 2.8, () => rockFace)
  // Sides -1 and 1 shift the index by 0 and 2, so the same number gets different colours: for i =
  // 1 they are entries 1 and 0.
  onStands(hall, 9, (i, side) => cluster(colours[(i + side + 1) % 3]!, i % 2 ? 0.6 : 0.95))
  // The index works for sides from -1 to 1; -1 takes the first colour and 1 the last.
  besideLeader(hall, 1.7, side => cluster(colours[side + 1]!, 1.65))
  besideDoor(hall, 1, () => cluster(0x8ab8ff, 1.1))
  scattered(hall, 22, i => ({ solid }) => {
    // Three neighbouring indices modulo 3 give each group all three colours. The centres are lower
    // than half a crystal's height, so the feet sink into the floor.
    for (let k = 0; k < 3; k++)
      solid.add(
        new THREE.OctahedronGeometry(0.13).scale(0.6, 1.3, 0.6),
        colours[(i + k) % 3]!,
        matrix(0.3 * Math.cos(2.1 * k), 0.08, 0.3 * Math.sin(2.1 * k), 0.4, k),
      )
  })
}

const obelisk: Prop = ({ solid, bright }) => {
  block(solid, 1, 0.3, 1, 0xd8a468, 0, 0.15, 0)
  // Four segments make a square shaft, and the eighth of a turn brings a flat side to the front.
  // It ends at 2.9, where the tip of the same radius sits.
  solid.add(new THREE.CylinderGeometry(0.3, 0.48, 2.6, 4).rotateY(Math.PI / 4), 0xf0cfa0, matrix(0, 1.6, 0))
  solid.add(new THREE.ConeGeometry(0.3, 0.45, 4).rotateY(Math.PI / 4), GOLD, matrix(0, 3.12, 0))
  // The number of segments grows with i: triangle, square, pentagon, hexagon. The step back of
  // 0.02 follows the slope of the shaft.
  for (let i = 0; i < 4; i++)
    bright.add(new THREE.CircleGeometry(0.08, i + 3), 0xc4562c, matrix(0, 0.9 + 0.45 * i, 0.36 - 0.02 * i))
}

const sunRelief: Prop = ({ solid, bright, lamps }) => {
  solid.add(new THREE.CylinderGeometry(1.1, 1.1, 0.14, 32).rotateX(Math.PI / 2), 0xf0cfa0, matrix(0, 0, 0.08))
  // Moved out before it is turned, so the ray swings around the disc's centre in steps of 30
  // degrees. Long rays start at 1.45 - 0.425 = 1.025, hidden under the rim at 1.1.
  for (let i = 0; i < 12; i++)
    solid.add(
      new THREE.ConeGeometry(0.2, i % 2 ? 0.5 : 0.85, 4).translate(0, 1.45, 0),
      i % 2 ? 0xe8964a : GOLD,
      matrix(0, 0, 0.1, 0, 0, (i * Math.PI) / 6),
    )
  bright.add(new THREE.CircleGeometry(0.72, 28), 0xffd98a, matrix(0, 0, 0.16))
  lamps.push(lamp(0xffd08a, 0.7, 5, 0, 1))
}

export const sundialCourt: Theme = hall => {
  channel(hall, 0xf0b850)
  onStands(hall, 9, i => (i % 2 ? tree(hall, 'cactus', 0.6) : obelisk))
  onWalls(hall, 5, 5.6, () => sunRelief)
  // the crest on the back wall is the middle of a great dial
  place(
    hall.d,
    ({ solid }) => {
      solid.add(new THREE.TorusGeometry(3.1, 0.22, 8, 48), GOLD, matrix(0, 5.5, 0.1))
      // The marks reach from 2.2 to 2.9 and so touch the ring's inner edge at 2.88. Numbers 0, 3,
      // 6 and 9 get the darker colour, at the quarters of the dial.
      for (let i = 0; i < 12; i++)
        solid.add(
          new THREE.BoxGeometry(0.24, 0.7, 0.2).translate(0, 2.55, 0),
          i % 3 ? 0xd88a4a : 0xc4562c,
          matrix(0, 5.5, 0.1, 0, 0, (i * Math.PI) / 6),
        )
    },
    0,
    -19.9,
  )
  besideLeader(hall, 0.9, () => obelisk)
  besideDoor(hall, 0.8, () => obelisk)
  scattered(hall, 20, i => ({ solid }) => {
    solid.add(
      new THREE.CircleGeometry(0.7, 10).rotateX(-Math.PI / 2),
      mix(0xf0cf98, 0xd89a5a, 0.18 * (i % 4)),
      matrix(0, 0.016, 0, 0, 0, 0, 1.5, 1, 0.6),
    )
  })
}

const cloud =
  (s: number): Prop =>
  ({ solid }) => {
    // Heights and radii are matched so that the flattened balls end close to the floor: 0.5 - 0.8
    // * 0.62 = 0.004 for the largest.
    for (const [x, y, z, r] of [
      [0, 0.5, 0, 0.62],
      [0.65, 0.36, 0.1, 0.45],
      [-0.68, 0.4, 0, 0.48],
      [0.2, 0.3, 0.45, 0.4],
      [-0.3, 0.28, 0.4, 0.36],
    ] as const) {
      solid.sphere(r * s, 0xffffff, x * s, y * s, z * s, 1.1, 0.8, 1, 14, { shade: 0.14 })
    }
  }

/** Holds a piece of the sky. */
const skyMirror: Prop = ({ solid, bright, lamps }) => {
  // The scaling has to follow the rotation: by then y runs across the face, so the disc becomes an
  // oval and keeps its thickness.
  solid.add(
    new THREE.CylinderGeometry(1.35, 1.35, 0.12, 40).rotateX(Math.PI / 2).scale(1, 1.45, 1),
    GOLD,
    matrix(0, 2, 0.05),
  )
  const glass = new THREE.CircleGeometry(1.2, 40).scale(1, 1.45, 1)
  bright.add(toned(glass, 0x7fb0f4, 0xffe6ee), null, matrix(0, 2, 0.13))
  for (const [x, y, r] of [
    [-0.35, 1.5, 0.3],
    [-0.02, 1.58, 0.22],
    [0.45, 2.7, 0.2],
    [0.22, 2.66, 0.15],
  ] as const) {
    bright.add(new THREE.CircleGeometry(r, 14).scale(1.3, 0.6, 1), 0xffffff, matrix(x, y, 0.15))
  }
  lamps.push(lamp(0xdce8ff, 0.5, 5, 2, 1.2))
}

const wing =
  (side: number): Prop =>
  ({ solid }) => {
    for (let i = 0; i < 8; i++) {
      // The shift equals half the quill's length, which leaves its foot at the origin, so the tilt
      // below hinges there.
      const quill = new THREE.SphereGeometry(1, 8, 6)
        .scale(0.18, 1.15 - 0.09 * i, 0.05)
        .translate(0, 1.15 - 0.09 * i, 0)
      solid.add(
        quill,
        i % 2 ? 0xffffff : 0xf6e2b0,
        matrix(side * 0.2 * i, -0.16 * i, 0.05 * i, 0, 0, -side * (0.35 + 0.17 * i)),
      )
    }
  }

export const skyMirrors: Theme = hall => {
  channel(hall, 0xa8d8ff, 0.5)
  onStands(hall, 9, i => cloud(i % 2 ? 0.8 : 1.15))
  onWalls(hall, 5, 2.9, () => skyMirror)
  // `side` sets both the place and the shape, which makes the two wings mirror each other.
  for (const side of [-1, 1]) place(hall.d, wing(side), 2.4 * side, -19.8, 0, 5.3)
  besideLeader(hall, 1.7, () => cloud(1.6))
  besideDoor(hall, 1.2, () => cloud(1.1))
  scattered(
    hall,
    20,
    i =>
      ({ bright }) =>
        bright.add(star(0.16, 0.06, 4), i % 2 ? GOLD : 0xffffff, matrix(0, 0.02, 0, -Math.PI / 2)),
  )
}
