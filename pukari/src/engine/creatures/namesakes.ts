/** What creatures are named for, large enough to be seen from the front and in a small picture. */
import type { SpeciesId } from '../../data/species.ts'
import { mix } from '../colour.ts'
import { matrix } from '../geometry.ts'
import { BOLT, growCrest, STAR } from './crests.ts'
import { BOTH } from './frame.ts'
import { type Grow, HEADWEAR } from './headwear.ts'
import { ball, type Knot, type Place, plate, shoot, tube } from './solids.ts'

/**
 * Adds the shapes that a creature's name promises to a body that already has its flesh.
 * `growNamesake` picks growers by the end of the name or else by species id, and runs them one
 * after another with the same body, traits and frame. The growers in NAMESAKES add hard pieces
 * only, so the skin that `skinAt` and `faceAt` measure stays the same from one to the next. Head
 * pieces are sized in head radii and placed relative to the head's pivot, so they follow its size
 * and its movements.
 */
const BONE = 0xf5ead8

/** By the last part of the names of regional forms. The others are known by their wings, their fins or their stones. */
const NAMESAKES = {
  /** Thorns all around the head. */
  dorn(body, { accent }, { headRadius: r }) {
    // Nine thorns, 0.42 radians apart. At k = 0 the direction is (0, 1), straight up, and at k = 4
    // it is 1.68 radians, just below the side, so the underside stays free.
    for (let k = -4; k <= 4; k++) {
      const [x, y] = [Math.sin(0.42 * k), Math.cos(0.42 * k)]
      // The search starts 1.5 radii out and settles on the skin, whatever the shape of the head.
      // The root is then drawn 0.1 r back inwards, or the thorn's base would only touch the
      // surface.
      const { at } = body.skinAt('head', [1.5 * r * x, 1.5 * r * y, -0.3 * r])
      const root: Place = [at.x - 0.1 * r * x, at.y - 0.1 * r * y, at.z]
      const way: Place = [0.72 * r * x, 0.72 * r * y, -0.12 * r]
      const thorn = shoot(root, way, [0.17 * r, 0.12 * r, 0.002], { sides: 6, steps: 1 })
      // For negative odd k the remainder is -1, which also counts as true, so both sides alternate
      // alike.
      body.hard('head', thorn, mix(accent, BONE, k % 2 ? 0.3 : 0.75))
    }
  },
  /** A quill behind the ear. */
  feder(body, { typeColour }, { headRadius: r }) {
    const { at } = body.skinAt('head', [0.8 * r, 1.1 * r, -0.2 * r])
    // Both quills share one root. `ahead` brings the thin dark one 0.07 r forward, or it would
    // start in the very middle of the broad pale one. Radii are kept at 0.002 or more, so the 0 at
    // the tip never closes to a point.
    const quill = (length: number, radii: readonly number[], colour: number, ahead: number) =>
      body.hard(
        'head',
        shoot(
          [at.x, at.y - 0.1 * r, at.z + ahead],
          [0.5 * length * r, length * r, -0.1 * r],
          radii.map(x => Math.max(0.002, x * r)),
          {
            bend: [0.25 * r, -0.1 * r, 0],
            flat: 0.2,
            steps: 2,
          },
        ),
        colour,
      )
    quill(1.5, [0.06, 0.24, 0.27, 0.2, 0], mix(typeColour, 0xffffff, 0.75), 0)
    quill(0.9, [0.05, 0.05, 0.03], 0x4a4a5a, 0.07 * r)
  },
  /** Two front teeth for every nut. */
  zahn(body, _, { headRadius: r }) {
    // The second value of each pair in BOTH is a sign, which mirrors x.
    for (const [, side] of BOTH) {
      const { at } = body.faceAt('head', 0.13 * r * side, -0.42 * r)
      body.hard(
        'head',
        ball([at.x, at.y - 0.12 * r, at.z + 0.02 * r], [0.125 * r, 0.24 * r, 0.07 * r], undefined, 9),
        0xffffff,
      )
    }
  },
  /** A mane of flames. */
  glut(body, _, { headRadius: r }) {
    for (let k = 0; k < 11; k++) {
      // Angles count from straight up. They run from 0.85 to 2π - 0.85, so 1.7 radians above the
      // forehead stay free; k = 5 gives π, straight down. With eleven flames both ends of the mane
      // are long ones.
      const angle = 0.85 + (k / 10) * (2 * Math.PI - 1.7)
      const [x, y] = [Math.sin(angle), Math.cos(angle)]
      const length = (k % 2 ? 0.5 : 0.72) * r
      const { at } = body.skinAt('head', [1.4 * r * x, 1.4 * r * y, -0.25 * r])
      const flame = shoot(
        [at.x - 0.12 * r * x, at.y - 0.12 * r * y, at.z],
        [length * x, length * y, -0.1 * r],
        [0.2 * r, 0.19 * r, 0.1 * r, 0.002],
        {
          bend: [0, 0.35 * r, 0],
          sides: 6,
          steps: 1,
        },
      )
      body.hard('head', flame, k % 2 ? 0xffc23a : 0xff7a2a, { isLit: true })
    }
  },
  /** Lights that float beside it. */
  wisp(body, { typeColour }, { headRadius: r }) {
    for (const [, side] of BOTH) {
      // One light floats 0.5 r higher than the other. Neither is settled on the skin, but both
      // hang from the head's pivot and move with it.
      const [x, y, z] = [1.5 * r * side, (side > 0 ? 0.6 : 0.1) * r, 0.4 * r]
      const flame: Knot[] = [
        [x, y - 0.12 * r, z, 0.2 * r],
        [x, y + 0.08 * r, z, 0.33 * r],
        [x + 0.05 * r, y + 0.5 * r, z, 0.14 * r],
        [x - 0.06 * r, y + 0.9 * r, z, 0.002],
      ]
      body.hard('head', tube(flame, { pointed: true }), mix(typeColour, 0xd8fff4, 0.55), { isLit: true })
      // The white core is moved 0.2 r forward, so that it shows at the front of the flame instead
      // of vanishing inside it.
      body.hard('head', ball([x, y + 0.04 * r, z + 0.2 * r], 0.2 * r, undefined, 8), 0xffffff, {
        isLit: true,
        hasNoEdge: true,
      })
    }
  },
  /** Slippers on every foot. */
  pfote(body, { plan, belly, proportions: { chunky } }, { legs }) {
    for (const [i, leg] of legs.entries()) {
      // A leg's pivot is given in the figure's space, so subtracting its y turns a height above
      // the ground into the leg's own space. The ball's centre lies as high as its half height,
      // 0.72 * size, which sets the sole at zero. Plans without legs get no slippers.
      const { y } = body.placeOf(leg)
      const isInsect = plan === 'insect'
      // Repeats where the last knot of each leg in `insect` ends: even legs at x = -0.47, odd ones
      // at 0.47, with a new row after every two. Leg 3 is in row 1, so its foot is at (0.47,
      // 0.05). Change both places together.
      const [x, z] = isInsect ? [i % 2 ? 0.47 : -0.47, 0.05 + 0.264 * (1 - Math.floor(i / 2))] : [0, 0.07]
      const size = isInsect ? 0.1 : plan === 'bird' ? 0.2 : 0.185 * chunky
      const colour = mix(belly, 0xffffff, 0.6)
      body.hard(leg, ball([x, 0.72 * size - y, z], [size, 0.72 * size, 1.2 * size], undefined, 12), colour)
      for (const toe of [-1, 0, 1]) {
        // The middle toe reaches 1.16 * size forward, the outer ones only 1.0 * size, which makes
        // a rounded front.
        const tip: Place = [x + 0.55 * toe * size, 0.62 * size - y, z + (1.16 - 0.16 * Math.abs(toe)) * size]
        body.hard(leg, ball(tip, 0.2 * size, undefined, 7), 0xff9ab0, { hasNoEdge: true })
      }
    }
  },
  /** A ram's, which curl around its ears. */
  horn(body, _, { headRadius: r }) {
    for (const [, side] of BOTH) {
      const { at } = body.skinAt('head', [0.9 * r * side, 0.9 * r, 0])
      // Offsets from the skin in head radii, with the thickness last. The first knot lies inside
      // the head to hide the root, and only x is mirrored.
      const knots = [
        [-0.1, -0.1, 0, 0.2],
        [0.28, 0.22, -0.12, 0.22],
        [0.66, 0.02, -0.05, 0.19],
        [0.72, -0.42, 0.16, 0.15],
        [0.42, -0.62, 0.36, 0.1],
        [0.24, -0.4, 0.46, 0.01],
      ].map(([x, y, z, size]): Knot => [at.x + x! * r * side, at.y + y! * r, at.z + z! * r, size! * r])
      body.hard('head', tube(knots, { pointed: true, steps: 2 }), 0xe8d2a4)
    }
  },
  /** One that is too large for its forehead. */
  stern(body, _, { headRadius: r }) {
    const { at } = body.skinAt('head', [0.3 * r, 1.1 * r, 0.85 * r])
    const star = plate(STAR, 0.14, matrix(at.x, at.y + 0.22 * r, at.z, -0.25, 0, -0.15, 1.75 * r))
    body.hard('head', star, 0xffe04a, { isLit: true })
  },
  /** A curl that no comb has ever tamed. */
  wirbel(body, { accent }, { headRadius: r }) {
    const { at } = body.skinAt('head', [0, 1.2 * r, 0.1 * r])
    // Thirteen knots spiral through about one and a half turns while the radius shrinks from 0.74
    // r to 0.116 r. The first is straight below the centre, at 0.62 r - 0.74 r = -0.12 r from the
    // skin, so the curl is rooted in the head. All share one z and therefore face the front.
    const curl = Array.from({ length: 13 }, (_, i): Knot => {
      const [angle, far] = [-Math.PI / 2 + 0.78 * i, (0.74 - 0.052 * i) * r]
      return [Math.cos(angle) * far, at.y + 0.62 * r + Math.sin(angle) * far, at.z, (0.13 - 0.005 * i) * r]
    })
    body.hard('head', tube(curl, { sides: 7 }), mix(accent, 0xffffff, 0.35))
  },
  /** Bolts for ears. */
  blitz(body, _, { headRadius: r }) {
    for (const [, side] of BOTH) {
      const { at } = body.skinAt('head', [0.9 * r * side, 0.9 * r, 0])
      // Mirroring x turns the outline's direction round; reversing the order of its points
      // restores it, so `plate` gets both sides wound the same way.
      const bolt = side > 0 ? BOLT : BOLT.map(([x, y]) => [-x, y] as const).toReversed()
      const place = matrix(at.x - 0.08 * r * side, at.y - 0.12 * r, at.z, 0, 0, -0.6 * side, 1.35 * r)
      body.hard('head', plate(bolt, 0.14, place), 0xffe23a, { isLit: true })
    }
  },
  /** Wings that will carry it one day. */
  drache(body, { accent, main }, { back, lying }) {
    // The first point of the frame's back sets the height and depth of the wings, so a plan must
    // give at least one.
    const [, y, z] = back[0]!
    for (const [, side] of BOTH) {
      const { at } = body.skinAt('body', [1.2 * lying * side, y, z - 0.1])
      const web = [
        [0, 0],
        [0.2, 0.42],
        [0.62, 0.62],
        [0.56, 0.3],
        [0.62, 0.06],
        [0.36, 0.08],
        [0.24, -0.14],
      ] as const
      const outline = side > 0 ? web : web.map(([x, y]) => [-x, y] as const).toReversed()
      body.hard(
        'body',
        plate(outline, 0.06, matrix(at.x - 0.05 * side, at.y, at.z, 0, 0.3 * side, 0, 0.85)),
        accent,
      )
      // Follows the web's upper corner: 0.62 * 0.85 is about 0.53. If the outline or its scale
      // changes, this has to change too.
      const arm: Place = [0.53 * side, 0.53, -0.16]
      body.hard(
        'body',
        shoot([at.x - 0.05 * side, at.y, at.z], arm, [0.05, 0.035, 0.01], { sides: 6, steps: 1 }),
        main,
      )
    }
  },
} satisfies Record<string, Grow>

