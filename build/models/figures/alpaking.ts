/** An alpaca as fluffy as a cloud; it sneezes snow and carries a shovel in its fleece. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { quadruped } from '../core/moves.ts'
import { act, type Clip, spice, sway } from '../core/pose.ts'
import { upTo } from '../core/rotation.ts'
import { ball, plate, tube } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { lathe } from '../core/solids.ts'
import { radians, type Vec } from '../core/vector.ts'

/** Lumps of fleece all over an egg, as on a cloud that means well. */
function fleece(bone: Bone, [x, y, z]: Vec, [rx, ry, rz]: Vec, lumps: number, size: number): void {
  // The egg fills the inside. The lumps are centred on its surface, so about half of each one
  // shows.
  bone.add(ball([x, y, z], [rx, ry, rz]), { melt: 0.03 })
  for (let i = 0; i < lumps; i++) {
    // Cuts the height into equal slices and takes the middle of each: with 26 lumps, from 0.96
    // down to -0.96. It stays short of 1 and -1, so the root below is never taken of a negative
    // number. With no lumps the loop is skipped and the bare egg remains.
    const height = 1 - (2 * i + 1) / lumps
    const across = Math.sqrt(1 - height * height)
    // In radians, about 137.5 degrees from one lump to the next. The lumps therefore wind around
    // the egg and do not line up in columns.
    const angle = i * 2.39996
    // Height and across lie on a circle of radius 1, and the three radii stretch that to the egg.
    // The lumps themselves are not stretched and stay round.
    const at: Vec = [x + Math.sin(angle) * across * rx, y + height * ry, z + Math.cos(angle) * across * rz]
    bone.add(ball(at, size), { melt: 0.022 })
  }
}

/** Flat feathers fanned out from one root, the first one steepest. */
function wing(
  bone: Bone,
  root: Vec,
  steepest: number,
  lengths: readonly number[],
  size: number,
  back = 0,
): void {
  for (const [i, length] of lengths.entries()) {
    // Each feather lies 23 degrees flatter than the one before. From 62, four feathers come to 62,
    // 39, 16 and -7, the last one drooping.
    const rise = steepest - i * 23
    const [c, s] = [Math.cos(radians(rise)), Math.sin(radians(rise))]
    // This is the middle of the feather, half a length out from the root, so that its inner end
    // stays on the root whatever the length. A positive back sweeps it towards the tail.
    const at: Vec = [
      root[0] + (c * Math.cos(radians(back)) * length) / 2,
      root[1] + (s * length) / 2,
      root[2] - (c * Math.sin(radians(back)) * length) / 2,
    ]
    // Has to be turned by the same two angles that placed it, or the feather would no longer point
    // away from the root.
    bone.add(ball(at, [length / 2, size, 0.032], [0, back, rise]), {
      melt: 0.012,
      paint: i % 2 ? 'ice' : 'main',
    })
  }
}

/**
 * Both figures use this clip. The turn for the wing is meant for the second one: the first has no
 * bone of that name, as its feathers hang on the ear. The eyes stay nearly shut while the head is
 * thrown from -34 to 34.
 */
const sneeze: Clip = act(0.6, [
  [0.2, { ...eyes(0.6), head: [-14, 0, 0], ear: [0, 0, 10] }],
  [
    0.48,
    {
      ...squash(-0.06),
      ...eyes(0.1),
      body: [-10, 0, 0],
      head: [-34, 0, 0],
      ear: [0, 0, 34],
      wing: [0, 0, 24],
    },
  ],
  [
    0.6,
    {
      ...squash(0.16),
      ...eyes(0.1),
      body: [10, 0, 0],
      head: [34, 0, 0],
      ear: [0, 0, -40],
      wing: [0, 0, -10],
    },
  ],
  [0.8, { ...squash(0.04), head: [10, 0, 0], ear: [0, 0, -10] }],
])

/**
 * The straight edge at -0.08 is the end that meets the shaft; the widest part and the blunt point
 * lie away from it.
 */
const blade = [
  [-0.075, -0.08],
  [0.075, -0.08],
  [0.085, 0.1],
  [0.03, 0.13],
  [-0.03, 0.13],
  [-0.085, 0.1],
] as const

