/** A fire imp that lives in a chimney and burns its letters unread. */
import { creature } from '../core/creature.ts'
import { stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, onTop, type Pose, spice, sway, tempered } from '../core/pose.ts'
import { ball, block, plate, tube } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { rectangle, slab } from '../core/solids.ts'
import { radians, smoothstep } from '../core/vector.ts'

/** A square chimney, laid by somebody who wasn't looking. */
function chimney(bone: Bone, bottom: number, wide: number): void {
  // Three rows of 0.125 make walls 0.375 high; the gap is the mortar left between bricks.
  const [rows, high, gap] = [3, 0.125, 0.026]
  // One block of mortar fills the whole chimney, and the bricks are set into its faces. The slab
  // is made upright and turned by 90 degrees, so its thickness becomes the height.
  bone.solid(
    slab(rectangle(wide, wide), {
      at: [0, bottom + (rows * high) / 2, 0],
      thick: rows * high,
      turn: [90, 0, 0],
    }),
    'white',
  )
  for (let row = 0; row < rows; row++) {
    for (const [side, look] of [0, 90, 180, 270].entries()) {
      // The joint changes sides from row to row, so the bricks overlap as in a real wall. With a
      // width of 0.42 it lies at -0.076 or 0.076, which leaves a long brick of 0.286 and a short
      // one of 0.134 before the gap.
      const joint = (row % 2 ? 1 : -1) * wide * 0.18
      const [s, c] = [Math.sin(radians(look)), Math.cos(radians(look))]
      for (const [i, [from, to]] of [
        [-wide / 2, joint],
        [joint, wide / 2],
      ].entries()) {
        const middle = (from! + to!) / 2
        // Tilts each brick by a whole number of degrees from -2 to 2. No chance is involved, so
        // the chimney comes out the same at every build: side 1 with brick 1 gives 10 % 5 - 2 =
        // -2.
        const askew = ((row * 5 + side * 3 + i * 7) % 5) - 2
        // The centre goes half a width out along the side's direction and then by middle along the
        // wall; at 90 degrees that is x = wide / 2 and z = -middle. Half of the 0.044 sinks into
        // the mortar, the other 0.022 stands out. Taking the gap off the length leaves half of it
        // at both ends.
        const brick = slab(rectangle(to! - from! - gap, high - gap), {
          at: [(s * wide) / 2 + c * middle, bottom + high * (row + 0.5), (c * wide) / 2 - s * middle],
          thick: 0.044,
          turn: [0, look, askew],
        })
        bone.solid(brick, 'main')
      }
    }
  }
  // The cap sticks out by 0.055 on all sides, further than the bricks do, and reaches 0.005 into
  // the wall so that no slit shows.
  bone.solid(
    slab(rectangle(wide + 0.11, wide + 0.11), {
      at: [0, bottom + rows * high + 0.035, 0],
      thick: 0.08,
      bevel: 0.016,
      turn: [90, 0, 0],
    }),
    'black',
  )
}

/**
 * Height takes the full amount and width a fifth of it. Values must stay above -1, or the hair
 * would turn over; the lowest in use, -0.82, leaves it 0.18 high.
 */
const blazing = (by: number): Pose => ({ hair: { size: [1 + 0.2 * by, 1 + by, 1 + 0.2 * by] } })
/** How deep it sits in its chimney. */
const sunk = (by: number): Pose => {
  // Arms and tail hang on the chest and would sink with it. Lifting them by 0.85 of the way keeps
  // them near the rim: at 0.3 they go down by just 0.045. When the imp rises, the value is
  // negative, the lift is 0 and they go up with the chest.
  const held = { move: [0, Math.max(0, by * 0.85), 0] } as const
  return { chest: { move: [0, -by, 0] }, arm: held, tail: held }
}

