/** A mongoose that knocks on stones and carries one whose lodger has moved in with it. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eye } from '../core/eyes.ts'
import { biped } from '../core/moves.ts'
import { spice, tempered } from '../core/pose.ts'
import { ball, block, join, ring, tube } from '../core/shapes.ts'
import { smoothstep } from '../core/vector.ts'

/** Knock, knock. Then it bends its ear, and somebody looks out. */
const listening = spice(tempered(biped(), { arm: 0.4, armR: 0.7 }), {
  // The two halves of the clip take turns: the knocking is over at 0.32, and the listening starts
  // at 0.36.
  Idle: at => {
    const isKnocking = at > 0.08 && at < 0.32
    // A weight from 0 to 1 in spite of its name: it rises between 0.36 and 0.46, holds, and fades
    // between 0.82 and 0.95. At 0.41 it is 0.5, so the head is turned by half.
    const isListening = smoothstep(0.36, 0.46, at) * (1 - smoothstep(0.82, 0.95, at))
    // One full sine wave without its sign makes two knocks: -26 degrees at 0.14, back to 0 at 0.2,
    // and -26 again at 0.26. It is also 0 at both ends of the window, so the arm doesn't jump when
    // the knocking starts or stops.
    return {
      armR: [isKnocking ? -26 * Math.abs(Math.sin(((at - 0.08) / 0.24) * 2 * Math.PI)) : 0, 0, 0],
      head: [6 * isListening, 0, -13 * isListening],
      stone: { move: [0, 0.05 * isListening, 0] },
    }
  },
})

export const monkroose = creature(
  'monkroose',
  {
    paints: { slate: 0x3a94f0 },
    clips: { ...listening, Idle: { ...listening.Idle!, rate: 12 } },
    soft: 0.09,
  },
  figure => {
    const body = figure.bone('body', [0, 0.2, -0.02])
    body.add(tube([0, 0.22, -0.04, 0.17], [0, 0.4, -0.02, 0.145], [0, 0.56, 0.01, 0.11]))
    body.add(ball([0, 0.25, 0.12], [0.16, 0.12, 0.1]), { melt: 0.02 })
    const head = body.bone('head', [0, 0.58, 0.02])
    head.add(ball([0, 0.745, 0.03], [0.195, 0.15, 0.18]), { melt: 0.06 })
    head.add(tube([0, 0.71, 0.14, 0.1], [0, 0.69, 0.3, 0.05]), { melt: 0.06 })
    const ear = head.both.bone('ear', [0.16, 0.8, -0.01]).loose(0.1)
    ear.add(ball([0.18, 0.82, -0.02], [0.042, 0.055, 0.032], [0, 0, -24]), { melt: 0.02 })

    // A bone of its own under the body, since the idle clip lifts the stone by 0.05 while the body
    // stays where it is.
    const stone = body.bone('stone', [0, 0.3, 0.13]).loose(0.1)
    stone.part(
      join(
        0.012,
        block([0, 0.34, 0.13], [0.16, 0.13, 0.13], 0.03, [0, 12, 8]),
        block([0.01, 0.365, 0.13], [0.1, 0.13, 0.11], 0.03, [10, 40, -14]),
      ),
      'slate',
      260,
    )
    // Drawn on the stone and not on the head, so the lodger's eyes rise with its house.
    stone.both.draw(eye([0.03, 0.375], { size: [0.02, 0.026] }))

    // The arms are built one by one because they differ: this one is held up beside the head, the
    // other bends round to the front of the stone.
    const left = body.bone('armL', [0.1, 0.53, 0.03])
    left.add(tube([0.09, 0.53, 0.03, 0.045], [0.26, 0.56, 0.05, 0.042], [0.265, 0.72, 0.02, 0.04]), {
      melt: 0.03,
    })
    left.add(ball([0.265, 0.78, 0.02], [0.045, 0.08, 0.065]), { paint: 'slate', melt: 0.02 })
    const right = body.bone('armR', [-0.1, 0.53, 0.03])
    right.add(tube([-0.09, 0.53, 0.03, 0.045], [-0.22, 0.44, 0.12, 0.042], [-0.13, 0.455, 0.22, 0.04]), {
      melt: 0.03,
    })
    // The fist rests in front of the stone, at z 0.255 against the stone's 0.13, from where the
    // turn of `armR` makes it knock.
    right.add(ball([-0.09, 0.46, 0.255], 0.062), { paint: 'slate', melt: 0.02 })

    const leg = body.both.bone('leg', [0.13, 0.2, -0.02])
    leg.add(ball([0.15, 0.17, 0.0], [0.09, 0.13, 0.13], [-15, 0, 0]), { melt: 0.04 })
    leg.add(tube([0.16, 0.045, -0.05, 0.045], [0.17, 0.04, 0.16, 0.04]), { melt: 0.03 })
    leg.add(ball([0.172, 0.045, 0.19], [0.06, 0.045, 0.085]), { paint: 'slate', melt: 0.02 })

    const tail = body.limb(
      'tail',
      [
        [0, 0.18, -0.14, 0.11],
        [0, 0.09, -0.32, 0.08],
        [0, 0.12, -0.46, 0.065],
        [0, 0.27, -0.53, 0.045],
      ],
      { melt: 0.07 },
    )
    // Every link trails by itself, so the tail bends along its length instead of swinging like a
    // stick.
    for (const bone of tail) bone.loose(0.15)
    // The ball shares its centre with the last knot of the tail and is wider than the tail there,
    // 0.1 against 0.045, so the whole tip is coloured.
    figure.stain('slate', ring([0, 0.1, -0.38], 0.08, 0.028, [90, 0, 0]), ball([0, 0.27, -0.53], 0.1))
    // bands across the back, as a mongoose wears them
    for (const y of [0.3, 0.39, 0.48])
      figure.stain('slate', block([0, y, -0.2], [0.34, 0.036, 0.28], 0.015, [-12, 0, 0]))
    // The patch is thickest at its middle knot, which lies almost exactly where the eye goes, at
    // [0.1, 0.765].
    figure.both.stain(
      'slate',
      tube([0.06, 0.8, 0.3, 0.045], [0.1, 0.76, 0.25, 0.085], [0.17, 0.73, 0.14, 0.03]),
    )
    figure.stain('white', ball([0, 0.655, 0.2], [0.11, 0.045, 0.16]))
    // Only x and y are given, as for the mouth and the nose.
    head.eyes([0.1, 0.765], { size: [0.054, 0.068] })
    head.draw(stroke('black', 0.012, [-0.045, 0.665], [0, 0.655], [0.045, 0.665]))
    head.draw(spot('black', [0, 0.705], [0.03, 0.022], { dome: 0.01 }))
  },
)
