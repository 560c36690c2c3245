/** A small yeti whose shoes leave a giant's footprints. */
import { creature } from '../core/creature.ts'
import { shape, spot, stroke } from '../core/draw.ts'
import { eyes, mouth, squash } from '../core/expressions.ts'
import { shag } from '../core/fur.ts'
import { biped, hopper } from '../core/moves.ts'
import { act, type ClipSet, type Pose, spice, sway, swell, tempered } from '../core/pose.ts'
import { ball, half, join, plate, ring, tube, within } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { bead, lathe, placer, rectangle, slab } from '../core/solids.ts'
import { smoothstep, type Vec } from '../core/vector.ts'

/**
 * Seen from above: y becomes the direction forwards when the plate is laid flat. The shape is that
 * of one foot, and both yetis get the other by mirroring.
 */
const sole = [
  [-0.03, -0.22],
  [0.06, -0.2],
  [0.08, -0.08],
  [0.13, 0.08],
  [0.15, 0.2],
  [0.04, 0.29],
  [-0.09, 0.29],
  [-0.13, 0.17],
  [-0.08, 0],
  [-0.1, -0.14],
] as const
/**
 * Each entry is x, z and radius, from the big toe outwards. These are places in the figure, fitted
 * to a sole whose middle is at x 0.2, so they have to move along with it.
 */
const toes = [
  [0.11, 0.31, 0.06],
  [0.2, 0.335, 0.043],
  [0.27, 0.315, 0.038],
  [0.325, 0.275, 0.034],
  [0.36, 0.22, 0.03],
] as const

/** Shows the sole of its giant shoe. */
const kick = act(0.55, [
  [0.3, { ...squash(0.1), body: [10, -14, 0], legR: [34, 0, 0], arm: [0, 0, -20] }],
  [
    0.5,
    {
      ...mouth(1.6),
      body: [-22, 12, 0],
      head: [10, -6, 0],
      legR: { turn: [-92, 0, 0], move: [0, 0.06, 0.06] },
      arm: [0, 0, 18],
    },
  ],
  [0.72, { body: [-12, 6, 0], head: [4, 0, 0], legR: [-60, 0, 0], arm: [0, 0, 8] }],
])
/**
 * Only the key at 0.44 lifts the root. The squash after it is deeper than the one before the jump,
 * 0.24 against 0.16, which gives the landing its weight.
 */
const stomp = act(0.6, [
  [0.2, { ...squash(0.16), body: [12, 0, 0], arm: [0, 0, -60] }],
  [
    0.44,
    {
      ...squash(-0.12),
      ...mouth(1.7),
      root: { move: [0, 0.2, 0] },
      head: [-10, 0, 0],
      arm: [0, 0, 34],
      leg: [-20, 0, 8],
      leg2: [-24, 0, 0],
    },
  ],
  [0.62, { ...squash(0.24), ...eyes(0.2), body: [14, 0, 0], arm: [0, 0, -50] }],
  [0.8, { ...squash(-0.05), arm: [0, 0, 6] }],
])
/** Stamps like the giant that it would like to be. */
const march = act(0.6, [
  [
    0.2,
    {
      ...squash(0.05),
      body: [0, 0, -12],
      head: [0, 0, 8],
      legL: { turn: [-34, 0, 8], move: [0, 0.04, 0] },
      leg2L: [-16, 0, 0],
      armR: [0, 0, -30],
      armL: [0, 0, -34],
    },
  ],
  [0.44, { ...squash(0.08), ...eyes(0.4), ...mouth(1.5) }],
  [
    0.66,
    {
      ...squash(0.05),
      body: [0, 0, 12],
      head: [0, 0, -8],
      legR: { turn: [-34, 0, -8], move: [0, 0.04, 0] },
      leg2R: [-16, 0, 0],
      armL: [0, 0, 30],
      armR: [0, 0, 34],
    },
  ],
  [0.88, { ...squash(0.06) }],
])
/**
 * Punch, Weapon and Dance follow the spread and so replace whatever clips of those names it
 * brings.
 */
