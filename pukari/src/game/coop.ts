/** Two players who explore together, each on a device and in an adventure of their own. */

import { own } from '../core/lookup.ts'
import type { Link, LinkMessage } from '../core/net.ts'
import type { GraphicsProfile } from '../core/profiles.ts'
import { REGIONS, SUMMIT } from '../data/regions.ts'
import { SPECIES, type SpeciesId } from '../data/species.ts'
import { createCharacter, type Figure, type Look, PLAYER_PRESETS, safeLook } from '../engine/characters.ts'
import { freeFigure } from '../engine/dispose.ts'
import { THREE } from '../engine/three.ts'
import { HALF } from '../logic/layout.ts'
import { type PackedMonster, type PeerInfo, packMon, unpackMon } from '../logic/link.ts'
import type { DailyRaid } from '../logic/raid.ts'
import { numberOf, recordOf, wholeOf } from '../logic/save/read.ts'
import type { Save } from '../logic/save.ts'
import { WATER } from '../logic/walkgrid.ts'
import type { UI } from '../ui/ui.ts'
import type { RaidOptions } from './battle-options.ts'
import { nameTag } from './name-tag.ts'
import type { GameState } from './states.ts'
import { floatingAt } from './world/movement.ts'
import { turnTowards } from './world/turning.ts'
import type { World } from './world.ts'

/** Seconds from one position sent to the next. */
const SEND_EVERY = 0.12
/** Milliseconds for which the partner's last position counts, and an invitation waits. */
const FRESH = 5000
const PATIENCE = 30_000
/** Share of the way that the partner's figure goes each second. */
const GLIDE = 8
/** Whoever is farther away, in metres, has travelled: nobody runs that far between two positions. */
const LEAP = 20
/** Metres per second, on the fastest creature with every setting and cheat. */
const TOP_SPEED = 32
const MOST_DAMAGE = 99_999
const WAVE = 1.6
const TAG_HEIGHT = 2.35
/** Metres between the player and the partner's figure: whoever travels together arrives at the same spot. */
const APART = 1.2
/** Not in a region, or not outdoors. */
const ELSEWHERE = -1

/** What playing together needs of the game. */
export interface CoopGame {
  readonly save: Save
  readonly quality: GraphicsProfile
  readonly state: GameState
  readonly busy: number
  readonly onlineOpen: boolean
  readonly ui: Pick<UI, 'toast' | 'ask' | 'blocking'>
  readonly world: World
  coop: Coop | null
  script(flow: () => unknown): Promise<void>
  raidBattle(raid: DailyRaid, options: RaidOptions): Promise<unknown>
}

/** Where the partner was last. */
interface Remote {
  r: number
  x: number
  z: number
  ry: number
  v: number
  /** Milliseconds of this page's time. */
  at: number
}

export function startCoop(game: CoopGame, link: Link, peer: PeerInfo): void {
  game.coop?.end()
  new Coop(game, link, peer)
}

export class Coop {
  readonly game: CoopGame
  readonly link: Link
  readonly peer: PeerInfo
  readonly look: Look
  remote: Remote | null = null
  /** The partner's figure; `root` also holds the name. */
  ghost: { ch: Figure; root: THREE.Group } | null = null
  /** Seconds until the next position is sent. */
  sendT = 0
  /** What the partner has dealt to the giant since it was last asked for. */
  incoming = 0
  /** An invitation that waits for its answer. */
  raid: { answer(message: LinkMessage | null): void } | null = null
  ended = false
  readonly off: () => void
  /** Where the player was when the last position was sent. */
  readonly #sent = { x: 0, z: 0 }

  constructor(game: CoopGame, link: Link, peer: PeerInfo) {
    this.game = game
    this.link = link
    this.peer = peer
    this.look = safeLook(peer.look, PLAYER_PRESETS.d)
    this.off = link.on(message => this.onMsg(message))
    game.coop = this
    game.ui.toast(`Koop aktiv: Ihr seht euch in derselben Region. ${peer.name} ist dabei!`, '🤝')
  }

  get open(): boolean {
    return this.link.open
  }

