/** A sleepy water creature with the cap of a sunken ship's captain. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, mouth, squash } from '../core/expressions.ts'
import { hoverer } from '../core/moves.ts'
import { act, type Pose, spice } from '../core/pose.ts'
import { ball, block, plate, ring, tube } from '../core/shapes.ts'
import { smoothstep } from '../core/vector.ts'

/**
 * The notches of the two long edges do not face each other, so the leaf looks ragged where a
 * mirrored one would look neat.
 */
const weed = [
  [-0.05, 0.035],
  [0.06, 0.05],
  [0.12, 0.1],
  [0.19, 0.055],
  [0.26, 0.085],
  [0.33, 0.045],
  [0.36, 0],
  [0.31, -0.05],
  [0.24, -0.05],
  [0.17, -0.095],
  [0.1, -0.05],
  [-0.05, -0.035],
] as const

/** A captain's salute, as far as the arm reaches. */
const salute = act(0.6, [
  [0.2, { ...squash(0.1), head: [10, 0, 0], armL: [0, 0, -10] }],
  [
    0.45,
    { ...squash(-0.06), ...mouth(1.6), head: [-8, 6, -6], armL: { turn: [-30, 0, 150], size: [1, 1.35, 1] } },
  ],
  [0.75, { ...mouth(1.6), head: [-8, 6, -6], armL: { turn: [-30, 0, 146], size: [1, 1.35, 1] } }],
])

/** Any stir bursts the bubble at its nose; the next one grows at once. */
const burst = (at: number): Pose => ({ bubble: { size: Math.max(0.12, 1 - at * 9, at * 6 - 5) } })
/**
 * Zero at both ends and 1 halfway, with no slope at the ends, so the nap loops without a jerk.
 */
const nap = (at: number) => Math.sin(at * Math.PI) ** 2

const drowsy = spice(
  hoverer({ tempo: 0.62, weight: 1.8, swing: 0.8, height: 0.16, acts: { Dance: salute } }),
  {
    // Halfway the eyes are down to a quarter. The bubble swells from 1 to 2.3 until 0.85, holds
    // until 0.9 and is back at 1 by 0.94, so the loop closes on the size it began with.
    Flying_Idle: at => ({
      ...eyes(1 - 0.75 * nap(at)),
      head: [12 * nap(at), 0, 0],
      bubble: { size: 1 + 1.3 * (smoothstep(0, 0.85, at) - smoothstep(0.9, 0.94, at)) },
    }),
    Headbutt: burst,
    Weapon: burst,
    Jump: burst,
    HitReact: burst,
    Dance: burst,
    No: burst,
    // The first half of a burst only: the bubble is down to 0.12 after a tenth of the clip and no
    // new one grows, since the second ramp is left out.
    Death: at => ({ bubble: { size: Math.max(0.12, 1 - at * 9) } }),
  },
)

export const glub2 = creature('glub2', { paints: { coral: 0xf4587e }, clips: drowsy, soft: 0.12 }, figure => {
  const body = figure.bone('body', [0, 0.36, 0])
  body.add(ball([0, 0.4, -0.02], [0.29, 0.25, 0.26]))
  // Each point is a position and a radius: the tail begins nearly as thick as the body, curls to
  // one side and thins out to 0.015.
  const tail = body.limb(
    'tail',
    [
      [0, 0.3, -0.03, 0.22],
      [0.02, 0.14, -0.06, 0.14],
      [0.14, 0.06, -0.06, 0.085],
      [0.3, 0.08, -0.02, 0.05],
      [0.4, 0.2, 0.0, 0.015],
    ],
    { melt: 0.08 },
  )
  // The first bone stays firm, as it lies inside the body; only the rest trails behind.
  for (const bone of tail.slice(1)) bone.loose(0.3)

  const head = body.bone('head', [0, 0.5, 0.02])
  head.add(ball([0, 0.7, 0.02], [0.34, 0.23, 0.26]), { melt: 0.08 })
  // A second ball, lower and wider than the skull, gives the heavy cheeks.
  head.add(ball([0, 0.58, 0.1], [0.37, 0.16, 0.25]), { melt: 0.08 })

  for (const [name, x, y, angle] of [
    ['gill', 0.27, 0.8, 8],
    ['gillb', 0.33, 0.68, -28],
    ['gillc', 0.3, 0.56, -62],
  ] as const) {
    const gill = head.both.bone(name, [x, y, -0.06]).loose(0.5)
    gill.add(plate(weed, { at: [x, y, -0.07], thick: 0.045, turn: [0, 14, angle] }), {
      paint: 'coral',
      melt: 0.02,
    })
  }

  const arm = body.both.bone('arm', [0.22, 0.42, 0.06]).loose(0.4)
  arm.add(tube([0.21, 0.42, 0.06, 0.075], [0.29, 0.3, 0.14, 0.06], [0.27, 0.18, 0.2, 0.065]), { melt: 0.04 })

  figure.stain('white', ball([0, 0.34, 0.2], [0.22, 0.24, 0.16]))

  // Repaints only what is white already, so it has to follow the stain above. That is also why the
  // bars may be much larger than the belly patch.
  for (const x of [-0.13, -0.045, 0.045, 0.13])
    figure.restain('white', 'main', block([x, 0.3, 0.2], [0.014, 0.34, 0.4], 0.002))

  // Dome and band share one tilt; the peak tips forward by its own 14 degrees. All parts hang on
  // one loose bone and lag behind the head together.
  const cap = head.bone('cap', [0, 0.9, 0]).loose(0.15)
  cap.part(ball([0.02, 1.0, -0.01], [0.23, 0.075, 0.22], [-6, 0, -8]), 'white', 200)
  cap.part(ring([0.02, 0.93, 0], 0.15, 0.035, [-6, 0, -8]), 'black', 160)
  cap.part(ball([0.02, 0.9, 0.15], [0.15, 0.018, 0.09], [14, 0, -8]), 'black', 90)
  cap.part(ball([0.02, 0.98, 0.19], [0.04, 0.05, 0.025]), 'coral', 60)

  head.eyes([0.17, 0.71], { size: [0.082, 0.092], lid: 0.45, mood: -10 })
  head
    .bone('mouth', [0, 0.56, 0.3])
    .draw(stroke('black', 0.015, [-0.205, 0.597], [-0.08, 0.567], [0.08, 0.567], [0.205, 0.597]))
  head.both.draw(spot('black', [0.045, 0.645], [0.016, 0.011]))
  // The hinge lies at the nose, beside the ball and not in its middle, so a growing bubble swells
  // away from the face instead of into it.
  figure.mesh('Bubble', () => {
    head.bone('bubble', [0.05, 0.64, 0.35]).part(ball([0.085, 0.63, 0.4], 0.055), 'white', 160)
  })
})
