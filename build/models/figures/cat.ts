/** A sleepy cat in striped pyjamas, its tail a nightcap with a pompom; evolved, the stripes make it a tiger. */
import { creature } from '../core/creature.ts'
import { shape, spot, stroke } from '../core/draw.ts'
import { quadruped } from '../core/moves.ts'
import { spice } from '../core/pose.ts'
import { ball, block, ring, stencil, tube } from '../core/shapes.ts'
import { smoothstep } from '../core/vector.ts'

/** Its head sinks, and sinks, and jerks up again. */
const drowsy = spice(quadruped({ tempo: 0.8 }), {
  // The two smoothsteps share one angle: the head sinks to 16 degrees between 0.1 and 0.75, stays
  // down until 0.8 and is up again by 0.9. The way down takes more than six times as long as the
  // jerk, and the clip ends where it began.
  Idle: at => ({ head: [16 * (smoothstep(0.1, 0.75, at) - smoothstep(0.8, 0.9, at)), 0, 0] }),
})

export const cat = creature('cat', { paints: { stripe: 0x3428a4 }, clips: drowsy }, figure => {
  const body = figure.bone('body', [0, 0.22, -0.1])
  body.add(tube([0, 0.23, -0.22, 0.165], [0, 0.235, -0.1, 0.165], [0, 0.25, 0.04, 0.14]))

  const head = body.bone('head', [0, 0.36, 0.06])
  head.add(ball([0, 0.58, 0.12], [0.3, 0.235, 0.235]), { melt: 0.06 })
  head.both.add(ball([0.19, 0.5, 0.13], [0.13, 0.095, 0.12]), { melt: 0.08 })
  head.both.add(ball([0.035, 0.5, 0.325], [0.055, 0.045, 0.05]), { melt: 0.05 })

  const ear = head.both.bone('ear', [0.17, 0.74, 0.1]).loose(0.2)
  ear.add(tube([0.16, 0.72, 0.1, 0.1], [0.2, 0.83, 0.09, 0.062], [0.235, 0.94, 0.08, 0.014]), {
    melt: 0.04,
  })

  // Front and hind legs share one build and differ in z and in the bone's name, by which the clips
  // can tell them apart. A change to the paw reaches all four.
  for (const [name, z] of [
    ['foreleg', 0.05],
    ['leg', -0.24],
  ] as const) {
    const leg = body.both.bone(name, [0.09, 0.18, z])
    leg.add(tube([0.09, 0.18, z, 0.08], [0.1, 0.06, z + 0.01, 0.062]), { melt: 0.04 })
    leg.add(ball([0.1, 0.045, z + 0.035], [0.07, 0.048, 0.08]), { paint: 'white', melt: 0.02 })
  }

  // Points of x, y, z and radius, from the root to the tip. The tail is thickest in the middle, at
  // 0.068, and thins out before the pompom.
  const tail = body.limb('tail', [
    [0, 0.3, -0.34, 0.05],
    [0, 0.38, -0.47, 0.06],
    [0.02, 0.55, -0.52, 0.068],
    [0.07, 0.72, -0.48, 0.06],
    [0.16, 0.78, -0.44, 0.04],
  ])
  // The pompom hangs on the last bone and so swings with the tip. A limb comes back as a list of
  // bones, and the mark after at(-1) tells the compiler that it isn't empty.
  tail.at(-1)!.add(ball([0.21, 0.74, -0.43], 0.075), { paint: 'white', melt: 0.015 })
  for (const bone of tail) bone.loose(0.4)

  // The body is about 0.165 thick and the rings have a radius of 0.17 with a tube of 0.027, so the
  // paint reaches from inside the skin to outside it and leaves no gaps.
  for (const z of [-0.31, -0.2, -0.09, 0.02])
    figure.stain('stripe', ring([0, 0.24, z], 0.17, 0.027, [90, 0, 0]))
  figure.stain('stripe', ring([0, 0.42, -0.48], 0.06, 0.03), ring([0.02, 0.56, -0.52], 0.06, 0.03))
  figure.stain('stripe', block([0, 0.78, 0.3], [0.038, 0.13, 0.3]))
  // The outer stripes are shorter than the middle one and lean by 14 degrees; one call serves both
  // sides.
  figure.both.stain('stripe', block([0.08, 0.78, 0.3], [0.034, 0.1, 0.3], 0.016, [0, 0, -14]))
  const innerEar = [
    [-0.035, -0.05],
    [0.05, -0.05],
    [0.035, 0.075],
  ] as const
  // Placed at the middle point of the ear's tube. If the ear moves, this has to move too, since
  // the stain hangs on the figure and not on the ear bone.
  figure.both.stain('stripe', stencil(innerEar, { at: [0.197, 0.835, 0.1], corners: true }))
  figure.both.stain('stripe', tube([0.34, 0.52, 0.08, 0.02], [0.26, 0.5, 0.28, 0.014]))
  // Wide enough to take in both muzzle pads, which reach 0.09 to the side.
  figure.stain('white', ball([0, 0.47, 0.36], [0.13, 0.085, 0.12]))

  head.eyes([0.13, 0.6], { size: [0.066, 0.076], lid: 0.4, mood: -9 })
  head.draw(
    shape(
      'stripe',
      [0, 0.545],
      [
        [0, -0.022],
        [0.03, 0.012],
        [0, 0.018],
        [-0.03, 0.012],
      ],
    ),
  )
  // Half a mouth, drawn from the middle outwards; the two halves meet at x = 0 below the nose.
  head.both.draw(stroke('black', 0.012, [0, 0.515], [0.03, 0.49], [0.065, 0.505]))
  body.draw(spot('white', [0, 0.2], 0.02, { dome: 0.01 }))
})
