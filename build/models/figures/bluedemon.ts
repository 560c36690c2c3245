/** An ice imp that steals left mittens: one warms its tail, the largest is its hat. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { eye } from '../core/eyes.ts'
import { biped } from '../core/moves.ts'
import { act, loop, onTop, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { fromTurn, rotate, type Turn, upTo } from '../core/rotation.ts'
import { ball, fluted, join, ring, type Shape, tube } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { lathe } from '../core/solids.ts'
import { add, scale, smoothstep, type Vec } from '../core/vector.ts'

/** A left mitten, whichever hand it is on. */
function mitten(bone: Bone, at: Vec, size: number, turn: Turn): void {
  const [nod, look, tip] = turn
  // Takes a point in the flat of an upright, full-size mitten, turns it, scales it and moves it to
  // its place. For the one on the tail, the palm's middle at (0, 0.07) lands near (0.478, 0.379,
  // -0.16).
  const place = (x: number, y: number): Vec => add(at, scale(rotate(fromTurn(turn), [x, y, 0]), size))
  // Radii shrink with the size as well, and the ball turns with the mitten. The lean is added to
  // the tip, so the thumb can stand away from the palm.
  const egg = (x: number, y: number, radii: Vec, lean = 0): Shape =>
    ball(place(x, y), scale(radii, size), [nod, look, tip + lean])
  // The thumb is at negative x for either hand, which keeps each mitten a left one. The blend is
  // scaled too, so small mittens don't melt into a lump.
  bone.part(
    join(0.03 * size, egg(0, 0.07, [0.1, 0.13, 0.07]), egg(-0.105, 0.045, [0.042, 0.08, 0.048], 38)),
    'wool',
    200,
  )
  bone.part(egg(0, -0.05, [0.078, 0.045, 0.07]), 'white', 80)
}

/**
 * Only the last bone of the tail waves, which carries the mitten there.
 */
const waving = (at: number, reach: number, times: number): Pose => ({
  tail3: [0, 0, sway(at, reach, 0, times)],
})
/**
 * At 0 both keep their size. At 1 the collar grows to 1.6 and the crystals to twice their height
 * but only 1.3 times their width; at -0.3 the crystals shrink to 0.7 of their height. The value
 * has to stay above -1, where their height would reach zero.
 */
const frosty = (by: number): Pose => ({
  frost: { size: 1 + 0.6 * by },
  crystal: { size: [1 + 0.3 * by, 1 + by, 1 + 0.3 * by] },
})

/** Wherever it goes, the ground has just frozen over. */
function skating(seconds: number, reach: number, lean: number) {
  // One cycle holds a stride for each leg. Every term comes from a sine or cosine with whole
  // turns, so the end meets the beginning without a jump.
  return loop(seconds, at => {
    const side = Math.sin(2 * Math.PI * at)
    // Just one of the two is above zero at a time, so one leg pushes out while the other glides.
    // In Walk, a quarter through, side is 1: the right leg turns to 34 - 10 = 24 and out by 27.2,
    // while the left rests at -10.
    const [left, right] = [Math.max(0, -side), Math.max(0, side)]
    // The squash runs at double speed, one bob for each stride.
    return onTop(squash(0.035 * Math.cos(4 * Math.PI * at)), {
      body: [lean, 7 * side, 9 * side],
      head: [-lean * 0.8, -5 * side, -7 * side],
      legL: { turn: [reach * left - 10, 0, reach * 0.8 * left], move: [0, 0.02 * left, 0] },
      legR: { turn: [reach * right - 10, 0, -reach * 0.8 * right], move: [0, 0.02 * right, 0] },
      armL: [24 * side, 0, 14 + 10 * side],
      armR: [44 - 24 * side, 0, -14 + 10 * side],
      tail: [0, 12 * side, 0],
    })
  })
}

/**
 * Poses may speak of both arms at once or of one alone, so all three names get the factor.
 */
const clips = tempered(biped({ tempo: 1.1 }), { arm: 0.55, armL: 0.55, armR: 0.55 })
/**
 * The finished clips are spread first, so the entries after them replace the walk, run and blows
 * of the plain biped. The second argument then works on that result, including the Idle with its
 * own rate.
 */
