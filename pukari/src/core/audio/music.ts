/** Starts, continues and ends a track. */
import { BEATS_IN_BAR, playBar } from './bar.ts'
import { composeMelody, type Motif } from './melody.ts'
import { fadeOut, type Mixer } from './mixer.ts'
import type { Track } from './track.ts'
import type { TrackId } from './tracks.ts'

/** Seconds that are planned ahead, so that a late timer costs nothing audible. */
const LOOK_AHEAD = 0.6
/** Seconds after which a track that fades out can no longer be heard. */
const FADED = 1.5

export interface PlayingTrack {
  readonly id: TrackId
  readonly def: Track
  readonly gain: GainNode
  readonly melody: readonly Motif[]
  /** Bars planned so far. */
  bar: number
  /** Context time at which the next bar starts. */
  nextBar: number
}

export function startTrack(id: TrackId, def: Track, mixer: Mixer): PlayingTrack {
  const now = mixer.ctx.currentTime
  const gain = mixer.ctx.createGain()
  gain.gain.value = 0
  gain.gain.setTargetAtTime(1, now + 0.05, 0.3)
  gain.connect(mixer.music)
  gain.connect(mixer.echo)
  return { id, def, gain, melody: composeMelody(id, def), bar: 0, nextBar: now + 0.12 }
}

/** Notes that are already planned play out under the fade. */
export function endTrack({ gain }: PlayingTrack, mixer: Mixer, timeConstant: number): void {
  fadeOut(gain.gain, mixer.ctx.currentTime, timeConstant)
  setTimeout(() => gain.disconnect(), FADED * 1000)
}

/** Plans the bars that start soon. Returns false once a short track has nothing more to play. */
export function continueTrack(track: PlayingTrack, mixer: Mixer): boolean {
  const { def, gain, melody } = track
  const now = mixer.ctx.currentTime
  // after a stall the music goes on where it was; missed bars would all sound at once
  if (track.nextBar < now) track.nextBar = now + 0.06
  while (track.nextBar < now + LOOK_AHEAD) {
    if (def.short && track.bar >= def.progression.length) return false
    const at = track.bar % def.progression.length
    playBar(mixer, def, def.progression[at]!, melody[at]!, track.nextBar, gain)
    track.nextBar += (BEATS_IN_BAR * 60) / def.bpm
    track.bar++
  }
  return true
}
