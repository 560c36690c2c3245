/** A jelly drop that can't swim yet and never goes anywhere without its rubber ring. */
import { creature } from '../core/creature.ts'
import { shape, spot } from '../core/draw.ts'
import { hopper } from '../core/moves.ts'
import { ball, block, ring, tube } from '../core/shapes.ts'

export const pinkblob = creature(
  'pinkblob',
  { paints: { ring: 0x18a8b8 }, clips: hopper({ weight: 1.4, swing: 0.45 }), soft: 0.2 },
  figure => {
    const body = figure.bone('body', [0, 0.1, 0])
    body.add(ball([0, 0.2, 0], [0.36, 0.2, 0.34]))
    const head = body.bone('head', [0, 0.36, 0])
    // Reaches down to 0.19 while the body goes up to 0.4; this deep overlap lets the two melt into
    // one drop.
    head.add(ball([0, 0.52, 0], [0.4, 0.33, 0.36]), { melt: 0.2 })
    const curl = head.bone('curl', [0, 0.82, 0]).loose(0.6)
    curl.add(
      tube([0, 0.8, 0, 0.1], [0.01, 0.9, -0.02, 0.05], [0.06, 0.96, 0, 0.032], [0.11, 0.93, 0.02, 0.02]),
      { melt: 0.09 },
    )

    const arm = body.both.bone('arm', [0.33, 0.38, 0.1]).loose(0.2)
    arm.add(tube([0.33, 0.4, 0.1, 0.06], [0.45, 0.37, 0.2, 0.055]), { melt: 0.06 })

    const float = body.bone('float', [0, 0.25, 0]).loose(0.15)
    float.part(ring([0, 0.25, 0], [0.41, 0.39], 0.095), 'ring', 900)
    // Each block is longer than the ring is wide and so crosses it twice: four blocks, 45 degrees
    // apart, make eight stripes. They pass through the body too, but just what has the ring's
    // paint turns white.
    for (const turn of [22, 67, 112, 157]) {
      figure.restain('ring', 'white', block([0, 0.25, 0], [1.1, 0.4, 0.13], 0.01, [0, turn, 0]))
    }
    head.eyes([0.155, 0.57], { size: [0.07, 0.09] })
    // The corners lie at 0.014 and the middle of the upper lip at 0.004, which makes the open
    // mouth smile.
    head.bone('mouth', [0, 0.48, 0.3]).draw(
      shape(
        'black',
        [0, 0.475],
        [
          [0.05, 0.014],
          [0.034, -0.026],
          [0, -0.04],
          [-0.034, -0.026],
          [-0.05, 0.014],
          [0, 0.004],
        ],
      ),
    )
    // The cheeks share the ring's paint, so changing that colour changes both.
    head.both.draw(spot('ring', [0.265, 0.49], [0.036, 0.022]))
  },
)
