/** A will-o'-the-wisp behind a fawn's mask; under it is a smaller mask, and a friendly one is on the back. */
import { creature } from '../core/creature.ts'
import { shape, spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, onTop, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { ball, fluted, half, hollow, join, mirror, stencil, tube, within, without } from '../core/shapes.ts'
import { lathe } from '../core/solids.ts'
import { smoothstep } from '../core/vector.ts'

/**
 * Right half only, from the top down, with each x above 0: outline adds the two points on the
 * centre line, so a point at x 0 here would come up twice.
 */
const fawn = [
  [0.11, 0.23],
  [0.2, 0.2],
  [0.3, 0.21],
  [0.43, 0.13],
  [0.38, 0.05],
  [0.27, 0.03],
  [0.25, -0.06],
  [0.17, -0.17],
  [0.1, -0.27],
] as const
/**
 * Runs down the right side and back up the left. toReversed makes a copy, so fawn keeps its order,
 * and its first point returns last as [-0.11, 0.23], next to where the outline began.
 */
const outline = [
  [0, 0.24],
  ...fawn,
  [0, -0.3],
  ...fawn.toReversed().map(([x, y]) => [-x, y] as const),
] as const

const laughter = [
  [-0.09, 0.03],
  [0, 0.015],
  [0.09, 0.03],
  [0.05, -0.045],
  [0, -0.06],
  [-0.05, -0.045],
] as const

/** Hinged at the forehead. */
const lifted = (by: number): Pose => ({ mask: { turn: [-78 * by, 0, 0], move: [0, 0.07 * by, 0.03 * by] } })
/**
 * Height changes more than width: 0.4 gives [1.12, 1.4, 1.12]. Negative values shrink the flame,
 * and at -1 its height would be zero, so by has to stay above that.
 */
const blazing = (by: number): Pose => ({ flame: { size: [1 + 0.3 * by, 1 + by, 1 + 0.3 * by] } })

const clips = tempered(biped({ tempo: 1.15 }), { arm: 0.6, armL: 0.4, armR: 0.8 })
/**
 * Punch, Weapon and Dance come after the spread, so they win over entries of the same name in
 * clips. In Punch the head's turn goes 70, 180, 180, 360: it keeps rising, and 360 faces forward
 * again. Dance closes its circle at -360 in the same way.
 */
const masked = spice(
  {
    ...clips,
    // turns its friendly side to whoever is in for it
    Punch: act(0.55, [
      [0.24, { ...squash(0.08), body: [-10, 0, 0], head: [0, 70, 0], arm: [10, 0, 10] }],
      [0.42, onTop(blazing(0.4), { body: [20, 0, 0], head: [-8, 180, 0], arm: [-60, 0, 10] })],
      [0.7, onTop(blazing(0.3), { body: [14, 0, 0], head: [-6, 180, 0], arm: [-44, 0, 8] })],
      [1, { head: [0, 360, 0] }],
    ]),
    Weapon: act(0.6, [
      [0.3, onTop(squash(0.14), blazing(-0.4), { body: [12, 0, 0], head: [10, 0, 0], arm: [-10, 0, -10] })],
      [
        0.5,
        onTop(squash(-0.08), blazing(1.2), {
          mask: { turn: [-14, 0, 0], move: [0, 0.36, 0.06] },
          head: [-10, 0, 0],
          arm: [-20, 0, 80],
        }),
      ],
      [
        0.76,
        onTop(blazing(1), {
          mask: { turn: [-10, 0, 0], move: [0, 0.3, 0.06] },
          head: [-6, 0, 0],
          arm: [-14, 0, 60],
        }),
      ],
    ]),
    Dance: act(0.6, [
      [0.2, { ...squash(0.12), head: [0, 30, 0], body: [0, 0, 8], arm: [0, 0, 20] }],
      [0.45, { ...squash(-0.06), head: [-6, -180, 0], body: [0, 0, -6], arm: [-10, 0, 70] }],
      [0.6, { ...squash(0.08), head: [-6, -180, 0], body: [0, 0, 6], arm: [-10, 0, 50] }],
      [1, { head: [0, -360, 0] }],
    ]),
  },
  {
    // who is there?
    Idle: at => {
      // A plateau made of two ramps: 0 up to 0.3, 1 from 0.38 to 0.8, and 0 again from 0.85.
      // Halfway up, at 0.34, it is 0.5. Both ends of the clip are 0, so the mask starts and
      // finishes closed.
      const peeks = smoothstep(0.3, 0.38, at) * (1 - smoothstep(0.8, 0.85, at))
      const flicker = sway(at, 0.07, 0, 5)
      // The sine is zero at 0.38, just when the mask is fully up, and completes a cycle near 0.81,
      // so the head looks once to each side before the mask drops. Multiplying by peeks keeps the
      // head still while the mask is closed.
      return onTop(lifted(peeks), blazing(flicker), {
        head: [0, 16 * peeks * Math.sin((at - 0.38) * 4.6 * Math.PI), 0],
        armL: [-30 * peeks, 0, 0],
      })
    },
    Walk: () => ({ flame: [-12, 0, 0] }),
    Run: () => ({ flame: [-34, 0, 0] }),
    // The mask stays put until 0.3, floats highest (0.2) at 0.625 and is back by 0.95, before the
    // clip ends.
    Jump: at => ({ mask: { move: [0, 0.2 * Math.sin(Math.PI * smoothstep(0.3, 0.95, at)), 0] } }),
    HitReact: at => {
      // Rises from 0 to 1 at 0.475 and returns to 0 at 0.95, so the whole reaction swells and
      // fades together. At its peak the flame is half as high.
      const by = Math.sin(Math.PI * smoothstep(0, 0.95, at))
      return onTop(blazing(-0.5 * by), {
        mask: { turn: [-10 * by, 14 * by, 30 * by], move: [0.03 * by, 0, 0.04 * by] },
      })
    },
    No: at => ({ mask: [0, sway(at, 14, 0, 3), 0] }),
    // Everything grows with at and does not come back: the last frame is the end pose. The flame
    // finishes at 1 - 0.88 = 0.12 of its height, small but not flat.
    Death: at =>
      onTop(blazing(-0.88 * at), eyes(1), {
        mask: { turn: [16 * at, 0, 12 * at], move: [0, -0.04 * at, 0.02 * at] },
      }),
  },
)

/**
 * Idle is spread again after masked to change only its length and rate; its poses stay. The
 * creature tests accept at most 4 seconds for an Idle.
 */
export const tribal = creature(
  'tribal',
  {
    paints: { ghostfire: 0x2cc8b4 },
    clips: { ...masked, Idle: { ...masked.Idle!, seconds: 3.8, rate: 9 } },
    soft: 0.08,
  },
  figure => {
    // Pivots and shapes share the figure's coordinates and are not relative to the parent bone:
    // the head turns about 0.38 while its ball lies at 0.62.
    const body = figure.bone('body', [0, 0.14, 0])
    // Each point is x, y, z and radius. The last one has radius 0.2 at height 0.08 and would reach
    // below the ground, so the fluted plane at 0.125 cuts it off and leaves a wavy hem.
    const robe = tube([0, 0.34, 0, 0.085], [0, 0.22, 0, 0.14], [0, 0.08, 0, 0.2])
    const hem = fluted(half([0, 0.125, 0], [0, 1, 0]), 6, 0.03)
    body.add(within(robe, hem, 0.02), { paint: 'ghostfire' })
    const head = body.bone('head', [0, 0.38, 0])
    head.add(ball([0, 0.62, -0.01], [0.23, 0.21, 0.18]), { paint: 'ghostfire', melt: 0.04 })

    // The pivot lies just under the roots of the tongues at 0.76, so blazing stretches them
    // upwards: at double height a root rises only to 0.78, but the tip at 1.13 goes to 1.52.
    const flame = head.bone('flame', [0, 0.74, 0]).loose(0.25)
    for (const tongue of [
      tube([0, 0.76, 0, 0.14], [0.04, 0.95, -0.01, 0.085], [-0.02, 1.13, -0.02, 0.01]),
      tube([0.1, 0.76, 0, 0.08], [0.19, 0.9, -0.01, 0.055], [0.17, 1.03, -0.02, 0.01]),
      tube([-0.1, 0.76, 0, 0.08], [-0.16, 0.9, -0.01, 0.06], [-0.2, 1.06, -0.02, 0.01]),
    ]) {
      flame.add(tongue, { paint: 'ghostfire', melt: 0.03 })
    }

    head.part(ball([0, 0.62, 0.11], [0.24, 0.21, 0.13]), 'white', 200)
    head.eyes([0.115, 0.65], { size: [0.068, 0.08] })
    head.draw(spot('black', [0, 0.53], [0.022, 0.026]))

    figure.mesh('Mask', () => {
      // The pivot is close to the top edge of the outline, 0.62 + 0.24 = 0.86, which is what lets
      // lifted swing the lower part up and forwards.
      const mask = head.bone('mask', [0, 0.84, 0.1])
      // Has the same x and y as the eyes on the head, with radii a little larger than theirs, so
      // they show through. Move both together.
      const hole = ball([0.115, 0.65, 0.22], [0.092, 0.104, 0.2])
      const shell = hollow(ball([0, 0.6, -0.05], [0.46, 0.5, 0.33]), 0.05)
      const wood = within(shell, stencil(outline, { at: [0, 0.62, -0.02] }), 0.02)
      const snout = ball([0, 0.43, 0.27], [0.09, 0.085, 0.08])
      // The snout is joined on before the holes are cut; the other way round, its soft blend could
      // run into an eye hole.
      mask.part(without(join(0.05, wood, snout), join(0, hole, mirror(hole)), 0.015), 'main', 1000)
      mask.part(ball([0, 0.455, 0.345], [0.042, 0.03, 0.028]), 'black', 60)
      mask.draw(stroke('black', 0.012, [-0.04, 0.405], [0, 0.393], [0.04, 0.405]))
      for (const [x, y, size] of [
        [-0.02, 0.815, 0.021],
        [0.06, 0.79, 0.017],
        [-0.085, 0.785, 0.016],
        [0.005, 0.75, 0.017],
      ] as const) {
        mask.draw(spot('white', [x, y], size))
      }
      const antler = join(
        0.015,
        tube(
          [0.12, 0.82, 0.15, 0.036],
          [0.19, 0.95, 0.12, 0.03],
          [0.2, 1.1, 0.12, 0.024],
          [0.17, 1.19, 0.13, 0.016],
        ),
        tube([0.195, 0.98, 0.12, 0.026], [0.3, 1.04, 0.12, 0.022], [0.32, 1.12, 0.12, 0.016]),
      )
      mask.both.part(antler, 'main', 120)
      const light = [
        [0.01, -0.01],
        [0.028, 0.025],
        [0.002, 0.09],
      ] as const
      // Each light sits 0.015 above the end of an antler branch (1.19 and 1.12), and its profile
      // starts 0.01 lower, inside the rounded tip. A change to the antler has to be repeated here.
      for (const at of [
        [0.168, 1.205, 0.13],
        [0.322, 1.135, 0.12],
      ] as const) {
        mask.both.solid(lathe(light, { at, sides: 6 }), 'ghostfire')
      }
    })

    // Negative z puts this face on the back of the head. It hangs on head and not on mask, so it
    // stays in place when the mask lifts and comes to the front when Punch turns the head by 180.
    figure.mesh('Friend', () => {
      head.part(ball([0, 0.62, -0.1], [0.19, 0.19, 0.13]), 'white', 180)
      head.both.draw(stroke('black', 0.022, [0.04, 0.64, -0.3], [0.08, 0.68, -0.3], [0.12, 0.64, -0.3]))
      head.draw(shape('black', [0, 0.56, -0.3], laughter))
      head.both.draw(spot('ghostfire', [0.135, 0.59, -0.3], [0.03, 0.022]))
    })

    // The arms are built one by one, since they differ: this hand is raised to 0.38, the other
    // stays at 0.25. The legs are alike and come from both.
    const left = body.bone('armL', [0.09, 0.32, 0])
    left.add(tube([0.08, 0.31, 0, 0.045], [0.24, 0.27, 0.06, 0.045], [0.23, 0.38, 0.18, 0.05]), {
      paint: 'ghostfire',
      melt: 0.03,
    })
    const right = body.bone('armR', [-0.09, 0.32, 0])
    right.add(tube([-0.08, 0.31, 0, 0.045], [-0.2, 0.24, 0.04, 0.045], [-0.25, 0.25, 0.1, 0.05]), {
      paint: 'ghostfire',
      melt: 0.03,
    })
    const leg = body.both.bone('leg', [0.07, 0.12, 0])
    leg.add(tube([0.07, 0.13, 0, 0.05], [0.08, 0.06, 0, 0.04]), { paint: 'ghostfire', melt: 0.03 })
    leg.add(ball([0.085, 0.04, 0.04], [0.06, 0.042, 0.09]), { melt: 0.01 })
  },
)
