/**
 * What the scripts use of the language and older phones don't know: those of 2015 and 2016, and iPhones that nobody
 * has updated since early 2022. It has to run first: a single unknown function would leave a page half built.
 */
export function addMissing(): void {
  add(Array.prototype, ofLists)
  add(Object, {
    hasOwn: (table: object, key: PropertyKey) => Object.getOwnPropertyDescriptor(table, key) !== undefined,
  })
  // only plain records are cloned
  add(globalThis, { structuredClone: (record: unknown) => JSON.parse(JSON.stringify(record)) })
}

export const ofLists = {
  at<T>(this: readonly T[], index: number): T | undefined {
    return this[index < 0 ? this.length + index : index]
  },
  findLast<T>(this: readonly T[], test: (item: T, index: number) => unknown): T | undefined {
    return this[this.findLastIndex(test)]
  },
  findLastIndex<T>(this: readonly T[], test: (item: T, index: number) => unknown): number {
    let index = this.length - 1
    while (index >= 0 && !test(this[index]!, index)) index--
    return index
  },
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

function add(place: object, functions: object): void {
  for (const [name, value] of Object.entries(functions)) {
    if (!(name in place)) Object.defineProperty(place, name, { value, configurable: true, writable: true })
  }
}

addMissing()
