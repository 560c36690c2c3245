/** A walking boulder with a cottage on its head. */
import { creature } from '../core/creature.ts'
import { stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, type ClipSet, type Pose, spice, tempered } from '../core/pose.ts'
import type { Turn } from '../core/rotation.ts'
import { ball, block, join, meld, type Shape } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { placer, rectangle, slab } from '../core/solids.ts'
import { smoothstep, type Vec } from '../core/vector.ts'

/** A stone with worn edges: an egg cut flat on many sides; `lie` turns the cuts. */
function boulder([x, y, z]: Vec, [rx, ry, rz]: Vec, lie = 0, cuts = 15): Shape {
  // The normals are spread over a sphere in a spiral. Their heights go down in even steps, with 15
  // cuts from 0.933 through 0 to -0.933, and each is turned on by the golden angle, so that no two
  // cuts line up. At least one cut is needed.
  const planes = Array.from({ length: cuts }, (_, i) => {
    const up = 1 - (2 * i + 1) / cuts
    const across = Math.sqrt(1 - up * up)
    const angle = i * 2.39996 + lie
    const [nx, ny, nz] = [Math.sin(angle) * across, up, Math.cos(angle) * across]
    // The root is how far the full egg reaches along this normal; nine tenths of it lets every
    // plane slice a little off.
    return [nx, ny, nz, 0.9 * Math.hypot(nx * rx, ny * ry, nz * rz)] as const
  })
  // The rounding follows the smallest radius: a stone with 0.31 there gets edges worn by 0.093.
  const worn = Math.min(rx, ry, rz) * 0.3
  return {
    centre: [x, y, z],
    reach: Math.max(rx, ry, rz) * 1.25,
    thin: Math.min(rx, ry, rz),
    // Each term is the depth below one cut, and the smallest counts, blended softly where two cuts
    // meet. The minus sign turns depth into distance: negative inside, positive outside.
    distance: (px, py, pz) =>
      -planes.reduce(
        (near, [nx, ny, nz, away]) => meld(near, away - (px - x) * nx - (py - y) * ny - (pz - z) * nz, worn),
        Infinity,
      ),
  }
}

/** What grows on a shape: a thick pelt above a ragged edge that hangs lowest at the sides. */
function mossOn(shape: Shape, thick: number, edge: number): Shape {
  // The bounds grow with the pelt, since the moss stands out beyond the stone by its thickness.
  return {
    ...shape,
    reach: shape.reach + thick,
    thin: thick,
    // The hem depends on the direction round the upright axis. Both waves go round a whole number
    // of times, 5 and 9, so they meet at the back without a step.
    distance(x, y, z) {
      const angle = Math.atan2(x, z)
      const hem = edge + 0.035 * Math.sin(angle * 5 + 1) + 0.022 * Math.sin(angle * 9)
      // A soft maximum, written as a negated minimum: a point is moss only if it lies inside the
      // thickened shape and above the hem. The 0.8 takes the height down, because a wavy edge can
      // be nearer sideways than straight below.
      return -meld(-(shape.distance(x, y, z) - thick), -(hem - y) * 0.8, 0.03)
    },
  }
}

