/** Short sounds that answer what happens, from a step to a hit. */

import { own } from '../lookup.ts'
import type { TypeId } from '../type-id.ts'
import { type Instrument, voice } from './instruments.ts'
import { mtof } from './pitch.ts'
import { endAt, noiseBurst, type Workshop } from './sources.ts'

export interface EffectOptions {
  /** "hit": element type of the move. */
  type?: TypeId | undefined
  /** "hit": effectiveness. */
  eff?: number | undefined
  /** "cry" without a species: Hz. */
  pitch?: number | undefined
}

type Effect = (play: Player, options: EffectOptions) => void

// biome-ignore format: one effect a line
const EFFECTS = {
  move: play => play.tone(880, 0.04, 0.05, 'pluck'),
  confirm: play => { play.tone(990, 0.06, 0.07, 'pluck'); play.tone(1320, 0.08, 0.06, 'pluck', 0.05) },
  back: play => { play.tone(660, 0.06, 0.06, 'pluck'); play.tone(440, 0.08, 0.05, 'pluck', 0.05) },
  error: play => { play.tone(220, 0.12, 0.08); play.tone(180, 0.14, 0.08, 'square', 0.1) },
  text: play => play.tone(between(700, 820), 0.02, 0.025, 'pluck'),
  door: play => { play.noise(0.25, 600, 0.12); play.tone(220, 0.12, 0.05, 'square', 0.05) },
  step: play => play.noise(0.05, 900, 0.15),
  item: play => play.run(72, [0, 4, 7, 12], 0.07, 0.12, 0.08),
  chest: play => play.run(67, [0, 4, 7, 11, 12, 16], 0.06, 0.15, 0.07, 'pluck'),
  heal: play => play.run(72, [0, 4, 7, 12, 7, 12, 16, 19], 0.13, 0.22, 0.07, 'bell'),
  levelup: play => { play.run(74, [0, 4, 7, 12], 0.08, 0.14, 0.08); play.note(86, 0.4, 0.08, 'square', 0.32) },
  catch: play => { play.run(67, [0, 4, 7, 12, 16], 0.1, 0.18, 0.08); play.note(91, 0.5, 0.08, 'bell', 0.5) },
  shake: play => { play.noise(0.08, 1200, 0.09, 'bandpass'); play.tone(300, 0.05, 0.05) },
  throw: play => play.sweep(400, 1200, 0.25, 0.06),
  ballOpen: play => { play.sweep(1400, 300, 0.3, 0.07); play.noise(0.2, 3000, 0.05, 'highpass') },
  faint: play => play.sweep(500, 80, 0.6, 0.09),
  run: play => { play.sweep(300, 900, 0.2, 0.05); play.noise(0.25, 2000, 0.04, 'highpass') },
  puzzle: play => play.note(79, 0.1, 0.06, 'bell'),
  solve: play => play.run(67, [0, 7, 12, 16, 19, 24], 0.09, 0.2, 0.07, 'bell'),
  push: play => play.noise(0.3, 300, 0.36),
  thunder: play => play.noise(1.6, 180, 0.9),
  evolve: play => play.run(60, Array.from({ length: 16 }, (_, i) => 2 * i), 0.09, 0.15, 0.05, 'bell'),
  lights: play => play.run(62, [0, 2, 4, 7, 9, 12, 14, 16, 19, 21, 24, 26, 28, 31, 33, 36], 0.16, 1.2, 0.05, 'bell'),
  encounter: play => play.run(64, [0, 3, 6, 9, 12], 0.05, 0.07, 0.08),
  hit: (play, { type = 'normal', eff = 1 }) => {
    (own(HITS, type) ?? thud)(play)
    if (eff > 1) play.note(88, 0.12, 0.06, 'square', 0.08)
  },
  cry: (play, { pitch = 400 }) => {
    play.sweep(pitch, 1.6 * pitch, 0.18, 0.07, 'square')
    play.sweep(1.6 * pitch, 0.9 * pitch, 0.2, 0.06, 'square', 0.18)
  },
} satisfies Record<string, Effect>

export type EffectName = keyof typeof EFFECTS

const thud = (play: Player) => {
  play.noise(0.12, 800, 0.14)
  play.tone(140, 0.1, 0.1)
}

const boulder = (play: Player) => {
  play.noise(0.25, 300, 0.18)
  play.tone(90, 0.2, 0.12)
}

// biome-ignore format: one type a line
const HITS: Partial<Record<TypeId, (play: Player) => void>> = {
  feuer: play => play.noise(0.35, 900, 0.14),
  wasser: play => { play.noise(0.3, 1400, 0.12, 'bandpass'); play.sweep(900, 300, 0.2, 0.04) },
  pflanze: play => play.noise(0.25, 4000, 0.08, 'highpass'),
  elektro: play => { for (let i = 0; i < 5; i++) play.tone(between(1200, 2800), 0.03, 0.05, 'square', i * 0.03) },
  eis: play => play.note(96, 0.3, 0.06, 'bell'),
  geist: play => play.sweep(300, 600, 0.5, 0.05),
  gestein: boulder,
  erde: boulder,
  flug: play => play.noise(0.4, 2000, 0.08, 'bandpass'),
}

export function playEffect(
  name: EffectName,
  options: EffectOptions,
  workshop: Workshop,
  output: AudioNode,
): void {
  const effect: Effect | undefined = own(EFFECTS, name)
  effect?.(playerOf(workshop, output), options)
}

/** The building blocks of the effects. Frequencies in Hz, lengths and delays in seconds. */
interface Player {
  tone(frequency: number, length: number, volume: number, instrument?: Instrument, delay?: number): void
  /** A tone given as a MIDI note. */
  note(note: number, length: number, volume: number, instrument: Instrument, delay?: number): void
  /** Notes one after another, given in semitones above the MIDI note `base`. */
  run(
    base: number,
    steps: readonly number[],
    apart: number,
    length: number,
    volume: number,
    instrument?: Instrument,
  ): void
  noise(length: number, frequency: number, volume: number, filter?: BiquadFilterType): void
  sweep(from: number, to: number, length: number, volume: number, wave?: OscillatorType, delay?: number): void
}

function playerOf(workshop: Workshop, output: AudioNode): Player {
  const { ctx } = workshop
  const now = ctx.currentTime + 0.01

  const player: Player = {
    tone(frequency, length, volume, instrument = 'square', delay = 0) {
      voice(ctx, instrument, { frequency, start: now + delay, length, volume }, output)
    },
    note(note, length, volume, instrument, delay) {
      player.tone(mtof(note), length, volume, instrument, delay)
    },
    run(base, steps, apart, length, volume, instrument = 'square') {
      steps.forEach((step, i) => {
        player.note(base + step, length, volume, instrument, i * apart)
      })
    },
    noise(length, frequency, volume, filter = 'lowpass') {
      noiseBurst(workshop, { filter, frequency, volume, length }, now, output)
    },
    sweep(from, to, length, volume, wave = 'triangle', delay = 0) {
      const start = now + delay
      const oscillator = ctx.createOscillator()
      oscillator.type = wave
      oscillator.frequency.setValueAtTime(from, start)
      oscillator.frequency.exponentialRampToValueAtTime(Math.max(20, to), start + length)
      const gain = ctx.createGain()
      gain.gain.setValueAtTime(volume, start)
      gain.gain.exponentialRampToValueAtTime(0.001, start + length)
      oscillator.connect(gain).connect(output)
      oscillator.start(start)
      endAt(start + length, oscillator, gain)
    },
  }
  return player
}

function between(low: number, high: number): number {
  return low + Math.random() * (high - low)
}
