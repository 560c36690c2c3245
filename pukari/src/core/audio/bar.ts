/** Plays a track bar by bar. */
import { DRUMS, GROOVES } from './drums.ts'
import { type Instrument, voice } from './instruments.ts'
import type { Motif } from './melody.ts'
import { mtof, semitones } from './pitch.ts'
import type { Workshop } from './sources.ts'
import type { BassLine, Track } from './track.ts'

export const BEATS_IN_BAR = 4

const EIGHTHS = [0, 0.5, 1, 1.5, 2, 2.5, 3, 3.5]

/**
 * Beats from the start of the bar, semitones above the chord's root taken in turn, and beats that a note
 * lasts. Beats beyond the fourth hang over into the next bar, where they colour the new chord.
 */
const BASSES: Record<BassLine, { beats: readonly number[]; steps: readonly number[]; length: number }> = {
  soft: { beats: [0, 4], steps: [0, 7], length: 1.8 },
  walk: { beats: [0, 2, 4, 6], steps: [0, 7, 12, 7], length: 0.45 },
  bounce: { beats: [0, 1.5, 2, 3.5], steps: [0, 7], length: 0.45 },
  pulse: { beats: EIGHTHS, steps: [0, 7], length: 0.45 },
  run: { beats: EIGHTHS, steps: [0, 12, 7, 12], length: 0.45 },
}

/** Hands one bar to the context: chord, bass, melody, arpeggio and drums, starting at `start`. */
export function playBar(
  workshop: Workshop,
  track: Track,
  chord: number,
  motif: Motif,
  start: number,
  output: AudioNode,
): void {
  const beat = 60 / track.bpm

  /** MIDI note of a degree of the scale, in octaves from the root's. */
  const pitch = (degree: number, octave: number) => track.root + semitones(track.scale, degree) + 12 * octave
  const play = (instrument: Instrument, note: number, at: number, beats: number, volume: number) =>
    voice(
      workshop.ctx,
      instrument,
      { frequency: mtof(note), start: at, length: beats * beat, volume },
      output,
    )
  const swing = (track.swing ?? 0) * (beat / 2)
  const eighth = (i: number) => start + (i * beat) / 2 + (Math.floor(i) % 2 ? swing : 0)

  const triad = [chord, chord + 2, chord + 4] as const
  if (track.pad) for (const degree of triad) play('pad', pitch(degree, -1), start, BEATS_IN_BAR, 0.05)

  const bass = BASSES[track.bass]
  bass.beats.forEach((at, i) => {
    const step = bass.steps[i % bass.steps.length]!
    play('bass', pitch(chord, -2) + step, start + at * beat, bass.length, 0.16)
  })

  motif.forEach((degree, i) => {
    if (degree !== null) play(track.lead, pitch(degree, 1), eighth(i), 0.48, 0.09)
  })

  if (track.lead === 'bell' || track.lead === 'pluck') {
    const [low, middle, high] = triad
    for (const [i, degree] of [low, middle, high, low].entries()) {
      play('pluck', pitch(degree, 0), start + (i + 0.5) * beat, 0.3, 0.035)
    }
  }

  for (const [kind, eighths, volume] of GROOVES[track.drums]) {
    for (const i of eighths) DRUMS[kind](workshop, eighth(i), volume, output)
  }
}
