/** An alien who waits at the road with a packed suitcase and an aerial, to be fetched home. */
import { creature } from '../core/creature.ts'
import { shape } from '../core/draw.ts'
import { eyes, mouth, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, type ClipSet, spice, sway, swell, tempered } from '../core/pose.ts'
import { ball, block, ring, tube } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { bead, placer, rectangle, slab } from '../core/solids.ts'
import type { Vec } from '../core/vector.ts'

/**
 * Gives the outline of a five-pointed star around zero, beginning with the point at the top.
 */
const star = (size: number) =>
  Array.from({ length: 10 }, (_, i): [number, number] => {
    // Ten corners, 36 degrees apart, take turns between far out and near. For a size of 0.05 the
    // points reach 0.05 and the notches 0.0225.
    const [angle, out] = [(i / 10) * 2 * Math.PI, i % 2 ? size * 0.45 : size]
    return [Math.sin(angle) * out, Math.cos(angle) * out]
  })

/**
 * Drawn around the spot where it is pinned, not around its own middle: it reaches 0.03 up but
 * 0.115 down, with the toes towards positive x.
 */
const sock = [
  [-0.03, 0.03],
  [0.03, 0.03],
  [0.028, -0.05],
  [0.075, -0.075],
  [0.07, -0.11],
  [0.01, -0.115],
  [-0.03, -0.08],
] as const

/** Packed in haste, with a sock in the lid and the aerial out: it might still answer. */
function luggage(bag: Bone, at: Vec, look: number): void {
  const turn = [0, look, 0] as const
  // All that follows is measured from the middle of the case and turned along with it. Parts given
  // in the figure's own coordinates would stay behind when the case is moved or turned.
  const on = placer(at, turn)
  bag.part(block(at, [0.31, 0.21, 0.12], 0.03, turn), 'violet', 130)
  bag.part(ring(on([0, 0.11, 0]), [0.055, 0.045], 0.013, [90, look, 0]), 'black', 100)
  // One slab does for a strap all round. At 0.32 by 0.13 it is 0.01 larger than the case both
  // ways, so it stands out by 0.005 on each side.
  bag.solid(slab(rectangle(0.32, 0.014), { at: on([0, 0.045, 0]), thick: 0.13, turn }), 'black')
  bag.solid(slab(star(0.05), { at: on([-0.075, -0.03, 0.06]), thick: 0.012, turn: [0, look, 8] }), 'white')
  // The case ends at 0.06 in front and the strap at 0.065, so 0.069 lets the sock hang across the
  // strap.
  bag.solid(slab(sock, { at: on([0.07, 0.03, 0.069]), thick: 0.02, turn: [0, look, 6] }), 'white')
  // The foot is at 0.1, just under the lid at 0.105, so that the rod is rooted in the case. Rod
  // and bead share the same tip and cannot come apart.
  const aerial = on([-0.12, 0.1, -0.03])
  const tip = on([-0.16, 0.4, -0.05])
  bag.part(tube([...aerial, 0.008], [...tip, 0.006]), 'black', 24)
  bag.solid(bead(tip, 0.024), 'white')
}

