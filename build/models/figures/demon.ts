/** A little fire imp that lights the candle on its cake by blowing. */
import { creature } from '../core/creature.ts'
import { spot } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { eye } from '../core/eyes.ts'
import { biped } from '../core/moves.ts'
import { act, onTop, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { ball, column, plate, tube } from '../core/shapes.ts'
import { lathe } from '../core/solids.ts'
import { radians, smoothstep } from '../core/vector.ts'

/**
 * Listed from the tip at 0.21 round to the tip again. The two sides differ a little, which makes
 * the flame lean instead of standing like a drop.
 */
const teardrop = [
  [0.01, 0.21],
  [0.04, 0.12],
  [0.068, 0.05],
  [0.05, -0.01],
  [0, -0.035],
  [-0.05, -0.01],
  [-0.062, 0.05],
  [-0.03, 0.1],
] as const

/** Holds the cake somewhere else and still upright. */
const offered = (nod: number, tip = 0): Pose => ({ armL: [nod, 0, tip], cake: [-nod * 0.8, 0, -tip * 0.8] })
/** How high the candle burns; 0 is out. */
const burning = (high: number): Pose => ({ flame: { size: [Math.sqrt(high), high, Math.sqrt(high)] } })
/**
 * Positive values hold the breath: cheeks swell, the mouth shrinks and draws back. Negative ones
 * blow. At 2 the cheeks are 1.4 times as big and the mouth is 0.2; from 2.5 on the mouth's size
 * would be zero or less.
 */
const puffed = (by: number): Pose => ({
  cheek: { size: 1 + 0.2 * by },
  mouth: { move: [0, 0, -0.01 * by], size: 1 - 0.4 * by },
})

/**
 * The arm with the cake gets 0.25 and the free one 0.7, so the two do not swing alike.
 */
const clips = tempered(biped({ tempo: 1.25, swing: 1.1 }), { arm: 0.25, armL: 0.25, armR: 0.7 })
/**
 * The first object replaces whole clips, the second holds poses computed from the moment. Idle is
 * in both: its rate is set above, its breath comes from below. Punch can use plain spreads because
 * offered, puffed and burning name different bones; where two poses share a bone a spread would
 * drop the earlier one, and onTop is the one to use.
 */
const partying = spice(
  {
    ...clips,
    Idle: { ...clips.Idle!, rate: 12 },
    Punch: act(0.55, [
      [0.3, { ...offered(38, -20), ...puffed(0.8), body: [-6, 26, 0], head: [4, -16, 0] }],
      [
        0.48,
        { ...offered(-48, -6), ...burning(1.7), body: [14, -26, 0], head: [-10, 16, 0], armR: [30, 0, -30] },
      ],
      [
        0.66,
        { ...offered(-36, -4), ...burning(1.2), body: [9, -16, 0], head: [-6, 10, 0], armR: [20, 0, -20] },
      ],
    ]),
    Weapon: act(0.6, [
      [
        0.3,
        onTop(puffed(2), squash(-0.06), eyes(0.75), burning(0.7), {
          body: [-14, 0, 0],
          head: [-14, -8, 0],
          armR: [20, 0, -20],
        }),
      ],
      [
        0.46,
        onTop(puffed(-0.8), squash(0.08), eyes(0.35), burning(2.6), offered(-16), {
          body: [14, 12, 0],
          head: [6, 12, 0],
          armR: [30, 0, -40],
        }),
      ],
      [
        0.76,
        onTop(puffed(-0.6), eyes(0.4), burning(2.2), offered(-14), {
          body: [10, 10, 0],
          head: [4, 10, 0],
          armR: [24, 0, -30],
        }),
      ],
    ]),
  },
  {
    // one breath, and it burns higher
    Idle: at => {
      // The blow swells from 0.5 to 0.6 and has died away by 0.92.
      const blow = smoothstep(0.5, 0.6, at) * (1 - smoothstep(0.76, 0.92, at))
      // The breath is full from 0.46 to 0.5 and gone by 0.58, so it overlaps the start of the blow
      // and the cheeks pass from one to the other without a stop.
      const inhale = smoothstep(0.3, 0.46, at) * (1 - smoothstep(0.5, 0.58, at))
      // At 0.7 the blow is 1 and the breath 0: the cheeks are at 0.92, the mouth at 1.16, and the
      // flame stands 1.6 high before the flicker. What goes into burning must not be negative,
      // since it takes a root.
      return onTop(puffed(inhale - 0.4 * blow), burning(1 + 0.6 * blow + sway(at, 0.07, 0, 7)), {
        head: [-5 * inhale + 3 * blow, 6 * blow, -3 * blow],
      })
    },
    Walk: () => ({ flame: [-14, 0, 0] }),
    // Running bends the flame further back than walking does and also moves the cake arm, with the
    // cake turned against it.
    Run: () => ({ flame: [-34, 0, 0], ...offered(-14) }),
    // The hat leaves the head at 0.3, is 0.16 up at 0.625 and sits again at 0.95.
    Jump: at => ({ hat: { move: [0, 0.16 * Math.sin(Math.PI * smoothstep(0.3, 0.95, at)), 0] } }),
    // The flame ducks to 0.03 of its height by 0.2 and recovers between 0.6 and 0.9. Its width
    // goes by the root, so it is still 0.17 wide at its lowest.
    HitReact: at => burning(1 - 0.97 * smoothstep(0, 0.2, at) * (1 - smoothstep(0.6, 0.9, at))),
    // The same drop without the way back; a small glow of 0.03 is left at the end.
    Death: at => burning(1 - 0.97 * smoothstep(0.1, 0.6, at)),
    // Starts and ends at 1 with its peak of 1.6 halfway, so the dance can repeat without a jerk.
    Dance: at => burning(1 + 0.6 * Math.sin(Math.PI * at)),
  },
)

export const demon = creature(
  'demon',
  { paints: { gold: 0xffc93c }, clips: partying, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.16, 0])
    body.add(ball([0, 0.22, 0], [0.155, 0.145, 0.14]))
    const head = body.bone('head', [0, 0.34, 0])
    head.add(ball([0, 0.57, -0.01], [0.275, 0.215, 0.225]), { melt: 0.05 })
    // The bone sits further in than the ball it carries, so when puffed makes it bigger the cheek
    // also moves outwards.
    const cheek = head.both.bone('cheek', [0.1, 0.49, 0.04])
    cheek.add(ball([0.155, 0.475, 0.09], [0.135, 0.115, 0.125]), { melt: 0.05 })
    // Lips pushed to the cake's side, which is why this ball, like the mouth drawn on it, is not
    // in the middle.
    head.add(ball([0.05, 0.415, 0.19], [0.056, 0.05, 0.06]), { melt: 0.025 })
    head.add(ball([0.006, 0.535, 0.235], [0.04, 0.034, 0.035]), { melt: 0.012 })

    const ear = head.both.bone('ear', [0.25, 0.58, -0.03]).loose(0.2)
    const lobe = [
      [0, -0.06],
      [0.12, -0.07],
      [0.29, 0.07],
      [0.12, 0.08],
      [0, 0.07],
    ] as const
    ear.add(plate(lobe, { at: [0.22, 0.6, -0.05], thick: 0.055, turn: [0, 24, 0] }), { melt: 0.03 })
    const horn = head.both.bone('horn', [0.16, 0.74, 0])
    horn.add(tube([0.165, 0.72, 0, 0.055], [0.22, 0.82, -0.01, 0.042], [0.2, 0.9, 0.01, 0.012]), {
      paint: 'white',
      melt: 0.012,
    })

    // A bone apart from the head, so that Jump can throw the hat up.
    const hat = head.bone('hat', [0, 0.76, -0.02])
    const cone = [
      [0, 0, 0, 0.125, 0.125],
      [0, 0.275, 0, 0.014, 0.014],
    ] as const
    hat.part(column([0, 0.75, -0.01], cone, { round: 0.004, turn: [-6, 0, 8] }), 'gold', 300)
    // Sits on the tip of the leaning cone. Its place is written out, so a change to the cone's
    // height or turn has to be carried over by hand.
    hat.part(ball([-0.04, 1.03, -0.04], 0.045), 'white', 60)
    for (const [look, up] of [
      [35, 0.05],
      [-45, 0.065],
      [-5, 0.14],
      [110, 0.06],
      [75, 0.16],
      [180, 0.05],
      [-115, 0.06],
      [-140, 0.15],
      [150, 0.17],
    ] as const) {
      const [s, c] = [Math.sin(radians(look)), Math.cos(radians(look))]
      // Radius of the cone at that height, as if it ran to a point at 0.275: at 0.14 it is about
      // 0.061.
      const r = 0.125 * (1 - up / 0.275)
      // The dots follow the hat's lean: 0.14 and 0.1 are about the tangents of its 8 and 6
      // degrees. Just gold is repainted, so a dot that reaches the head leaves the skin alone.
      figure.restain('gold', 'white', ball([s * r - 0.14 * up, 0.75 + up, c * r - 0.1 * up - 0.01], 0.03))
    }

    const armL = body.bone('armL', [0.12, 0.28, 0])
    armL.add(tube([0.1, 0.27, 0, 0.045], [0.23, 0.2, 0.08, 0.042], [0.31, 0.21, 0.17, 0.048]), { melt: 0.03 })
    // Arm, cake and flame form a chain. When the arm nods by 38 degrees, offered turns the cake
    // back by 30.4, so 7.6 are left and it looks nearly level.
    const cake = armL.bone('cake', [0.33, 0.24, 0.2])
    const cup = [
      [0.055, 0],
      [0.085, 0.09],
    ] as const
    cake.solid(lathe(cup, { at: [0.33, 0.235, 0.2], sides: 14 }), 'white')
    cake.part(ball([0.33, 0.335, 0.2], [0.098, 0.05, 0.098]), 'gold', 120)
    cake.part(tube([0.33, 0.36, 0.2, 0.018], [0.33, 0.44, 0.2, 0.018]), 'white', 40)
    // The bone lies at the top of the candle, so a burning flame grows up from the wick and not
    // out of its own middle.
    const flame = cake.bone('flame', [0.33, 0.455, 0.2]).loose(0.2)
    flame.part(plate(teardrop, { at: [0.345, 0.49, 0.2], thick: 0.075, turn: [0, 24, -22] }), 'gold', 120)
    // The bright core has the flame's turn and is a little thicker than the plate, 0.048 against
    // 0.0375 to either side, so it shows in front and behind.
    flame.part(ball([0.352, 0.505, 0.205], [0.028, 0.045, 0.048], [0, 24, -22]), 'white', 60)

    const armR = body.bone('armR', [-0.12, 0.28, 0])
    armR.add(tube([-0.1, 0.27, 0, 0.045], [-0.21, 0.21, 0.08, 0.042], [-0.14, 0.24, 0.17, 0.048]), {
      melt: 0.03,
    })

    const leg = body.both.bone('leg', [0.08, 0.13, 0])
    leg.add(tube([0.08, 0.13, 0, 0.065], [0.09, 0.06, 0.01, 0.055]), { melt: 0.03 })
    leg.add(ball([0.095, 0.04, 0.04], [0.068, 0.045, 0.085]), { paint: 'black', melt: 0.01 })

    const tail = body.limb(
      'tail',
      [
        [0, 0.17, -0.1, 0.05],
        [0.02, 0.12, -0.24, 0.035],
        [-0.04, 0.24, -0.34, 0.03],
        [-0.02, 0.36, -0.33, 0.026],
      ],
      { melt: 0.04 },
    )
    for (const bone of tail) bone.loose(0.25)
    const spade = [
      [0, 0.14],
      [0.085, 0.015],
      [0.03, 0.02],
      [0, -0.03],
      [-0.03, 0.02],
      [-0.085, 0.015],
    ] as const
    // Grows from the last tail bone, just above its end, and swings with it.
    tail.at(-1)!.add(plate(spade, { at: [-0.015, 0.38, -0.33], thick: 0.05 }), { paint: 'black', melt: 0.01 })

    // both eyes are on the candle
    for (const [name, x] of [
      ['eyeL', 0.115],
      ['eyeR', -0.105],
    ] as const) {
      // Drawn one by one so that both get the same gaze, towards +x and down; a mirrored pair
      // would look in opposite directions.
      head
        .bone(name, [x, 0.6, 0.1])
        .draw(eye([x, 0.6], { size: [0.082, 0.098], iris: 'black', pupil: 0.62, gaze: [0.3, -0.3] }))
    }
    // This bone is the one that puffed shrinks and moves, and it carries the mouth alone.
    head.bone('mouth', [0.06, 0.41, 0.24]).draw(spot('black', [0.066, 0.408], [0.026, 0.032]))
    head.both.draw(spot('gold', [0.2, 0.485], [0.04, 0.026]))
  },
)
