/** One record that travels between two devices; `t` names its kind. Whatever else it holds is unchecked. */
export interface LinkMessage {
  t: string
  [member: string]: unknown
}

/** Returns true to keep the message from everybody else. */
type Listener = (message: LinkMessage) => unknown

interface Waiter {
  types: readonly string[]
  resolve(message: LinkMessage | null): void
}

/** Hands out what arrives: to listeners, else to whoever waits for its kind, else to those who ask later. */
export class Messages {
  /** What nobody has taken yet, oldest first. */
  queue: LinkMessage[] = []
  readonly waiters: Waiter[] = []
  readonly listeners = new Set<Listener>()
  closed = false

  /** Also takes messages of this device's own. */
  deliver(message: LinkMessage): void {
    // a copy, since listeners may add and remove others
    if ([...this.listeners].some(listener => keeps(listener, message))) return
    const at = this.waiters.findIndex(({ types }) => types.includes(message.t))
    if (at < 0) this.queue.push(message)
    else this.waiters.splice(at, 1)[0]!.resolve(message)
  }

  /** The oldest message of one of the kinds, or the next one to come; null once the link has ended. */
  async recv(...types: string[]): Promise<LinkMessage | null> {
    const at = this.queue.findIndex(({ t }) => types.includes(t))
    if (at >= 0) return this.queue.splice(at, 1)[0]!
    if (this.closed) return null
    return new Promise(resolve => this.waiters.push({ types, resolve }))
  }

  /** Forgets what is left of earlier exchanges. */
  drop(...types: string[]): void {
    this.queue = this.queue.filter(({ t }) => !types.includes(t))
  }

  /** Returns the function that takes the listener off again. */
  on(listener: Listener): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  /** Nothing comes after this message, which every listener gets. */
  protected finish(last: LinkMessage): void {
    this.closed = true
    for (const { resolve } of this.waiters.splice(0)) resolve(null)
    for (const listener of [...this.listeners]) keeps(listener, last)
  }
}

function keeps(listener: Listener, message: LinkMessage): boolean {
  try {
    return listener(message) === true
  } catch (error) {
    console.error('PUKARI', error)
    return false
  }
}
