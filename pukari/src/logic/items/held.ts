/** Items that creatures carry. */
import { a } from '../../core/german.ts'
import { type HeldEffect, ITEMS, type ItemId } from '../../data/items.ts'
import { calledName } from '../called.ts'
import type { Monster } from '../monster.ts'
import { type RuleResult, refuse } from '../rule.ts'
import type { Bag } from '../save.ts'
import { add, count, remove } from './bag.ts'

export function heldEffect(m: Monster): HeldEffect | null {
  const item = m.held && ITEMS[m.held]
  return item?.category === 'held' ? item.held : null
}

export function giveHeld(bag: Bag, m: Monster, id: string): RuleResult {
  const item = ITEMS[id]
  if (item?.category !== 'held') return refuse('Das kann man nicht tragen.')
  if (count(bag, id) === 0) return refuse('Nicht mehr vorrätig.')
  if (m.held === id) return refuse(`${calledName(m)} trägt das schon.`)
  remove(bag, id)
  const previous = m.held
  m.held = id as ItemId
  if (!previous) return { ok: true, text: `${calledName(m)} trägt jetzt ${a(item, 'accusative')}.` }
  add(bag, previous)
  const back = `${ITEMS[previous].name} zurück in die Tasche`
  return { ok: true, text: `${calledName(m)} trägt jetzt ${a(item, 'accusative')} (${back}).` }
}

export function takeHeld(bag: Bag, m: Monster): RuleResult {
  if (!m.held) return refuse('Es trägt nichts.')
  const { name } = ITEMS[m.held]
  add(bag, m.held)
  delete m.held
  return { ok: true, text: `${name} ist wieder in der Tasche.` }
}
