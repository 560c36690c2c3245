/** Everybody in the game speaks with a voice of their own, or babbles where the device knows no German. */
import { type BabbleAudio, createBabble } from './voice/babble.ts'
import { moodChange } from './voice/mood.ts'
import { clamp, profileFor, type VoiceProfile } from './voice/profile.ts'
import { samples } from './voice/samples.ts'
import { type SystemVoices, sortVoices, voiceFor } from './voice/system-voices.ts'

export { CAST } from './voice/cast.ts'
export { profileFor, sortVoices, type VoiceProfile }

interface VoiceSettings {
  get(key: 'voice' | 'muted' | 'voiceRate' | 'voiceVolume'): unknown
}

interface VoicePlayer {
  name?: string
  gender?: string
}

/** Quotation marks, arrows, stars and pictures, which some voices read out by name. */
const unspoken = /[„“”"»«←↑→↓★☆✦◉\p{Extended_Pictographic}\p{Emoji_Modifier}]|\u{200d}|\u{fe0f}/gu
const longestLine = 600
/** Milliseconds between two characters of a babbled sample. */
const samplePace = 28

export class Voice {
  /** Set by the game: the player's lines sound as the player chose to be. */
  getPlayer: (() => VoicePlayer | null | undefined) | null = null

  readonly #settings: VoiceSettings
  readonly #audio: BabbleAudio | undefined
  readonly #synthesis: SpeechSynthesis | undefined
  readonly #babble = createBabble()
  #voices: SystemVoices = { all: [], f: [], m: [] }
  /** False while the device has named no voice at all, as long as it still loads them. */
  #voicesKnown = false
  /** Not yet for whoever began muted. */
  #unlocked = false
  #sampling: ReturnType<typeof setTimeout> | undefined

  constructor(
    settings: VoiceSettings,
    audio?: BabbleAudio,
    synthesis: SpeechSynthesis | undefined = globalThis.speechSynthesis,
  ) {
    this.#settings = settings
    this.#audio = audio
    this.#synthesis = synthesis
    this.#findVoices()
    // some browsers tell of no change
    synthesis?.addEventListener?.('voiceschanged', () => this.#findVoices())
  }

  get mode(): 'off' | 'babble' | 'speech' {
    const voice = this.#settings.get('voice')
    if (voice === false || this.#settings.get('muted')) return 'off'
    return voice === 'babble' ? 'babble' : 'speech'
  }

  get on(): boolean {
    return this.mode !== 'off'
  }

  /** Whether lines are spoken in words now. */
  get speaking(): boolean {
    if (this.mode !== 'speech' || !this.#synthesis) return false
    if (!this.#voicesKnown) this.#findVoices()
    return this.#voices.all.length > 0 || !this.#voicesKnown
  }

  /** To be called within the player's taps: iPhones stay silent until something was said in one. */
  unlock(): void {
    if (this.#unlocked || !this.speaking) return
    this.#unlocked = true
    try {
      this.#synthesis?.speak(Object.assign(new SpeechSynthesisUtterance(' '), { volume: 0 }))
    } catch {
      // then nobody speaks here
    }
  }

  /** Speaks one line, if lines are spoken in words. */
  speak(text: string, who?: string, mood?: string): void {
    if (!this.speaking) return
    const line = text.replaceAll(' → ', ' bis ').replace(unspoken, '').replace(/\s+/g, ' ').trim()
    if (!line) return
    this.stop()
    try {
      this.#synthesis?.speak(this.#utter(line.slice(0, longestLine), this.#profile(who), mood))
    } catch {
      // the line can still be read
    }
  }

  stop(): void {
    clearTimeout(this.#sampling)
    try {
      if (this.#synthesis?.speaking || this.#synthesis?.pending) this.#synthesis.cancel()
    } catch {
      // nothing to be done about an engine that won't stop
    }
  }

  /**
   * Voices one revealed character of a line. Returns false when the line doesn't babble, so that the
   * caller's own typing sound is wanted.
   */
  tick(character: string, who?: string, mood?: string): boolean {
    const audio = this.#audio
    if (!this.on || this.speaking || !audio?.ctx || !audio.master || audio.asleep) return false
    const manner = { mood, rate: this.#rate, volume: this.#volume }
    this.#babble(character, this.#profile(who), manner, audio)
    return true
  }

  /** Lets one of the cast say a line and returns who it was. */
  sample(i: number): string {
    const { who, text, mood } = samples[i % samples.length]!
    if (this.speaking) this.speak(text, who, mood)
    else this.#babbleSample(text, who, mood)
    return who
  }

  #babbleSample(text: string, who: string, mood: string): void {
    this.stop()
    const next = (at: number) => {
      if (at >= text.length || !this.tick(text.charAt(at), who, mood)) return
      this.#sampling = setTimeout(next, samplePace, at + 1)
    }
    next(0)
  }

  get #rate(): number {
    return Number(this.#settings.get('voiceRate') ?? 1)
  }

  get #volume(): number {
    return Number(this.#settings.get('voiceVolume') ?? 0.9)
  }

  #profile(who?: string): VoiceProfile {
    const player = this.getPlayer?.()
    if (!player?.name || player.name !== who) return profileFor(who)
    const { gender } = player
    return profileFor(who, { sex: gender === 'w' ? 'f' : gender === 'm' ? 'm' : 'n' })
  }

  #utter(line: string, profile: VoiceProfile, mood?: string): SpeechSynthesisUtterance {
    const { sex, pitch, rate } = profile
    const change = moodChange(mood)
    const voice = voiceFor(profile, this.#voices)
    const utterance = new SpeechSynthesisUtterance(line)
    utterance.lang = 'de-DE'
    if (voice) utterance.voice = voice
    // a borrowed voice is bent towards the speaker's own
    const borrowed = voice && sex !== 'n' && !this.#voices[sex].includes(voice)
    const bend = borrowed ? (sex === 'f' ? 0.12 : -0.12) : 0
    utterance.pitch = clamp(pitch + change.pitch + bend, 0.5, 1.8)
    utterance.rate = clamp((rate + change.rate) * this.#rate, 0.6, 1.5)
    utterance.volume = clamp(this.#volume, 0, 1)
    return utterance
  }

  #findVoices(): void {
    const voices = this.#synthesis?.getVoices() ?? []
    this.#voicesKnown = voices.length > 0
    this.#voices = sortVoices(voices)
  }
}
