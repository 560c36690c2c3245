/** A wizard who makes spoons vanish into his hat. */
import { creature } from '../core/creature.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, onTop, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { ball, fluted, half, plate, ring, tube, within } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { smoothstep, type Vec } from '../core/vector.ts'

/**
 * One side only, as head.both supplies the other. The straight edge at x 0.1 lies almost wholly
 * inside the head, whose half width is 0.235, so no gap shows at the root.
 */
const hair = [
  [0.1, 0.13],
  [0.26, 0.14],
  [0.27, 0.1],
  [0.4, 0.1],
  [0.3, 0.02],
  [0.4, -0.06],
  [0.26, -0.08],
  [0.3, -0.19],
  [0.1, -0.16],
] as const
const bolt = [
  [-0.17, 0.05],
  [0.17, 0.05],
  [0.06, -0.09],
  [0.135, -0.09],
  [-0.07, -0.34],
  [-0.01, -0.17],
  [-0.1, -0.17],
] as const

/**
 * The bowl is a flat ball that tip rolls, in degrees, to follow the handle. From [-0.16, 0.8] to
 * [-0.25, 1.1] the handle leans 0.09 over 0.3, about 17 degrees to the negative side, hence the 17
 * in that call.
 */
function spoon(bone: Bone, from: Vec, to: Vec, tip: number): void {
  bone.part(tube([...from, 0.015], [...to, 0.017]), 'white', 36)
  bone.part(ball(to, [0.055, 0.08, 0.024], [0, 0, tip]), 'white', 70)
}

/** Out of its hand, and into its hat. */
const vanished = (by: number): Pose => ({
  spoon: { size: Math.max(0.01, 1 - by) },
  lost: { move: [0.02 * by, 0.3 * by, 0] },
})
/**
 * At 1 the hair is 1.45 times its size and the beard is wider but shorter, [1.25, 0.8, 1].
 * Negative values do the reverse: -0.2, the wind-up in Weapon, gives hair of 0.91.
 */
const charged = (by: number): Pose => ({
  hair: { size: 1 + 0.45 * by },
  beard: { size: [1 + 0.25 * by, 1 - 0.2 * by, 1] },
})

const clips = tempered(biped({ tempo: 1.3, swing: 0.85 }), { arm: 0.28, armL: 0.5, armR: 0.7 })
/**
 * Weapon keeps vanished at 1 in both of its later keys, so the spoon stays away from the hand
 * while the arms hold their gesture.
 */
