/** A star-shaped alien that looks for the way on a folded map. */
import { creature } from '../core/creature.ts'
import { shape } from '../core/draw.ts'
import { eyes, mouth, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, type Clip, type ClipSet, type Pose, spice, sway, swell } from '../core/pose.ts'
import { ball, tube } from '../core/shapes.ts'
import { placer, rectangle, slab } from '../core/solids.ts'
import { radians, smoothstep, type Vec } from '../core/vector.ts'

/**
 * Places one mark on a fold. The x and y count from the middle of the fold, in its own plane, and
 * tip turns the mark within that plane, in degrees. Two marks can share a place: the black pair on
 * the first sheet, tipped 45 and -45, crosses into an X.
 */
type Print = readonly [paint: string, x: number, y: number, width: number, height: number, tip: number]

/** What is printed on each fold of the map: woods, a river, and a route that leaves the paper. */
const sheets: readonly (readonly Print[])[] = [
  [
    ['violet', -0.01, -0.06, 0.125, 0.03, 12],
    ['black', -0.035, 0.05, 0.045, 0.013, 45],
    ['black', -0.035, 0.05, 0.045, 0.013, -45],
  ],
  [
    ['violet', 0, -0.035, 0.14, 0.03, 10],
    ['main', 0.02, 0.065, 0.07, 0.06, 0],
    ['black', -0.045, 0.035, 0.03, 0.012, -14],
  ],
  [
    ['violet', 0, -0.025, 0.14, 0.03, -8],
    ['main', -0.035, 0.065, 0.05, 0.06, 0],
    ['black', -0.03, 0.01, 0.03, 0.012, 10],
    ['black', 0.035, 0.03, 0.03, 0.012, 24],
  ],
  [
    ['violet', 0, -0.055, 0.14, 0.03, -16],
    ['main', 0.02, -0.01, 0.07, 0.035, 0],
    ['black', -0.025, 0.06, 0.03, 0.012, 30],
    ['black', 0.035, 0.09, 0.03, 0.012, 30],
  ],
]

/** Map and hands: turned about the shoulders, and held higher or farther out. */
const held = (nod: number, out: Vec = [0, 0, 0], tip = 0): Pose => ({
  map: { turn: [nod, 0, tip], move: out },
})

/** It rolls up its sleeves, if it had any, and becomes a wheel. */
const whirl: Clip = {
  ...act(0.6, []),
  // This stands after the spread so that it replaces whatever motion act made from the empty list.
  // The head's turn is 0 until 0.15, 180 at 0.475 and 360 from 0.8 on. A full turn looks like
  // none, so the head never has to unwind.
  at: at => ({
    ...held(-30 * swell(at, 0, 1)),
    head: { turn: [0, 0, 360 * smoothstep(0.15, 0.8, at)], size: 1 + 0.12 * swell(at, 0.1, 0.9) },
    root: { move: [0, 0.1 * swell(at, 0.15, 0.85), 0] },
    leg: [0, 0, 22 * swell(at, 0.1, 0.9)],
  }),
}
/** Flat on the nose, with the whole district. */
const swat = act(0.55, [
  [0.32, { ...held(-95), ...squash(-0.05), body: [-14, 0, 0], head: [-6, 0, 0] }],
  [
    0.5,
    {
      ...held(18, [0, 0, 0.08]),
      ...mouth(1.8),
      ...squash(0.08),
      body: [22, 0, 0],
      head: [-6, 0, 0],
      tip: [20, 0, 0],
    },
  ],
  [0.7, { ...held(6, [0, 0, 0.04]), body: [12, 0, 0], head: [-4, 0, 0] }],
])
/**
 * The map comes up in front of the face while the body leans back. The second key is the same pose
 * let down part of the way: the map goes from -42 to -34 and the squash from 0.12 to 0.06.
 */
const hide = act(0.5, [
  [
    0.25,
    { ...held(-42, [0, 0.08, -0.02]), ...squash(0.12), ...eyes(0.2), body: [-10, 0, 0], head: [10, 0, 0] },
  ],
  [0.62, { ...held(-34, [0, 0.03, 0]), ...squash(0.06), head: [6, 0, 0] }],
])
/**
 * Punch, Weapon and HitReact come after the spread, so they replace the biped's clips of those
 * names outright. The entries inside spice are handed over together with the biped's own.
 */
const asking: ClipSet = {
  ...spice(biped({ tempo: 1.15, swing: 0.8 }), {
    // perhaps the other way round?
    Idle: at => {
      // Two half turns with a rest between them: 0 up to 0.3, 180 from 0.4 to 0.72, 360 from 0.82.
      // The end looks the same as the start, so the loop closes without a jump.
      const flip = 180 * smoothstep(0.3, 0.4, at) + 180 * smoothstep(0.72, 0.82, at)
      return { flip: [0, 0, flip], head: [10 * swell(at, 0.25, 0.95), 0, 15 * swell(at, 0.36, 0.8)] }
    },
    Walk: at => ({ ...held(sway(at, 4, 0, 2)), head: [9, 0, 0] }),
    Run: at => held(-24 + sway(at, 9, 0, 2), [0, 0, 0.03]),
    Jump: at => held(-70 * swell(at, 0.2, 1)),
    // The square lets the map tip slowly at first: 6 degrees at half time, 24 at the end.
    Death: at => held(24 * at * at, [0, -0.03 * at, 0]),
    Dance: at => held(-40 * swell(at, 0, 1), [0, 0, 0], sway(at, 22)),
    No: at => held(0, [0, 0, 0], sway(at, 12, 0, 2)),
  }),
  Punch: swat,
  Weapon: whirl,
  HitReact: hide,
}
// Has to come after the set is built, since it copies the finished Idle and changes its rate
// alone. The exclamation mark satisfies the type check and does nothing at run time.
asking['Idle'] = { ...asking['Idle']!, rate: 12 }

