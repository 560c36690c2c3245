/** A grown dragon that guards a frying pan as others guard gold. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { hoverer } from '../core/moves.ts'
import { act, type Pose, spice, sway } from '../core/pose.ts'
import { ball, block, plate, tube } from '../core/shapes.ts'
import { lathe } from '../core/solids.ts'
import { clamp, type Vec } from '../core/vector.ts'

/**
 * Builds a hovering dragon with a pan, an egg and two-part wings, and gives it its own moves. The
 * outlines and key poses stand first, then guard merges them with the hoverer clips, and creature
 * receives guard together with the function that builds the bones. Poses reach bones by name, so
 * pan, egg, jaw, pawL and pawR must be called the same in both halves. The pan and both paws are
 * moved through held, which keeps the grip closed.
 */
const inner = [
  [0, -0.1],
  [0, 0.06],
  [0.16, 0.28],
  [0.26, 0.32],
  [0.25, 0.04],
  [0.19, -0.1],
  [0.09, -0.02],
] as const
/**
 * Repeats the corners [0.16, 0.28] and [0.25, 0.04] of the inner outline, so that the two skins
 * meet at the wing's joint. Change them in both lists.
 */
const outer = [
  [0.2, 0.02],
  [0.16, 0.28],
  [0.56, 0.5],
  [0.46, 0.29],
  [0.57, 0.17],
  [0.41, 0.11],
  [0.42, -0.05],
  [0.25, 0.04],
] as const
/**
 * The outline of the fried egg's white, uneven on purpose of shape; it is unrelated to the paint
 * named 'white'.
 */
const white = [
  [0.1, 0.02],
  [0.07, 0.09],
  [-0.02, 0.08],
  [-0.09, 0.1],
  [-0.11, 0.01],
  [-0.07, -0.08],
  [0.0, -0.07],
  [0.07, -0.1],
] as const

/** Pan and paws together: turned about the shoulders, and held out by `out`. */
function held(angle: number, out: Vec = [0, 0, 0]): Pose {
  // One object serves three bones. Their pivots differ in x but share y 0.46 and z 0, and a turn
  // about the x axis depends on y and z alone, so pan and paws swing as one rigid piece. A
  // negative angle lifts: at -52 the pan's centre rises from y 0.34 to about 0.54, before out is
  // added.
  const together = { turn: [angle, 0, 0], move: out } as const
  return { pan: together, pawL: together, pawR: together }
}

/** From low between the knees to right under the chin. */
const bonk = act(0.55, [
  [0.34, { ...held(34), ...squash(0.08), body: [20, 0, 0], head: [-6, 0, 0], wing: [0, 0, 36] }],
  [
    0.5,
    {
      ...held(-52, [0, -0.02, 0.13]),
      ...squash(-0.08),
      body: [-4, 0, 0],
      head: [-18, 0, 0],
      wing: [0, 0, -34],
      tail: [-16, 0, 0],
    },
  ],
  [0.68, { ...held(-38, [0, -0.02, 0.1]), body: [0, 0, 0], head: [-12, 0, 0], wing: [0, 0, -12] }],
])
/**
 * First it leans back with the mouth shut, then it throws itself forward with the jaw lowered. The
 * last two keys are nearly alike, which holds the open mouth from 0.52 to 0.78.
 */
const flames = act(0.6, [
  [0.35, { ...held(10), body: [-14, 0, 0], head: { turn: [-26, 0, 0], size: 1.06 }, wing: [0, 0, -24] }],
  [
    0.52,
    {
      ...held(20),
      body: [14, 0, 0],
      head: { turn: [4, 0, 0], size: [1, 1, 1.14] },
      jaw: { move: [0, -0.02, 0] },
      wing: [0, 0, 44],
    },
  ],
  [
    0.78,
    {
      ...held(20),
      body: [12, 0, 0],
      head: { turn: [2, 0, 0], size: [1, 1, 1.1] },
      jaw: { move: [0, -0.02, 0] },
      wing: [0, 0, 30],
    },
  ],
])
/** Who strikes it strikes its back: the pan comes first. */
const shield = act(0.5, [
  [
    0.25,
    { ...held(14), ...eyes(0.2), ...squash(0.08), body: [16, 50, 0], head: [14, -10, 0], wing: [0, 30, -20] },
  ],
  [0.6, { ...held(10), body: [10, 30, 0], head: [-4, -46, 0], wing: [0, 12, -8] }],
])
/**
 * Shared by the two middle keys of the toss, so the pan stays in one place while the egg is in the
 * air and only its angle changes a little.
 */
