/** What a creature wears on top of its head. */
import { mix, times } from '../colour.ts'
import { matrix } from '../geometry.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { ball, crystal, type Place, plate, ring, shoot } from './solids.ts'
import type { Traits } from './traits.ts'

const ICE = 0xbff4ff
const BONE = 0xf5ead8

/** Zigzag, upright, about 1 high. */
export const BOLT = [
  [-0.16, 0],
  [0.12, 0],
  [0.02, 0.34],
  [0.24, 0.34],
  [-0.06, 1],
  [0.02, 0.52],
  [-0.22, 0.52],
] as const

/**
 * Tips at 0.34 take turns with notches at 0.16. It starts at the top tip and runs
 * counterclockwise, as `BOLT` does.
 */
export const STAR = Array.from({ length: 10 }, (_, i) => {
  const radius = i % 2 ? 0.16 : 0.34
  const angle = (i / 10) * 2 * Math.PI
  return [-Math.sin(angle) * radius, Math.cos(angle) * radius] as const
})

/**
 * Needs the head's skin to be there already, since the crest's height is measured on it. Only that
 * height is used; sideways and lengthwise the pivots stay near the middle of the head.
 */
export function growCrest(body: Sculpture, traits: Traits, { headRadius: r }: Frame): void {
  const { crest } = traits.features
  if (!crest) return
  const { at } = body.skinAt('head', [0, 1.2 * r, 0])
  const top = at.y
  if (crest === 'halo') {
    // A pivot of its own lets the animator spin the halo without turning anything else. The ring
    // is centred on it, so it turns on the spot.
    body.pivot('halo', 'head', [0, top + 0.32 * r, -0.05 * r])
    body.hard('halo', ring([0, 0, 0], 0.5 * r, 0.055 * r), 0xfff0a8, { isLit: true, hasNoEdge: true })
    return
  }
  // A little below the top of the head, so that whatever starts at the pivot is rooted in the
  // skin.
  body.pivot('crest', 'head', [0, top - 0.05 * r, 0])
  CRESTS[crest](body, traits, r)
}

/**
 * Builds around the `crest` pivot, which has to exist by then; `r` is the radius of the head.
 */
type Crest = (body: Sculpture, traits: Traits, r: number) => void

/**
 * Crests are measured in head radii and so grow with the head: with `r` 0.5, a height of 0.08
 * becomes 0.04. The cast is needed because `map` forgets that there are three numbers.
 */
const at = (r: number, ...place: Place): Place => place.map(each => each * r) as unknown as Place
/**
 * A radius of 0 becomes a millimetre, so that a tip never shrinks to nothing.
 */
const sizes = (r: number, ...radii: number[]) => radii.map(radius => Math.max(radius * r, 1e-3))

/**
 * The type demands a builder for each crest but the halo, which `growCrest` handles before it
 * looks here.
 */
