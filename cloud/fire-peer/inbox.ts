/** Holds a peer id for this device, and looks for the join requests that guests leave there. */
import { hostPath } from './claims.ts'
import type { Cloud } from './cloud.ts'
import type { Fields } from './fields.ts'

export interface Inbox {
  /** Takes the id; false when another device holds it. */
  open(): Promise<boolean>
  /** Gives the id back. */
  close(): void
  /** Something happened, so guests may be near. */
  stir(): void
}

export interface JoinRequest {
  path: string
  /** The guest's WebRTC offer. */
  offer: string
  /** The guest's peer id. */
  guest: string
  label: string
  metadata: unknown
}

const minute = 60_000
const renewAfter = 5 * minute
/** No guest waits that long. */
const tooOld = 10 * minute

/** Each look costs a read, even when nobody is there. */
function pause(idle: number): number {
  if (document.hidden) return 30_000
  if (idle < 2 * minute) return 2000
  return idle < 10 * minute ? 4000 : 8000
}

export function createInbox(
  { identity, claims, database }: Cloud,
  id: string,
  uid: string,
  answer: (request: JoinRequest) => void,
): Inbox {
  const collectionId = `in_${uid}`
  const unanswered = {
    from: [{ collectionId }],
    where: { fieldFilter: { field: { fieldPath: 'a' }, op: 'EQUAL', value: { stringValue: '' } } },
    limit: 10,
  }
  const seen = new Set<string>()
  let held = false
  let stirred = Date.now()
  let renewed = Date.now()
  let timer: ReturnType<typeof setTimeout> | undefined

  function renew(): void {
    renewed = Date.now()
    claims.claim(id, uid).catch(() => {})
  }

  function schedule(): void {
    clearTimeout(timer)
    if (held) timer = setTimeout(look, pause(Date.now() - stirred))
  }

  async function look(): Promise<void> {
    if (Date.now() - renewed > renewAfter) renew()
    const requests = await database.query(hostPath(id), unanswered).catch(() => [])
    if (held) requests.forEach(take)
    schedule()
  }

  function take(request: Fields & { id: string }): void {
    const path = `${hostPath(id)}/${collectionId}/${request.id}`
    if (!request.o || identity.now() - Number(request.t) > tooOld) {
      database.del(path).catch(() => {})
      return
    }
    if (seen.has(request.id)) return
    seen.add(request.id)
    stirred = Date.now()
    answer({
      path,
      offer: String(request.o),
      guest: /^[A-Za-z0-9_-]{1,64}$/.test(String(request.p)) ? String(request.p) : request.id,
      label: String(request.l ?? ''),
      metadata: parse(request.m),
    })
  }

  const pageEvents: Record<string, (event: Event) => void> = {
    // left or frozen, the page answers nobody
    pagehide: () => claims.release(id, true),
    pageshow: event => {
      if ((event as PageTransitionEvent).persisted) renew()
    },
    // back from sending the code to a friend, the host shall not sit out the long pause
    visibilitychange: () => {
      if (!document.hidden) schedule()
    },
  }

  function close(): void {
    if (!held) return
    held = false
    clearTimeout(timer)
    for (const name in pageEvents) removeEventListener(name, pageEvents[name]!)
    claims.release(id)
  }

  return {
    async open() {
      held = true
      try {
        const claimed = await claims.claim(id, uid)
        if (!claimed) held = false
        if (!held) return claimed
      } catch (error) {
        // a claim whose answer got lost may still have succeeded
        close()
        throw error
      }
      stirred = renewed = Date.now()
      for (const name in pageEvents) addEventListener(name, pageEvents[name]!)
      schedule()
      return true
    },
    close,
    stir() {
      stirred = Date.now()
    },
  }
}

function parse(metadata: unknown): unknown {
  try {
    return JSON.parse(String(metadata))
  } catch {
    return undefined
  }
}