  /** Whether nobody else needs the message. */
  onMsg(message: LinkMessage): boolean {
    switch (message.t) {
      case 'closed':
        this.end(true)
        return false
      case 'pos':
        this.remote = positionOf(message)
        return true
      case 'emote':
        this.ghost?.ch.play('wave', WAVE)
        this.game.ui.toast(`${this.peer.name} winkt dir zu!`, '👋')
        return true
      case 'ask':
        // the lobby answers as soon as it is open
        if (!this.game.onlineOpen) {
          this.game.ui.toast(`${this.peer.name} wartet auf dich: Menü › Team › Tauschen/Kämpfen`, '🔁')
        }
        return false
      case 'raidInvite':
        this.onInvite(message)
        return true
      case 'raidAnswer':
        this.raid?.answer(message)
        return true
      case 'raidDmg':
        this.incoming += wholeOf(message['n'], 0, MOST_DAMAGE, 0)
        return true
      default:
        return false
    }
  }

  /** Nothing when the partner can't be seen from here. */
  partnerHere(): { name: string } | null {
    return this.#isHere() ? { name: this.peer.name } : null
  }

  #isHere(): boolean {
    const { remote, game } = this
    const { current } = game.world
    if (!this.open || !remote || current?.type !== 'region') return false
    return remote.r === current.region && performance.now() - remote.at <= FRESH
  }

  update(dt: number): void {
    if (!this.open) return
    try {
      this.#tellPosition(dt)
      if (this.#isHere()) this.#movePartner(dt)
      else if (this.ghost) this.ghost.root.visible = false
    } catch (error) {
      console.error('PUKARI coop', error)
      // until the next position, or it would fail in every frame
      this.remote = null
    }
  }

  #tellPosition(dt: number): void {
    const { current, player } = this.game.world
    this.sendT -= dt
    if (!player || this.sendT > 0) return
    const { x, z } = player.root.position
    // measured, since a rider's figure sits still
    const v = Math.hypot(x - this.#sent.x, z - this.#sent.z) / (SEND_EVERY - this.sendT)
    this.sendT = SEND_EVERY
    this.#sent.x = x
    this.#sent.z = z
    this.link.send({
      t: 'pos',
      r: current?.type === 'region' ? current.region : ELSEWHERE,
      x: rounded(x, 2),
      z: rounded(z, 2),
      ry: rounded(player.root.rotation.y, 2),
      v: rounded(Math.min(v, TOP_SPEED), 1),
    })
  }

  #movePartner(dt: number): void {
    const { world } = this.game
    const { ry, v } = this.remote!
    const { x, z } = this.#beside(this.remote!)
    this.ghost ??= this.makeGhost()
    const { ch, root } = this.ghost
    const { position } = root
    const isNew = !root.visible || Math.hypot(x - position.x, z - position.z) > LEAP
    if (root.parent !== world.scene) world.scene.add(root)
    root.visible = true

    const share = isNew ? 1 : Math.min(1, GLIDE * dt)
    position.x += (x - position.x) * share
    position.z += (z - position.z) * share
    const swims =
      world.current?.type === 'region' && world.current.map.grid.at(position.x, position.z) === WATER
    position.y = swims ? floatingAt(world, position.x, position.z) : world.height(position.x, position.z)
    turnTowards(root, ry, share)
    ch.setLocomotion(v)
    ch.update(dt)
  }

  /** Where the partner is, or beside the player; whoever walks away comes back to their own way by and by. */
  #beside({ x, z }: Remote): { x: number; z: number } {
    const { position, rotation } = this.game.world.player!.root
    const aside = Math.max(0, APART - Math.hypot(x - position.x, z - position.z))
    return { x: x - aside * Math.cos(rotation.y), z: z + aside * Math.sin(rotation.y) }
  }

  /** Hidden until it has a place. */
  makeGhost(): { ch: Figure; root: THREE.Group } {
    const ch = createCharacter(this.look, { outline: this.game.quality.outlines })
    const tag = nameTag(`🌐 ${this.peer.name}`)
    tag.position.y = TAG_HEIGHT
    const root = new THREE.Group().add(ch.root, tag)
    root.visible = false
    return { ch, root }
  }

  wave(): void {
    this.link.send({ t: 'emote' })
    this.game.world.player?.play('wave', WAVE)
  }

  /** The creature that would fight a giant beside the partner's. */
  leadPack(): PackedMonster | null {
    const first = this.game.save.team.find(({ hp }) => hp > 0)
    return first ? packMon(first) : null
  }

  friendFrom({ mon }: LinkMessage): RaidOptions['friend'] | null {
    const { name } = this.peer
    const creature = unpackMon(mon, { ot: name })
    return creature && { name, look: this.look, mon: creature }
  }

  /** Tells the partner what this side has dealt, and gives what the partner has. */
  share(): (dealt: number) => number {
    return dealt => {
      if (dealt > 0) this.link.send({ t: 'raidDmg', n: Math.round(dealt) })
      const { incoming } = this
      this.incoming = 0
      return incoming
    }
  }

  async inviteRaid(raid: DailyRaid): Promise<void> {
    const { ui } = this.game
    const { name } = this.peer
    const { id, lv, stars, region, key, shiny } = raid
    const reply = this.#answer()
    this.link.send({ t: 'raidInvite', raid: { id, lv, stars, region, key, shiny }, mon: this.leadPack() })
    ui.toast(`Einladung an ${name} gesendet …`, '⭐')
    const answer = await reply
    // the player has been told
    if (this.ended) return
    if (answer?.['ok'] !== true) {
      ui.toast(answer ? `${name} kann gerade nicht.` : `Keine Antwort von ${name}.`, '⭐')
      return
    }
    const friend = this.friendFrom(answer)
    if (friend) await this.#fight(raid, friend)
  }

  /** Null when none comes in time, or the partner has left. */
  async #answer(): Promise<LinkMessage | null> {
    let timer: ReturnType<typeof setTimeout> | undefined
    try {
      return await new Promise(answer => {
        this.raid = { answer }
        timer = setTimeout(answer, PATIENCE, null)
      })
    } finally {
      clearTimeout(timer)
      this.raid = null
    }
  }

  onInvite(message: LinkMessage): void {
    const { game, link } = this
    const raid = raidFrom(message['raid'])
    const friend = this.friendFrom(message)
    const isFree = game.busy === 0 && game.state === 'world' && !game.ui.blocking && this.leadPack() !== null
    if (!raid || !friend || !isFree) {
      link.send({ t: 'raidAnswer', ok: false })
      return
    }
    void game.script(async () => {
      const text = `Ich habe ein riesiges ${SPECIES[raid.id].name} im Sternennest gefunden! Kämpfst du mit?`
      const choices = ['Mitmachen', 'Lieber nicht']
      const ok = (await game.ui.ask([{ who: friend.name, text }], choices, { cancelIndex: 1 })) === 0
      if (this.ended) return
      link.send({ t: 'raidAnswer', ok, mon: ok ? this.leadPack() : null })
      if (ok) await this.#fight(raid, friend)
    })
  }

  async #fight(raid: DailyRaid, friend: NonNullable<RaidOptions['friend']>): Promise<void> {
    this.incoming = 0
    await this.game.raidBattle(raid, { friend, share: this.share() })
  }

  /** `lost` when the connection has ended by itself. */
  end(lost = false): void {
    if (this.ended) return
    this.ended = true
    const { game, link, peer, ghost } = this
    this.off()
    this.raid?.answer(null)
    if (game.coop === this) game.coop = null
    if (ghost) freeFigure({ root: ghost.root, dispose: () => ghost.ch.dispose?.() })
    this.ghost = null
    if (!lost && link.open) link.close()
    game.ui.toast(lost ? `Koop beendet: ${peer.name} ist nicht mehr verbunden.` : 'Koop beendet.', '🤝')
  }
}

const rounded = (value: number, digits: number) => Number(value.toFixed(digits))
const within = (value: unknown, least: number, most: number) =>
  Math.min(most, Math.max(least, numberOf(value, 0)))

/** On the land and no faster than possible, whatever the partner claims. */
function positionOf({ r, x, z, ry, v }: LinkMessage): Remote {
  return {
    r: wholeOf(r, ELSEWHERE, SUMMIT, ELSEWHERE),
    x: within(x, -HALF, HALF),
    z: within(z, -HALF, HALF),
    ry: numberOf(ry, 0),
    v: within(v, 0, TOP_SPEED),
    at: performance.now(),
  }
}

/** Null when there is no such creature or region. */
function raidFrom(value: unknown): DailyRaid | null {
  const { id, lv, stars, region, key, shiny } = recordOf(value)
  if (!own(SPECIES, id) || typeof region !== 'number' || !REGIONS[region]) return null
  return {
    id: id as SpeciesId,
    lv: wholeOf(lv, 1, 100, 1),
    stars: wholeOf(stars, 1, 5, 1),
    region,
    key: typeof key === 'string' ? key.slice(0, 32) : '',
    shiny: shiny === true,
  }
}
