/** Shields. */
import { item } from '../core/item.ts'
import type { Bone } from '../core/sketch.ts'
import { lathe, slab } from '../core/solids.ts'
import { curve } from '../core/vector.ts'

/**
 * Corners in order round the edge. The first is not repeated at the end.
 */
type Outline = readonly (readonly [x: number, y: number])[]

/**
 * Shrinks or grows an outline about a chosen point, which itself stays put. With 0.86 about [0,
 * 0.02], the heater's top goes from 0.27 to 0.235 and its tip from -0.31 to about -0.264.
 */
const scaled = (outline: Outline, by: number, [x, y]: readonly [number, number] = [0, 0]): Outline =>
  outline.map(([px, py]) => [x + (px - x) * by, y + (py - y) * by])

/**
 * The first corner is at the top, [0, radius], because sine goes to x and cosine to y; the next
 * ones go towards positive x. `i` stops before `corners`, so the start does not come twice.
 */
const round = (radius: number, corners: number): Outline =>
  Array.from({ length: corners }, (_, i) => {
    const angle = (i / corners) * 2 * Math.PI
    return [Math.sin(angle) * radius, Math.cos(angle) * radius]
  })

/** The board lies before the knuckles of the hand that holds the bar. */
const board = 0.1

/**
 * The grip stands upright on the bone's origin, so the bone's place is where the hand closes. All
 * three shields share it.
 */
function bar(shield: Bone): void {
  shield.solid(
    lathe(
      [
        [0.016, -0.1],
        [0.016, 0.1],
      ],
      { at: [0, 0, 0], sides: 6 },
    ),
    'hide',
  )
  // The two posts start near the grip's ends and reach forwards to the board.
  for (const y of [-0.1, 0.1])
    shield.solid(
      slab(
        [
          [-0.02, -0.014],
          [0.02, -0.014],
          [0.02, 0.014],
          [-0.02, 0.014],
        ],
        { at: [0, y, 0.04], thick: 0.1 },
      ),
      'hide',
    )
}

/**
 * The list begins and ends at the upper corners, both at y 0.27, so the edge that closes it is the
 * flat top.
 */
const heater = curve(
  [
    [-0.24, 0.27],
    [-0.23, 0.03],
    [-0.14, -0.17],
    [0, -0.31],
    [0.14, -0.17],
    [0.23, 0.03],
    [0.24, 0.27],
  ] as const,
  2,
)

/** A sun with a face, like the visor above its bearer's. */
export const shieldA = item('shield_A', figure => {
  const shield = figure.bone('shield', [0, 0, 0])
  bar(shield)
  // Sixteen corners taken in turn at 0.085 and 0.145 give a star of eight rays. The number of
  // corners must stay even, or two short ones would meet where the ring closes.
  const rays = round(1, 16).map(([x, y], i): [number, number] => {
    const r = i % 2 === 0 ? 0.085 : 0.145
    return [x * r, y * r]
  })
  const sun = 0.04
  // Layers from back to front: each starts further out than the last, so it shows, and the red
  // board is smaller, so the silver remains as a rim.
  shield.solid(slab(heater, { at: [0, 0, board], thick: 0.045, bevel: 0.014 }), 'silver')
  shield.solid(slab(scaled(heater, 0.86, [0, 0.02]), { at: [0, 0, board + 0.015], thick: 0.034 }), 'red')
  shield.solid(slab(rays, { at: [0, sun, board + 0.03], thick: 0.02, turn: [0, 0, 9] }), 'gold')
  const face = [
    [0.082, 0],
    [0.07, 0.02],
    [0.045, 0.027],
  ] as const
  // Turned by 90 degrees, the profile's height points forwards. The face therefore bulges from
  // board + 0.035 to board + 0.062, and the eyes and smile below are set to about that depth so
  // they show on it.
  shield.solid(lathe(face, { at: [0, sun, board + 0.035], turn: [90, 0, 0], sides: 12 }), 'gold')
  const eye = [
    [-0.009, -0.014],
    [0.009, -0.014],
    [0.009, 0.014],
    [-0.009, 0.014],
  ] as const
  for (const x of [-0.027, 0.027])
    shield.solid(slab(eye, { at: [x, sun + 0.014, board + 0.06], thick: 0.01 }), 'coal')
  const smile = [
    [-0.034, 0.006],
    [0, -0.006],
    [0.034, 0.006],
    [0.018, -0.014],
    [-0.018, -0.014],
  ] as const
  shield.solid(slab(smile, { at: [0, sun - 0.02, board + 0.058], thick: 0.01 }), 'coal')
})

