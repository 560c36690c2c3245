/** A young dinosaur that still wears half of its egg as trousers. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { biped } from '../core/moves.ts'
import { ball, half, hollow, type Shape, tube, within } from '../core/shapes.ts'

/** What lies below a jagged line that runs round the figure, as an egg breaks. */
function jagged(height: number, teeth: number, depth: number): Shape {
  // The half space below the height supplies the fields that distance does not replace. They know
  // nothing of the teeth, which rise up to half of depth above that height.
  const plane = half([0, height, 0], [0, -1, 0])
  return {
    ...plane,
    distance(x, y, z) {
      // The angle round the figure, counted in teeth and 0 in front. A whole number is needed for
      // the last tooth behind to be as wide as the others.
      const round = (Math.atan2(x, z) / (2 * Math.PI)) * teeth
      // A zigzag between 0.5 on whole numbers and -0.5 halfway between them, so one tooth points
      // up right in front. With a depth of 0.075 the edge goes 0.0375 up and down.
      const tooth = Math.abs(round - Math.floor(round) - 0.5) * 2 - 0.5
      // Slanted teeth make the plain height difference larger than the true distance to the edge.
      // At a radius of 0.235 it is too steep by about 1.36, and 0.6 brings that below 1; the edge
      // itself stays put, as zero remains zero.
      return (y - height - tooth * depth) * 0.6
    },
  }
}

export const dino = creature(
  'dino',
  { paints: { sun: 0xf7a81c }, clips: biped({ weight: 1.2 }), soft: 0.09 },
  figure => {
    const body = figure.bone('body', [0, 0.2, -0.02])
    body.add(tube([0, 0.22, -0.03, 0.17], [0, 0.34, -0.02, 0.155], [0, 0.44, 0.01, 0.12]))
    const head = body.bone('head', [0, 0.47, 0.01])
    head.add(ball([0, 0.72, -0.01], [0.25, 0.22, 0.215]), { melt: 0.07 })
    head.add(ball([0, 0.635, 0.16], [0.2, 0.125, 0.17]), { melt: 0.1 })
    head.both.add(ball([0.065, 0.7, 0.29], [0.045, 0.035, 0.04]), { melt: 0.05 })

    const arm = body.both.bone('arm', [0.13, 0.42, 0.07])
    arm.add(tube([0.12, 0.42, 0.07, 0.036], [0.19, 0.39, 0.12, 0.034], [0.2, 0.42, 0.18, 0.036]), {
      melt: 0.02,
    })
    const leg = body.both.bone('leg', [0.11, 0.14, -0.02])
    leg.add(tube([0.11, 0.14, -0.02, 0.08], [0.12, 0.055, -0.01, 0.07]), { melt: 0.03 })
    leg.add(ball([0.125, 0.045, 0.05], [0.08, 0.05, 0.115]), { melt: 0.03 })
    for (const x of [0.08, 0.125, 0.17]) leg.part(ball([x, 0.028, 0.15], [0.021, 0.021, 0.028]), 'sun', 40)

    const tail = body.limb(
      'tail',
      [
        [0, 0.28, -0.16, 0.1],
        [0, 0.25, -0.32, 0.08],
        [0, 0.29, -0.46, 0.05],
        [0, 0.4, -0.53, 0.018],
      ],
      { melt: 0.06 },
    )
    for (const bone of tail) bone.loose(0.2)

    const crest = [
      [0.955, 0.02, 0.062],
      [0.9, -0.14, 0.07],
      [0.75, -0.235, 0.065],
      [0.49, -0.145, 0.05],
      [0.36, -0.31, 0.045],
    ] as const
    for (const [i, [y, z, size]] of crest.entries()) {
      // Each plate goes to the bone beneath it, so the crest bends with the figure: the first
      // three to the head, the fourth to the body, the last to the tail's second bone. The order
      // of the list therefore matters.
      const bone = i < 3 ? head : i === 3 ? body : tail[1]!
      bone.add(ball([0, y, z], [0.03, size, size]), { paint: 'sun', melt: 0.01 })
    }
    figure.stain('sun', ball([0, 0.4, 0.14], [0.1, 0.2, 0.1]), ball([0, 0.52, 0.2], [0.26, 0.08, 0.24]))
    // Repaints the skin colour alone, so a spot that touches the crest or belly changes nothing
    // there.
    figure.both.restain(
      'main',
      'sun',
      ball([0.24, 0.76, -0.08], 0.05),
      ball([0.21, 0.86, -0.06], 0.035),
      ball([0.23, 0.68, -0.13], 0.032),
    )

    // The shell is wider than the body's 0.17, so it stands off like trousers.
    const egg = hollow(ball([0, 0.23, -0.03], [0.235, 0.235, 0.235]), 0.03)
    // Two cuts shape the shell: the jagged one takes off the top around 0.285, the flat one
    // everything below 0.075, which opens it for the legs.
    body.part(
      within(within(egg, jagged(0.285, 9, 0.075), 0.01), half([0, 0.075, 0], [0, 1, 0]), 0.01),
      'white',
      800,
    )
    figure.both.restain('white', 'sun', ball([0.13, 0.2, 0.17], 0.045), ball([0.22, 0.16, -0.08], 0.05))
    // These two have no twin on the other side, which keeps the egg's pattern from looking
    // mirrored. They come after the shell, since they need its white to repaint.
    figure.restain('white', 'sun', ball([-0.04, 0.13, 0.2], 0.03), ball([0.06, 0.2, -0.26], 0.05))

    head.eyes([0.135, 0.76], { size: [0.064, 0.078], ahead: 0.6 })
    head.both.draw(spot('black', [0.06, 0.705], [0.011, 0.008]))
    head.draw(stroke('black', 0.014, [-0.14, 0.625], [-0.07, 0.59], [0, 0.595], [0.07, 0.59], [0.14, 0.625]))
    head.part(tube([0.085, 0.6, 0.31, 0.018], [0.085, 0.565, 0.315, 0.006]), 'white', 40)
  },
)
