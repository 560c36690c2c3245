/** A rabbit in quick running shoes. */
import { creature } from '../core/creature.ts'
import { shape, spot, stroke } from '../core/draw.ts'
import { squash } from '../core/expressions.ts'
import { hopper } from '../core/moves.ts'
import { act, type ClipSet, type Pose, spice } from '../core/pose.ts'
import { ball, join, tube } from '../core/shapes.ts'

const smile = [
  [0.06, 0.018],
  [0.04, -0.026],
  [0, -0.044],
  [-0.04, -0.026],
  [-0.06, 0.018],
  [0, 0.01],
] as const

/**
 * Smaller than the smile and drawn after it, so dark shows all round the teeth.
 */
const teeth = [
  [0.022, 0.014],
  [-0.022, 0.014],
  [-0.02, -0.012],
  [0.02, -0.012],
] as const

/**
 * Both legs fly forward while the body leans back and the whole figure rises by 0.1. The punch
 * holds this pose through two keys, changing only the legs.
 */
const kick: Pose = {
  root: { move: [0, 0.1, 0] },
  body: [-26, 0, 0],
  head: [14, 0, 0],
  arm: [30, 0, 50],
  leg: [-62, 0, 6],
}
/** Standing still takes one foot all its strength. */
const tapping = (at: number): Pose => ({
  legR: [at > 0.3 && at < 0.7 ? -15 * Math.sin(((at - 0.3) / 0.4) * 3 * Math.PI) ** 2 : 0, 0, 0],
})
/**
 * The taps fall between 0.3 and 0.7 of the cycle. The squared sine gives three lifts of up to 15
 * degrees, each in the same direction, and is zero at both borders, so the foot neither jumps nor
 * sinks below its rest.
 */
const restless = spice(hopper({ tempo: 1.25 }), { Idle: tapping })
/**
 * The spread comes first, so that the Idle and Punch below it win.
 */
const clips: ClipSet = {
  ...restless,
  Idle: { ...restless.Idle!, rate: 12 },
  Punch: act(0.55, [
    [0.3, { ...squash(0.2), body: [12, 0, 0], arm: [-20, 0, 0] }],
    [0.5, kick],
    [0.62, { ...kick, leg: [-56, 0, 8] }],
    [0.84, squash(0.1)],
  ]),
}

export const bunny = creature('bunny', { paints: { shoe: 0x14a884 }, clips, soft: 0.1 }, figure => {
  const body = figure.bone('body', [0, 0.2, 0])
  body.add(tube([0, 0.26, -0.02, 0.16], [0, 0.36, 0, 0.13]))
  const head = body.bone('head', [0, 0.42, 0.02])
  head.add(ball([0, 0.57, 0.03], [0.235, 0.195, 0.2]), { melt: 0.06 })
  head.add(ball([0, 0.53, 0.2], [0.1, 0.07, 0.09]), { melt: 0.08 })

  // This ear stands up on a single bone. The other folds over to the side, down to y 0.84, and is
  // a limb, so that it can flap along its length.
  const left = head.bone('earL', [0.1, 0.72, 0]).loose(0.3)
  left.add(tube([0.09, 0.7, 0, 0.05], [0.13, 0.9, -0.03, 0.075], [0.15, 1.1, -0.05, 0.05]), { melt: 0.03 })
  const right = head.limb('earR', [
    [-0.09, 0.7, 0, 0.05],
    [-0.15, 0.93, -0.03, 0.072],
    [-0.28, 0.98, 0, 0.07],
    [-0.37, 0.84, 0.02, 0.05],
  ])
  for (const bone of right) bone.loose(0.3)

  const arm = body.both.bone('arm', [0.12, 0.4, 0.05])
  arm.add(tube([0.11, 0.38, 0.05, 0.04], [0.2, 0.35, 0.1, 0.038], [0.22, 0.4, 0.17, 0.045]), { melt: 0.03 })

  const leg = body.both.bone('leg', [0.11, 0.2, 0])
  leg.add(tube([0.1, 0.22, 0, 0.06], [0.13, 0.1, 0.01, 0.05]), { melt: 0.03 })
  // The toe and the ankle are joined into one shoe before they are added, so the blend between
  // them stays within the shoe and leaves the leg alone.
  leg.part(
    join(
      0.06,
      ball([0.15, 0.085, 0.16], [0.105, 0.075, 0.14]),
      tube([0.14, 0.08, 0, 0.088], [0.135, 0.13, -0.01, 0.085]),
    ),
    'shoe',
    280,
  )
  // The sole is wider than the shoe, 0.12 against 0.105, and shows as a rim. Its underside at y
  // -0.002 is practically on the ground.
  leg.part(
    join(0.08, ball([0.152, 0.03, 0.15], [0.12, 0.032, 0.155]), ball([0.14, 0.03, -0.01], [0.1, 0.032, 0.1])),
    'white',
    160,
  )
  leg.draw(
    stroke('white', 0.02, [0.1, 0.16, 0.12], [0.15, 0.19, 0.12], [0.2, 0.16, 0.12]),
    stroke('white', 0.02, [0.1, 0.16, 0.17], [0.155, 0.18, 0.17], [0.21, 0.15, 0.17]),
  )
  // Whitens only the front of the shoe, from z 0.22 on, as a toe cap.
  figure.both.restain('shoe', 'white', ball([0.16, 0.07, 0.3], [0.12, 0.07, 0.08]))

  const tail = body.limb('tail', [
    [0, 0.22, -0.16, 0.03],
    [0, 0.16, -0.32, 0.022],
    [0.02, 0.27, -0.46, 0.022],
    [0.06, 0.45, -0.46, 0.022],
  ])
  // The tuft hangs on the last bone and whips with the end of the tail.
  tail.at(-1)!.add(ball([0.06, 0.48, -0.45], 0.06), { paint: 'white', melt: 0.01 })
  for (const bone of tail) bone.loose(0.4)

  figure.stain('white', ball([0, 0.3, 0.16], [0.11, 0.14, 0.1]))
  // The lining follows the knots of the ear but lies 0.05 to 0.07 further forward, so it colours
  // the front and not the back. Since the ears differ, each needs a lining of its own, and a
  // changed ear needs its lining changed too.
  figure.stain('shoe', tube([0.11, 0.8, 0.05, 0.035], [0.14, 0.93, 0.04, 0.05], [0.15, 1.06, 0.01, 0.032]))
  figure.stain(
    'shoe',
    tube(
      [-0.115, 0.8, 0.045, 0.03],
      [-0.16, 0.93, 0.04, 0.045],
      [-0.27, 0.97, 0.065, 0.045],
      [-0.36, 0.86, 0.07, 0.028],
    ),
  )
  head.eyes([0.105, 0.6], { size: [0.06, 0.078] })
  const mouth = head.bone('mouth', [0, 0.5, 0.24])
  // The order matters: the teeth have to be drawn over the dark of the mouth.
  mouth.draw(shape('black', [0, 0.495], smile), shape('white', [0, 0.498], teeth, { corners: true }))
  head.both.draw(spot('shoe', [0.185, 0.525], [0.032, 0.02]))
  head.draw(spot('shoe', [0, 0.565], [0.03, 0.02], { dome: 0.01 }))
})
