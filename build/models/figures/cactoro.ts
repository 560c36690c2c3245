/** A shy cactus that hides its flower under a pot. */
import { creature } from '../core/creature.ts'
import { spot, stroke } from '../core/draw.ts'
import { squash } from '../core/expressions.ts'
import { biped } from '../core/moves.ts'
import { spice, sway, tempered } from '../core/pose.ts'
import { upTo } from '../core/rotation.ts'
import { ball, plate, type Shape, tube } from '../core/shapes.ts'
import type { Bone } from '../core/sketch.ts'
import { lathe } from '../core/solids.ts'
import { radians, smoothstep, type Vec } from '../core/vector.ts'

/** Ribs that run out towards the crown and leave the face smooth. */
function ribbed(shape: Shape, ribs: number, depth: number, face: Vec): Shape {
  // The spread keeps the rest of the given shape as it is and replaces just the distance, so
  // whatever else it carries still describes the smooth shape, not the ridges.
  return {
    ...shape,
    distance(x, y, z) {
      // The angle is 0 straight ahead on +z and grows towards +x, and the cosine peaks once per
      // rib. A whole number of ribs meets smoothly behind the figure, where atan2 jumps from π to
      // -π; a fraction would leave a crease there.
      const ridge = Math.cos(Math.atan2(x, z) * ribs)
      // Within 0.06 of the upright axis the ribs are gone, and from 0.26 outwards they are full.
      // Near the axis a small step changes the angle a lot, so ribs would crowd into a knot on the
      // crown.
      const isOpen = smoothstep(0.06, 0.26, Math.hypot(x, z))
      // Measured from the face point: 0 up to 0.17 away, so eyes and mouth lie on smooth skin, and
      // 1 from 0.3 on.
      const isBare = smoothstep(0.17, 0.3, Math.hypot(x - face[0], y - face[1], z - face[2]))
      // Taking something off the distance pushes the skin out, so crests stand up to depth above
      // the smooth shape and grooves lie as far below it.
      return shape.distance(x, y, z) - ridge * depth * isOpen * isBare
    },
  }
}

/**
 * The profile starts 0.01 below the anchor, which roots the needle in the skin instead of letting
 * it touch at a point. Its reach comes from length; the directions passed in are not of unit
 * length.
 */
function spine(bone: Bone, at: Vec, towards: Vec, length: number): void {
  const needle = lathe(
    [
      [0.012, -0.01],
      [0.001, length],
    ],
    { at, sides: 4, turn: upTo(towards) },
  )
  bone.solid(needle, 'white')
}

/**
 * Outline in the plane with its foot near 0 and its tip at 0.16, mirrored about x = 0. Both
 * cactuses build their petals from it, so a change here shows in both.
 */
const petal = [
  [0, -0.02],
  [0.045, 0.05],
  [0.035, 0.13],
  [0, 0.16],
  [-0.035, 0.13],
  [-0.045, 0.05],
] as const

/** The ball has no neck, so its head is all of it. When it leaps, the pot comes after, and for once one sees the flower. */
const hiding = spice(tempered(biped({ tempo: 1.2, weight: 1.1 }), { arm: -0.3, head: 0.7 }), {
  Idle: at => squash(sway(at, 0.016)),
  // The pot rises from 0.35 to 0.6, hangs at 0.17 until 0.7 and is home by 0.95, so the clip ends
  // without a jump. At 0.5 the first smoothstep gives 0.648, a lift of about 0.11.
  Jump: at => ({ pot: { move: [0, 0.17 * smoothstep(0.35, 0.6, at) * (1 - smoothstep(0.7, 0.95, at)), 0] } }),
})