/** A cottage with slates, a chimney and somebody at home. */
function cottage(bone: Bone, at: Vec, look: number): void {
  const turn: Turn = [0, look, 0]
  // Converts places in the cottage's own measure to those of the figure, so everything below turns
  // and moves with the house.
  const on = placer(at, turn)
  const gable = [
    [-0.085, -0.1],
    [0.085, -0.1],
    [0.085, 0.045],
    [0, 0.12],
    [-0.085, 0.045],
  ] as const
  bone.solid(slab(gable, { at, thick: 0.17, turn }), 'white')
  // 41 degrees is the slope of the gable, which falls 0.075 over 0.085. The slates are 0.22 long
  // on a house of 0.17 and stand out 0.025 at either end.
  for (const side of [-1, 1]) {
    const roof = { at: on([0.058 * side, 0.09, 0]), thick: 0.22, turn: [0, look, -41 * side] as Turn }
    bone.solid(slab(rectangle(0.165, 0.026), roof), 'main')
  }
  // The wall ends at 0.085; a door 0.01 thick and centred at 0.086 stands out by 0.006, so the two
  // faces never share a plane and flicker.
  bone.solid(slab(rectangle(0.05, 0.085), { at: on([-0.025, -0.02, 0.086]), thick: 0.01, turn }), 'black')
  bone.solid(slab(rectangle(0.035, 0.035), { at: on([0.038, 0.005, 0.086]), thick: 0.01, turn }), 'black')
  bone.solid(
    slab(rectangle(0.035, 0.035), { at: on([0.086, 0.0, 0]), thick: 0.01, turn: [0, look + 90, 0] }),
    'black',
  )
  bone.solid(slab(rectangle(0.038, 0.1), { at: on([0.045, 0.13, -0.04]), thick: 0.038, turn }), 'white')
  // The hinge is just above the chimney, so the puffs shrink towards its mouth.
  const smoke = bone.bone('smoke', on([0.045, 0.2, -0.04]))
  smoke.part(ball(on([0.05, 0.215, -0.04]), 0.026), 'white', 50)
  smoke.part(ball(on([0.07, 0.25, -0.04]), 0.034), 'white', 60)
}

/** The smoke rises and thins out, and a new puff swells over the chimney. */
function smoking(at: number): Pose {
  // Two puffs to a clip. By age 0.6 a puff has drifted up and shrunk to 0.02; at that size it
  // jumps back to the chimney unnoticed and grows to 1 again, where the next round begins.
  const age = (at * 2) % 1
  return age < 0.6
    ? { smoke: { move: [0.05 * age, 0.16 * age, 0], size: 1 - smoothstep(0.1, 0.6, age) * 0.98 } }
    : { smoke: { size: 0.02 + 0.98 * smoothstep(0.6, 1, age) } }
}
/** Whatever the ground does, the house does a little later. */
const jolt = (at: number, height: number, times = 2): Pose => ({
  house: { move: [0, height * Math.abs(Math.sin(at * times * Math.PI)), 0] },
})

/**
 * The fists land at 0.52, but the house leaves the ground only in the next pose, at 0.66.
 */
const slam = act(0.6, [
  [0.34, { ...squash(-0.06), body: [-12, 0, 0], arm: [-165, 0, -14], arm2: [-20, 0, 0] }],
  [
    0.52,
    { ...squash(0.14), ...eyes(0.2), body: [24, 0, 0], head: [4, 0, 0], arm: [-42, 0, -8], leg: [-14, 0, 0] },
  ],
  [
    0.66,
    {
      ...squash(0.06),
      ...eyes(0.4),
      body: [20, 0, 0],
      arm: [-38, 0, -8],
      house: { move: [0, 0.12, 0], turn: [0, 0, 10] },
      leg: [-10, 0, 0],
    },
  ],
  [0.78, { body: [10, 0, 0], arm: [-30, 0, -4] }],
])
/**
 * One arm strikes while the other swings back. The house turns against the body at the blow, 14
 * degrees to its 26, and so seems to stay behind.
 */
const haymaker = act(0.6, [
  [0.36, { ...squash(0.06), body: [0, -24, 0], head: [4, -14, 0], armR: [50, 0, -26], armL: [-14, 0, 0] }],
  [
    0.54,
    {
      body: [12, 26, 0],
      head: [4, 16, 0],
      armR: [-92, 14, 0],
      arm2R: [-10, 0, 0],
      armL: [26, 0, 8],
      house: [0, -14, -8],
    },
  ],
  [0.7, { body: [8, 18, 0], head: [2, 10, 0], armR: [-70, 10, 0], armL: [16, 0, 6], house: [0, -6, 6] }],
])

