/**
 * Random days of play on several devices and tabs, with all that goes wrong out there: whatever happens, no
 * save gets lost or reaches somebody else's account, and in the end all devices agree.
 *
 * More of them: `SCHEDULES=20000 npx vitest run --project headless schedules`. A failure names its schedule;
 * `SCHEDULE=1234` instead plays that one alone and tells what happened in it. Both: so many from that one on.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, expect, test, vi } from 'vitest'
import { createAccounts } from '../../local/accounts.ts'
import { HttpError } from '../../local/http.ts'
import { createPortal } from '../../local/portal.ts'
import { createRng } from '../../pukari/src/core/rng.ts'
import { type AccountDocument, accountKeys } from '../shared/account.ts'
import type { EngineFiles } from './engine-files.ts'
import {
  type Answer,
  asService,
  type Call,
  Device,
  type Fate,
  installPages,
  type Page,
  thisPage,
  World,
} from './fake-browsers.ts'
import { startCloud } from './start.ts'
import { stampUnwatched } from './unwatched.ts'

const offers = vi.hoisted(() => new WeakMap<object, () => void>())
vi.mock('./notice.ts', () => ({
  showReloadNotice: (takeOver: () => void) => offers.set(thisPage(), takeOver),
}))
vi.mock('./question.ts', () => ({ agreed: async () => true }))
vi.mock('./engine-files.ts', async original => ({
  ...(await original<object>()),
  openEngineFiles: () => engineFiles(thisPage()),
}))

const second = 1000
const minute = 60 * second
const hour = 60 * minute
const year = 365 * 24 * hour

/** A game engine's file and its time lie beside the other items of their device. */
const file = 'idb:/userfs/1'
const fileTime = 'time of the file'
const slots = ['p.1', 'p.2', file]
const attributes: Record<string, string> = {
  'data-game': 'probe',
  'data-prefix': 'p.',
  'data-idb': '/userfs',
  'data-idb-files': '1',
  'data-ui': 'off',
  'data-board': 'off',
}
const tag = {
  src: 'https://site.test/cloud/velmora-cloud.js',
  getAttribute: (name: string) => attributes[name] ?? null,
} as HTMLScriptElement

const folder = mkdtempSync(join(tmpdir(), 'ludovista-schedules-'))
afterAll(() => rmSync(folder, { recursive: true }))
installPages()
vi.stubGlobal('alert', () => {})

function engineFiles(page: Page): EngineFiles {
  const { items, world } = page.device
  return {
    async idbRead() {
      const v = items.get(file)
      return v === undefined ? {} : { [file]: { v, t: Number(items.get(fileTime)) } }
    },
    signature: async () => items.get(fileTime) ?? '',
    async idbWrite(entries, since) {
      const entry = entries[file]
      const before = items.get(file)
      if (!entry?.v || (since && since[file]?.v !== before)) return
      items.set(file, entry.v)
      items.set(fileTime, String(Math.trunc(entry.t)))
      if (before !== undefined && before !== entry.v) world.outside.replaced(page, file, before)
    },
  }
}

interface Player {
  name: string
  token: string
  /** What was saved by this player, or lay on a device when they signed in there. */
  own: Set<string>
}

/** A save, or a removal, and what the game had read before it. */
interface Version {
  name: string
  before: Version | null
  /** Whose the game is that begins here. */
  players: Set<Player>
}