/** Sneezes snow. Whoever had to dig themselves out last time has left the shovel in its fleece. */
export const alpaking = creature(
  'alpaking',
  {
    paints: { ice: 0x86cdf6 },
    clips: { ...quadruped({ tempo: 1.25 }), Weapon: sneeze, No: sneeze },
    soft: 0.1,
  },
  figure => {
    const body = figure.bone('body', [0, 0.2, -0.06])
    fleece(body, [0, 0.32, -0.08], [0.2, 0.15, 0.22], 26, 0.088)
    const head = body.bone('head', [0, 0.42, 0.06])
    head.add(tube([0, 0.4, 0.06, 0.13], [0, 0.56, 0.1, 0.12]), { melt: 0.05 })
    fleece(head, [0, 0.74, 0.03], [0.17, 0.14, 0.12], 14, 0.085)
    // The face reaches 0.28 to the front and the fleece about 0.235, so the blue looks out of the
    // wool.
    head.add(ball([0, 0.69, 0.13], [0.19, 0.15, 0.15]), { paint: 'ice', melt: 0.02 })
    head.add(ball([0, 0.64, 0.27], [0.095, 0.07, 0.08]), { paint: 'ice', melt: 0.05 })
    head.add(ball([0, 0.85, 0.17], 0.085), { melt: 0.02 })
    head.both.add(ball([0.09, 0.84, 0.13], 0.08), { melt: 0.02 })

    // The ears are small wings with three feathers, at 50, 27 and 4 degrees. They are on the bone
    // for the ear, so they move with the ears.
    const ear = head.both.bone('ear', [0.16, 0.78, 0.04]).loose(0.15)
    wing(ear, [0.13, 0.8, 0.03], 50, [0.35, 0.32, 0.25], 0.062)

    for (const [name, z] of [
      ['foreleg', 0.06],
      ['leg', -0.2],
    ] as const) {
      const leg = body.both.bone(name, [0.1, 0.18, z])
      leg.add(tube([0.1, 0.2, z, 0.08], [0.1, 0.1, z, 0.072]), { melt: 0.03 })
      leg.add(tube([0.1, 0.08, z, 0.05], [0.1, 0.045, z + 0.01, 0.05]), { paint: 'ice', melt: 0.01 })
    }
    const tail = body.bone('tail', [0, 0.36, -0.32]).loose(0.3)
    tail.add(ball([0, 0.42, -0.38], 0.075), { melt: 0.02 })

    // Hangs on the body on one side only, with a little slack, and so follows the trunk and not
    // the head.
    const shovel = body.bone('shovel', [0.08, 0.42, -0.18]).loose(0.1)
    shovel.part(tube([0.04, 0.36, -0.18, 0.018], [0.35, 0.62, -0.28, 0.018]), 'black', 50)
    // The middle of the blade is about 0.08 beyond the end of the shaft, and the turn of -50 lays
    // its long axis along the shaft. So the straight edge lands right on the end of it.
    shovel.part(
      plate(blade, { at: [0.41, 0.67, -0.3], thick: 0.03, turn: [-10, -10, -50], bend: 1.2 }),
      'ice',
      200,
    )

    head.eyes([0.1, 0.725], { size: [0.056, 0.072] })
    head.draw(spot('black', [0, 0.675], [0.03, 0.02], { dome: 0.01 }))
    head
      .bone('mouth', [0, 0.62, 0.3])
      .draw(stroke('black', 0.012, [-0.035, 0.625], [0, 0.612], [0.035, 0.625]))
  },
)

const stately = spice(quadruped({ tempo: 0.85 }), {
  Idle: at => ({ wing: [0, 0, sway(at, 7)] }),
  // One beat for each round of the clip, between -10 and 38 degrees. It begins and ends at 14, so
  // the loop has no jump.
  Run: at => ({ wing: [0, 0, 14 + 24 * Math.sin(2 * Math.PI * at)] }),
})

