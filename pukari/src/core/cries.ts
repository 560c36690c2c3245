/** Every species has a cry of its own: its name gives the vowels, its size the pitch, its type the timbre. */

import { endAt, modulator, noiseBurst } from './audio/sources.ts'
import { own } from './lookup.ts'
import { hashString } from './rng.ts'
import type { TypeId } from './type-id.ts'

type Shape = 'rise' | 'fall' | 'arc' | 'dip' | 'hold'

export interface Cry {
  readonly wave: OscillatorType
  /** In Hz, and as a fraction of the syllable's frequency. */
  readonly vibrato: { readonly rate: number; readonly depth: number }
  /** Hz of the burst of noise that opens the cry; 0 for none. */
  readonly noise: number
  readonly syllables: readonly Syllable[]
}

/** Frequencies in Hz, times in seconds. */
export interface Syllable {
  readonly f: number
  /** Centre of the band that makes the vowel. */
  readonly formant: number
  readonly dur: number
  readonly shape: Shape
  /** Silence after it. */
  readonly gap: number
}

/** What a cry depends on; a species record has it all. */
export interface Crier {
  readonly name?: string | undefined
  readonly type?: TypeId | undefined
  readonly speed?: number | undefined
  readonly size?: number | undefined
  readonly look?: { readonly size?: number | undefined } | undefined
}

/** The part of the sound engine that cries are played on. */
export interface CryOutput {
  readonly ctx: BaseAudioContext | null
  readonly sfxBus: AudioNode | null
  readonly noiseBuf: AudioBuffer | null
}

export interface CryOptions {
  /** Lower, slower and falling. */
  faint?: boolean | undefined
  /** Seconds from now. */
  when?: number | undefined
  vol?: number | undefined
}

const FORMANTS: Readonly<Record<string, number>> = {
  a: 850,
  e: 560,
  i: 330,
  o: 480,
  u: 360,
  ä: 620,
  ö: 500,
  ü: 340,
  y: 340,
}

interface Timbre {
  wave: OscillatorType
  vibrato: readonly [rate: number, depth: number]
  noise?: number
  pitch?: number
  formant?: number
}

const TIMBRES: Record<TypeId, Timbre> = {
  normal: { wave: 'triangle', vibrato: [6, 0.02] },
  feuer: { wave: 'sawtooth', vibrato: [9, 0.03], noise: 1600 },
  wasser: { wave: 'sine', vibrato: [7, 0.05] },
  pflanze: { wave: 'triangle', vibrato: [5, 0.02] },
  elektro: { wave: 'square', vibrato: [24, 0.04] },
  gestein: { wave: 'sawtooth', vibrato: [4, 0.01], noise: 380, pitch: 0.7 },
  flug: { wave: 'triangle', vibrato: [11, 0.035] },
  geist: { wave: 'sine', vibrato: [3.5, 0.09] },
  eis: { wave: 'sine', vibrato: [13, 0.02], formant: 1.5 },
  erde: { wave: 'sawtooth', vibrato: [5, 0.015], noise: 300, pitch: 0.8 },
}

const SHAPES: readonly Shape[] = ['rise', 'fall', 'arc', 'dip', 'hold']

/** Factors of the syllable's pitch: where it starts, a turn at a fraction of its length, where it ends. */
const CONTOURS: Record<
  Shape | 'faint',
  { from: number; turn?: readonly [at: number, factor: number]; to: number }
> = {
  rise: { from: 0.85, to: 1.25 },
  fall: { from: 1.2, to: 0.8 },
  arc: { from: 0.9, turn: [0.45, 1.3], to: 0.95 },
  dip: { from: 1.1, turn: [0.5, 0.78], to: 1.05 },
  hold: { from: 1, to: 1 },
  faint: { from: 1, to: 0.6 },
}

/** Waves with few overtones lose more in the vowel's band. */
const LOUDNESS: Partial<Record<OscillatorType, number>> = { sine: 2.2, triangle: 1.6 }

