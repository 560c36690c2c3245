/** Notices what the game reads and writes, whichever way it holds the store. */
export interface Watcher {
  mirrored(key: string): boolean
  /** While it holds, writes to mirrored keys are dropped. */
  closed(): boolean
  written(key: string): void
  read(key: string): void
}

type Write = (this: Storage, ...args: never[]) => void

export function hookStorage(storage: Storage, watcher: Watcher): void {
  const prototype: Storage = Object.getPrototypeOf(storage)

  const hooked = (write: Write): Write =>
    function (...args) {
      const key = String(args[0])
      const mirrored = this === storage && args.length > 0 && watcher.mirrored(key)
      if (mirrored && watcher.closed()) return
      write.apply(this, args)
      if (mirrored) watcher.written(key)
    }

  const { getItem } = prototype
  prototype.getItem = function (...args) {
    const key = String(args[0])
    if (this === storage && watcher.mirrored(key)) watcher.read(key)
    return getItem.apply(this, args)
  }
  prototype.setItem = hooked(prototype.setItem as Write)
  prototype.removeItem = hooked(prototype.removeItem as Write)
}
