/** The music of places, battles and scenes, as recipes from which it is composed. */
import type { Track } from './track.ts'

// biome-ignore format: one track a line
export const TRACKS = {
  title: { root: 62, scale: 'major', bpm: 92, progression: [0, 4, 5, 3, 0, 4, 3, 4], lead: 'bell', pad: true, drums: 'soft', bass: 'soft', sketches: [6794, 5154] },
  lab: { root: 65, scale: 'major', bpm: 100, progression: [0, 3, 4, 0, 5, 3, 1, 4], lead: 'pluck', pad: true, drums: 'soft', bass: 'walk', sketches: [3359, 3647] },
  moss: { root: 65, scale: 'major', bpm: 98, progression: [0, 3, 4, 0, 5, 3, 4, 4], lead: 'flute', pad: true, drums: 'light', bass: 'soft', sketches: [1632, 1694] },
  coast: { root: 62, scale: 'mixolydian', bpm: 106, progression: [0, 6, 3, 0, 0, 6, 4, 4], lead: 'pluck', pad: true, drums: 'shuffle', bass: 'bounce', swing: 0.18, sketches: [4973, 4597] },
  spark: { root: 69, scale: 'major', bpm: 122, progression: [0, 4, 5, 3, 0, 4, 3, 4], lead: 'square', pad: false, drums: 'pop', bass: 'bounce', sketches: [5294, 3194] },
  blossom: { root: 64, scale: 'pentMinor', bpm: 84, progression: [0, 3, 4, 0, 5, 3, 4, 0], lead: 'bell', pad: true, drums: 'soft', bass: 'soft', sketches: [1547, 4557] },
  forest: { root: 67, scale: 'dorian', bpm: 94, progression: [0, 3, 0, 6, 0, 3, 4, 4], lead: 'flute', pad: true, drums: 'light', bass: 'walk', sketches: [4240, 3527] },
  storm: { root: 59, scale: 'minor', bpm: 116, progression: [0, 5, 3, 6, 0, 5, 6, 4], lead: 'saw', pad: true, drums: 'drive', bass: 'pulse', sketches: [5683, 2685] },
  ember: { root: 62, scale: 'harmonic', bpm: 112, progression: [0, 5, 3, 4, 0, 5, 1, 4], lead: 'saw', pad: true, drums: 'drive', bass: 'pulse', sketches: [4867, 5123] },
  stars: { root: 60, scale: 'lydian', bpm: 80, progression: [0, 1, 0, 4, 0, 1, 5, 4], lead: 'bell', pad: true, drums: 'none', bass: 'soft', sketches: [5788, 2333] },
  mist: { root: 66, scale: 'minor', bpm: 74, progression: [0, 5, 3, 4, 0, 5, 6, 4], lead: 'flute', pad: true, drums: 'none', bass: 'soft', sketches: [5119, 4875] },
  frost: { root: 69, scale: 'minor', bpm: 88, progression: [0, 3, 5, 4, 0, 3, 6, 4], lead: 'bell', pad: true, drums: 'soft', bass: 'soft', sketches: [3006, 2807] },
  canopy: { root: 64, scale: 'major', bpm: 102, progression: [0, 4, 5, 3, 0, 1, 3, 4], lead: 'flute', pad: true, drums: 'light', bass: 'bounce', sketches: [4641, 3223] },
  thunder: { root: 67, scale: 'minor', bpm: 126, progression: [0, 6, 5, 6, 0, 6, 3, 4], lead: 'square', pad: false, drums: 'drive', bass: 'pulse', sketches: [2397, 1158] },
  crystal: { root: 61, scale: 'minor', bpm: 90, progression: [0, 5, 2, 6, 0, 5, 3, 4], lead: 'bell', pad: true, drums: 'soft', bass: 'soft', sketches: [2198, 1404] },
  moon: { root: 63, scale: 'major', bpm: 72, progression: [0, 5, 3, 4, 0, 5, 1, 4], lead: 'bell', pad: true, drums: 'none', bass: 'soft', sketches: [3619, 1502] },
  sun: { root: 70, scale: 'major', bpm: 118, progression: [0, 3, 4, 0, 5, 3, 4, 4], lead: 'square', pad: true, drums: 'pop', bass: 'bounce', sketches: [6658, 1929] },
  sky: { root: 62, scale: 'major', bpm: 108, progression: [0, 4, 5, 3, 0, 4, 3, 4], lead: 'flute', pad: true, drums: 'light', bass: 'walk', sketches: [3499, 1911] },
  route: { root: 67, scale: 'major', bpm: 128, progression: [0, 4, 5, 3, 0, 3, 4, 4], lead: 'square', pad: false, drums: 'pop', bass: 'bounce', sketches: [7052, 4406] },
  cave: { root: 57, scale: 'minor', bpm: 70, progression: [0, 5, 0, 6, 0, 5, 3, 4], lead: 'bell', pad: true, drums: 'none', bass: 'soft', sketches: [266, 5842] },
  battle: { root: 57, scale: 'minor', bpm: 148, progression: [0, 5, 6, 4, 0, 5, 3, 4], lead: 'saw', pad: false, drums: 'battle', bass: 'run', sketches: [2394, 1331] },
  trainer: { root: 62, scale: 'harmonic', bpm: 152, progression: [0, 5, 3, 4, 0, 6, 5, 4], lead: 'square', pad: false, drums: 'battle', bass: 'run', sketches: [1198, 1499] },
  gym: { root: 64, scale: 'minor', bpm: 156, progression: [0, 6, 5, 4, 0, 6, 3, 4], lead: 'saw', pad: true, drums: 'battle', bass: 'run', sketches: [2523, 2218] },
  champion: { root: 59, scale: 'harmonic', bpm: 160, progression: [0, 5, 3, 4, 0, 1, 5, 4], lead: 'saw', pad: true, drums: 'battle', bass: 'run', sketches: [979, 1106] },
  guild: { root: 62, scale: 'dorian', bpm: 118, progression: [0, 3, 0, 6, 0, 3, 5, 4], lead: 'square', pad: false, drums: 'sneak', bass: 'walk', swing: 0.22, sketches: [1304, 3291] },
  guildBattle: { root: 60, scale: 'harmonic', bpm: 150, progression: [0, 1, 0, 4, 0, 1, 5, 4], lead: 'square', pad: false, drums: 'battle', bass: 'run', sketches: [1317, 2067] },
  league: { root: 62, scale: 'major', bpm: 112, progression: [0, 4, 5, 3, 0, 4, 1, 4], lead: 'saw', pad: true, drums: 'march', bass: 'pulse', sketches: [1254, 1589] },
  finale: { root: 57, scale: 'harmonic', bpm: 164, progression: [0, 5, 6, 4, 0, 1, 5, 4], lead: 'saw', pad: true, drums: 'battle', bass: 'run', sketches: [3359, 4632] },
  victory: { root: 67, scale: 'major', bpm: 132, progression: [0, 3, 4, 0], lead: 'square', pad: false, drums: 'pop', bass: 'bounce', short: true, sketches: [5903, 1836] },
  credits: { root: 62, scale: 'major', bpm: 90, progression: [0, 4, 5, 3, 0, 4, 3, 4], lead: 'bell', pad: true, drums: 'soft', bass: 'soft', sketches: [2262, 3756] },
} as const satisfies Record<string, Track>

/**
 * The keys of the table are the type, so a new recipe extends it by itself. That works because the
 * table is checked with satisfies: annotated as Record<string, Track>, its keys would widen to
 * string and a misspelt track would compile. A key is more than a label, since startTrack hands it
 * to composeMelody, which seeds its generator with it. For title the seed is "melody:title", 6794
 * sketches are thrown away and the next is the statement, then 5154 more go before the answer.
 * Renaming a key therefore gives the track another melody, and its sketches would have to be
 * chosen anew.
 */
export type TrackId = keyof typeof TRACKS
