/** Axes, staffs and other things with long handles. */
import { item } from '../core/item.ts'
import type { Bone } from '../core/sketch.ts'
import { lathe, slab } from '../core/solids.ts'

type Outline = readonly (readonly [x: number, y: number])[]

/** A wooden shaft with a wrapping where the hand goes. */
function shaft(thing: Bone, low: number, high: number, thick = 0.019, wood = 'wood'): void {
  // Profiles are pairs of radius and height. Few sides keep the handle faceted, and all three
  // layers use the same number so that their facets line up.
  const [at, sides] = [[0, 0, 0] as const, 7]
  thing.solid(
    lathe(
      [
        [thick, low],
        [thick, high],
      ],
      { at, sides },
    ),
    wood,
  )
  // Height 0 is where the hand holds, so every handle here must reach from below −0.09 to above
  // 0.09. The wrapping is 0.004 wider than the wood, or their faces would coincide.
  thing.solid(
    lathe(
      [
        [thick + 0.004, -0.09],
        [thick + 0.004, 0.09],
      ],
      { at, sides },
    ),
    'hide',
  )
  // The cap starts 0.006 below the wood and thus covers its end; for a shaft from −0.36 it spans
  // −0.366 to −0.31.
  thing.solid(
    lathe(
      [
        [thick + 0.002, low - 0.006],
        [thick + 0.006, low + 0.012],
        [thick + 0.006, low + 0.05],
      ],
      { at, sides },
    ),
    'iron',
  )
}

/** A bearded axe with a notch that has a story. */
export const axeA = item('axe_A', figure => {
  const axe = figure.bone('axe', [0, 0, 0])
  shaft(axe, -0.36, 0.47)
  // Goes round the head with the blade at negative x. The point at −0.228 between −0.255 and
  // −0.257 is the notch, nearly 0.03 deep.
  const head: Outline = [
    [0.04, 0.31],
    [-0.04, 0.31],
    [-0.11, 0.26],
    [-0.18, 0.14],
    [-0.24, 0.24],
    [-0.255, 0.32],
    [-0.228, 0.338],
    [-0.257, 0.357],
    [-0.235, 0.49],
    [-0.11, 0.435],
    [-0.04, 0.43],
    [0.04, 0.43],
    [0.085, 0.37],
  ]
  axe.solid(slab(head, { at: [0, 0, 0], thick: 0.062, bevel: 0.024 }), 'steel')
  // The collar must be wider than half the thickness of the steel, 0.031, to show in front of it.
  axe.solid(
    lathe(
      [
        [0.034, 0.295],
        [0.038, 0.305],
        [0.038, 0.44],
        [0.034, 0.45],
      ],
      { at: [0, 0, 0], sides: 8 },
    ),
    'bronze',
  )
  axe.solid(
    lathe(
      [
        [0.024, 0.465],
        [0.018, 0.49],
      ],
      { at: [0, 0, 0], sides: 7 },
    ),
    'bronze',
  )
})

/** Heavy, but it means well. */
export const hammerA = item('hammer_A', figure => {
  const hammer = figure.bone('hammer', [0, 0, 0])
  shaft(hammer, -0.36, 0.4, 0.021)
  // Lays the axis of a lathe along x, so the heights in the profile of the stone become its length
  // from −0.16 to 0.16.
  const turn = [0, 0, 90] as const
  const stone = [
    [0.068, -0.16],
    [0.085, -0.14],
    [0.078, 0],
    [0.085, 0.14],
    [0.068, 0.16],
  ] as const
  hammer.solid(lathe(stone, { at: [0, 0.42, 0], turn, sides: 8 }), 'iron')
  // At 0.085 from the middle the stone has a radius of about 0.082, so bands of 0.087 stand out a
  // little.
  for (const x of [-0.085, 0.085])
    hammer.solid(
      lathe(
        [
          [0.087, -0.016],
          [0.087, 0.016],
        ],
        { at: [x, 0.42, 0], turn, sides: 8 },
      ),
      'gold',
    )
  hammer.solid(
    lathe(
      [
        [0.03, 0.49],
        [0.036, 0.505],
        [0.018, 0.53],
      ],
      { at: [0, 0, 0], sides: 7 },
    ),
    'gold',
  )
  const heart: Outline = [
    [0, -0.045],
    [0.045, 0.005],
    [0.04, 0.034],
    [0.02, 0.042],
    [0, 0.025],
    [-0.02, 0.042],
    [-0.04, 0.034],
    [-0.045, 0.005],
  ]
  // One heart for each face: it spans 0.069 to 0.083 from the axis, so its back sinks into the
  // stone, whose waist measures 0.078, and its front stays visible.
  for (const z of [-0.076, 0.076]) hammer.solid(slab(heart, { at: [0, 0.42, z], thick: 0.014 }), 'gold')
})

/**
 * The hand holds it at height 0, with 1.04 of the shaft below and the point at 1.18 above.
 */
export const spearA = item('spear_A', figure => {
  const spear = figure.bone('spear', [0, 0, 0])
  shaft(spear, -1.04, 0.82, 0.018)
  const tip: Outline = [
    [-0.02, 0.82],
    [0.02, 0.82],
    [0.075, 0.94],
    [0.055, 1.03],
    [0, 1.18],
    [-0.055, 1.03],
    [-0.075, 0.94],
  ]
  spear.solid(slab(tip, { at: [0, 0, 0], thick: 0.03, bevel: 0.028 }), 'silver')
  // Covers the seam at 0.82, where the wood ends and the tip begins.
  spear.solid(
    lathe(
      [
        [0.023, 0.73],
        [0.029, 0.75],
        [0.024, 0.84],
      ],
      { at: [0, 0, 0], sides: 7 },
    ),
    'bronze',
  )
  const ribbon: Outline = [
    [0.01, 0.745],
    [0.01, 0.715],
    [0.07, 0.66],
    [0.085, 0.57],
    [0.11, 0.6],
    [0.125, 0.565],
    [0.115, 0.68],
    [0.06, 0.74],
  ]
  spear.solid(slab(ribbon, { at: [0, 0, 0], thick: 0.008 }), 'red')
  // The same ribbon again, turned about the shaft for a second loose end and set 0.01 lower, so
  // that the two don't look like copies.
  spear.solid(slab(ribbon, { at: [0, -0.01, 0], thick: 0.008, turn: [0, 130, 0] }), 'red')
})

