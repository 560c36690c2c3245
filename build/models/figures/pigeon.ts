/** A pigeon with a tie that nods to everything. */
import { creature } from '../core/creature.ts'
import { hoverer } from '../core/moves.ts'
import { type Pose, spice } from '../core/pose.ts'
import { ball, block, half, plate, tube, within } from '../core/shapes.ts'

/**
 * Runs once round the wing; beyond the outermost point x jumps out and in again, which cuts the
 * tips of the feathers.
 */
const feathers = [
  [-0.05, 0.08],
  [0.12, 0.14],
  [0.3, 0.15],
  [0.385, 0.08],
  [0.31, 0.04],
  [0.35, -0.04],
  [0.25, -0.05],
  [0.26, -0.13],
  [0.14, -0.11],
  [0.11, -0.18],
  [-0.05, -0.12],
] as const

/** Thrusts the head forward and down, as pigeons walk. */
const nod = (at: number, times: number, reach = 1): Pose => {
  // The squared sine gives `times` bumps between 0 and `reach` and is flat at both ends, so with
  // whole `times` a clip starts and ends without a jerk. With 3 times, the middle of the clip
  // (0.5) is the top of the second nod: 20 degrees at reach 1. The tie turns the other way
  // meanwhile.
  const by = reach * Math.sin(Math.PI * at * times) ** 2
  return { head: { turn: [20 * by, 0, 0], move: [0, -0.02 * by, 0.05 * by] }, tie: [-6 * by, 0, 0] }
}

/** Keeps the tie out of the chest when the bird leans back. */
const flying = (at: number): Pose => ({ tie: [-34 * Math.sin(Math.PI * at), 0, 0] })

/**
 * The extra poses touch just the head and the tie.
 */
const agreeing = spice(hoverer({ tempo: 1.05, beats: 9, flutter: 5, weight: 1.1 }), {
  // waits for the next thing that it can agree to
  Flying_Idle: at => (at < 0.3 ? {} : nod((at - 0.3) / 0.7, 3)),
  Fast_Flying: at => nod(at, 2, 0.7),
  Weapon: at => flying(at),
  Jump: at => flying(at),
  HitReact: at => flying(at),
  Dance: at => nod(at, 3, 1.2),
  // even to a no
  No: at => nod(at, 3, 1.3),
})

export const pigeon = creature(
  'pigeon',
  { paints: { emerald: 0x14b486 }, clips: agreeing, soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.36, 0])
    body.add(ball([0, 0.37, 0.02], [0.29, 0.28, 0.3]))
    body.add(tube([0, 0.34, -0.18, 0.17], [0, 0.3, -0.34, 0.08]), { melt: 0.1 })
    // Places are given in the space of the whole figure, not from the parent bone: the head turns
    // about y 0.6, inside the neck tube that joins it to the body.
    const head = body.bone('head', [0, 0.6, 0.06])
    head.add(tube([0, 0.54, 0.04, 0.17], [0, 0.68, 0.06, 0.13]), { melt: 0.1 })
    head.add(ball([0, 0.8, 0.07], [0.205, 0.19, 0.195]), { melt: 0.06 })

    // Two tilted planes leave a collar between them that widens to the front: at z 0 it goes from
    // 0.585 to 0.685, at z 0.2 from 0.525 to 0.665. The ball keeps the stain near the neck.
    const neck = within(half([0, 0.585, 0], [0, 1, 0.3]), half([0, 0.685, 0], [0, -1, -0.1]))
    figure.stain('emerald', within(neck, ball([0, 0.62, 0.05], 0.26)))

    const wing = body.both.bone('wing', [0.22, 0.48, -0.02])
    wing.add(plate(feathers, { at: [0.25, 0.46, -0.03], thick: 0.045, turn: [0, 20, 16] }), { melt: 0.03 })
    // Both bars share the turn of the wing, so they run straight across it, and they are deep
    // enough to colour both faces.
    for (const x of [0.42, 0.52])
      figure.both.restain('main', 'black', block([x, 0.48, -0.08], [0.03, 0.5, 0.4], 0.002, [0, 20, 16]))

    const tail = body.bone('tail', [0, 0.3, -0.32]).loose(0.2)
    const fan = [
      [0, -0.05],
      [0.06, 0.02],
      [0.15, 0.16],
      [0.06, 0.15],
      [0, 0.2],
      [-0.06, 0.15],
      [-0.15, 0.16],
      [-0.06, 0.02],
    ] as const
    // The fan is drawn upright and then laid back by 75 degrees, so its length of 0.2 reaches
    // about 0.19 backwards and 0.05 up.
    tail.add(plate(fan, { at: [0, 0.29, -0.36], thick: 0.04, turn: [-75, 0, 0] }), { melt: 0.03 })

    const leg = body.both.bone('leg', [0.1, 0.14, 0]).loose(0.4)
    leg.part(tube([0.1, 0.14, 0, 0.024], [0.105, 0.05, -0.02, 0.022]), 'black', 40)
    // Each toe begins with the place and thickness at which the shin ends, so no step shows at the
    // joint.
    for (const x of [0.06, 0.105, 0.15])
      leg.part(tube([0.105, 0.05, -0.02, 0.022], [x, 0.02, 0.06, 0.018]), 'black', 40)

    const beak = head.bone('mouth', [0, 0.76, 0.24])
    beak.part(tube([0, 0.76, 0.23, 0.045], [0, 0.75, 0.31, 0.032], [0, 0.725, 0.355, 0.012]), 'black', 120)
    head.both.part(ball([0.02, 0.785, 0.27], [0.026, 0.02, 0.03]), 'white', 50)

    const tip = [
      [0, 0.03],
      [0.11, 0.05],
      [0.07, -0.07],
    ] as const
    body.both.part(
      plate(tip, { at: [0.012, 0.555, 0.27], thick: 0.025, turn: [-32, 14, -8], corners: true }),
      'white',
      40,
    )
    // Hangs from the body, so a nodding head does not drag it along; the clips turn it by its own
    // name.
    const tie = body.bone('tie', [0, 0.56, 0.24]).loose(0.1)
    const blade = [
      [-0.03, 0],
      [0.03, 0],
      [0.07, -0.25],
      [0, -0.33],
      [-0.07, -0.25],
    ] as const
    tie.part(
      plate(blade, { at: [0, 0.52, 0.31], thick: 0.03, turn: [-3, 0, 0], corners: true }),
      'emerald',
      60,
    )
    // The knot hides the upper edge of the blade, which lies at 0.52.
    tie.part(ball([0, 0.535, 0.3], [0.045, 0.036, 0.035]), 'emerald', 50)

    head.eyes([0.118, 0.845], { size: [0.07, 0.078], iris: 'black', pupil: 0.62, ahead: 0.3 })
  },
)
