/** The peer class as games find it on the page. */
import { installation } from '#installation'
import { type Cloud, createCloud } from './cloud.ts'
import type { Database } from './database.ts'
import { createLibrary, libraryName } from './library.ts'
import type { PeerOptions } from './options.ts'
import { Peer } from './peer.ts'

/** The cloud client, for other scripts of the page. */
export interface CloudClient extends Database {
  /** The device's anonymous uid. */
  uid(): Promise<string>
  available(): boolean
}

export interface PeerClass {
  /** Without an id, the peer can connect to others, but nobody finds it. */
  new (id?: string | PeerOptions | null, options?: PeerOptions): Peer
  (id?: string | PeerOptions | null, options?: PeerOptions): Peer
  readonly prototype: Peer
  isFirePeer: true
  firebase: CloudClient
}

/** `address` is the running script's own; inline, it has none. */
export function publishPeer(address = `${installation.publicBase}cloud/fire-peer.js`): void {
  const cloud = createCloud()
  const library = createLibrary(new URL('../lib/peerjs.js', address).href)
  const forced = new RegExp(`[?&]p2p=${libraryName}\\b`).test(location.search)
  const available = () =>
    !forced && cloud.available() && typeof fetch === 'function' && typeof RTCPeerConnection === 'function'
  const services = { cloud, library, available }

  // a function, since older games call it without "new"
  function FirePeer(id?: unknown, options?: PeerOptions): Peer {
    if (typeof id === 'object' && id) return new Peer(services, undefined, id as PeerOptions)
    return new Peer(services, id ? String(id) : undefined, options)
  }
  const published = Object.assign(FirePeer, {
    prototype: Peer.prototype,
    isFirePeer: true,
    firebase: clientOf(cloud, available),
  }) as unknown as PeerClass

  globalThis.FirePeer = published
  library.adopt(globalThis.Peer)
  try {
    Object.defineProperty(globalThis, 'Peer', {
      configurable: true,
      enumerable: true,
      get: () => published,
      // the fallback library puts its class here whenever it loads
      set: found => found !== published && library.adopt(found),
    })
  } catch {
    globalThis.Peer = published
  }
}

const clientOf = ({ identity, database }: Cloud, available: () => boolean): CloudClient => ({
  uid: identity.uid,
  ...database,
  available,
})
