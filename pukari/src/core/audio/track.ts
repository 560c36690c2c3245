/** What a track is composed from. */
import type { Groove } from './drums.ts'
import type { Instrument } from './instruments.ts'
import type { ScaleName } from './pitch.ts'

export type BassLine = 'soft' | 'walk' | 'bounce' | 'pulse' | 'run'

export interface Track {
  /** MIDI note number */
  root: number
  scale: ScaleName
  bpm: number
  /** One scale degree a bar, on which the bar's chord is built. */
  progression: readonly number[]
  lead: Instrument
  pad: boolean
  drums: Groove
  bass: BassLine
  /** How late the off-beats come, as a fraction of an eighth. */
  swing?: number
  /** Plays once instead of going round. */
  short?: boolean
  /**
   * How many sketches the composer throws away before it keeps the first motif, and how many before the
   * second: those kept are easy to sing, suit the place and resemble no other track's.
   */
  sketches?: readonly [first: number, second: number]
}
