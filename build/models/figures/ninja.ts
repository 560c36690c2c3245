/** A shy ninja who hides behind his own tail. */
import { creature } from '../core/creature.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, loop, onTop, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { ball, plate, ring, tube } from '../core/shapes.ts'
import { smoothstep } from '../core/vector.ts'

/** Behind its tail, up to the eyes or over them. */
const hidden = (by: number): Pose => ({
  head: { turn: [10 * by, 0, 0], move: [0, -0.07 * by, 0] },
  tail4: { turn: [-16 * by, 0, 0], move: [0, 0.04 * by, 0] },
  arm: { move: [0, 0.04 * by, 0] },
  ear: [0, 0, -34 * by],
})

/** On tiptoe: up with the knee, wait, and down without a sound. */
function sneaking(seconds: number, reach: number, lean: number) {
  // One round of the loop is two steps, one with each leg. `reach` is how far the legs swing,
  // `lean` how far the body bends forward.
  return loop(seconds, at => {
    const turn = 2 * Math.PI
    const side = Math.sin(turn * at)
    const stride = Math.cos(turn * at)
    // Cutting off the negative half keeps the foot on the ground for half the round, and it has to
    // happen before the power: a negative number to the 0.7 is NaN. An exponent below 1 lifts
    // early and holds long, so a sine of 0.5 already gives 0.62.
    const raised = (late: number) => Math.max(0, Math.sin(turn * (at + late))) ** 0.7
    // Half a round apart, so one foot stands whenever the other is up. The right leg is highest at
    // 0.25, in the middle of its swing from back to front.
    const [left, right] = [raised(0.5), raised(0)]
    // The squash runs at double speed, once for each step. The head takes back 0.7 of the lean:
    // bent by 18 degrees, he still looks only 5.4 degrees down.
    return onTop(squash(0.05 * Math.cos(2 * turn * at)), {
      body: [lean, 6 * stride, 4 * side],
      head: [-lean * 0.7, -6 * stride, -5 * side],
      legL: { turn: [-reach * stride - 14 * left, 0, 0], move: [0, 0.07 * left, 0.02 * left] },
      legR: { turn: [reach * stride - 14 * right, 0, 0], move: [0, 0.07 * right, 0.02 * right] },
      ear: [0, 0, -12],
    })
  })
}

/**
 * Arms and tail are nearly switched off, because the tail is his hiding place and the paws lie
 * against it: the usual swing would pull them apart.
 */
const clips = tempered(biped({ swing: 0.8 }), {
  arm: 0.1,
  armL: 0.1,
  armR: 0.1,
  tail: 0.1,
  tail2: 0,
  tail3: 0,
  tail4: 0,
})
/**
 * The first object replaces whole clips, and the second only adds to what is there. `Walk` and
 * `Run` must therefore come after the spread, or the plain ones would win.
 */
const shy = spice(
  {
    ...clips,
    Walk: sneaking(1.1, 26, 8),
    Run: sneaking(0.5, 40, 18),
    Punch: act(0.55, [
      [0.32, onTop(squash(0.08), eyes(0.3), { body: [0, 40, 0], head: [6, -20, 0], tail: [0, 16, 0] })],
      [
        0.5,
        onTop(eyes(0.12), {
          body: [8, -46, 0],
          head: [0, 30, 0],
          tail: [-10, -26, 0],
          tail2: [0, 30, 0],
          tail3: [0, 62, 0],
          tail4: [0, 40, 0],
          arm: [-20, 0, 20],
        }),
      ],
      [0.7, { body: [4, -24, 0], head: [0, 16, 0], tail2: [0, 14, 0], tail3: [0, 30, 0], tail4: [0, 18, 0] }],
    ]),
    // gone, and there again
    Weapon: act(0.6, [
      [0.24, onTop(squash(0.22), hidden(0.5))],
      [0.4, { root: { size: [0.06, 1.3, 0.06] } }],
      [0.45, { root: { size: 0.01 } }],
      [0.6, { root: { size: 0.01 } }],
      [0.76, onTop(squash(-0.12), { ear: [0, 0, 8], scarf: [-30, 0, 0] })],
    ]),
  },
  {
    Idle: at => {
      // Ducks fast and comes out slowly: up between 0.28 and 0.34, down between 0.5 and 0.74. At
      // 0.62 he is half out again, and `hidden` gets 0.45.
      const hides = smoothstep(0.28, 0.34, at) * (1 - smoothstep(0.5, 0.74, at))
      // Both poses move the head, so they are laid over each other; a plain spread would let the
      // looking around erase the ducking.
      return onTop(hidden(0.9 * hides), { head: [0, sway(at, 7, 0.1), 0] })
    },
    // Goes up to 1.5, past the eyes, and is back at 0 by 0.95: at its height the head sinks by
    // 0.105 and the tail rises by 0.06.
    HitReact: at => hidden(1.5 * Math.sin(Math.PI * smoothstep(0, 0.95, at))),
    No: at => hidden(0.8 * Math.sin(Math.PI * at)),
    // Grows to the end and doesn't return, so the last pose is the one that stays.
    Death: at => ({ tail3: [0, 26 * at, 0], tail4: [20 * at, 30 * at, 0], ear: [0, 0, -30 * at] }),
    Dance: at => ({ ear: [0, 0, 12 * Math.sin(Math.PI * at)] }),
  },
)

