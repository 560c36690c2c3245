/** A squid that writes letters and hides behind them. */
import { creature } from '../core/creature.ts'
import { shape, spot, stroke } from '../core/draw.ts'
import { hoverer } from '../core/moves.ts'
import { type Pose, spice, sway, swell } from '../core/pose.ts'
import { ball, block, type Knot, plate, tube } from '../core/shapes.ts'
import { radians } from '../core/vector.ts'

/**
 * Drawn round its own middle, so its `at` on the letter is the place of the seal.
 */
const heart = [
  [0, -0.05],
  [0.05, 0.005],
  [0.035, 0.04],
  [0, 0.022],
  [-0.035, 0.04],
  [-0.05, 0.005],
] as const
/**
 * Lies along x, from the foot at -0.09 to the tip at 0.33, and is stood up by the turn given where
 * it is used. The corner at [0.16, -0.03] is a nick in the vane.
 */
const feather = [
  [-0.09, 0],
  [0, 0.055],
  [0.14, 0.07],
  [0.27, 0.04],
  [0.33, -0.03],
  [0.2, -0.05],
  [0.16, -0.03],
  [0.1, -0.055],
  [0, -0.045],
] as const

/** The arms that hang, by their direction in degrees; two more hold the letter. */
const arms = { a: -30, b: 28, c: 86, d: 146, e: 206, f: 268 }

/** Spreads the hanging arms, or folds them below 0. */
const spread = (by: number): Pose =>
  Object.fromEntries(
    Object.entries(arms).flatMap(([name, angle]) => {
      // 0 degrees is straight ahead, along z, and 90 is along x. Turning by -z about x and by x
      // about z swings an arm outwards in its own direction. The lower half hangs on the upper, so
      // its 0.8 comes on top.
      const [x, z] = [Math.sin(radians(angle)), Math.cos(radians(angle))]
      return [
        [`leg${name}`, [-by * z, 0, by * x]],
        [`leg${name}2`, [-by * z * 0.8, 0, by * x * 0.8]],
      ]
    }),
  )

/** Lifts the letter before the face, from 0 to 1. */
const hidden = (by: number): Pose => ({ paw: [-52 * by, 0, 0], letter: { move: [0, 0.19 * by, 0.03 * by] } })

/**
 * `at` runs through the clip from 0 to 1. Fast_Flying swings once and Dance twice, both ending
 * where they began, so a repeat shows no jump. Fast_Flying ranges from -30 to 14, folded for the
 * most part, while Death opens steadily and ends at 24.
 */
const bashful = spice(hoverer({ tempo: 0.8, weight: 1.6 }), {
  Flying_Idle: at => ({ ...spread(sway(at, 11, 0, 2)), ...hidden(0.75 * swell(at, 0.35, 0.85) ** 2) }),
  Fast_Flying: at => spread(-8 + 22 * Math.sin(2 * Math.PI * at)),
  Headbutt: at => spread(30 * swell(at, 0, 0.45) - 14 * swell(at, 0.4, 0.9)),
  Weapon: at => spread(50 * swell(at, 0.2, 1)),
  Jump: at => spread(34 * swell(at, 0, 0.4) - 16 * swell(at, 0.35, 0.9)),
  HitReact: at => hidden(swell(at, 0, 1)),
  Dance: at => spread(26 * Math.sin(4 * Math.PI * at)),
  Death: at => spread(24 * at),
})