const CRESTS: Readonly<Record<Exclude<NonNullable<Traits['features']['crest']>, 'halo'>, Crest>> = {
  flame(body, _, r) {
    const tongues = [
      [0, 1.05, 0.02, 0.24, 0xff8a3a],
      [-0.2, 0.7, -0.04, 0.17, 0xff8a3a],
      [0.2, 0.75, -0.08, 0.17, 0xff8a3a],
      [0.02, 0.62, 0.1, 0.15, 0xffd25a],
    ] as const
    for (const [x, height, z, width, colour] of tongues) {
      // The outer tongues set off outwards while their bend, of the opposite sign, brings them
      // back in. Only the tall middle one, with `x` exactly 0, keeps its edge.
      const way = at(r, x * 0.8, height, -0.08)
      body.hard(
        'crest',
        shoot(at(r, x, 0, z), way, sizes(r, 0.7 * width, width, 0.6 * width, 0), {
          bend: at(r, -x * 0.6, 0, -0.14),
          sides: 8,
        }),
        colour,
        { isLit: true, hasNoEdge: x !== 0 },
      )
    }
  },
  leaf(body, _, r) {
    body.hard(
      'crest',
      shoot([0, 0, 0], at(r, 0.02, 0.3, 0), sizes(r, 0.05, 0.04), { sides: 6, steps: 1 }),
      0x2f6a3a,
    )
    for (const [x, length] of [
      [1, 0.85],
      [-1, 0.62],
    ] as const) {
      // `x` is just the side, 1 or -1. Both leaves start at 0.27, below the end of the stem at
      // 0.3, so they stay joined to it.
      const way = at(r, x * length, 0.36 * length, 0.05)
      const leaf = shoot(at(r, 0.02, 0.27, 0), way, sizes(r, 0.05, 0.24, 0.2, 0), {
        bend: at(r, 0, -0.14, 0),
        wide: [0, 0, 1],
        flat: 0.22,
        steps: 3,
      })
      body.hard('crest', leaf, x > 0 ? 0x3fa35a : 0x55b86a)
    }
  },
  spark(body, { accent }, r) {
    for (const [k, size] of [0.75, 1.05, 0.75].entries()) {
      // `BOLT` is about 1 high, so `size` is the height in head radii. The outer bolts tilt half a
      // radian away from the middle one, like a fan.
      const place = matrix((k - 1) * 0.3 * r, -0.02 * r, -0.06 * r, -0.15, 0, (1 - k) * 0.5, size * r)
      body.hard('crest', plate(BOLT, 0.14, place), k === 1 ? 0xfff2a0 : accent, { isLit: k === 1 })
    }
  },
  fin(body, { accent }, r) {
    const sail = [
      [0.5, -0.35],
      [0.42, 0.12],
      [0.2, 0.52],
      [-0.12, 0.62],
      [-0.55, 0.42],
      [-0.95, 0.3],
      [-0.74, -0.1],
      [-0.8, -0.5],
    ] as const
    // The outline is drawn from the side, and the quarter turn makes its x point forward. Its
    // lowest corners lie under the pivot and vanish into the head.
    body.hard('crest', plate(sail, 0.1, matrix(0, 0, 0, 0, -Math.PI / 2, 0, r), true), accent)
  },
  feather(body, { main, accent }, r) {
    for (const [k, length] of [0.85, 1.1, 0.85].entries()) {
      const x = k - 1
      // Longer feathers reach both higher and further back; the outer two also spread to the
      // sides.
      const way = at(r, x * 0.3, 0.62 * length, -0.5 * length)
      body.hard(
        'crest',
        shoot(at(r, x * 0.1, 0, 0.06), way, sizes(r, 0.05, 0.12, 0.13, 0.03), {
          bend: at(r, x * 0.12, 0.1, -0.2),
          flat: 0.35,
        }),
        k === 1 ? accent : times(main, 0.9),
      )
    }
  },
  crown(body, { typeColour }, r) {
    const gold = 0xffcf4a
    body.hard('crest', ring(at(r, 0, 0.08, 0), 0.36 * r, 0.06 * r), 0xf0b534)
    for (let k = 0; k < 6; k++) {
      const angle = (k / 6) * 2 * Math.PI
      const [x, z] = [Math.sin(angle), Math.cos(angle)]
      body.hard(
        'crest',
        shoot(at(r, x * 0.35, 0.08, z * 0.35), at(r, x * 0.1, 0.36, z * 0.1), sizes(r, 0.13, 0.08, 0.01), {
          wide: [z, 0, -x],
          flat: 0.45,
          sides: 6,
          steps: 1,
        }),
        gold,
      )
      // Sits on the point of its spike, which ends 0.35 + 0.1 = 0.45 from the middle at a height
      // of 0.08 + 0.36 = 0.44. Move the two together.
      body.hard(
        'crest',
        ball(at(r, x * 0.46, 0.46, z * 0.46), 0.055 * r, undefined, 6),
        mix(typeColour, 0xffffff, 0.5),
        { isLit: true, hasNoEdge: true },
      )
    }
  },
  crystal(body, { accent }, r) {
    const ice = mix(accent, ICE, 0.6)
    body.hard('crest', crystal(at(r, 0, 0.32, 0), [0.2 * r, 0.52 * r]), ice)
    // The side crystals lean away from the middle one, hence the opposite signs of their last
    // angles.
    body.hard(
      'crest',
      crystal(at(r, 0.24, 0.16, -0.05), [0.13 * r, 0.32 * r], [0, 0.5, -0.5]),
      mix(ice, 0xffffff, 0.3),
    )
    body.hard(
      'crest',
      crystal(at(r, -0.24, 0.14, -0.02), [0.12 * r, 0.3 * r], [0, 0.2, 0.55]),
      mix(ice, 0xffffff, 0.15),
    )
  },
  horn(body, { accent }, r) {
    const horn = mix(accent, BONE, 0.55)
    body.hard(
      'crest',
      shoot(at(r, 0, -0.14, 0.4), at(r, 0, 0.85, 0.42), sizes(r, 0.18, 0.14, 0.08, 0), {
        bend: at(r, 0, 0.1, -0.18),
        sides: 9,
      }),
      horn,
    )
    // The ring's tilt of 0.45 matches the slope of the horn, which goes 0.42 forward for 0.85 up,
    // so it sits square around it.
    body.hard('crest', ring(at(r, 0, 0.06, 0.48), 0.135 * r, 0.035 * r, [0.45, 0, 0]), times(horn, 0.8))
  },
  tuft(body, { main }, r) {
    const locks = [
      [-0.1, 0.46, 0.12, -0.3],
      [0.06, 0.62, 0.06, 0.1],
      [0.18, 0.42, 0, 0.42],
    ] as const
    // `tip` bends each lock sideways by its own amount, so that the tuft falls apart at the top.
    for (const [x, height, z, tip] of locks) {
      body.hard(
        'crest',
        shoot(at(r, x, -0.02, z), at(r, 0, height, 0.08), sizes(r, 0.15, 0.16, 0.1, 0), {
          bend: at(r, tip, -0.1, 0.12),
        }),
        times(main, 1.12),
      )
    }
  },
  star(body, _, r) {
    // The two lower tips reach about 0.32 head radii below the star's centre, which is 0.34 above
    // the pivot, so the star stands on the head and does not float.
    body.hard('crest', plate(STAR, 0.1, matrix(0, 0.34 * r, 0.1 * r, 0, 0, 0, 1.15 * r)), 0xffe27a, {
      isLit: true,
    })
  },
}
