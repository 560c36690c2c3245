/** A bee in knight's armour that wears a wilted daisy. */
import { creature } from '../core/creature.ts'
import { stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { hoverer } from '../core/moves.ts'
import { act, along, spice, sway } from '../core/pose.ts'
import { ball, fluted, half, hollow, plate, ring, type Shape, tube, within, without } from '../core/shapes.ts'
import { lathe } from '../core/solids.ts'
import { radians } from '../core/vector.ts'

/** What lies between two directions from the hollow of its curled belly: 0 is straight down, 90 behind it. */
function slice(from: number, to: number): Shape {
  // Each edge is a half space through the middle of the hollow. Direction a runs along (-cos a,
  // -sin a) in y and z, so its dot product with the normal is sin(a - angle) for side 1 and the
  // opposite for side -1.
  const edge = (angle: number, side: number) =>
    half([0, 0.34, 0.12], [0, side * Math.sin(radians(angle)), -side * Math.cos(radians(angle))])
  // Keeps from < a < to. With slice(30, 60), direction 45 lies 15 degrees inside both edges, while
  // 20 fails the first. The pair forms a wedge only while the two angles are less than 180 apart.
  return within(edge(from, 1), edge(to, -1))
}

/**
 * Four points for each of eight petals, 32 in one closed outline. The reach is symmetrical about
 * 0.5: it starts in a notch at 0.045, swells to 0.145 at the tip and falls back into the next
 * petal's notch. The order must stay as it is, since flat() strings the petals together into a
 * single line round the flower.
 */
const petals = Array.from({ length: 8 }, (_, i) =>
  (
    [
      [0, 0.045],
      [0.3, 0.12],
      [0.5, 0.145],
      [0.7, 0.12],
    ] as const
  ).map(([along, reach]) => {
    // The fraction counts within one petal's eighth of a turn, so the tip of petal 2 points to 2.5
    // / 8 of a circle, 112.5 degrees.
    const angle = ((i + along) / 8) * 2 * Math.PI
    return [Math.cos(angle) * reach, Math.sin(angle) * reach] as const
  }),
).flat()

/** Draws the sting back and thrusts it like a lance. */
const thrust = act(0.55, [
  [
    0.32,
    {
      ...squash(0.08),
      body: [26, 0, 0],
      head: [-18, 0, 0],
      tail: [14, 0, 0],
      tail2: [16, 0, 0],
      armL: [0, 0, -20],
      armR: [0, 0, 20],
    },
  ],
  [
    0.52,
    {
      ...eyes(0.7),
      root: { move: [0, 0.04, 0.1] },
      body: [-34, 0, 0],
      head: [30, 0, 0],
      tail: [10, 0, 0],
      tail2: { turn: [14, 0, 0], size: [0.95, 0.95, 1.15] },
      armL: [30, 0, 40],
      armR: [30, 0, -40],
    },
  ],
  [0.7, { body: [-20, 0, 0], head: [17, 0, 0], tail2: [8, 0, 0] }],
])

/** The one thing that cheers it up: for a moment the daisy stands again. */
const hope = act(0.6, [
  [0.2, { ...squash(0.1), head: [14, 0, 0], flower: [0, 0, -20] }],
  [
    0.5,
    {
      ...squash(-0.06),
      head: [-14, 0, 0],
      flower: { turn: [-10, 0, 50], size: [1, 1.15, 1] },
      armL: [-20, 0, 130],
      armR: [0, 0, 0],
    },
  ],
  [0.75, { head: [-8, 0, 0], flower: { turn: [-6, 0, 36], size: [1, 1.1, 1] }, armL: [-20, 0, 100] }],
])

/**
 * Headbutt and Dance go to hoverer as finished clips, while the functions below name just the few
 * bones they stir.
 */
const guard = spice(
  hoverer({ tempo: 0.8, beats: 20, flutter: 7, weight: 0.7, acts: { Headbutt: thrust, Dance: hope } }),
  // keeps watch over the meadow
  {
    // The offsets differ from bone to bone, 0.05, 0.2 and 0.3, so head and tail don't swing in
    // step.
    Flying_Idle: at => ({
      head: [0, sway(at, 14, 0.05), 0],
      tail: [sway(at, 4, 0.2), 0, 0],
      tail2: [sway(at, 5, 0.3), 0, 0],
    }),
    // the sting sinks instead of curling up
    Death: at => along('tail', 3, () => [11 * at, -6 * at, 0]),
  },
)

export const armabee2 = creature(
  'armabee2',
  { paints: { steel: 0x66718a }, clips: guard, soft: 0.1 },
  figure => {
    // Shapes are placed in the figure's own space, not relative to their bone: the head bone sits
    // at y 0.64 and its ball at 0.815. Whoever shifts a part must shift its bone by the same
    // amount, or it will turn about the wrong point.
    const body = figure.bone('body', [0, 0.46, 0])
    body.add(ball([0, 0.5, -0.04], [0.25, 0.2, 0.21]))
    // Knots of x, y, z and radius, curling down, back and then forward under the body. The same
    // knots shape the larger tube for the plates, so both follow any change. The clips turn tail
    // and tail2 by name and Death runs along three bones, so the number of knots matters to them
    // too.
    const belly = [
      [0, 0.42, -0.13, 0.19],
      [0, 0.25, -0.19, 0.225],
      [0, 0.15, -0.03, 0.195],
      [0, 0.15, 0.14, 0.11],
    ] as const
    const tail = body.limb('tail', belly, { melt: 0.06 })
    // plates over the back, like a lobster's
    const fat = tube(...belly.map(([x, y, z, r]) => [x, y, z, r + 0.035] as const))
    // The plates sit on separate bones and shift against each other when the tail bends. Between
    // 60 and 66 degrees neither covers the belly.
    tail[0]!.add(within(fat, slice(66, 98), 0.05), { paint: 'steel', melt: 0 })
    tail[1]!.add(within(fat, slice(30, 60), 0.05), { paint: 'steel', melt: 0 })
    // Black bands from 14 to 28 and from -18 to -4 degrees, the second in front of straight down.
    // The first ends just short of the plate that begins at 30.
    for (const angle of [14, -18]) figure.restain('main', 'black', slice(angle, angle + 14))
    // The profile gives radius and height along the axis. A turn of 78 lays that axis almost level
    // and forwards, so the tip at 0.44 ends near y 0.24, z 0.60. The ring of 0.125 stands out over
    // the tail's end of 0.11 as a collar, and the base is buried.
    tail.at(-1)!.solid(
      lathe(
        [
          [0.09, 0],
          [0.125, 0.03],
          [0.05, 0.09],
          [0.035, 0.12],
          [0.004, 0.44],
        ],
        { at: [0, 0.15, 0.17], sides: 12, turn: [78, 0, 0] },
      ),
      'steel',
    )

    body.add(fluted(ring([0, 0.59, 0.01], [0.19, 0.175], 0.07, [10, 0, 0]), 13, 0.018), {
      paint: 'white',
      melt: 0.02,
    })

    const head = body.bone('head', [0, 0.64, 0.02])
    head.add(ball([0, 0.815, 0.05], [0.29, 0.24, 0.245]), { melt: 0.02 })
    // A ball a little larger than the head in each direction, with another taken out of its front.
    // That one reaches up to y 0.96 and back to z 0.045, which frees the face.
    const helmet = without(
      ball([0, 0.835, 0.035], [0.32, 0.275, 0.285]),
      ball([0, 0.745, 0.28], [0.305, 0.215, 0.235]),
      0.02,
    )
    // A thin shell cut by two planes that spread towards the front: the band is 0.085 high at z
    // 0.1 and 0.165 at z 0.3, like a visor pushed up.
    const visor = within(
      hollow(ball([0, 0.88, 0.085], [0.335, 0.235, 0.305]), 0.035),
      within(half([0, 0.915, 0.1], [0, 1, 0.1]), half([0, 1.0, 0.1], [0, -1, 0.3])),
      0.025,
    )
    // apart from the face, or the eyelids would lie on it
    figure.mesh('Helmet', () => {
      // The lower rim follows y = 0.67 + 0.2 z, so it hangs deeper at the neck than beside the
      // face.
      head.part(within(helmet, half([0, 0.67, 0], [0, 1, -0.2]), 0.01), 'steel', 460)
      // Only what lies in front of z 0.06 stays; the shell behind it is dropped.
      head.part(within(visor, half([0, 0.8, 0.06], [0, 0, 1]), 0.02), 'steel', 280)
    })

    // The arms are built one by one because they are posed differently: this one hangs, the other
    // is bent across the front.
    const armL = body.bone('armL', [0.24, 0.54, 0.0])
    armL.part(tube([0.28, 0.5, 0.0, 0.042], [0.4, 0.38, 0.0, 0.04], [0.3, 0.31, 0.09, 0.045]), 'black', 110)
    armL.part(ball([0.275, 0.3, 0.11], 0.065), 'steel', 80)
    const armR = body.bone('armR', [-0.24, 0.54, 0.0])
    armR.part(
      tube([-0.28, 0.5, 0.02, 0.042], [-0.34, 0.38, 0.14, 0.04], [-0.16, 0.42, 0.27, 0.045]),
      'black',
      110,
    )
    armR.part(ball([-0.1, 0.44, 0.27], 0.065), 'steel', 80)
    // The shoulder plates belong to the body, so the arms swing beneath them without taking them
    // along.
    body.both.part(ball([0.28, 0.55, -0.01], [0.12, 0.095, 0.125], [0, 0, -28]), 'steel', 120)

    const leaf = [
      [0, -0.03],
      [0.17, -0.04],
      [0.35, 0.03],
      [0.46, 0.17],
      [0.29, 0.21],
      [0.09, 0.13],
    ] as const
    const wing = body.both.bone('wing', [0.1, 0.62, -0.18])
    wing.part(plate(leaf, { at: [0.1, 0.6, -0.21], thick: 0.03, turn: [0, 26, 12] }), 'white', 90)

    // The pivot is the foot of the stem, so a turn swings stem and blossom together. The stem
    // climbs to 1.27 and droops to 1.19. In the cheering clip, 50 degrees about z lifts the
    // blossom from about 0.08 to 0.21 above the pivot, before any stretch.
    const flower = head.bone('flower', [0, 1.08, 0.02]).loose(0.4)
    flower.part(
      tube(
        [0, 1.08, 0.0, 0.018],
        [-0.01, 1.2, -0.02, 0.018],
        [0.1, 1.27, 0.03, 0.018],
        [0.2, 1.19, 0.07, 0.018],
      ),
      'black',
      90,
    )
    flower.part(
      plate(petals, { at: [0.21, 1.16, 0.08], thick: 0.028, turn: [30, 30, 0], bend: -2.5 }),
      'white',
      260,
    )
    flower.part(ball([0.23, 1.15, 0.105], 0.05), 'main', 70)

    head.eyes([0.122, 0.8], { size: [0.078, 0.09], lid: 0.3, mood: 18 })
    head
      .bone('mouth', [0, 0.68, 0.26])
      .draw(stroke('black', 0.013, [-0.045, 0.68], [0, 0.692], [0.045, 0.68]))
  },
)