const walking = tempered(biped({ tempo: 0.95, weight: 1.3 }), { arm: 0.35, armL: 0.3, armR: 0.3 })
/**
 * Clips that both sink the chest and turn it go through onTop, because a plain spread would let
 * the turn replace the move. Weapon shows the pattern: down by 0.26 with the hair at 0.55 of its
 * height, then out by 0.08 with the hair at 2.1, and a slower frame to let it fade. Death leaves
 * the hair at 0.18 and the letter's fire at a tenth.
 */
const atHome = spice(
  {
    ...walking,
    Punch: act(0.55, [
      [
        0.3,
        { ...squash(0.05), chest: [-8, -34, 0], head: [0, 22, 0], armR: [0, -50, 20], armL: [0, 0, -10] },
      ],
      [
        0.48,
        onTop(blazing(0.35), {
          chest: [16, 46, 0],
          head: [-10, -34, 0],
          armR: [-14, 64, 0],
          armL: [0, -30, 10],
        }),
      ],
      [0.66, { chest: [10, 32, 0], head: [-6, -24, 0], armR: [-10, 46, 0], armL: [0, -20, 6] }],
    ]),
    Weapon: act(0.6, [
      [0.34, onTop(sunk(0.26), squash(0.04), blazing(-0.45), { armR: [0, 0, -14], head: [8, 0, 0] })],
      [
        0.5,
        onTop(sunk(-0.08), squash(-0.05), blazing(1.1), {
          armL: [0, 0, -14],
          armR: [0, 0, -44],
          head: [-14, 0, 0],
        }),
      ],
      [0.76, onTop(sunk(-0.05), blazing(0.9), { armL: [0, 0, -10], armR: [0, 0, -34], head: [-8, 0, 0] })],
    ]),
    HitReact: act(0.5, [
      [0.24, onTop(sunk(0.3), squash(0.06), eyes(0.3), blazing(-0.5), { body: [-12, 0, 4] })],
      [0.62, onTop(sunk(0.2), { body: [-3, 0, -3], head: [0, 18, 0] })],
    ]),
    Death: {
      ...act(0.75, [
        [
          0.3,
          onTop(sunk(-0.03), eyes(0.5), blazing(-0.2), {
            chest: [-10, 0, 0],
            head: [-14, 8, 0],
            armR: [0, 0, -30],
          }),
        ],
        [
          1,
          onTop(sunk(0.04), eyes(0.1), blazing(-0.82), {
            chest: [42, 0, 6],
            head: [26, 10, 8],
            armL: [0, -30, -50],
            armR: [30, 0, 20],
            fire: { size: 0.1 },
            ear: [0, 0, -30],
          }),
        ],
      ]),
      isLimp: true,
    },
    Dance: act(0.6, [
      [0.2, onTop(sunk(0.1), { chest: [0, 30, 0], head: [0, 0, 14], armR: [0, 0, -20], body: [0, 0, 6] })],
      [
        0.4,
        onTop(sunk(-0.08), blazing(0.5), eyes(0.45), {
          head: [-8, 0, 0],
          armL: [0, 0, -10],
          armR: [0, 0, -50],
        }),
      ],
      [
        0.62,
        onTop(sunk(0.1), { chest: [0, -30, 0], head: [0, 0, -14], armR: [0, 0, -20], body: [0, 0, -6] }),
      ],
      [0.82, onTop(sunk(-0.05), blazing(0.3), { armR: [0, 0, -25] })],
    ]),
  },
  {
    // a look at the letter, and it burns better
    Idle: at => {
      // The look lasts from 0.3 to 0.84 and is full between 0.4 and 0.72; head, chest and fire all
      // take their share from it, so they stay in step.
      const look = smoothstep(0.3, 0.4, at) * (1 - smoothstep(0.72, 0.84, at))
      // One flicker serves two flames: the hair adds it and the fire takes it off, so one grows
      // while the other shrinks.
      const flicker = sway(at, 0.06, 0, 7)
      return onTop(blazing(flicker), {
        chest: [0, 10 * look, 0],
        head: [-3 * look, 16 * look, -5 * look],
        fire: { size: [1 + 0.2 * look, 1 + 0.7 * look - flicker, 1 + 0.2 * look] },
      })
    },
    Walk: at => ({ chest: [0, sway(at, 6, 0.25), sway(at, -5)] }),
    Run: at => ({ ...blazing(0.15), hair: [-24, 0, 0], fire: [-30, 0, 0], chest: [4, 0, sway(at, -5)] }),
    // The imp comes out of the chimney by up to 0.1, highest at 0.575, and is back by 0.9. The
    // plain spread is enough here because sunk names arm and not armL.
    Jump: at => ({
      ...sunk(-0.1 * Math.sin(Math.PI * smoothstep(0.25, 0.9, at))),
      armL: [0, 0, -30 * Math.sin(Math.PI * at)],
    }),
    // Refusing fans the fire to 1.9 times its size halfway through, and both parts end where they
    // began.
    No: at => ({
      fire: { size: 1 + 0.9 * Math.sin(Math.PI * at) },
      armL: [0, 0, -8 * Math.sin(Math.PI * at)],
    }),
  },
)

