/** Speech without words: one short sung syllable for each vowel that appears in the text. */
import { loudness } from './loudness.ts'
import { moodChange } from './mood.ts'
import { clamp, type VoiceProfile } from './profile.ts'

/** What the babble needs of the sound engine; both are missing until the player's first gesture. */
export interface BabbleAudio {
  readonly ctx?: BaseAudioContext | null
  readonly master?: AudioNode | null
  readonly asleep?: boolean
}

interface Vowel {
  /** Where the mouth's shape makes it ring, in Hz. */
  readonly formant: number
  /** Semitones above the speaker's own pitch. */
  readonly step: number
}

const vowels = new Map<string, Vowel>([
  ['a', { formant: 850, step: 0 }],
  ['e', { formant: 600, step: 2 }],
  ['i', { formant: 330, step: 4 }],
  ['o', { formant: 480, step: -1 }],
  ['u', { formant: 360, step: -3 }],
  ['ä', { formant: 560, step: 1 }],
  ['ö', { formant: 500, step: 0 }],
  ['ü', { formant: 340, step: 3 }],
  ['y', { formant: 330, step: 4 }],
])

/** Seconds between two syllables of a speaker who talks at a middling pace. */
const syllableGap = 0.075
const outputLevel = 0.55
/** How loud every syllable seems, whoever sings it. */
const syllableLoudness = 0.16

export interface Manner {
  readonly mood?: string | undefined
  /** The player's factor on the speaker's pace. */
  readonly rate: number
  /** 0 to 1. */
  readonly volume: number
}

/** Returns the function that voices one character of a text; most of them are silent. */
export function createBabble() {
  let output: GainNode | undefined
  let last = Number.NEGATIVE_INFINITY

  return (character: string, profile: VoiceProfile, { mood, rate, volume }: Manner, audio: BabbleAudio) => {
    const { ctx, master } = audio
    const vowel = vowels.get(character.toLowerCase())
    if (!ctx || !master || !vowel) return
    const now = ctx.currentTime
    if (now - last < syllableGap / (profile.rate * rate)) return
    last = now
    if (!output) {
      output = ctx.createGain()
      output.connect(master)
    }
    output.gain.value = clamp(volume, 0, 1) * outputLevel
    sing(ctx, output, vowel, profile, mood)
  }
}

function sing(
  ctx: BaseAudioContext,
  output: AudioNode,
  vowel: Vowel,
  { hz, wave, sex, age, tone }: VoiceProfile,
  mood?: string,
): void {
  const robot = tone === 'robot'
  const semitones = robot ? 0 : vowel.step + Math.random() * 2 - 1
  const frequency = hz * 2 ** (semitones / 12) * (1 + 1.5 * moodChange(mood).pitch)
  const start = ctx.currentTime + 0.005
  const end = start + (robot ? 0.05 : 0.07 + Math.random() * 0.02)

  const throat = ctx.createOscillator()
  throat.type = wave
  throat.frequency.setValueAtTime(frequency, start)
  const glide = mood === 'surprised' ? 1.12 : 0.9
  if (!robot) throat.frequency.exponentialRampToValueAtTime(frequency * glide, end)

  const band = {
    frequency: vowel.formant * (sex === 'f' ? 1.25 : 1) * (age === 'kid' ? 1.3 : 1),
    q: robot ? 8 : 2.2,
  }
  const mouth = ctx.createBiquadFilter()
  mouth.type = 'bandpass'
  mouth.frequency.value = band.frequency
  mouth.Q.value = band.q

  const breath = ctx.createGain()
  breath.gain.setValueAtTime(0.0001, start)
  breath.gain.exponentialRampToValueAtTime(syllableLoudness / loudness(wave, frequency, band), start + 0.012)
  breath.gain.exponentialRampToValueAtTime(0.0001, end)

  throat.connect(mouth).connect(breath).connect(output)
  throat.start(start)
  throat.stop(end + 0.02)
}
