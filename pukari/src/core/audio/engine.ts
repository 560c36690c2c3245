/** The game's sound as everybody else uses it. */
import { type Crier, type CryOptions, playCry } from '../cries.ts'
import { own } from '../lookup.ts'
import { type Ambience, startAmbience } from './ambience.ts'
import { type EffectName, type EffectOptions, playEffect } from './effects.ts'
import { buildMixer, glideTo, type Levels, type Mixer } from './mixer.ts'
import { continueTrack, endTrack, type PlayingTrack, startTrack } from './music.ts'
import type { Track } from './track.ts'
import { TRACKS, type TrackId } from './tracks.ts'

/** What the sound reads of the player's settings; volumes are fractions. */
export interface SoundSettings {
  get(key: 'muted'): boolean
  get(key: 'musicVolume' | 'sfxVolume' | 'ambienceVolume'): number
  on(event: 'change', listener: () => void): unknown
}

export interface SfxOptions extends EffectOptions, CryOptions {
  /** "cry": species id, whose own cry then sounds. */
  id?: string | undefined
  /** "cry": the record of that species. */
  sp?: Crier | undefined
}

/** Milliseconds between two looks at whether the next bar is due. */
const TICK = 40
/** Milliseconds that a sleeping device may take to wake. */
const WAKING = 500

/**
 * The game's whole sound. Browsers let sound start only after a gesture: until `unlock`, the last wish for
 * music and ambience is remembered and effects are silent.
 */
export class Audio {
  /** Null until `unlock`, and for ever where the platform has no sound. */
  ctx: AudioContext | null = null
  track: PlayingTrack | null = null
  /** Set by the radio, which then calls `applyVolumes`: while a station plays, the music is silent. */
  radioActive = false
  /** How many effects were asked for, heard or not. */
  asked = 0
  readonly #settings: SoundSettings
  #mixer: Mixer | null = null
  #ambience: Ambience | null = null
  #wantedTrack: TrackId | null = null
  #wantedAmbience = ''
  #wokenAt = Number.NEGATIVE_INFINITY

  constructor(settings: SoundSettings) {
    this.#settings = settings
    settings.on('change', () => this.applyVolumes())
  }

  get master(): GainNode | null {
    return this.#mixer?.master ?? null
  }

  get sfxBus(): GainNode | null {
    return this.#mixer?.sfx ?? null
  }

  get noiseBuf(): AudioBuffer | null {
    return this.#mixer?.noiseBuf ?? null
  }

  /** Called on every press: the first starts the sound, later ones wake it where the device put it to sleep. */
  unlock(): void {
    if (!this.ctx) this.#start()
    if (!this.ctx || this.ctx.state === 'running') return
    this.#wokenAt = performance.now()
    this.ctx.resume().catch(() => {})
  }

  /** Phones silence the game for a call or when they are locked; time stands still in its sound then. */
  get asleep(): boolean {
    return this.ctx?.state !== 'running' && performance.now() - this.#wokenAt > WAKING
  }

  play(id: string, { restart = false } = {}): void {
    const def: Track | undefined = own(TRACKS, id)
    if (!def) return
    const known = id as TrackId
    if (!this.#mixer) {
      this.#wantedTrack = known
      return
    }
    if (this.track?.id === id && !restart) return
    if (this.track) endTrack(this.track, this.#mixer, 0.25)
    this.track = startTrack(known, def, this.#mixer)
  }

  stopMusic(): void {
    this.#wantedTrack = null
    if (this.track && this.#mixer) endTrack(this.track, this.#mixer, 0.2)
    this.track = null
  }

  sfx(name: EffectName, options: SfxOptions = {}): void {
    this.asked++
    // whatever is played to a sleeping device would sound all at once when it wakes
    if (!this.#mixer || this.asleep) return
    if (name === 'cry' && options.id) playCry(this, options.id, options.sp, options)
    else playEffect(name, options, this.#mixer, this.#mixer.sfx)
  }

  /** An empty kind is silence. */
  setAmbience(kind: string): void {
    if (!this.#mixer) {
      this.#wantedAmbience = kind
      return
    }
    if (kind === (this.#ambience?.kind ?? '')) return
    this.#ambience?.end()
    this.#ambience = kind ? startAmbience(kind, this.#mixer) : null
  }

  applyVolumes(): void {
    if (this.#mixer) glideTo(this.#levels(), this.#mixer)
  }

  #levels(): Levels {
    const settings = this.#settings
    return {
      master: settings.get('muted') ? 0 : 1,
      music: this.radioActive ? 0 : settings.get('musicVolume') * 0.55,
      sfx: settings.get('sfxVolume') * 0.9,
      ambience: settings.get('ambienceVolume') * 0.6,
    }
  }

  #start(): void {
    this.ctx = openContext()
    if (!this.ctx) return
    this.#mixer = buildMixer(this.ctx, this.#levels())
    this.applyVolumes()
    setInterval(() => this.#continueMusic(), TICK)
    if (this.#wantedTrack) this.play(this.#wantedTrack)
    this.setAmbience(this.#wantedAmbience)
  }

  #continueMusic(): void {
    if (!this.#mixer || !this.track || globalThis.document?.hidden) return
    if (!continueTrack(this.track, this.#mixer)) this.stopMusic()
  }
}

function openContext(): AudioContext | null {
  try {
    return new AudioContext()
  } catch {
    return null
  }
}