export const demon2 = creature(
  'demon2',
  {
    paints: { gold: 0xffb01e },
    clips: { ...atHome, Idle: { ...atHome.Idle!, rate: 11 } },
    soft: 0.08,
    triangles: 3800,
  },
  figure => {
    const body = figure.bone('body', [0, 0.14, 0])
    // The chimney and the legs belong to the body, everything of the imp above them to the chest.
    // That split lets sunk move the imp while the chimney stays where it is.
    chimney(body, 0.13, 0.42)
    const leg = body.both.bone('leg', [0.1, 0.16, 0])
    leg.add(tube([0.1, 0.16, 0, 0.07], [0.11, 0.07, 0.01, 0.06]), { melt: 0.03 })
    leg.add(ball([0.115, 0.045, 0.05], [0.08, 0.05, 0.1]), { paint: 'black', melt: 0.01 })

    const chest = body.bone('chest', [0, 0.45, 0])
    // The tube's lower end reaches down to 0.28, well below the cap's top at 0.58, so even the
    // highest jump shows no gap beneath the imp.
    chest.add(tube([0, 0.42, 0, 0.14], [0, 0.63, 0, 0.155]))
    const head = chest.bone('head', [0, 0.66, 0])
    head.add(ball([0, 0.85, 0], [0.24, 0.195, 0.21]), { melt: 0.04 })
    head.add(ball([0, 0.755, 0.07], [0.225, 0.125, 0.165]), { melt: 0.05 })
    head.add(ball([0, 0.815, 0.225], [0.045, 0.036, 0.04]), { melt: 0.012 })

    head.both.add(
      tube(
        [0.17, 0.94, 0, 0.075],
        [0.32, 0.98, -0.01, 0.06],
        [0.385, 1.1, 0.03, 0.042],
        [0.33, 1.22, 0.07, 0.01],
      ),
      { paint: 'white', melt: 0.012 },
    )
    const ear = head.both.bone('ear', [0.22, 0.82, -0.03]).loose(0.2)
    const lobe = [
      [0, -0.06],
      [0.12, -0.06],
      [0.3, 0.03],
      [0.12, 0.06],
      [0, 0.06],
    ] as const
    ear.add(plate(lobe, { at: [0.2, 0.82, -0.05], thick: 0.05, turn: [0, 24, -10] }), { melt: 0.03 })

    // Placed at the roots of the flames, so blazing stretches them upwards from the skull.
    const hair = head.bone('hair', [0, 1, -0.02]).loose(0.25)
    for (const [i, flame] of [
      tube([0, 0.985, -0.02, 0.12], [0.04, 1.15, -0.04, 0.085], [-0.01, 1.32, -0.05, 0.012]),
      tube([0.09, 1, -0.02, 0.075], [0.135, 1.11, -0.04, 0.05], [0.11, 1.21, -0.05, 0.01]),
      tube([-0.08, 1, -0.02, 0.08], [-0.15, 1.09, -0.04, 0.052], [-0.13, 1.21, -0.05, 0.01]),
      tube([0.01, 0.99, 0.1, 0.05], [-0.03, 1.06, 0.13, 0.045], [-0.02, 1.14, 0.1, 0.01]),
    ].entries()) {
      // The first flame is the big one and keeps a crisp edge; the smaller ones melt more and flow
      // into it.
      hair.add(flame, { paint: 'gold', melt: i === 0 ? 0.012 : 0.03 })
    }

    const armL = chest.bone('armL', [0.15, 0.63, 0])
    armL.add(tube([0.14, 0.63, 0, 0.065], [0.31, 0.58, 0.05, 0.058], [0.43, 0.68, 0.12, 0.06]), {
      melt: 0.03,
    })
    armL.add(ball([0.445, 0.71, 0.13], 0.068), { paint: 'black', melt: 0.01 })
    // The letter hangs on the arm and the fire on the letter, so the fire goes wherever the hand
    // goes and can still grow and shrink by itself.
    const letter = armL.bone('letter', [0.46, 0.74, 0.14])
    letter.part(block([0.47, 0.84, 0.16], [0.27, 0.18, 0.03], 0.01, [0, 14, -16]), 'white', 40)
    letter.draw(stroke('black', 0.01, [0.375, 0.95], [0.48, 0.84], [0.61, 0.885]))
    letter.draw(stroke('black', 0.01, [0.355, 0.81], [0.44, 0.845]))
    const fire = letter.bone('fire', [0.56, 0.9, 0.14]).loose(0.2)
    fire.add(tube([0.56, 0.89, 0.13, 0.055], [0.6, 0.97, 0.12, 0.045], [0.57, 1.09, 0.12, 0.008]), {
      paint: 'gold',
      melt: 0.01,
    })

    const armR = chest.bone('armR', [-0.15, 0.63, 0])
    armR.add(tube([-0.14, 0.63, 0, 0.065], [-0.32, 0.68, 0.04, 0.058], [-0.33, 0.62, 0.14, 0.058]), {
      melt: 0.03,
    })
    // The fist lies on the edge of the cap, whose side is at 0.265 and top at 0.58. This is the
    // hand that sunk has to hold up.
    armR.add(ball([-0.31, 0.6, 0.2], [0.072, 0.055, 0.08]), { paint: 'black', melt: 0.01 })

    const tail = chest.limb(
      'tail',
      [
        [0, 0.58, -0.12, 0.05],
        [0.1, 0.63, -0.36, 0.036],
        [0.24, 0.62, -0.46, 0.026],
      ],
      { melt: 0.04 },
    )
    for (const bone of tail) bone.loose(0.25)
    const bristles = Array.from({ length: 22 }, (_, i) => {
      // Points alternate between 0.115 and 0.045 from the middle, which gives a star of eleven
      // spikes. The count has to stay even, or two long points would meet where the ring closes.
      const [angle, reach] = [(i / 22) * 2 * Math.PI, i % 2 ? 0.045 : 0.115]
      return [Math.sin(angle) * reach, Math.cos(angle) * reach] as const
    })
    // the landlord likes a clean flue
    const sweep = plate(bristles, { at: [0.26, 0.65, -0.46], thick: 0.035, turn: [0, 30, 0], corners: true })
    // Fixed to the last tail bone, so the brush swings with the tip.
    tail.at(-1)!.part(sweep, 'black', 200)

    head.eyes([0.1, 0.875], { size: [0.074, 0.08], iris: 'gold', pupil: 0.66, lid: 0.28, mood: 20 })
    const mouth = head.bone('mouth', [0, 0.73, 0.2])
    mouth.draw(stroke('black', 0.014, [-0.12, 0.755], [-0.05, 0.715], [0.05, 0.715], [0.14, 0.78]))
    // A single fang, rising from the lip on one side; it sits on the mouth's bone and moves with
    // it.
    mouth.part(tube([0.085, 0.725, 0.226, 0.021], [0.09, 0.785, 0.234, 0.005]), 'white', 40)
  },
)
