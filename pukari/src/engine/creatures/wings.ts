/** Wings for all creatures but birds, whose body plan has its own. */
import { mix, times } from '../colour.ts'
import { matrix } from '../geometry.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { type Place, plate, shoot } from './solids.ts'
import type { Traits } from './traits.ts'

/** From the shoulder to the tip, then back along four fingers. */
const BAT = [
  [0, 0],
  [0.3, 0.3],
  [0.62, 0.46],
  [0.98, 0.42],
  [0.82, 0.2],
  [0.86, -0.04],
  [0.7, 0.02],
  [0.6, -0.22],
  [0.46, -0.1],
  [0.34, -0.34],
  [0.18, -0.16],
  [0, -0.14],
] as const

/**
 * Each wing gets a pivot at the body's skin, and features.wings picks its make: two glassy blades
 * for 'insect', a plate with three bones for 'bat', five feathers for whatever else is set.
 */
export function growWings(body: Sculpture, traits: Traits, { bodyTop, lying, back }: Frame): void {
  const { plan, features, main, accent } = traits
  if (!features.wings || plan === 'bird') return
  // Needs at least one point in back: its z is read below for each plan, so an empty list would
  // throw.
  const shoulder = back[0]!
  for (const [wing, x] of [
    ['wingL', 1],
    ['wingR', -1],
  ] as const) {
    const name = plan === 'fish' ? `back${wing}` : wing
    const isLow = plan === 'quad' || plan === 'insect'
    // Only a first guess, as the pivot goes to the point that skinAt returns for it. Quads and
    // insects start at the first back point's height, the others at 0.78 of bodyTop.
    const near: Place = [
      x * lying * 0.6,
      isLow ? shoulder[1] : 0.78 * bodyTop,
      shoulder[2] - (isLow ? 0.12 : 0),
    ]
    body.pivot(name, 'body', body.skinAt('body', near).at.toArray())
    if (features.wings === 'insect') {
      const glass = mix(accent, 0xe8f6ff, 0.75)
      body.hard(
        name,
        shoot([0, -0.02, 0], [x * 0.7, 0.3, -0.26], [0.04, 0.15, 0.19, 0.1], {
          wide: [0, 0.3, 1],
          flat: 0.08,
        }),
        glass,
        { isLit: true },
      )
      body.hard(
        name,
        shoot([0, -0.03, -0.05], [x * 0.5, 0.04, -0.34], [0.03, 0.11, 0.13, 0.07], {
          wide: [0, 0.3, 1],
          flat: 0.08,
        }),
        mix(glass, accent, 0.25),
        { isLit: true },
      )
    } else if (features.wings === 'bat') {
      // Negating x alone would turn the clockwise outline round, so the mirrored points are also
      // reversed and both sides keep one winding.
      const outline = x > 0 ? BAT : BAT.map(([px, py]) => [-px, py] as const).reverse()
      const place = matrix(0, 0.02, 0, -0.15, x * 0.35, x * 0.2, 1.05)
      body.hard(name, plate(outline, 0.035, place), accent)
      const bone = times(main, 0.85)
      // Elements 0 to 2 and 4 to 6 are the matrix's x and y columns, so a bone tilts and scales
      // with the plate. The move by 0.02 is left out because the shoot starts there.
      const arm = (to: Place) => {
        const [px, py, pz] = to
        const tip = place.elements
        const way: Place = [
          tip[0]! * px + tip[4]! * py,
          tip[1]! * px + tip[5]! * py,
          tip[2]! * px + tip[6]! * py + pz,
        ]
        body.hard(name, shoot([0, 0.02, 0], way, [0.05, 0.035, 0.012], { sides: 6, steps: 1 }), bone)
      }
      arm([x * 0.96, 0.42, 0])
      arm([x * 0.84, -0.02, 0])
      arm([x * 0.58, -0.2, 0])
    } else {
      // From k = 0 to 4 the feathers shorten from 0.85 to 0.45 and fan downwards: y goes from 0.85
      // * 0.42 = 0.357 to 0.45 * -0.54 = -0.243.
      for (let k = 0; k < 5; k++) {
        const length = 0.85 - 0.1 * k
        const way: Place = [x * length * (0.85 - 0.13 * k), length * (0.42 - 0.24 * k), -0.16 - 0.05 * k]
        body.hard(
          name,
          shoot([0, 0.03 - 0.02 * k, -0.02 * k], way, [0.06, 0.12, 0.11, 0.01], {
            bend: [0, -0.1, -0.06],
            wide: [0, 1, 0.3],
            flat: 0.25,
            sides: 6,
            steps: 1,
          }),
          k % 2 ? accent : mix(main, 0xffffff, 0.45),
        )
      }
    }
  }
}
