/** What an item does to a creature. */
import { a, the } from '../../core/german.ts'
import { ITEMS, type ItemCategory, type Medicine } from '../../data/items.ts'
import { MOVES, type MoveId } from '../../data/moves.ts'
import type { SpeciesId } from '../../data/species.ts'
import {
  evolutionTarget,
  evolve,
  type GrowthEvent,
  isFainted,
  knows,
  levelUp,
  MAX_LEVEL,
  type Monster,
  maxHp,
  maxPP,
  species,
} from '../monster.ts'
import { type Refusal, type RuleResult, refuse } from '../rule.ts'
import type { Bag } from '../save.ts'
import { count, remove } from './bag.ts'

/** Some effects are left to the caller, who finds them here. */
export interface Effect extends RuleResult {
  ok: true
  /** Hit points given back. */
  healed?: number
  evolveTo?: SpeciesId
  /** One level up. */
  growth?: true
  /** Its trainer decides whether to learn it. */
  teach?: MoveId
}

export type Applied = Refusal | Effect

export type Used =
  | Refusal
  | (Effect & {
      events?: GrowthEvent[]
      evolved?: { from: SpeciesId; to: SpeciesId; offers: MoveId[] }
    })

const OUTSIDE: readonly ItemCategory[] = ['heal', 'status', 'evo', 'growth', 'disk']
const IN_BATTLE: readonly ItemCategory[] = ['heal', 'status', 'battle', 'ball']

export function usableOutside(id: string): boolean {
  const item = ITEMS[id]
  return item !== undefined && OUTSIDE.includes(item.category) && id !== 'sternsplitter'
}

export function usableInBattle(id: string): boolean {
  const item = ITEMS[id]
  return item !== undefined && IN_BATTLE.includes(item.category)
}

export function diskCompatible(id: string, m: Monster): boolean {
  const item = ITEMS[id]
  if (item?.category !== 'disk') return false
  const { type } = MOVES[item.move]
  return type === 'normal' || type === species(m).type || type === species(m).type2
}

/** Leaves the bag alone. */
export function applyItem(id: string, m: Monster, { inBattle = false } = {}): Applied {
  const item = ITEMS[id]
  if (!item) return refuse('Unbekannter Gegenstand.')
  const { name } = species(m)
  switch (item.category) {
    case 'heal':
      return treat(item, m)
    case 'status':
      if (!m.status) return refuse(`${name} hat keine Statusveränderung.`)
      if (isFainted(m)) return refuse(`${name} ist erschöpft.`)
      clearStatus(m)
      return { ok: true, text: `${name} ist wieder gesund.` }
    case 'evo': {
      if (inBattle) return refuse('Das geht im Kampf nicht.')
      // whoever evolves by level doesn't wait for an item, even if the step is due
      const evolveTo = species(m).evo?.item ? evolutionTarget(m, { item: id }) : null
      if (!evolveTo) return refuse(`Bei ${name} zeigt das keine Wirkung.`)
      return { ok: true, text: `${name} reagiert auf ${the(item, 'accusative')}!`, evolveTo }
    }
    case 'growth':
      if (item.treat) return refuse('Pukari-Kekse gibst du im Camp (Menü › Team › Camp).')
      if (inBattle) return refuse('Das geht im Kampf nicht.')
      if (m.lv >= MAX_LEVEL) return refuse(`${name} hat bereits das Höchstlevel erreicht.`)
      return { ok: true, text: `${name} nascht ${the(item, 'accusative')}.`, growth: true }
    case 'disk': {
      if (inBattle) return refuse('Das geht im Kampf nicht.')
      const move = MOVES[item.move]
      if (!diskCompatible(id, m)) return refuse(`${name} kann ${move.name} nicht lernen.`)
      if (knows(m, move.id)) return refuse(`${name} kennt ${move.name} schon.`)
      return { ok: true, text: '', teach: move.id }
    }
    case 'battle':
      // what it does there is the battle's own affair
      return inBattle ? { ok: true, text: '' } : refuse('Kann nur im Kampf eingesetzt werden.')
    case 'ball':
    case 'held':
    case 'key':
      return refuse('Das kann hier nicht benutzt werden.')
  }
}

function treat({ revive, heal, pp }: Medicine, m: Monster): Applied {
  const { name } = species(m)
  const max = maxHp(m)
  if (revive) {
    if (!isFainted(m)) return refuse(`${name} ist nicht erschöpft.`)
    m.hp = Math.max(1, Math.floor(max * revive))
    clearStatus(m)
    return { ok: true, text: `${name} ist wieder bei Kräften!` }
  }
  if (heal) {
    if (isFainted(m))
      return refuse(`${name} ist erschöpft und braucht ${a(ITEMS.belebungskraut, 'accusative')}.`)
    if (m.hp >= max) return refuse(`${name} hat bereits volle KP.`)
    const healed = Math.min(heal, max - m.hp)
    m.hp += healed
    return { ok: true, text: `${name} erhält ${healed} KP.`, healed }
  }
  if (m.moves.every(move => move.pp >= maxPP(move.id))) return refuse('Alle Attacken sind bereits voll.')
  for (const move of m.moves) move.pp = Math.min(maxPP(move.id), move.pp + (pp ?? 0))
  return { ok: true, text: `Die AP von ${name} wurden aufgefüllt.` }
}

function clearStatus(m: Monster): void {
  m.status = null
  delete m.statusTurns
}

/** Outside battles. What worked is used up, except a disk. */
export function useFromBag(bag: Bag, id: string, m: Monster, { night = false } = {}): Used {
  if (count(bag, id) === 0) return refuse('Nicht mehr vorrätig.')
  if (!usableOutside(id)) return refuse('Kann hier nicht eingesetzt werden.')
  const effect = applyItem(id, m)
  if (!effect.ok || effect.teach) return effect
  remove(bag, id)
  if (effect.growth) return { ...effect, events: levelUp(m, { night }) }
  if (!effect.evolveTo) return effect
  const from = m.id
  const { offers } = evolve(m, effect.evolveTo)
  return { ...effect, evolved: { from, to: m.id, offers } }
}
