/** A curious water creature that presses its face to everything as if to a window. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { mouth } from '../core/expressions.ts'
import { hoverer } from '../core/moves.ts'
import { act, type Pose, spice, swell } from '../core/pose.ts'
import { ball, half, join, plate, ring, tube, within } from '../core/shapes.ts'
import { radians } from '../core/vector.ts'

/**
 * The outline starts at x = -0.05, behind the point where a gill is attached, so the root of the
 * feather sinks into the head and can melt there.
 */
const feather = [
  [-0.05, 0.035],
  [0.05, 0.045],
  [0.11, 0.1],
  [0.17, 0.06],
  [0.24, 0.085],
  [0.31, 0.05],
  [0.34, 0],
  [0.31, -0.05],
  [0.24, -0.085],
  [0.17, -0.06],
  [0.11, -0.1],
  [0.05, -0.045],
  [-0.05, -0.035],
] as const

/**
 * Squaring leaves 0 and 1 alone and lowers what lies between, so a half becomes a quarter and the
 * movement sets in more gently.
 */
const bump = (at: number, from: number, to: number) => swell(at, from, to) ** 2
/**
 * At 1 the head is 1.12 wide, 1.05 high and only 0.7 deep; at 0 every size is 1 and every angle 0,
 * which is the rest pose.
 */
const flattened = (by: number): Pose => ({
  head: { size: [1 + 0.12 * by, 1 + 0.05 * by, 1 - 0.3 * by] },
  arm: [-25 * by, 0, 12 * by],
})
/**
 * Tilt and slip share one bump, so the glasses are back in place together before the clip ends.
 */
const askew = (at: number): Pose => ({
  glasses: { turn: [0, 0, 16 * bump(at, 0.05, 0.95)], move: [0, -0.03 * bump(at, 0.05, 0.95), 0] },
})

/** Takes a gulp and spits it out. */
const spout = act(0.6, [
  [0.38, { ...mouth(0.5), body: [-10, 0, 0], head: { turn: [-16, 0, 0], size: 1.1 }, arm: [20, 0, 24] }],
  [
    0.54,
    {
      ...mouth(2.6),
      body: [16, 0, 0],
      head: { turn: [2, 0, 0], size: [0.92, 0.92, 1.12] },
      arm: [30, 0, 60],
    },
  ],
  [0.74, { ...mouth(2), body: [10, 0, 0], head: [0, 0, 0], arm: [20, 0, 40] }],
])

const nosy = spice(hoverer({ tempo: 0.85, weight: 1.2, swing: 0.45, acts: { Weapon: spout } }), {
  // bumps softly against a pane that only it can feel
  Flying_Idle: at => {
    // One value drives both the flattening and the step forward, so the face is flattest exactly
    // when the body is furthest ahead.
    const press = bump(at, 0.35, 0.95)
    return { ...flattened(press), root: { move: [0, 0, 0.1 * press] } }
  },
  Headbutt: at => flattened(bump(at, 0.38, 0.75)),
  HitReact: askew,
  // Grows straight with time and does not come back, unlike the knock above: the glasses end 0.07
  // lower and stay crooked.
  Death: at => ({ glasses: { turn: [12 * at, 0, 14 * at], move: [0, -0.07 * at, 0.02 * at] } }),
})

/**
 * The clips reach the bones by name, so `glasses`, `head`, `arm`, `body` and the mouth have to
 * keep the names that the poses above use.
 */
