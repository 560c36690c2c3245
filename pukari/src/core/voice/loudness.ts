/** How loud a tone seems that passes a band, so that a soft low voice carries as far as a bright high one. */
type Wave = 'square' | 'sawtooth' | 'triangle'

/** Amplitude of a wave's nth overtone, the fundamental being the first. */
const overtone: Record<Wave, (n: number) => number> = {
  sawtooth: n => 2 / Math.PI / n,
  square: n => (n % 2 ? 4 / Math.PI / n : 0),
  triangle: n => (n % 2 ? 8 / Math.PI ** 2 / n ** 2 : 0),
}

const overtones = 24

export interface Band {
  /** Its middle, in Hz. */
  readonly frequency: number
  readonly q: number
}

export function loudness(wave: Wave, frequency: number, band: Band): number {
  let power = 0
  for (let n = 1; n <= overtones; n++) {
    const hz = n * frequency
    const off = band.q * (hz / band.frequency - band.frequency / hz)
    power += (overtone[wave](n) * ear(hz)) ** 2 / (1 + off ** 2)
  }
  return Math.sqrt(power)
}

/** Ears and small speakers lose what is low. */
const ear = (hz: number) => hz ** 2 / (hz ** 2 + 330 ** 2)
