/** Red, green and blue. */
type Tint = readonly [r: number, g: number, b: number]

export interface Grade {
  /** Strength of the glow around what is brighter than `threshold`. */
  bloom: number
  threshold: number
  sat: number
  contrast: number
  vignette: number
  /** Tints the shadows. */
  lift: Tint
  /** Tints the highlights. */
  gain: Tint
}

export type GradeName = 'day' | 'battle' | 'indoor'

export const GRADES: Readonly<Record<GradeName, Grade>> = {
  day: {
    bloom: 0.14,
    threshold: 0.96,
    sat: 1.1,
    contrast: 1.08,
    vignette: 0.5,
    lift: [0, 0.004, 0.016],
    gain: [1, 0.99, 0.96],
  },
  battle: {
    bloom: 0.18,
    threshold: 0.94,
    sat: 1.12,
    contrast: 1.1,
    vignette: 0.65,
    lift: [0, 0.004, 0.018],
    gain: [1.01, 0.99, 0.95],
  },
  indoor: {
    bloom: 0.08,
    threshold: 0.98,
    sat: 1.1,
    contrast: 1.12,
    vignette: 0.6,
    lift: [0, 0, 0],
    gain: [0.97, 0.94, 0.9],
  },
}
