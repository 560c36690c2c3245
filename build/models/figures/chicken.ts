/** A hen with an alarm clock, which crows all day. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { eyes, squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { act, spice } from '../core/pose.ts'
import { ball, ring, tube } from '../core/shapes.ts'

/** Hens and cocks keep their heads still in the air while the body walks on, and then catch up. */
const nod = (moment: number): number => {
  // Two steps to a cycle, so the head nods once for each foot. The moment must not be negative, as
  // the remainder would be negative too.
  const step = (moment * 2) % 1
  // For 0.7 of a step the value falls evenly from 0.5 to -0.5, which is the head staying behind,
  // and in the other 0.3 it climbs back. Both branches meet at -0.5, and the step ends on the 0.5
  // with which the next one starts. At moment 0.175 the step is 0.35 and the value 0.
  return step < 0.7 ? 0.5 - step / 0.7 : (step - 0.7) / 0.3 - 0.5
}
/**
 * The crowing pose, spread into two frames of No. The later frame names jaw and arm again after
 * the spread, so its 46 and 90 win over the 38 and 70 here.
 */
const crow = {
  body: [-16, 0, 0],
  head: { turn: [-26, 0, 0], move: [0, 0.05, 0] },
  jaw: [38, 0, 0],
  arm: [0, 0, 70],
  tail: [14, 0, 0],
} as const

/**
 * Punch and No stand after the spread, so they take the place of clips with those names from the
 * biped. Punch pecks twice, at 0.5 and 0.78, and draws back halfway at 0.64 in between.
 */
const clips = {
  ...spice(biped({ tempo: 1.3 }), {
    // Scaled to 0.035 forwards and as much backwards along z.
    Walk: at => ({ head: { move: [0, 0, 0.07 * nod(at)] } }),
    // The wings beat twice in a clip, between 30 and 70 degrees, and so never fold while the hen
    // runs.
    Run: at => ({ arm: [0, 0, 50 + 20 * Math.sin(4 * Math.PI * at)], jaw: [20, 0, 0] }),
    // The beak opens at 0.25, is widest at about 0.56 with 40 degrees and shuts at 0.875. Outside
    // that span the sine is negative, and the maximum keeps the jaw closed.
    Weapon: at => ({ jaw: [40 * Math.max(0, Math.sin(Math.PI * (at * 1.6 - 0.4))), 0, 0] }),
  }),
  Punch: act(0.5, [
    [
      0.3,
      {
        ...squash(0.06),
        body: [-18, 0, 0],
        head: { turn: [-22, 0, 0], move: [0, 0.03, -0.03] },
        arm: [0, 0, 40],
      },
    ],
    [
      0.5,
      {
        body: [30, 0, 0],
        head: { turn: [30, 0, 0], move: [0, 0, 0.07] },
        arm: [0, 0, 20],
        tail: [-20, 0, 0],
      },
    ],
    [0.64, { body: [14, 0, 0], head: [-10, 0, 0] }],
    [0.78, { body: [26, 0, 0], head: { turn: [26, 0, 0], move: [0, 0, 0.05] } }],
  ]),
  // its answer to everything is to crow
  No: act(0.6, [
    [0.14, { ...squash(0.08), head: [16, 0, 0] }],
    [0.34, { ...crow, ...squash(-0.05), ...eyes(0.15) }],
    [0.72, { ...crow, ...squash(-0.08), ...eyes(0.1), jaw: [46, 0, 0], arm: [0, 0, 90] }],
  ]),
}

