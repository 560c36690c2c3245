/** A mushroom that wears what the forest has lost: buttons for spots, a key for a tassel. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { biped } from '../core/moves.ts'
import { tempered } from '../core/pose.ts'
import { ball, half, ring, tube, within } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import type { Vec } from '../core/vector.ts'

/**
 * Draws a disc and four holes on the bone, with the holes laid out along the curve of the cap, so
 * a button looks right from wherever it is placed.
 */
function button(bone: Bone, at: Vec, size: number): void {
  bone.draw(spot('white', at, size))
  // Neighbouring holes lie 0.6 of the size apart and measure 0.17 of it, so they can't run into
  // each other.
  const gap = size * 0.3
  // The direction in which the button faces, seen from above: 0 to the front, a quarter turn at
  // the side.
  const outward = Math.atan2(at[0], at[2])
  for (const [across, up] of [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ] as const) {
    // `across` steps at right angles to that direction, so the holes follow the surface round. For
    // the button at [0.2, 0.74, 0.16] with size 0.055, a step to one side moves x by 0.010 and z
    // by -0.013; straight in front it would move x alone.
    const hole: Vec = [
      at[0] + Math.cos(outward) * across * gap,
      at[1] + up * gap,
      at[2] - Math.sin(outward) * across * gap,
    ]
    bone.draw(spot('black', hole, size * 0.17))
  }
}

export const mushnub2 = creature(
  'mushnub2',
  {
    paints: { stem: 0xf5d090 },
    clips: tempered(biped({ weight: 1.1 }), { arm: 0.35, armL: 0.8, armR: 0.35 }),
    soft: 0.1,
  },
  figure => {
    const body = figure.bone('body', [0, 0.14, 0])
    body.add(tube([0, 0.2, 0, 0.175], [0, 0.4, 0.01, 0.165], [0, 0.54, 0.02, 0.165]), { paint: 'stem' })
    const head = body.bone('head', [0, 0.34, 0])
    // Hands the top of the body's tube to the head, which has no skin of its own here.
    head.hold(ball([0, 0.5, 0.01], 0.2))

    const cap = head.bone('cap', [0, 0.56, 0]).loose(0.1)
    cap.add(ball([0, 0.635, 0], [0.375, 0.08, 0.36], [-9, 0, 0]), { melt: 0 })
    // The plane trims the lower end. The first knot lies at 0.62 with a radius of 0.25, and uncut
    // it would bulge down to 0.37, right over the face.
    cap.add(
      within(
        tube([0, 0.62, -0.01, 0.25], [0, 0.8, -0.02, 0.17], [0.01, 0.95, -0.03, 0.1]),
        half([0, 0.64, 0], [0, 1, 0]),
        0.02,
      ),
      { melt: 0.1 },
    )
    // The first knot lies inside the upper end of the cone and has the same radius, 0.1, so the
    // bend grows out of it without a notch.
    const tip = cap.limb('tip', [
      [0.01, 0.93, -0.03, 0.1],
      [0.1, 1.06, -0.04, 0.065],
      [0.24, 1.04, -0.03, 0.045],
      [0.32, 0.93, -0.02, 0.03],
    ])
    for (const bone of tip) bone.loose(0.35)
    // Hangs from the last link of the tip and is looser than the links, so the key goes on
    // swinging after the tip.
    const key = tip.at(-1)!.bone('key', [0.32, 0.9, -0.02]).loose(0.6)
    key.part(ring([0.33, 0.865, -0.02], 0.035, 0.013, [90, 0, 0]), 'stem', 160)
    // The shank begins at 0.83, the lowest point of the ring's middle line: 0.865 - 0.035.
    key.part(tube([0.33, 0.83, -0.02, 0.012], [0.33, 0.7, -0.02, 0.012]), 'stem', 40)
    for (const y of [0.71, 0.75])
      key.part(tube([0.33, y, -0.02, 0.011], [0.365, y, -0.02, 0.011]), 'stem', 30)

    for (const [x, y, z, size] of [
      [-0.07, 0.82, 0.17, 0.066],
      [0.1, 0.9, 0.1, 0.05],
      [0.2, 0.74, 0.16, 0.055],
      [-0.24, 0.76, -0.03, 0.062],
      [0.06, 0.8, -0.25, 0.07],
      [-0.12, 0.92, -0.14, 0.05],
    ] as const) {
      button(cap, [x, y, z], size)
    }

    // The arms have separate names because the clips calm them differently, 0.8 for the left and
    // 0.35 for the right.
    const left = body.bone('armL', [0.12, 0.36, 0.05])
    left.add(tube([0.11, 0.36, 0.05, 0.042], [0.2, 0.28, 0.08, 0.04], [0.19, 0.24, 0.16, 0.046]), {
      paint: 'stem',
      melt: 0.03,
    })
    const right = body.bone('armR', [-0.12, 0.36, 0.05])
    right.add(tube([-0.11, 0.36, 0.05, 0.042], [-0.22, 0.33, 0.12, 0.04], [-0.24, 0.36, 0.24, 0.046]), {
      paint: 'stem',
      melt: 0.03,
    })
    // Stands upright on the hand: the hand reaches up to 0.406 and the ring begins at about 0.4.
    // The ball on top touches its upper edge in the same way.
    right.part(ring([-0.24, 0.44, 0.25], 0.04, 0.014, [90, 0, 0]), 'white', 160)
    right.part(ball([-0.24, 0.5, 0.25], 0.026), 'main', 60)

    const leg = body.both.bone('leg', [0.09, 0.14, 0])
    leg.add(tube([0.09, 0.16, 0, 0.075], [0.1, 0.06, 0.01, 0.06]), { paint: 'stem', melt: 0.02 })
    leg.add(ball([0.1, 0.045, 0.05], [0.075, 0.05, 0.1]), { paint: 'stem', melt: 0.03 })

    head.eyes([0.085, 0.475], { size: [0.056, 0.072] })
    head
      .bone('mouth', [0, 0.38, 0.15])
      .draw(stroke('black', 0.012, [-0.035, 0.385], [0, 0.37], [0.035, 0.385]))
    head.both.draw(spot('main', [0.135, 0.4, 0.14], [0.028, 0.018]))
  },
)