export const glub = creature('glub', { paints: { coral: 0xff6478 }, clips: nosy, soft: 0.1 }, figure => {
  const body = figure.bone('body', [0, 0.36, -0.04])
  body.add(tube([0, 0.42, -0.05, 0.16], [0, 0.25, -0.16, 0.15]))
  const head = body.bone('head', [0, 0.46, 0])
  // flat as on a window pane
  const pane = half([0, 0, 0.2], [0, 0, -1])
  // The ball would reach forward to z = 0.29; the half space keeps what lies behind 0.2, with a
  // soft rim of 0.12.
  head.add(within(ball([0, 0.65, 0.02], [0.36, 0.27, 0.27]), pane, 0.12), { melt: 0.07 })

  for (const [name, x, y, angle] of [
    ['gill', 0.23, 0.82, 42],
    ['gillb', 0.31, 0.68, 10],
    ['gillc', 0.28, 0.54, -24],
  ] as const) {
    const gill = head.both.bone(name, [x, y, -0.06]).loose(0.3)
    gill.add(plate(feather, { at: [x, y, -0.07], thick: 0.045, turn: [0, 14, angle] }), {
      paint: 'coral',
      melt: 0.02,
    })
  }

  const arm = body.both.bone('arm', [0.13, 0.36, 0.0])
  arm.add(tube([0.12, 0.36, -0.03, 0.048], [0.23, 0.29, 0.06, 0.042], [0.25, 0.33, 0.17, 0.04]), {
    melt: 0.03,
  })
  // Zero degrees points straight up, hence the sine for x and the cosine for y. At -55 degrees a
  // finger of 0.085 ends about 0.07 inward and 0.049 above its root.
  const fingers = [-55, -15, 25, 65].map(angle => {
    const [x, y] = [Math.sin(radians(angle)), Math.cos(radians(angle))]
    return tube([0.25, 0.33, 0.19, 0.03], [0.25 + x * 0.085, 0.33 + y * 0.085, 0.195, 0.028])
  })
  // The fingers are joined among themselves first, then melted into the arm as one coral piece.
  arm.add(join(0.01, ...fingers), { paint: 'coral', melt: 0.01 })

  const leg = body.both.bone('leg', [0.08, 0.2, -0.2]).loose(0.4)
  leg.add(tube([0.08, 0.2, -0.18, 0.06], [0.15, 0.1, -0.22, 0.045], [0.16, 0.045, -0.17, 0.042]), {
    melt: 0.03,
  })

  const tail = body.limb('tail', [
    [0, 0.22, -0.24, 0.11],
    [0, 0.23, -0.38, 0.065],
    [0, 0.33, -0.5, 0.04],
    [0, 0.47, -0.55, 0.02],
  ])
  const fin = [
    [-0.05, -0.1],
    [0.12, -0.12],
    [0.26, 0.02],
    [0.32, 0.24],
    [0.2, 0.32],
    [0.13, 0.13],
    [0, 0.07],
  ] as const
  // The quarter turn about the upright axis stands the flat outline in the plane in which the tail
  // curves. The fin hangs on the second bone of the limb and swings with it.
  tail[1]!.add(plate(fin, { at: [0, 0.22, -0.28], thick: 0.035, turn: [0, 90, 0] }), {
    paint: 'coral',
    melt: 0.02,
  })

  figure.stain('white', ball([0, 0.3, 0.1], [0.12, 0.15, 0.14]))

  const glasses = head.bone('glasses', [0, 0.71, 0.2])
  // Centres and eyes share x = 0.145 and y = 0.7; whoever moves one must move the other. With a
  // radius of 0.122 the rims come within about 0.023 of the middle, which the short bridge below
  // spans.
  for (const side of [1, -1]) {
    glasses.part(ring([0.145 * side, 0.7, 0.225], 0.122, 0.015, [90, 0, 0]), 'black', 220)
  }
  glasses.part(
    tube([-0.03, 0.73, 0.225, 0.014], [0, 0.745, 0.23, 0.014], [0.03, 0.73, 0.225, 0.014]),
    'black',
    40,
  )
  glasses.both.part(
    tube([0.26, 0.72, 0.225, 0.013], [0.345, 0.72, 0.14, 0.013], [0.38, 0.715, 0, 0.013]),
    'black',
    50,
  )
  head.eyes([0.145, 0.7], { size: 0.1, iris: 'black', pupil: 0.68, ahead: 1 })
  head
    .bone('mouth', [0, 0.52, 0.2])
    .draw(stroke('black', 0.015, [-0.14, 0.55], [-0.05, 0.512], [0.05, 0.512], [0.14, 0.55]))
  head.both.draw(spot('coral', [0.235, 0.56], [0.042, 0.025]))
})