/** Nose in the air, for the view. Snow has settled there, and somebody small has built something with it. */
export const alpaking2 = creature(
  'alpaking2',
  { paints: { ice: 0x6cb8ee }, clips: { ...stately, Weapon: sneeze }, soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.26, -0.06])
    fleece(body, [0, 0.42, -0.1], [0.2, 0.17, 0.25], 26, 0.095)
    const head = body.bone('head', [0, 0.54, 0.1])
    head.add(tube([0, 0.46, 0.06, 0.15], [0, 0.7, 0.13, 0.12], [0, 0.88, 0.1, 0.115]), { melt: 0.05 })
    fleece(head, [0, 0.64, 0.11], [0.12, 0.08, 0.12], 12, 0.078)
    head.add(ball([0, 0.98, 0.13], [0.205, 0.165, 0.17]), { paint: 'ice', melt: 0.03 })
    head.add(tube([0, 0.95, 0.22, 0.09], [0, 0.985, 0.33, 0.075]), { paint: 'ice', melt: 0.06 })
    fleece(head, [0, 1.04, 0.02], [0.13, 0.11, 0.09], 12, 0.078)
    head.both.add(ball([0.07, 0.92, -0.01], 0.09), { melt: 0.03 })

    const ear = head.both.bone('ear', [0.13, 1.06, 0.03]).loose(0.2)
    ear.add(tube([0.13, 1.05, 0.03, 0.045], [0.25, 1.13, 0.02, 0.05], [0.33, 1.08, 0.03, 0.02]), {
      melt: 0.02,
    })
    for (const [x, z, length] of [
      [0, 0.1, 0.23],
      [0.075, 0.07, 0.18],
      [-0.075, 0.07, 0.18],
      [0.13, 0.02, 0.12],
      [-0.13, 0.02, 0.12],
    ] as const) {
      // The heights grow with the length: a crystal of 0.23 is widest at 0.138. The lean grows
      // with the distance from the middle, upright at x 0 and about 27 degrees at 0.13.
      const crystal = lathe(
        [
          [0.03, 0],
          [0.042, length * 0.6],
          [0.001, length],
        ],
        { at: [x, 1.12, z], sides: 5, turn: upTo([x * 4, 1, 0]) },
      )
      head.solid(crystal, 'ice')
    }

    // A child of the head, so the snowman rides along on the nose when it sneezes. The balls
    // overlap: the upper two are 0.08 apart, but their radii make 0.105.
    const snow = head.bone('snow', [0, 1.1, 0.32]).loose(0.05)
    snow.part(ball([0, 1.08, 0.3], [0.08, 0.035, 0.085]), 'white', 100)
    snow.part(ball([0, 1.145, 0.3], 0.06), 'white', 100)
    snow.part(ball([0, 1.225, 0.3], 0.045), 'white', 90)
    snow.both.draw(spot('black', [0.017, 1.237], 0.009))

    const pinion = body.both.bone('wing', [0.18, 0.52, -0.02]).loose(0.1)
    // The sweep of 40 degrees lays the feathers back along the flank. The root is close to the
    // bone's pivot, so the fan beats from the shoulder.
    wing(pinion, [0.17, 0.5, -0.06], 62, [0.56, 0.52, 0.45, 0.34], 0.085, 40)

    for (const [name, z] of [
      ['foreleg', 0.06],
      ['leg', -0.26],
    ] as const) {
      const leg = body.both.bone(name, [0.1, 0.28, z])
      leg.add(tube([0.1, 0.3, z, 0.1], [0.105, 0.15, z, 0.08]), { melt: 0.03 })
      leg.add(tube([0.105, 0.12, z, 0.05], [0.105, 0.05, z + 0.01, 0.055]), { paint: 'ice', melt: 0.01 })
    }
    const tail = body.bone('tail', [0, 0.5, -0.36]).loose(0.3)
    tail.add(tube([0, 0.5, -0.36, 0.07], [0, 0.54, -0.46, 0.085], [0, 0.4, -0.5, 0.05]), { melt: 0.02 })

    head.eyes([0.122, 1.015], { size: [0.06, 0.076] })
    head
      .bone('mouth', [0, 0.96, 0.38])
      .draw(stroke('black', 0.012, [-0.04, 0.945], [0, 0.933], [0.04, 0.945]))
    head.draw(spot('black', [0, 1], [0.032, 0.022], { dome: 0.01 }))
  },
)
