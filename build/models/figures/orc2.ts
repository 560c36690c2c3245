/** A learned brute who gives lectures in grunts. */
import { creature } from '../core/creature.ts'
import { shape, spot, stroke } from '../core/draw.ts'
import { eyes, mouth, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, type ClipSet, type Pose, spice, sway, swell, tempered } from '../core/pose.ts'
import { ball, block, half, join, plate, ring, tube, within } from '../core/shapes.ts'
import { bead, slab } from '../core/solids.ts'

/**
 * Models an orc with a monocle, a raised finger and one big boot, and gives him the moves of a
 * lecturer. The exclamation mark on his chest returns under the boot, from the same outline, and
 * the punch is a kick that shows it. Most clips come from the common set for two legs, with
 * talking, wagging and a slipping monocle laid over them; kick and stomp have their own key poses.
 * The poses reach the model by bone name, which is why 'legR', 'knot' and 'monocle' must stay as
 * they are.
 */
const flap = [
  [0, -0.035],
  [0.1, -0.03],
  [0.2, 0.04],
  [0.09, 0.06],
  [0, 0.045],
] as const

/**
 * The bar of the exclamation mark without its dot: 0.1 wide at the top, 0.05 at the bottom. Chest
 * and sole each add a dot of their own below the narrow end.
 */
const bar = [
  [-0.05, 0.09],
  [0.05, 0.09],
  [0.025, -0.07],
  [-0.025, -0.07],
] as const
/**
 * Toes at positive y, heel at negative y; the quarter turn given to the plate later points the
 * toes forward.
 */
const sole = [
  [-0.09, -0.1],
  [0, -0.115],
  [0.09, -0.1],
  [0.095, 0],
  [0.11, 0.1],
  [0.08, 0.18],
  [0, 0.2],
  [-0.08, 0.18],
  [-0.11, 0.1],
  [-0.095, 0],
] as const

/**
 * At 0.5 the leg is pitched by -96 degrees, which brings the underside of the boot to the front,
 * toes up, so the mark on it stands upright.
 */
const exclamation = act(0.55, [
  [
    0.3,
    {
      ...squash(0.1),
      body: [12, -16, 0],
      head: [-4, 12, 0],
      legR: [42, 0, 0],
      armR: [10, 0, 10],
      armL: [10, 0, 0],
    },
  ],
  [
    0.5,
    {
      ...mouth(1.6),
      body: [-24, 10, 0],
      head: [14, -6, 0],
      legR: { turn: [-96, 0, -6], move: [0, 0.05, 0.06] },
      armR: [-20, 0, -20],
      armL: [-10, 0, 10],
      knot: [30, 0, 0],
    },
  ],
  [0.72, { body: [-14, 6, 0], head: [8, -4, 0], legR: [-62, 0, -4], armR: [-10, 0, -8] }],
])
/**
 * The foot comes down at 0.48 with the deepest squash; the root then hops by 0.05 and lands again,
 * softer, at 0.76.
 */
const stomp = act(0.6, [
  [
    0.3,
    {
      ...squash(-0.06),
      body: [-6, 0, 12],
      head: [-4, 0, -6],
      legR: { turn: [-58, 0, -12], move: [0, 0.08, 0] },
      armR: [-10, 0, 8],
    },
  ],
  [
    0.48,
    {
      ...squash(0.18),
      ...eyes(0.3),
      ...mouth(1.8),
      body: [16, 0, -4],
      head: [-8, 0, 0],
      legR: [-8, 0, 0],
      armR: [26, 0, -10],
      armL: [0, 0, 12],
      knot: [-24, 0, 0],
    },
  ],
  [0.62, { ...squash(-0.04), ...mouth(1.8), root: { move: [0, 0.05, 0] }, body: [4, 0, 0], armR: [4, 0, 0] }],
  [0.76, { ...squash(0.08), body: [8, 0, 0], armR: [10, 0, 0] }],
])
/**
 * Rolls the whole right arm, since the raised finger has no bone of its own.
 */
const wag = (at: number, reach: number, times: number): Pose => ({ armR: [0, 0, sway(at, reach, 0, times)] })

