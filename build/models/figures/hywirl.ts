/** A whirlwind that holds on to a kite. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { hoverer } from '../core/moves.ts'
import { type Pose, spice, sway } from '../core/pose.ts'
import { ball, half, plate, type Shape, stencil, tube, within } from '../core/shapes.ts'
import { clamp } from '../core/vector.ts'

/**
 * Models a floating creature from distance shapes hung on named bones, and gives it clips that
 * spin its lower body. One winding function both carves the funnel's grooves and places their
 * stain, so colour and relief stay aligned. The clips reach the bones by name: whirl turns the
 * funnel and reel swings the arm that carries the kite, so renaming a bone means renaming its key
 * in the poses.
 */
const threads = 2
/** How far a thread has wound round the upright axis at some height. */
const wound = (x: number, y: number, z: number) => Math.cos(threads * Math.atan2(x, z) + 24 * y)

/** A funnel with grooves like those of a screw. */
const funnel: Shape = {
  centre: [0, 0.28, 0],
  reach: 0.5,
  thin: 0.05,
  distance(x, y, z) {
    // The radius grows from 0.045 at a height of 0.05 to 0.345 at 0.5, and is held at these values
    // beyond.
    const radius = 0.045 + 0.3 * clamp((y - 0.05) / 0.45) ** 0.8
    // The winding moves the wall in or out by up to 0.035. Slope and grooves make the plain
    // difference larger than the true distance, so it is scaled down.
    return (Math.hypot(x, z) - radius - 0.035 * wound(x, y, z)) * 0.65
  },
}
const thread: Shape = {
  centre: [0, 0, 0],
  reach: 2,
  thin: 1,
  // Negative, and so inside, where the winding exceeds 0.1: the raised ridges, a little under half
  // of each turn.
  distance: (x, y, z) => 0.1 - wound(x, y, z),
}

const bolt = [
  [0.03, 0.13],
  [-0.085, -0.01],
  [-0.01, -0.01],
  [-0.06, -0.17],
  [0.095, 0.035],
  [0.02, 0.035],
  [0.09, 0.13],
] as const

/** Whole turns of the whirl in a clip, wobbling like a top. The head keeps still. */
const turning =
  (turns: number, tilt = 5) =>
  (at: number): Pose => ({ whirl: [tilt * Math.sin(Math.PI * at), -360 * turns * at, 0] })

/**
 * Whole turns, and a tilt that is zero at both ends, let the funnel finish a clip as it began.
 */
const whirling = spice(hoverer({ tempo: 1.2, beats: 6, weight: 1.2 }), {
  Flying_Idle: at => ({ ...turning(3)(at), reel: [sway(at, 8, 0.1), 0, sway(at, 6)] }),
  Fast_Flying: turning(1, 12),
  Headbutt: turning(2),
  Weapon: turning(3, 14),
  Jump: turning(2),
  HitReact: turning(1, 20),
  Dance: at => ({ ...turning(2, 16)(at), reel: [0, 0, -24 * Math.sin(Math.PI * at)] }),
  No: turning(1),
  // The spin runs out: half of the clip covers 270 of the 360 degrees. Meanwhile the funnel sinks
  // to 0.65 of its height and widens by a tenth.
  Death: at => ({
    whirl: {
      turn: [18 * at, -360 * (1 - (1 - at) ** 2), 0],
      size: [1 + 0.1 * at, 1 - 0.35 * at, 1 + 0.1 * at],
    },
  }),
})

export const hywirl = creature(
  'hywirl',
  { paints: { storm: 0x4326e6 }, clips: whirling, soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.44, 0])
    const head = body.bone('head', [0, 0.5, 0])
    head.add(ball([0, 0.7, 0], [0.29, 0.235, 0.26]))
    const hair = head.bone('hair', [0, 0.82, 0]).loose(0.3)
    const tufts = [
      [0.06, 0.05, 0.2, 0.16],
      [-0.1, 0.0, 0.06, 0.24],
      [-0.19, -0.02, -0.14, 0.14],
    ] as const
    for (const [x, z, dx, up] of tufts) {
      // The tip of a tuft: the first one starts at x 0.06 and ends its rise at x 0.26, height
      // 1.02, before the last knot bends outwards and down.
      const [tx, ty] = [x + dx, 0.86 + up]
      hair.add(
        tube(
          [x, 0.82, z, 0.09],
          [x + dx * 0.35, 0.84 + up * 0.75, z, 0.06],
          [tx, ty, z - 0.02, 0.032],
          [tx + 0.07, ty - 0.04, z - 0.02, 0.01],
        ),
        { melt: 0.04 },
      )
    }

    figure.mesh('Whirl', () => {
      const whirl = body.bone('whirl', [0, 0.3, 0])
      // The funnel's formula has no ends of its own, so two facing planes keep the part between
      // heights 0.04 and 0.53.
      const ends = within(half([0, 0.53, 0], [0, -1, 0]), half([0, 0.04, 0], [0, 1, 0]))
      whirl.add(within(funnel, ends, 0.06))
      figure.stain('storm', thread)
      whirl.part(plate(bolt, { at: [0, 0.01, 0], thick: 0.045, corners: true }), 'storm', 60)
    })

    const left = body.bone('armL', [0.26, 0.46, 0.08])
    left.part(tube([0.28, 0.46, 0.06, 0.06], [0.4, 0.42, 0.14, 0.055], [0.46, 0.5, 0.17, 0.045]), 'main', 120)
    const right = body.bone('reel', [-0.26, 0.46, 0.08])
    right.part(
      tube([-0.27, 0.46, 0.06, 0.06], [-0.4, 0.46, 0.14, 0.055], [-0.46, 0.57, 0.18, 0.05]),
      'main',
      120,
    )

    // Starts at the last knot of the right arm and hangs on its bone, so the kite follows when a
    // clip swings the arm.
    const kite = right.bone('kite', [-0.46, 0.57, 0.18]).loose(0.3)
    kite.part(
      tube([-0.46, 0.56, 0.18, 0.007], [-0.47, 0.78, 0.12, 0.007], [-0.54, 1.02, 0.05, 0.007]),
      'white',
      40,
    )
    const sail = [
      [0, 0.21],
      [0.165, 0.05],
      [0, -0.25],
      [-0.165, 0.05],
    ] as const
    const [at, turn] = [
      [-0.54, 1.09, 0.04],
      [-10, 16, 18],
    ] as const
    kite.part(plate(sail, { at, thick: 0.025, turn, corners: true }), 'storm', 90)
    // A rectangle from the sail's cross point outwards, placed with the same turn as the sail. Its
    // sides overshoot the outline, so opposite quarters turn white right up to the edge.
    const quarter = (x: number, y: number) =>
      stencil(
        [
          [0, 0.05],
          [x, 0.05],
          [x, y],
          [0, y],
        ],
        { at: [-0.54, 1.09, -0.1], turn, corners: true },
      )
    figure.restain('storm', 'white', quarter(0.3, 0.4), quarter(-0.3, -0.4))

    head.eyes([0.122, 0.725], { size: [0.07, 0.086] })
    head.both.draw(spot('storm', [0.205, 0.635], [0.04, 0.024]))
    head.bone('mouth', [0, 0.6, 0.25]).draw(stroke('black', 0.014, [-0.06, 0.64], [0, 0.61], [0.06, 0.64]))
  },
)
