/** What a trainer calls a creature. */
import { type Monster, species } from './monster.ts'

/** Battles call everyone by species. */
export function calledName(m: Monster): string {
  return m.nick || species(m).name
}
