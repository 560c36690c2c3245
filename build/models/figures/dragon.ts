/** A young dragon with a plaster on the nose that it burns whenever it breathes fire. */
import { creature } from '../core/creature.ts'
import { shape, spot, stroke } from '../core/draw.ts'
import { biped } from '../core/moves.ts'
import { ball, block, plate, tube } from '../core/shapes.ts'

/**
 * Builds a small two-legged dragon with wings out of rounded solids hung on named bones, and hands
 * it to creature along with biped clips. Shapes are placed in the space of the whole figure, not
 * relative to their bone, so a bone's own point only serves as the pivot. The body comes first
 * because head, limbs, tail and wings hang from it. Parts reached through both are written once,
 * on the side where x is positive.
 */
export const dragon = creature(
  'dragon',
  { paints: { gold: 0xffb93c }, clips: biped({ weight: 1.1 }), soft: 0.09 },
  figure => {
    const body = figure.bone('body', [0, 0.2, -0.02])
    body.add(tube([0, 0.22, -0.03, 0.18], [0, 0.32, -0.01, 0.165], [0, 0.42, 0.02, 0.12]))
    const head = body.bone('head', [0, 0.46, 0.02])
    head.add(ball([0, 0.68, 0.01], [0.265, 0.22, 0.225]), { melt: 0.06 })
    head.add(ball([0, 0.595, 0.17], [0.175, 0.11, 0.135]), { melt: 0.08 })
    head.both.add(ball([0.07, 0.65, 0.26], [0.045, 0.034, 0.04]), { melt: 0.04 })

    const horn = head.both.bone('horn', [0.13, 0.84, -0.04])
    horn.add(tube([0.12, 0.82, -0.04, 0.058], [0.185, 0.93, -0.1, 0.046], [0.2, 1.03, -0.08, 0.012]), {
      paint: 'gold',
      melt: 0.012,
    })
    const frill = [
      [-0.03, 0.07],
      [0.07, 0.1],
      [0.05, 0.03],
      [0.1, 0],
      [0.05, -0.03],
      [0.06, -0.09],
      [-0.03, -0.06],
    ] as const
    const ear = head.both.bone('ear', [0.24, 0.66, -0.03]).loose(0.25)
    ear.add(plate(frill, { at: [0.265, 0.64, -0.04], thick: 0.03, turn: [0, 35, 0], corners: true }), {
      paint: 'gold',
      melt: 0.01,
    })

    const arm = body.both.bone('arm', [0.14, 0.39, 0.05])
    arm.add(tube([0.13, 0.39, 0.04, 0.05], [0.2, 0.33, 0.09, 0.048], [0.2, 0.32, 0.16, 0.05]), { melt: 0.03 })
    const leg = body.both.bone('leg', [0.11, 0.17, 0])
    leg.add(ball([0.125, 0.16, 0.01], [0.09, 0.12, 0.11]), { melt: 0.05 })
    leg.add(ball([0.135, 0.045, 0.06], [0.08, 0.05, 0.11]), { melt: 0.03 })
    // Spaced evenly around the foot's centre at x 0.135. The claws reach z 0.183, just past the
    // foot's own front at 0.17.
    for (const x of [0.09, 0.135, 0.18]) leg.part(ball([x, 0.028, 0.155], [0.021, 0.021, 0.028]), 'white', 40)

    const tail = body.limb(
      'tail',
      [
        [0, 0.2, -0.15, 0.13],
        [0, 0.11, -0.31, 0.085],
        [0.03, 0.12, -0.44, 0.055],
        [0.05, 0.23, -0.51, 0.034],
      ],
      { melt: 0.08 },
    )
    for (const bone of tail) bone.loose(0.25)
    const leaf = [
      [0, 0.15],
      [0.09, 0.01],
      [0.04, -0.03],
      [0, -0.05],
      [-0.04, -0.03],
      [-0.09, 0.01],
    ] as const
    tail.at(-1)!.add(plate(leaf, { at: [0.055, 0.28, -0.52], thick: 0.05, turn: [-8, 0, -6] }), {
      paint: 'gold',
      melt: 0.02,
    })

    const wing = body.both.bone('wing', [0.08, 0.42, -0.11]).loose(0.15)
    const skin = [
      [0, -0.05],
      [0, 0.05],
      [0.12, 0.22],
      [0.34, 0.3],
      [0.31, 0.17],
      [0.34, 0.06],
      [0.23, 0.07],
      [0.21, -0.03],
      [0.1, 0.01],
    ] as const
    wing.add(plate(skin, { at: [0.08, 0.4, -0.14], thick: 0.032, turn: [0, 24, 0], corners: true }), {
      paint: 'gold',
      melt: 0.01,
    })
    // The spar ends at the tip of the skin: its corner [0.34, 0.3], turned 24 degrees and moved to
    // its place, lands near (0.39, 0.70, -0.28). Whoever changes that corner, the turn or the
    // place has to move this tube too.
    wing.add(tube([0.07, 0.4, -0.13, 0.034], [0.19, 0.61, -0.19, 0.028], [0.39, 0.7, -0.28, 0.014]), {
      melt: 0.01,
    })

    const crest = [
      [0.9, -0.08, 0.055],
      [0.79, -0.2, 0.06],
      [0.66, -0.235, 0.05],
      [0.33, -0.19, 0.05],
      [0.21, -0.29, 0.045],
    ] as const
    // The index picks the bone: rows 0 to 2 go to the head, row 3 to the body, row 4 to the first
    // tail bone. A row inserted higher up would shift the later ones onto other bones.
    for (const [i, [y, z, size]] of crest.entries()) {
      const bone = i < 3 ? head : i === 3 ? body : tail[0]!
      bone.add(ball([0, y, z], [0.026, size, size]), { paint: 'gold', melt: 0.01 })
    }
    figure.stain('gold', ball([0, 0.26, 0.2], [0.13, 0.2, 0.14]))
    // Thin slabs turn gold back into the main paint, which leaves three lines across the belly
    // patch. They replace gold only, so the stain has to come first.
    for (const y of [0.17, 0.24, 0.31])
      figure.restain('gold', 'main', block([0, y, 0.2], [0.3, 0.012, 0.3], 0.002))

    head.eyes([0.135, 0.715], { size: [0.068, 0.082], ahead: 0.55 })
    const mouth = head.bone('mouth', [0, 0.56, 0.28])
    mouth.draw(stroke('black', 0.014, [-0.11, 0.588], [-0.05, 0.558], [0.05, 0.558], [0.11, 0.588]))
    mouth.part(tube([0.072, 0.57, 0.275, 0.016], [0.072, 0.535, 0.282, 0.005]), 'white', 40)
    head.both.draw(spot('black', [0.075, 0.66], [0.012, 0.009]))
    // Width and height are half measures, since the corners lie at -1 and 1. 0.96 and 0.28 are
    // cosine and sine of about 16 degrees; their squares add up to 1, so the strip tilts without
    // stretching. With 0.07 and 0.022, corner (1, 1) becomes about (0.061, 0.041).
    const strip = (width: number, height: number) =>
      [
        [-1, -1],
        [1, -1],
        [1, 1],
        [-1, 1],
      ].map(([x, y]): [number, number] => {
        const [u, v] = [x! * width, y! * height]
        return [u * 0.96 - v * 0.28, u * 0.28 + v * 0.96]
      })
    head.draw(shape('white', [0, 0.67], strip(0.07, 0.022), { corners: true }))
    // Same centre, tilt and height as the white strip but narrower, so it has to be drawn second
    // to show as the pad in the middle.
    head.draw(shape('gold', [0, 0.67], strip(0.02, 0.022), { corners: true }))
  },
)
