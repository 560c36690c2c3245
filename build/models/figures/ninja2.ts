/** A silent ninja who turns somersaults and asks how they were rated. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, type Clip, onTop, spice, sway, swell, tempered } from '../core/pose.ts'
import { ball, block, half, plate, ring, tube } from '../core/shapes.ts'
import { clamp, smoothstep } from '../core/vector.ts'

/** Backwards, tucked, and landed with open arms. */
const somersault: Clip = {
  seconds: 0.6,
  isLoop: false,
  isPlaced: true,
  rate: 28,
  // `root` lifts him, `body` turns him, and the squash at either end belongs to the take-off and
  // the landing.
  at: at => {
    // The time in the air, from 0 at 0.16 to 1 at 0.7. The clamp keeps him on the ground before
    // and after.
    const flight = clamp((at - 0.16) / 0.54)
    // 0 at both ends and 1 in the middle. At 0.43 he is upside down, 0.7 high, with his legs drawn
    // in by 74 degrees.
    const tuck = Math.sin(Math.PI * flight)
    // The remainder turns a finished flight from 1 into 0, so the body ends at its rest angle and
    // not at -360, which looks the same but lies a full turn away from it.
    return onTop(squash(0.2 * swell(at, 0, 0.2) + 0.16 * swell(at, 0.68, 0.9)), {
      root: { move: [0, 0.7 * tuck, 0] },
      body: [-360 * (flight % 1), 0, 0],
      head: [24 * tuck, 0, 0],
      leg: [-74 * tuck, 0, 0],
      arm: [0, -50 * tuck, -20 * tuck + 34 * swell(at, 0.68, 1)],
      card: [0, 0, 18 * swell(at, 0.7, 1)],
    })
  },
}

/**
 * The single arms are set to 0 here, and `Walk` gives them a sway of its own below.
 */
const clips = tempered(biped({ tempo: 1.15, swing: 1.1, weight: 0.8 }), { arm: 0.4, armL: 0, armR: 0 })
/**
 * His punch is a kick: `legR` swings back by 24 degrees and then up to -104. That clip's first
 * pose spreads the squash in front of its own bones, so a bone named twice would take the later
 * value.
 */
const vain = spice(
  {
    ...clips,
    Punch: act(0.55, [
      [0.28, { ...squash(0.12), body: [6, -26, 0], head: [0, 18, 0], arm: [0, -16, 0], legR: [24, 0, 0] }],
      [
        0.46,
        { body: [-24, 30, 8], head: [18, -24, 0], arm: [0, 24, 14], legR: [-104, 0, -14], tail: [20, 0, 0] },
      ],
      [
        0.62,
        { body: [-20, 24, 6], head: [15, -18, 0], arm: [0, 18, 10], legR: [-86, 0, -10], tail: [14, 0, 0] },
      ],
    ]),
    Weapon: act(0.6, [
      [0.32, onTop(squash(0.16), eyes(0.6), { body: [16, 0, 0], head: [10, 0, 0], arm: [0, -84, -16] })],
      [
        0.5,
        onTop(squash(-0.1), { body: [-12, 0, 0], head: [-8, 0, 0], arm: [0, 16, 34], scarf: [-30, 0, 0] }),
      ],
      [0.78, onTop(squash(-0.04), { body: [-8, 0, 0], head: [-6, 0, 0], arm: [0, 12, 24] })],
    ]),
    Dance: somersault,
  },
  {
    // the card, then you: well?
    Idle: at => {
      // Points at the card. This fades out at 0.58, exactly where the next weight starts, so he
      // never points and asks at once.
      const points = smoothstep(0.24, 0.32, at) * (1 - smoothstep(0.5, 0.58, at))
      const asks = smoothstep(0.58, 0.66, at) * (1 - smoothstep(0.88, 0.98, at))
      // The card would shake seven times over the whole clip, but the weights let it through only
      // while he points, by up to 9 degrees, or asks, by up to 2.7.
      return {
        head: [-4 * points - 5 * asks, 30 * points, -7 * asks],
        card: [0, 0, 9 * Math.sin(at * 14 * Math.PI) * (points + 0.3 * asks)],
        arm: [0, 0, 12 * asks],
      }
    },
    // Both arms get the same turn about the upright axis. As they stretch out to opposite sides,
    // this sends one forward and the other back. The 6 and -6 spell out the mirroring that `arm`
    // does by itself.
    Walk: at => ({ armL: [0, sway(at, 18, 0.25), 6], armR: [0, sway(at, 18, 0.25), -6] }),
    // arms straight back, as everybody does who has seen it done
    Run: at => ({
      arm: [0, 74, -14 + sway(at, 4, 0, 2)],
      body: [14, 0, 0],
      head: [-12, 0, 0],
      tail: [-14, 0, 0],
    }),
    // The arms spread a moment before the legs follow, at 0.2 and 0.25.
    Jump: at => ({ arm: [0, 0, -20 * swell(at, 0.2, 1)], leg: [-16 * swell(at, 0.25, 0.8), 0, 0] }),
    No: at => ({ arm: [0, -30 * Math.sin(Math.PI * at), 0], card: [0, 0, sway(at, 20, 0, 2)] }),
    // The card tips over with the square of the time: 17.5 of its 70 degrees at half time, the
    // rest in the second half, like something falling.
    Death: at => ({ arm: [0, 0, -24 * at], card: [70 * at * at, 0, -30 * at] }),
  },
)

