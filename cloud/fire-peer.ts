/** Links two devices: every game of the page gets the class `Peer`, whose connections the cloud sets up. */
import { installPublicLink } from '../runtime/links/install.ts'
import { type PeerClass, publishPeer } from './fire-peer/publish.ts'

declare global {
  var FirePeer: PeerClass | undefined
  var Peer: PeerClass | undefined
}

const tag = document.currentScript
const address = tag instanceof HTMLScriptElement && tag.src ? tag.src : undefined
installPublicLink(address)
if (!globalThis.FirePeer) publishPeer(address)
