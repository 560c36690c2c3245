/** Ears of all kinds. */
import { times } from '../colour.ts'
import type { Frame } from './frame.ts'
import type { Sculpture } from './sculpture.ts'
import { type Place, shoot, type TubeOptions } from './solids.ts'
import type { Traits } from './traits.ts'

/**
 * Sets a mirrored pair of ears on the head, or returns at once when the traits name no kind. Each
 * side finds its spot on the skin, makes a pivot there and hangs its shapes on that pivot, so they
 * are measured from the root of the ear. Lengths are shares of the head radius, and `e` changes
 * only the height.
 */
export function growEars(body: Sculpture, traits: Traits, { headRadius: r }: Frame): void {
  const { features, main, accent, belly, proportions } = traits
  if (!features.ears) return
  const e = proportions.ear
  for (const [name, x] of [
    ['earL', 1],
    ['earR', -1],
  ] as const) {
    const { at } = body.skinAt('head', [x * 0.62 * r, 0.85 * r, -0.1 * r])
    body.pivot(name, 'head', at.toArray())
    /** The ear, and a paler one within. */
    const ear = (
      way: Place,
      radii: readonly number[],
      inner: number,
      options: TubeOptions & { bend?: Place } = {},
    ) => {
      const scaled = way.map(length => length * r) as unknown as Place
      const widths = radii.map(radius => radius * r)
      // The root lies 12% of the way behind the pivot, so that the base is sunk in the head.
      const root: Place = [-scaled[0] * 0.12, -scaled[1] * 0.12, 0]
      // The scaled bend must come after the options, or their unscaled one would win.
      const shape = {
        flat: 0.42,
        sides: 8,
        ...options,
        ...(options.bend && { bend: options.bend.map(b => b * r) as unknown as Place }),
      }
      body.hard(name, shoot(root, scaled, widths, shape), main)
      // The paler ear starts 8% along and 0.075 r in front, or the outer one would hide it.
      const inside: Place = [scaled[0] * 0.08, scaled[1] * 0.08, 0.075 * r]
      const shorter = scaled.map(length => length * 0.72) as unknown as Place
      const slimmer = widths.map(width => width * 0.62)
      body.hard(name, shoot(inside, shorter, slimmer, { ...shape, flat: 0.38, sides: 6, steps: 1 }), inner, {
        hasNoEdge: true,
      })
    }
    if (features.ears === 'long') {
      ear([x * 0.42, 1.5 * e, -0.12], [0.13, 0.21, 0.22, 0.1], belly, {
        bend: [x * 0.25, -0.25, 0],
        flat: 0.45,
      })
    } else if (features.ears === 'round') {
      ear([x * 0.16, 0.3 * e, 0], [0.27, 0.34, 0.2], belly, { flat: 0.45 })
    } else if (features.ears === 'tuft') {
      ear([x * 0.36, 0.85 * e, -0.05], [0.27, 0.27, 0.17, 0.004], times(main, 0.7))
      // The tufts start at 0.62 of the height scale, inside an ear that reaches 0.85.
      const tip: Place = [x * 0.27 * r, 0.62 * e * r, -0.03 * r]
      for (const way of [-0.12, 0.14]) {
        body.hard(
          name,
          shoot(tip, [(x * 0.1 + way) * r, 0.42 * r, 0], [0.05 * r, 0.07 * r, 0.002], { sides: 6, steps: 1 }),
          accent,
        )
      }
    } else ear([x * 0.34, 0.8 * e, -0.04], [0.28, 0.29, 0.18, 0.004], belly)
  }
}
