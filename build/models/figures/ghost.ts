import { creature } from '../core/creature.ts'
import { shape, spot } from '../core/draw.ts'
import { hoverer } from '../core/moves.ts'
import { ball, block, ring, tube } from '../core/shapes.ts'

/** So shy that it hides under a bedsheet, and forgets that its socks look out. */
export const ghost = creature(
  'ghost',
  { paints: { sock: 0x7a62d8 }, clips: hoverer({ weight: 1.2 }), soft: 0.14 },
  figure => {
    const body = figure.bone('body', [0, 0.5, 0])
    body.add(tube([0, 0.7, 0, 0.25], [0, 0.5, 0, 0.25], [0, 0.3, -0.02, 0.28]))
    const head = body.bone('head', [0, 0.6, 0])
    head.add(ball([0, 0.74, 0.01], [0.28, 0.26, 0.26]), { melt: 0.1 })

    const hem = body.bone('hem', [0, 0.34, 0]).loose(0.35)
    for (let i = 0; i < 8; i++) {
      const angle = ((i + 0.5) / 8) * 2 * Math.PI
      const [x, z] = [Math.sin(angle), Math.cos(angle)]
      hem.add(tube([x * 0.22, 0.34, z * 0.21, 0.08], [x * 0.3, 0.17, z * 0.28, 0.062]), { melt: 0.05 })
    }
    hem.cut(ball([0, 0.1, 0], [0.24, 0.2, 0.22]))

    const arm = body.both.bone('arm', [0.24, 0.5, 0.08]).loose(0.2)
    arm.add(tube([0.22, 0.5, 0.08, 0.07], [0.27, 0.5, 0.22, 0.065], [0.17, 0.55, 0.32, 0.055]), {
      melt: 0.05,
    })

    const leg = body.both.bone('leg', [0.09, 0.24, 0]).loose(0.5)
    leg.add(
      tube(
        [0.09, 0.26, 0, 0.045],
        [0.095, 0.08, 0, 0.045],
        [0.1, 0.045, 0.05, 0.048],
        [0.105, 0.045, 0.09, 0.042],
      ),
      { paint: 'sock', melt: 0 },
    )
    figure.both.restain(
      'sock',
      'white',
      ring([0.09, 0.15, 0], 0.045, 0.016),
      ring([0.09, 0.21, 0], 0.045, 0.016),
    )
    figure.stain('sock', block([-0.17, 0.84, 0.2], [0.1, 0.1, 0.2], 0.02, [0, 0, 12]))

    head.eyes([0.11, 0.75], { size: [0.06, 0.078] })
    head.both.draw(spot('sock', [0.19, 0.67], [0.034, 0.02]))
    head.bone('mouth', [0, 0.66, 0.25]).draw(
      shape(
        'black',
        [0, 0.665],
        [
          [0.018, 0],
          [0, 0.02],
          [-0.018, 0],
          [0, -0.02],
        ],
      ),
    )
  },
)
