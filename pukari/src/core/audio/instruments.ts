/** The voices that melodies, chords and basses are played with. */
import { endAt, modulator } from './sources.ts'

export type Instrument = 'pad' | 'bass' | 'bell' | 'pluck' | 'flute' | 'saw' | 'square'

interface Note {
  /** Hz */
  frequency: number
  /** Context time */
  start: number
  /** Seconds */
  length: number
  volume: number
}

interface Timbre {
  wave: OscillatorType
  /** Low-pass in Hz; the second value is reached at the end of the note. */
  lowpass?: readonly [number, number?]
  /** Cents to either side, drawn for each note. */
  detune?: number
  /** Frequency modulation: rate and depth in Hz; the depth falls to 1 Hz over the note when it fades. */
  modulation?: (frequency: number) => { rate: number; depth: number; fades?: boolean }
  /** How long it sounds, as a factor of the note's length. */
  rings: number
  envelope: (level: AudioParam, note: Note, end: number) => void
}

/** Struck or plucked: loud at once, then dying away. */
const struck =
  (loudness: number): Timbre['envelope'] =>
  (level, { start, volume }, end) => {
    level.setValueAtTime(volume * loudness, start)
    level.exponentialRampToValueAtTime(0.001, end)
  }

const TIMBRES: Record<Instrument, Timbre> = {
  pad: {
    wave: 'sawtooth',
    lowpass: [900],
    detune: 7,
    rings: 1,
    envelope: (level, { start, length, volume }, end) => {
      level.setValueAtTime(0, start)
      level.linearRampToValueAtTime(volume, start + length * 0.3)
      level.linearRampToValueAtTime(0, end)
    },
  },
  bass: { wave: 'triangle', rings: 1, envelope: struck(1) },
  bell: {
    wave: 'sine',
    modulation: frequency => ({ rate: frequency * 3.5, depth: frequency * 0.8, fades: true }),
    rings: 2.2,
    envelope: struck(1.3),
  },
  pluck: { wave: 'triangle', rings: 1.5, envelope: struck(1) },
  flute: {
    wave: 'sine',
    modulation: frequency => ({ rate: 5.2, depth: frequency * 0.012 }),
    rings: 1,
    envelope: (level, { start, length, volume }, end) => {
      level.setValueAtTime(0, start)
      level.linearRampToValueAtTime(volume * 1.3, start + 0.04)
      level.linearRampToValueAtTime(volume * 1.1, start + length * 0.7)
      level.linearRampToValueAtTime(0, end)
    },
  },
  saw: { wave: 'sawtooth', lowpass: [2400, 700], rings: 1.1, envelope: struck(0.8) },
  square: {
    wave: 'square',
    lowpass: [2600],
    rings: 1,
    envelope: (level, { start, length, volume }, end) => {
      level.setValueAtTime(volume * 0.6, start)
      level.linearRampToValueAtTime(volume * 0.5, start + length * 0.6)
      level.exponentialRampToValueAtTime(0.001, end)
    },
  },
}

export function voice(ctx: BaseAudioContext, instrument: Instrument, note: Note, output: AudioNode): void {
  const { wave, lowpass, detune, modulation, rings, envelope } = TIMBRES[instrument]
  const { frequency, start, length } = note
  const end = start + length * rings
  const stop = end + 0.05

  const oscillator = ctx.createOscillator()
  oscillator.type = wave
  oscillator.frequency.value = frequency
  if (detune) oscillator.detune.value = (Math.random() * 2 - 1) * detune

  if (modulation) {
    const { rate, depth, fades } = modulation(frequency)
    const { sine, amount } = modulator(ctx, oscillator.frequency, rate, depth)
    if (fades) {
      amount.setValueAtTime(depth, start)
      amount.exponentialRampToValueAtTime(1, start + length)
    }
    sine.start(start)
    sine.stop(stop)
  }

  const gain = ctx.createGain()
  envelope(gain.gain, note, end)
  gain.connect(output)
  if (lowpass) {
    const filter = ctx.createBiquadFilter()
    filter.type = 'lowpass'
    const [from, to] = lowpass
    filter.frequency.setValueAtTime(from, start)
    if (to) filter.frequency.exponentialRampToValueAtTime(to, start + length)
    oscillator.connect(filter).connect(gain)
  } else {
    oscillator.connect(gain)
  }

  oscillator.start(start)
  endAt(stop, oscillator, gain)
}