const common = tempered(biped({ tempo: 0.68, weight: 1.2 }), { arm: 0.55, head: 0.5 })
const heavy: ClipSet = {
  ...spice(common, {
    Idle: at => {
      // Nods off slowly from 0.2 to 0.68 and starts up within 0.08. The head hangs on the body, so
      // their 5 and 9 degrees add up to 14.
      const doze = smoothstep(0.2, 0.68, at) - smoothstep(0.72, 0.8, at)
      return {
        ...smoking(at),
        body: [9 * doze, 0, 3 * doze],
        head: [5 * doze, 0, 0],
        arm: [-12 * doze, 0, 0],
      }
    },
    // Two hops to a round; the house is down at 0, at 0.5 and at 1, so the loop has no step.
    Walk: at => jolt(at, 0.03),
    Run: at => jolt(at, 0.05),
    Jump: at => ({
      house: { move: [0, 0.13 * smoothstep(0.4, 0.6, at) * (1 - smoothstep(0.7, 0.9, at)), 0] },
    }),
    Death: at => ({ house: [0, 0, -12 * at * at], smoke: { size: 1 - 0.97 * at } }),
  }),
  Punch: haymaker,
  Weapon: slam,
}

export const goleling2 = creature(
  'goleling2',
  { paints: { moss: 0x6fae2c }, clips: heavy, soft: 0.05 },
  figure => {
    const body = figure.bone('body', [0, 0.2, 0])
    const head = body.bone('head', [0, 0.3, -0.02])
    // The whole stone belongs to the head bone, so a nod tips all of it; the body bone carries the
    // legs. Kept as one shape because the moss needs the same surface again.
    const rock = join(
      0.08,
      boulder([0, 0.45, -0.02], [0.37, 0.34, 0.31], 2.2, 18),
      boulder([0, 0.68, -0.07], [0.36, 0.26, 0.28], 1.4, 14),
    )
    head.add(rock)
    // No melting here, so the ragged edge stays crisp against the stone.
    head.add(mossOn(rock, 0.028, 0.77), { paint: 'moss', melt: 0 })

    const leg = body.both.bone('leg', [0.17, 0.22, 0])
    leg.add(boulder([0.19, 0.1, 0.03], [0.15, 0.14, 0.19], 2), { melt: 0.01 })

    // a skin of their own, or they would stick to the flanks
    figure.mesh('Arms', () => {
      const arm = head.both.bone('arm', [0.38, 0.68, 0])
      arm.add(boulder([0.42, 0.62, -0.01], [0.16, 0.2, 0.17], 0.6))
      const fist = arm.bone('arm2', [0.47, 0.46, 0.04])
      fist.add(boulder([0.49, 0.27, 0.1], [0.17, 0.28, 0.2], 1.8), { melt: 0.01 })
      // quartz, from the days when it was a pebble
      for (const [x, y, thick, tip] of [
        [0.49, 0.33, 0.05, 16],
        [0.49, 0.27, 0.02, 16],
        [-0.42, 0.62, 0.05, 34],
        [-0.42, 0.56, 0.02, 34],
      ] as const) {
        // The bands cross the fist on one side and the upper arm on the other, so the mirrored
        // arms do not look alike. Each block is much wider and deeper than it needs to be; the
        // limb limits what shows.
        figure.stain('white', block([x, y, 0.05], [0.44, thick, 0.6], 0.005, [8, 0, tip]))
      }
    })

    // The walls reach down to 0.885, a little below the top of the rock, so no gap shows under
    // them.
    cottage(head.bone('house', [0, 0.9, -0.05]), [0.03, 0.985, -0.07], 24)
    head.eyes([0.115, 0.57], { size: [0.068, 0.08], lid: 0.4, mood: -10 })
    head.bone('mouth', [0, 0.44, 0.2]).draw(stroke('black', 0.014, [-0.04, 0.445], [0, 0.436], [0.04, 0.445]))
  },
)
