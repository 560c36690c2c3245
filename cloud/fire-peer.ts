/** Links two devices: every game of the page gets the class `Peer`, whose connections the cloud sets up. */
import { type PeerClass, publishPeer } from './fire-peer/publish.ts'

declare global {
  var FirePeer: PeerClass | undefined
  var Peer: PeerClass | undefined
}

if (!globalThis.FirePeer) {
  const tag = document.currentScript
  publishPeer(tag instanceof HTMLScriptElement && tag.src ? tag.src : undefined)
}
