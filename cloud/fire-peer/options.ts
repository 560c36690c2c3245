/** What games may ask of a peer and of a connection. */

export interface PeerOptions {
  config?: RTCConfiguration
  /** A broker of the fallback library, which then serves the peer from the start. */
  host?: string
  /** All of them reach the fallback library. */
  [other: string]: unknown
}

export interface ConnectOptions {
  label?: string
  metadata?: unknown
  /** Every connection is. */
  reliable?: boolean
}
