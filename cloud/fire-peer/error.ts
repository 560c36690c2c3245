/** What peers and connections report; games tell the cases apart by `type`. */
export class PeerError extends Error {
  constructor(
    readonly type: 'unavailable-id' | 'peer-unavailable' | 'network' | 'connection-closed',
    message: string,
  ) {
    super(message)
  }
}