export const ninja = creature(
  'ninja',
  { paints: { poppy: 0xff4a5a }, clips: { ...shy, Idle: { ...shy.Idle!, seconds: 3.6 } }, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.14, 0])
    body.add(tube([0, 0.18, 0, 0.135], [0, 0.3, 0, 0.11]))
    const head = body.bone('head', [0, 0.34, 0])
    head.add(ball([0, 0.58, 0], [0.27, 0.225, 0.23]), { melt: 0.04 })
    const ear = head.both.bone('ear', [0.16, 0.74, -0.01]).loose(0.2)
    const lobe = [
      [-0.065, -0.06],
      [0.065, -0.05],
      [0.068, 0.03],
      [0.025, 0.115],
      [-0.05, 0.045],
    ] as const
    // One outline serves both ears, since the bone is made on both sides.
    ear.add(plate(lobe, { at: [0.17, 0.8, -0.01], thick: 0.065, turn: [0, 10, -14] }), { melt: 0.03 })
    figure.both.stain('white', ball([0.105, 0.6, 0.2], [0.125, 0.1, 0.16]))

    head.part(ring([0, 0.46, 0.01], [0.19, 0.17], 0.065, [6, 0, 0]), 'poppy', 260)
    // Two ends, each on its own loose bone at the back of the neck, while the ring around the neck
    // is fixed to the head.
    const scarf = head.both.bone('scarf', [0.04, 0.46, -0.2]).loose(0.4)
    scarf.part(
      tube(
        [0.03, 0.46, -0.2, 0.04],
        [0.1, 0.44, -0.32, 0.045],
        [0.16, 0.32, -0.4, 0.05],
        [0.18, 0.2, -0.42, 0.02],
      ),
      'poppy',
      90,
    )

    const leg = body.both.bone('leg', [0.08, 0.12, 0])
    leg.add(tube([0.08, 0.13, 0, 0.06], [0.085, 0.06, 0.01, 0.05]), { melt: 0.03 })
    leg.add(ball([0.09, 0.035, 0.04], [0.06, 0.038, 0.085]), { paint: 'white', melt: 0.01 })

    // a skin of its own, or the paws would grow together with it
    figure.mesh('Tail', () => {
      // Starts at the back, goes round his left side and ends in front of the chest. The clips
      // call the links `tail` to `tail4`, and `tail4` is the one that `hidden` lifts to the face.
      body.limb('tail', [
        [0, 0.19, -0.11, 0.06],
        [0.24, 0.17, -0.24, 0.115],
        [0.37, 0.22, 0, 0.13],
        [0.24, 0.29, 0.22, 0.125],
        [0.02, 0.37, 0.28, 0.085],
      ])
      figure.stain('white', ball([0.04, 0.36, 0.3], 0.17))
    })

    const left = body.bone('armL', [0.11, 0.32, 0.02])
    // The paw closes on the tail from above, at 0.43, and the right one from below, at 0.32; the
    // end of the tail lies between them at 0.37.
    left.add(tube([0.1, 0.32, 0.02, 0.045], [0.2, 0.42, 0.16, 0.04], [0.13, 0.43, 0.33, 0.045]), {
      melt: 0.02,
    })
    const right = body.bone('armR', [-0.11, 0.32, 0.02])
    right.add(tube([-0.1, 0.32, 0.02, 0.045], [-0.21, 0.29, 0.2, 0.04], [-0.07, 0.32, 0.36, 0.045]), {
      melt: 0.02,
    })

    head.eyes([0.105, 0.6], { size: [0.07, 0.078], lid: 0.16, mood: -16, lidPaint: 'white' })
  },
)
