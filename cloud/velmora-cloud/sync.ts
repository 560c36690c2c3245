/** Keeps the game's state on this device and the player's cloud save equal. */
import type { AccountDocument } from '../shared/account.ts'
import { NoConnection } from '../shared/ask.ts'
import { lacksMark, markOf } from './account-mark.ts'
import { createBeginWith, gone } from './begin-with.ts'
import type { Device, Snapshot } from './device.ts'
import { isFileKey } from './engine-files.ts'
import { createGuests, createVisits } from './guests.ts'
import type { Identities } from './identities.ts'
import type { Leaving } from './leaving.ts'
import { type Meeting, meet } from './meeting.ts'
import { confirmed, displaced, entryAt, merge, newerThan, pick } from './merge.ts'
import { showReloadNotice } from './notice.ts'
import type { Owners } from './owners.ts'
import {
  type Access,
  currentVersion,
  keepAliveBytes,
  type Pulled,
  pull,
  push,
  StaleWrite,
} from './portal-store.ts'
import { failureText } from './request.ts'
import { timeAfter } from './stamps.ts'
import type { CloudCopy, CloudState } from './state.ts'
import { Outdated, steady } from './steady.ts'

/** All in milliseconds. */
const fullEvery = 300_000
/** For so long after a read, the known cloud document may be written over without reading it again. */
const quickFor = 12 * fullEvery
const shortestGap = 120_000
const gathering = 3_000
/** Bytes in a millisecond, 11 MB in an hour of play: for these, large documents are sent more often. */
const heavyRate = 3
/** Between tries of a pass that fails: each waits twice as long, since the server may be what is in trouble. */
const longestWait = 16 * shortestGap
/** Until the cloud has been read once, a game plays on what may be old, and its saves would count as the newest. */
const firstWait = 4_000

/** Refused backups in a row after which a pass goes on without one; a lost connection is worth waiting for. */
const backupTries = 3
/** Passes that may follow each other without a pause. */
const promptTries = 3

export interface Sync {
  /**
   * One pass. It never fails; `keep` asks for a write that outlives the page, `full` for a fresh read. While
   * another pass runs, either lets this one follow at once; otherwise it is gathered with later changes.
   */
  sync(keep?: boolean, full?: boolean): Promise<void>
  /** A pass soon, for all changes until then. */
  queue(): void
  /** Looks whether another device wrote. */
  poll(): Promise<void>
  /** The player looks at the page again, or has a line again. */
  resume(): void
  /** The game goes on with what lies there, and needs no notice of it any more. */
  taken(key: string): void
  /** Somebody has signed out, and no game runs: those who play without an account find theirs again. */
  giveBack(): Promise<void>
  /** Does something with the cloud while no pass runs; it fails as `work` does. */
  alone(work: () => Promise<void>): Promise<void>
}