/** The same species always gives the same cry. */
export function cryFor(id: string, species: Crier = {}): Cry {
  const hash = hashString(id)
  const timbre = own(TIMBRES, species.type) ?? TIMBRES.normal
  const size = species.look?.size ?? species.size ?? 1
  const vowels = [...(species.name ?? id).toLowerCase()].flatMap(letter => own(FORMANTS, letter) ?? [])
  if (!vowels.length) vowels.push(FORMANTS['a']!)

  const base = clamp((560 / size ** 0.9) * (timbre.pitch ?? 1) * semitones((hash % 9) - 4), 90, 1100)
  const pace = clamp(1.25 - (species.speed ?? 60) / 200, 0.7, 1.15)
  const throat = (timbre.formant ?? 1) * clamp(1.2 / size, 0.7, 1.6)
  const ending = hash & 8 ? 3 : -2

  const count = clamp(vowels.length, 2, 4)
  const syllables = Array.from({ length: count }, (_, i): Syllable => {
    const bits = hash >>> (5 * i)
    const last = i === count - 1
    return {
      f: base * semitones((bits % 7) - 3 + (last ? ending : 0)),
      formant: vowels[i % vowels.length]! * throat,
      dur: (0.09 + ((bits >>> 3) % 6) * 0.02) * pace * (last ? 1.6 : 1),
      shape: SHAPES[(bits >>> 6) % SHAPES.length]!,
      gap: 0.02 + ((bits >>> 9) % 3) * 0.02,
    }
  })
  const [rate, depth] = timbre.vibrato
  return { wave: timbre.wave, vibrato: { rate, depth }, noise: timbre.noise ?? 0, syllables }
}

export function playCry(audio: CryOutput, id: string, species?: Crier, options: CryOptions = {}): void {
  const { ctx, sfxBus, noiseBuf } = audio
  if (!ctx || !sfxBus) return
  const { faint = false, when = 0, vol = 0.12 } = options
  const cry = cryFor(id, species)
  let start = ctx.currentTime + 0.02 + when

  if (cry.noise && !faint && noiseBuf) {
    const burst = {
      filter: 'bandpass',
      frequency: cry.noise,
      volume: 0.8 * vol,
      length: 0.12,
      stop: 0.15,
    } as const
    noiseBurst({ ctx, noiseBuf }, burst, start, sfxBus)
  }
  const slow = faint ? 1.6 : 1
  for (const syllable of cry.syllables) {
    const length = syllable.dur * slow
    playSyllable(ctx, cry, syllable, { start, length, vol, faint }, sfxBus)
    start += length + syllable.gap * slow
  }
}

function playSyllable(
  ctx: BaseAudioContext,
  { wave, vibrato }: Cry,
  syllable: Syllable,
  { start, length, vol, faint }: { start: number; length: number; vol: number; faint: boolean },
  output: AudioNode,
): void {
  const pitch = syllable.f * (faint ? 0.72 : 1)
  const end = start + length
  const stop = end + 0.02

  const throat = ctx.createOscillator()
  throat.type = wave
  const { from, turn, to } = CONTOURS[faint ? 'faint' : syllable.shape]
  throat.frequency.setValueAtTime(pitch * from, start)
  if (turn) throat.frequency.exponentialRampToValueAtTime(pitch * turn[1], start + length * turn[0])
  throat.frequency.exponentialRampToValueAtTime(pitch * to, end)
  const { sine } = modulator(ctx, throat.frequency, vibrato.rate, pitch * vibrato.depth)

  const vowel = ctx.createBiquadFilter()
  vowel.type = 'bandpass'
  vowel.frequency.value = syllable.formant
  vowel.Q.value = 1.6

  const gain = ctx.createGain()
  gain.gain.setValueAtTime(0.0001, start)
  gain.gain.exponentialRampToValueAtTime(vol * (LOUDNESS[wave] ?? 1), start + 0.015)
  gain.gain.linearRampToValueAtTime(0.8 * vol, start + length * 0.7)
  gain.gain.exponentialRampToValueAtTime(0.0001, end)

  throat.connect(vowel).connect(gain).connect(output)
  throat.start(start)
  endAt(stop, throat, gain)
  sine.start(start)
  sine.stop(stop)
}

/** Frequency factor of a number of semitones. */
function semitones(steps: number): number {
  return 2 ** (steps / 12)
}

function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value))
}
