/** The public peer-broker library, loaded only when the cloud can't connect two devices. */
import type { Peer as LibraryPeer } from 'peerjs'

export type { LibraryPeer }
export type LibraryClass = typeof LibraryPeer

export interface Library {
  load(): Promise<LibraryClass>
  /** Takes whatever the page holds for its peer class. */
  adopt(found: unknown): void
}

/** What a peer's `via` says of it, and the value of the query key `p2p` that forces its use. */
export const libraryName = 'peerjs'

export function createLibrary(address: string): Library {
  let known: LibraryClass | undefined
  let loading: Promise<LibraryClass> | undefined

  // the script assigns its class to the page global `Peer`, whose accessor passes it on to `adopt`
  async function loadScript(): Promise<LibraryClass> {
    await new Promise((resolve, reject) => {
      const script = document.createElement('script')
      Object.assign(script, { src: address, async: true, onload: resolve, onerror: reject })
      document.head.append(script)
    })
    if (!known) throw new Error(`${address} brought no peer class.`)
    return known
  }

  return {
    async load() {
      if (known) return known
      loading ??= loadScript().finally(() => {
        loading = undefined
      })
      return loading
    },
    adopt(found) {
      if (typeof found === 'function') known = found as LibraryClass
    },
  }
}