/**
 * The head's bone, its ball and the points of the star are all measured from here. The eyes and
 * the mouth have heights of their own and must be moved by hand if this changes.
 */
const centre: Vec = [0, 0.64, 0]
/** A place on the star: degrees from the top towards the figure's left, and how far out. */
const ray = (angle: number, out: number, z = 0): Vec => [
  centre[0] + Math.sin(radians(angle)) * out,
  centre[1] + Math.cos(radians(angle)) * out,
  z,
]

export const alien = creature(
  'alien',
  { paints: { violet: 0x8a3cf0 }, clips: asking, soft: 0.09 },
  figure => {
    const body = figure.bone('body', [0, 0.12, 0])
    // A child of the body and not of the head, so that the head can spin while the map stays in
    // front.
    const map = body.bone('map', [0, 0.32, 0])
    // apart from the head, which turns all the way round
    figure.mesh('Trunk', () => {
      body.add(tube([0, 0.17, 0, 0.1], [0, 0.3, 0, 0.085], [0, 0.4, 0, 0.06]))
      const leg = body.both.bone('leg', [0.06, 0.14, 0])
      leg.add(tube([0.06, 0.14, 0, 0.05], [0.075, 0.05, 0.01, 0.045]), { melt: 0.03 })
      leg.add(ball([0.08, 0.035, 0.04], [0.055, 0.035, 0.08]), { melt: 0.02 })

      // The arms hang on the map's bone, so each pose from held carries hands and paper together.
      // They end at x 0.275, right beside the outer edge of the paper at about 0.26.
      map.both.add(tube([0.08, 0.31, 0.02, 0.036], [0.21, 0.25, 0.12, 0.034], [0.275, 0.25, 0.285, 0.04]), {
        melt: 0.03,
      })
    })

    const head = body.bone('head', centre)
    head.add(ball(centre, [0.21, 0.2, 0.15]), { melt: 0.04 })
    const top = head.bone('tip', ray(0, 0.16)).loose(0.25)
    top.add(tube([...ray(0, 0.1), 0.12], [...ray(0, 0.24), 0.075], [...ray(4, 0.36), 0.045]), { melt: 0.12 })
    const side = head.both.bone('ear', ray(72, 0.16)).loose(0.2)
    side.add(tube([...ray(72, 0.1), 0.12], [...ray(72, 0.24), 0.075], [...ray(70, 0.36), 0.045]), {
      melt: 0.12,
    })
    // The lower two points have no bone and stay stiff on the head, unlike the top and the sides.
    // With 0, 72 and 144 degrees and their mirror images, the five points are spread evenly.
    head.both.add(tube([...ray(144, 0.1), 0.12], [...ray(144, 0.23), 0.075], [...ray(142, 0.33), 0.045]), {
      melt: 0.12,
    })
    // The angles past 180 are the mirrored points: 288 is -72, and 218 is -142. In both loops the
    // colour begins 0.27 from the centre, 0.4 less 0.13 or 0.36 less 0.09.
    for (const angle of [0, 72, 288]) figure.stain('violet', ball(ray(angle, 0.4), 0.13))
    for (const angle of [142, 218]) figure.stain('violet', ball(ray(angle, 0.36), 0.09))

    // The pivot is the middle of the whole sheet, so a half turn leaves the paper between the
    // hands.
    const paper = map.bone('flip', [0, 0.245, 0.31])
    for (const [i, prints] of sheets.entries()) {
      const fold = [0, i % 2 ? 22 : -22, 0] as const
      // The middles lie at -0.195, -0.065, 0.065 and 0.195, which is centred for four sheets and
      // no other number. A fold 0.14 wide, turned by 22 degrees, spans about 0.13 across, so the
      // zigzag closes edge to edge at this step.
      const on = placer([-0.195 + i * 0.13, 0.245, 0.31], fold)
      paper.solid(slab(rectangle(0.14, 0.23), { at: on([0, 0, 0]), thick: 0.012, turn: fold }), 'white')
      for (const [paint, x, y, width, height, tip] of prints) {
        // The fold's own two angles come first, so the mark lies flat on the paper however it is
        // tipped. The lift of 0.005 below brings it out of the white surface.
        const turn = [fold[0], fold[1], tip] as const
        paper.solid(slab(rectangle(width, height), { at: on([x, y, 0.005]), thick: 0.008, turn }), paint)
      }
    }

    head.eyes([0.1, 0.65], { size: [0.068, 0.098], tip: -22, ahead: 0.6 })
    head.bone('mouth', [0, 0.52, 0.14]).draw(
      shape(
        'black',
        [0, 0.52],
        [
          [0.022, 0],
          [0, 0.02],
          [-0.022, 0],
          [0, -0.02],
        ],
      ),
    )
  },
)
