/** The people of the game: how they look, and their figures. */
import './characters/fenro.ts'

export { createCharacter } from './characters/create.ts'
export type { Figure, FigureOptions, TalkMood } from './characters/figure.ts'
export {
  type ClassicLook,
  type FenroLook,
  type Look,
  NIMBREL_MODELS,
  type NimbrelLook,
  type NimbrelModel,
} from './characters/look.ts'
export { classicLookForRole, type ResolvedLook, resolveLook } from './characters/look-classic.ts'
export {
  lookForRole,
  playerTrainerLook,
  residentLook,
  seedFor,
  trainerFor,
  trainerLook,
} from './characters/look-roles.ts'
export { classicStandIn, safeLook } from './characters/look-safe.ts'
export {
  BODY_FOR_GENDER,
  EYE_COLORS,
  GENDERS,
  type Gender,
  HAIR_COLORS,
  HAIR_STYLES,
  NIMBREL_ACCENTS,
  NIMBREL_BAGS,
  NIMBREL_DEFAULT,
  NIMBREL_SKIN_SWATCH,
  OUTFIT_COLORS,
  PLAYER_PRESETS,
  type PlayerPreset,
  SKIN_TONES,
  TRAINER_COLORS,
  TRAINER_MODELS,
} from './characters/look-tables.ts'
