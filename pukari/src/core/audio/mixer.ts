/** The way of all sound from its sources to the speakers. */
import type { Workshop } from './sources.ts'

/** Gains of the output and of the three buses. */
export interface Levels {
  master: number
  music: number
  sfx: number
  ambience: number
}

/** music, effects, ambience → compressor → master → make-up → speakers; music also goes through the echo. */
export interface Mixer extends Workshop {
  readonly master: GainNode
  readonly music: GainNode
  readonly sfx: GainNode
  readonly ambience: GainNode
  /** Feeding it adds an echo to the music bus. */
  readonly echo: AudioNode
}

/** Time constants in seconds. */
const GLIDES: Levels = { master: 0.05, music: 0.3, sfx: 0.05, ambience: 0.2 }

/** The gains begin at their levels: a muted game must not be heard for its first moment. */
export function buildMixer(ctx: BaseAudioContext, levels: Levels): Mixer {
  const gain = (level: number, output: AudioNode) => {
    const node = ctx.createGain()
    node.gain.value = level
    node.connect(output)
    return node
  }
  const master = gain(levels.master, makeUp(ctx))
  const compressor = ctx.createDynamicsCompressor()
  compressor.threshold.value = -14
  compressor.ratio.value = 3
  compressor.connect(master)
  const music = gain(levels.music, compressor)
  const sfx = gain(levels.sfx, compressor)
  const ambience = gain(levels.ambience, compressor)

  const echo = ctx.createDelay(1)
  echo.delayTime.value = 0.28
  echo.connect(gain(0.25, echo))
  echo.connect(gain(0.18, music))

  return { ctx, noiseBuf: whiteNoise(ctx), master, music, sfx, ambience, echo }
}

/** The sounds are quiet by themselves, so that many fit together: this brings them up to other apps. */
const MAKE_UP = 4
/** Peaks bend from here on and stay below −1 dB, whatever sounds at once. */
const BEND = 0.6
const CEILING = 0.85

function makeUp(ctx: BaseAudioContext): AudioNode {
  const shaper = ctx.createWaveShaper()
  const half = 4096
  shaper.curve = Float32Array.from({ length: 2 * half + 1 }, (_, i) => bend((MAKE_UP * (i - half)) / half))
  shaper.connect(ctx.destination)
  return shaper
}

function bend(level: number): number {
  const over = Math.abs(level) - BEND
  if (over <= 0) return level
  const room = CEILING - BEND
  return Math.sign(level) * (BEND + room * Math.tanh(over / room))
}

export function glideTo(levels: Levels, mixer: Mixer): void {
  for (const bus of ['master', 'music', 'sfx', 'ambience'] as const) {
    mixer[bus].gain.setTargetAtTime(levels[bus], mixer.ctx.currentTime, GLIDES[bus])
  }
}

/** Takes back what was still planned: a sound that had just begun to fade in would otherwise return. */
export function fadeOut(level: AudioParam, now: number, timeConstant: number): void {
  level.cancelScheduledValues(now)
  level.setTargetAtTime(0, now, timeConstant)
}

function whiteNoise(ctx: BaseAudioContext): AudioBuffer {
  const buffer = ctx.createBuffer(1, 2 * ctx.sampleRate, ctx.sampleRate)
  const samples = buffer.getChannelData(0)
  for (let i = 0; i < samples.length; i++) samples[i] = Math.random() * 2 - 1
  return buffer
}
