/**
 * This device among the others: it may hold an id under which they find it, and connects to theirs. The cloud
 * database brings the two together; where that can't be, the fallback library does the work.
 */

import type { DataConnection } from 'peerjs'
import { isPeerId } from './claims.ts'
import type { Cloud } from './cloud.ts'
import { Conn } from './conn.ts'
import { Emitter } from './emitter.ts'
import { PeerError } from './error.ts'
import { answerGuest, knock } from './exchange.ts'
import { defaultConfiguration } from './ice.ts'
import { createInbox, type Inbox, type JoinRequest } from './inbox.ts'
import { type Library, type LibraryPeer, libraryName } from './library.ts'
import type { ConnectOptions, PeerOptions } from './options.ts'
import { randomText } from './random.ts'
import { persist } from './request.ts'
import { createSidePeer, type SidePeer } from './side-peer.ts'

/** What games use of a connection, whether it is ours or the fallback library's. */
export type Connection = Pick<
  Conn,
  | 'peer'
  | 'label'
  | 'metadata'
  | 'connectionId'
  | 'open'
  | 'bufferSize'
  | 'on'
  | 'once'
  | 'off'
  | 'send'
  | 'close'
>

/** Milliseconds. Where a network keeps the cloud away, the fallback library needs its turn before the guest gives up. */
const lookupPatience = 3000

const asOurs = (connection: DataConnection) => connection as unknown as Connection

interface PeerEvents {
  open: [id: string]
  connection: [connection: Connection]
  /** From the fallback library only. */
  call: [call: unknown]
  error: [error: Error & { type: string }]
  disconnected: [id: string | null]
  close: []
}

/** What the peers of a page share. */
export interface Services {
  cloud: Cloud
  library: Library
  /** Nothing has shown so far that the cloud can't link devices on this page. */
  available(): boolean
}

export class Peer extends Emitter<PeerEvents> {
  id: string | null = null
  open = false
  destroyed = false
  disconnected = false
  /** Which way it went: "firebase", or the fallback library's name in lower case. */
  via: string | null = null