/** Nobody shall know on which day it blooms: it hides the flower under a pot, and a few petals look out. */
export const cactoro = creature(
  'cactoro',
  { paints: { clay: 0xe8663c }, clips: hiding, soft: 0.08 },
  figure => {
    const body = figure.bone('body', [0, 0.1, 0])
    const head = body.bone('head', [0, 0.16, 0])
    // Ten ribs put a crest every 36 degrees, and the spines below count on that. The face point
    // lies on the front of the ball.
    head.add(ribbed(ball([0, 0.35, 0], [0.34, 0.31, 0.33]), 10, 0.026, [0, 0.4, 0.32]))

    // A bone of its own under the head: the pot follows the head and Jump can still lift it alone.
    // The petals and the flower hang on the head, so they stay behind.
    const pot = head.bone('pot', [0, 0.58, 0]).loose(0.12)
    // The profile runs upwards from the wide rim at 0.262 to the narrow foot at 0.152, so the pot
    // stands upside down.
    pot.solid(
      lathe(
        [
          [0.22, 0],
          [0.262, 0.004],
          [0.262, 0.092],
          [0.222, 0.1],
          [0.172, 0.285],
          [0.152, 0.297],
        ],
        { at: [0, 0.585, -0.03], sides: 22, turn: [-9, 0, 7] },
      ),
      'clay',
    )
    for (const [look, tip] of [
      [6, 22],
      [20, 0],
      [34, -22],
    ] as const) {
      const [s, c] = [Math.sin(radians(look)), Math.cos(radians(look))]
      // The petals start 0.23 from the middle, under the rim, and at 0.16 long reach to about
      // 0.39, so most of their length looks out.
      head.part(
        plate(petal, { at: [s * 0.23, 0.6, c * 0.23 - 0.02], thick: 0.026, turn: [104, look, tip] }),
        'white',
        80,
      )
    }
    head.part(ball([0, 0.65, -0.01], [0.17, 0.07, 0.17]), 'white', 130)
    head.part(ball([0, 0.71, -0.01], [0.06, 0.035, 0.06]), 'clay', 60)

    const arm = head.both.bone('arm', [0.3, 0.38, 0.06])
    arm.add(tube([0.29, 0.38, 0.06, 0.058], [0.43, 0.46, 0.09, 0.056], [0.3, 0.63, 0.08, 0.056]), {
      melt: 0.04,
    })
    const leg = body.both.bone('leg', [0.12, 0.12, 0])
    leg.add(ball([0.13, 0.06, 0.04], [0.09, 0.06, 0.12]), { melt: 0.03 })

    // Steps of 36 degrees set the spines on the crests of the ten ribs. The crests at 0, 36 and
    // 324 are left out because the face is there.
    for (const angle of [72, 108, 144, 180, 216, 252, 288]) {
      const [s, c] = [Math.sin(radians(angle)), Math.cos(radians(angle))]
      for (const y of [0.22, 0.36, 0.5]) {
        // Radius of the ball at height y, so the needles follow its curve: at 0.5 it is 0.362 *
        // sqrt(1 - 0.207), about 0.322. Heights must stay between 0.02 and 0.68, or the root turns
        // into NaN.
        const r = 0.362 * Math.sqrt(1 - ((y - 0.35) / 0.33) ** 2)
        // The upward part of the direction grows with the distance from the middle: 0.3 at height
        // 0.5, -0.26 at 0.22, so the needles fan out.
        spine(head, [s * r, y, c * r], [s, (y - 0.35) * 2, c], 0.045)
      }
    }
    head.eyes([0.115, 0.43], { size: [0.064, 0.082] })
    head
      .bone('mouth', [0, 0.33, 0.3])
      .draw(stroke('black', 0.012, [-0.022, 0.335], [0, 0.327], [0.022, 0.335]))
    head.both.draw(spot('clay', [0.2, 0.35], [0.036, 0.022]))
  },
)

/** Waves everybody nearer with both arms. */
const inviting = spice(tempered(biped({ tempo: 0.85, weight: 1.2 }), { arm: -0.45 }), {
  // The maximum drops the negative half of the sway, so the forearm beckons to one side and rests
  // in between. From 0.67 on the arm is still until the clip starts over.
  Idle: at => ({ arm2R: [Math.max(0, sway(at, 26, 0, 3)) * (at < 0.67 ? 1 : 0), 0, 0] }),
  // Squaring the time makes everything droop slowly at first: halfway through, the arms have
  // turned 18.75 of their 75 degrees.
  Death: at => ({ arm: [0, 0, -75 * at * at], arm2: [0, 0, -30 * at * at], flower: [55 * at * at, 0, 0] }),
})

