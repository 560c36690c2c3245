/** Who the player is about to become, and what follows from each choice. Every change makes a new draft. */
import type { ClassicLook, Look } from '../../engine/characters/look.ts'
import { playerTrainerLook } from '../../engine/characters/look-roles.ts'
import {
  BODY_FOR_GENDER,
  type Gender,
  NIMBREL_DEFAULT,
  PLAYER_PRESETS,
  TRAINER_MODELS,
} from '../../engine/characters/look-tables.ts'
import type { Player } from '../../logic/save.ts'
import type { CreatorResult } from '../game.ts'

export interface Draft {
  readonly gender: Gender
  readonly look: Look
  readonly name: string
}

export type Kind = 'trainer' | 'classic' | 'fenro'

const FENRO = 'Fenro'
const NAME_LENGTH = 12

export const kindOf = (look: Look): Kind => (look.fenro ? 'fenro' : look.nimbrel ? 'trainer' : 'classic')

export function startDraft(player?: Partial<Pick<Player, 'name' | 'gender' | 'look'>>): Draft {
  const gender = player?.gender ?? 'm'
  const { name: _, gender: __, ...worn } = player?.look ?? {}
  const draft = { gender, name: player?.name || PLAYER_PRESETS[gender].name }
  if (Object.keys(worn).length === 0) return { ...draft, look: playerTrainerLook(gender) }
  if (player?.gender) return { ...draft, look: worn as Look }
  // from before the choice of gender
  const { skin, hairColor } = worn as ClassicLook
  const look = presetLook('m')
  if (skin !== undefined) look.skin = skin
  if (hairColor !== undefined) look.hairColor = hairColor
  return { ...draft, look }
}

function presetLook(gender: Gender): ClassicLook {
  const { name: _, gender: __, ...look } = PLAYER_PRESETS[gender]
  return look
}

/** The adventurers of a gender; whoever is neither may be all of them. */
export const modelsFor = (gender: Gender): typeof TRAINER_MODELS =>
  TRAINER_MODELS.filter(([, , of]) => gender === 'd' || of === gender)

/** A name that nobody has thought up: it may change with the figure. */
function isPreset(name: string): boolean {
  const text = name.trim()
  return text === '' || Object.values(PLAYER_PRESETS).some(preset => preset.name === text)
}

export function withKind(draft: Draft, kind: Kind): Draft {
  const { gender, name, look } = draft
  if (kind === kindOf(look)) return draft
  const renamed = isPreset(name) || name === FENRO
  if (kind === 'fenro') return { gender, look: { fenro: true }, name: renamed ? FENRO : name }
  return {
    gender,
    look: kind === 'trainer' ? playerTrainerLook(gender) : presetLook(gender),
    name: renamed ? PLAYER_PRESETS[gender].name : name,
  }
}

/** `named`: the player came with a name of his own. */
export function withGender(
  draft: Draft,
  gender: Gender,
  { wardrobe, named }: { wardrobe: boolean; named: boolean },
): Draft {
  const { look, name } = draft
  const changed = {
    gender,
    name: !wardrobe && !named && isPreset(name) ? PLAYER_PRESETS[gender].name : name,
  }
  if (look.nimbrel) {
    const offered = modelsFor(gender).some(([model]) => model === look.nimbrel)
    return { ...changed, look: offered ? look : { ...look, nimbrel: NIMBREL_DEFAULT[gender] } }
  }
  return { ...changed, look: wardrobe ? { ...look, body: BODY_FOR_GENDER[gender] } : presetLook(gender) }
}

export const withName = (draft: Draft, name: string): Draft => (name ? { ...draft, name } : draft)

export function finished({ gender, look, name }: Draft): CreatorResult {
  return {
    name: name.trim().slice(0, NAME_LENGTH) || PLAYER_PRESETS[gender].name,
    gender,
    preset: gender,
    look: { ...look, body: look.body ?? BODY_FOR_GENDER[gender] },
  }
}
