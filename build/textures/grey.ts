/** Square grey pictures that repeat in both directions. */

export interface Grey {
  size: number
  /** Row by row. Around 0.5 once `level` has been applied. */
  values: Float32Array
}

export function greyOf(size: number, value: (u: number, v: number) => number): Grey {
  const values = new Float32Array(size * size)
  for (let y = 0, i = 0; y < size; y++) {
    for (let x = 0; x < size; x++, i++) values[i] = value((x + 0.5) / size, (y + 0.5) / size)
  }
  return { size, values }
}

/** Lights a relief from the upper left: slopes that face the light turn bright. `depth` is in pixels. */
export function relief({ size, values }: Grey, depth: number): Grey {
  const at = (x: number, y: number) => values[((y + size) % size) * size + ((x + size) % size)]!
  return greyOf(size, (u, v) => {
    const x = Math.floor(u * size)
    const y = Math.floor(v * size)
    const dx = (at(x + 1, y) - at(x - 1, y)) * depth
    const dy = (at(x, y + 1) - at(x, y - 1)) * depth
    return (0.75 + 0.5 * dx + 0.62 * dy) / Math.hypot(1, dx, dy)
  })
}

/** Weights pictures of one size and adds them up. */
export function blend(...layers: readonly (readonly [picture: Grey, weight: number])[]): Grey {
  const size = layers[0]![0].size
  const values = new Float32Array(size * size)
  for (const [picture, weight] of layers) {
    for (let i = 0; i < values.length; i++) values[i]! += picture.values[i]! * weight
  }
  return { size, values }
}

/**
 * Grey bytes with a mean of one half, since the picture may make what it lies on neither lighter nor darker.
 * `contrast` is the standard deviation that they get.
 */
export function level({ values }: Grey, contrast: number): Uint8Array {
  const mean = average(values)
  const spread = Math.sqrt(average(values.map(value => (value - mean) ** 2)))
  const bytes = new Uint8Array(values.length)
  // cutting off what is too bright or too dark moves the mean, so the middle is looked for
  let middle = 127.5
  for (let round = 0; round < 8; round++) {
    for (let i = 0; i < bytes.length; i++) {
      const grey = middle + ((values[i]! - mean) / spread) * contrast * 255
      bytes[i] = Math.min(255, Math.max(0, Math.round(grey)))
    }
    middle += 127.5 - average(bytes)
  }
  return bytes
}

export function average(values: Float32Array | Uint8Array): number {
  let sum = 0
  for (const value of values) sum += value
  return sum / values.length
}
