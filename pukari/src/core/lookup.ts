/**
 * Looks up an id that came from a save, a file or a peer. Only own members count: "constructor" names
 * no species, although every object answers to it.
 */
export function own<T>(table: Readonly<Record<string, T>>, id: unknown): T | undefined {
  return typeof id === 'string' && Object.hasOwn(table, id) ? table[id] : undefined
}
