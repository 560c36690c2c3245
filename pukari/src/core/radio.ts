/** Live radio in place of the game's music, quiet enough that everybody can still be understood. */
import { installation } from '#installation'
import { ask } from '../../../cloud/shared/ask.ts'
import { Emitter } from './emitter.ts'

export interface Station {
  /** The station's id on the radio platform, and what the settings keep. */
  readonly slug: string
  /** What it is called in the game's world. */
  readonly title: string
  /** What it calls itself. */
  readonly name: string
  readonly url: string
}

const { streamBase, apiBase, stations } = installation.radio

export const STATIONS: readonly Station[] = stations.map(station => ({
  ...station,
  url: `${streamBase}/${station.slug}`,
}))

/** Level of a radio that is turned up full. */
export const MAX_GAIN = 0.55
/** What is left of it while somebody talks. */
export const DUCK = 0.35

/** Milliseconds between two questions for the song, unless its end is known. */
const songPause = 20_000
/** Milliseconds in which a station that failed is left alone, however often the player presses a key. */
const retryPause = 10_000
/** Milliseconds without a sound after which a station has failed. Some networks never answer, and never refuse. */
const longestSilence = 20_000
const never = Number.NEGATIVE_INFINITY

export function stationBy(slug: unknown): Station | null {
  return STATIONS.find(station => station.slug === slug) ?? null
}

/** Milliseconds since the epoch of a time such as "2026-11-12 18:03:21 +0100"; NaN when it is none. */
export function parseLautTime(text?: unknown): number {
  if (typeof text !== 'string') return Number.NaN
  const parts = /^(\d{4}-\d\d-\d\d)[ T](\d\d:\d\d:\d\d) *([+-]\d\d):?(\d\d)$/.exec(text)
  if (!parts) return Date.parse(text)
  const [, date, time, hours, minutes] = parts
  return Date.parse(`${date}T${time}${hours}:${minutes}`)
}

interface SongAnswer {
  artist?: string | { name?: string } | null
  title?: string
  ends_at?: string
}

/** "artist – title" of the platform's answer, or as much of it as there is. */
export function songText(answer?: SongAnswer | null): string {
  const artist = typeof answer?.artist === 'string' ? answer.artist : answer?.artist?.name
  return [artist, answer?.title].filter(part => part && typeof part === 'string').join(' – ')
}

interface RadioSettings {
  get(key: 'radio' | 'radioVolume' | 'radioDuck' | 'muted'): unknown
  set(key: 'radio', slug: string): void
  on(name: 'change', listener: (key: string) => void): unknown
}

/** The game's sound, whose music makes room for the radio. */
interface RadioAudio {
  radioActive: boolean
  applyVolumes(): void
}

/** What the radio needs of the page. */
export interface RadioPage {
  /** Null where the browser plays no streams. */
  makePlayer(): HTMLAudioElement | null
  /** Whether somebody talks, in a dialogue box or aloud. */
  talking(): boolean
  /** Whether the page may say how loud its players are. */
  setsVolume?(): Promise<boolean>
}

const thisPage: RadioPage = {
  makePlayer: () => ('Audio' in globalThis ? new Audio() : null),
  talking: () => document.getElementById('dialog') !== null || globalThis.speechSynthesis?.speaking === true,
  async setsVolume() {
    const player = thisPage.makePlayer()
    if (!player) return true
    player.volume = 0.5
    // iPhones leave it to their own buttons, and take back a moment later what was set
    await new Promise(done => setTimeout(done, 100))
    return player.volume === 0.5
  },
}

export class Radio {
  /** Whether the stream plays. */
  live = false
  /** What keeps it from playing, in German. */
  status = ''
  song = ''
  /** Whether the player can turn it up and down here. */
  turnable = true

  readonly #settings: RadioSettings
  readonly #audio: RadioAudio
  readonly #page: RadioPage
  readonly #changes = new Emitter<{ change: [Radio] }>()
  #player: HTMLAudioElement | null = null
  /** The station that the player holds; empty after a stop and after a failure. */
  #loaded = ''
  #failedAt = never
  #silence: ReturnType<typeof setTimeout> | undefined
  #askSongAt = 0
  #gain = 0
  /** What the player was last told. Where the device takes it back, telling it again in every frame would help nobody. */
  #volume = 0

  constructor(settings: RadioSettings, audio: RadioAudio, page: RadioPage = thisPage) {
    this.#settings = settings
    this.#audio = audio
    this.#page = page
    settings.on('change', key => {
      if (key === 'radio') this.#choose()
    })
    page.setsVolume?.().then(sets => {
      this.turnable = sets
    })
  }

