/** A flying fish with a snorkel. */
import { creature } from '../core/creature.ts'
import { spot } from '../core/draw.ts'
import { hoverer } from '../core/moves.ts'
import { ball, plate, tube } from '../core/shapes.ts'

/**
 * Builds a round hovering fish from one body bone, with tail, fins and crest hung on it and a
 * snorkel led around one side. There is no head bone: eyes, mouth and snorkel sit on the body and
 * move with it. Solids come first, then stains recolour regions of them.
 */
const fluke = [
  [-0.02, 0.045],
  [0.09, 0.15],
  [0.17, 0.19],
  [0.19, 0.12],
  [0.12, 0.01],
  [0.17, -0.1],
  [0.13, -0.16],
  [0.06, -0.11],
  [-0.02, -0.045],
] as const

export const fish = creature(
  'fish',
  { paints: { fin: 0xffa01e }, clips: hoverer({ tempo: 1.1, beats: 2 }), soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.4, 0])
    body.add(ball([0, 0.4, 0.05], [0.29, 0.32, 0.31]))
    body.add(ball([0, 0.33, 0.3], [0.11, 0.07, 0.07]), { melt: 0.08 })
    const tail = body.limb(
      'tail',
      [
        [0, 0.42, -0.16, 0.2],
        [0, 0.45, -0.32, 0.09],
        [0, 0.49, -0.42, 0.05],
      ],
      { melt: 0.12 },
    )
    // An outline is drawn facing forward. The quarter turn stands it on edge, so that its x runs
    // backward from the end of the tail.
    tail[1]!.add(plate(fluke, { at: [0, 0.49, -0.4], thick: 0.05, turn: [0, 90, 0] }), {
      paint: 'fin',
      melt: 0.02,
    })

    // The bone is called 'wing' although it carries a fin, as poses find bones by name.
    const fin = body.both.bone('wing', [0.26, 0.34, 0.02]).loose(0.2)
    const paddle = [
      [-0.04, 0.06],
      [0.13, 0.08],
      [0.2, 0],
      [0.12, -0.1],
      [-0.04, -0.06],
    ] as const
    fin.add(plate(paddle, { at: [0.29, 0.33, 0], thick: 0.045, turn: [0, 35, -18] }), {
      paint: 'fin',
      melt: 0.02,
    })

    // a mohawk rather than a sail
    const crest = body.bone('crest', [0, 0.68, 0]).loose(0.35)
    // The tilts fan the three tufts out: the front one leans forward, the back one backward.
    for (const [y, z, tilt] of [
      [0.72, 0.1, 24],
      [0.74, 0, 0],
      [0.7, -0.1, -26],
    ] as const) {
      crest.add(ball([0, y, z], [0.032, 0.1, 0.06], [tilt, 0, 0]), { paint: 'fin', melt: 0.03 })
    }
    figure.stain('white', ball([0, 0.12, 0.14], [0.3, 0.22, 0.34]))
    // Names main as the paint to replace, so these dots leave white and fin-coloured areas as they
    // are.
    figure.both.restain(
      'main',
      'fin',
      ball([0.27, 0.55, -0.08], 0.045),
      ball([0.29, 0.47, -0.14], 0.032),
      ball([0.22, 0.6, -0.17], 0.032),
    )

    // The tube starts at the mouth, bends around the side of the body and climbs past the eye to y
    // 0.9. The points keep one radius, 0.028, so the pipe does not taper.
    body.part(
      tube(
        [0.04, 0.325, 0.385, 0.028],
        [0.17, 0.27, 0.37, 0.028],
        [0.29, 0.3, 0.27, 0.028],
        [0.345, 0.46, 0.14, 0.028],
        [0.345, 0.7, 0.08, 0.028],
        [0.34, 0.9, 0.07, 0.028],
      ),
      'white',
      360,
    )
    body.part(tube([0.34, 0.87, 0.07, 0.04], [0.338, 0.965, 0.07, 0.04]), 'fin', 100)
    // Centred on a point of the snorkel and wider than its 0.028, the ball colours a band about
    // 0.07 high right around the pipe.
    figure.restain('white', 'fin', ball([0.345, 0.7, 0.08], 0.045))
    body.part(ball([0.0, 0.33, 0.375], [0.055, 0.04, 0.028]), 'black', 80)
    body.eyes([0.14, 0.5], { size: [0.09, 0.1], iris: 'black', pupil: 0.7 })
    body.both.draw(spot('fin', [0.2, 0.375], [0.04, 0.024]))
  },
)
