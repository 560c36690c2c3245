/** Arithmetic on colours written as 0xRRGGBB. Results stay between black and white. */

function eachChannel(compute: (shift: number) => number): number {
  const channel = (shift: number) => Math.round(Math.min(255, Math.max(0, compute(shift)))) << shift
  return channel(16) | channel(8) | channel(0)
}

/** The colour with each channel multiplied by `factor`. */
export function times(colour: number, factor: number): number {
  return eachChannel(shift => ((colour >> shift) & 255) * factor)
}

/** The colour moved towards `target`, all the way at `t` = 1. */
export function mix(colour: number, target: number, t: number): number {
  return eachChannel(shift => {
    const from = (colour >> shift) & 255
    return from + (((target >> shift) & 255) - from) * t
  })
}

/** For a 2D canvas: "#rrggbb". */
export function css(colour: number): string {
  return `#${colour.toString(16).padStart(6, '0')}`
}
