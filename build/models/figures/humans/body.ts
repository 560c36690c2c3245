/** The volumes of a man's and a woman's body, arms straight out, soles on the ground. In metres. */
import type { Volume } from '../../core/field.ts'
import {
  ball,
  block,
  column,
  type Girth,
  half,
  join,
  mirror,
  type Shape,
  stencil,
  tube,
  within,
  without,
} from '../../core/shapes.ts'
import type { Hold } from '../../core/skin.ts'
import { mix, smoothstep, type Vec } from '../../core/vector.ts'
import { joint, jointNamed } from './skeleton.ts'

export type Sex = 'man' | 'woman'

/** The left eye's middle. */
export const eye = { at: [0.0325, 1.687, 0.0665] as Vec, radius: 0.0152 }

/** The lens that the lids leave open. */
export const opening = [
  [-0.0172, -0.0024],
  [-0.0095, 0.0036],
  [0.001, 0.0057],
  [0.011, 0.0046],
  [0.018, 0.0014],
  [0.01, -0.004],
  [0, -0.0054],
  [-0.0105, -0.0044],
] as const

/**
 * Building one is all there is to do: the constructor fills `volumes` from the trunk outward, and
 * readers take the list from there. The order of the calls is the order of the list, so a hollow
 * has to be added after the flesh it cuts into.
 */
export class Body {
  readonly volumes: Volume[] = []
  readonly #sex: Sex

  /**
   * The sex has to be set before anything else, since each part reads it for its measures.
   */
  constructor(sex: Sex) {
    this.#sex = sex
    this.#trunk()
    this.#legs()
    this.#arms()
    this.#head()
  }