const tracking: ClipSet = {
  ...spice(tempered(hopper({ tempo: 1.1, swing: 0.7 }), { arm: -0.45 }), {
    // where did the next footprint go?
    Idle: at => {
      // Scales everything in the pose, so body, head and arms leave their rest and return to it
      // together, and the sway of the head has no effect while this is zero.
      const search = swell(at, 0.08, 0.5)
      return {
        body: [16 * search, 0, 0],
        head: [6 * search, sway(at, 22, 0, 2) * search, 0],
        arm: [0, 0, -46 * search],
      }
    },
  }),
  Punch: kick,
  Weapon: stomp,
  Dance: march,
}

/** Too small for a giant's footprints, so it wears a pair that makes them. */
export const yeti = creature('yeti', { paints: { ice: 0x2f7ce8 }, clips: tracking, soft: 0.08 }, figure => {
  const body = figure.bone('body', [0, 0.2, 0])
  // The head bone carries the whole round trunk and the arms as well; only the legs hang from
  // body. Turning the head therefore tilts nearly all of the yeti.
  const head = body.bone('head', [0, 0.4, 0])
  // Shared by the ball and its fur, so the tufts stay on the surface when the size changes.
  const trunk = { at: [0, 0.55, 0], size: [0.29, 0.29, 0.27] } as const
  head.add(ball(trunk.at, trunk.size))
  shag(head, {
    ...trunk,
    rows: [11, 13, 12, 8],
    between: [-0.55, 0.72],
    length: 0.16,
    // Keeps the face free of fur: the front only, within 0.2 sideways of the middle and about 0.18
    // up or down, because of the factor 1.1. At z 0.2, [0, 0.7] is bare (0.176), but [0, 0.74] has
    // fur (0.22).
    bare: ([x, y, z]) => z > 0.08 && Math.hypot(x, (y - 0.54) * 1.1) < 0.2,
  })
  head.add(tube([0, 0.83, 0, 0.06], [0.02, 0.93, 0.01, 0.045], [0.09, 0.99, 0.03, 0.01]), { melt: 0.03 })

  head.add(
    join(
      0.05,
      ball([0.085, 0.575, 0.2], [0.12, 0.12, 0.1]),
      ball([-0.085, 0.575, 0.2], [0.12, 0.12, 0.1]),
      ball([0, 0.48, 0.21], [0.13, 0.09, 0.1]),
    ),
    { paint: 'ice', melt: 0 },
  )

  // The arms are modelled raised, with the hands above the shoulders, so the negative angles in
  // Idle and stomp lower them.
  const arm = head.both.bone('arm', [0.27, 0.52, 0.04])
  arm.add(tube([0.25, 0.5, 0.04, 0.07], [0.36, 0.55, 0.08, 0.06], [0.41, 0.64, 0.1, 0.06]), { melt: 0.04 })
  arm.add(ball([0.425, 0.69, 0.105], [0.05, 0.055, 0.045]), { paint: 'ice', melt: 0.01 })

  const leg = body.both.bone('leg', [0.13, 0.27, 0])
  leg.add(tube([0.13, 0.28, 0, 0.1], [0.17, 0.15, 0, 0.08]), { melt: 0.04 })
  leg.add(ball([0.185, 0.105, 0.05], [0.07, 0.05, 0.1]), { melt: 0.03 })
  // The giant shoe is a bone below the leg with its pivot at the ankle, so stomp and march can tip
  // it separately and it can trail behind the step.
  const board = leg.bone('leg2', [0.18, 0.1, 0]).loose(0.2)
  // A quarter turn lays the outline flat, with its y pointing forwards. The board spans heights
  // 0.015 to 0.065.
  board.part(plate(sole, { at: [0.2, 0.04, 0], thick: 0.05, turn: [90, 0, 0] }), 'ice', 150)
  // The centre is slightly lower than the radius, so the toes rest on the ground whatever their
  // size: the big one reaches 0.054 - 0.06 = -0.006.
  for (const [x, z, size] of toes) board.solid(bead([x, size * 0.9, z], size), 'ice')
  const strap = ring([0.187, 0.08, 0.08], [0.078, 0.066], 0.02, [78, 10, 0])
  // The lower part of the ring is cut away at 0.05, inside the board, so its ends are hidden and
  // nothing comes out under the sole.
  board.part(within(strap, half([0, 0.05, 0], [0, 1, 0])), 'black', 110)

  head.eyes([0.085, 0.59], { size: [0.062, 0.078], ahead: 0.6 })
  head.bone('mouth', [0, 0.48, 0.3]).draw(
    shape(
      'black',
      [0, 0.485],
      [
        [0.04, 0.012],
        [0.028, -0.022],
        [0, -0.034],
        [-0.028, -0.022],
        [-0.04, 0.012],
        [0, 0.006],
      ],
    ),
  )
  head.draw(spot('black', [0, 0.535], [0.02, 0.013]))
})

