import { creature } from '../core/creature.ts'
import { stroke } from '../core/draw.ts'
import { hopper } from '../core/moves.ts'
import { spice, sway } from '../core/pose.ts'
import { upTo } from '../core/rotation.ts'
import { ball, tube } from '../core/shapes.ts'
import { lathe } from '../core/solids.ts'
import { add, scale, unit, type Vec } from '../core/vector.ts'

const clips = spice(hopper({ weight: 1.1, tempo: 0.9, swing: 0.5 }), {
  Idle: at => ({ arm: [0, 0, sway(at, 9, 0, 2)] }),
})

/** Directions of the spikes, their lengths, and whether a cork sits on the tip. */
const spikes: readonly (readonly [towards: Vec, length: number, corked?: boolean])[] = [
  [[0, 1, -0.1], 0.24],
  [[0.5, 1, 0.1], 0.2, true],
  [[-0.55, 1, 0], 0.22],
  [[1, 0.55, -0.1], 0.19],
  [[-1, 0.5, -0.1], 0.2, true],
  [[0.35, 0.75, -0.8], 0.2],
  [[-0.4, 0.7, -0.8], 0.2],
  [[0.9, 0.1, -0.75], 0.18, true],
  [[-0.9, 0.05, -0.75], 0.18],
  [[0, 0.2, -1], 0.2],
]

/** Longs for a hug and has begun to put corks on its spikes. */
export const spikyblob = creature('spikyblob', { paints: { cork: 0xd2955a }, clips, soft: 0.14 }, figure => {
  const body = figure.bone('body', [0, 0.06, 0])
  body.add(ball([0, 0.2, 0], [0.36, 0.2, 0.33]))
  for (const [x, z, size] of [
    [0.27, 0.1, 0.19],
    [-0.03, 0.22, 0.21],
    [-0.28, 0.06, 0.19],
    [-0.17, -0.22, 0.19],
    [0.2, -0.2, 0.19],
  ] as const) {
    body.add(ball([x, 0.045, z], [size, 0.045, size]), { melt: 0.12 })
  }
  const head = body.bone('head', [0, 0.3, 0])
  const middle: Vec = [0, 0.45, 0]
  head.add(ball(middle, [0.36, 0.29, 0.33]), { melt: 0.16 })
  for (const [towards, length, corked] of spikes) {
    const way = unit(towards)
    const root = add(middle, [way[0] * 0.32, way[1] * 0.25, way[2] * 0.29])
    const tip = add(root, scale(way, length))
    head.add(tube([...root, 0.085], [...add(root, scale(way, length * 0.5)), 0.05], [...tip, 0.012]), {
      paint: 'white',
      melt: 0.03,
    })
    if (corked) {
      const cork = lathe(
        [
          [0.052, -0.075],
          [0.06, -0.06],
          [0.066, 0.02],
          [0.058, 0.035],
        ],
        { at: tip, sides: 14, turn: upTo(way) },
      )
      head.solid(cork, 'cork')
    }
  }
  const arm = body.both.bone('arm', [0.3, 0.32, 0.12])
  arm.add(tube([0.29, 0.32, 0.12, 0.08], [0.4, 0.33, 0.25, 0.065], [0.4, 0.42, 0.37, 0.078]), { melt: 0.06 })

  head.eyes([0.125, 0.5], { size: [0.076, 0.092], lid: 0.26, mood: 13 })
  head.bone('mouth', [0, 0.38, 0.3]).draw(stroke('black', 0.016, [-0.05, 0.362], [0, 0.38], [0.05, 0.362]))
})
