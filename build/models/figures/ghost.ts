/** A shy ghost under a bedsheet, from which two odd socks look out. */
import { creature } from '../core/creature.ts'
import { shape, spot } from '../core/draw.ts'
import { hoverer } from '../core/moves.ts'
import { ball, block, fluted, half, tube, within } from '../core/shapes.ts'

/**
 * Builds a hovering ghost from a pleated, hollow sheet with arms, a head and two legs that hang
 * out below. The sheet is shaped and trimmed first, then hollowed, and further bones take hold of
 * regions of it so that they can swing. This number of folds is shared by the cloth and its lower
 * edge, which keeps their waves in step.
 */
const folds = 7

export const ghost = creature(
  'ghost',
  { paints: { violet: 0x7656d6 }, clips: hoverer({ weight: 1.2 }), soft: 0.16 },
  figure => {
    const body = figure.bone('body', [0, 0.46, 0])
    const sheet = tube(
      [0, 0.62, 0, 0.28],
      [0, 0.42, -0.01, 0.27],
      [0, 0.2, -0.02, 0.33],
      [0, 0.02, -0.02, 0.38],
    )
    // A level boundary at y 0.2, made wavy. The sheet reaches further down and is trimmed here, so
    // the hem runs in waves.
    const hemline = fluted(half([0, 0.2, 0], [0, 1, 0]), folds, 0.035)
    body.add(within(fluted(sheet, folds, 0.035, [0.5, 0.2]), hemline, 0.03))
    // Hollows the sheet from below and lines it in violet. At y 0.2 the hollow is about 0.29 wide
    // against the sheet's 0.33, so deeper folds or a larger ball soon make the cloth very thin.
    body.cut(ball([0, 0.14, 0], [0.3, 0.2, 0.29]), { paint: 'violet' })
    const head = body.bone('head', [0, 0.56, 0])
    head.add(ball([0, 0.68, 0.01], [0.31, 0.285, 0.28]), { melt: 0.1 })
    // keeps the face from stretching when the body bends
    head.hold(ball([0, 0.72, 0.03], [0.36, 0.3, 0.34]))
    const tip = head.bone('tip', [0, 0.92, -0.02]).loose(0.5)
    tip.add(tube([0, 0.9, -0.02, 0.09], [0.02, 0.98, -0.06, 0.04], [0.06, 1.0, -0.13, 0.024]), { melt: 0.08 })

    const hem = body.bone('hem', [0, 0.4, 0]).loose(0.35)
    // The bone has no shape of its own. It takes hold of the lower sheet, so that its looseness
    // makes the cloth trail.
    hem.hold(ball([0, 0.16, -0.02], [0.4, 0.12, 0.4]))

    const arm = body.both.bone('arm', [0.25, 0.48, 0.08]).loose(0.2)
    arm.add(tube([0.23, 0.47, 0.1, 0.075], [0.3, 0.46, 0.24, 0.066], [0.21, 0.53, 0.33, 0.056]), {
      melt: 0.05,
    })

    const leg = body.both.bone('leg', [0.1, 0.3, 0]).loose(0.5)
    const sock = tube(
      [0.1, 0.3, 0, 0.055],
      [0.105, 0.09, 0, 0.055],
      [0.115, 0.06, 0.06, 0.06],
      [0.13, 0.055, 0.14, 0.052],
    )
    leg.part(sock, 'white', 240)
    // one is striped, the other one isn't
    figure.restain('white', 'violet', half([0, 0, 0], [-1, 0, 0]))
    figure.restain(
      'white',
      'violet',
      block([0.12, 0.1, 0.17], [0.2, 0.2, 0.05]),
      block([0.12, 0.1, 0.08], [0.2, 0.2, 0.045]),
      block([0.1, 0.17, 0], [0.2, 0.04, 0.3]),
    )

    head.eyes([0.125, 0.69], { size: [0.068, 0.088] })
    head.both.draw(spot('violet', [0.215, 0.6], [0.038, 0.023]))
    head.bone('mouth', [0, 0.6, 0.28]).draw(spot('black', [0, 0.602], [0.018, 0.022]))
    const patch = [
      [-0.055, -0.05],
      [0.05, -0.055],
      [0.055, 0.045],
      [-0.05, 0.055],
    ] as const
    // On the body, not the head, so the patch stays with the cloth when the head turns.
    body.draw(shape('violet', [-0.13, 0.34], patch, { corners: true }))
  },
)