/**
 * Pairs of radius and height, turned around the upright axis by lathe: narrow at the band, widest
 * at 0.06 and a little narrower on top.
 */
const cap = [
  [0.066, 0],
  [0.07, 0.03],
  [0.098, 0.06],
  [0.08, 0.075],
] as const
const peak = [
  [-0.062, 0],
  [0.062, 0],
  [0.05, 0.035],
  [0, 0.052],
  [-0.05, 0.035],
] as const
const moustache = [
  [-0.055, 0.006],
  [-0.03, -0.014],
  [0, -0.006],
  [0.03, -0.014],
  [0.055, 0.006],
  [0.02, 0.016],
  [0, 0.01],
  [-0.02, 0.016],
] as const
/**
 * The base is at y 0, so a smaller ear still grows from the point where it is placed. A size of
 * 0.6 gives a height of 0.09.
 */
const ear = (size: number) =>
  (
    [
      [-0.01, 0],
      [0.01, 0],
      [0.026, 0.08],
      [0.016, 0.135],
      [0, 0.15],
      [-0.016, 0.135],
      [-0.026, 0.08],
    ] as const
  ).map(([x, y]) => [x * size, y * size] as const)

/** A postman who has got lost in its fur. */
function postman(host: Bone): void {
  // The pivot is about at the surface of the belly, so when the postman turns or leans he seems to
  // stand in the fur.
  const post = host.bone('post', [0.05, 0.3, 0.24])
  post.part(tube([0.05, 0.27, 0.27, 0.085], [0.05, 0.33, 0.31, 0.065]), 'ice', 60)
  post.part(ball([0.05, 0.425, 0.325], [0.078, 0.076, 0.07]), 'white', 70)
  post.solid(lathe(cap, { at: [0.05, 0.472, 0.32], sides: 10, turn: [-10, 0, -5] }), 'ice')
  post.solid(slab(peak, { at: [0.05, 0.482, 0.372], thick: 0.012, turn: [98, 0, 0] }), 'black')
  // The eyes are 0.028 to either side of his own middle at x 0.05. Mirroring the figure would not
  // do, since he stands off its centre line.
  for (const x of [0.022, 0.078]) post.solid(bead([x, 0.438, 0.386], 0.013, 6), 'black')
  post.solid(slab(moustache, { at: [0.05, 0.398, 0.392], thick: 0.016, turn: [-10, 0, 0] }), 'black')

  // A child of post, so the letter goes along with his turns and also swings from the shoulder.
  // Arm and letter share the bone and cannot come apart.
  const letter = post.bone('letter', [0.12, 0.32, 0.28])
  letter.part(tube([0.1, 0.33, 0.3, 0.028], [0.18, 0.36, 0.34, 0.026]), 'ice', 30)
  // Letter and stamp share their angle and thickness, so they stay parallel. The stamp is set a
  // little further forwards, or its face would be lost in the paper.
  const held = { thick: 0.012, turn: [0, 10, 14] } as const
  letter.solid(slab(rectangle(0.13, 0.088), { at: [0.215, 0.405, 0.355], ...held }), 'white')
  letter.solid(slab(rectangle(0.028, 0.03), { at: [0.248, 0.435, 0.358], ...held }), 'ice')
}

function sparrow(host: Bone, name: string, at: Vec, look: number): void {
  const bird = host.bone(name, at)
  // Lets the bird be described as if it stood at the origin looking forwards: each offset is
  // turned by look and then moved to at.
  const on = placer(at, [0, look, 0])
  const [breast, neck, tail] = [on([0, 0.03, 0]), on([0, 0.068, 0.02]), on([0, 0.05, -0.085])]
  const back = tube([...breast, 0.02], [...tail, 0.008])
  bird.part(join(0.02, ball(breast, [0.038, 0.034, 0.045]), ball(neck, 0.03), back), 'ice', 90)
  bird.solid(bead(on([0, 0.064, 0.052]), 0.011, 5), 'black')
  for (const side of [-1, 1]) bird.solid(bead(on([0.021 * side, 0.076, 0.038]), 0.0095, 5), 'black')
}