/** With everything that it owns. */
const wallop = act(0.55, [
  [0.3, { ...squash(0.07), body: [-4, 46, 0], head: [0, -30, 0], armL: [26, 30, 26] }],
  [
    0.5,
    {
      ...mouth(1.6),
      body: [8, -42, 0],
      head: [-4, 26, 0],
      armL: [-82, -36, 16],
      armR: [30, 0, -30],
      bag: [-24, 0, 0],
      tail: [0, 20, 0],
    },
  ],
  [0.7, { body: [4, -24, 0], head: [0, 14, 0], armL: [-50, -20, 10], armR: [10, 0, -10], bag: [-8, 0, 0] }],
])
/** Hold up the aerial and listen: was that an answer? */
const broadcast = act(0.6, [
  [0.2, { ...squash(0.14), body: [12, 0, 0], armL: [12, 0, 0], ear: [0, 0, -14] }],
  [
    0.44,
    {
      ...squash(-0.12),
      ...mouth(1.8),
      body: [-12, 0, 0],
      head: [-8, 0, 0],
      armL: [-84, 14, 0],
      bag: [90, 0, 0],
      armR: [-30, 0, -36],
      ear: [0, 0, 28],
      tail: [-24, 0, 0],
    },
  ],
  [
    0.56,
    {
      ...squash(-0.04),
      ...eyes(0.5),
      body: [-8, 0, 5],
      head: [-8, 0, 6],
      armL: [-84, 14, 0],
      bag: [84, 0, 16],
      armR: [-30, 0, -50],
      ear: [0, 0, -18],
    },
  ],
  [
    0.68,
    {
      ...squash(-0.1),
      ...mouth(1.8),
      body: [-10, 0, -5],
      head: [-8, 0, -6],
      armL: [-84, 14, 0],
      bag: [84, 0, -16],
      armR: [-30, 0, -36],
      ear: [0, 0, 24],
    },
  ],
])
/**
 * The bag hangs on the arm and the arm on the body, so their turns add up. Forward and back they
 * cancel in both keys, -12 - 92 + 104 and -6 - 70 + 76, which holds the case about upright as a
 * shield while the arm goes up.
 */
const cover = act(0.5, [
  [
    0.25,
    {
      ...squash(0.12),
      ...eyes(0.2),
      body: [-12, 0, 0],
      head: [12, 0, 0],
      armL: [-92, -34, 0],
      bag: [104, 0, 0],
      armR: [-30, 0, -30],
      ear: [0, 0, -30],
    },
  ],
  [0.6, { ...squash(0.05), body: [-6, 0, 0], armL: [-70, -28, 0], bag: [76, 0, 0], armR: [-10, 0, -10] }],
])
/**
 * The factors for the arms are applied to the biped before spice adds anything, so the turns
 * written below are not scaled by them.
 */
const hitching: ClipSet = {
  ...spice(tempered(biped({ swing: 0.9 }), { armL: 0.5, armR: 0.45 }), {
    // the next ship will stop for sure
    Idle: at => {
      // One curve drives head, arm and thumb, so that they start and stop together. The thumb wags
      // three times in a whole clip, but it shows only as far as this curve lets it.
      const gaze = swell(at, 0.1, 0.62)
      return {
        head: [-16 * gaze, -14 * gaze, 0],
        thumb: [0, 0, 12 * Math.sin(at * 6 * Math.PI) * gaze],
        armR: [-16 * gaze, 0, -10 * gaze],
        bag: [0, 0, sway(at, 4, 0.1)],
      }
    },
    Run: at => ({ armR: [0, 0, -20], thumb: [sway(at, 14), 0, 0] }),
    // The thumb hangs on the arm, so 150 and 30 add up to 180 at the end: thumbs down. At half
    // time it is 45 in all, because of the square.
    Death: at => ({ thumb: [0, 0, 150 * at * at], armR: [0, 0, 30 * at * at], ear: [0, 0, -40 * at * at] }),
  }),
  Punch: wallop,
  Weapon: broadcast,
  HitReact: cover,
}

/**
 * The names given to the bones here are the ones the clips above move: bag, thumb, ear, tail and
 * the arms. Rename one, and its poses have to follow.
 */
