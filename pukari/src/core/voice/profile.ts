/** How somebody sounds: fixed for the cast, drawn from the name for everybody else, the same each time. */
import { own } from '../lookup.ts'
import { hashString } from '../rng.ts'
import { type Age, CAST, narrator, type Sex, type Tone } from './cast.ts'
import { ageOf, sexOf } from './names.ts'

export interface VoiceProfile {
  /** The cast's name of the speaker, else the speaker as given. */
  readonly key: string
  readonly sex: Sex
  readonly age: Age
  readonly tone: Tone
  /** Of speech; 1 is the voice as it is. */
  readonly pitch: number
  readonly rate: number
  /** The babble's base frequency. */
  readonly hz: number
  readonly wave: 'square' | 'sawtooth' | 'triangle'
  /** Picks one of the device's voices. */
  readonly slot: number
}

const ages: readonly Age[] = ['teen', 'adult', 'adult', 'adult']
const tones: readonly Tone[] = ['warm', 'bright', 'calm', 'gruff', 'sly', 'warm']

const sexPitch: Record<Sex, number> = { f: 1.18, m: 0.86, n: 1 }
const sexHz: Record<Sex, number> = { f: 230, m: 125, n: 170 }

/** What is added to pitch and rate. */
const agePitch: Record<Age, number> = { kid: 0.32, teen: 0.1, adult: 0, old: -0.12 }
const ageRate: Record<Age, number> = { kid: 0.08, teen: 0.05, adult: 0, old: -0.1 }
const toneChange: Record<Tone, readonly [pitch: number, rate: number]> = {
  warm: [0, 0],
  bright: [0.08, 0.06],
  gruff: [-0.14, -0.04],
  cool: [-0.04, -0.02],
  sly: [0.02, 0.03],
  calm: [-0.03, -0.06],
  robot: [-0.3, 0.02],
  narrator: [-0.06, -0.04],
}

export const clamp = (value: number, lowest: number, highest: number) =>
  Math.min(highest, Math.max(lowest, value))

export function profileFor(who?: string | null, extra: { sex?: Sex } = {}): VoiceProfile {
  const speaker = who || narrator
  const names = speaker
    .replace(/\([^)]*\)/g, ' ')
    .split(/[\s&]+/)
    .filter(Boolean)
  // the cast's child is known by nothing but her first name
  const isMeant = (name: string) => names.length === 1 || own(CAST, name)?.age !== 'kid'
  const key = [speaker, ...[...names].reverse()].find(name => own(CAST, name) && isMeant(name))
  const cast = own(CAST, key)
  const slot = hashString(key ?? names.at(-1) ?? speaker)

  const sex = extra.sex ?? cast?.sex ?? sexOf(names) ?? (slot & 1 ? 'm' : 'f')
  const age = cast?.age ?? ageOf(names) ?? ages[(slot >>> 4) & 3]!
  const tone = cast?.tone ?? tones[(slot >>> 7) % 6]!

  const [tonePitch, toneRate] = toneChange[tone]
  const pitch = sexPitch[sex] + agePitch[age] + tonePitch + (((slot >>> 10) % 15) - 7) / 100
  const rate = 1 + ageRate[age] + toneRate + (((slot >>> 14) % 9) - 4) / 100
  return {
    key: key ?? speaker,
    sex,
    age,
    tone,
    pitch: clamp(pitch, 0.5, 1.8),
    rate: clamp(rate, 0.8, 1.2),
    hz: clamp(sexHz[sex] * 2 ** ((pitch - 1) * 1.2), 70, 420),
    wave: waveOf(tone, age, slot),
    slot,
  }
}

function waveOf(tone: Tone, age: Age, slot: number): VoiceProfile['wave'] {
  if (tone === 'robot') return 'square'
  if (tone === 'gruff') return 'sawtooth'
  if (tone === 'bright' || age === 'kid') return 'triangle'
  return slot & (1 << 18) ? 'triangle' : 'sawtooth'
}