const before: Vec = [0, -0.15, 0.1]
const toss = act(0.6, [
  [0.2, { ...held(-72, [0, -0.2, 0.1]), ...squash(0.1), head: [10, 0, 0] }],
  [0.32, { ...held(-84, before), ...squash(-0.06), head: [-16, 0, 0], wing: [0, 0, 26] }],
  [0.7, { ...held(-80, before), head: [-14, 0, 0], wing: [0, 0, 10] }],
  [0.8, { ...held(-74, [0, -0.2, 0.1]), ...squash(0.05), head: [8, 0, 0] }],
])

/**
 * The acts move the whole dragon, and the functions below add to the clips of the same name. Dance
 * gets both: toss moves the pan, the function below flies the egg.
 */
const guard = spice(
  hoverer({ tempo: 0.75, beats: 2, acts: { Headbutt: bonk, Weapon: flames, HitReact: shield, Dance: toss } }),
  {
    // as if somebody had asked about the pan
    Flying_Idle: at => ({
      ...held(sway(at, 4, 0.1)),
      head: [0, sway(at, 16, 0.05), 0],
      leg: [sway(at, 7, 0.2), 0, 0],
    }),
    Fast_Flying: () => ({ ...held(12), leg: [30, 0, 0] }),
    Dance: at => {
      // The egg leaves at 0.3 and is back at 0.72, which has to fit the toss keys at 0.32 and 0.7,
      // where the pan is held out flat. Outside that span the clamp keeps it lying in the pan.
      const flight = clamp((at - 0.3) / 0.42)
      // Half a sine wave: 0 at both ends and 1 in the middle, at 0.51, so the egg lands exactly
      // where it started.
      const away = Math.sin(flight * Math.PI)
      // The move is in the pan's own directions. With the pan turned to about -80, its z axis
      // points almost straight up, so at the top of the flight 0.45 and -0.17 come to roughly 0.41
      // up and 0.25 forward. The egg ends on a full turn, which looks the same as none.
      return { egg: { turn: [-360 * flight, 0, 0], move: [0, -0.17 * away, 0.45 * away] } }
    },
  },
)

