/** A peer of the fallback library that joins in when one of the cloud's has to reach a host out there. */
import type { Conn } from './conn.ts'
import type { Library, LibraryPeer } from './library.ts'
import type { ConnectOptions, PeerOptions } from './options.ts'

export interface SidePeer {
  /** The connection stays closed when the library can't be used. */
  connect(conn: Conn, options: ConnectOptions): Promise<void>
  destroy(): void
}

export function createSidePeer(
  library: Library,
  options: PeerOptions,
  report: (error: Error & { type: string }) => void,
): SidePeer {
  let peer: LibraryPeer | undefined
  let opening: Promise<LibraryPeer> | undefined
  let destroyed = false

  async function open(): Promise<LibraryPeer> {
    const Peer = await library.load()
    if (destroyed) throw new Error('The peer is gone.')
    const made = new Peer(options)
    peer = made
    return new Promise((resolve, reject) => {
      made.on('open', () => resolve(made))
      made.on('error', error => {
        report(error)
        reject(error)
      })
    })
  }

  /** After a failure the next connection tries anew. */
  function forget(error: unknown): never {
    peer?.destroy()
    opening = undefined
    throw error
  }

  return {
    async connect(conn, options) {
      // without its broker it keeps its connections, but makes no new one
      if (peer?.disconnected) opening = undefined
      opening ??= open().catch(forget)
      const side = await opening.catch(() => null)
      if (side && !conn.done) conn.wrap(side.connect(conn.peer, options))
    },
    destroy() {
      destroyed = true
      peer?.destroy()
    },
  }
}