export const ninja2 = creature(
  'ninja2',
  {
    paints: { poppy: 0xff3a52 },
    clips: { ...vain, Idle: { ...vain.Idle!, seconds: 3.4, rate: 10 } },
    soft: 0.1,
  },
  figure => {
    const body = figure.bone('body', [0, 0.3, 0])
    body.add(tube([0, 0.29, 0, 0.13], [0, 0.42, 0, 0.12], [0, 0.53, 0, 0.11]))
    figure.stain('white', ball([0, 0.37, 0.14], [0.085, 0.15, 0.09]))
    const head = body.bone('head', [0, 0.58, 0])
    head.add(ball([0, 0.78, 0], [0.24, 0.195, 0.205]), { melt: 0.04 })
    const ear = head.both.bone('ear', [0.13, 0.92, -0.01]).loose(0.15)
    const lobe = [
      [-0.06, -0.06],
      [0.06, -0.05],
      [0.075, 0.04],
      [0.05, 0.2],
      [-0.04, 0.07],
    ] as const
    ear.add(plate(lobe, { at: [0.145, 0.96, -0.01], thick: 0.055, turn: [0, 10, -14] }), { melt: 0.03 })
    figure.both.stain('white', ball([0.09, 0.8, 0.17], [0.11, 0.08, 0.14], [0, 0, 14]))

    head.part(ring([0, 0.66, 0.01], [0.16, 0.145], 0.062, [8, 0, 0]), 'poppy', 240)
    // Made on both sides of the neck, behind the ring, and loose enough to trail when he runs.
    const scarf = head.both.bone('scarf', [0.04, 0.66, -0.17]).loose(0.4)
    scarf.part(
      tube(
        [0.03, 0.66, -0.17, 0.035],
        [0.16, 0.68, -0.3, 0.042],
        [0.26, 0.56, -0.38, 0.046],
        [0.32, 0.4, -0.4, 0.014],
      ),
      'poppy',
      90,
    )

    const leg = body.both.bone('leg', [0.08, 0.28, 0])
    leg.add(tube([0.075, 0.27, 0, 0.07], [0.13, 0.16, 0.02, 0.055], [0.14, 0.06, -0.01, 0.045]), {
      melt: 0.03,
    })
    leg.add(ball([0.155, 0.035, 0.05], [0.06, 0.038, 0.1], [0, 14, 0]), { paint: 'white', melt: 0.01 })

    // Modelled stretched out sideways, which is why the clips fold the arms back with turns about
    // the upright axis.
    const arm = body.both.bone('arm', [0.12, 0.53, 0])
    arm.add(tube([0.1, 0.53, 0, 0.055], [0.28, 0.46, 0.03, 0.046], [0.43, 0.5, 0.06, 0.042]), { melt: 0.03 })
    arm.add(ball([0.465, 0.515, 0.07], 0.055), { paint: 'white', melt: 0.01 })

    // lined like the cloak of somebody who expects to be seen
    figure.mesh('Glider', () => {
      // The outline of one side, from the shoulder along the arm to the paw, then in slack steps
      // down to the ankle and back up to the hip.
      const skin = [
        [0.05, 0.53],
        [0.26, 0.47],
        [0.44, 0.49],
        [0.36, 0.34],
        [0.31, 0.26],
        [0.21, 0.2],
        [0.15, 0.08],
        [0.08, 0.22],
      ] as const
      // The plate wants its outline around its own origin, so this point is taken off each corner
      // and given back as `at`: [0.44, 0.49] becomes [0.24, 0.15].
      const at = [0.2, 0.34, -0.015] as const
      // The skin is added to the arm but doesn't decide which bone moves it. That is left to the
      // two holds below; otherwise the arm would drag the edge along the flank with it.
      arm.add(
        plate(
          skin.map(([x, y]) => [x - at[0], y - at[1]] as const),
          { at, thick: 0.045, turn: [0, -8, 0], corners: true },
        ),
        { holds: false },
      )
      // The upper edge goes with the arm.
      arm.hold(tube([0.12, 0.53, 0, 0.03], [0.44, 0.5, 0.05, 0.03]))
      // The inner edge stays with the body, from the ankle up to the shoulder, so the skin
      // stretches between the two when the arm moves.
      body.both.hold(tube([0.15, 0.08, 0, 0.06], [0.05, 0.3, 0, 0.06], [0.04, 0.53, 0, 0.06]))
      // Colours what lies in front of the plate's middle, at z -0.015, so the lining shows from
      // the front and the back keeps its fur.
      figure.stain('poppy', half([0, 0, -0.015], [0, 0, 1]))
    })

    const tail = body.limb(
      'tail',
      [
        [0, 0.26, -0.1, 0.05],
        [0.16, 0.24, -0.32, 0.1],
        [0.38, 0.38, -0.38, 0.12],
        [0.46, 0.64, -0.32, 0.11],
        [0.42, 0.86, -0.24, 0.05],
      ],
      { melt: 0.03 },
    )
    // Wider than the tail, 0.17 against 0.11 at most, so the end is white all round.
    figure.stain('white', ball([0.44, 0.84, -0.27], 0.17))
    // Sits at the last knot of the tail and hangs from its last link, so the tail holds the card
    // up wherever it goes.
    const card = tail.at(-1)!.bone('card', [0.42, 0.86, -0.24])
    card.part(block([0.43, 1.01, -0.2], [0.28, 0.22, 0.03], 0.012, [0, 6, -8]), 'white', 40)
    // A short stroke up and a long one down make a one; with the oval beside it the card reads 10.
    card.draw(stroke('black', 0.026, [0.34, 1.045], [0.37, 1.075], [0.355, 0.96]))
    // The smaller white oval has to come after the black one to leave a ring. Both are tipped by
    // -8, like the card.
    card.draw(
      spot('black', [0.465, 1.005], [0.052, 0.07], { tip: -8 }),
      spot('white', [0.465, 1.005], [0.024, 0.042], { tip: -8 }),
    )

    head.eyes([0.092, 0.805], { size: [0.06, 0.066], lid: 0.16, mood: 14, lidPaint: 'white' })
  },
)