const giggling = spice(
  {
    ...clips,
    Idle: { ...clips.Idle!, rate: 13 },
    Walk: skating(1.05, 34, 10),
    Run: skating(0.62, 48, 24),
    Punch: act(0.55, [
      [0.3, { ...squash(0.06), body: [4, 34, 0], head: [0, -26, 0], tail: [0, 40, 0], tail3: [0, 0, -30] }],
      [
        0.48,
        {
          body: [6, -42, 0],
          head: [-4, 34, 0],
          tail: [-10, -92, 0],
          tail2: [0, -30, 0],
          tail3: [30, 0, 0],
          armL: [0, 0, 30],
        },
      ],
      [0.68, { body: [4, -28, 0], head: [-2, 22, 0], tail: [-6, -60, 0], tail2: [0, -16, 0] }],
    ]),
    Weapon: act(0.6, [
      [
        0.3,
        onTop(squash(0.14), frosty(-0.3), eyes(0.5), {
          body: [14, 0, 0],
          head: [8, 0, 0],
          arm: [20, 0, -10],
        }),
      ],
      [
        0.48,
        onTop(squash(-0.08), frosty(1), {
          body: [-10, 0, 0],
          head: [-12, 0, 0],
          arm: [-10, 0, 62],
          tail: [-20, 0, 0],
        }),
      ],
      [0.76, onTop(frosty(0.8), { body: [-6, 0, 0], head: [-6, 0, 0], arm: [-8, 0, 48], tail: [-10, 0, 0] })],
    ]),
  },
  {
    Idle: at => {
      // A weight from 0 to 1: it rises between 0.08 and 0.16, holds until 0.5 and is gone by 0.6,
      // passing one half at 0.55. It is zero at both ends of the cycle, so the breathing loop
      // closes smoothly.
      const isGiggling = smoothstep(0.08, 0.16, at) * (1 - smoothstep(0.5, 0.6, at))
      // Nine shakes to a full cycle, of which only those under the weight can be seen.
      const shake = isGiggling * Math.sin(2 * Math.PI * at * 9)
      // At full giggle the eyes narrow to 0.55, and body and arm tremble in opposite directions.
      return onTop(waving(at, 16, 3), eyes(1 - 0.45 * isGiggling), squash(0.012 * shake), {
        body: [3 * isGiggling + shake, 0, 0],
        head: [5 * isGiggling, -4 * isGiggling, -4 * isGiggling],
        armR: [-3 * shake, 0, 0],
      })
    },
    // The hat sinks over the brow, deepest at 0.11 when the clip is at 0.45, and its height is
    // back to normal by 0.9.
    HitReact: at => ({ hat: { move: [0, -0.11 * Math.sin(Math.PI * smoothstep(0, 0.9, at)), 0.01] } }),
    // The hat takes off late and comes down before the end: it leaves at 0.3, floats highest at
    // 0.625 and is back at 0.95.
    Jump: at => ({ hat: { move: [0, 0.14 * Math.sin(Math.PI * smoothstep(0.3, 0.95, at)), 0] } }),
    // The square holds back the tip of the tail. Halfway, the two tail bones stand at -12 and -15;
    // at the end, at -24 and -60. Nothing returns to rest here.
    Death: at => ({ hat: [0, 0, -16 * at], tail2: [0, 0, -24 * at], tail3: [0, 0, -60 * at * at] }),
    Dance: at => waving(at, 36, 2),
    No: at => waving(at, 34, 3),
  },
)