  #add(shape: Shape, melt: number): void {
    this.volumes.push({ shape, melt, hollow: false, paint: '' })
  }
  /**
   * Like an addition, but taken away from what stands; `melt` rounds the rim of the hollow.
   */
  #cut(shape: Shape, melt: number): void {
    this.volumes.push({ shape, melt, hollow: true, paint: '' })
  }
  /** Both sides as one volume where they touch, so that neither melts before the other. */
  #pair(shape: Shape, melt: number): void {
    // `reach` bounds the shape round its centre. With a centre at 0.1, a reach of 0.06 and a melt
    // of 0.03, the sum 0.09 stays short of the middle and the sides go in one by one; at a melt of
    // 0.05 they would be joined.
    const isApart = Math.abs(shape.centre[0]) > shape.reach + melt
    if (isApart) {
      this.#add(shape, melt)
      this.#add(mirror(shape), melt)
    } else this.#add(join(melt, shape, mirror(shape)), melt)
  }
  /**
   * Hollows need no joining: each side is cut on its own, however near the other is.
   */
  #cutPair(shape: Shape, melt: number): void {
    this.#cut(shape, melt)
    this.#cut(mirror(shape), melt)
  }

  #trunk(): void {
    // Each row is a place on the middle line, then half the width and half the depth there. Both
    // lists use almost the same heights, so a change in one is easily carried over to the other.
    const man: Girth[] = [
      [0, 0.87, -0.008, 0.135, 0.092],
      [0, 0.94, -0.01, 0.161, 0.108],
      [0, 1.03, -0.004, 0.144, 0.097],
      [0, 1.1, -0.002, 0.138, 0.094],
      [0, 1.2, -0.004, 0.155, 0.104],
      [0, 1.32, -0.01, 0.176, 0.116],
      [0, 1.4, -0.016, 0.16, 0.1],
      [0, 1.46, -0.014, 0.098, 0.07],
    ]
    const woman: Girth[] = [
      [0, 0.87, -0.012, 0.15, 0.094],
      [0, 0.935, -0.014, 0.17, 0.112],
      [0, 1.03, -0.004, 0.135, 0.094],
      [0, 1.1, 0, 0.12, 0.085],
      [0, 1.2, -0.002, 0.132, 0.09],
      [0, 1.32, -0.01, 0.147, 0.098],
      [0, 1.4, -0.016, 0.136, 0.085],
      [0, 1.46, -0.014, 0.088, 0.062],
    ]
    const isMan = this.#sex === 'man'
    this.#add(column([0, 0, 0], isMan ? man : woman, { round: 0.03 }), 0)
    // neck and the muscles that run from it to the shoulders
    const neck = isMan ? 0.052 : 0.043
    // Starts inside the chest and ends inside the chin, so neither end of the neck shows.
    this.#add(
      tube([0, 1.4, -0.02, neck + 0.008], [0, 1.49, -0.006, neck], [0, 1.59, 0.002, neck - 0.001]),
      0.05,
    )
    this.#pair(tube([0.02, 1.478, -0.026, 0.03], [0.14, 1.444, -0.02, 0.031]), 0.05)
    this.#pair(ball([0.07, 0.915, -0.06], isMan ? [0.072, 0.082, 0.066] : [0.08, 0.088, 0.074]), 0.05)
    if (isMan) {
      this.#pair(ball([0.074, 1.325, 0.052], [0.076, 0.055, 0.048], [0, 0, -8]), 0.04)
      this.#pair(ball([0.1, 1.31, -0.075], [0.06, 0.09, 0.04]), 0.05)
    } else {
      this.#pair(ball([0.066, 1.285, 0.066], [0.056, 0.057, 0.053]), 0.035)
      this.#pair(ball([0.08, 1.31, -0.06], [0.05, 0.08, 0.034]), 0.05)
    }
  }

  #legs(): void {
    // Her legs are 3 percent thinner from the middle of the thigh down, but the top is slightly
    // wider than his, so it has its own number.
    const by = this.#sex === 'man' ? 1 : 0.97
    const thigh = this.#sex === 'man' ? 0.086 : 0.087
    // Sideways places come from the skeleton, to keep the flesh round its bones; most heights are
    // written out and have to be adjusted by hand if a joint moves.
    const { hip, knee, ankle } = joint
    this.#pair(
      tube(
        [hip[0], 0.89, -0.006, thigh],
        [0.095, 0.73, 0.006, 0.075 * by],
        [knee[0], 0.535, 0.006, 0.052 * by],
        [knee[0], 0.47, -0.002, 0.049 * by],
      ),
      0.03,
    )
    // Begins at 0.5, above the lower end of the thigh at 0.47, so the two tubes overlap in the
    // knee.
    this.#pair(
      tube(
        [knee[0], 0.5, 0, 0.046 * by],
        [0.098, 0.37, -0.016, 0.056 * by],
        [0.098, 0.22, -0.02, 0.038 * by],
        [ankle[0], 0.08, ankle[2], 0.034 * by],
      ),
      0.03,
    )
    this.#pair(ball([knee[0], 0.505, 0.036], [0.03, 0.036, 0.022]), 0.04)
    // a shoe: sole, toe cap and the collar round the ankle
    const [x] = ankle
    const upper = join(
      0.05,
      ball([x + 0.006, 0.045, 0.078], [0.043, 0.038, 0.07]),
      ball([x, 0.055, -0.028], [0.037, 0.05, 0.045]),
      tube([x + 0.002, 0.085, -0.015, 0.036], [x + 0.004, 0.06, 0.05, 0.036]),
    )
    // Trimmed flat at 0.018, which is below the top of the sole at 0.027, so the cut edge stays
    // hidden in the rubber.
    this.#pair(within(upper, half([0, 0.018, 0], [0, 1, 0]), 0.008), 0.012)
    this.#pair(soleAt(x), 0.014)
  }

  #arms(): void {
    // Scales every radius of the arm but no length: an upper arm of 0.05 becomes 0.055 for him and
    // 0.044 for her.
    const thick = this.#sex === 'man' ? 1.1 : 0.88
    const { shoulder, elbow, wrist } = joint
    this.#pair(
      ball([shoulder[0] - 0.002, 1.433, -0.012], [0.056 * thick, 0.049 * thick, 0.055 * thick]),
      0.045,
    )
    this.#pair(
      tube(
        [shoulder[0], 1.44, -0.012, 0.05 * thick],
        [0.29, 1.44, -0.008, 0.047 * thick],
        [elbow[0], 1.44, -0.014, 0.037 * thick],
      ),
      0.04,
    )
    // Takes over the place and radius at which the upper arm ends, so no step shows at the elbow.
    this.#pair(
      tube(
        [elbow[0], 1.44, -0.014, 0.037 * thick],
        [0.5, 1.441, -0.01, 0.041 * thick],
        [0.6, 1.44, -0.008, 0.031 * thick],
        [wrist[0], 1.44, -0.008, 0.0245 * thick],
      ),
      0.02,
    )
    // the palm looks down, the thumb ahead
    const size = this.#sex === 'man' ? 1 : 0.9
    // Measures from the wrist: outward along the arm, up, and ahead to the thumb's side. Offsets
    // shrink with `size`, so the radii below are multiplied by it too, or her hand would be short
    // but thick.
    const at = (out: number, up: number, ahead: number): Vec => [
      wrist[0] + out * size,
      wrist[1] + up * size,
      wrist[2] + ahead * size,
    ]
    const palm = join(
      0.02,
      block(at(0.055, -0.002, 0), [0.072 * size, 0.026 * size, 0.076 * size], 0.012 * size),
      tube([...at(0, 0, 0), 0.023 * size], [...at(0.03, -0.002, 0), 0.019 * size]),
      tube([...at(0.02, -0.006, 0.018), 0.016 * size], [...at(0.045, -0.01, 0.032), 0.014 * size]),
    )
    // Each row gives a finger's place across the palm, its length and its radius, beginning next
    // to the thumb. The tips sink by 0.016, which leaves the hand slightly curved and not stiff.
    const fingers = [
      [0.031, 0.07, 0.0092],
      [0.0105, 0.079, 0.0096],
      [-0.0105, 0.073, 0.0092],
      [-0.03, 0.057, 0.008],
    ].map(([ahead, long, thick]) =>
      tube(
        [...at(0.082, 0, ahead! * 0.96), thick! * 1.06 * size],
        [...at(0.088 + long! * 0.5, -0.004, ahead! * 1.05), thick! * size],
        [...at(0.085 + long!, -0.016, ahead! * 1.02), thick! * 0.8 * size],
      ),
    )
    const thumb = tube(
      [...at(0.03, -0.008, 0.03), 0.0135 * size],
      [...at(0.058, -0.013, 0.054), 0.011 * size],
      [...at(0.086, -0.018, 0.062), 0.0088 * size],
    )
    // Halfway along, the fingers are only about 3 millimetres apart; a larger value than 0.006
    // would web them together.
    this.#pair(join(0.006, palm, ...fingers, thumb), 0.02)
  }

  #head(): void {
    const isMan = this.#sex === 'man'
    // Narrows only the lower face: the corner of the jaw moves from 0.05 to 0.043, while the skull
    // above stays the same for both.
    const jaw = isMan ? 1 : 0.86
    const cheek = ball([0.039, 1.65, 0.047], [0.025, 0.021, 0.025])
    const side = ball([0.035 * jaw, 1.62, 0.028], [0.027, 0.036, 0.037])
    const corner = tube([0.05 * jaw, 1.63, -0.004, 0.012], [0.019 * jaw, 1.575, 0.054, 0.012])
    const ridge = tube([0.01, 1.711, 0.0765, 0.0075], [0.045, 1.711, 0.06, 0.008])
    const skull = join(
      0.03,
      ball([0, 1.707, -0.006], [0.0755, 0.092, 0.0935]),
      ball([0, 1.645, 0.024], [0.0565 * jaw + 0.003, 0.062, 0.06]),
      ball([0, 1.603, 0.04], [0.037 * jaw, 0.032, 0.04]),
      ball([0, 1.5735, 0.0655], [0.018 * jaw, 0.015, 0.0165]),
    )
    // The brow ridge is his alone; she gets a softer blend in its place.
    const sides = isMan ? join(0.03, cheek, side, corner, ridge) : join(0.035, cheek, side, corner)
    // Skull and both sides become one volume before they meet the neck, so the face is blended
    // evenly left and right.
    this.#add(join(isMan ? 0.028 : 0.034, skull, sides, mirror(sides)), 0.014)
    // Features come after the skull, as they hollow it out or build on it.
    this.#eyes()
    this.#nose(isMan ? 1 : 0.86)
    this.#mouth(isMan ? 1 : 0.95)
    this.#ears()
  }

  #eyes(): void {
    const [x, y, z] = eye.at
    // Three steps that must keep this order: a soft socket, then a ball for the lids, then the
    // slit through them. The lid ball is 0.0022 larger than the eye, which is the thickness of the
    // lids.
    this.#cutPair(ball([x - 0.001, y + 0.001, z + 0.027], [0.021, 0.0125, 0.013]), 0.018)
    this.#pair(ball(eye.at, eye.radius + 0.0022), 0.006)
    // The small ball confines the stencil to the eye, so the slit does not run on through the
    // head.
    const lens = within(stencil(opening, { at: [x, y, z], turn: [0, 8, 0] }), ball(eye.at, 0.03))
    // Hardly any melting, so the rims of the lids stay sharp.
    this.#cutPair(lens, 0.0012)
  }

  #nose(size: number): void {
    // `size` changes the lower nose, while the bridge is the same for both.
    this.#add(
      tube(
        [0, 1.702, 0.0805, 0.008],
        [0, 1.676, 0.0895, 0.0078 * size],
        [0, 1.6505, 0.0985 + 0.004 * size, 0.0098 * size],
      ),
      0.02,
    )
    this.#pair(ball([0.0108 * size, 1.6455, 0.093], [0.0072 * size, 0.0068, 0.01]), 0.01)
    // The nostrils come last, because they are cut into the wings added just before.
    this.#cutPair(ball([0.0062 * size, 1.6378, 0.0985], [0.0032, 0.0034, 0.0042], [0, 20, 0]), 0.003)
  }

  #mouth(size: number): void {
    // A low mound first, so that the lips lie on a rounded mouth and not on a flat face.
    this.#add(ball([0, 1.61, 0.0625], [0.03, 0.022, 0.0245]), 0.016)
    const [upper, lower] = lipsOf(size)
    this.#add(upper, 0.006)
    // Melts less than the upper lip, because the two all but touch and the line between them would
    // fill up.
    this.#add(lower, 0.002)
  }

  #ears(): void {
    const at: Vec = [0.0745, 1.668, -0.014]
    // A thin shell hollowed from outside: the smaller ball sits 0.0087 further out, so the side
    // towards the head stays closed.
    const shell = without(
      ball(at, [0.0085, 0.03, 0.0175], [-12, -16, 6]),
      ball([0.0832, 1.67, -0.009], [0.0055, 0.0195, 0.0105], [-12, -16, 6]),
      0.004,
    )
    this.#pair(shell, 0.008)
  }
}

