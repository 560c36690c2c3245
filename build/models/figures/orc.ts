/** A wrestler whose toughest opponent is a fence post. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, mouth, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, type ClipSet, spice, swell, tempered } from '../core/pose.ts'
import type { Turn } from '../core/rotation.ts'
import { ball, block, plate, ring, tube } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { bead, placer, rectangle, slab } from '../core/solids.ts'
import type { Vec } from '../core/vector.ts'

/**
 * Models an orc who holds a fence post in a headlock, and gives him his moves. The outlines become
 * solid or melted pieces, with fencePost putting the post together from several of them. His clips
 * start from the common set for two legs; some get extra motion on top, while the punch, the
 * weapon blow and the dance have key poses of their own. Clips and model meet through bone names
 * such as 'post' and 'armR', so a bone renamed in the model has to be renamed in the poses too.
 */
const picket = [
  [-0.07, -0.46],
  [0.07, -0.46],
  [0.07, 0.38],
  [0, 0.48],
  [-0.07, 0.38],
] as const
/**
 * The left end is cut straight at x -0.12; the right one jumps between 0.1 and 0.15, so that it
 * looks broken off.
 */
const rail = [
  [-0.12, -0.035],
  [0.13, -0.035],
  [0.1, -0.01],
  [0.15, 0.01],
  [0.11, 0.035],
  [-0.12, 0.035],
] as const
const flap = [
  [0, -0.04],
  [0.12, -0.02],
  [0.2, 0.05],
  [0.1, 0.07],
  [0, 0.05],
] as const

/** Half a rail still hangs on it. */
function fencePost(bone: Bone, at: Vec, turn: Turn): void {
  // Takes points measured on the upright board to where they lie once it is placed and turned, so
  // that rail, nails and cracks stay on it whatever `at` and `turn` are.
  const on = placer(at, turn)
  bone.solid(slab(picket, { at, thick: 0.05, bevel: 0.012, turn }), 'white')
  bone.solid(slab(rail, { at: on([0.045, 0.2, -0.04]), thick: 0.035, turn }), 'white')
  for (const [x, y] of [
    [-0.025, 0.215],
    [0.025, 0.185],
    [-0.01, -0.3],
  ] as const) {
    // Two nails sit either side of the rail's height of 0.2, and a third at -0.3, where no rail is
    // left.
    bone.solid(bead(on([x, y, 0.025]), 0.011, 6), 'black')
  }
  for (const [x, y, long] of [
    [0.03, 0.02, 0.13],
    [-0.03, -0.2, 0.12],
    [0.02, 0.34, 0.07],
  ] as const) {
    bone.solid(slab(rectangle(0.008, long), { at: on([x, y, 0.024]), thick: 0.006, turn }), 'black')
  }
}

/** Over the shoulder and onto the mat, post first. */
const slam = act(0.6, [
  [0.26, { ...squash(0.12), body: [10, 20, 0], head: [0, -14, 0], armL: [14, 0, 0], armR: [-20, 0, 0] }],
  [
    0.44,
    {
      ...squash(-0.08),
      ...mouth(1.5),
      body: [-14, 0, 0],
      head: [-10, 0, 0],
      armL: [-62, 0, 24],
      armR: [-70, 30, 0],
      post: [-34, 0, 0],
    },
  ],
  [
    0.56,
    {
      ...squash(0.16),
      ...mouth(1.5),
      body: [26, -10, 0],
      head: [-6, 6, 0],
      armL: [-30, -10, 0],
      armR: [-50, 30, 0],
      post: [82, 0, 0],
    },
  ],
  [
    0.72,
    {
      ...squash(0.06),
      body: [18, -6, 0],
      head: [-6, 0, 0],
      armL: [-20, -6, 0],
      armR: [-30, 10, 0],
      post: [66, 0, 0],
    },
  ],
])
/**
 * The head turns against the body to keep its eyes on the opponent: -30 + 20 leaves -10 degrees
 * when he winds up, 34 - 24 leaves 10 when he hits.
 */
const jab = act(0.5, [
  [0.3, { ...squash(0.08), body: [-4, -30, 0], head: [6, 20, 0], armR: [34, -20, 0] }],
  [
    0.48,
    {
      ...mouth(1.5),
      body: [12, 34, 0],
      head: [-4, -24, 0],
      armR: { turn: [12, 20, 0], move: [0.05, 0.04, 0.26], size: 1.1 },
      ear: [-16, 0, 0],
    },
  ],
  [0.68, { body: [8, 20, 0], head: [0, -14, 0], armR: { turn: [8, 12, 0], move: [0.03, 0.02, 0.14] } }],
])
/** The winner lifts his arm, and the loser's. */
const triumph = act(0.6, [
  [0.24, { ...squash(0.1), body: [0, 10, 8], armR: [-60, 0, -50], post: [0, 0, 10] }],
  [
    0.5,
    {
      ...squash(-0.08),
      ...eyes(0.5),
      ...mouth(1.5),
      root: { move: [0, 0.04, 0] },
      head: [-12, 0, 0],
      armR: [-80, 0, -70],
      armL: { turn: [0, 0, 14], move: [0, 0.1, 0] },
      post: [0, 0, -12],
    },
  ],
  [0.76, { ...squash(0.1), body: [0, -10, -8], armR: [-60, 0, -50], post: [0, 0, 10] }],
])

/**
 * The left arm gets the far smaller share because the post hangs on its bone and would swing along
 * with each step.
 */