/** Champion of its desert, and by now it blooms when it likes. */
export const cactoro2 = creature(
  'cactoro2',
  { paints: { gold: 0xffa51e }, clips: inviting, soft: 0.1 },
  figure => {
    const body = figure.bone('body', [0, 0.16, 0])
    body.add(
      ribbed(tube([0, 0.22, 0, 0.17], [0, 0.42, 0, 0.2], [0, 0.68, 0, 0.215]), 9, 0.022, [0, 0.64, 0.22]),
    )
    const head = body.bone('head', [0, 0.46, 0])
    // The tube above is trunk and head in one and reaches up to 0.68 + 0.215 = 0.895, so the head
    // adds no ball of its own and is given this region round the top.
    head.hold(ball([0, 0.72, 0], [0.25, 0.24, 0.25]))

    const arm = body.both.bone('arm', [0.2, 0.44, 0])
    arm.add(tube([0.18, 0.44, 0, 0.08], [0.33, 0.43, 0.02, 0.085], [0.4, 0.52, 0.03, 0.085]), { melt: 0.04 })
    // The forearm's tube begins at the point and radius where the upper arm's ends, so the elbow
    // shows no step. Idle and Death address this bone by its name.
    const fore = arm.bone('arm2', [0.39, 0.5, 0.03])
    fore.add(tube([0.4, 0.52, 0.03, 0.085], [0.4, 0.62, 0.05, 0.085], [0.38, 0.72, 0.06, 0.1]), {
      melt: 0.03,
    })
    const leg = body.both.bone('leg', [0.1, 0.16, 0])
    leg.add(tube([0.1, 0.17, 0, 0.095], [0.13, 0.07, 0.03, 0.085]), { melt: 0.03 })
    leg.add(ball([0.14, 0.05, 0.06], [0.09, 0.05, 0.12]), { melt: 0.03 })

    const flower = head.bone('flower', [0, 0.88, 0]).loose(0.15)
    for (let look = 0; look < 360; look += 45) {
      const [s, c] = [Math.sin(radians(look)), Math.cos(radians(look))]
      flower.part(
        plate(petal, { at: [s * 0.03, 0.895, c * 0.03], thick: 0.028, turn: [50, look, 0] }),
        'white',
        70,
      )
    }
    flower.part(ball([0, 0.925, 0], [0.05, 0.04, 0.05]), 'gold', 80)

    // The profile begins and ends at 0.15, inside a trunk about 0.17 thick at this height, so its
    // edges are buried and just the band shows, out to 0.232.
    body.solid(
      lathe(
        [
          [0.15, 0],
          [0.22, 0.004],
          [0.232, 0.086],
          [0.15, 0.09],
        ],
        { at: [0, 0.23, 0], sides: 22 },
      ),
      'gold',
    )
    body.part(ball([0, 0.28, 0.205], [0.115, 0.085, 0.035]), 'gold', 180)
    for (let i = 0; i < 5; i++) {
      // 1.257 is about a fifth of a full turn, so the five dots make a ring with the first one at
      // the top.
      const [s, c] = [Math.sin(i * 1.257), Math.cos(i * 1.257)]
      body.draw(spot('white', [s * 0.036, 0.28 + c * 0.036], 0.02))
    }

    for (const angle of [80, 120, 160, 200, 240, 280]) {
      const [s, c] = [Math.sin(radians(angle)), Math.cos(radians(angle))]
      for (const y of [0.56, 0.7, 0.82]) {
        // Up to 0.7 the trunk counts as straight and the radius stays 0.228; above that it rounds
        // off, to about 0.197 at 0.82. Heights of 0.94 and more would leave nothing under the
        // root.
        const r = 0.228 * Math.sqrt(1 - (Math.max(0, y - 0.7) / 0.24) ** 2)
        // In the lowest row, at 0.56, just the angles 160 and 200 pass, as their sine is 0.34 in
        // size. The others point to the sides, where the arms are.
        if (y > 0.6 || Math.abs(s) < 0.8)
          spine(head, [s * r, y, c * r], [s, Math.max(0, y - 0.7) * 5, c], 0.05)
      }
    }
    head.eyes([0.095, 0.68], { size: [0.064, 0.074], lid: 0.3, mood: 18 })
    head.bone('mouth', [0, 0.55, 0.2]).draw(stroke('black', 0.016, [-0.07, 0.555], [0, 0.54], [0.08, 0.58]))
  },
)