function hare(host: Bone, name: string, at: Vec, look: number): void {
  const bone = host.bone(name, at).loose(0.1)
  const on = placer(at, [0, look, 0])
  bone.part(ball(on([0, 0.03, 0]), [0.055, 0.05, 0.06]), 'white', 60)
  bone.solid(bead(on([0, 0.03, 0.06]), 0.012, 5), 'black')
  for (const side of [-1, 1]) {
    // Adds a lean to the direction in which the hare looks. The sign follows the side, so the ears
    // spread outwards.
    const turn = [0, look, -14 * side] as const
    bone.solid(bead(on([0.03 * side, 0.048, 0.047]), 0.011, 5), 'black')
    bone.solid(slab(ear(1), { at: on([0.02 * side, 0.06, -0.01]), thick: 0.024, turn }), 'white')
    // The inner ear is thin and set 0.013 further forwards: the white ear ends 0.012 in front of
    // its own middle, so the colour just shows.
    bone.solid(slab(ear(0.6), { at: on([0.02 * side, 0.07, 0.003]), thick: 0.006, turn }), 'ice')
  }
}

/** The sparrows take off and land again. */
const flutter = (at: number, height: number, times: number): Pose => {
  // One hop for each of times, and abs keeps the birds from sinking. With 2 hops the peaks are at
  // 0.25 and 0.75. A whole number brings them home at both ends of the clip, which a looping run
  // needs.
  const up = height * Math.abs(Math.sin(at * times * Math.PI))
  return { sparrow: { move: [0.2 * up, up, 0] }, sparrow2: { move: [-0.3 * up, 0.7 * up, 0] } }
}
/** It dozes while the animals in its fur look out. */
const inhabited: ClipSet = {
  ...spice(tempered(biped({ tempo: 0.72, weight: 1.3, swing: 0.8 }), { arm: 0.7 }), {
    Idle: at => {
      // Nods off slowly and wakes with a start: up to 1 at 0.7, then down to 0 between 0.74 and
      // 0.82. The difference stays between 0 and 1 because the first ramp is complete before the
      // second begins.
      const doze = smoothstep(0.15, 0.7, at) - smoothstep(0.74, 0.82, at)
      const wave = swell(at, 0.1, 0.6)
      // Each animal has its own window of time, so they don't all stir at once. The letter's abs
      // makes it wave to one side only, between 0 and 30 degrees, and wave holds it still outside
      // the postman's turn.
      return {
        head: [12 * doze, 0, 4 * doze],
        post: [0, sway(at, 26, 0, 2) * wave, 0],
        letter: [0, 0, 30 * wave * Math.abs(Math.sin(at * 6 * Math.PI))],
        sparrow: { move: [0, 0.05 * Math.abs(Math.sin(at * 4 * Math.PI)) * swell(at, 0.25, 0.75), 0] },
        sparrow2: [0, 60 * swell(at, 0.5, 0.95), 0],
        hare: { move: [0, -0.07 * swell(at, 0.35, 0.7), 0] },
        hare2: [0, -30 * swell(at, 0.05, 0.45), 0],
      }
    },
    Walk: at => ({ post: [0, 0, sway(at, 8, 0.1, 2)], letter: [0, 0, sway(at, 16, 0, 2)] }),
    // The letter is held up around 40 degrees and swings from there.
    Run: at => ({
      post: [-10, 0, sway(at, 10, 0.1)],
      letter: [0, 0, 40 + sway(at, 20)],
      ...flutter(at, 0.05, 2),
    }),
    Weapon: at => flutter(at, 0.16, 1),
    Jump: at => flutter(at, 0.2, 1),
    // All three in the fur duck by up to 0.09 in the same window, the postman also backwards,
    // while the sparrows fly up.
    HitReact: at => ({
      ...flutter(at, 0.18, 1),
      post: { move: [0, -0.09 * swell(at, 0, 0.9), -0.05 * swell(at, 0, 0.9)] },
      hare: { move: [0, -0.09 * swell(at, 0, 0.9), 0] },
      hare2: { move: [0, -0.09 * swell(at, 0, 0.9), 0] },
    }),
    Dance: at => ({
      post: [0, 0, sway(at, 14)],
      letter: [0, 0, 45 * swell(at, 0, 1)],
      ...flutter(at, 0.08, 3),
    }),
    No: at => ({ post: [0, sway(at, 30, 0, 2), 0], letter: [0, 0, sway(at, 20, 0, 2)] }),
  }),
}

