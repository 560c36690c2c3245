import { creature } from '../core/creature.ts'
import { spot } from '../core/draw.ts'
import { hoverer } from '../core/moves.ts'
import { ball, plate, tube } from '../core/shapes.ts'

/** A flying fish that fears the air so much that it breathes through a snorkel. */
export const fish = creature(
  'fish',
  { paints: { fin: 0xffa62e }, clips: hoverer({ tempo: 1.1, beats: 2 }), soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.42, 0])
    body.add(ball([0, 0.42, 0.06], [0.29, 0.31, 0.33]))
    const tail = body.limb(
      'tail',
      [
        [0, 0.44, -0.2, 0.2],
        [0, 0.46, -0.38, 0.08],
        [0, 0.48, -0.5, 0.05],
      ],
      { melt: 0.12 },
    )
    const fluke = [
      [0, 0.05],
      [0.16, 0.2],
      [0.22, 0.14],
      [0.14, 0],
      [0.2, -0.14],
      [0.14, -0.2],
      [0, -0.05],
      [-0.03, 0],
    ] as const
    tail[1]!.add(plate(fluke, { at: [0, 0.48, -0.48], thick: 0.05, turn: [0, 90, 0] }), {
      paint: 'fin',
      melt: 0.02,
    })

    const fin = body.both.bone('wing', [0.26, 0.36, 0.04]).loose(0.2)
    fin.add(
      plate(
        [
          [-0.03, 0.06],
          [0.14, 0.07],
          [0.2, -0.02],
          [0.1, -0.1],
          [-0.03, -0.06],
        ],
        { at: [0.28, 0.35, 0.02], thick: 0.045, turn: [0, 30, -20] },
      ),
      { paint: 'fin', melt: 0.02 },
    )

    body
      .bone('crest', [0, 0.7, -0.02])
      .loose(0.3)
      .add(
        plate(
          [
            [-0.13, -0.05],
            [-0.1, 0.1],
            [0.02, 0.15],
            [0.1, 0.07],
            [0.14, -0.05],
          ],
          { at: [0, 0.71, -0.06], thick: 0.05, turn: [0, 90, 0] },
        ),
        { paint: 'fin', melt: 0.03 },
      )
    figure.stain('white', ball([0, 0.2, 0.2], [0.26, 0.2, 0.26]))

    body.part(
      tube(
        [0.1, 0.34, 0.39, 0.026],
        [0.2, 0.31, 0.37, 0.026],
        [0.29, 0.38, 0.26, 0.026],
        [0.3, 0.6, 0.18, 0.026],
        [0.29, 0.9, 0.16, 0.026],
      ),
      'white',
      260,
    )
    body.part(tube([0.29, 0.86, 0.16, 0.032], [0.288, 0.95, 0.16, 0.032]), 'fin', 80)
    body.eyes([0.135, 0.5], { size: [0.085, 0.095], iris: 'black', pupil: 0.7 })
    body.bone('mouth', [0, 0.34, 0.38]).draw(spot('black', [0.02, 0.34], [0.05, 0.036]))
  },
)