/** An axe, a spear and a hook: whoever designed it couldn't decide. */
export const halberd = item('halberd', figure => {
  const pole = figure.bone('halberd', [0, 0, 0])
  shaft(pole, -1.04, 0.8, 0.02, 'chestnut')
  // Axe and hook start at the surface of the shaft, 0.02 from its axis; the gold collar further
  // down hides both seams, so their inner edges have to stay between 0.6 and 0.8.
  const axe: Outline = [
    [0.02, 0.62],
    [0.09, 0.59],
    [0.18, 0.48],
    [0.245, 0.58],
    [0.265, 0.69],
    [0.245, 0.8],
    [0.18, 0.9],
    [0.09, 0.78],
    [0.02, 0.75],
  ]
  const hook: Outline = [
    [-0.02, 0.73],
    [-0.12, 0.75],
    [-0.2, 0.63],
    [-0.12, 0.68],
    [-0.02, 0.65],
  ]
  const point: Outline = [
    [-0.024, 0.78],
    [0.024, 0.78],
    [0.046, 0.88],
    [0, 1.14],
    [-0.046, 0.88],
  ]
  pole.solid(slab(axe, { at: [0, 0, 0], thick: 0.036, bevel: 0.018 }), 'silver')
  pole.solid(slab(hook, { at: [0, 0, 0], thick: 0.032, bevel: 0.012 }), 'silver')
  pole.solid(slab(point, { at: [0, 0, 0], thick: 0.034, bevel: 0.02 }), 'silver')
  pole.solid(
    lathe(
      [
        [0.03, 0.6],
        [0.032, 0.62],
        [0.032, 0.78],
        [0.028, 0.8],
      ],
      { at: [0, 0, 0], sides: 8 },
    ),
    'gold',
  )
  pole.solid(
    lathe(
      [
        [0.024, 0.5],
        [0.05, 0.52],
        [0.024, 0.57],
      ],
      { at: [0, 0, 0], sides: 7 },
    ),
    'navy',
  )
})

/** A branch that grew round a star and won't give it back. */
export const staffA = item('staff_A', figure => {
  const staff = figure.bone('staff', [0, 0, 0])
  const at = [0, 0, 0] as const
  // Shifts the wood sideways by height. The −0.0084 cancels 0.01 · sin(1), so at height 0 the
  // shift is practically nothing and the staff stays centred in the hand.
  const sway = (y: number): [number, number] => [0.012 * Math.sin(y * 9), 0.01 * Math.sin(y * 7 + 1) - 0.0084]
  const wood = [
    [0.02, -0.55],
    [0.026, -0.5],
    [0.018, -0.25],
    [0.02, 0],
    [0.019, 0.25],
    [0.025, 0.5],
    [0.03, 0.66],
    [0.022, 0.72],
  ] as const
  staff.solid(lathe(wood, { at, sides: 7, bend: sway }), 'chestnut')
  staff.solid(
    lathe(
      [
        [0.025, -0.08],
        [0.025, 0.08],
      ],
      { at, sides: 7 },
    ),
    'navy',
  )
  // the crook: half a ring that leans over the star
  const [root] = sway(0.7)
  // Nine places from −1.7 to 2.9 radians, about 264 degrees round the star. The first lies at y
  // 0.706, inside the wood that ends at 0.72; the last hangs at the far side. Half the width
  // shrinks from 0.032 to about 0.01 on the way.
  const crook = Array.from({ length: 9 }, (_, i) => {
    const angle = -1.7 + (i / 8) * 4.6
    const [r, thick] = [0.14, 0.032 - i * 0.0028]
    const [x, y] = [root - Math.cos(angle) * r, 0.845 + Math.sin(angle) * r]
    return { x, y, thick, out: [-Math.cos(angle), Math.sin(angle)] as const }
  })
  // Follows the outer edge forwards and the inner one backwards, so the outline closes in one loop
  // instead of crossing itself.
  const outline = [
    ...crook.map(({ x, y, thick, out }): [number, number] => [x + out[0] * thick, y + out[1] * thick]),
    ...crook
      .toReversed()
      .map(({ x, y, thick, out }): [number, number] => [x - out[0] * thick, y - out[1] * thick]),
  ]
  staff.solid(slab(outline, { at, thick: 0.05, bevel: 0.01 }), 'chestnut')
  // Ten corners, 36 degrees apart, alternate between tips and hollows; the first is a tip that
  // points straight up.
  const star = Array.from({ length: 10 }, (_, i): [number, number] => {
    const [angle, r] = [(i / 5) * Math.PI, i % 2 ? 0.042 : 0.088]
    return [Math.sin(angle) * r, Math.cos(angle) * r]
  })
  // Shares its centre with the crook. The tips reach 0.088 and the crook comes no nearer than
  // 0.108, so a gap stays all round.
  staff.solid(slab(star, { at: [root, 0.845, 0], thick: 0.06, bevel: 0.022 }), 'gold')
})
