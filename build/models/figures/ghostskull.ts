/** A skull-faced ghost whose teeth clatter with cold. */
import { creature } from '../core/creature.ts'
import { shape } from '../core/draw.ts'
import { eye } from '../core/eyes.ts'
import { hoverer } from '../core/moves.ts'
import { onTop, type Pose, spice, sway, swell } from '../core/pose.ts'
import { ball, block, fluted, half, plate, ring, tube, within } from '../core/shapes.ts'

/**
 * Builds a hovering skull in a robe, knitted hat and scarf, and lets its teeth clatter in many of
 * its clips. Three small helpers turn a number into a pose: gape opens the jaw, clatter opens and
 * shuts it repeatedly, squint flattens the eye sockets. The clips mix these by spreading them into
 * one pose, which works because they name different bones. Jaw and socket are therefore bones of
 * their own under the head.
 */
const gape = (by: number): Pose => ({ jaw: { turn: [14 * by, 0, 0], move: [0, -0.035 * by, 0] } })
/**
 * The square keeps the value from going below zero, so the jaw never closes past its resting
 * place. With a whole number of times it is shut at both ends of the clip, and a loop has no jump.
 * The widest opening is 0.45 of a gape, about 6 degrees.
 */
const clatter = (at: number, times: number): Pose => gape(0.45 * Math.sin(Math.PI * at * times) ** 2)
/**
 * Only the height shrinks. The value must stay below 1; the clips go up to 0.6, which leaves 0.4
 * of the height.
 */
const squint = (by: number): Pose => ({ socket: { size: [1, 1 - by, 1] } })

const freezing = spice(hoverer({ beats: 10, weight: 0.7, swing: 0.5 }), {
  Flying_Idle: at =>
    onTop(clatter(at, 18), {
      body: [0, 0, sway(at, 1.2, 0, 18)],
      armL: [sway(at, 7, 0, 3), 0, 0],
      armR: [sway(at, 7, 0.5, 3), 0, 0],
    }),
  Fast_Flying: at => clatter(at, 4),
  Headbutt: at => gape(2.6 * swell(at, 0.1, 0.5)),
  // The name arm reaches both arms, though the bones are armL and armR. The jaw opens to 2.4 times
  // the gape, about 34 degrees.
  Weapon: at => ({ ...gape(2.4 * swell(at, 0.3, 0.95)), arm: [0, 75 * swell(at, 0.25, 0.95), 0] }),
  Jump: at => clatter(at, 4),
  HitReact: at => ({ ...gape(1.6 * swell(at, 0, 0.7)), ...squint(0.6 * swell(at, 0, 0.8)) }),
  Dance: at => ({
    ...gape(1.2 * swell(at, 0.2, 0.9)),
    arm: [0, 50 * swell(at, 0.1, 0.9), 0],
    ...squint(0.5 * swell(at, 0.1, 0.9)),
  }),
  No: at => clatter(at, 4),
  // Grows straight with time and does not swing back, so the clip ends with the jaw 21 degrees
  // open and the sockets narrowed.
  Death: at => ({ ...gape(1.5 * at), ...squint(0.6 * at) }),
})