/**
 * Makes a grower that forces one crest. The traits are copied, so the caller's own features stay
 * as they were.
 */
const crest =
  (crest: 'crown' | 'flame'): Grow =>
  (body, traits, frame) =>
    growCrest(body, { ...traits, features: { ...traits.features, crest } }, frame)

/**
 * `horn` here means the ram's. HEADWEAR has a `horn` as well, which is why the table below writes
 * that one out in full.
 */
const { dorn, glut, wisp, pfote, horn, wirbel, blitz, zahn } = NAMESAKES
const { nightcap, bubble, miner, wool, toadstool, lantern } = HEADWEAR

/**
 * Asked only when no ending fits the name. A species that is missing here gets nothing extra.
 */
const OF_SPECIES: Readonly<Partial<Record<SpeciesId, readonly Grow[]>>> = {
  doesi: [bubble],
  schlummi: [nightcap],
  schlummkoloss: [nightcap, bubble],
  buddelmaus: [miner],
  grabolin: [miner, zahn],
  erdbrecher: [HEADWEAR.drill],
  frostpfote: [pfote],
  gletscherloewe: [dorn],
  wollini: [wool],
  wollmond: [wool],
  wolkenwidder: [wool, horn],
  pilzling: [toadstool],
  hutpilz: [toadstool],
  sporenfuerst: [toadstool],
  kaeferon: [HEADWEAR.horn],
  panzerkaefer: [HEADWEAR.antlers],
  knistrion: [wisp],
  voltrion: [HEADWEAR.bolt],
  brummblitz: [blitz],
  laternchen: [lantern],
  irrlicht: [wisp],
  sternlaterne: [lantern],
  strudelquapp: [wirbel],
  ozeanwal: [HEADWEAR.fountain],
  segelfalk: [HEADWEAR.boat],
  bergkoloss: [crest('crown')],
  vulkanit: [crest('flame')],
  funkolo: [wisp],
  flammaro: [glut],
  magmadrach: [glut],
  fellmajor: [HEADWEAR.officer],
}

export const growNamesake: Grow = (body, traits, frame) => {
  const { id, name } = traits
  // The first key that fits wins, and case counts. Without a name there is no ending, and the id
  // decides.
  const ending = (Object.keys(NAMESAKES) as (keyof typeof NAMESAKES)[]).find(word => name?.endsWith(word))
  // An ending replaces the species' own list instead of adding to it: a name in "horn" brings the
  // ram's horns alone, even if the id has an entry.
  const all = ending ? [NAMESAKES[ending]] : (OF_SPECIES[id] ?? [])
  for (const grow of all) grow(body, traits, frame)
}
