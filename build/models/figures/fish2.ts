/** A large fish that swims on its back and offers hermit crabs a home. */
import { creature } from '../core/creature.ts'
import { spot } from '../core/draw.ts'
import { hoverer } from '../core/moves.ts'
import { type Pose, spice, sway } from '../core/pose.ts'
import { ball, join, plate, ring, tube } from '../core/shapes.ts'

/**
 * Builds an upright, heavy fish whose tail curls forward and carries a shell with a small lodger.
 * The hoverer clips are spiced with poses for head, tail, left fin, shell and lodger. The chain of
 * bones does much of the work: the shell hangs from the tail and the lodger from the shell, so a
 * swing of the tail carries both and their own poses come on top.
 */
const fluke = [
  [0, 0.03],
  [0.06, 0.16],
  [0.18, 0.22],
  [0.16, 0.12],
  [0.2, 0.06],
  [0.13, 0],
  [0.2, -0.06],
  [0.16, -0.12],
  [0.18, -0.22],
  [0.06, -0.16],
  [0, -0.03],
] as const
const paddle = [
  [-0.05, 0.06],
  [0.1, 0.13],
  [0.27, 0.15],
  [0.23, 0.08],
  [0.32, 0.04],
  [0.25, -0.02],
  [0.29, -0.09],
  [0.14, -0.11],
  [-0.05, -0.06],
] as const

/** The client leaves only its eyes to chance, and those not for long. */
const hiding = (at: number): Pose => {
  // The largest of three values wins: a quick retreat, a floor of 0.1 and a return at the end.
  // Size is 1 at the start, 0.2 at 0.1, then 0.1 from 0.1125 to 0.82, and 1 again at the end, so
  // the clip finishes as it began. The floor keeps the size from reaching zero or turning
  // negative.
  const shown = Math.max(0.1, 1 - at * 8, at * 5 - 4)
  // The smaller it gets, the further it slides towards the shell: at full size not at all, at size
  // 0.1 by 0.027.
  return { client: { size: shown, move: [0.03 * (1 - shown), 0, 0] } }
}

/**
 * The wide, slow clips suit the heavy body, and the functions add the small movements. In idle
 * only the left fin is given a wave of its own.
 */
const adviser = spice(hoverer({ tempo: 0.7, beats: 1, weight: 1.3, swing: 0.6, height: 0.14 }), {
  Flying_Idle: at => ({
    head: [sway(at, 4, 0, 2), 0, 0],
    wingL: [0, sway(at, 16, 0.1, 2), sway(at, 12, 0, 2)],
    guest: [0, sway(at, 14, 0.2), 0],
    client: { move: [0, sway(at, 0.012, 0, 3), 0] },
  }),
  // on its back, of course
  Fast_Flying: at => ({
    body: [-34, 0, 0],
    head: [24, 0, 0],
    tail: [sway(at, 14), 0, 0],
    tail2: [sway(at, 24, 0.15), 0, 0],
  }),
  HitReact: hiding,
  Headbutt: hiding,
  // Shrinks as fast as in hiding but has no term for the return, so the lodger stays in at size
  // 0.1.
  Death: at => ({ client: { size: Math.max(0.1, 1 - at * 8) } }),
})

