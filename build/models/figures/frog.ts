/** A frog with a water lily, deep in thought. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { hopper } from '../core/moves.ts'
import { act, type ClipSet, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { ball, plate, tube } from '../core/shapes.ts'

/**
 * Builds a sitting frog with a flower on its head and a tongue that shoots out. The hopper clips
 * are calmed for the arms and strengthened for the legs, and a punch made of key poses is put in
 * their place. Tongue and tip are two separate bones on the head that the punch moves together, so
 * their sizes and positions depend on each other.
 */
const petal = [
  [0, -0.03],
  [0.05, 0.05],
  [0.04, 0.13],
  [0, 0.18],
  [-0.04, 0.13],
  [-0.05, 0.05],
] as const

/** Shoots out of the mouth, 0 to 1. */
const tongue = (out: number): Pose => ({
  tongue: { size: [1, 1, 1 + 5 * out] },
  tip: { move: [0, 0, 0.35 * out] },
})

/** It goes on thinking while it leaps. Only the tongue is quick. */
const clips: ClipSet = {
  ...spice(tempered(hopper({ weight: 1.2, tempo: 0.85 }), { arm: 0.3, leg: 1.4 }), {
    Idle: at => ({ head: [0, 0, sway(at, 3)] }),
  }),
  Punch: act(0.55, [
    [0.3, { ...squash(0.12), ...eyes(0.5), body: [-8, 0, 0], head: [-8, 0, 0], armR: [10, 0, 0] }],
    [0.46, { ...squash(-0.04), body: [10, 0, 0], head: [-6, 0, 0], ...tongue(1) }],
    [0.56, { ...squash(-0.02), body: [8, 0, 0], head: [-5, 0, 0], ...tongue(0.85) }],
    [0.7, { ...eyes(0.3), head: [6, 0, 0] }],
  ]),
}

export const frog = creature('frog', { paints: { lily: 0xff66aa }, clips, soft: 0.1 }, figure => {
  const body = figure.bone('body', [0, 0.1, 0])
  body.add(ball([0, 0.25, -0.05], [0.3, 0.25, 0.28]))
  const head = body.bone('head', [0, 0.4, 0])
  head.add(ball([0, 0.52, 0.04], [0.37, 0.2, 0.28]), { melt: 0.08 })
  head.both.add(ball([0.2, 0.67, 0.07], [0.125, 0.125, 0.125]), { melt: 0.05 })

  const leg = body.both.bone('leg', [0.24, 0.16, -0.06])
  leg.add(ball([0.29, 0.16, 0], [0.11, 0.15, 0.18], [-20, 0, -10]), { melt: 0.04 })
  leg.add(tube([0.3, 0.05, 0.02, 0.05], [0.35, 0.04, 0.2, 0.04]), { melt: 0.03 })
  // Three toes spread from one point on the foot, so they stay joined at the root.
  for (const x of [0.28, 0.36, 0.43])
    leg.add(tube([0.35, 0.035, 0.16, 0.035], [x, 0.035, 0.28, 0.035]), { melt: 0.02 })

  const left = body.bone('armL', [0.18, 0.32, 0.14])
  left.add(tube([0.18, 0.32, 0.14, 0.05], [0.19, 0.18, 0.23, 0.045], [0.11, 0.055, 0.25, 0.05]), {
    melt: 0.03,
  })
  // Bent up so that the hand ends under the chin at y 0.41, while the left arm props the body on
  // the ground. That is why the arms are not made as a pair.
  const right = body.bone('armR', [-0.18, 0.32, 0.14])
  right.add(tube([-0.18, 0.3, 0.13, 0.05], [-0.28, 0.26, 0.27, 0.046], [-0.13, 0.41, 0.35, 0.052]), {
    melt: 0.03,
  })

  const flower = head.bone('flower', [0, 0.7, 0]).loose(0.1)
  for (let i = 0; i < 8; i++) {
    const angle = (i / 8) * 360
    // Sine and cosine place the petals on a circle of radius 0.05 around z -0.03, 45 degrees
    // apart. The third one, at 90 degrees, stands at x 0.05 and z -0.03. The same angle turns the
    // petal, so each leans away from the middle.
    const [s, c] = [Math.sin((angle * Math.PI) / 180), Math.cos((angle * Math.PI) / 180)]
    flower.part(
      plate(petal, { at: [s * 0.05, 0.73, c * 0.05 - 0.03], thick: 0.035, turn: [32, angle, 0] }),
      'lily',
      80,
    )
  }
  flower.part(ball([0, 0.78, -0.03], [0.06, 0.05, 0.06]), 'white', 80)

  figure.stain('lily', ball([0, 0.25, 0.16], [0.17, 0.2, 0.1]))
  head.eyes([0.21, 0.69], { size: [0.078, 0.082], lid: 0.42, mood: -6, ahead: 0.7 })
  head
    .bone('lips', [0, 0.5, 0.3])
    .draw(stroke('black', 0.016, [-0.24, 0.52], [-0.12, 0.475], [0, 0.485], [0.12, 0.475], [0.24, 0.52]))
  // folded up behind the lips until it is needed
  head.bone('tongue', [0, 0.49, 0.17]).part(tube([0, 0.49, 0.17, 0.026], [0, 0.49, 0.24, 0.026]), 'lily', 60)
  // A sibling of the tongue, not its child, or the stretching would distort it. The tongue is 0.07
  // long from its pivot at z 0.17; at six times that it ends at 0.59, and the tip moved by 0.35
  // from 0.24 arrives at 0.59 too. A new length needs a new factor in the pose.
  head.bone('tip', [0, 0.49, 0.24]).part(ball([0, 0.49, 0.24], [0.045, 0.035, 0.05]), 'lily', 80)
  head.both.draw(spot('black', [0.03, 0.58], [0.012, 0.008]))
})
