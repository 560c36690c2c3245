/** Sends messages through a connection that may be young or gone. */
import type { Connection } from './peer.ts'

/**
 * Milliseconds. A browser may lose, without a word, what the device that was dialled sends in the moment its channel
 * opens. Later messages arrive.
 */
const settling = 150

export type Send = (message: object) => void

/** Holds the first messages until the channel has settled, and keeps their order. */
export function settledSender(connection: Connection): Send {
  let held: string[] | null = []
  setTimeout(() => {
    const waiting = held!
    held = null
    for (const message of waiting) quietly(() => connection.send(JSON.parse(message)))
  }, settling)
  return message => {
    // as text, since the game may go on changing the record
    if (held) held.push(JSON.stringify(message))
    else quietly(() => connection.send(message))
  }
}

/** The connection may be gone already, which its events tell. */
export function quietly(action: () => void): void {
  try {
    action()
  } catch {
    // see above
  }
}
