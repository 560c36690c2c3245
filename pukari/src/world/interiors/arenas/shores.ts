/** Arenas of water, whether it flows, waits or is frozen. */
import { mix, times } from '../../../engine/colour.ts'
import { lumpy, matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import { block, type Prop, place } from '../parts.ts'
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

const coral =
  (colour: number, s: number): Prop =>
  ({ solid }) => {
    for (let i = 0; i < 7; i++) {
      const h = s * (0.8 + 0.4 * ((i * 0.618) % 1))
      const branch = new THREE.CylinderGeometry(0.05 * s, 0.11 * s, h, 7).translate(0, h / 2, 0)
      // The matrix on the right acts first: a branch is tilted, then turned about the upright
      // axis. The tilt grows from 0.15 to 0.69 radians, so the first branch stands steepest and
      // the last leans farthest.
      const lean = matrix(0, 0, 0, 0, 0.9 * i).multiply(matrix(0, 0, 0, 0.15 + 0.09 * i))
      solid.add(branch, colour, lean, { shade: 0.3 })
      // Raised by `h` and given the same `lean`, the pale knob lands on the tip of its branch.
      solid.add(new THREE.SphereGeometry(0.1 * s, 8, 6).translate(0, h, 0), mix(colour, 0xffffff, 0.35), lean)
    }
  }

/** An open clam; what lies in it shines. */
const clam =
  (shell: number, s: number): Prop =>
  ({ solid, bright, lamps }) => {
    // Draws one shell as a fan of nine ribs, up to 1.24 radians to either side. `open` is
    // premultiplied and so acts last, tipping the whole fan about the prop's origin; a negative
    // angle lifts its front.
    const half = (open: number, tone: number) => {
      for (let i = 0; i < 9; i++) {
        const angle = (i - 4) * 0.31
        // Moved forward by its own half length, the rib starts at the hinge, so that turning it by
        // `angle` spreads the fan from there.
        const rib = new THREE.SphereGeometry(0.5 * s, 8, 6).scale(0.34, 0.16, 1).translate(0, 0, 0.5 * s)
        solid.add(
          rib,
          i % 2 ? tone : times(tone, 1.1),
          matrix(0, 0.15 * s, -0.35 * s, 0, angle).premultiply(matrix(0, 0, 0, open)),
        )
      }
    }
    half(0, shell)
    half(-1.1, mix(shell, 0xffffff, 0.3))
    bright.sphere(0.21 * s, 0xfff6ee, 0, 0.36 * s, 0.2 * s, 1, 1, 1, 18)
    lamps.push(lamp(0xffeedd, 0.6, 3, 0.5 * s, 0.6))
  }

const fishingNet: Prop = ({ solid }) => {
  for (let i = 0; i <= 8; i++) {
    const x = 0.36 * (i - 4)
    // Two strips cross at each step, leaning half a radian to either side, and together they form
    // the diamonds of the net.
    for (const lean of [-0.5, 0.5])
      solid.add(new THREE.BoxGeometry(0.025, 2.5, 0.02), 0xc8b48a, matrix(x, 1.2, 0.08, 0, 0, lean))
  }
  for (let i = 0; i < 7; i++)
    solid.sphere(
      0.1,
      i % 2 ? 0xff8f7a : 0xffffff,
      0.55 * (i - 3),
      2.25 - 0.05 * (i - 3) ** 2,
      0.14,
      1,
      1,
      1,
      9,
    )
}

export const shells: Theme = hall => {
  channel(hall, 0x5fd0f0, 0.5)
  const corals = [0xff8f7a, 0xf4a6c8, 0xffc46a]
  // The test for palms comes first, at 2, 6 and 10. Of the rest, odd spots get coral and 0, 4 and
  // 8 a clam. `side + 1` is 0 or 2, so the index can't be negative and the two stands differ in
  // colour.
  onStands(hall, 11, (i, side) =>
    i % 4 === 2
      ? tree(hall, 'palm', 0.62)
      : i % 2
        ? coral(corals[(i + side + 1) % 3]!, 1)
        : clam(0xf6d8c8, 0.7),
  )
  onWalls(hall, 5, 3.6, () => fishingNet)
  besideLeader(hall, 1.3, () => clam(0xffb8a4, 1.7))
  besideDoor(hall, 0.9, side => coral(corals[side + 1]!, 1.5))
  // Sand falls on multiples of three, which `scattered` puts near the leader and the door, while
  // starfish lie along the channels. `i % 3` is 1 or 2 here, so the first colour doesn't occur
  // among them.
  scattered(hall, 30, i => (i % 3 ? starfish(corals[i % 3]!) : sand))
}

const starfish =
  (colour: number): Prop =>
  ({ solid }) => {
    for (let i = 0; i < 5; i++)
      solid.add(
        new THREE.SphereGeometry(0.13, 7, 5).scale(0.4, 0.25, 1).translate(0, 0.03, 0.12),
        colour,
        matrix(0, 0, 0, 0, 1.257 * i),
      )
  }

const sand: Prop = ({ solid }) => {
  solid.add(
    new THREE.CircleGeometry(0.9, 12).rotateX(-Math.PI / 2).scale(1, 1, 0.6),
    0xf0deb0,
    matrix(0, 0.016, 0),
  )
}

/** The moon as it looks on one of its nights: `lit` runs from -1, waxing, over 0, full, to 1, waning. */
const moonPhase =
  (lit: number): Prop =>
  ({ solid, bright, lamps }) => {
    solid.add(
      new THREE.CylinderGeometry(0.8, 0.8, 0.08, 28).rotateX(Math.PI / 2),
      0x4a5688,
      matrix(0, 0, 0.06),
    )
    const outline = new THREE.Shape()
    // Half the width of the inner edge, as a share of the radius: 1 gives the full disc, 0 a half
    // moon, and below 0 the edge bends back and leaves a crescent.
    const edge = 1 - 2 * Math.abs(lit)
    const points = Array.from({ length: 33 }, (_, i) => (i / 16) * Math.PI)
    outline.setFromPoints(
      points.map(angle => {
        // Up to π the points follow the round rim on the right; after that the sine is negative
        // and `edge` squeezes them into the inner curve. For `lit` above 0 the shape is mirrored,
        // so its light is on the left.
        const x = 0.68 * Math.sin(angle) * (angle > Math.PI ? edge : 1)
        return new THREE.Vector2(lit > 0 ? -x : x, 0.68 * Math.cos(angle))
      }),
    )
    // The dark disc's front is at 0.1, so the lit part lies 5 millimetres before it.
    bright.add(new THREE.ShapeGeometry(outline), 0xf2f4ff, matrix(0, 0, 0.105))
    lamps.push(lamp(0xc8d4ff, 0.55, 4.5, 0, 1))
  }

const tidePool =
  (r: number): Prop =>
  ({ solid, bright }) => {
    bright.add(new THREE.CircleGeometry(r, 16).rotateX(-Math.PI / 2), 0x4a78c8, matrix(0, 0.02, 0))
    bright.add(
      new THREE.RingGeometry(0.45 * r, 0.5 * r, 20).rotateX(-Math.PI / 2),
      0x9ac0f4,
      matrix(0.15 * r, 0.024, 0),
    )
    for (let i = 0; i < 11; i++)
      solid.add(
        lumpy(new THREE.IcosahedronGeometry(0.17, 1), 0.2, i),
        0x6a7398,
        matrix(r * Math.cos(0.57 * i), 0.04, r * Math.sin(0.57 * i), 0, i, 0, 1.2, 0.7, 1),
      )
  }

export const tides: Theme = hall => {
  const { d } = hall
  channel(hall, 0x4a7ae0, 0.6)
  // Dividing by 3.4 instead of 3 keeps the ends at ±0.88, where a thin crescent remains. At ±1 the
  // shape would have no area left. The fourth moon, `i` = 3, is full.
  onWalls(hall, 7, 5.4, i => moonPhase((i - 3) / 3.4))
  onStands(hall, 9, i => (i % 2 ? coral(0x9aa6e8, 0.9) : clam(0xd0d8f4, 0.7)))
  // the bay's own arch stands over the leader
  place(
    d,
    ({ solid, bright, lamps }) => {
      // An arc of π is half a ring, with its feet on the floor 6.6 metres to either side of the
      // middle.
      solid.add(new THREE.TorusGeometry(6.6, 0.5, 10, 40, Math.PI), 0xc8d0ec, matrix(0, 0, 0), {
        jitter: 0.06,
      })
      bright.add(new THREE.TorusGeometry(6.05, 0.07, 6, 40, Math.PI), 0xe6ecff, matrix(0, 0, 0.3))
      lamps.push({ x: 0, y: 6, z: 2, colour: 0xb8c8ff, power: 0.8, range: 11 })
    },
    0,
    -18.6,
  )
  // Keeps people from walking through the feet of the arch, so these numbers must follow its
  // radius and place.
  for (const side of [-1, 1]) d.place.grid.block(6.6 * side, -18.6, 0.6, 0.6)
  besideLeader(hall, 1.3, () => tidePool(1.2))
  besideDoor(hall, 1.1, () => tidePool(0.9))
  scattered(hall, 22, i => (i % 2 ? starfish(0xc8d0ff) : sand))
}

const ICE = 0xbfeaff

const spikes =
  (s: number): Prop =>
  ({ solid }) => {
    for (let i = 0; i < 6; i++) {
      const h = s * (2 - 0.24 * i)
      const spike = new THREE.CylinderGeometry(0.001, 0.24 * s, h, 5).translate(0, h / 2, 0)
      // The first spike stands upright in the middle. Each further one is shorter, farther out and
      // more tilted, until the sixth, 0.8 `s` long, stands 0.6 `s` out and leans by half a radian.
      // The outer turn of 1.9 spreads them around.
      solid.add(
        spike,
        mix(ICE, 0xffffff, 0.16 * (i % 4)),
        matrix(0, 0, 0, 0, 1.9 * i).multiply(matrix(0, 0, 0.12 * i * s, 0.1 * i)),
        { shade: 0.25 },
      )
    }
    // The upper half of a sphere, pressed to a mound around the feet of the spikes. A sweep of 7
    // goes past the full turn of about 6.28, so no gap is left.
    solid.add(
      new THREE.SphereGeometry(0.8 * s, 14, 6, 0, 7, 0, Math.PI / 2),
      0xffffff,
      matrix(0, 0, 0, 0, 0, 0, 1.1, 0.26, 1),
    )
  }

/** Under a beam of frost. */
const icicles: Prop = ({ solid }) => {
  block(solid, 4.2, 0.24, 0.4, 0xffffff, 0, 0, 0.16, 0, 0.1)
  for (let i = 0; i < 13; i++) {
    const h = 0.5 + 1.3 * ((i * 0.618) % 1)
    // Turned tip down and lowered by half its length, the cone hangs from its broad end, so
    // differing lengths still share one upper edge. At -0.08 that edge is hidden in the beam,
    // which reaches down to -0.12.
    solid.add(
      new THREE.ConeGeometry(0.09, h, 6).rotateX(Math.PI).translate(0, -h / 2, 0),
      mix(ICE, 0xffffff, 0.2 * (i % 3)),
      matrix(0.32 * (i - 6), -0.08, 0.2),
    )
  }
}

const drift =
  (s: number): Prop =>
  ({ solid }) => {
    solid.add(
      lumpy(new THREE.SphereGeometry(s, 12, 6, 0, 7, 0, Math.PI / 2), 0.15, 4),
      0xf6fbff,
      matrix(0, 0, 0, 0, 0, 0, 1.3, 0.12, 0.8),
    )
  }

export const glacier: Theme = hall => {
  channel(hall, 0x9fe6ff, 0.45)
  onStands(hall, 9, i => (i % 2 ? spikes(0.75) : tree(hall, 'snowpine', 0.55)))
  onWalls(hall, 6, 7.4, () => icicles)
  besideLeader(hall, 1.3, () => spikes(1.7))
  besideDoor(hall, 1, () => spikes(1))
  scattered(hall, 24, i => drift(0.5 + 0.15 * (i % 4)))
  hall.d.lamps.push({ x: 0, y: 6, z: -15, colour: 0xc8f0ff, power: 0.6, range: 12 })
}