/** The shoe's rubber edge: upright, as wide all the way up. */
function soleAt(x: number): Shape {
  // Three round spots along the foot, heel to toes; the tube gives only the outline, its height is
  // not used.
  const print = tube([x, 0, -0.034, 0.038], [x + 0.002, 0, 0.03, 0.036], [x + 0.008, 0, 0.1, 0.046])
  const [middle, half, round] = [0.0135, 0.0135, 0.005]
  return {
    ...print,
    thin: half,
    // The outline is measured at height zero whatever the height of the point, which makes the
    // wall upright. Both distances are drawn in by `round` and the result is let out again, so the
    // edges are rounded. In the middle of the sole at a height of 0.027, `above` is 0.005, and
    // less 0.005 that gives 0: exactly the surface.
    distance(px, py, pz) {
      const [aside, above] = [print.distance(px, 0, pz) + round, Math.abs(py - middle) - half + round]
      return Math.hypot(Math.max(aside, 0), Math.max(above, 0)) + Math.min(Math.max(aside, above), 0) - round
    },
  }
}

/** Upper and lower lip. */
export function lipsOf(size: number): [Shape, Shape] {
  // `size` moves the corners of the mouth only; the middle keeps its shape, so a narrower mouth
  // has equally full lips.
  const upper = tube(
    [-0.0255 * size, 1.6098, 0.0755, 0.0016],
    [-0.01, 1.6114, 0.0856, 0.0036],
    [0, 1.61, 0.087, 0.0035],
    [0.01, 1.6114, 0.0856, 0.0036],
    [0.0255 * size, 1.6098, 0.0755, 0.0016],
  )
  const lower = tube(
    [-0.024 * size, 1.6082, 0.0755, 0.0014],
    [-0.01, 1.6026, 0.0845, 0.0044],
    [0.01, 1.6026, 0.0845, 0.0044],
    [0.024 * size, 1.6082, 0.0755, 0.0014],
  )
  return [upper, lower]
}

