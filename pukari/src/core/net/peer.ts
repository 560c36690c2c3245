/** What the link needs of the page's peer class, which finds the other device and connects to it. */

export interface Connection {
  on(event: 'open' | 'close' | 'error', listener: () => void): unknown
  on(event: 'data', listener: (value: unknown) => void): unknown
  send(message: object): void
  close(): void
}

export interface Peer {
  on(event: 'open' | 'disconnected', listener: () => void): unknown
  on(event: 'error', listener: (error: { type: string }) => void): unknown
  on(event: 'connection', listener: (connection: Connection) => void): unknown
  connect(id: string, options: { reliable: true }): Connection
  reconnect(): void
  destroy(): void
}

/** With an id, others can find the peer under it. */
export type PeerClass = new (id?: string) => Peer

declare global {
  /** A test may put a class of its own in place of the page's. */
  var PukariPeer: PeerClass | undefined
}

/** Some browsers connect no devices at all, whatever the network is like. */
export const canLink = (): boolean => Boolean(globalThis.PukariPeer ?? globalThis.RTCPeerConnection)

export function peerClass(): PeerClass {
  const found = globalThis.PukariPeer ?? globalThis.Peer
  if (!found) throw new Error('lib')
  return found
}
