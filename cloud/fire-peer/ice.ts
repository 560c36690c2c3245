/** How two devices find a way to each other through their networks. */
import { installation } from '#installation'

/**
 * The public servers that the fallback library uses as well. Devices in mobile networks often reach each
 * other through a relay only.
 */
const publicServers: RTCIceServer[] = [
  { urls: 'stun:stun.l.google.com:19302' },
  {
    urls: ['turn:eu-0.turn.peerjs.com:3478', 'turn:us-0.turn.peerjs.com:3478'],
    username: 'peerjs',
    credential: 'peerjsp',
  },
]

export const defaultConfiguration: RTCConfiguration = {
  iceServers: installation.iceServers ?? publicServers,
}

/** In ms. */
const longestWait = 3000
/** With a relay there is a way already, so the others may be missing. */
const waitAfterRelay = 300

/** Resolves when the local description holds the candidates, since nothing is sent after it. */
export function gathered(connection: RTCPeerConnection): Promise<void> {
  return new Promise(resolve => {
    const finish = () => connection.iceGatheringState === 'complete' && resolve()
    let timer = setTimeout(resolve, longestWait)
    connection.addEventListener('icegatheringstatechange', finish)
    connection.addEventListener('icecandidate', ({ candidate }) => {
      if (!candidate?.candidate.includes(' typ relay')) return
      clearTimeout(timer)
      timer = setTimeout(resolve, waitAfterRelay)
    })
    finish()
  })
}
