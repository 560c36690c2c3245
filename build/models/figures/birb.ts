import { creature } from '../core/creature.ts'
import { spot } from '../core/draw.ts'
import { biped } from '../core/moves.ts'
import { ball, plate, ring, tube } from '../core/shapes.ts'

/** A round bird that hears every radio wave: its ear feathers have grown into headphones. */
export const birb = creature(
  'birb',
  { paints: { gold: 0xffc62a }, clips: biped({ tempo: 1.25, weight: 1.2 }), soft: 0.12 },
  figure => {
    const body = figure.bone('body', [0, 0.24, 0])
    body.add(ball([0, 0.4, 0], [0.33, 0.3, 0.31]))
    const head = body.bone('head', [0, 0.5, 0])
    head.add(ball([0, 0.64, 0.02], [0.27, 0.25, 0.26]), { melt: 0.15 })

    const crest = head.bone('crest', [0, 0.86, 0]).loose(0.4)
    crest.add(tube([0, 0.86, 0.02, 0.045], [0, 0.95, 0.0, 0.03], [0, 1, -0.05, 0.012]), { melt: 0.05 })

    const beak = head.bone('mouth', [0, 0.6, 0.26])
    beak.part(tube([0, 0.61, 0.24, 0.065], [0, 0.59, 0.36, 0.02]), 'gold')

    const wing = body.both.bone('arm', [0.28, 0.5, 0]).loose(0.15)
    wing.add(ball([0.335, 0.38, -0.01], [0.055, 0.17, 0.13], [0, 0, 12]), { melt: 0.03 })

    body
      .bone('tail', [0, 0.3, -0.26])
      .loose(0.3)
      .add(
        plate(
          [
            [0.06, 0.14],
            [0.1, 0],
            [0.05, -0.08],
            [-0.05, -0.08],
            [-0.1, 0],
            [-0.06, 0.14],
          ],
          { at: [0, 0.34, -0.36], thick: 0.05, turn: [-60, 0, 0] },
        ),
        { melt: 0.05 },
      )
    const leg = body.both.bone('leg', [0.1, 0.16, 0.02])
    leg.part(tube([0.1, 0.16, 0.02, 0.024], [0.1, 0.03, 0.02, 0.024]), 'gold')
    for (const x of [0.06, 0.1, 0.145])
      leg.part(tube([0.1, 0.024, 0.02, 0.024], [x, 0.022, 0.11, 0.022]), 'gold')

    head.both.part(ring([0.265, 0.66, 0.02], 0.05, 0.035, [0, 0, 90]), 'gold')
    head.part(ring([0, 0.66, 0.02], [0.29, 0.27], 0.02, [90, 0, 0]), 'black', 300)

    figure.stain('white', ball([0, 0.3, 0.3], [0.24, 0.22, 0.2]))
    head.eyes([0.115, 0.68], { size: [0.062, 0.076] })
    head.both.draw(spot('gold', [0.19, 0.58], [0.035, 0.022]))
  },
)