export const squidle = creature(
  'squidle',
  { paints: { seal: 0xff5a4e }, clips: bashful, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.4, 0])
    body.add(ball([0, 0.42, 0], [0.2, 0.13, 0.19]))
    const head = body.bone('head', [0, 0.46, 0])
    const mantle = tube(
      [0, 0.62, 0, 0.28],
      [0, 0.8, -0.02, 0.235],
      [0, 0.97, -0.07, 0.13],
      [0.02, 1.06, -0.14, 0.05],
    )
    head.add(mantle, { melt: 0.08 })

    const lobe = [
      [-0.05, 0.13],
      [0.13, 0.17],
      [0.25, 0.05],
      [0.14, -0.07],
      [-0.03, -0.13],
    ] as const
    // The bone sits at the same point as the plate's `at`, so the fin flaps from its root and not
    // from the middle of the head.
    const fin = head.both.bone('fin', [0.16, 0.87, -0.08])
    fin.add(plate(lobe, { at: [0.16, 0.87, -0.08], thick: 0.05, turn: [0, 20, 18] }), {
      paint: 'seal',
      melt: 0.03,
    })

    for (const [i, [name, angle]] of Object.entries(arms).entries()) {
      const [x, z] = [Math.sin(radians(angle)), Math.cos(radians(angle))]
      // Arms a, c and e hang 0.06 higher than b, d and f, so neighbours do not lie level. This
      // rests on the order in which `arms` is written.
      const low = i % 2 ? 0 : 0.06
      const knots: Knot[] = [
        [x * 0.12, 0.38, z * 0.12, 0.072],
        [x * 0.2, 0.23 + low, z * 0.2, 0.06],
        [x * 0.27, 0.1 + low, z * 0.27, 0.05],
        [x * 0.36, 0.04 + low, z * 0.36, 0.038],
        [x * 0.45, 0.1 + low, z * 0.45, 0.02],
      ]
      // The names must match those spread() builds, with a 2 for the lower half.
      const upper = body.bone(`leg${name}`, [x * 0.12, 0.38, z * 0.12]).loose(0.25)
      upper.add(tube(...knots.slice(0, 3)), { melt: 0.04 })
      const lower = upper.bone(`leg${name}2`, [x * 0.25, 0.14 + low, z * 0.25]).loose(0.35)
      // The lower half starts with the knot that ended the upper one, so the two overlap at the
      // joint and no gap opens when it bends.
      lower.add(tube(...knots.slice(2)), { melt: 0.04 })
    }
    figure.stain('seal', {
      centre: [0, 0, 0],
      reach: 1,
      thin: 1,
      // Below zero, and so stained, only where a point is both more than 0.3 from the middle axis
      // and lower than 0.24. An arm's tip, 0.45 out at 0.1, gives -0.14. The paws reach 0.39 out
      // but at 0.42 high, which gives 0.18, so they keep their colour.
      distance: (x, y, z) => Math.max(0.3 - Math.hypot(x, z), y - 0.24),
    })

    // The paw bends out, then in again to the letter's edge. In `hidden` it turns while the letter
    // is moved, since the letter hangs on the body and not on the paws; change the two amounts
    // together.
    const paw = body.both.bone('paw', [0.15, 0.4, 0.08])
    paw.add(
      tube(
        [0.14, 0.4, 0.08, 0.06],
        [0.3, 0.35, 0.16, 0.052],
        [0.29, 0.42, 0.29, 0.042],
        [0.2, 0.42, 0.34, 0.034],
      ),
      { melt: 0.03 },
    )

    // apart from the body, so that neither bends the other
    figure.mesh('Letter', () => {
      const letter = body.bone('letter', [0, 0.42, 0.3])
      letter.part(block([0, 0.4, 0.31], [0.42, 0.28, 0.03], 0.008, [-8, 0, 0]), 'white', 60)
      // Two lines from the upper corners meet at [0, 0.41] as the envelope's flap, and the seal at
      // 0.405 covers the place where they meet.
      letter.draw(
        stroke('black', 0.01, [-0.19, 0.52], [0, 0.41]),
        stroke('black', 0.01, [0.19, 0.52], [0, 0.41]),
      )
      letter.draw(shape('seal', [0, 0.405], heart, { dome: 0.01 }))

      // behind the ear, if it had one
      const quill = head.bone('quill', [0.26, 0.74, 0]).loose(0.15)
      // Hung on the head and not on the body, so the quill goes along when the head moves.
      quill.part(plate(feather, { at: [0.305, 0.84, 0.045], thick: 0.022, turn: [0, 50, 72] }), 'white', 110)
      quill.part(tube([0.275, 0.66, 0.11, 0.007], [0.3, 0.77, 0.06, 0.014]), 'black', 30)
    })

    head.eyes([0.125, 0.7], { size: [0.08, 0.095], lid: 0.14, mood: -14 })
    head.both.draw(spot('seal', [0.205, 0.6], [0.045, 0.026]))
  },
)
