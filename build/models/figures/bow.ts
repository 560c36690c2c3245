/** The bow and its arrow. */
import { item } from '../core/item.ts'
import { lathe } from '../core/solids.ts'

/** How far the bow bends towards the archer, by height. */
const bend = (y: number): number => {
  // From 0 at the grip to 1 at either tip. The bend goes from 0.02 to -0.2; the fifth power makes
  // the tips curl back after the deepest point, about -0.204 near t 0.94.
  const t = Math.abs(y) / 0.59
  return 0.02 - 0.42 * t * t + 0.2 * t ** 5
}

export const bowA = item('bow_A_withString', figure => {
  const bow = figure.bone('bow', [0, 0, 0])
  const heights = [-0.59, -0.54, -0.45, -0.34, -0.22, -0.11, 0, 0.11, 0.22, 0.34, 0.45, 0.54, 0.59]
  // The radius tapers from 0.026 in the middle to 0.004 at the tips.
  const limbs = heights.map(y => [0.026 - 0.022 * (Math.abs(y) / 0.59) ** 2.5, y] as const)
  bow.solid(lathe(limbs, { at: [0, 0, 0], sides: 6, bend: y => [0, bend(y)] }), 'wood')
  bow.solid(
    lathe(
      [
        [0.028, -0.08],
        [0.031, 0],
        [0.028, 0.08],
      ],
      { at: [0, 0, 0.018], sides: 7 },
    ),
    'hide',
  )
  // The turn is -21 degrees above and 21 below, so the bands lean with the limbs.
  for (const y of [-0.3, 0.3])
    bow.solid(
      lathe(
        [
          [0.025, -0.03],
          [0.025, 0.03],
        ],
        { at: [0, y, bend(y)], sides: 6, turn: [y * -70, 0, 0] },
      ),
      'gold',
    )
  // The string asks the same curve for its depth, about -0.204, and so still meets the limbs at
  // 0.57 if the bend changes.
  bow.solid(
    lathe(
      [
        [0.004, -0.57],
        [0.004, 0.57],
      ],
      { at: [0, 0, bend(0.57)], sides: 4 },
    ),
    'bone',
  )
})
