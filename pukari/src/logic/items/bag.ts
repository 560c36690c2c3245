/** Counts, adds and removes what the player carries. */
import { own } from '../../core/lookup.ts'
import { ITEMS } from '../../data/items.ts'
import { type Bag, MAX_COUNT } from '../save.ts'

export function count(bag: Bag, id: string): number {
  return Math.max(0, Math.trunc(own(bag, id) ?? 0))
}

/** What is too much is lost. Returns the new count. */
export function add(bag: Bag, id: string, n = 1): number {
  if (!ITEMS[id]) throw new Error(`Unknown item ${id}`)
  const total = Math.min(MAX_COUNT, count(bag, id) + n)
  if (total > 0) bag[id] = total
  return total
}

/** All of them or none. */
export function remove(bag: Bag, id: string, n = 1): boolean {
  const left = count(bag, id) - n
  if (left < 0) return false
  if (left > 0) bag[id] = left
  else delete bag[id]
  return true
}
