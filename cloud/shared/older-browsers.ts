/**
 * What the scripts use of the language and older phones don't know: those of 2015 and 2016, and iPhones that nobody
 * has updated since early 2022. It has to run first: a single unknown function would leave a page half built.
 */
export function addMissing(): void {
  add(Array.prototype, ofLists)
  add(String.prototype, { at: ofLists.at })
  add(Object, {
    hasOwn: (table: object, key: PropertyKey) => Object.getOwnPropertyDescriptor(table, key) !== undefined,
  })
  // only plain records are cloned
  add(globalThis, { structuredClone: (record: unknown) => JSON.parse(JSON.stringify(record)) })
  // where windows over the page are unknown, theirs is an element without a kind of its own
  if (globalThis.document) add(Object.getPrototypeOf(document.createElement('dialog')), ofDialogs)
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

/** Their own styles put them on top and hide them while they are closed. */
const ofDialogs = {
  showModal(this: HTMLDialogElement): void {
    this.open = true
    this.setAttribute('open', '')
    // taps reach nothing behind it
    document.body.style.pointerEvents = 'none'
    this.style.pointerEvents = 'auto'
    this.onclick = event => {
      const answer = (event.target as Element).closest<HTMLButtonElement>('form[method=dialog] button')
      if (answer?.type !== 'submit') return
      event.preventDefault()
      this.returnValue = answer.value
      this.close()
    }
    const first = this.querySelector<HTMLElement>('[autofocus]') ?? this.querySelector('button')
    first?.focus({ preventScroll: true })
  },
  close(this: HTMLDialogElement): void {
    if (!this.open) return
    this.open = false
    this.removeAttribute('open')
    document.body.style.pointerEvents = ''
    this.dispatchEvent(new Event('close'))
  },
}

function add(place: object, functions: object): void {
  for (const [name, value] of Object.entries(functions)) {
    if (!(name in place)) Object.defineProperty(place, name, { value, configurable: true, writable: true })
  }
}

addMissing()
