/** Connects two players' devices. */
import { LINK_PREFIX, newCode } from '../room-code.ts'
import { type LinkMessage, Messages } from './messages.ts'
import { type Connection, type Peer, peerClass } from './peer.ts'

/** How a claim or a dial went: "ok", "timeout", "given up", or the type of the peer's error. */
type Outcome = string

/** Milliseconds. */
const claimLimit = 15_000
const joinLimit = 16_000
const fixedIdLimit = 12_000
/** Until a last message has left. */
const lastWords = 200
/** A guest who is turned away leaves when it hears so, which takes a while on a bad line. */
const refusal = 3000
/** A broker that is out of reach fails at once, so the tries to get back to it need a pause. */
const reconnectPause = 2000

const mostCodes = 6

/**
 * The connection between this device and exactly one other. One of them hosts, the other joins; from then on
 * both send and receive records until either leaves.
 */
export class Link extends Messages {
  /** Set as soon as a claim or a dial begins. */
  peer: Peer | null = null
  /** Set once it is open. */
  conn: Connection | null = null
  role: 'host' | 'guest' | '' = ''
  /** The room's code, or the fixed id. */
  code = ''
  /** Why it ended: "bye", "bye-self", "full", "lost", or what `end` was given. */
  reason = ''
  #attempt = new AbortController()

  get open(): boolean {
    return this.conn !== null && !this.closed
  }

  /** Opens a room and gives its code; `onGuest` runs when somebody has joined. */
  async host(onGuest: () => void): Promise<string> {
    for (let tries = 0; tries < mostCodes; tries++) {
      const code = newCode()
      const outcome = await this.#claim(LINK_PREFIX + code, code, claimLimit, onGuest)
      if (outcome === 'ok') {
        keepReachable(this.peer!)
        return code
      }
      if (outcome !== 'unavailable-id') break
    }
    throw new Error('broker')
  }

  /** Fails with "nocode" when there is no such room, "timeout" or "broker". */
  async join(code: string): Promise<void> {
    const outcome = await this.#dial(LINK_PREFIX + code, code, joinLimit)
    if (outcome === 'ok') return
    if (outcome === 'peer-unavailable') throw new Error('nocode')
    throw new Error(outcome === 'timeout' ? 'timeout' : 'broker')
  }

  /** Waits for a guest under an id that everybody knows. */
  async hostAt(id: string, onGuest: () => void): Promise<'ok' | 'taken' | 'err'> {
    const outcome = await this.#claim(id, id, fixedIdLimit, onGuest)
    if (outcome === 'ok') return 'ok'
    return outcome === 'unavailable-id' ? 'taken' : 'err'
  }

  /** Whether it found somebody there; the limit is in ms. */
  async joinAt(id: string, limit = 7000): Promise<boolean> {
    return (await this.#dial(id, id, limit)) === 'ok'
  }

  /** Dropped without notice unless the link is open. */
  send<Message extends { t: string }>(message: Message): void {
    if (this.open) quietly(() => this.conn!.send(message))
  }

  /** Back to the start without ending the link, so that it can try again. */
  reset(): void {
    const { conn, peer } = this
    this.#attempt.abort()
    if (!this.closed) this.#attempt = new AbortController()
    this.conn = null
    this.peer = null
    this.role = ''
    this.code = ''
    this.queue = []
    discard(conn, peer)
  }

  /** Ends the link for good; only the first call counts. */
  end(reason = 'bye'): void {
    if (this.closed) return
    this.reason = reason
    this.#attempt.abort()
    setTimeout(discard, lastWords, this.conn, this.peer)
    this.finish({ t: 'closed', reason })
  }

  close(): void {
    this.send({ t: 'bye' })
    this.end('bye-self')
  }

  /** Holds the id, and lets the first guest in. */
  #claim(id: string, code: string, limit: number, onGuest: () => void): Promise<Outcome> {
    return this.#try(id, limit, (peer, settle) => {
      this.role = 'host'
      this.code = code
      peer.on('connection', connection => {
        connection.on('open', () => {
          // two may have dialled at once, so only now is it clear who was first
          if (this.conn || this.closed || this.peer !== peer) {
            refuse(connection)
          } else {
            this.#use(connection)
            onGuest()
          }
        })
      })
      settle('ok')
    })
  }

  #dial(id: string, code: string, limit: number): Promise<Outcome> {
    return this.#try('', limit, (peer, settle) => {
      this.role = 'guest'
      this.code = code
      const connection = peer.connect(id, { reliable: true })
      connection.on('open', () => {
        if (this.peer !== peer) return
        this.#use(connection)
        settle('ok')
      })
      connection.on('close', () => settle('lost'))
      connection.on('error', () => settle('lost'))
    })
  }

  /** Whatever settles it first counts. Unless that is "ok", the peer goes, or it would keep its id. */
  async #try(
    id: string,
    limit: number,
    opened: (peer: Peer, settle: (outcome: Outcome) => void) => void,
  ): Promise<Outcome> {
    const PagePeer = peerClass()
    if (this.closed) return 'given up'
    const peer = id ? new PagePeer(id) : new PagePeer()
    this.peer = peer
    let timer: ReturnType<typeof setTimeout> | undefined
    const outcome = await new Promise<Outcome>(settle => {
      timer = setTimeout(settle, limit, 'timeout')
      this.#attempt.signal.addEventListener('abort', () => settle('given up'))
      peer.on('error', ({ type }) => settle(type))
      peer.on('open', () => {
        // it may come too late, and again after every reconnect
        if (this.peer === peer && !this.role) opened(peer, settle)
      })
    })
    clearTimeout(timer)
    if (outcome === 'ok') return outcome
    if (this.peer === peer) this.reset()
    else discard(null, peer)
    return outcome
  }

  #use(connection: Connection): void {
    this.conn = connection
    const lost = () => {
      if (this.conn === connection) this.end('lost')
    }
    connection.on('data', value => {
      // what is still on its way when the link ends comes too late
      if (this.open && this.conn === connection) this.#receive(value)
    })
    connection.on('close', lost)
    connection.on('error', lost)
  }

  #receive(value: unknown): void {
    const message = value as LinkMessage | null
    if (typeof message !== 'object' || typeof message?.t !== 'string') return
    if (message.t === 'full' || message.t === 'bye') this.end(message.t)
    // only this device itself may say that the link is closed
    else if (message.t !== 'closed') this.deliver(message)
  }
}

/** A second guest learns why it can't stay. */
function refuse(connection: Connection): void {
  quietly(() => connection.send({ t: 'full' }))
  setTimeout(discard, refusal, connection, null)
}

function discard(connection: Connection | null, peer: Peer | null): void {
  quietly(() => connection?.close())
  quietly(() => peer?.destroy())
}

/** Others must still find the room after its host lost the broker for a moment. */
function keepReachable(peer: Peer): void {
  let next = 0
  peer.on('disconnected', () => {
    const pause = Math.max(next - performance.now(), 0)
    next = performance.now() + pause + reconnectPause
    const reconnect = () => quietly(() => peer.reconnect())
    if (pause) setTimeout(reconnect, pause)
    else reconnect()
  })
}

/** The connection may be gone already, which its events tell. */
function quietly(action: () => void): void {
  try {
    action()
  } catch {
    // see above
  }
}