const common = tempered(biped({ tempo: 1.15, weight: 1.3 }), { armR: 0.5, armL: 0.12 })
const wrestling: ClipSet = {
  ...spice(common, {
    // squeezes, and looks whether the post gives in
    Idle: at => {
      const squeeze = swell(at, 0.1, 0.6)
      // Ten whole waves while `at` runs from 0 to 1, so the tremor is zero at both ends;
      // multiplied by the squeeze, it grows and fades with it.
      const shake = Math.sin(at * 20 * Math.PI) * squeeze
      return {
        head: [5 * squeeze, 22 * squeeze, 4 * squeeze],
        armL: [0, -5 * squeeze, 0],
        armR: [-10 * squeeze, 0, 0],
        post: [0, 0, 2.5 * shake],
        ...squash(0.03 * squeeze),
      }
    },
    // now it leans on him, which makes it a draw
    Death: at => ({
      post: { turn: [12 * at, 0, 40 * at * at], move: [-0.05 * at, 0.02 * at, 0] },
      armL: [0, 0, -8 * at],
    }),
    // A positive roll tips the top of the post towards his head.
    HitReact: at => ({ post: [0, 0, 26 * swell(at, 0.05, 0.8)] }),
  }),
  Punch: jab,
  Weapon: slam,
  Dance: triumph,
}
// Needs an Idle in the set already: spreading undefined would leave a clip with nothing but a
// rate.
wrestling['Idle'] = { ...wrestling['Idle']!, rate: 18 }

export const orc = creature('orc', { paints: { red: 0xe03a34 }, clips: wrestling, soft: 0.08 }, figure => {
  // Bones and shapes are all placed in the figure's own space, not from their parent: y is up, z
  // is forward, and his left is at positive x.
  const body = figure.bone('body', [0, 0.16, 0])
  body.add(tube([0, 0.24, 0, 0.18], [0, 0.38, 0, 0.2]))
  const head = body.bone('head', [0, 0.46, 0.02])
  head.add(ball([0, 0.68, 0.01], [0.22, 0.19, 0.2]), { melt: 0.05 })
  head.add(ball([0, 0.57, 0.07], [0.235, 0.13, 0.2]), { melt: 0.06 })
  head.add(tube([0, 0.65, 0.2, 0.075], [0, 0.655, 0.265, 0.075]), { melt: 0.04 })
  const ear = head.both.bone('ear', [0.2, 0.72, -0.02]).loose(0.25)
  ear.add(plate(flap, { at: [0.19, 0.73, -0.02], thick: 0.045, turn: [0, 20, -14] }), { melt: 0.02 })
  head.add(tube([0, 0.85, -0.02, 0.06], [0, 0.95, -0.05, 0.045], [0, 1.02, -0.12, 0.012]), {
    paint: 'black',
    melt: 0.01,
  })
  head.both.part(
    tube([0.115, 0.55, 0.24, 0.032], [0.13, 0.62, 0.262, 0.024], [0.125, 0.68, 0.255, 0.006]),
    'white',
    70,
  )

  const leg = body.both.bone('leg', [0.1, 0.17, 0])
  leg.add(tube([0.1, 0.17, 0, 0.085], [0.125, 0.06, 0.01, 0.075]), { melt: 0.03 })
  leg.add(ball([0.13, 0.045, 0.05], [0.08, 0.045, 0.105]), { melt: 0.02 })

  const right = body.bone('armR', [-0.19, 0.43, 0])
  right.add(tube([-0.18, 0.43, 0, 0.08], [-0.32, 0.34, 0.06, 0.07], [-0.31, 0.42, 0.19, 0.07]), {
    melt: 0.03,
  })
  right.add(ball([-0.3, 0.47, 0.22], 0.08), { melt: 0.02 })

  const left = body.bone('armL', [0.19, 0.43, 0])
  // Runs behind the post, round its outer side at x 0.47 and back in front of it, so moving either
  // means moving both.
  left.add(
    tube(
      [0.18, 0.43, -0.02, 0.08],
      [0.4, 0.44, -0.06, 0.07],
      [0.47, 0.42, 0.1, 0.068],
      [0.33, 0.4, 0.22, 0.07],
    ),
    { melt: 0.03 },
  )
  left.add(ball([0.25, 0.4, 0.23], 0.078), { melt: 0.02 })
  // It turns about the crook of the arm, a little below the board's middle. Being a child of the
  // arm, it adds its turn to those of arm and body: in the slam, pitch goes from about -14 - 62 -
  // 34 = -110 degrees to 26 - 30 + 82 = 78.
  fencePost(left.bone('post', [0.32, 0.42, 0.06]), [0.33, 0.48, 0.08], [-6, 20, -8])

  // a wrestler's one-piece with a single strap
  figure.stain(
    'red',
    block([0, 0.24, 0], [0.41, 0.24, 0.5], 0.02),
    block([-0.02, 0.38, 0], [0.09, 0.4, 0.5], 0.02, [0, 0, 38]),
  )
  figure.stain('black', block([0, 0.03, 0], [0.6, 0.13, 0.5], 0.02))
  // Gives the head its own colour back after the red, since the strap ends near y 0.54 and the jaw
  // reaches down to 0.44.
  figure.stain('main', ball([0, 0.67, 0.02], [0.26, 0.21, 0.3]))
  figure.stain('black', ball([0, 0.96, -0.07], [0.1, 0.115, 0.12]))
  head.part(ring([0, 0.868, -0.022], 0.055, 0.022, [-12, 0, 0]), 'red', 110)

  head.eyes([0.095, 0.74], { size: [0.058, 0.062], iris: 'black', pupil: 0.55, lid: 0.28, mood: 24 })
  head.both.draw(spot('black', [0.03, 0.66], [0.014, 0.02]))
  head
    .bone('mouth', [0, 0.53, 0.25])
    .draw(stroke('black', 0.014, [-0.13, 0.55], [-0.06, 0.54], [0.06, 0.54], [0.13, 0.55]))
})
