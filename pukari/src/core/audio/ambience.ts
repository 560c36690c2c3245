/** What a place sounds like: wind, waves, birds, crickets. */
import { own } from '../lookup.ts'
import { fadeOut, type Mixer } from './mixer.ts'
import { endAt, modulator } from './sources.ts'

/** Seconds after which an ambience that fades out can no longer be heard. */
const FADED = 2

type Happening = (ctx: BaseAudioContext, output: AudioNode) => void

/** Looped noise through a filter, whose loudness rises and falls like wind or waves. */
interface Bed {
  filter: BiquadFilterType
  /** Hz */
  frequency: number
  volume: number
  /** Hz */
  rate: number
}

interface Place extends Bed {
  /** Something that may be heard every so many milliseconds, with a chance. */
  happens?: { every: number; chance: number; sound: Happening }
}

const chirp: Happening = (ctx, output) => {
  const first = ctx.currentTime + Math.random() * 0.2
  const pitch = 2400 + Math.random() * 1800
  const chirps = 2 + Math.floor(Math.random() * 3)
  for (let i = 0; i < chirps; i++) {
    const start = first + i * 0.09
    const { frequency } = call(ctx, 'sine', start, { volume: 0.025, silence: 0.001, length: 0.07 }, output)
    frequency.setValueAtTime(pitch, start)
    frequency.exponentialRampToValueAtTime(pitch * 1.3, start + 0.06)
  }
}

const cricket: Happening = (ctx, output) => {
  for (let i = 0; i < 6; i++) {
    const start = ctx.currentTime + i * 0.05
    const { frequency } = call(ctx, 'sine', start, { volume: 0.012, silence: 0.0005, length: 0.035 }, output)
    frequency.value = 4400
  }
}

const drip: Happening = (ctx, output) => {
  const start = ctx.currentTime
  const { frequency } = call(ctx, 'sine', start, { volume: 0.04, silence: 0.001, length: 0.12 }, output)
  frequency.setValueAtTime(1400 + Math.random() * 800, start)
  frequency.exponentialRampToValueAtTime(500, start + 0.08)
}

const frog: Happening = (ctx, output) => {
  const start = ctx.currentTime
  const { frequency } = call(ctx, 'square', start, { volume: 0.02, silence: 0.001, length: 0.18 }, output)
  frequency.setValueAtTime(180, start)
  frequency.linearRampToValueAtTime(120, start + 0.15)
}

// biome-ignore format: one place a line
const PLACES: Record<string, Place> = {
  birds: { filter: 'lowpass', frequency: 500, volume: 0.04, rate: 0.07, happens: { every: 700, chance: 0.35, sound: chirp } },
  forest: { filter: 'lowpass', frequency: 500, volume: 0.04, rate: 0.07, happens: { every: 700, chance: 0.5, sound: chirp } },
  sea: { filter: 'lowpass', frequency: 700, volume: 0.2, rate: 0.12, happens: { every: 1500, chance: 0.15, sound: chirp } },
  wind: { filter: 'bandpass', frequency: 900, volume: 0.12, rate: 0.18 },
  lava: { filter: 'lowpass', frequency: 160, volume: 0.25, rate: 0.25 },
  night: { filter: 'lowpass', frequency: 400, volume: 0.03, rate: 0.05, happens: { every: 600, chance: 0.6, sound: cricket } },
  swamp: { filter: 'lowpass', frequency: 300, volume: 0.06, rate: 0.08, happens: { every: 900, chance: 0.35, sound: frog } },
  cave: { filter: 'lowpass', frequency: 220, volume: 0.05, rate: 0.06, happens: { every: 900, chance: 0.4, sound: drip } },
  town: { filter: 'lowpass', frequency: 600, volume: 0.03, rate: 0.05, happens: { every: 1100, chance: 0.25, sound: chirp } },
  indoor: { filter: 'lowpass', frequency: 300, volume: 0.015, rate: 0.03 },
}

export interface Ambience {
  readonly kind: string
  /** Fades out and frees what it used. */
  end(): void
}

/** A kind that no place has is silent. */
export function startAmbience(kind: string, mixer: Mixer): Ambience {
  const place = own(PLACES, kind)
  if (!place) return { kind, end: () => {} }

  const { ctx } = mixer
  const gain = ctx.createGain()
  gain.gain.value = 0
  gain.gain.setTargetAtTime(1, ctx.currentTime, 0.6)
  gain.connect(mixer.ambience)
  const sources = startBed(place, mixer, gain)

  const { happens } = place
  const timer =
    happens &&
    setInterval(() => {
      // time stands still in a suspended context, and all that happened meanwhile would sound at once
      if (ctx.state === 'running' && Math.random() < happens.chance) happens.sound(ctx, gain)
    }, happens.every)

  return {
    kind,
    end() {
      clearInterval(timer)
      fadeOut(gain.gain, ctx.currentTime, 0.4)
      setTimeout(() => {
        for (const source of sources) source.stop()
        gain.disconnect()
      }, FADED * 1000)
    },
  }
}

function startBed(bed: Bed, { ctx, noiseBuf }: Mixer, output: AudioNode): AudioScheduledSourceNode[] {
  const noise = ctx.createBufferSource()
  noise.buffer = noiseBuf
  noise.loop = true
  const filter = ctx.createBiquadFilter()
  filter.type = bed.filter
  filter.frequency.value = bed.frequency
  const level = ctx.createGain()
  level.gain.value = bed.volume
  noise.connect(filter).connect(level).connect(output)
  const { sine } = modulator(ctx, level.gain, bed.rate, 0.6 * bed.volume)
  noise.start()
  sine.start()
  return [noise, sine]
}

/** A short tone that dies away; the caller gives it its pitch. */
function call(
  ctx: BaseAudioContext,
  wave: OscillatorType,
  start: number,
  fall: { volume: number; silence: number; length: number },
  output: AudioNode,
): OscillatorNode {
  const oscillator = ctx.createOscillator()
  oscillator.type = wave
  const gain = ctx.createGain()
  gain.gain.setValueAtTime(fall.volume, start)
  gain.gain.exponentialRampToValueAtTime(fall.silence, start + fall.length)
  oscillator.connect(gain).connect(output)
  oscillator.start(start)
  endAt(start + fall.length, oscillator, gain)
  return oscillator
}
