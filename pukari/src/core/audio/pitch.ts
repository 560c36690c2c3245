/** Semitones above the root for each of seven degrees; the pentatonic scales go on into the next octave. */
export const SCALES = {
  major: [0, 2, 4, 5, 7, 9, 11],
  minor: [0, 2, 3, 5, 7, 8, 10],
  dorian: [0, 2, 3, 5, 7, 9, 10],
  mixolydian: [0, 2, 4, 5, 7, 9, 10],
  lydian: [0, 2, 4, 6, 7, 9, 11],
  harmonic: [0, 2, 3, 5, 7, 8, 11],
  pentMinor: [0, 3, 5, 7, 10, 12, 15],
  pentMajor: [0, 2, 4, 7, 9, 12, 14],
} as const

export type ScaleName = keyof typeof SCALES

/** The degree may lie below the root or beyond the seventh. */
export function semitones(scale: ScaleName, degree: number): number {
  const octave = Math.floor(degree / 7)
  return SCALES[scale][degree - octave * 7]! + 12 * octave
}

/** Frequency in Hz of a MIDI note number. */
export function mtof(note: number): number {
  return 440 * 2 ** ((note - 69) / 12)
}