const conjuring = spice(
  {
    ...clips,
    Punch: act(0.55, [
      [
        0.3,
        { ...squash(0.05), body: [-10, 24, 0], head: [0, -16, 0], armL: [-34, 20, 30], armR: [10, 0, -20] },
      ],
      [
        0.46,
        onTop(charged(0.4), {
          body: [16, -34, 0],
          head: [-10, 26, 0],
          armL: [66, -30, 10],
          armR: [20, 0, -30],
        }),
      ],
      [0.66, { body: [10, -22, 0], head: [-6, 16, 0], armL: [44, -20, 6], armR: [10, 0, -20] }],
    ]),
    Weapon: act(0.6, [
      [
        0.3,
        onTop(squash(0.12), eyes(0.6), charged(-0.2), {
          body: [12, 0, 0],
          head: [10, 0, 0],
          armL: [20, 0, -20],
        }),
      ],
      [
        0.46,
        onTop(squash(-0.1), charged(1), vanished(1), {
          body: [-12, 0, 0],
          head: [-10, 0, 0],
          armL: [-20, 0, 44],
          armR: [-20, 0, -80],
          hat: { move: [0, 0.1, 0] },
        }),
      ],
      [
        0.76,
        onTop(charged(0.8), vanished(1), {
          body: [-8, 0, 0],
          head: [-6, 0, 0],
          armL: [-14, 0, 34],
          armR: [-14, 0, -60],
        }),
      ],
    ]),
  },
  {
    // there it was, and now: where is it?
    Idle: at => {
      // The spoon goes between 0.26 and 0.29 and is back by 0.9. Through vanished, the one in the
      // hand shrinks to 0.01, not to zero, while the lost one rises 0.3 out of the hat.
      const isGone = smoothstep(0.26, 0.29, at) * (1 - smoothstep(0.86, 0.9, at))
      // Fades out over 0.5 to 0.6, the very range in which searches fades in, so the two add up to
      // 1 there. Halfway the head's turn is 22 * 0.5 - 34 * 0.5 = -6, on its way from one hand to
      // the other.
      const shown = smoothstep(0.1, 0.22, at) * (1 - smoothstep(0.5, 0.6, at))
      const searches = smoothstep(0.5, 0.6, at) * (1 - smoothstep(0.78, 0.88, at))
      // Two spikes, each 0.05 wide on either side, at the moments when the spoon leaves and
      // returns. At 0.29 the value is 1, at 0.315 it is 0.5 and at 0.34 it is 0. They do not
      // overlap, so the sum stays within 1.
      const zap = Math.max(0, 1 - Math.abs(at - 0.29) / 0.05) + Math.max(0, 1 - Math.abs(at - 0.87) / 0.05)
      return onTop(vanished(isGone), charged(0.6 * zap), {
        head: [8 * searches, 22 * shown - 34 * searches, 6 * shown - 4 * searches],
        armL: [0, 0, 12 * shown],
        armR: [0, 0, -20 * searches],
      })
    },
    // The arm is held out near -96 for the whole run and only trembles around that.
    Run: at => ({ armR: [-14, 0, -96 + sway(at, 5, 0, 2)], hat: [-8, 0, 0], beard: [14, 0, 0] }),
    Jump: at => ({ hat: { move: [0, 0.15 * Math.sin(Math.PI * smoothstep(0.3, 0.95, at)), 0] } }),
    // The hat is pressed down over the head, deepest at 0.475, and is back in place from 0.95 on.
    HitReact: at => {
      const by = Math.sin(Math.PI * smoothstep(0, 0.95, at))
      return onTop(charged(0.5 * by), { hat: { turn: [8 * by, 0, 0], move: [0, -0.15 * by, 0.02 * by] } })
    },
    // Grows steadily up to the last frame, so hat and spoon stay fallen.
    Death: at => ({
      hat: { turn: [10 * at, 0, 8 * at], move: [0, -0.12 * at, 0.03 * at] },
      spoon: [60 * at, 0, -40 * at],
    }),
    Dance: at => ({ spoon: [0, 0, sway(at, 50, 0, 2)], beard: [0, 0, sway(at, 12, 0, 2)] }),
    No: at => ({ beard: [0, 0, sway(at, 18, 0, 2)] }),
  },
)

/**
 * The new length applies to Idle alone. It is exactly the 4 seconds that the creature tests allow,
 * so it cannot grow without changing them.
 */