/** Eleven sparrows, two hares and a postman live in its fur; two of the sparrows are at home. */
export const yeti2 = creature(
  'yeti2',
  { paints: { ice: 0x2f6fd8 }, clips: inhabited, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.24, 0])
    const trunk = { at: [0, 0.5, -0.04], size: [0.32, 0.34, 0.28] } as const
    body.add(ball(trunk.at, trunk.size))
    shag(body, {
      ...trunk,
      rows: [10, 11, 10],
      between: [-0.6, 0.25],
      length: 0.22,
      // Clears the fur where the lower part of the face, on the head bone, lies in front of the
      // body; tufts there would poke through it.
      bare: ([x, y, z]) => z > 0.1 && Math.hypot(x, (y - 0.66) * 1.1) < 0.17,
    })
    // Here the head is a ball of its own with its own fur, so it can nod while the body and the
    // guests on it stay still.
    const head = body.bone('head', [0, 0.66, 0.06])
    const skull = { at: [0, 0.74, 0.05], size: [0.2, 0.215, 0.19] } as const
    head.add(ball(skull.at, skull.size), { melt: 0.03 })
    shag(head, {
      ...skull,
      rows: [8, 7],
      between: [0.1, 0.62],
      length: 0.16,
      bare: ([x, y, z]) => z > 0.14 && Math.hypot(x, (y - 0.7) * 1.1) < 0.16,
    })
    const brow = join(
      0.03,
      ball([0.075, 0.74, 0.195], [0.1, 0.09, 0.09]),
      ball([-0.075, 0.74, 0.195], [0.1, 0.09, 0.09]),
    )
    // smooth under the eyes, however coarse the fur
    head.part(join(0.05, brow, ball([0, 0.655, 0.215], [0.13, 0.085, 0.1])), 'ice', 230)

    figure.mesh('Arms', () => {
      const arm = body.both.bone('arm', [0.28, 0.64, 0])
      arm.add(tube([0.27, 0.62, 0, 0.11], [0.41, 0.46, 0.04, 0.1], [0.44, 0.28, 0.1, 0.09]))
      shag(arm, { at: [0.43, 0.34, 0.08], size: [0.095, 0.1, 0.095], rows: [6], length: 0.14 })
      arm.add(ball([0.445, 0.18, 0.12], [0.08, 0.09, 0.08]), { paint: 'ice', melt: 0.01 })
    })

    postman(body)
    // The sparrows sit on the head and nod along with it. The hares and the postman belong to the
    // body.
    sparrow(head, 'sparrow', [0.05, 0.94, 0.08], 30)
    sparrow(head, 'sparrow2', [-0.07, 0.925, 0.05], -40)
    hare(body, 'hare', [-0.285, 0.72, 0.1], -10)
    hare(body, 'hare2', [0.3, 0.7, 0.08], 30)

    const leg = body.both.bone('leg', [0.15, 0.26, 0])
    leg.add(tube([0.15, 0.26, 0, 0.12], [0.17, 0.1, 0, 0.1]), { melt: 0.04 })
    leg.part(plate(sole, { at: [0.18, 0.045, 0.02], thick: 0.08, turn: [90, 0, 0] }), 'ice', 150)
    // This sole is at x 0.18 and not 0.2, so the toes shift by 0.02 as well. The two largest get a
    // finer bead, 8 against 6, as their edges would show more.
    for (const [x, z, size] of toes)
      leg.solid(bead([x - 0.02, size, z], size * 1.05, size > 0.04 ? 8 : 6), 'ice')

    head.eyes([0.075, 0.745], { size: [0.05, 0.055], lid: 0.5, mood: -6, lidPaint: 'ice' })
    head.draw(spot('black', [0, 0.7], [0.028, 0.018]))
    head.bone('mouth', [0, 0.64, 0.3]).draw(stroke('black', 0.014, [-0.05, 0.635], [0, 0.628], [0.05, 0.635]))
  },
)
