/** Composes the melody of a track. */
import { createRng, type Rng } from '../rng.ts'
import type { Track } from './track.ts'

/** Eight eighths: a scale degree each, or null for a rest. */
export type Motif = readonly (number | null)[]

/** One bar for each chord of the track: statement, statement, answer, statement with a falling close. */
export function composeMelody(id: string, track: Pick<Track, 'progression' | 'sketches'>): Motif[] {
  const rng = createRng(`melody:${id}`)
  const [first, second] = track.sketches ?? [0, 0]
  const statement = motifAfter(first, rng)
  const answer = motifAfter(second, rng)
  return track.progression.map((chord, bar) => {
    const motif = bar % 4 === 2 ? answer : statement
    const closes = bar % 4 === 3
    return motif.map((degree, i) => (degree === null ? null : degree + chord - (closes && i >= 6 ? 1 : 0)))
  })
}

function motifAfter(sketches: number, rng: Rng): Motif {
  for (let i = 0; i < sketches; i++) sketchMotif(rng)
  return sketchMotif(rng)
}

const CHORD_NOTES = [0, 2, 4]
const NEAR_THE_CHORD = [0, 1, 2, 3, 4, 5]

/** Chord notes on the first and the fifth eighth, anything near them elsewhere, now and then an octave up. */
function sketchMotif(rng: Rng): Motif {
  const motif: (number | null)[] = []
  for (let i = 0; i < 8; i++) {
    if (rng.next() < (i % 2 ? 0.28 : 0.1)) {
      motif.push(null)
      continue
    }
    const degree = rng.pick(i % 4 ? NEAR_THE_CHORD : CHORD_NOTES)
    motif.push(rng.next() < 0.15 ? degree + 7 : degree)
  }
  return motif
}
