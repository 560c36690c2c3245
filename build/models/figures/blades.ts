/** Swords and daggers. */
import { item } from '../core/item.ts'
import { lathe, slab } from '../core/solids.ts'

/** A straight sword; its guard is a pair of wings. */
export const swordA = item('sword_A', figure => {
  // The origin lies inside the grip, with the blade pointing up along y. The other blades here
  // keep to the same layout.
  const sword = figure.bone('sword', [0, 0, 0])
  const blade = [
    [-0.044, 0.09],
    [0.044, 0.09],
    [0.041, 0.66],
    [0, 0.78],
    [-0.041, 0.66],
  ] as const
  sword.solid(slab(blade, { at: [0, 0, 0], thick: 0.028, bevel: 0.036 }), 'silver')
  // One wing is written out and the other comes from flipping x. The flipped outline therefore
  // runs round in the opposite direction.
  for (const side of [1, -1]) {
    // It begins and ends at x 0, so the two halves meet in the middle.
    const wing = [
      [0, 0.06],
      [0.075, 0.07],
      [0.135, 0.115],
      [0.12, 0.07],
      [0.095, 0.055],
      [0.1, 0.035],
      [0.065, 0.04],
      [0.06, 0.02],
      [0, 0.03],
    ].map(([x, y]): [number, number] => [x! * side, y!])
    sword.solid(slab(wing, { at: [0, 0.02, 0], thick: 0.035 }), 'gold')
  }
  // Radius and height for each ring, from the bottom up; the two bulges make a waist for the hand.
  const grip = [
    [0.017, -0.075],
    [0.021, -0.02],
    [0.019, 0.02],
    [0.021, 0.06],
  ] as const
  sword.solid(lathe(grip, { at: [0, 0, 0], sides: 8 }), 'hide')
  // The pommel's top ring is at -0.075, exactly where the grip ends, so moving one means moving
  // the other.
  sword.solid(
    lathe(
      [
        [0.014, -0.135],
        [0.032, -0.115],
        [0.032, -0.095],
        [0.014, -0.075],
      ],
      { at: [0, 0, 0], sides: 8 },
    ),
    'gold',
  )
})

/** For walls and champions: a broad leaf of steel with the sun in its guard. */
export const swordC = item('sword_C', figure => {
  const sword = figure.bone('sword', [0, 0, 0])
  // Narrowest above the guard, 0.046 at 0.3, and widest at 0.6 with 0.072 before it runs to the
  // point.
  const blade = [
    [-0.05, 0.1],
    [0.05, 0.1],
    [0.046, 0.3],
    [0.072, 0.6],
    [0.062, 0.74],
    [0, 0.9],
    [-0.062, 0.74],
    [-0.072, 0.6],
    [-0.046, 0.3],
  ] as const
  sword.solid(slab(blade, { at: [0, 0, 0], thick: 0.032, bevel: 0.036 }), 'silver')
  // Thicker than the blade, 0.04 against 0.032, so the gold stands 0.004 proud on either face. At
  // equal thickness the two surfaces would coincide.
  sword.solid(
    slab(
      [
        [-0.01, 0.12],
        [0.01, 0.12],
        [0.007, 0.52],
        [0, 0.56],
        [-0.007, 0.52],
      ],
      { at: [0, 0, 0], thick: 0.04 },
    ),
    'gold',
  )
  // The middle of its upper edge is at 0.1, the height at which the blade starts, and the ends
  // sweep up to 0.12.
  const guard = [
    [-0.16, 0.1],
    [-0.13, 0.062],
    [0, 0.05],
    [0.13, 0.062],
    [0.16, 0.1],
    [0.15, 0.12],
    [0.1, 0.1],
    [0, 0.1],
    [-0.1, 0.1],
    [-0.15, 0.12],
  ] as const
  sword.solid(slab(guard, { at: [0, 0, 0], thick: 0.04 }), 'gold')
  // Turned by 90 degrees, the axis points through the guard. The sun is 0.068 deep in a guard of
  // 0.04 and so shows 0.014 on each side.
  sword.solid(
    lathe(
      [
        [0.034, -0.034],
        [0.026, -0.03],
        [0.026, 0.03],
        [0.034, 0.034],
      ],
      { at: [0, 0.078, 0], turn: [90, 0, 0], sides: 8 },
    ),
    'red',
  )
  // The grip ends at 0.055, slightly inside the guard, which begins at 0.05 in the middle, so no
  // gap opens between them.
  sword.solid(
    lathe(
      [
        [0.018, -0.1],
        [0.022, -0.03],
        [0.019, 0.01],
        [0.022, 0.055],
      ],
      { at: [0, 0, 0], sides: 8 },
    ),
    'navy',
  )
  // The radius of 0 closes the pommel to a point at the bottom.
  sword.solid(
    lathe(
      [
        [0, -0.175],
        [0.034, -0.14],
        [0.016, -0.1],
      ],
      { at: [0, 0, 0], sides: 6 },
    ),
    'gold',
  )
})

/** Short and a little bent, since it also opens chests. */
export const daggerA = item('dagger_A', figure => {
  const dagger = figure.bone('dagger', [0, 0, 0])
  // The bend comes from uneven sides: the middle of the blade moves from x 0.001 at the guard to
  // 0.012 at 0.18 and 0.015 at 0.27, and the tip comes back to 0.006.
  const blade = [
    [-0.03, 0.07],
    [0.032, 0.07],
    [0.044, 0.18],
    [0.038, 0.27],
    [0.006, 0.36],
    [-0.008, 0.27],
    [-0.02, 0.18],
  ] as const
  dagger.solid(slab(blade, { at: [0, 0, 0], thick: 0.02, bevel: 0.02 }), 'silver')
  const guard = [
    [-0.06, 0.045],
    [0.045, 0.045],
    [0.07, 0.065],
    [0.045, 0.075],
    [-0.045, 0.072],
  ] as const
  dagger.solid(slab(guard, { at: [0, 0, 0], thick: 0.034 }), 'bronze')
  dagger.solid(
    lathe(
      [
        [0.016, -0.075],
        [0.02, -0.02],
        [0.018, 0.02],
        [0.019, 0.05],
      ],
      { at: [0, 0, 0], sides: 7 },
    ),
    'wine',
  )
  // Its top ring at -0.07 overlaps the grip, which ends at -0.075.
  dagger.solid(
    lathe(
      [
        [0.012, -0.1],
        [0.024, -0.088],
        [0.016, -0.07],
      ],
      { at: [0, 0, 0], sides: 7 },
    ),
    'bronze',
  )
})
