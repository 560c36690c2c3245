/** Limbs and clothes that the adventurers' outfits are put together from. */
import { swing, toTurn } from '../../core/rotation.ts'
import {
  ball,
  block,
  column,
  fluted,
  type Girth,
  half,
  hollow,
  join,
  ring,
  type Shape,
  tube,
  within,
  without,
} from '../../core/shapes.ts'
import { between, length, subtract, type Vec } from '../../core/vector.ts'
import { atGrip, type Bones, joint } from './skeleton.ts'

/** A straight piece round a limb with flat ends: sleeves, cuffs, bracers. Radii at both ends. */
export function sleeve(from: Vec, to: Vec, [r1, r2]: readonly [number, number], round = 0.008): Shape {
  const way = subtract(to, from)
  const girths: Girth[] = [
    [0, 0, 0, r1, r1],
    [0, length(way), 0, r2, r2],
  ]
  return column(from, girths, { round, turn: toTurn(swing([0, 1, 0], way)) })
}

export interface Coat {
  paint: string
  /** How low it reaches, and how wide it is there. */
  hem?: number
  flare?: number
  /** Half the width over the usual; broad people have more. */
  broad?: number
  /** How many points the hem is cut into. */
  points?: number
}

/** Cuts a hem into points, and the cloth free from the legs that show between them. */
function pointed(cloth: Shape, hem: number, points: number): Shape {
  const room: Girth[] = [
    [0, -0.02, 0, 0.112, 0.088],
    [0, 0.05, 0, 0.1, 0.08],
  ]
  const open = without(cloth, column([0, hem, 0], room))
  return within(open, fluted(half([0, hem + 0.02, 0], [0, 1, 0]), points, 0.02), 0.004)
}

/** Whatever is worn round the trunk, from the neck to the hem. */
export function coat(bones: Bones, { paint, hem = 0.312, flare = 0.123, broad = 0, points }: Coat): void {
  const { hips, spine, chest } = bones
  hips.hold(block([0, 0.35, 0], [0.2, 0.15, 0.16]))
  spine.hold(block([0, 0.455, 0], [0.2, 0.06, 0.16]))
  chest.hold(block([0, 0.55, 0], [0.2, 0.13, 0.14]))
  const girths: Girth[] = [
    [0, hem, 0.002, flare + broad, flare * 0.82],
    [0, 0.37, 0.006, 0.117 + broad, 0.095],
    [0, 0.435, 0.006, 0.115 + broad, 0.098],
    [0, 0.5, 0.002, 0.113 + broad * 1.4, 0.09],
    [0, 0.555, -0.002, 0.1 + broad * 1.3, 0.08],
    [0, 0.6, -0.002, 0.06, 0.055],
  ]
  const whole = column([0, 0, 0], girths)
  chest.add(points ? pointed(whole, hem, points) : whole, { paint, holds: false })
}

export interface Sleeves {
  upper: string
  lower: string
  /** Radii at shoulder, elbow and wrist. */
  wide?: readonly [number, number, number]
}

export function arms({ arm, arm2 }: Bones, { upper, lower, wide = [0.046, 0.038, 0.032] }: Sleeves): void {
  arm.add(tube([...joint.shoulder, wide[0]], [...joint.elbow, wide[1]]), { paint: upper, melt: 0.03 })
  // the hand begins where the sleeve ends
  arm2.add(tube([...joint.elbow, wide[1]], [...between(joint.elbow, joint.wrist, 0.78), wide[2]]), {
    paint: lower,
    melt: 0.005,
  })
}

/** A hand curled round a shaft, or about nothing; its fingers can open. */
export function hands({ hand, fingers, fingers2 }: Bones, paint: string): void {
  const heights = [0.031, 0.0105, -0.0105, -0.03]
  const row = (from: readonly [number, number], to: readonly [number, number], thick: number) =>
    join(
      0.004,
      ...heights.map((up, i) =>
        tube(
          [...atGrip(from[0], up, from[1]), thick - i * 0.0008],
          [...atGrip(to[0], up * 0.92, to[1]), thick - 0.001 - i * 0.0008],
        ),
      ),
    )
  const back = tube([...joint.wrist, 0.028], [...atGrip(0.021, 0.012, -0.008), 0.024])
  const heel = tube([...joint.wrist, 0.028], [...atGrip(0.021, -0.018, -0.008), 0.022])
  const thumb = tube(
    [...atGrip(0, 0.02, -0.03), 0.017],
    [...atGrip(-0.022, 0.036, -0.012), 0.0155],
    [...atGrip(-0.024, 0.04, 0.014), 0.013],
  )
  hand.part(join(0.012, back, heel, thumb), paint, 100)
  fingers.part(row([0.025, 0.006], [0.008, 0.038], 0.0135), paint, 66)
  fingers2.part(row([0.006, 0.039], [-0.022, 0.028], 0.0125), paint, 66)
}