/**
 * Where there is underwear: trunks, and for her a top without straps. It hides under the smallest vest, and its edges
 * are soft and far apart, since the points of the body know no more than how far away they are.
 */
export function underwearOf(sex: Sex): Shape {
  // The regions have no front or back and go on through the body, so they have no finite bounds to
  // offer.
  const reach = { centre: [0, 1, 0] as Vec, reach: Infinity, thin: Infinity }
  // The largest of the three decides, and it is negative inside. At a height of 0.9 and 0.1 aside
  // they are -0.14, -0.1 and -0.2, so the point lies 0.1 inside.
  if (sex === 'man') return { ...reach, distance: (x, y) => Math.max(0.76 - y, y - 1, Math.abs(x) - 0.3) }
  return {
    ...reach,
    distance(x, y) {
      const side = Math.abs(x)
      // The lower edge climbs outward, from 0.86 in the middle to 0.9 at 0.16 aside, and so leaves
      // the legs free.
      const trunks = Math.max(0.86 + side * 0.25 - y, y - 0.98, side - 0.3)
      // The edges of the step are given in reverse, so it falls outward: the top reaches 1.35 up
      // to 0.06 from the middle and 1.28 beyond 0.112.
      const edge = mix(1.28, 1.35, smoothstep(0.112, 0.06, side))
      // The smaller value wins, which unites the two pieces; inside each, the largest limit
      // counts.
      return Math.min(trunks, Math.max(1.205 - y, y - edge, side - 0.19))
    },
  }
}

