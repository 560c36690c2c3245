/** A slime that would like to be hugged and puts corks on its spikes. */
import { creature } from '../core/creature.ts'
import { stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { hopper } from '../core/moves.ts'
import { act, type ClipSet, type Pose, spice, sway } from '../core/pose.ts'
import { upTo } from '../core/rotation.ts'
import { ball, tube } from '../core/shapes.ts'
import { lathe } from '../core/solids.ts'
import { add, scale, unit, type Vec } from '../core/vector.ts'

/** Directions of the spikes, their lengths, and whether a cork sits on the tip. */
const spikes: readonly (readonly [towards: Vec, length: number, corked?: boolean])[] = [
  [[0, 1, -0.1], 0.24],
  [[0.5, 1, 0.1], 0.2, true],
  [[-0.55, 1, 0], 0.22],
  [[1, 0.55, -0.1], 0.19],
  [[-1, 0.5, -0.1], 0.2, true],
  [[0.35, 0.75, -0.8], 0.2],
  [[-0.4, 0.7, -0.8], 0.2],
  [[0.9, 0.1, -0.75], 0.18, true],
  [[-0.9, 0.05, -0.75], 0.18],
  [[0, 0.2, -1], 0.2],
]

/**
 * The number in the name is the spike's place in the whole list, not a count of corks, so these
 * are cork1, cork4 and cork7. The figure names its bones in the same way, and the two must agree
 * for the clips to move them.
 */
const corks = spikes.flatMap(([towards, , corked], i) =>
  corked ? [[`cork${i}`, unit(towards)] as const] : [],
)

/** The corks on their way, 0 to 1; the new ones grow from nothing. */
const popped = (way: number, size = 1): Pose =>
  Object.fromEntries(corks.map(([name, towards]) => [name, { move: scale(towards, way * 0.6), size }]))

/**
 * In act() the first number of a pose is its share of the clip, as 0.72 in a clip of 0.55 shows.
 * In Weapon the corks fly out by 0.66, shrink to 0.02 at 0.7 and go home at that size by 0.74, so
 * the way back is hardly seen; the empty pose lets them grow again.
 */
const clips: ClipSet = {
  ...spice(hopper({ weight: 1.1, tempo: 0.9, swing: 0.5 }), {
    Idle: at => ({ arm: [0, 0, sway(at, 9, 0, 2)] }),
  }),
  // nobody has ever called it a hug
  Punch: act(0.55, [
    [0.32, { ...squash(0.06), body: [-8, 0, 0], head: [-6, 0, 0], arm: [0, 48, 14] }],
    [0.5, { ...squash(-0.05), body: [16, 0, 0], arm: [0, -40, 0] }],
    [0.72, { ...squash(0.1), ...eyes(0.2), body: [12, 0, 0], head: [8, 0, 0], arm: [0, -44, 0] }],
  ]),
  Weapon: act(0.6, [
    [0.36, { ...squash(0.24), ...eyes(0.4), head: [10, 0, 0], arm: [0, 20, -12] }],
    [0.44, { ...squash(-0.12), head: [-8, 0, 0], arm: [0, 30, 20] }],
    [0.66, { ...squash(-0.02), ...popped(1) }],
    [0.7, popped(1, 0.02)],
    [0.74, popped(0, 0.02)],
    [0.95, {}],
  ]),
}

export const spikyblob = creature('spikyblob', { paints: { cork: 0xd2955a }, clips, soft: 0.14 }, figure => {
  const body = figure.bone('body', [0, 0.06, 0])
  body.add(ball([0, 0.2, 0], [0.36, 0.2, 0.33]))
  for (const [x, z, size] of [
    [0.27, 0.1, 0.19],
    [-0.03, 0.22, 0.21],
    [-0.28, 0.06, 0.19],
    [-0.17, -0.22, 0.19],
    [0.2, -0.2, 0.19],
  ] as const) {
    // The centre's height equals the ball's upright radius, 0.045, so each of these lobes just
    // touches the ground at y 0.
    body.add(ball([x, 0.045, z], [size, 0.045, size]), { melt: 0.12 })
  }
  const head = body.bone('head', [0, 0.3, 0])
  const middle: Vec = [0, 0.45, 0]
  head.add(ball(middle, [0.36, 0.29, 0.33]), { melt: 0.16 })
  for (const [i, [towards, length, corked]] of spikes.entries()) {
    const way = unit(towards)
    // The root lies inside the head: each factor is 0.04 less than the head's radius on that axis.
    // For the first spike the root is about [0, 0.699, -0.029] and the tip, 0.24 further on, about
    // [0, 0.938, -0.053].
    const root = add(middle, [way[0] * 0.32, way[1] * 0.25, way[2] * 0.29])
    const tip = add(root, scale(way, length))
    head.add(tube([...root, 0.085], [...add(root, scale(way, length * 0.5)), 0.05], [...tip, 0.012]), {
      paint: 'white',
      melt: 0.03,
    })
    if (corked) {
      // The profile runs from 0.075 below the tip to 0.035 above it, so the cork swallows the
      // point. upTo() lays its axis along the spike.
      const cork = lathe(
        [
          [0.052, -0.075],
          [0.06, -0.06],
          [0.066, 0.02],
          [0.058, 0.035],
        ],
        { at: tip, sides: 14, turn: upTo(way) },
      )
      // A bone of its own at the tip lets `popped` move and shrink the cork while the spike stays.
      head.bone(`cork${i}`, tip).solid(cork, 'cork')
    }
  }
  const arm = body.both.bone('arm', [0.3, 0.32, 0.12])
  // The arm goes out to the side, then forwards and up, and is thicker again at the end, 0.078
  // after 0.065, which makes a hand.
  arm.add(tube([0.29, 0.32, 0.12, 0.08], [0.4, 0.33, 0.25, 0.065], [0.4, 0.42, 0.37, 0.078]), { melt: 0.06 })

  head.eyes([0.125, 0.5], { size: [0.076, 0.092], lid: 0.26, mood: 13 })
  // The ends lie 0.018 below the middle, so the corners of the mouth turn down.
  head.bone('mouth', [0, 0.38, 0.3]).draw(stroke('black', 0.016, [-0.05, 0.362], [0, 0.38], [0.05, 0.362]))
})