export const bluedemon = creature(
  'bluedemon',
  { paints: { wool: 0xc41f40 }, clips: giggling, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.2, 0])
    body.add(tube([0, 0.23, 0, 0.125], [0, 0.36, 0, 0.1], [0, 0.46, 0.01, 0.08]))
    const head = body.bone('head', [0, 0.46, 0.01])
    head.add(ball([0, 0.67, 0], [0.265, 0.2, 0.22]), { melt: 0.04 })
    head.both.add(ball([0.12, 0.6, 0.1], [0.125, 0.1, 0.11]), { melt: 0.05 })
    head.add(ball([0, 0.53, 0.1], [0.09, 0.07, 0.1]), { melt: 0.07 })
    head.add(tube([0, 0.66, 0.2, 0.04], [0, 0.66, 0.275, 0.034]), { melt: 0.03 })
    head.part(ball([0, 0.665, 0.275], [0.046, 0.04, 0.042]), 'wool', 80)
    // A bone of its own under the nose lets the drop dangle apart from the head.
    const drop = head.bone('drop', [0, 0.64, 0.28]).loose(0.1)
    drop.part(tube([0, 0.63, 0.285, 0.02], [0, 0.57, 0.29, 0.005]), 'white', 50)

    // The pivot is the middle of the ring, so when the clip scales this bone the frost spreads
    // evenly about the neck.
    body.bone('frost', [0, 0.45, 0.01]).part(fluted(ring([0, 0.45, 0.01], 0.1, 0.045), 9, 0.02), 'white', 220)

    const ear = head.both.bone('ear', [0.2, 0.66, -0.03]).loose(0.25)
    ear.add(tube([0.22, 0.69, -0.03, 0.055], [0.34, 0.67, -0.05, 0.05], [0.45, 0.56, -0.04, 0.01]), {
      melt: 0.03,
    })

    const crystal = [
      [0.042, -0.03],
      [0.05, 0.07],
      [0.002, 0.2],
    ] as const
    // The pivot lies near the root of the horn, so growing pushes the point outwards and leaves
    // the root in the head.
    const horn = head.both.bone('crystal', [0.18, 0.79, 0])
    horn.solid(lathe(crystal, { at: [0.19, 0.81, 0], sides: 5, turn: upTo([0.6, 1, 0.05]) }), 'white')

    // The pivot is at the brim: tilting the hat keeps it seated instead of swinging it through the
    // head.
    const hat = head.bone('hat', [0, 0.82, -0.02]).loose(0.1)
    hat.part(ring([0, 0.825, -0.02], [0.15, 0.14], 0.045, [-6, 0, 4]), 'white', 160)
    hat.part(
      join(
        0.05,
        tube([0, 0.86, -0.02, 0.14], [-0.01, 1.03, -0.03, 0.125]),
        ball([0.15, 0.97, -0.02], [0.05, 0.1, 0.06], [0, 0, -36]),
      ),
      'wool',
      320,
    )

    const armR = body.bone('armR', [-0.08, 0.42, 0])
    armR.add(tube([-0.08, 0.41, 0, 0.042], [-0.25, 0.36, 0.12, 0.036], [-0.2, 0.43, 0.25, 0.036]), {
      melt: 0.03,
    })
    // The mitten's place lies a little beyond the arm's last knot, towards the fingers, so that
    // the cuff falls back over the wrist.
    mitten(armR, [-0.16, 0.47, 0.28], 0.85, [0, 20, -44])
    const armL = body.bone('armL', [0.08, 0.42, 0])
    armL.add(tube([0.08, 0.41, 0, 0.042], [0.24, 0.31, 0.04, 0.036], [0.16, 0.25, 0.15, 0.036]), {
      melt: 0.03,
    })
    mitten(armL, [0.15, 0.25, 0.17], 0.8, [0, -10, 80])

    const leg = body.both.bone('leg', [0.07, 0.2, 0])
    leg.add(tube([0.07, 0.2, 0, 0.06], [0.11, 0.12, 0.04, 0.045], [0.1, 0.05, 0, 0.04]), { melt: 0.03 })
    leg.add(ball([0.115, 0.035, 0.07], [0.06, 0.038, 0.12], [0, 12, 0]), { melt: 0.03 })

    // The tail sweeps to one side and lifts at the end, which shows the mitten beside the body.
    // The clips turn its bones as tail, tail2 and tail3, so the knots can't be changed without
    // looking at them.
    const tail = body.limb(
      'tail',
      [
        [0, 0.22, -0.08, 0.05],
        [0.12, 0.14, -0.27, 0.036],
        [0.38, 0.12, -0.24, 0.03],
        [0.46, 0.28, -0.16, 0.026],
      ],
      { melt: 0.04 },
    )
    for (const bone of tail) bone.loose(0.2)
    // Fixed to the last bone, so it follows the wave of tail3.
    mitten(tail.at(-1)!, [0.47, 0.32, -0.16], 0.85, [0, 0, -8])

    // Both eyes are given the same gaze, so they glance to the same side; a mirrored pair would
    // look in opposite directions.
    for (const [name, x] of [
      ['eyeL', 0.11],
      ['eyeR', -0.11],
    ] as const) {
      const look = { size: [0.078, 0.094], iris: 'black', pupil: 0.64, gaze: [0.28, -0.06] } as const
      head.bone(name, [x, 0.725, 0.1]).draw(eye([x, 0.725], look))
    }
    // The mouth runs from the middle to one side and climbs by 0.055 at its end, a crooked grin.
    head
      .bone('mouth', [0.05, 0.56, 0.2])
      .draw(stroke('black', 0.014, [0, 0.555, 0.22], [0.07, 0.555, 0.22], [0.14, 0.61, 0.22]))
    head.both.draw(spot('wool', [0.2, 0.62, 0.15], [0.042, 0.026]))
  },
)
