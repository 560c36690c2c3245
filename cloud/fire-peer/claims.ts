/** Who holds which peer id: a host document names the device, which renews it every few minutes. */
import type { Database } from './database.ts'
import type { Identity } from './identity.ts'
import { statusOf } from './request.ts'

export interface Claims {
  /** Takes or renews the id for this device; false when another one holds it. */
  claim(id: string, uid: string): Promise<boolean>
  /** With `keepAlive`, the request outlives the page. */
  release(id: string, keepAlive?: boolean): void
  /** The uid of the device that holds the id. */
  holder(id: string): Promise<string | null>
  /** The access rules let nobody claim an id, or ask for its holder. */
  blocked(): boolean
}

/** In ms; by then its device has missed two renewals. */
const staleAfter = 15 * 60_000

/** The cloud keeps ids of this form. */
export const isPeerId = (id: string): boolean => /^[A-Za-z0-9_-]{3,64}$/.test(id)

export const hostPath = (id: string): string => `p2p/${id}`

export function createClaims(database: Database, { now }: Identity): Claims {
  let blocked = false

  // a late release would take the id from a claim that follows it, as a late claim would keep it for ever
  const turns = new Map<string, Promise<unknown>>()
  function inTurn<Result>(id: string, work: () => Promise<Result>): Promise<Result> {
    const before = turns.get(id)
    const done = before ? before.then(work, work) : work()
    turns.set(id, done)
    const leave = () => turns.get(id) === done && turns.delete(id)
    done.then(leave, leave)
    return done
  }

  const checked = <Answer>(answer: Promise<Answer>): Promise<Answer> =>
    answer.catch(error => {
      blocked ||= statusOf(error) === 403
      throw error
    })

  const liveHolder = async (id: string) => {
    const document = await checked(database.get(hostPath(id)))
    const live = typeof document?.t === 'number' && now() - document.t <= staleAfter
    return { exists: document !== null, uid: live && typeof document.h === 'string' ? document.h : null }
  }

  async function claim(id: string, uid: string): Promise<boolean> {
    const document = { h: uid }
    try {
      await checked(database.write(hostPath(id), document, { exists: false }))
      return true
    } catch (error) {
      if (![400, 409].includes(statusOf(error) ?? 0)) throw error
      const holder = await liveHolder(id)
      if (!holder.exists) throw error
      if (holder.uid && holder.uid !== uid) return false
    }
    try {
      await database.write(hostPath(id), document, { exists: true })
      return true
    } catch (error) {
      // by the database's own clock it still belongs to somebody
      if (statusOf(error) === 403) return false
      throw error
    }
  }

  return {
    claim: (id, uid) => inTurn(id, () => claim(id, uid)),
    release(id, keepAlive) {
      inTurn(id, () => database.del(hostPath(id), keepAlive)).catch(() => {})
    },
    holder: async id => (await liveHolder(id)).uid,
    blocked: () => blocked,
  }
}
