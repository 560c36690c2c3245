/** What sets creatures of one kind apart: natures, and the abilities of their types. */
import { hashString } from '../core/rng.ts'
import { type Catalogue, catalogue } from '../data/catalogue.ts'
import type { StagedStat } from '../data/moves.ts'
import { SPECIES } from '../data/species.ts'
import type { TypeId } from '../data/types.ts'

export interface Nature {
  readonly name: string
  readonly up?: StagedStat
  readonly down?: StagedStat
}

const BALANCED: Nature = { name: 'Ausgeglichen' }

/** Creatures store their nature as a place in this list: it never changes. */
export const NATURES: readonly Nature[] = [
  { name: 'Mutig', up: 'atk', down: 'speed' },
  { name: 'Wild', up: 'atk', down: 'def' },
  { name: 'Ruhig', up: 'def', down: 'speed' },
  { name: 'Standhaft', up: 'def', down: 'atk' },
  { name: 'Flink', up: 'speed', down: 'def' },
  { name: 'Hastig', up: 'speed', down: 'atk' },
  BALANCED,
  { name: 'Verträumt' },
  { name: 'Neugierig' },
  { name: 'Fröhlich' },
]

interface Character {
  readonly id: string
  readonly uid?: string
  readonly nature?: number
}

export function natureOf(m: Character): Nature {
  // creatures of old saves have none of their own, yet always show the same one
  const index = m.nature ?? hashString(m.uid || m.id) % NATURES.length
  return NATURES[index] ?? BALANCED
}

export function natureFactor(m: Character, stat: StagedStat): number {
  const { up, down } = natureOf(m)
  if (stat === up) return 1.1
  return stat === down ? 0.9 : 1
}

/**
 * `core` strengthens attacks of the own first type at low HP, `tail` those on slower targets. `rock`
 * softens every hit taken, `veil` the very effective ones, `thick` takes the extra out of critical hits.
 */
export type AbilityKind = 'core' | 'rock' | 'tail' | 'veil' | 'thick'

export interface Ability {
  readonly kind: AbilityKind
  readonly name: string
  readonly text: string
}

const core = (name: string, type: string): Ability => ({
  kind: 'core',
  name,
  text: `${type}-Attacken +30 %, wenn höchstens ein Drittel KP übrig ist.`,
})

const rock = (name: string): Ability => ({ kind: 'rock', name, text: 'Erleidet 10 % weniger Schaden.' })

export const ABILITY_BY_TYPE: Catalogue<TypeId, Ability> = catalogue({
  feuer: core('Glutkern', 'Feuer'),
  wasser: core('Strudelkern', 'Wasser'),
  pflanze: core('Wurzelkern', 'Pflanzen'),
  elektro: core('Funkenkern', 'Elektro'),
  eis: core('Frostkern', 'Eis'),
  gestein: rock('Felsenhaut'),
  erde: rock('Erdpanzer'),
  flug: { kind: 'tail', name: 'Aufwind', text: '10 % mehr Schaden, wenn es schneller als das Ziel ist.' },
  geist: {
    kind: 'veil',
    name: 'Schattenschleier',
    text: 'Sehr effektive Treffer richten 15 % weniger Schaden an.',
  },
  normal: { kind: 'thick', name: 'Dickfell', text: 'Volltreffer richten keinen Extraschaden an.' },
})

/** The first type decides. */
export function abilityOf(id: string): Ability {
  return ABILITY_BY_TYPE[SPECIES[id]?.type ?? 'normal']
}