/** A belt round the waist, with the buckle that trainers hang their apron under. */
export function belt({ hips }: Bones, paint: string, buckle: string, broad = 0): void {
  hips.add(ring([0, 0.428, 0.005], [0.115 + broad, 0.096], 0.011), { paint, melt: 0.003 })
  hips.part(block([0, 0.428, 0.112], [0.045, 0.036, 0.014], 0.005), buckle, 40)
}

export interface Boots {
  trousers: string
  boots: string
  /** How high they reach. */
  top?: number
  /** A rolled or furry edge at the top. */
  trim?: string
  /** Radius of the trousers at the hip and at the knee. */
  wide?: readonly [number, number]
}

export function legs(
  { hips, leg, leg2, foot }: Bones,
  { trousers, boots, top = 0.16, trim, wide = [0.054, 0.046] }: Boots,
): void {
  const { knee, ankle } = joint
  hips.add(ball([0, 0.35, 0], [0.098, 0.045, 0.072]), { paint: trousers })
  leg.add(tube([0.06, 0.325, -0.003, wide[0]], [...knee, wide[1]]), { paint: trousers, melt: 0.03 })
  leg2.add(tube([...knee, wide[1]], [...ankle, 0.036]), { paint: trousers, melt: 0.02 })
  const shaft: Girth[] = [
    [0, 0.03, 0.004, 0.042, 0.044],
    [0, 0.1, 0.006, 0.043, 0.045],
    [0, top, 0.012, 0.053, 0.055],
  ]
  leg2.add(column([ankle[0], 0, ankle[2]], shaft), { paint: boots, melt: 0.004 })
  if (trim)
    leg2.add(ring([ankle[0], top - 0.008, ankle[2] + 0.012], 0.044, 0.018), { paint: trim, melt: 0.003 })
  const shoe = within(
    ball([0.075, 0.024, 0.032], [0.05, 0.056, 0.088]),
    half([0, 0.002, 0], [0, 1, 0]),
    0.012,
  )
  foot.add(shoe, { paint: boots, melt: 0.02 })
}

/**
 * The lower half of a long robe. It belongs to the mesh of the legs: they can't come through it there, and an apron finds
 * the belt by the lower end of the upper half.
 */
export function skirt({ hips, leg }: Bones, paint: string, hem = 0.2): void {
  // gives way to the knees, half as far as these go
  hips.hold(block([0, 0.27, 0], [0.27, 0.28, 0.21]))
  leg.hold(block([0.075, 0.22, 0.01], [0.12, 0.2, 0.25]))
  const girths: Girth[] = [
    [0, hem, 0.002, 0.148, 0.121],
    [0, 0.312, 0.003, 0.129, 0.106],
    [0, 0.37, 0.006, 0.121, 0.1],
    [0, 0.424, 0.006, 0.115, 0.097],
  ]
  hips.add(column([0, 0, 0], girths), { paint, melt: 0.002, holds: false })
}

export interface CapeOptions {
  paint: string
  /** How low it reaches. */
  hem?: number
  thick?: number
  /** Shapes the cloth before it is hung on the bones. */
  cut?: (cloth: Shape) => Shape
}

/** Cloth with folds that hangs from the shoulders and swings further down. */
export function drape({ chest, cape, cape2, cape3 }: Bones, options: CapeOptions): void {
  const { paint, hem = 0.165, thick = 0.02, cut = cloth => cloth } = options
  chest.hold(block([0, 0.6, 0.02], [0.3, 0.06, 0.16]))
  cape.hold(block([0, 0.51, -0.1], [0.36, 0.12, 0.2]))
  cape2.hold(block([0, 0.39, -0.12], [0.36, 0.12, 0.24]))
  cape3.hold(block([0, 0.22, -0.14], [0.4, 0.22, 0.26]))
  const girths: Girth[] = [
    [0, 0.04, -0.025, 0.205, 0.185],
    [0, 0.17, -0.02, 0.185, 0.165],
    [0, 0.3, -0.015, 0.165, 0.145],
    [0, 0.45, -0.008, 0.14, 0.115],
    [0, 0.55, -0.002, 0.125, 0.1],
    [0, 0.6, 0, 0.085, 0.075],
  ]
  const folds = hollow(fluted(column([0, 0, 0], girths), 7, 0.014, [0.5, 0.2]), thick)
  const behind = within(folds, half([0, 0, -0.035], [0, 0.1, -1]), 0.01)
  chest.add(cut(within(behind, half([0, hem, 0], [0, 1, 0]), 0.02)), { paint, holds: false })
}