const tower: Outline = [
  [-0.2, 0.3],
  [0, 0.345],
  [0.2, 0.3],
  [0.225, 0],
  [0.16, -0.27],
  [0, -0.37],
  [-0.16, -0.27],
  [-0.225, 0],
]
/**
 * Both the crest that curls back over itself and the water below it, as one closed outline; the
 * last argument is given so that the curve also runs smoothly through the start.
 */
const wave = curve(
  [
    [-0.175, -0.09],
    [-0.1, -0.03],
    [-0.02, -0.07],
    [0.06, -0.02],
    [0.13, 0.05],
    [0.09, 0.11],
    [0.03, 0.1],
    [0.05, 0.17],
    [0.14, 0.16],
    [0.185, 0.07],
    [0.185, -0.06],
    [0.14, -0.2],
    [0, -0.29],
    [-0.14, -0.2],
  ] as const,
  2,
  true,
)

/** A wave about to break over the star. */
export const shieldB = item('shield_B', figure => {
  const shield = figure.bone('shield', [0, 0, 0])
  bar(shield)
  shield.solid(slab(tower, { at: [0, 0, board], thick: 0.045, bevel: 0.014 }), 'bronze')
  shield.solid(slab(scaled(tower, 0.88), { at: [0, 0, board + 0.014], thick: 0.034 }), 'navy')
  shield.solid(slab(wave, { at: [0, 0, board + 0.03], thick: 0.02 }), 'cream')
  // Ten corners, the even ones at 0.05 and the odd ones at 0.024, make five points. The first
  // corner is at the top, so the star stands upright.
  const star = round(1, 10).map(([x, y], i): [number, number] => [
    x * (i % 2 ? 0.024 : 0.05),
    y * (i % 2 ? 0.024 : 0.05),
  ])
  shield.solid(slab(star, { at: [-0.07, 0.15, board + 0.034], thick: 0.02 }), 'gold')
})

/** Planks, and the paw of a friend who signed them. */
export const shieldC = item('shield_C', figure => {
  const shield = figure.bone('shield', [0, 0, 0])
  bar(shield)
  shield.solid(slab(round(0.29, 18), { at: [0, 0, board - 0.004], thick: 0.04, bevel: 0.012 }), 'iron')
  const reach = 0.255
  // Five planks of 0.102 make 0.51, twice the reach. Each gives up 0.002 at either side, so a gap
  // of 0.004 lets the iron show: the middle one runs from -0.049 to 0.049.
  for (const [i, dye] of (['wood', 'tan', 'wood', 'tan', 'wood'] as const).entries()) {
    const [left, right] = [-reach + i * 0.102 + 0.002, -reach + (i + 1) * 0.102 - 0.002]
    // Half the plank's length at x, from the circle of radius `reach`, with 0.012 added. At the
    // middle that is 0.267, which leaves an iron rim inside 0.29. The max keeps the root from
    // becoming NaN should an edge ever lie outside the circle.
    const height = (x: number) => Math.sqrt(Math.max(0, reach * reach - x * x)) + 0.012
    const middle = (left + right) / 2
    const plank: Outline = [
      [left, -height(left)],
      [middle, -height(middle)],
      [right, -height(right)],
      [right, height(right)],
      [middle, height(middle)],
      [left, height(left)],
    ]
    shield.solid(slab(plank, { at: [0, 0, board + 0.012], thick: 0.034 }), dye)
  }
  // Thickness and tilt are shared by palm and toes, so the print stays one paw.
  const pad = { thick: 0.012, turn: [0, 0, -12] } as const
  const palm = curve(
    [
      [-0.075, -0.02],
      [-0.05, -0.075],
      [0, -0.06],
      [0.05, -0.075],
      [0.075, -0.02],
      [0.04, 0.03],
      [-0.04, 0.03],
    ] as const,
    2,
    true,
  )
  shield.solid(slab(palm, { at: [0, -0.03, board + 0.03], ...pad }), 'wine')
  // These places already carry the tilt: the outer toe on the right sits at 0.01 and the one on
  // the left at 0.04.
  for (const [x, y] of [
    [-0.098, 0.04],
    [-0.03, 0.098],
    [0.055, 0.085],
    [0.105, 0.01],
  ] as const)
    shield.solid(slab(scaled(round(0.029, 7), 1), { at: [x, y, board + 0.03], ...pad }), 'wine')
})
