/** A polite bee with a blossom for a hat. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes } from '../core/expressions.ts'
import { hoverer } from '../core/moves.ts'
import { act, spice, sway } from '../core/pose.ts'
import { ball, block, fluted, half, plate, ring, tube, within, without } from '../core/shapes.ts'

/** Off with the hat, a deep bow, and on again. */
const thanks = act(0.6, [
  [
    0.22,
    {
      head: [-10, 0, 0],
      hat: { move: [0.1, 0.2, 0], turn: [0, 0, -20] },
      armL: { turn: [-50, 0, 120], size: 1.5 },
    },
  ],
  [
    0.52,
    {
      ...eyes(0.15),
      body: [18, -14, 0],
      head: [12, -6, 0],
      hat: { move: [0.46, -0.12, -0.02], turn: [-20, 0, -70], size: 0.8 },
      armL: { turn: [-60, 0, 95], size: 1.5 },
      armR: [30, 0, -20],
    },
  ],
  [0.8, { hat: { move: [0.08, 0.2, 0], turn: [0, 0, -15] }, armL: { turn: [-50, 0, 120], size: 1.5 } }],
])

/**
 * The bow goes in through acts as the Dance, while the circling is handed to spice for
 * Flying_Idle.
 */
const bumble = spice(hoverer({ tempo: 0.9, beats: 18, flutter: 7, weight: 1.3, acts: { Dance: thanks } }), {
  // round and round, as if the air were full of corners
  Flying_Idle: at => ({
    root: { move: [sway(at, 0.03), 0, sway(at, 0.025, 0.25)] },
    body: [0, sway(at, 7, 0.1), sway(at, 4)],
  }),
})

export const armabee = creature(
  'armabee',
  { paints: { petal: 0xf2569c }, clips: bumble, soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.34, 0])
    body.add(ball([0, 0.3, -0.12], [0.34, 0.3, 0.36], [-20, 0, 0]))
    // a collar of fluff
    const collar = ring([0, 0.41, 0.04], [0.22, 0.19], 0.085, [48, 0, 0])
    // The thirteen flutes break the smooth ring up into tufts.
    body.add(fluted(collar, 13, 0.02), { paint: 'white', melt: 0.02 })
    const head = body.bone('head', [0, 0.48, 0.08])
    head.add(ball([0, 0.57, 0.13], [0.275, 0.225, 0.225]), { melt: 0.02 })

    const leaf = [
      [0, -0.03],
      [0.17, -0.04],
      [0.35, 0.03],
      [0.4, 0.16],
      [0.29, 0.24],
      [0.09, 0.15],
    ] as const
    const wing = body.both.bone('wing', [0.1, 0.5, -0.14])
    wing.part(plate(leaf, { at: [0.1, 0.49, -0.16], thick: 0.03, turn: [0, 22, 0] }), 'white', 90)

    for (const [y, z] of [
      [0.34, -0.05],
      [0.28, -0.24],
    ] as const) {
      // Two slabs tipped by -20 degrees, just like the body, so the stripes run square to its
      // length. They are wider than the body and colour whatever is main within them; the white
      // collar keeps its paint.
      figure.restain('main', 'black', block([0, y, z], [0.8, 0.8, 0.085], 0.01, [-20, 0, 0]))
    }
    figure.stain('white', ball([0, 0.2, -0.5], 0.19))

    // Made once for both sides under one name; the bow moves the two singly as armL and armR.
    const arm = body.both.bone('arm', [0.2, 0.35, 0.18])
    arm.part(
      tube([0.21, 0.32, 0.15, 0.035], [0.27, 0.25, 0.24, 0.035], [0.22, 0.24, 0.31, 0.045]),
      'black',
      130,
    )
    const leg = body.both.bone('leg', [0.1, 0.1, 0.02]).loose(0.4)
    leg.part(tube([0.1, 0.1, 0.02, 0.035], [0.12, 0.01, 0.06, 0.045]), 'black', 110)

    // under the hat until it is lifted
    head.both.part(
      tube([0.05, 0.76, 0.12, 0.014], [0.07, 0.88, 0.1, 0.014], [0.1, 0.92, 0.13, 0.026]),
      'black',
      50,
    )
    // The hat hangs on the head and goes along with every nod. What thanks gives it comes on top
    // of that, so it can be lifted off without leaving the bow.
    const hat = head.bone('hat', [0, 0.74, 0.08])
    const bell = tube(
      [0, 0.69, 0.07, 0.35],
      [0, 0.76, 0.065, 0.25],
      [0, 0.86, 0.05, 0.2],
      [0, 0.97, 0.02, 0.13],
      [0, 1.02, 0, 0.05],
    )
    // Everything above a plane at the brim, with five waves in its edge. Cutting the bell with
    // this gives the rim its five petals.
    const lobes = fluted(half([0, 0.75, 0.07], [0, 1, 0]), 5, 0.045)
    const blossom = within(fluted(bell, 5, 0.014, [0.98, 0.8]), lobes, 0.015)
    // Hollows the hat out with a ball that has the same middle as the head and is 0.005 smaller
    // each way. So it closes on the head without a gap, and there is room inside to see when it
    // comes off.
    hat.part(without(blossom, ball([0, 0.57, 0.13], [0.27, 0.22, 0.22])), 'petal', 680)
    hat.part(tube([0, 1.01, 0, 0.024], [0.01, 1.1, -0.03, 0.02], [0.07, 1.15, -0.03, 0.018]), 'black', 50)

    head.eyes([0.12, 0.575], { size: [0.066, 0.08] })
    head.both.draw(spot('petal', [0.21, 0.5], [0.04, 0.025]))
    head.bone('mouth', [0, 0.5, 0.3]).draw(stroke('black', 0.013, [-0.04, 0.49], [0, 0.47], [0.04, 0.49]))
  },
)
