/** A slime that fits through keyholes; its grin follows a moment later. */
import { creature } from '../core/creature.ts'
import { spot } from '../core/draw.ts'
import { squash } from '../core/expressions.ts'
import { hopper } from '../core/moves.ts'
import { spice } from '../core/pose.ts'
import { ball, block, join, ring, stencil, tube } from '../core/shapes.ts'
import { smoothstep } from '../core/vector.ts'

/**
 * Half a turn is enough for the walk: the key looks the same from behind, so the loop closes
 * without a jump. Squared time in the last clip makes the slime sag slowly at first and then fast.
 */
const wound = spice(hopper({ weight: 1.5, tempo: 1.1 }), {
  Walk: at => ({ key: [0, 180 * at, 0] }),
  Run: at => ({ key: [0, 360 * at, 0] }),
  Dance: at => ({ key: [0, 360 * smoothstep(0, 1, at), 0] }),
  Death: at => ({ ...squash(0.45 * at * at), head: [-30 * at * at, 0, 0], key: [0, 0, -38 * at * at] }),
})

/** A crescent from ear to ear, if it had any. */
const grin = (margin: number) =>
  [
    [-0.225 + margin * 2.4, 0.08 - margin],
    [-0.12, 0.012 - margin],
    [0, -0.01 - margin],
    [0.12, 0.012 - margin],
    [0.225 - margin * 2.4, 0.08 - margin],
    [0.14, -0.075 + margin],
    [0, -0.125 + margin],
    [-0.14, -0.075 + margin],
  ] as const

export const greenblob = creature(
  'greenblob',
  { paints: { brass: 0xffb81e }, clips: wound, soft: 0.2 },
  figure => {
    const body = figure.bone('body', [0, 0.06, 0])
    body.add(ball([0, 0.2, 0], [0.34, 0.22, 0.32]))
    for (const [x, z, size] of [
      [0.25, 0.15, 0.2],
      [-0.1, 0.24, 0.2],
      [-0.3, -0.02, 0.17],
      [-0.12, -0.22, 0.2],
      [0.2, -0.2, 0.17],
    ] as const) {
      // Centres as high as the balls are thick, 0.045, so each puddle just touches the ground at
      // zero. Their uneven sizes and the wide melting give the foot its wavy rim.
      body.add(ball([x, 0.045, z], [size, 0.045, size]), { melt: 0.13 })
    }
    const head = body.bone('head', [0, 0.3, 0])
    head.add(ball([0.0, 0.46, 0], [0.36, 0.3, 0.33]), { melt: 0.16 })

    const key = head.bone('key', [0, 0.7, -0.02])
    key.part(tube([0, 0.66, -0.02, 0.03], [0, 0.84, -0.02, 0.03]), 'brass', 70)
    key.part(
      join(
        0.02,
        ring([-0.085, 0.88, -0.02], 0.06, 0.024, [90, 0, 0]),
        ring([0.085, 0.88, -0.02], 0.06, 0.024, [90, 0, 0]),
        ring([0, 0.98, -0.02], 0.06, 0.024, [90, 0, 0]),
      ),
      'brass',
      640,
    )

    head.eyes([0.13, 0.57], { size: [0.07, 0.092] })
    // hinged behind the face, so that it slides over it
    const mouth = head.bone('mouth', [0, 0.4, -0.05]).loose(0.45)
    // The patch of skin round the grin follows the loose bone, and the painted teeth go with it.
    mouth.hold(ball([0, 0.4, 0.26], [0.2, 0.09, 0.14]))
    // The order matters: first the black lips, then the white teeth with a margin of 0.014 that
    // leaves a black rim, and last the gaps.
    figure.stain('black', stencil(grin(0), { at: [0, 0.43, 0] }))
    figure.stain('white', stencil(grin(0.014), { at: [0, 0.43, 0] }))
    // Five gaps, tilted more the further out they are: 27 degrees at 0.135, none in the middle.
    // They repaint only white, so their overlong blocks leave the green alone.
    for (const x of [-0.135, -0.07, 0, 0.07, 0.135]) {
      figure.restain('white', 'black', block([x, 0.38, 0.3], [0.014, 0.2, 0.4], 0.002, [0, 0, x * 200]))
    }
    head.both.draw(spot('brass', [0.25, 0.5], [0.036, 0.022]))
  },
)
