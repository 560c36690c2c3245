/** A connection to one other device, over a data channel of ours or over the fallback library's connection. */
import type { DataConnection } from 'peerjs'
import { Emitter } from './emitter.ts'
import { PeerError } from './error.ts'
import { createReceiver, frame } from './framing.ts'
import { randomText } from './random.ts'

/** Milliseconds between two looks whether a channel can send. */
const nextLook = 100
/** Milliseconds. Not every browser ever says that a channel can send, and two who both wait for it would never meet. */
const longestDoubt = 3000

interface ConnEvents {
  open: []
  data: [message: unknown]
  /** Only after it was open. */
  close: []
  error: [error: Error]
}

export class Conn extends Emitter<ConnEvents> {
  readonly reliable = true
  readonly serialization = 'json'
  readonly type = 'data'
  readonly connectionId = `fc_${randomText(12)}`
  open = false
  /** It will not open, or not again. */
  done = false
  peerConnection: RTCPeerConnection | null = null
  dataChannel: RTCDataChannel | null = null
  /** Resolves once: whether it opened. */
  readonly opened: Promise<boolean>
  #settle!: (opened: boolean) => void
  #wrapped: (DataConnection & { bufferSize?: number }) | null = null

  constructor(
    /** The other device's peer id. */
    readonly peer: string,
    readonly label: string,
    readonly metadata: unknown,
  ) {
    super()
    this.opened = new Promise(resolve => {
      this.#settle = resolve
    })
  }

  get bufferSize(): number {
    return this.#wrapped?.bufferSize ?? this.dataChannel?.bufferedAmount ?? 0
  }

  /** Dropped without notice unless the connection is open. */
  send(message: unknown): void {
    if (!this.open) return
    if (this.#wrapped) {
      this.#wrapped.send(message)
      return
    }
    if (this.dataChannel?.readyState !== 'open') return
    for (const part of frame(message)) this.dataChannel.send(part as string)
  }

  close(): void {
    const wasOpen = this.open
    if (this.end() && wasOpen) this.emit('close')
  }

  /** Closes without telling the game; false when it was closed already. */
  end(): boolean {
    if (this.done) return false
    this.done = true
    this.open = false
    this.#settle(false)
    for (const part of [this.#wrapped, this.dataChannel, this.peerConnection]) {
      try {
        part?.close()
      } catch {
        // it is gone either way
      }
    }
    return true
  }

  /** Gives it the WebRTC connection that will carry its channel. */
  carryOn(connection: RTCPeerConnection): void {
    this.peerConnection = connection
    connection.addEventListener('connectionstatechange', () => {
      if (['failed', 'closed'].includes(connection.connectionState)) this.close()
    })
  }

  useChannel(channel: RTCDataChannel): void {
    this.dataChannel = channel
    channel.binaryType = 'arraybuffer'
    const receive = createReceiver(message => this.emit('data', message))
    channel.addEventListener('open', () => this.#announce())
    channel.addEventListener('message', ({ data }) => {
      this.#opens()
      receive(data)
    })
    channel.addEventListener('close', () => this.close())
    channel.addEventListener('error', () =>
      this.emit('error', new PeerError('connection-closed', 'Datenkanal gestört')),
    )
  }

  /** Hands everything to a connection of the fallback library, which frames messages in its own way. */
  wrap(connection: DataConnection): void {
    this.#wrapped = connection
    connection.on('open', () => {
      this.peerConnection = connection.peerConnection
      this.dataChannel = connection.dataChannel
      this.#announce()
    })
    connection.on('data', message => {
      this.#opens()
      this.emit('data', message)
    })
    connection.on('close', () => this.close())
    connection.on('error', error => this.emit('error', error))
  }

  /**
   * A browser may call a channel open that the other device has made while it still connects, and loses without a word
   * what is sent until then. Only some say "open" again when it can send.
   */
  async #announce(): Promise<void> {
    const limit = setTimeout(() => this.#opens(), longestDoubt)
    while (!this.done && !this.open && (await stillConnects(this))) {
      await new Promise(resolve => setTimeout(resolve, nextLook))
    }
    clearTimeout(limit)
    this.#opens()
  }

  #opens(): void {
    if (this.done || this.open) return
    this.open = true
    this.#settle(true)
    this.emit('open')
  }
}

/** The channel's own state may say "open" all the while. */
async function stillConnects({ peerConnection, dataChannel }: Conn): Promise<boolean> {
  let connects = dataChannel?.readyState === 'connecting'
  try {
    const report = await peerConnection?.getStats()
    report?.forEach(({ type, state }) => {
      connects ||= type === 'data-channel' && state === 'connecting'
    })
  } catch {
    // without the numbers, the channel's word has to do
  }
  return connects
}