export const fish2 = creature('fish2', { paints: { fin: 0xffa01e }, clips: adviser, soft: 0.1 }, figure => {
  const body = figure.bone('body', [0, 0.34, -0.02])
  body.add(tube([0, 0.64, -0.08, 0.27], [0, 0.5, -0.08, 0.3], [0, 0.34, 0.0, 0.27], [0.01, 0.27, 0.14, 0.21]))
  const head = body.bone('head', [0, 0.5, -0.06])
  head.add(ball([0, 0.67, -0.05], [0.3, 0.255, 0.265]), { melt: 0.08 })
  // lips
  head.add(ball([0, 0.555, 0.2], [0.1, 0.055, 0.06]), { melt: 0.05 })

  // The points run forward and to one side, from z 0.2 to 0.41, so the tail lies in front of the
  // belly. Fluke and shell are placed to match its end and have to move with it.
  const tail = body.limb(
    'tail',
    [
      [0.03, 0.27, 0.2, 0.18],
      [0.15, 0.17, 0.34, 0.1],
      [0.27, 0.22, 0.41, 0.055],
    ],
    { melt: 0.12 },
  )
  tail[1]!.add(plate(fluke, { at: [0.27, 0.23, 0.41], thick: 0.05, turn: [-80, -30, 0] }), {
    paint: 'fin',
    melt: 0.02,
  })

  // The two fins are separate bones with different heights and turns, because one is held out and
  // the other tipped over. It also lets a pose name wingL alone.
  const left = body.bone('wingL', [0.27, 0.46, 0.02])
  left.add(plate(paddle, { at: [0.29, 0.46, 0.04], thick: 0.045, turn: [0, -20, 30] }), {
    paint: 'fin',
    melt: 0.02,
  })
  const right = body.bone('wingR', [-0.27, 0.5, -0.08])
  right.add(plate(paddle, { at: [-0.27, 0.52, -0.1], thick: 0.045, turn: [0, 30, 120] }), {
    paint: 'fin',
    melt: 0.02,
  })

  // a sail that starts as a mohawk
  const crest = head.bone('crest', [0, 0.9, -0.1]).loose(0.2)
  const sail = [
    [-0.2, 0.12],
    [-0.19, 0.27],
    [-0.09, 0.24],
    [-0.04, 0.36],
    [0.06, 0.27],
    [0.15, 0.3],
    [0.2, 0.19],
    [0.29, 0.15],
    [0.27, 0.03],
    [0.31, -0.08],
    [0.2, -0.14],
    [0.0, 0.06],
  ] as const
  // The quarter turn sets the sail on edge along the middle of the head. Its negative x points
  // forward, so the list starts at the brow and runs back over the crown.
  crest.add(plate(sail, { at: [0, 0.7, -0.1], thick: 0.045, turn: [0, 90, 0] }), { paint: 'fin', melt: 0.02 })
  const beard = head.both.bone('beard', [0.06, 0.57, 0.18]).loose(0.4)
  // apart from the face, or the eyes would lie on it
  figure.mesh('Beard', () => {
    beard.part(
      tube(
        [0.022, 0.6, 0.255, 0.032],
        [0.11, 0.59, 0.25, 0.042],
        [0.2, 0.525, 0.215, 0.028],
        [0.27, 0.55, 0.2, 0.012],
      ),
      'fin',
      180,
    )
  })

  figure.stain('white', ball([0, 0.33, 0.26], [0.22, 0.2, 0.26]))

  // Sits on the second tail bone, close to the tail's end. Turning guest rocks the shell together
  // with its lodger.
  const guest = tail[1]!.bone('guest', [0.35, 0.28, 0.4])
  // a snail's old house
  const shell = [
    ball([0.4, 0.36, 0.42], [0.085, 0.075, 0.085]),
    ball([0.44, 0.42, 0.4], 0.055),
    ball([0.47, 0.465, 0.385], 0.034),
  ]
  guest.part(join(0.008, ...shell), 'white', 260)
  // The rings shrink with the three balls of the shell and share one tilt, which makes them read
  // as a winding. They replace white only and lie well outside the white belly patch.
  figure.restain(
    'white',
    'fin',
    ring([0.385, 0.34, 0.42], 0.085, 0.018, [10, 0, -40]),
    ring([0.42, 0.4, 0.41], 0.07, 0.018, [10, 0, -40]),
    ring([0.455, 0.45, 0.39], 0.042, 0.014, [10, 0, -40]),
  )
  // The pivot lies near the mouth of the shell, behind the lodger's body, so shrinking draws body
  // and eyes in towards the opening.
  const client = guest.bone('client', [0.37, 0.34, 0.42])
  client.part(ball([0.33, 0.33, 0.43], [0.05, 0.04, 0.05]), 'main', 50)
  // One stalk with one eye for each z, 0.03 to either side of the body's centre at 0.43.
  for (const z of [0.46, 0.4]) {
    client.part(tube([0.32, 0.34, z, 0.012], [0.3, 0.43, z, 0.012]), 'main', 24)
    client.part(ball([0.3, 0.435, z], 0.022), 'black', 40)
  }

  figure.both.restain(
    'main',
    'fin',
    ball([0.27, 0.78, -0.08], 0.036),
    ball([0.3, 0.69, -0.1], 0.028),
    ball([0.28, 0.72, -0.19], 0.036),
  )
  head.eyes([0.14, 0.715], { size: [0.09, 0.1], iris: 'black', pupil: 0.7, lid: 0.17 })
  head.bone('mouth', [0, 0.54, 0.24]).draw(spot('black', [0, 0.548], [0.03, 0.014]))
})
