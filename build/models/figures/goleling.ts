/** A small, smooth pebble with arms and legs, under a paper boat. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, type Clip, type ClipSet, loop, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { ball, block, tube, within } from '../core/shapes.ts'
import { folded } from '../core/solids.ts'
import { smoothstep, type Vec } from '../core/vector.ts'

/** One sheet of paper: bows, keel and rim, and the peak that stands up between them. */
const hull: readonly Vec[] = [
  [-0.33, 0.17, 0],
  [0.33, 0.17, 0],
  [-0.18, -0.11, 0],
  [0.18, -0.11, 0],
  [-0.12, 0.045, 0.13],
  [0.12, 0.045, 0.13],
  [-0.12, 0.045, -0.13],
  [0.12, 0.045, -0.13],
]
/**
 * Each triple names three points of the hull, counterclockwise as seen from outside; reversing one
 * would turn that face inward. The last two close the top between the four rim points, so the hull
 * is a closed solid.
 */
const planks = [
  [0, 2, 4],
  [2, 3, 5],
  [2, 5, 4],
  [3, 1, 5],
  [0, 6, 2],
  [2, 7, 3],
  [2, 6, 7],
  [3, 7, 1],
  [0, 4, 6],
  [1, 7, 5],
  [4, 5, 7],
  [4, 7, 6],
] as const
const peak: readonly Vec[] = [
  [0, 0.27, 0],
  [-0.14, 0.03, 0.07],
  [0.14, 0.03, 0.07],
  [0.14, 0.03, -0.07],
  [-0.14, 0.03, -0.07],
]
/**
 * Four sides and no floor: the foot of the peak lies at 0.03, just below the hull's top at 0.045,
 * which hides the open underside.
 */
const slopes = [
  [0, 1, 2],
  [0, 2, 3],
  [0, 3, 4],
  [0, 4, 1],
] as const

/** Everything drawn in and rolled by an angle; only the boat stays afloat. */
const rolled = (angle: number, tucked = 1): Pose => ({
  body: [angle, 0, 0],
  boat: [-angle, 0, 0],
  arm: { size: 1 - 0.9 * tucked, move: [-0.03 * tucked, 0.01 * tucked, -0.03 * tucked] },
  leg: { size: 1 - 0.9 * tucked },
})

/**
 * The empty act supplies the other fields of a clip; `at` comes after the spread because it has to
 * replace the one from there.
 */
const tumble: Clip = {
  ...act(0.6, []),
  // The limbs are in by 0.2 and come out again from 0.75, while the full turn runs from 0.12 to
  // 0.85. About halfway the body stands at 180 degrees with its limbs at a tenth of their size.
  at: at => rolled(360 * smoothstep(0.12, 0.85, at), smoothstep(0, 0.2, at) - smoothstep(0.75, 1, at)),
  isLimp: true,
}
/** Flat over the water, as it was once taught by a child. */
const skip: Clip = {
  ...act(0.6, []),
  isLimp: true,
  at: at => {
    // Rises from 0.15 to 0.35, stays at 1 and falls from 0.7 to 0.9; it scales the flattening, the
    // spread arms and the drawn-in legs alike.
    const flight = smoothstep(0.15, 0.35, at) * (1 - smoothstep(0.7, 0.9, at))
    const spin = 360 * smoothstep(0.1, 0.85, at)
    // The absolute sine makes two hops, highest at 0.25 and 0.75, touching down at 0.5. The boat
    // turns back by the same spin as the body, so its bow keeps its heading.
    return {
      root: {
        move: [0, 0.08 * Math.abs(Math.sin(at * 2 * Math.PI)), 0],
        size: [1 + 0.1 * flight, 1 - 0.16 * flight, 1 + 0.1 * flight],
      },
      body: { turn: [0, spin, 0] },
      boat: [0, -spin, 0],
      arm: [0, 55 * flight, -12 * flight],
      leg: { size: 1 - 0.5 * flight, move: [0, 0.06 * flight, 0] },
    }
  },
}
/** A boat makes a good roof. */
const duck = act(0.5, [
  [
    0.25,
    {
      ...squash(0.14),
      ...eyes(0.12),
      body: [-6, 0, 0],
      hat: { turn: [20, 0, 0], move: [0, -0.13, 0.15], size: 1.3 },
      arm: [-10, 0, -30],
    },
  ],
  [0.7, { ...squash(0.06), hat: { turn: [10, 0, 0], move: [0, -0.08, 0.09], size: 1.2 }, arm: [-6, 0, -20] }],
])
/**
 * A clip of its own, not the curve of the same name that the pose module offers. The boat leans
 * back 9 of the body's 17 degrees and so tilts only by 8.
 */
