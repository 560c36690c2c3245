/** Tells a game what happens to its connections. */

type Listener<Args extends unknown[]> = (...args: Args) => void

interface Entry {
  listener: Listener<never>
  once: boolean
}

/**
 * Events as games know them from peer libraries: listeners are called with the emitter as `this`, and the
 * operations can be chained. `Events` maps each name to the arguments that its listeners get.
 */
export class Emitter<Events extends Record<keyof Events, unknown[]>> {
  readonly #entries = new Map<keyof Events, Entry[]>()

  on<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): this {
    return this.#add(name, { listener, once: false })
  }

  once<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): this {
    return this.#add(name, { listener, once: true })
  }

  /** Without a listener, all of that event go. */
  off<Name extends keyof Events>(name: Name, listener?: Listener<Events[Name]>): this {
    return this.#keep(name, entry => listener !== undefined && entry.listener !== listener)
  }

  addListener<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): this {
    return this.on(name, listener)
  }

  removeListener<Name extends keyof Events>(name: Name, listener?: Listener<Events[Name]>): this {
    return this.off(name, listener)
  }

  removeAllListeners(name?: keyof Events): this {
    if (name === undefined) this.#entries.clear()
    else this.#entries.delete(name)
    return this
  }

  /** Says whether anybody listened. */
  emit<Name extends keyof Events>(name: Name, ...args: Events[Name]): boolean {
    const entries = this.#entries.get(name) ?? []
    for (const entry of entries) {
      if (entry.once) this.#keep(name, other => other !== entry)
      try {
        ;(entry.listener as Listener<Events[Name]>).apply(this, args)
      } catch (error) {
        // the page learns of it, and the other listeners still run
        setTimeout(() => {
          throw error
        })
      }
    }
    return entries.length > 0
  }

  // the lists are replaced, never changed, since a listener may add and remove others while they run
  #add(name: keyof Events, entry: Entry): this {
    this.#entries.set(name, [...(this.#entries.get(name) ?? []), entry])
    return this
  }

  #keep(name: keyof Events, stays: (entry: Entry) => boolean): this {
    this.#entries.set(name, (this.#entries.get(name) ?? []).filter(stays))
    return this
  }
}
