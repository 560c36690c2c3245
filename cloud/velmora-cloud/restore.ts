/** Brings back the cloud's state, or the one older backup, when the player asks for it. */
import type { AccountDocument, SaveEntry } from '../shared/account.ts'
import type { Device, Snapshot } from './device.ts'
import type { Identities } from './identities.ts'
import type { Leaving } from './leaving.ts'
import { meet } from './meeting.ts'
import { displaced, entryAt, merge, pick } from './merge.ts'
import type { Owners } from './owners.ts'
import { type Access, pull, push, StaleWrite } from './portal-store.ts'
import { agreed } from './question.ts'
import { failureText } from './request.ts'
import { timeAfter } from './stamps.ts'
import type { CloudState } from './state.ts'
import { type Steady, steady } from './steady.ts'
import type { Sync } from './sync.ts'

export interface Restoring {
  restore(): Promise<void>
  restoreOlder(): Promise<void>
}

/** One player's documents, for as long as that player is signed in. */
interface Session {
  access: Access
  still: Steady
}

const swapTries = 3

export function createRestoring(
  state: CloudState,
  identities: Identities,
  device: Device,
  owners: Owners,
  sync: Sync,
  leaving: Leaving,
): Restoring {
  const { game } = state.options
  const backupName = `${game}__alt`

  async function begin(): Promise<Session> {
    const user = await identities.loadSdk()
    if (!user) throw new Error('Bitte neu anmelden')
    const still = steady(state, identities)
    return { access: { token: await still(user.getIdToken()), uid: user.own ? '' : user.uid }, still }
  }

  /** Asks, works while no pass runs, and tells what went wrong. */
  async function asked(question: string, work: () => Promise<void>): Promise<void> {
    if (!(await agreed(question, 'Wiederherstellen'))) return
    try {
      await sync.alone(work)
    } catch (error) {
      alert(failureText(error, 'Wiederherstellen fehlgeschlagen'))
    }
  }

  /** The page goes even when not everything could be written: what was is not the game's own any more. */
  async function replace(entries: AccountDocument): Promise<void> {
    state.leaving = true
    try {
      await device.write(entries, null, true)
    } catch (error) {
      alert(failureText(error, 'Wiederherstellen fehlgeschlagen'))
    }
    leaving.leave()
  }

  /** Writes both documents before anything changes on the device, so that a failure leaves it as it is. */
  async function swap(session: Session, backup: AccountDocument): Promise<AccountDocument> {
    const { access, still } = session
    const older = pick(backup, device.mine)
    for (let tries = 1; ; tries++) {
      const cloud = await still(pull(access, game))
      cloud.document = owners.marked(cloud.document, access)
      const local = await still(device.localState())
      const { here, had } = meet(cloud.document, local.entries, owners)
      const current = merge(cloud.document, here).document
      const { document, restored, replaced } = swapOlder(current, older)
      // What the cloud and the device have written over each other is put aside as in every pass. Then comes the
      // player's present state, which must be safe before anything takes its place.
      const beaten = displaced(cloud.document, here, state.cloudCopy?.document ?? null, device.seen, had)
      const aside = { ...beaten, ...replaced }
      for (const entries of [beaten, aside]) await still(putAside(access, entries))
      try {
        await still(push(access, game, document, { pre: cloud.version }))
      } catch (error) {
        if (error instanceof StaleWrite && tries < swapTries) continue
        await push(access, backupName, backup).catch(() => {})
        // should the cloud have taken it all the same, the next pass puts aside what it replaces
        state.first = true
        state.cloudCopy = null
        throw error
      }
      await putLaterSavesAside(session, restored, aside, local)
      owners.agree(document, restored)
      return restored
    }
  }

  /** The game went on while the cloud took its time: what it saved last is the present state by now. */
  async function putLaterSavesAside(
    session: Session,
    restored: AccountDocument,
    aside: AccountDocument,
    since: Snapshot,
  ): Promise<void> {
    const { access, still } = session
    const now = await still(device.localState())
    const later = pick(writtenSince(since, now), key => Object.hasOwn(restored, key))
    if (!Object.keys(later).length) return
    const all = { ...aside, ...later }
    await still(putAside(access, all))
    await putLaterSavesAside(session, restored, all, now)
  }

  async function putAside(access: Access, entries: AccountDocument): Promise<void> {
    if (Object.keys(entries).length) await push(access, backupName, entries)
  }

  return {
    restore: () =>
      asked(
        'Spielstand aus der Cloud wiederherstellen?\nDer Stand auf diesem Gerät wird durch den Cloud-Stand ersetzt.',
        async () => {
          const { access, still } = await begin()
          const cloud = await still(pull(access, game))
          const document = owners.marked(cloud.document, access)
          const entries = pick(document, device.mine)
          if (!Object.keys(entries).length) throw new Error('In der Cloud liegt noch kein Spielstand.')
          // keeps the last steps of a sibling who hasn't got them into the own cloud yet
          meet(document, (await still(device.localState())).entries, owners)
          owners.agree(document, entries)
          await replace(entries)
        },
      ),

    restoreOlder: () =>
      asked(
        'Älteren Spielstand wiederherstellen?\nDer aktuelle Stand wird dabei zur einzigen älteren Sicherung (tauscht die beiden).',
        async () => {
          const session = await begin()
          const backup = (await session.still(pull(session.access, backupName))).document
          if (!Object.keys(backup).some(device.mine)) throw new Error('Es gibt noch keine ältere Sicherung.')
          await replace(await swap(session, backup))
        },
      ),
  }
}

const writtenSince = (since: Snapshot, now: Snapshot): AccountDocument =>
  pick(now.entries, (key, { v, t }) => {
    const then = entryAt(since.entries, key)
    return v !== null && (v !== then?.v || t !== then.t)
  })

/** The older entries become the newest ones, and what they replace becomes the backup. */
export function swapOlder(current: AccountDocument, older: AccountDocument) {
  const replaced: [string, SaveEntry][] = []
  const restored: [string, SaveEntry][] = []
  for (const [key, { v }] of Object.entries(older)) {
    const now = entryAt(current, key)
    if (now && now.v !== v) replaced.push([key, now])
    restored.push([key, { v, t: timeAfter(now?.t) }])
  }
  return {
    document: { ...current, ...Object.fromEntries(restored) } as AccountDocument,
    restored: Object.fromEntries(restored) as AccountDocument,
    replaced: Object.fromEntries(replaced) as AccountDocument,
  }
}