export const alien2 = creature(
  'alien2',
  { paints: { violet: 0x8a3cf0 }, clips: hitching, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.3, 0])
    body.add(tube([0, 0.31, 0, 0.095], [0, 0.41, 0.012, 0.095], [0, 0.58, 0, 0.052]), { melt: 0.03 })
    const head = body.bone('head', [0, 0.57, 0])
    head.add(ball([0, 0.745, 0], [0.19, 0.165, 0.15]), { melt: 0.03 })
    const tail = head.limb(
      'tail',
      [
        [0, 0.84, -0.02, 0.12],
        [0, 1, -0.07, 0.078],
        [0, 1.05, -0.22, 0.062],
        [0, 0.95, -0.36, 0.05],
        [0, 0.82, -0.38, 0.034],
      ],
      { melt: 0.1 },
    )
    // Each link of the tail gets its own slack, so it can trail as a chain and not as one stiff
    // piece.
    for (const bone of tail) bone.loose(0.25)
    const ear = head.both.bone('ear', [0.15, 0.8, 0]).loose(0.25)
    ear.add(
      tube(
        [0.11, 0.78, 0, 0.1],
        [0.25, 0.82, -0.01, 0.062],
        [0.345, 0.91, -0.02, 0.046],
        [0.345, 1.01, -0.02, 0.036],
      ),
      { melt: 0.09 },
    )
    head.both.add(tube([0.09, 0.66, 0, 0.08], [0.17, 0.59, 0, 0.055], [0.25, 0.585, 0.01, 0.036]), {
      melt: 0.08,
    })
    // These balls sit on the ends of the ears and of the lower points by plain numbers. Move the
    // end of a tube, and its colour has to be moved too.
    figure.both.stain('violet', ball([0.345, 1.03, -0.02], 0.09), ball([0.26, 0.585, 0.01], 0.06))
    figure.stain('violet', ball([0, 0.82, -0.4], 0.12))

    const leg = body.both.bone('leg', [0.06, 0.31, 0])
    leg.add(tube([0.06, 0.31, 0, 0.056], [0.08, 0.17, 0.015, 0.04], [0.08, 0.045, 0, 0.042]), { melt: 0.03 })
    leg.add(ball([0.09, 0.035, 0.05], [0.055, 0.036, 0.092]), { melt: 0.02 })

    // the other sock is in the bag
    figure.stain('white', ball([-0.085, 0.05, 0.03], [0.09, 0.115, 0.14]))

    // The arms are built one by one, since they differ at rest: this one hangs down with the case,
    // the other is held out with the hand raised.
    const left = body.bone('armL', [0.07, 0.53, 0])
    left.add(tube([0.06, 0.53, 0, 0.036], [0.2, 0.48, 0.02, 0.033], [0.28, 0.37, 0.05, 0.034]), {
      melt: 0.03,
    })
    left.add(ball([0.295, 0.325, 0.055], 0.043), { melt: 0.02 })
    // The pivot is the hand, while the case has its middle 0.165 lower. So it swings as if from
    // its handle, which sits at 0.27, just under the hand.
    luggage(left.bone('bag', [0.295, 0.325, 0.055]).loose(0.2), [0.31, 0.16, 0.06], 38)

    const right = body.bone('armR', [-0.07, 0.53, 0])
    right.add(tube([-0.06, 0.53, 0, 0.036], [-0.22, 0.5, 0.05, 0.033], [-0.34, 0.56, 0.13, 0.033]), {
      melt: 0.03,
    })
    const thumb = right.bone('thumb', [-0.36, 0.565, 0.14])
    // The palm is on this bone as well, so whatever turns the thumb turns the whole hand.
    thumb.add(ball([-0.385, 0.575, 0.15], [0.05, 0.042, 0.042]), { melt: 0.02 })
    thumb.add(tube([-0.38, 0.6, 0.145, 0.022], [-0.375, 0.68, 0.14, 0.02]), { melt: 0.015 })

    head.eyes([0.086, 0.755], { size: [0.061, 0.084], tip: -24, ahead: 0.6 })
    // The corners are at 0.014, but the middle of the upper edge dips to 0.004 and the lower one
    // to -0.026. That makes an open smile.
    head.bone('mouth', [0, 0.64, 0.14]).draw(
      shape(
        'black',
        [0, 0.642],
        [
          [0.04, 0.014],
          [0.028, -0.014],
          [0, -0.026],
          [-0.028, -0.014],
          [-0.04, 0.014],
          [0, 0.004],
        ],
      ),
    )
  },
)
