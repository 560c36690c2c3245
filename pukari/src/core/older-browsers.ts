/**
 * What the game uses of the language and phones of 2015 and 2016 don't know yet. Import it first: a single unknown
 * function would leave them on the loading screen.
 */
export const copies = {
  toReversed<T>(this: readonly T[]): T[] {
    return [...this].reverse()
  },
  toSorted<T>(this: readonly T[], compare?: (a: T, b: T) => number): T[] {
    return [...this].sort(compare)
  },
  with<T>(this: readonly T[], index: number, value: T): T[] {
    const copy = [...this]
    copy[index < 0 ? copy.length + index : index] = value
    return copy
  },
}

for (const [name, value] of Object.entries(copies)) {
  if (name in Array.prototype) continue
  Object.defineProperty(Array.prototype, name, { value, configurable: true, writable: true })
}
