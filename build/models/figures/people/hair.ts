/** Hair for the adventurers. */
import { fromTurn, rotate } from '../../core/rotation.ts'
import { ball, join, type Knot, type Shape, tube, without } from '../../core/shapes.ts'
import { add, radians, scale, type Vec } from '../../core/vector.ts'

/** The middle of a round head of hair, and its half width, height and depth. */
const middle: Vec = [0, 0.815, -0.012]
const reach: Vec = [0.168, 0.152, 0.16]
/** Hair grows from a whorl that lies behind the top of the head. */
const whorl = fromTurn([-24, 0, 0])

/**
 * A point of a lock: degrees down from the whorl, degrees round it from behind to the left, how far it stands off the
 * head, and the lock's radius there.
 */
export type Strand = readonly [down: number, round: number, off: number, radius: number]

const onHead = ([down, round, off, radius]: Strand): Knot => {
  const [polar, around] = [radians(down), radians(round)]
  const way = rotate(whorl, [
    Math.sin(polar) * Math.sin(around),
    Math.cos(polar),
    -Math.sin(polar) * Math.cos(around),
  ])
  const size = 1 / Math.hypot(way[0] / reach[0], way[1] / reach[1], way[2] / reach[2])
  return [...add(middle, scale(way, size + off)), radius]
}

/** A lock that lies round the head. */
export const lock = (...strands: Strand[]): Shape => tube(...strands.map(onHead))

/** All the room that hair takes without its locks; hats are made to fit it. */
export const scalp = (): Shape => join(0.05, ball(middle, reach), ball([0, 0.765, -0.03], [0.15, 0.1, 0.122]))

/** The cap of hair under all styles; `hairline` is how high the forehead reaches. */
export const mop = (hairline = 0.872): Shape =>
  without(scalp(), ball([0, hairline - 0.127, 0.17], [0.14, 0.127, 0.15]), 0.006)