export function createSync(
  state: CloudState,
  identities: Identities,
  device: Device,
  owners: Owners,
  leaving: Leaving,
): Sync {
  const { game } = state.options
  const beginWith = createBeginWith(state, device, leaving)
  const guests = createGuests(wholeState, owners, beginWith)
  const isVisit = createVisits()
  let running: Promise<void> | null = null
  let passes = Promise.resolve()
  /** Asked for while a pass ran. */
  let waiting: { keep: boolean; full: boolean } | null = null
  let timer: ReturnType<typeof setTimeout> | undefined
  /** When the pass for gathered changes begins; never while none waits. */
  let due = Number.POSITIVE_INFINITY
  let retry: ReturnType<typeof setTimeout> | undefined
  /** In a row. */
  let failures = 0
  let lastSyncAt = 0
  let lastPull = 0
  let failedBackups = 0
  let promptPasses = 0
  /** Somebody may have played without signing in since the last pass. */
  let guestPlayed = false
  /** The saves of which a notice tells the player, and how it goes. */
  let news: { loaded: AccountDocument; close(): void } | null = null

  const idle = () => !state.options.sync || state.leaving
  const off = () => idle() || !identities.wanted()

  async function sync(keep = false, full = false): Promise<void> {
    if (idle()) return
    const visit = isVisit()
    if (off()) {
      guestPlayed = true
      return guests.look(visit)
    }
    if (!running) {
      passes = run(keep, full)
      return passes
    }
    waiting = { keep: keep || waiting?.keep === true, full: full || waiting?.full === true }
    return passes
  }

  /** A pass, and those that have to follow it without a pause. */
  async function run(keep: boolean, full: boolean): Promise<void> {
    clearTimeout(retry)
    lastSyncAt = Date.now()
    let prompt = false
    await occupy(async () => {
      prompt = await attempt(keep, full)
    })
    state.render()
    const next = waiting
    waiting = null
    if (prompt) await sync(keep || next?.keep === true, true)
    else if (next?.keep || next?.full) await sync(next.keep, next.full)
    else if (next) queue()
  }

  async function occupy(work: () => Promise<void>): Promise<void> {
    running = work()
    try {
      await running
    } finally {
      running = null
    }
  }

  /** Answers whether another pass has to follow at once. */
  async function attempt(keep: boolean, full: boolean): Promise<boolean> {
    try {
      await pass(keep, full)
      promptPasses = 0
      failures = 0
      return false
    } catch (error) {
      const expected = error instanceof Outdated || error instanceof StaleWrite
      if (expected && ++promptPasses <= promptTries) return true
      promptPasses = 0
      state.lastError = failureText(error, 'Fehler')
      const wait = state.first ? firstWait : shortestGap
      retry = setTimeout(sync, Math.min(wait * 2 ** failures++, longestWait))
      return false
    }
  }

  /** Null while the browser refuses an engine's files: it would look as if somebody had deleted them. */
  async function wholeState(): Promise<Snapshot | null> {
    const local = await device.localState()
    return local.files || !state.options.files ? local : null
  }

  async function pass(keep: boolean, full: boolean): Promise<void> {
    // a game may begin anew before any answer from outside
    const begun = state.first ? await wholeState() : null
    if (begun) owners.begin(begun.entries)
    const user = await identities.loadSdk()
    if (!user) throw new Error('Bitte neu anmelden')
    const { first, cloudCopy } = state
    const still = steady(state, identities)
    const token = await still(user.getIdToken())
    const access: Access = { token, uid: user.own ? '' : user.uid }
    const quick = !full && !first && cloudCopy !== null && Date.now() - lastPull < quickFor
    const cloud: Pulled = quick ? { ...cloudCopy, legacy: false } : await still(pull(access, game))
    const unmarked = lacksMark(cloud.document)
    if (!quick) {
      lastPull = Date.now()
      cloud.document = owners.marked(cloud.document, access)
    }
    if (guestPlayed) await still(guests.look(false))
    guestPlayed = false
    const found = await still(device.localState())
    const meeting = meet(cloud.document, found.entries, owners)
    const { account, here, yields } = meeting
    if (first && overtaken(found.entries, meeting)) {
      state.leaving = true
      leaving.leave()
      return
    }
    const local = await still(renew(found, here))

    const base = cloudCopy?.document ?? null
    const beaten = displaced(account.document, here, base, device.seen, meeting.had)
    // of two states of one slot, the backup keeps the one that lay here last
    for (const backup of [meeting.aside, beaten]) {
      if (Object.keys(backup).length) await still(saveBackup(access, { ...meeting.aside, ...backup }))
    }

    const merged = merge(account.document, here)
    let known: CloudCopy = cloud
    let failure: unknown
    if (merged.dirty || account.dirty || cloud.legacy || unmarked) {
      try {
        const document = owners.addressed(merged.document, here)
        const sent = await still(push(access, game, document, { keep, pre: cloud.version }))
        known = { document, ...sent }
      } catch (error) {
        // what is another player's gives way as a whole, or not yet
        if (error instanceof Outdated || yields) throw error
        failure = error
      }
    }
    const { document, version, size } = known
    state.cloudCopy = { document, version, size }
    state.first = yields
    if (!failure) owners.drawer.set(markOf(document), new Map())

    // Loaded last: from then on the page may have to go, and no request is left to wait for.
    const ofGame = pick(merged.document, device.mine)
    await still(yields ? handOver(ofGame, local) : load(ofGame, local, here, first))
    if (failure) throw failure
    state.lastError = ''
    state.lastOk = Date.now()
  }

  /**
   * Since the page began, somebody has gone on in another tab, and somebody else has signed in: what still runs here would
   * be written over that one's game. Without the change, a page beside a game that saves every second would begin anew for
   * ever.
   */
  function overtaken(entries: AccountDocument, { isNew }: Meeting): boolean {
    const keys = Object.keys(entries).filter(key => !isFileKey(key) && isNew(key))
    return state.signIns > 0 && keys.some(device.replaced)
  }

  /** What counts as newer than it is gets that time at once: what the game saves next has to be later still. */
  async function renew(local: Snapshot, here: AccountDocument): Promise<Snapshot> {
    const renewed = pick(here, (key, { t }) => t > local.entries[key]!.t)
    if (!Object.keys(renewed).length) return local
    await device.write(device.untouched(renewed, local), local, false)
    return { ...local, entries: { ...local.entries, ...renewed } }
  }

  /** What a pass replaces is safe before it replaces anything. */
  async function saveBackup(access: Access, backup: AccountDocument): Promise<void> {
    try {
      await push(access, `${game}__alt`, backup)
      failedBackups = 0
    } catch (error) {
      if (!(error instanceof NoConnection) && ++failedBackups >= backupTries) return
      throw new Error('Sicherung des älteren Standes fehlgeschlagen – neuer Versuch beim nächsten Abgleich')
    }
  }

  /** Another game runs here than that of the player who has just signed in: the page begins anew with theirs. */
  async function handOver(ofGame: AccountDocument, local: Snapshot): Promise<void> {
    if (promptPasses === 0) leaving.announce()
    const now = await device.localState()
    // what it has saved since has to be put aside, too; one that never stops saving goes all the same
    if (promptPasses < promptTries && JSON.stringify(now) !== JSON.stringify(local)) throw new Outdated()
    // what isn't this player's leaves as a whole
    const others = Object.keys(local.entries).filter(key => !entryAt(ofGame, key))
    const game = { ...ofGame, ...gone(others) }
    await beginWith(game, local, () => owners.agree(state.cloudCopy!.document, game))
  }

  async function load(
    ofGame: AccountDocument,
    local: Snapshot,
    here: AccountDocument,
    first: boolean,
  ): Promise<void> {
    const settled = device.untouched(ofGame, local)
    const missingFile = (key: string) => isFileKey(key) && !entryAt(local.entries, key)
    const changes = pick(newerThan(here, settled), (key, { v }) => v !== null || !missingFile(key))

    const next = first && Object.keys(changes).length ? leaving.afterLoading() : 'stay'
    state.leaving = next === 'reload'
    try {
      await device.write({ ...confirmed(local.entries, settled), ...changes }, local, state.leaving)
      noteCommon(settled, local)
    } finally {
      if (state.leaving) leaving.leave()
    }
    if (next !== 'ask') return
    const { signIns } = state
    // somebody else who signed in meanwhile gets the page anew, but not these saves once more
    const close = showReloadNotice(() => takeOver(state.signIns === signIns ? changes : {}))
    news = { loaded: changes, close }
  }

  /** The saves that both the device and the cloud have now. */
  function noteCommon(settled: AccountDocument, local: Snapshot): void {
    const { document } = state.cloudCopy!
    const common = pick(settled, (key, { v }) => entryAt(document, key)?.v === v)
    // an engine reads its files only when it starts, and may have written them again meanwhile
    owners.agree(document, common, (key, { v, t }) => {
      return !isFileKey(key) || (entryAt(local.entries, key)?.v === v && device.seen(key, t))
    })
  }

  /** The game may have written its older state again meanwhile, or has gone on with what was loaded: that stays. */
  async function takeOver(loaded: AccountDocument): Promise<void> {
    state.leaving = true
    try {
      const { entries } = await device.localState()
      const replaced = pick(loaded, (key, { v, t }) => entryAt(entries, key)?.v !== v && !device.seen(key, t))
      const renewed = Object.entries(replaced).map(([key, { v }]) => [
        key,
        { v, t: timeAfter(entryAt(entries, key)?.t) },
      ])
      await device.write(Object.fromEntries(renewed), null, true)
      if (state.cloudCopy) owners.agree(state.cloudCopy.document, replaced)
    } finally {
      leaving.leave()
    }
  }

  /** What a closing page can't send any more goes out sooner, unless the server is in trouble. */
  function gapBetween(): number {
    const size = state.cloudCopy?.size ?? 0
    const patient = size < keepAliveBytes || failures > 0
    return patient ? shortestGap : Math.min(shortestGap, size / heavyRate)
  }

  function queue(): void {
    guestPlayed ||= !identities.wanted()
    const now = Date.now()
    // put off once more by each change, it would never begin where a game saves every second
    if (due - now < gathering) return
    clearTimeout(timer)
    const whole = gapBetween()
    // a clock that was set back would stretch the gap
    const gap = Math.min(whole, lastSyncAt + whole - now)
    due = now + Math.max(gathering, gap)
    timer = setTimeout(() => {
      due = Number.POSITIVE_INFINITY
      sync()
    }, due - now)
  }

  async function poll(): Promise<void> {
    const { identity, cloudCopy } = state
    if (off() || running || !identity || !cloudCopy || document.visibilityState === 'hidden') return
    try {
      const version = await currentVersion(await identity.getIdToken(), game)
      // a pass may have written while the question was under way
      const news = version !== '' && version !== cloudCopy.version && version !== state.cloudCopy?.version
      if (news && !running) await sync(false, true)
    } catch {
      // the next look will tell
    }
  }

  return {
    sync,
    queue,
    poll,
    resume() {
      failures = 0
      poll()
      sync(false, Date.now() - lastPull > fullEvery)
    },
    taken(key) {
      device.taken(key)
      if (news && entryAt(news.loaded, key)) news.close()
    },
    async giveBack() {
      // otherwise they find it when they open the page
      if (!running && !idle() && !identities.wanted()) await guests.look(true)
    },
    async alone(work) {
      while (running) await running.catch(() => {})
      try {
        await occupy(work)
      } finally {
        if (waiting) queue()
        waiting = null
      }
    },
  }
}
