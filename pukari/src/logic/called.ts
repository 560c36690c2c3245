import { type Monster, species } from './monster.ts'

/** How its trainer calls the creature. Battles call everyone by species. */
export function calledName(m: Monster): string {
  return m.nick || species(m).name
}