export const wizard = creature(
  'wizard',
  {
    paints: { spark: 0xffe362 },
    clips: { ...conjuring, Idle: { ...conjuring.Idle!, seconds: 4, rate: 10 } },
    soft: 0.08,
  },
  figure => {
    const body = figure.bone('body', [0, 0.14, 0])
    const robe = tube([0, 0.38, 0, 0.09], [0, 0.24, 0, 0.16], [0, 0.06, 0, 0.22])
    body.add(within(robe, fluted(half([0, 0.12, 0], [0, 1, 0]), 7, 0.025), 0.02))
    const head = body.bone('head', [0, 0.4, 0])
    head.add(ball([0, 0.6, 0.02], [0.235, 0.2, 0.2]), { melt: 0.02 })
    // The pivot is inside the side of the head, so charged pushes the hair outwards: at 1.45 its
    // farthest point goes from 0.4 to about 0.5, while the root stays hidden.
    const shock = head.both.bone('hair', [0.18, 0.6, 0.02])
    shock.part(
      plate(hair, { at: [0, 0.6, 0.02], thick: 0.09, turn: [0, 12, 0], corners: true }),
      'spark',
      150,
    )
    head.part(ball([0, 0.575, 0.235], [0.058, 0.048, 0.05]), 'main', 90)
    const beard = head.bone('beard', [0, 0.5, 0.17]).loose(0.2)
    // The tilt of -12 degrees brings the lower end about 0.07 forwards. Hanging straight, it would
    // sink into the robe, which widens towards the hem.
    beard.part(
      plate(bolt, { at: [0, 0.49, 0.2], thick: 0.075, turn: [-12, 0, 0], corners: true }),
      'spark',
      180,
    )
    // Starts at x 0.02 with a radius of 0.03, so the two mirrored halves overlap in the middle.
    head.both.add(tube([0.02, 0.545, 0.2, 0.03], [0.1, 0.53, 0.2, 0.032], [0.21, 0.585, 0.17, 0.006]), {
      paint: 'spark',
      melt: 0.005,
    })

    const hat = head.bone('hat', [0, 0.74, 0]).loose(0.1)
    hat.add(ball([0, 0.77, 0], [0.36, 0.035, 0.33], [-8, 0, 5]), { melt: 0 })
    // The crown is cut off at 0.76, level with the brim; otherwise its wide lower end would come
    // down over the face.
    hat.add(
      within(
        tube([0, 0.72, -0.01, 0.22], [0.03, 0.92, -0.02, 0.15], [0.13, 1.05, -0.03, 0.1]),
        half([0, 0.76, 0], [0, 1, 0]),
        0.02,
      ),
      { melt: 0.05 },
    )
    // The first point nearly matches the end of the crown, [0.13, 1.05], in place and radius, so
    // the seam stays covered when the tip bends.
    const tip = hat.limb('tip', [
      [0.14, 1.04, -0.03, 0.095],
      [-0.06, 1.14, -0.04, 0.065],
      [0.12, 1.28, -0.04, 0.012],
    ])
    for (const bone of tip) bone.loose(0.3)
    // Has the same tilt as the brim, which keeps the band parallel to it. Change both angles
    // together.
    figure.stain('spark', ring([0, 0.82, 0], [0.2, 0.2], 0.035, [-8, 0, 5]))
    spoon(hat, [-0.16, 0.8, 0.12], [-0.25, 1.1, 0.08], 17)
    spoon(hat, [0.06, 0.9, -0.1], [0.16, 1.08, -0.34], -20)
    spoon(hat, [-0.06, 0.85, -0.16], [-0.07, 0.92, -0.42], 14)

    // At rest the whole spoon is inside the crown. It has a bone of its own so that vanished can
    // raise it from 0.9 to 1.2, while the three above stay fixed to the hat.
    spoon(hat.bone('lost', [0.03, 0.8, -0.02]), [0.03, 0.79, -0.02], [0.04, 0.9, -0.02], 0)

    const armL = body.bone('armL', [0.1, 0.36, 0])
    armL.add(tube([0.09, 0.35, 0, 0.05], [0.24, 0.3, 0.06, 0.05], [0.35, 0.38, 0.12, 0.06]), { melt: 0.03 })
    armL.part(ball([0.37, 0.4, 0.13], 0.05), 'spark', 60)
    // The pivot is the centre of the hand's ball, so the shrinking spoon is drawn into the hand;
    // at 0.01 of its size it fits inside that ball, whose radius is 0.05. As a child of armL it
    // follows each gesture.
    spoon(armL.bone('spoon', [0.37, 0.4, 0.13]), [0.36, 0.36, 0.13], [0.43, 0.64, 0.16], -14)
    const armR = body.bone('armR', [-0.1, 0.36, 0])
    armR.add(tube([-0.09, 0.35, 0, 0.05], [-0.22, 0.27, 0.06, 0.05], [-0.26, 0.3, 0.14, 0.06]), {
      melt: 0.03,
    })
    armR.part(ball([-0.26, 0.31, 0.17], 0.05), 'spark', 60)

    const leg = body.both.bone('leg', [0.08, 0.12, 0])
    leg.add(tube([0.08, 0.13, 0, 0.05], [0.085, 0.05, 0.01, 0.045]), { melt: 0.02 })
    // The last point climbs to 0.1 and thins to 0.012, which turns the toe of the shoe up.
    leg.add(tube([0.09, 0.045, 0.02, 0.05], [0.1, 0.04, 0.14, 0.04], [0.105, 0.1, 0.2, 0.012]), {
      paint: 'spark',
      melt: 0.01,
    })
    head.eyes([0.095, 0.655], { size: [0.076, 0.09], iris: 'black', pupil: 0.68 })
  },
)