export const ghostskull = creature(
  'ghostskull',
  { paints: { violet: 0x7656d6 }, clips: freezing, soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.36, 0])
    const robe = tube(
      [0, 0.42, -0.01, 0.19],
      [0, 0.28, -0.02, 0.24],
      [0, 0.12, -0.05, 0.29],
      [0, -0.05, -0.08, 0.33],
    )
    // The same seven folds as in the robe, but deeper, 0.08 against 0.025, which gives the lower
    // edge long points instead of a soft wave.
    const hem = fluted(half([0, 0.1, 0], [0, 1, 0]), 7, 0.08)
    body.add(within(fluted(robe, 7, 0.025, [0.35, 0.1]), hem, 0.02))
    body.cut(ball([0, 0.03, -0.06], [0.26, 0.2, 0.25]), { paint: 'black' })
    const tatters = body.bone('hem', [0, 0.28, 0]).loose(0.4)
    tatters.hold(ball([0, 0.06, -0.04], [0.3, 0.12, 0.3]))

    const head = body.bone('head', [0, 0.5, 0])
    head.add(ball([0, 0.8, -0.01], [0.33, 0.25, 0.29]), { melt: 0.03 })
    head.both.add(ball([0.14, 0.65, 0.12], [0.105, 0.075, 0.1]), { melt: 0.07 })
    head.add(block([0, 0.61, 0.14], [0.26, 0.13, 0.2], 0.05), { melt: 0.05 })
    // A dark filling behind the teeth, so that an opening jaw shows a black mouth and not the
    // skull's own colour.
    head.part(ball([0, 0.535, 0.12], [0.1, 0.06, 0.08]), 'black', 70)

    const jaw = head.bone('jaw', [0, 0.56, 0.02])
    jaw.part(block([0, 0.462, 0.13], [0.23, 0.07, 0.2], 0.033), 'main', 110)
    // Upper teeth belong to the head and lower ones to the jaw, at the same four places so that
    // they meet. At rest 0.0075 is left between the rows, since the upper ones end at y 0.525 and
    // the lower ones at 0.5175.
    for (const x of [-0.084, -0.028, 0.028, 0.084]) {
      head.part(block([x, 0.555, 0.22], [0.05, 0.06, 0.03], 0.01), 'white', 30)
      jaw.part(block([x, 0.495, 0.215], [0.046, 0.045, 0.03], 0.01), 'white', 30)
    }

    // apart from the face, or the brows would lie on it
    figure.mesh('Knitting', () => {
      const hat = head.bone('hat', [0, 0.9, 0])
      // A little larger than the skull in each direction, 0.345 against 0.33 in width, so the hat
      // lies over it and the head does not poke through.
      const cap = ball([0, 0.82, -0.02], [0.345, 0.29, 0.31])
      hat.part(within(cap, half([0, 0.89, 0], [0, 1, 0.1]), 0.02), 'violet', 280)
      hat.part(ring([0, 0.92, -0.02], [0.315, 0.285], 0.045, [7, 0, 0]), 'violet', 220)
      figure.restain('violet', 'white', block([0, 1.015, -0.02], [0.8, 0.045, 0.8], 0.002))
      const bobble = hat.bone('bobble', [0, 1.1, -0.03]).loose(0.5)
      bobble.part(ball([0.02, 1.16, -0.04], 0.085), 'white', 100)
      // The flaps hang from the hat, so they follow it and still swing by themselves.
      const flap = hat.both.bone('ear', [0.32, 0.92, -0.04]).loose(0.25)
      flap.part(ball([0.335, 0.82, -0.04], [0.035, 0.14, 0.105], [0, 0, 4]), 'violet', 64)
      flap.part(tube([0.34, 0.7, -0.03, 0.014], [0.35, 0.6, -0.02, 0.014]), 'violet', 24)
      flap.part(ball([0.35, 0.575, -0.02], 0.042), 'white', 44)

      body.part(ring([0, 0.42, 0], [0.22, 0.2], 0.07, [6, 0, 0]), 'violet', 240)
      const scarf = body.bone('scarf', [0.14, 0.42, 0.14]).loose(0.5)
      const fringe = [
        [-0.05, 0.02],
        [0.05, 0.02],
        [0.075, -0.3],
        [0.045, -0.26],
        [0.02, -0.31],
        [-0.01, -0.27],
        [-0.04, -0.32],
        [-0.07, -0.27],
      ] as const
      scarf.part(
        plate(fringe, { at: [0.16, 0.42, 0.23], thick: 0.045, turn: [-10, 24, 24], corners: true }),
        'violet',
        130,
      )
      // Has the same turn as the fringe, so the white stripe runs straight across the hanging end.
      // Turn one and the other has to follow.
      figure.restain('violet', 'white', block([0.21, 0.28, 0.25], [0.3, 0.04, 0.2], 0.002, [-10, 24, 24]))
    })

    // The forearms cross in front of the chest: this hand ends at y 0.3, the other at 0.19, each
    // slightly past the middle. The different heights keep them apart, which a mirrored pair could
    // not do.
    const armL = body.bone('armL', [0.17, 0.35, 0])
    armL.part(tube([0.19, 0.35, 0, 0.06], [0.29, 0.25, 0.13, 0.056], [0.07, 0.29, 0.26, 0.048]), 'main', 120)
    armL.part(ball([-0.02, 0.3, 0.28], [0.07, 0.055, 0.05]), 'violet', 60)
    const armR = body.bone('armR', [-0.17, 0.35, 0])
    armR.part(
      tube([-0.19, 0.35, 0, 0.06], [-0.29, 0.22, 0.13, 0.056], [-0.06, 0.19, 0.28, 0.048]),
      'main',
      120,
    )
    armR.part(ball([0.03, 0.19, 0.3], [0.07, 0.055, 0.05]), 'violet', 60)

    // sockets have no lids: it never blinks
    head.both
      .bone('socket', [0.12, 0.755, 0.2])
      .draw(eye([0.12, 0.755], { size: [0.092, 0.1], lid: 0.2, mood: 16 }))
    const nose = [
      [0, 0.036],
      [0.036, -0.014],
      [0.016, -0.024],
      [0, -0.01],
      [-0.016, -0.024],
      [-0.036, -0.014],
    ] as const
    head.draw(shape('black', [0, 0.655], nose))
  },
)
