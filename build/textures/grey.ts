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
 * Takes out whatever is broader than `width` pixels: laid side by side and seen from a hill, a picture's broad lights
 * and darks would show as a plaid.
 */
export function withoutBroad(picture: Grey, width: number): Grey {
  const { size, values } = picture
  const along = blur(picture, width, 1, size)
  const broad = blur(along, width, size, 1)
  return { size, values: values.map((value, i) => value - broad.values[i]!) }
}

/** The mean of the `width` pixels around each one, along lines of step `along` that lie `across` apart. */
function blur({ size, values }: Grey, width: number, along: number, across: number): Grey {
  const means = new Float32Array(values.length)
  const half = width >> 1
  for (let line = 0; line < size; line++) {
    const at = (i: number) => line * across + ((i + size) % size) * along
    let sum = 0
    for (let i = -half; i < width - half; i++) sum += values[at(i)]!
    for (let i = 0; i < size; i++) {
      means[at(i)] = sum / width
      sum += values[at(i + width - half)]! - values[at(i - half)]!
    }
  }
  return { size, values: means }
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