class Schedule {
  readonly log: string[] = []
  readonly faults: string[] = []
  readonly #rng
  readonly #world = new World({
    serve: call => this.#serve(call),
    fateOf: call => this.#fateOf(call),
    replaced: (page, key, before) => {
      const byScript = slots.includes(key) && !this.#saving && !this.#yielding.has(page)
      if (byScript) this.#owed.add(before)
    },
  })
  readonly #portal
  readonly #players: Player[]
  readonly #signedIn = new Map<Device, Player>()

  /** Saves by their text, removals by their slot and time. */
  readonly #versions = new Map<string, Version>()
  /** What each running game holds of each slot. */
  readonly #memory = new WeakMap<Page, Map<string, Version | null>>()
  /** The time that each running engine knows of its file. */
  readonly #engineTime = new WeakMap<Page, string>()
  /** Saves that must not get lost: the cloud had them, or the script took them off a device. */
  readonly #owed = new Set<string>()
  readonly #backedUp = new Set<string>()

  /** The game writes just now. */
  #saving = false
  /** Their players chose the loaded state over their own. */
  readonly #yielding = new WeakSet<Page>()

  /** Two players take turns on the devices. */
  readonly #shared: boolean
  /** The game saves as an engine's file. It is open once on each device, since two engines spoil each other's files. */
  readonly #engine: boolean
  #calm = false
  #refusedBackups = 0
  readonly #documents = new Map<Player, AccountDocument>()
  /** Somebody wanted an older state. */
  #wentBack = false

  constructor(seed: number) {
    this.#rng = createRng(seed)
    Math.random = this.#rng.next
    this.#shared = this.#chance(0.3)
    this.#engine = this.#chance(0.3)
    const accounts = createAccounts(folder)
    this.#portal = createPortal(folder, accounts)
    this.#players = asService(() =>
      ['Mara', 'Jonas'].map(name => {
        const { account } = accounts.signIn({ name, email: `${name}@example.org`, picture: '' })
        return { name, token: accounts.portalToken(account), own: new Set<string>() }
      }),
    )
  }

  async play(): Promise<void> {
    const { int, pick } = this.#rng
    for (const name of ['phone', 'tablet', 'desktop']) {
      const device = new Device(this.#world, name)
      device.clock = int(-second, second) + pick([0, 0, 0, 10 * minute, -10 * minute, -2 * hour, year])
      if (this.#chance(0.9)) this.#signIn(device, this.#shared ? pick(this.#players) : this.#players[0]!)
    }
    for (let step = int(10, 50); step > 0; step--) {
      await this.#act(pick(this.#world.devices))
      await this.#world.pass(pick([1, 50, second, 10 * second, minute, 5 * minute]) * this.#rng.next())
    }
    await this.#settle()
    this.#compare()
    this.#lookForLosses()
  }

  #chance = (share: number): boolean => this.#rng.next() < share

  #note(text: string): void {
    this.log.push(`${((this.#world.now % (24 * hour)) / second).toFixed(3).padStart(9)} ${text}`)
  }

  async #act(device: Device): Promise<void> {
    const { int, pick } = this.#rng
    const page = device.pages.length ? pick(device.pages) : null
    const what = this.#rng.next()
    const slot = this.#engine ? file : pick(['p.1', 'p.2'])
    if (page?.scope['VelmoraCloud'] && this.#shared && this.#chance(0.2)) this.#changePlayer(device, page)
    else if (!page || (what < 0.05 && device.pages.length < 3 && !this.#engine)) {
      this.#note(`${device.name} opens a page`)
      device.openPage(this.#start)
    } else if (what < 0.55) this.#save(page, slot)
    else if (what < 0.62) this.#engine ? this.#putBack(page) : this.#endGame(page, slot)
    else if (what < 0.74) {
      const killed = this.#chance(0.3)
      this.#note(`${device.name} ${killed ? 'kills' : 'closes'} a page`)
      if (this.#chance(0.3)) this.#save(page, slot)
      await page.close(killed)
    } else if (what < 0.84) {
      this.#note(`${device.name} ${page.visible ? 'hides' : 'shows'} a page`)
      page.show(!page.visible)
    } else if (what < 0.9) {
      device.online = !device.online
      this.#note(`${device.name} is ${device.online ? 'online' : 'offline'}`)
    } else if (what < 0.92) {
      device.clock += int(-hour, hour)
      this.#note(`${device.name} sets its clock`)
    } else if (what < 0.95) {
      this.#note(`${device.name} restores the older state`)
      this.#wentBack = true
      page.run(() => globalThis.VelmoraCloud?.restoreOlder())
    } else if (offers.has(page)) {
      this.#note(`${device.name} takes over`)
      this.#wentBack = true
      this.#yielding.add(page)
      page.run(offers.get(page)!)
      offers.delete(page)
    }
  }

  readonly #start = (page: Page): void => {
    this.#memory.set(page, new Map(slots.map(slot => [slot, this.#stored(page.device, slot)])))
    this.#engineTime.set(page, page.device.items.get(fileTime) ?? '')
    // on a weak line it may never come
    if (this.#calm || this.#chance(0.8)) startCloud(tag, false)
  }

  #stored({ items }: Device, slot: string): Version | null {
    const name = items.get(slot) ?? removal(slot, stampOf(items, slot))
    return this.#versions.get(name) ?? null
  }

  #writeFile(page: Page, text: string, time: string): void {
    // a hidden game stands still, and loaded files are safe from the engine until its page is gone
    if (!page.visible || page.run(() => globalThis.VelmoraCloud?.leaving)) return
    page.device.items.set(file, text)
    page.device.items.set(fileTime, time)
    this.#engineTime.set(page, time)
  }

  /** An engine writes every file whose time isn't the one that it knows. */
  #putBack(page: Page): void {
    const held = this.#memory.get(page)!.get(file)
    if (!held) return
    this.#note(`${page.device.name} puts back ${held.name}`)
    this.#writeFile(page, held.name, this.#engineTime.get(page)!)
    this.#signedIn.get(page.device)?.own.add(held.name)
  }

  #endGame(page: Page, slot: string): void {
    this.#save(page, slot, true)
    if (this.#chance(0.5)) this.#save(page, slot)
  }

  /** The game writes what it has become of the state that it read. */
  #save(page: Page, slot: string, remove = false): void {
    const { device } = page
    const { items } = device
    const memory = this.#memory.get(page)!
    // without the script, it looks before it writes
    if (!page.scope['VelmoraCloud'] && this.#stored(device, slot) !== memory.get(slot)) return
    const before = stampOf(items, slot)
    let name = `${slot} #${this.#versions.size}${'+'.repeat(4 * stepsTo(memory.get(slot)))}`
    this.#saving = true
    page.run(() => {
      if (slot === file) return this.#writeFile(page, name, String(page.now()))
      if (remove) localStorage.removeItem(slot)
      else localStorage.setItem(slot, name)
      stampUnwatched(localStorage, 'probe', slot)
    })
    this.#saving = false
    // a page that is about to reload takes no more saves
    if (remove ? stampOf(items, slot) === before : items.get(slot) !== name) return
    if (remove) name = removal(slot, stampOf(items, slot))
    const version = { name, before: memory.get(slot) ?? null, players: new Set<Player>() }
    this.#versions.set(name, version)
    memory.set(slot, version)
    const player = this.#signedIn.get(device)
    player?.own.add(name)
    if (player && beginning(version) === version) {
      // before the first answer from a cloud, the device takes it for the former player's game
      const taken = ownerOf(device, slot) !== this.#markOf(player)
      for (const owner of taken ? this.#players : [player]) version.players.add(owner)
    }
    this.#note(`${device.name} ${remove ? 'removes' : 'saves'} ${name} after ${version.before?.name}`)
  }

  #signIn(device: Device, player: Player): void {
    this.#note(`${player.name} signs in on the ${device.name}`)
    this.#signedIn.set(device, player)
    device.items.set(accountKeys.portalToken, player.token)
    for (const save of lyingOn(device)) player.own.add(save)
    // no cloud has told the device yet whose these are, or who has nothing yet goes on with what an engine holds
    const hasNone = (slot: string) => slot === file && !this.#documents.get(player)?.[slot]
    for (const slot of slots.filter(slot => !ownerOf(device, slot) || hasNone(slot))) {
      const running = device.pages.map(page => this.#memory.get(page)!.get(slot))
      for (const version of [this.#stored(device, slot), ...running]) {
        if (version) beginning(version).players.add(player)
      }
    }
  }

  #changePlayer(device: Device, page: Page): void {
    if (!device.online || this.#chance(0.3)) {
      this.#note(`${device.name} signs out`)
      this.#signedIn.delete(device)
      page.run(() => globalThis.VelmoraCloud!.signOut())
    } else {
      this.#signIn(device, this.#rng.pick(this.#players))
      page.run(() => globalThis.VelmoraCloud!.refresh(true))
    }
  }

  #fateOf({ body }: Call): Fate {
    const { pick } = this.#rng
    const delay = () => pick([20, 200, 2 * second, 30 * second]) * this.#rng.next()
    if (this.#calm) return { out: 20, back: 20 }
    const fate: Fate = { out: delay(), back: delay(), outlives: this.#chance(0.5) }
    const luck = this.#rng.next()
    if (luck < 0.08) fate.lost = pick(['request', 'answer'])
    else if (luck < 0.12) fate.lost = pick(['request, silently', 'answer, silently'])
    else if (luck < 0.2) fate.refused = pick([401, 429, 500, 503])
    // a page whose backup is refused a third time goes on without it
    if (fate.refused && body.includes('__alt') && ++this.#refusedBackups > 2) delete fate.refused
    return fate
  }

  #serve({ url, method, token, body }: Call): Answer {
    const action = `${url.searchParams.get('action')} ${url.searchParams.get('game') ?? ''}`
    const player = this.#players.find(player => player.token === token)
    try {
      const request = { method, path: url.pathname, query: url.searchParams, token, body }
      const answer = asService(() => this.#portal.answer(request))
      if (method === 'POST' && player) this.#look(player, JSON.parse(body))
      else this.#note(`  ${player?.name}: ${action}`)
      return { status: 200, body: answer }
    } catch (error) {
      if (!(error instanceof HttpError)) throw error
      this.#note(`  ${player?.name}: ${action} is refused with ${error.status}`)
      return { status: error.status, body: {} }
    }
  }

  /** Looks at every document that the cloud takes. */
  #look(player: Player, { game, d }: { game: string; d: string }): void {
    this.#note(`  ${player.name}: ${game} becomes ${d}`)
    const document: AccountDocument = JSON.parse(d)
    if (game === 'probe') this.#lookForTheft(player, document)
    for (const slot of slots) {
      const v = document[slot]?.v
      if (!v) continue
      if (!player.own.has(v)) this.faults.push(`${player.name} got ${v}, which is somebody else's`)
      const seen = game === 'probe' ? this.#owed : this.#backedUp
      seen.add(v)
    }
  }

  #markOf = (player: Player): string | undefined => this.#documents.get(player)?.[mark]?.v?.split(' ')[0]

  /** A player's game in the cloud gives way to nobody else's. */
  #lookForTheft(player: Player, document: AccountDocument): void {
    const former = this.#documents.get(player) ?? {}
    this.#documents.set(player, document)
    for (const slot of slots) {
      const [old, now] = [former, document].map(entries => this.#versions.get(entries[slot]?.v ?? ''))
      if (!now) continue
      const { players } = beginning(now)
      const known = old && [...beginning(old).players].some(owner => players.has(owner))
      const tried = players.size === 0 && old && old.name.length > 2 * now.name.length
      const stolen = old && players.size > 0 && !known
      if ((stolen || tried) && !this.#wentBack)
        this.faults.push(`${player.name}'s ${old.name} gave way to ${now.name}`)
      // who has nothing yet goes on with what lies on the device
      players.add(player)
    }
  }

  /** The network recovers, and every player looks at every device once more. */
  async #settle(): Promise<void> {
    this.#note('all is well again')
    this.#calm = true
    for (const device of this.#world.devices) {
      device.online = true
      for (const page of [...device.pages]) if (!page.scope['VelmoraCloud']) await page.close()
      if (!device.pages.length) device.openPage(this.#start)
    }
    await this.#world.pass(5 * minute)
    for (let round = 0; round < 3; round++) {
      for (const device of this.#world.devices) {
        for (const page of [...device.pages]) {
          if (page.visible) page.show(false)
          await this.#world.pass(second)
          if (page.open) page.show(true)
          await this.#world.pass(minute)
        }
      }
    }
  }

  #cloud(player: Player): AccountDocument {
    const query = new URLSearchParams({ action: 'saves_get', game: 'probe' })
    try {
      const request = { method: 'GET', path: '', query, token: player.token, body: '' }
      return JSON.parse((this.#portal.answer(request) as { d: string }).d)
    } catch {
      return {}
    }
  }

  #compare(): void {
    for (const [{ name, items }, player] of this.#signedIn) {
      const cloud = this.#cloud(player)
      for (const slot of slots) {
        const [here, there] = [items.get(slot) ?? null, cloud[slot]?.v ?? null]
        if (here !== there) this.faults.push(`the ${name} has ${here}, the cloud ${there}`)
      }
    }
  }

  #lookForLosses(): void {
    const inCloud = this.#players.flatMap(player =>
      Object.values(this.#cloud(player)).map(({ v }) => v ?? ''),
    )
    const onDevices = this.#world.devices.flatMap(lyingOn)
    const removals = [...this.#versions.keys()].filter(name => name.includes('removed'))
    // what a game built upon, or removed, needs no keeping
    const fine = new Set<Version>()
    for (const name of [...inCloud, ...onDevices, ...this.#backedUp, ...removals]) {
      for (let at = this.#versions.get(name) ?? null; at && !fine.has(at); at = at.before) fine.add(at)
    }
    for (const name of this.#owed) {
      const version = this.#versions.get(name)!
      if (!fine.has(version)) this.faults.push(`${name} is lost`)
      if (this.#wentBack || this.#shared) continue
      for (let at = version.before; at; at = at.before) {
        if (inCloud.includes(at.name)) this.faults.push(`${name} went back to ${at.name}`)
      }
    }
  }
}

/** How long a game has been played. */
const stepsTo = (version: Version | null | undefined): number =>
  version && !version.name.includes('removed') ? 1 + stepsTo(version.before) : 0

/** After a removal, another game begins. */
const beginning = (version: Version): Version =>
  version.before && !version.before.name.includes('removed') ? beginning(version.before) : version

const mark = 'velmora-cloud-owner'

/** The mark of the account whose game lies there, as far as the device knows. */
const ownerOf = ({ items }: Device, slot: string): string | undefined =>
  JSON.parse(items.get(`${mark}:probe`) ?? '{}').keys?.[slot]?.owner || undefined

/** The saves of the game, and those that wait for their player. */
function lyingOn({ items }: Device): string[] {
  const left: Record<string, AccountDocument> = JSON.parse(items.get('velmora-cloud-left:probe') ?? '{}')
  const waiting = Object.values(left).flatMap(saves => Object.values(saves).map(({ v }) => v))
  return [...slots.map(slot => items.get(slot)), ...waiting].filter(save => typeof save === 'string')
}

const removal = (slot: string, time: number | undefined) => `${slot} removed at ${time}`

const stampOf = (items: Map<string, string>, slot: string): number | undefined =>
  JSON.parse(items.get('velmora-cloud-meta:probe') ?? '{}')[slot]

const { SCHEDULE, SCHEDULES } = process.env
const first = Number(SCHEDULE ?? 1)
const count = Number(SCHEDULES ?? (SCHEDULE ? 1 : 300))

test('whatever happens, no save is lost and all devices agree in the end', async () => {
  const failed: string[] = []
  for (let seed = first; seed < first + count; seed++) {
    const schedule = new Schedule(seed)
    await schedule.play()
    if (count === 1) console.log(schedule.log.join('\n'))
    if (schedule.faults.length) failed.push(`${seed}: ${schedule.faults.join('; ')}`)
  }
  expect(failed).toEqual([])
}, 3_600_000)