const swell = act(0.6, [
  [0.2, { ...squash(0.08), body: [0, 0, 17], boat: [0, 0, -9], arm: [0, 50, -16] }],
  [0.42, { ...squash(-0.08), ...eyes(0.4), arm: [0, 60, -44], root: { move: [0, 0.05, 0] } }],
  [0.66, { ...squash(0.08), body: [0, 0, -17], boat: [0, 0, 9], arm: [0, 50, -16] }],
  [0.85, { arm: [0, 24, -8] }],
])
const hide = act(0.6, [
  [0.2, { body: [4, 10, 0], arm: [-8, 0, -46] }],
  [0.45, { body: [8, -12, 0], arm: [-8, 0, -50] }],
  [0.7, { body: [8, 8, 0], arm: [-8, 0, -46] }],
])
const common = tempered(biped({ tempo: 1.25, weight: 0.7 }), { arm: 0.4 })
const shy: ClipSet = {
  ...spice(common, {
    // looks away, peeks, and brings its fingertips together
    Idle: at => {
      // Fully turned away from 0.22 to 0.5, and back in front by 0.6, when the fingers are already
      // tapping.
      const away = smoothstep(0.1, 0.22, at) * (1 - smoothstep(0.5, 0.6, at))
      // Four waves to a round, of which only the upper halves count and only after 0.5. That
      // leaves two taps, at their peaks near 0.56 and 0.81.
      const tap = Math.max(0, Math.sin(at * 8 * Math.PI)) * smoothstep(0.5, 0.56, at) * (at < 0.93 ? 1 : 0)
      return {
        body: [5 * away, -20 * away, 0],
        arm: [0, 9 * tap, 0],
        boat: [sway(at, 3), 0, sway(at, 4, 0.2)],
      }
    },
    // The hat lifts off later than the body and settles by 0.95, as if it weighed nothing.
    Jump: at => ({
      hat: { move: [0, 0.14 * smoothstep(0.3, 0.6, at) * (1 - smoothstep(0.7, 0.95, at)), 0] },
    }),
    // The square lets the boat start slowly and slide faster; it ends tipped by 34 degrees.
    Death: at => ({ hat: { turn: [0, 0, -34 * at * at], move: [0.12 * at * at, -0.03 * at * at, 0] } }),
  }),
  Run: { ...loop(0.6, at => rolled(360 * at)), isLimp: true },
  Punch: tumble,
  Weapon: skip,
  HitReact: duck,
  Dance: swell,
  No: hide,
}
// Replaces the clip by a copy with its own rate, so the object that came out of `spice` stays as
// it was.
shy['Idle'] = { ...shy['Idle']!, rate: 12 }

export const goleling = creature(
  'goleling',
  { paints: { brook: 0x1f9be0 }, clips: shy, soft: 0.08 },
  figure => {
    // One point serves as the ball's middle and as the hinge of both body and boat. Only so does
    // turning the boat back cancel the roll; with separate hinges the boat would circle the stone.
    const pebble = [0, 0.37, 0] as const
    const body = figure.bone('body', pebble)
    body.add(ball(pebble, [0.38, 0.31, 0.34], [0, 0, -5]))
    const leg = body.both.bone('leg', [0.13, 0.12, 0.02])
    leg.add(ball([0.13, 0.05, 0.06], [0.075, 0.05, 0.105], [0, -20, 0]), { melt: 0.03 })
    const arm = body.both.bone('arm', [0.25, 0.27, 0.2])
    arm.add(tube([0.25, 0.28, 0.18, 0.04], [0.2, 0.225, 0.31, 0.042], [0.075, 0.245, 0.365, 0.034]), {
      melt: 0.03,
    })
    // The tips end 0.005 short of the middle on either side, so the 9 degrees of the idle clip are
    // enough to bring them together.
    arm.add(tube([0.075, 0.245, 0.365, 0.03], [0.025, 0.265, 0.385, 0.02]), { melt: 0.02 })

    // veins of quartz, as in the stones that one keeps
    const rind = ball(pebble, [0.385, 0.315, 0.345], [0, 0, -5])
    // One broad vein and a thin one beside it. The rind is 0.005 larger than the body on every
    // axis, so it takes in the whole surface of the stone but little of the limbs.
    for (const [x, thick] of [
      [0.25, 0.05],
      [0.17, 0.02],
    ] as const) {
      figure.restain('main', 'white', within(rind, block([x, 0.37, 0], [thick, 1, 1], 0.005, [0, 10, 22])))
    }

    const boat = body.bone('boat', pebble)
    // Two bones, two duties: `boat` undoes the roll about the middle of the stone, `hat` tips and
    // lifts the paper about a point near its keel.
    const hat = boat.bone('hat', [0, 0.66, 0]).loose(0.1)
    // Hull and peak share this one placement, or they would come apart.
    const place = { at: [0.01, 0.73, 0], turn: [0, -10, -6] } as const
    hat.solid(folded(hull, planks, place), 'brook')
    hat.solid(folded(peak, slopes, place), 'white')

    body.eyes([0.125, 0.43], { size: [0.07, 0.085] })
    body.both.draw(stroke('black', 0.014, [0.075, 0.56], [0.13, 0.55], [0.175, 0.525]))
    body.bone('mouth', [0, 0.33, 0.3]).draw(stroke('black', 0.012, [-0.022, 0.33], [0, 0.336], [0.022, 0.33]))
    body.both.draw(spot('brook', [0.225, 0.35], [0.036, 0.022]))
  },
)