  get station(): Station | null {
    return stationBy(this.#settings.get('radio'))
  }

  get on(): boolean {
    return this.station !== null
  }

  /** An unknown slug turns the radio off. */
  play(slug: string): void {
    this.#settings.set('radio', stationBy(slug)?.slug ?? '')
  }

  stop(): void {
    this.#settings.set('radio', '')
  }

  /** To be called on the player's gestures, since browsers let nothing sound before one. */
  resume(): void {
    const { station } = this
    if (!station || performance.now() - this.#failedAt < retryPause) return
    if (!this.#player || this.#player.paused || !this.#loaded) this.#start(station)
  }

  /** Returns the function that takes the listener off again. */
  onChange(listener: (radio: Radio) => void): () => void {
    return this.#changes.on('change', listener)
  }

  /** Once a frame; `dt` in seconds. */
  update(dt: number): void {
    const { station } = this
    const player = this.#player
    if (!station || !player) return
    const muted = Boolean(this.#settings.get('muted'))
    this.#gain += (this.#level(muted) - this.#gain) * Math.min(1, 4 * dt)
    const volume = Math.min(1, Math.max(0, this.#gain))
    if (Math.abs(this.#volume - volume) > 0.004) {
      this.#volume = volume
      player.volume = volume
    }
    // some phones leave the volume to their own buttons
    if (player.muted !== muted) player.muted = muted
    if (this.live && performance.now() >= this.#askSongAt) this.#askSong(station)
  }

  #level(muted: boolean): number {
    if (muted) return 0
    const volume = Number(this.#settings.get('radioVolume') ?? 0.4)
    const ducked = this.#settings.get('radioDuck') !== false && this.#page.talking()
    return Math.min(1, Math.max(0, volume)) * MAX_GAIN * (ducked ? DUCK : 1)
  }

  #choose(): void {
    this.#failedAt = never
    const { station } = this
    if (station) this.#start(station)
    else this.#end()
  }

  #end(): void {
    this.#loaded = ''
    this.#unload()
    this.song = ''
    this.#silenceMusic(false)
    this.#report(false, '')
  }

  #start(station: Station): void {
    this.#player ??= this.#makePlayer()
    const player = this.#player
    if (!player) {
      this.#report(false, 'Dieser Browser kann kein Live-Radio abspielen.')
      return
    }
    // after a failure the music plays on until the station is really back
    if (this.#failedAt === never) this.#silenceMusic(true)
    if (this.#loaded !== station.slug) {
      this.#loaded = station.slug
      player.src = station.url
      this.live = false
      this.song = ''
      this.#askSongAt = 0
    }
    if (this.live) this.#report(true, '')
    else this.#connecting()
    player.play().catch((error: Error) => {
      // a stop or another station breaks the start off as well
      if (error.name !== 'NotAllowedError' || this.#loaded !== station.slug) return
      this.#report(false, 'Tippe einmal ins Spiel, um das Radio zu starten.')
    })
  }

  #makePlayer(): HTMLAudioElement | null {
    const player = this.#page.makePlayer()
    if (!player) return null
    player.preload = 'none'
    player.volume = 0
    player.addEventListener('playing', () => {
      if (!this.#loaded) return
      this.#failedAt = never
      this.#silenceMusic(true)
      this.#report(true, '')
    })
    player.addEventListener('waiting', () => {
      if (this.#loaded) this.#connecting()
    })
    const fail = () => this.#fail()
    player.addEventListener('error', fail)
    // a live stream has no end of its own
    player.addEventListener('ended', fail)
    return player
  }

  #connecting(): void {
    this.#report(false, 'Verbinde …')
    clearTimeout(this.#silence)
    this.#silence = setTimeout(() => {
      // without the player's gesture it hasn't begun
      if (this.live || this.#player!.paused) return
      this.#fail()
      // or it would come in over the music some time
      this.#unload()
    }, longestSilence)
  }

  #fail(): void {
    // taking the source away counts as an error too
    if (!this.#loaded) return
    this.#loaded = ''
    this.#failedAt = performance.now()
    this.#silenceMusic(false)
    this.#report(false, 'Sender gerade nicht erreichbar – wähl einen anderen.')
  }

  #unload(): void {
    this.#player?.pause()
    this.#player?.removeAttribute('src')
    this.#player?.load()
  }

  #silenceMusic(silent: boolean): void {
    this.#audio.radioActive = silent
    this.#audio.applyVolumes()
  }

  #report(live: boolean, status: string): void {
    this.live = live
    this.status = status
    this.#changes.emit('change', this)
  }

  async #askSong({ slug }: Station): Promise<void> {
    this.#askSongAt = performance.now() + songPause
    try {
      const address = `${apiBase}/station/${encodeURIComponent(slug)}/current_song`
      const response = await ask(address, { cache: 'no-store' })
      if (!response.ok) return
      const answer: SongAnswer | null = await response.json()
      if (this.#loaded !== slug) return
      const song = songText(answer)
      if (song && song !== this.song) {
        this.song = song
        this.#changes.emit('change', this)
      }
      const rest = parseLautTime(answer?.ends_at) - Date.now() + 2500
      if (!Number.isNaN(rest)) this.#askSongAt = performance.now() + Math.min(60_000, Math.max(4000, rest))
    } catch {
      // the next question follows by itself
    }
  }
}