export const dragon2 = creature(
  'dragon2',
  { paints: { gold: 0xffb93c }, clips: guard, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.34, -0.04])
    body.add(
      tube([0, 0.27, -0.06, 0.15], [0, 0.4, -0.05, 0.185], [0, 0.53, -0.03, 0.12], [0, 0.62, 0.02, 0.1]),
    )
    const head = body.bone('head', [0, 0.6, 0.02])
    head.add(ball([0, 0.77, 0.04], [0.235, 0.18, 0.2]), { melt: 0.06 })
    head.add(ball([0, 0.69, 0.22], [0.155, 0.09, 0.14]), { melt: 0.07 })
    head.both.add(ball([0.07, 0.745, 0.31], [0.045, 0.035, 0.04]), { melt: 0.03 })

    const horn = head.both.bone('horn', [0.13, 0.9, -0.02])
    const sweep = tube(
      [0.12, 0.88, -0.02, 0.055],
      [0.2, 0.98, -0.13, 0.048],
      [0.24, 1.08, -0.22, 0.034],
      [0.21, 1.2, -0.24, 0.008],
    )
    horn.add(sweep, { paint: 'gold', melt: 0.012 })
    const frill = [
      [-0.03, 0.08],
      [0.12, 0.12],
      [0.07, 0.03],
      [0.15, -0.01],
      [0.07, -0.04],
      [0.09, -0.12],
      [-0.03, -0.07],
    ] as const
    const ear = head.both.bone('ear', [0.21, 0.74, -0.02]).loose(0.25)
    ear.add(plate(frill, { at: [0.225, 0.72, -0.03], thick: 0.03, turn: [0, 40, 0], corners: true }), {
      paint: 'gold',
      melt: 0.01,
    })

    const wing = body.both.bone('wing', [0.09, 0.48, -0.15])
    const wing2 = wing.bone('wing2', [0.25, 0.76, -0.22])
    // Both skins use the same place and the same turn, because their outlines are drawn on one
    // common sheet. Give one of them another value and the wing comes apart at the joint.
    const at = [0.08, 0.48, -0.18] as const
    wing.add(plate(inner, { at, thick: 0.03, turn: [0, 22, 0], corners: true }), {
      paint: 'gold',
      melt: 0.01,
    })
    wing2.add(plate(outer, { at, thick: 0.03, turn: [0, 22, 0], corners: true }), {
      paint: 'gold',
      melt: 0.01,
    })
    wing.add(tube([0.07, 0.48, -0.15, 0.04], [0.24, 0.77, -0.23, 0.036]), { melt: 0.01 })
    wing2.add(tube([0.24, 0.77, -0.23, 0.036], [0.6, 0.985, -0.39, 0.016]), { melt: 0.01 })

    const leg = body.both.bone('leg', [0.11, 0.24, -0.04]).loose(0.2)
    leg.add(ball([0.13, 0.21, -0.02], [0.085, 0.11, 0.1]), { melt: 0.05 })
    leg.add(tube([0.14, 0.13, 0, 0.05], [0.15, 0.05, 0.05, 0.05]), { melt: 0.03 })
    for (const x of [0.11, 0.15, 0.19])
      leg.part(tube([x, 0.04, 0.085, 0.02], [x, 0.015, 0.12, 0.006]), 'white', 30)

    const tail = body.limb(
      'tail',
      [
        [0, 0.24, -0.15, 0.12],
        [0.02, 0.12, -0.3, 0.085],
        [0.14, 0.06, -0.36, 0.06],
        [0.3, 0.1, -0.3, 0.04],
        [0.38, 0.22, -0.24, 0.025],
      ],
      { melt: 0.08 },
    )
    for (const bone of tail) bone.loose(0.2)

    const spade = [
      [0, 0.22],
      [0.06, 0.1],
      [0.14, 0.02],
      [0.05, 0.02],
      [0, -0.05],
      [-0.05, 0.02],
      [-0.14, 0.02],
      [-0.06, 0.1],
    ] as const
    tail
      .at(-1)!
      .add(plate(spade, { at: [0.39, 0.23, -0.23], thick: 0.05, turn: [0, 0, -14], corners: true }), {
        paint: 'gold',
        melt: 0.02,
      })

    // Each row names its own bone, so rows can be added or reordered freely. The last one rides on
    // the first tail bone.
    for (const [bone, y, z, size] of [
      [head, 0.94, -0.08, 0.05],
      [head, 0.84, -0.18, 0.055],
      [body, 0.68, -0.13, 0.05],
      [body, 0.55, -0.17, 0.055],
      [body, 0.42, -0.24, 0.055],
      [tail[0]!, 0.29, -0.28, 0.05],
    ] as const) {
      bone.add(ball([0, y, z], [0.026, size, size]), { paint: 'gold', melt: 0.01 })
    }
    figure.stain('gold', ball([0, 0.36, 0.16], [0.13, 0.26, 0.16]))

    // turns with the paws about the shoulders, so that they never lose their hold
    const pan = body.bone('pan', [0, 0.46, 0])
    // The turn of 80 stands the pan up so that its opening faces forward and slightly upward. The
    // egg's turn of -10 is a quarter turn less, since a plate starts out upright, and so the egg
    // lies parallel to the pan's floor.
    pan.solid(
      lathe(
        [
          [0.15, 0],
          [0.19, 0.05],
          [0.175, 0.052],
          [0.14, 0.018],
        ],
        { at: [0, 0.34, 0.2], sides: 20, turn: [80, 0, 0] },
      ),
      'black',
    )
    pan.part(block([-0.28, 0.27, 0.22], [0.24, 0.045, 0.03], 0.012, [0, 0, 20]), 'black', 60)
    // Hangs from the pan and not from the body, so it follows each swing of the pan and needs a
    // pose of its own only for the toss.
    const egg = pan.bone('egg', [0, 0.34, 0.22])
    egg.part(plate(white, { at: [0, 0.34, 0.225], thick: 0.03, turn: [-10, 0, 0] }), 'white', 130)
    egg.part(ball([0.01, 0.345, 0.245], [0.045, 0.045, 0.03]), 'gold', 70)

    // The arms are written out one by one because they do different jobs: this paw ends at the
    // pan's rim, the right one lower down at the handle. Their pivots must keep the y and z of the
    // pan's.
    const left = body.bone('pawL', [0.15, 0.46, 0])
    left.add(tube([0.15, 0.47, 0, 0.055], [0.26, 0.41, 0.09, 0.05], [0.2, 0.38, 0.22, 0.05]), { melt: 0.03 })
    const right = body.bone('pawR', [-0.15, 0.46, 0])
    right.add(tube([-0.15, 0.47, 0, 0.055], [-0.3, 0.38, 0.08, 0.05], [-0.26, 0.29, 0.2, 0.05]), {
      melt: 0.03,
    })

    head.eyes([0.115, 0.81], {
      size: [0.068, 0.072],
      iris: 'black',
      pupil: 0.55,
      lid: 0.34,
      mood: 22,
      ahead: 0.6,
    })
    // Mouth line and fangs hang from the jaw, so the small downward move in the flames act takes
    // them along together.
    const jaw = head.bone('jaw', [0, 0.64, 0.3])
    jaw.draw(stroke('black', 0.014, [-0.12, 0.69], [-0.06, 0.65], [0.06, 0.65], [0.12, 0.69]))
    for (const x of [-0.075, 0.075])
      jaw.part(tube([x, 0.66, 0.32, 0.017], [x, 0.615, 0.328, 0.005]), 'white', 40)
    head.both.draw(spot('black', [0.075, 0.75], [0.014, 0.01]))
  },
)
