/** The game's sound: composed music, effects and ambience, all synthesised while the game runs. */
export type { EffectName } from './audio/effects.ts'
export { Audio, type SfxOptions, type SoundSettings } from './audio/engine.ts'
export { composeMelody, type Motif } from './audio/melody.ts'
export { mtof, SCALES, type ScaleName } from './audio/pitch.ts'
export type { Track } from './audio/track.ts'
export { TRACKS, type TrackId } from './audio/tracks.ts'