export const chicken = creature('chicken', { paints: { comb: 0xf04a22 }, clips, soft: 0.12 }, figure => {
  const body = figure.bone('body', [0, 0.2, 0])
  body.add(ball([0, 0.34, -0.03], [0.255, 0.2, 0.27]))
  body.add(ball([0, 0.4, 0.07], [0.2, 0.19, 0.18]), { melt: 0.08 })
  const head = body.bone('head', [0, 0.5, 0.05])
  head.add(ball([0, 0.69, 0.06], [0.215, 0.185, 0.2]), { melt: 0.16 })

  for (const [y, z, size] of [
    [0.85, 0.17, 0.055],
    [0.91, 0.09, 0.07],
    [0.88, -0.01, 0.058],
  ] as const) {
    // Lobes of the comb are a quarter taller than they are deep: a size of 0.07 gives 0.0875
    // upwards.
    head.add(ball([0, y, z], [0.036, size * 1.25, size]), { paint: 'comb', melt: 0.012 })
  }
  head.part(tube([0, 0.675, 0.22, 0.056], [0, 0.67, 0.32, 0.036], [0, 0.64, 0.385, 0.01]), 'comb', 130)
  // The upper beak belongs to the head and the lower one to this bone, so turning the jaw opens
  // the beak. The wattles hang on it and go along.
  const jaw = head.bone('jaw', [0, 0.635, 0.21])
  jaw.part(tube([0, 0.632, 0.21, 0.04], [0, 0.622, 0.325, 0.012]), 'comb', 80)
  const wattle = jaw.both.bone('wattle', [0.03, 0.61, 0.23]).loose(0.5)
  wattle.part(ball([0.032, 0.57, 0.235], [0.03, 0.05, 0.03]), 'comb', 80)

  // The wing's bone is called arm, and that is why the arm turns in the clips above flap it.
  const wing = body.both.bone('arm', [0.21, 0.43, 0.05]).loose(0.1)
  wing.add(ball([0.25, 0.35, -0.03], [0.05, 0.12, 0.17], [28, 0, 8]), { paint: 'comb', melt: 0.03 })
  for (const [y, z] of [
    [0.29, -0.2],
    [0.235, -0.14],
    [0.2, -0.07],
  ] as const) {
    // A feather starts 0.06 above and 0.1 in front of its tip, inside the wing's ball, so that
    // just the ends stand out behind.
    wing.add(tube([0.262, y + 0.06, z + 0.1, 0.04], [0.275, y, z, 0.036]), { paint: 'comb', melt: 0.01 })
  }

  const tail = body.bone('tail', [0, 0.38, -0.22]).loose(0.3)
  for (const [x, y, z] of [
    [0, 0.78, -0.36],
    [0.06, 0.7, -0.47],
    [-0.06, 0.7, -0.47],
    [0.08, 0.54, -0.5],
    [-0.08, 0.54, -0.5],
  ] as const) {
    // All five feathers leave the same root, climb to their highest point and then curl down. The
    // middle one rises to 0.78 and ends at 0.65.
    tail.add(
      tube(
        [0, 0.36, -0.2, 0.05],
        [x * 0.8, y, z * 0.88, 0.062],
        [x, y - 0.04, z - 0.08, 0.04],
        [x, y - 0.13, z - 0.1, 0.012],
      ),
      { paint: 'comb', melt: 0.01 },
    )
  }

  const leg = body.both.bone('leg', [0.09, 0.16, 0])
  leg.part(tube([0.09, 0.19, 0, 0.027], [0.09, 0.03, 0, 0.027]), 'comb', 50)
  for (const x of [0.035, 0.09, 0.15]) {
    // The toes share a start under the shin and spread from there; the middle one keeps the leg's
    // own x.
    leg.part(tube([0.09, 0.026, -0.01, 0.026], [x, 0.024, 0.1, 0.024]), 'comb', 50)
  }

  const clock = body.bone('clock', [0, 0.5, 0.2]).loose(0.25)
  clock.part(ball([0, 0.345, 0.268], [0.115, 0.115, 0.05]), 'comb', 200)
  for (const x of [-0.07, 0.07])
    clock.part(ball([x, 0.458, 0.252], [0.05, 0.038, 0.04], [0, 0, x * -500]), 'comb', 80)
  // The dial comes first and the hands lie on it. Both hands start in its centre, and the upright
  // one is the longer.
  clock.draw(
    spot('white', [0, 0.345], 0.084),
    stroke('black', 0.014, [0, 0.345], [0, 0.405]),
    stroke('black', 0.014, [0, 0.345], [0.04, 0.33]),
  )
  // The clock's strap is paint on the neck, not a shape, so it adds nothing to the outline.
  figure.stain('comb', ring([0, 0.505, 0.045], [0.19, 0.18], 0.026, [16, 0, 0]))
  head.eyes([0.115, 0.72], { size: [0.062, 0.078] })
})