  readonly #services: Services
  readonly #wanted: string | undefined
  #uid = ''
  #connections: Conn[] = []
  #inbox: Inbox | undefined
  /** Does all of this peer's work. */
  #substitute: LibraryPeer | undefined
  /** Reaches those whom the cloud doesn't know. */
  readonly #side: SidePeer
  #ready!: () => void
  readonly #opened = new Promise<void>(resolve => {
    this.#ready = resolve
  })

  /** With `wanted`, others can connect to it under that id. */
  constructor(
    services: Services,
    wanted?: string,
    readonly options: PeerOptions = {},
  ) {
    super()
    this.#services = services
    this.#wanted = wanted
    this.#side = createSidePeer(services.library, this.#libraryOptions, error => {
      if (!this.destroyed) this.emit('error', error)
    })
    // whoever made it adds the listeners first
    setTimeout(() => this.#start())
  }

  /** The connection opens later; when nobody holds the id, the peer reports it. */
  connect(remote: string, options: ConnectOptions = {}): Connection {
    if (this.#substitute) return asOurs(this.#substitute.connect(remote, options))
    const conn = new Conn(remote, options.label ?? '', options.metadata)
    if (this.destroyed) return conn
    this.#keep(conn)
    this.#opened.then(() => this.#dial(conn, options))
    return conn
  }

  /** Gives the id back. Its connections stay. */
  disconnect(): void {
    if (this.destroyed || this.disconnected) return
    if (this.#substitute) {
      this.#substitute.disconnect()
    } else if (!this.id) {
      this.once('open', () => this.disconnect())
    } else {
      this.disconnected = true
      this.open = false
      this.#inbox?.close()
      this.emit('disconnected', this.id)
    }
  }

  reconnect(): void {
    if (this.destroyed || !this.disconnected) return
    this.disconnected = false
    if (this.#substitute) this.#substitute.reconnect()
    else this.#resume(this.id!)
  }

  destroy(): void {
    if (this.destroyed) return
    this.destroyed = true
    this.open = false
    this.#inbox?.close()
    for (const conn of this.#connections) conn.close()
    this.#side.destroy()
    this.#substitute?.destroy()
    this.emit('close')
  }

  getConnection(remote: string, connectionId: string): Connection | null {
    const known = this.#connections.find(conn => conn.peer === remote && conn.connectionId === connectionId)
    if (known || !this.#substitute) return known ?? null
    return asOurs(this.#substitute.getConnection(remote, connectionId) as DataConnection) ?? null
  }

  /** Nobody can list the ids that others hold. */
  listAllPeers(callback: (ids: string[]) => void): void {
    callback([])
  }

  get #configuration(): RTCConfiguration {
    return this.options.config?.iceServers ? this.options.config : defaultConfiguration
  }

  get #libraryOptions(): PeerOptions {
    return { ...this.options, config: this.#configuration }
  }

  async #start(): Promise<void> {
    if (this.destroyed) return
    const wanted = this.#wanted
    if (this.options.host || !this.#services.available() || (wanted && !isPeerId(wanted))) {
      return this.#handOver()
    }
    const { cloud } = this.#services
    try {
      this.#uid = await cloud.identity.uid()
      if (this.destroyed) return
      if (wanted) this.#inbox = createInbox(cloud, wanted, this.#uid, request => this.#answer(request))
      const claimed = !this.#inbox || (await this.#inbox.open())
      if (this.destroyed) return
      if (!claimed) {
        this.destroy()
        this.#reportTaken(wanted!)
        return
      }
    } catch {
      if (!this.destroyed) await this.#handOver()
      return
    }
    this.via = 'firebase'
    this.#opens(wanted ?? `fp${randomText(18)}`)
  }

  async #resume(id: string): Promise<void> {
    try {
      const claimed = !this.#inbox || (await this.#inbox.open())
      if (this.destroyed || this.disconnected) return
      if (claimed) this.#opens(id)
      else this.#reportTaken(id)
    } catch {
      if (this.destroyed) return
      this.disconnected = true
      this.emit('error', new PeerError('network', 'Firebase nicht erreichbar'))
    }
  }

  #opens(id: string): void {
    this.id = id
    this.open = true
    this.disconnected = false
    this.#ready()
    this.emit('open', id)
  }

  #reportTaken(id: string): void {
    this.emit('error', new PeerError('unavailable-id', `ID "${id}" is taken`))
  }

  #keep(conn: Conn): void {
    this.#connections = [...this.#connections.filter(({ done }) => !done), conn]
    for (const change of ['open', 'close'] as const) conn.on(change, () => this.#inbox?.stir())
  }

  #answer(request: JoinRequest): void {
    const conn = new Conn(request.guest, request.label, request.metadata)
    this.#keep(conn)
    this.emit('connection', conn)
    answerGuest(this.#services.cloud, this.#configuration, request, conn)
  }

  async #dial(conn: Conn, options: ConnectOptions): Promise<void> {
    if (conn.done) return
    if (this.#substitute) return conn.wrap(this.#substitute.connect(conn.peer, options))
    const { cloud } = this.#services
    const host = conn.peer
    const lookUp = () => persist(() => cloud.claims.holder(host), lookupPatience).catch(() => null)
    const holder = isPeerId(host) ? await lookUp() : null
    if (conn.done) return
    if (!holder) return this.#side.connect(conn, options)
    try {
      await knock(cloud, this.#configuration, { host, holder, uid: this.#uid, guest: this.id! }, conn)
    } catch {
      if (!conn.end()) return
      this.emit('error', new PeerError('peer-unavailable', `Could not connect to peer ${host}`))
    }
  }

  /** For good: the fallback library does the work from here on. */
  async #handOver(): Promise<void> {
    try {
      const LibraryPeer = await this.#services.library.load()
      if (this.destroyed) return
      const options = this.#libraryOptions
      this.#follow(this.#wanted ? new LibraryPeer(this.#wanted, options) : new LibraryPeer(options))
    } catch {
      if (this.destroyed) return
      this.emit('error', new PeerError('network', 'Verbindung nicht möglich (PeerJS nicht ladbar)'))
    }
  }

  #follow(substitute: LibraryPeer): void {
    this.#substitute = substitute
    this.via = libraryName
    substitute.on('open', id => this.#opens(id))
    substitute.on('connection', connection => {
      const conn = new Conn(connection.peer, connection.label, connection.metadata)
      this.#keep(conn)
      conn.wrap(connection)
      this.emit('connection', conn)
    })
    substitute.on('call', call => this.emit('call', call))
    substitute.on('error', error => this.emit('error', error))
    substitute.on('disconnected', id => {
      // a listener that reconnects now would take the id again
      if (this.destroyed) return
      this.disconnected = true
      this.emit('disconnected', id)
    })
    substitute.on('close', () => this.destroy())
  }
}