const common = tempered(biped({ tempo: 0.8, weight: 1.4 }), { armR: 0.3, armL: 0.3 })
const lecturing: ClipSet = {
  ...spice(common, {
    // point by point
    Idle: at => {
      const talk = swell(at, 0.06, 0.66)
      // The absolute value folds four waves into eight beats, with peaks at 1/16, 3/16 and so on.
      // Mouth, nod and finger all use this number, so they fall on the same beat.
      const beat = Math.abs(Math.sin(at * 8 * Math.PI)) * talk
      return {
        ...mouth(1 + 1.6 * beat),
        head: [7 * beat, 10 * sway(at, 1, 0, 2) * talk, 0],
        armR: [14 * beat, 0, 0],
      }
    },
    HitReact: at => ({
      monocle: {
        turn: [40 * swell(at, 0, 0.8), 0, 0],
        move: [-0.04 * swell(at, 0, 0.8), -0.05 * swell(at, 0, 0.8), 0.12 * swell(at, 0, 0.8)],
      },
    }),
    No: at => wag(at, 26, 3),
    Dance: at => wag(at, 20, 2),
    // Squares make things slide slowly at first: halfway through, arm and monocle have gone only a
    // quarter of their way, and they end there instead of coming back.
    Death: at => ({
      armR: [40 * at * at, 0, 20 * at * at],
      monocle: { move: [0, -0.05 * at * at, 0.03 * at * at] },
    }),
  }),
  Punch: exclamation,
  Weapon: stomp,
}
lecturing['Idle'] = { ...lecturing['Idle']!, rate: 12 }

/**
 * Eight steps of 45 degrees from the top need nine points; the last falls on the first and closes
 * the ring.
 */
const circle = ([x, y]: readonly [number, number], size: number) =>
  Array.from(
    { length: 9 },
    (_, i) => [x + Math.sin((i * Math.PI) / 4) * size, y + Math.cos((i * Math.PI) / 4) * size] as const,
  )

