/** The drums and their rhythms. */
import { endAt, noiseBurst, type Workshop } from './sources.ts'

type Drum = keyof typeof DRUMS
export type Groove = 'battle' | 'drive' | 'pop' | 'march' | 'sneak' | 'shuffle' | 'light' | 'soft' | 'none'

const EVERY = [0, 1, 2, 3, 4, 5, 6, 7]
const EVEN = [0, 2, 4, 6]
const ODD = [1, 3, 5, 7]

/** What beats on which eighths of a bar, and how loud; 7.5 is the sixteenth before the next bar. */
export const GROOVES: Record<
  Groove,
  readonly (readonly [Drum, eighths: readonly number[], volume: number])[]
> = {
  battle: [
    ['kick', EVEN, 1],
    ['snare', [2, 6], 1],
    ['snare', [7.5], 0.5],
    ['hat', EVERY, 0.5],
  ],
  drive: [
    ['kick', EVEN, 1],
    ['snare', [2, 6], 1],
    ['hat', EVERY, 0.5],
  ],
  pop: [
    ['kick', [0, 3, 4], 1],
    ['snare', [2, 6], 0.8],
    ['hat', ODD, 0.4],
  ],
  march: [
    ['kick', [0, 4], 1],
    ['snare', ODD, 0.45],
  ],
  sneak: [
    ['kick', [0, 5], 0.7],
    ['snare', [4], 0.4],
    ['hat', EVEN, 0.3],
  ],
  shuffle: [
    ['kick', [0, 4], 0.8],
    ['snare', [2, 6], 0.5],
    ['hat', EVERY, 0.3],
  ],
  light: [
    ['kick', [0, 4], 0.6],
    ['hat', ODD, 0.25],
  ],
  soft: [
    ['kick', [0], 0.4],
    ['hat', [4], 0.2],
  ],
  none: [],
}

type Beat = (workshop: Workshop, start: number, volume: number, output: AudioNode) => void

const kick: Beat = ({ ctx }, start, volume, output) => {
  const skin = ctx.createOscillator()
  skin.frequency.setValueAtTime(140, start)
  skin.frequency.exponentialRampToValueAtTime(42, start + 0.12)
  const gain = ctx.createGain()
  gain.gain.setValueAtTime(0.32 * volume, start)
  gain.gain.exponentialRampToValueAtTime(0.001, start + 0.22)
  skin.connect(gain).connect(output)
  skin.start(start)
  endAt(start + 0.25, skin, gain)
}

const noisy =
  (filter: BiquadFilterType, frequency: number, loudness: number, length: number): Beat =>
  (workshop, start, volume, output) => {
    const burst = { filter, frequency, volume: loudness * volume, length, stop: 0.2 }
    noiseBurst(workshop, burst, start, output)
  }

export const DRUMS = {
  kick,
  snare: noisy('bandpass', 1800, 0.16, 0.16),
  hat: noisy('highpass', 7000, 0.05, 0.05),
} satisfies Record<string, Beat>