/** Which bone moves what. */
export function holds(): Hold[] {
  const { spine, chest, neck, head, shoulder, elbow, wrist, hip, knee, ankle } = joint
  // A straight rod of even thickness between two points.
  const span = (from: Vec, to: Vec, radius: number) => tube([...from, radius], [...to, radius])
  // Shapes stop short of the joints on purpose. The bones along the middle line stand alone and
  // need no mirrored partner.
  const single: [string, Shape][] = [
    ['hips', block([0, 0.955, -0.01], [0.3, 0.14, 0.2], 0.05)],
    ['spine', span([0, spine[1] + 0.03, -0.01], [0, chest[1] - 0.03, -0.01], 0.12)],
    ['chest', block([0, 1.345, -0.015], [0.27, 0.2, 0.2], 0.06)],
    ['neck', span([0, neck[1] - 0.02, -0.004], [0, head[1] - 0.01, 0], 0.055)],
    ['head', ball([0, 1.68, 0.01], [0.09, 0.12, 0.11])],
  ]
  // Written for the left side, where x is positive. The upper arm ends 0.025 before the elbow and
  // the forearm begins 0.025 after it, so 5 centimetres of the bend belong firmly to neither.
  const paired: [string, Shape][] = [
    ['arm', span([shoulder[0] + 0.045, 1.44, -0.012], [elbow[0] - 0.025, 1.44, -0.012], 0.04)],
    ['arm2', span([elbow[0] + 0.025, 1.44, -0.012], [wrist[0] - 0.01, 1.44, -0.01], 0.035)],
    ['hand', span([wrist[0] + 0.03, 1.435, -0.008], [wrist[0] + 0.17, 1.43, -0.008], 0.045)],
    ['leg', span([hip[0], hip[1] - 0.09, 0], [knee[0], knee[1] + 0.03, 0], 0.06)],
    ['leg2', span([knee[0], knee[1] - 0.03, 0], [ankle[0], ankle[1] + 0.03, -0.02], 0.045)],
    ['foot', block([ankle[0], 0.04, 0.03], [0.1, 0.08, 0.25], 0.02)],
  ]
  // A pair yields two holds from one shape, the right one mirrored. The names with L and R have to
  // exist in the skeleton.
  return [
    ...single.map(([name, shape]) => ({ joint: jointNamed(name), shape })),
    ...paired.flatMap(([name, shape]) => [
      { joint: jointNamed(`${name}L`), shape },
      { joint: jointNamed(`${name}R`), shape: mirror(shape) },
    ]),
  ]
}