export const orc2 = creature('orc2', { paints: { red: 0xd8342e }, clips: lecturing, soft: 0.08 }, figure => {
  const body = figure.bone('body', [0, 0.2, 0])
  body.add(ball([0, 0.36, 0.03], [0.27, 0.24, 0.25]))
  body.add(ball([0, 0.57, -0.02], [0.27, 0.17, 0.19]), { melt: 0.1 })
  const head = body.bone('head', [0, 0.66, 0.03])
  head.add(ball([0, 0.855, 0.05], [0.195, 0.165, 0.175]), { melt: 0.05 })
  head.add(ball([0, 0.745, 0.11], [0.22, 0.115, 0.175]), { melt: 0.05 })
  head.add(tube([0, 0.81, 0.19, 0.056], [0, 0.805, 0.272, 0.058]), { melt: 0.03 })
  const ear = head.both.bone('ear', [0.175, 0.87, 0]).loose(0.25)
  ear.add(plate(flap, { at: [0.165, 0.885, 0], thick: 0.04, turn: [0, 20, -6] }), { melt: 0.02 })
  head.both.part(
    tube([0.14, 0.715, 0.235, 0.032], [0.185, 0.775, 0.25, 0.028], [0.19, 0.85, 0.232, 0.006]),
    'white',
    70,
  )
  // A bone of its own lets the hair lag behind the head and be thrown about by kick and stomp; the
  // red ring is part of it and goes along.
  const knot = head.bone('knot', [0, 1, 0.01]).loose(0.15)
  knot.part(
    tube([0, 1, 0.01, 0.05], [0, 1.08, -0.02, 0.054], [0, 1.13, -0.1, 0.034], [0, 1.1, -0.18, 0.008]),
    'black',
    120,
  )
  knot.part(ring([0, 1.018, 0.005], 0.048, 0.022, [-12, 0, 0]), 'red', 100)

  const legL = body.bone('legL', [0.14, 0.2, 0])
  legL.add(tube([0.13, 0.2, 0, 0.11], [0.16, 0.07, 0.01, 0.085]), { melt: 0.03 })
  legL.add(ball([0.17, 0.045, 0.06], [0.095, 0.046, 0.125]), { melt: 0.02 })
  // The legs are modelled one by one, not mirrored, because only this one wears a boot.
  const legR = body.bone('legR', [-0.14, 0.2, 0])
  legR.add(tube([-0.13, 0.2, 0, 0.11], [-0.16, 0.1, 0.01, 0.09]), { melt: 0.03 })
  const boot = join(
    0.05,
    ball([-0.175, 0.1, 0.1], [0.105, 0.085, 0.155]),
    tube([-0.165, 0.09, -0.01, 0.1], [-0.16, 0.13, -0.01, 0.1]),
  )
  // Cuts boot and toe cap flat at y 0.035. The round shapes would otherwise bulge down to 0.015
  // and lower, through the sole and the mark under it.
  const floor = half([0, 0.035, 0], [0, 1, 0])
  legR.part(within(boot, floor, 0.01), 'red', 190)
  // Shares the boot's middle but is 0.01 or more larger each way, so the cap lies over the boot;
  // the second cut keeps just the part in front of z 0.175.
  const toe = ball([-0.175, 0.1, 0.1], [0.115, 0.095, 0.168])
  legR.part(within(within(toe, floor, 0.01), half([0, 0, 0.175], [0, 0, 1]), 0.01), 'white', 110)
  legR.part(plate(sole, { at: [-0.172, 0.029, 0.075], thick: 0.05, turn: [90, 0, 0] }), 'black', 90)
  legR.solid(slab(bar, { at: [-0.172, 0.005, 0.1], thick: 0.01, turn: [90, 0, 0] }), 'white')
  legR.solid(bead([-0.172, 0.02, -0.005], 0.022), 'white')

  const right = body.bone('armR', [-0.24, 0.62, -0.02])
  right.add(tube([-0.23, 0.6, -0.02, 0.11], [-0.41, 0.54, 0.03, 0.085], [-0.42, 0.67, 0.14, 0.07]), {
    melt: 0.04,
  })
  right.add(ball([-0.425, 0.735, 0.165], [0.08, 0.07, 0.07]), { melt: 0.02 })
  // The raised forefinger. The smaller melts below keep thumb and curled fingers from running
  // together into one lump.
  right.add(tube([-0.375, 0.77, 0.17, 0.032], [-0.36, 0.9, 0.175, 0.03]), { melt: 0.015 })
  right.add(tube([-0.35, 0.715, 0.19, 0.03], [-0.395, 0.735, 0.245, 0.028]), { melt: 0.008 })
  for (const x of [-0.425, -0.47]) right.add(ball([x, 0.765, 0.215], [0.026, 0.036, 0.03]), { melt: 0.008 })
  const left = body.bone('armL', [0.24, 0.62, -0.02])
  left.add(tube([0.23, 0.6, -0.02, 0.11], [0.45, 0.5, -0.02, 0.085], [0.36, 0.36, 0.13, 0.075]), {
    melt: 0.03,
  })
  left.add(ball([0.31, 0.345, 0.17], 0.08), { melt: 0.02 })

  figure.stain(
    'red',
    block([0, 0.23, 0], [0.58, 0.09, 0.6], 0.02),
    block([0, 0.16, 0], [0.15, 0.16, 0.6], 0.02),
  )
  body.draw(shape('white', [0, 0.45], bar))
  // The bar ends at 0.45 - 0.07 = 0.38 and the dot begins at 0.359, which leaves a narrow gap.
  body.draw(spot('white', [0, 0.325], 0.034))

  // Sits round the right eye, so its middle has to follow the mirrored place given to the eyes
  // below. The short cord starts on the rim, about 0.074 from that middle.
  const monocle = head.bone('monocle', [-0.092, 0.9, 0.2])
  monocle.draw(stroke('black', 0.012, ...circle([-0.092, 0.9], 0.074)))
  monocle.draw(stroke('black', 0.008, [-0.15, 0.855], [-0.168, 0.82], [-0.16, 0.78]))
  head.eyes([0.092, 0.9], { size: [0.056, 0.06], iris: 'black', pupil: 0.55, lid: 0.26, mood: 20 })
  head.both.draw(spot('black', [0.022, 0.81], [0.011, 0.017]))
  head
    .bone('mouth', [0, 0.71, 0.28])
    .draw(stroke('black', 0.013, [-0.1, 0.715], [-0.045, 0.705], [0.045, 0.705], [0.1, 0.715]))
})
