/** A bird that always wears headphones; its crest is the aerial. */
import { creature } from '../core/creature.ts'
import { spot } from '../core/draw.ts'
import { biped } from '../core/moves.ts'
import { spice, sway } from '../core/pose.ts'
import { ball, half, plate, ring, tube, within } from '../core/shapes.ts'

/**
 * The outline goes once round the lightning bolt, centred near the origin, so that the plate can
 * be set on the crest by its middle.
 */
const bolt = [
  [0.05, 0.13],
  [-0.05, 0.005],
  [-0.005, 0.005],
  [-0.04, -0.1],
  [0.06, 0.045],
  [0.012, 0.045],
] as const

// two nods a breath, whatever is on
const groove = spice(biped({ tempo: 1.25, weight: 1.2 }), {
  // The nod runs twice a cycle, while the tilt of the head and the sway of the body run once.
  Idle: at => ({ head: [sway(at, 6, 0, 2), 0, sway(at, 4)], body: [0, 0, sway(at, 3)] }),
})

export const birb = creature('birb', { paints: { gold: 0xffc01e }, clips: groove, soft: 0.12 }, figure => {
  const body = figure.bone('body', [0, 0.2, 0])
  body.add(ball([0, 0.35, 0], [0.33, 0.28, 0.31]))
  const head = body.bone('head', [0, 0.46, 0])
  head.add(ball([0, 0.6, 0.02], [0.29, 0.26, 0.27]), { melt: 0.15 })

  const crest = head.bone('crest', [0, 0.84, 0]).loose(0.4)
  crest.part(
    plate(bolt, { at: [0.01, 0.97, 0.01], thick: 0.045, corners: true, turn: [-8, 0, 0] }),
    'gold',
    120,
  )

  const beak = head.bone('mouth', [0, 0.56, 0.27])
  beak.part(tube([0, 0.575, 0.25, 0.072], [0, 0.565, 0.35, 0.042], [0, 0.545, 0.4, 0.016]), 'gold', 160)

  // The wing's bone is called arm, so poses that move arms flap it.
  const wing = body.both.bone('arm', [0.3, 0.46, 0]).loose(0.15)
  wing.add(ball([0.345, 0.34, -0.01], [0.05, 0.17, 0.13], [0, 0, 14]), { melt: 0.03 })
  // The ball covers the lower end of the wing, near x 0.39, y 0.18. It stays clear of the round
  // body, which is only about 0.28 wide at that height.
  figure.both.stain('gold', ball([0.42, 0.2, -0.01], 0.095))

  const tail = body.bone('tail', [0, 0.28, -0.27]).loose(0.3)
  // The feathers fan out: an outer one starts 0.025 from the middle and ends at 0.085.
  for (const x of [-0.05, 0, 0.05]) {
    tail.add(tube([x * 0.5, 0.3, -0.26, 0.05], [x * 1.7, 0.38, -0.41, 0.036]), { melt: 0.02 })
  }

  const leg = body.both.bone('leg', [0.1, 0.13, 0.02])
  leg.part(tube([0.1, 0.14, 0.02, 0.026], [0.1, 0.03, 0.02, 0.026]), 'gold', 50)
  // Three toes from one heel.
  for (const x of [0.05, 0.1, 0.155]) {
    leg.part(tube([0.1, 0.026, 0.01, 0.026], [x, 0.024, 0.11, 0.025]), 'gold', 50)
  }

  head.both.part(ball([0.3, 0.62, 0.02], [0.045, 0.085, 0.085]), 'gold', 130)
  head.both.part(ball([0.325, 0.62, 0.02], [0.035, 0.055, 0.055]), 'black', 80)
  // The ring is turned upright and a little wider than the head, 0.305 against 0.29. Only the half
  // above y 0.6 is kept, the height at which the cups sit on its ends.
  const band = ring([0, 0.6, 0.02], [0.305, 0.27], 0.026, [90, 0, 0])
  head.part(within(band, half([0, 0.6, 0], [0, 1, 0])), 'black', 260)

  figure.stain('white', ball([0, 0.26, 0.28], [0.24, 0.22, 0.24]))
  head.eyes([0.125, 0.65], { size: [0.068, 0.084] })
  head.both.draw(spot('gold', [0.205, 0.55], [0.038, 0.023]))
})
