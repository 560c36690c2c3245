/** What every sound of the game is made of: sources that clean up after themselves, noise and modulation. */

/** What a sound needs to come about; offline rendering offers the same as the speakers. */
export interface Workshop {
  readonly ctx: BaseAudioContext
  /** Two seconds of white noise. */
  readonly noiseBuf: AudioBuffer
}

/**
 * Stops a started source at `end` (context time). `tail` is the last node of its chain and then leaves the
 * output: a long battle would otherwise gather thousands of silent nodes.
 */
export function endAt(end: number, source: AudioScheduledSourceNode, tail: AudioNode): void {
  source.onended = () => tail.disconnect()
  source.stop(end)
}

export interface NoiseBurst {
  filter: BiquadFilterType
  /** Hz */
  frequency: number
  volume: number
  /** Seconds until it has died away. */
  length: number
  /** Seconds until its source stops, if that is later. */
  stop?: number
}

export function noiseBurst(
  { ctx, noiseBuf }: Workshop,
  burst: NoiseBurst,
  start: number,
  output: AudioNode,
): void {
  const source = ctx.createBufferSource()
  source.buffer = noiseBuf
  const filter = ctx.createBiquadFilter()
  filter.type = burst.filter
  filter.frequency.value = burst.frequency
  const gain = ctx.createGain()
  // the source may start one sample before its volume holds, and that sample would click
  gain.gain.value = 0
  gain.gain.setValueAtTime(burst.volume, start)
  gain.gain.exponentialRampToValueAtTime(0.001, start + burst.length)
  source.connect(filter).connect(gain).connect(output)
  const stop = burst.stop ?? burst.length
  // from any place that leaves enough of the buffer, so that no two hits are alike
  source.start(start, Math.random() * Math.min(1, noiseBuf.duration - stop))
  endAt(start + stop, source, gain)
}

/** A sine that swings the parameter by `amount` to either side once it is started. */
export function modulator(
  ctx: BaseAudioContext,
  target: AudioParam,
  rate: number,
  amount: number,
): { sine: OscillatorNode; amount: AudioParam } {
  const sine = ctx.createOscillator()
  sine.frequency.value = rate
  const gain = ctx.createGain()
  gain.gain.value = amount
  sine.connect(gain).connect(target)
  return { sine, amount: gain.gain }
}
