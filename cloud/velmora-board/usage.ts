/** Counts how long a signed-in player's visit lasts, in steps that survive a page's sudden end. */
import { ask } from '../shared/ask.ts'
import { commitUrl, simple } from '../shared/firestore.ts'
import { dayNum } from '../velmora-engage/days.ts'
import { type Counter, counterBody, nextCounter, statUrl } from '../velmora-engage/stats.ts'
import { cloud, player } from './player.ts'

/** Milliseconds. */
const TICK = 5000
const FIRST_REPORT = 45_000
const REPORT_EVERY = 300_000
/** Seconds that are worth a report. */
const LEAST = 5
/** Milliseconds of play after which everything is ready to report a visit that ends at once. Ticks may come early. */
const PREPARE = 4000
/** Milliseconds between two tries; a sign-in that has ended would otherwise be asked about at every tick. */
const TRY_EVERY = 60_000

interface Settings {
  LUDOVISTA_STATS_FIRST?: unknown
  LUDOVISTA_STATS_EVERY?: unknown
}

export function countUsage(game: string): void {
  const { LUDOVISTA_STATS_FIRST, LUDOVISTA_STATS_EVERY } = globalThis as Settings
  const firstAt = Number(LUDOVISTA_STATS_FIRST) || FIRST_REPORT
  const every = Number(LUDOVISTA_STATS_EVERY) || REPORT_EVERY
  let seen = 0
  let since = 0
  let reported = 0
  let counted = false
  let lastReport = Number.NEGATIVE_INFINITY
  let busy = false
  let nextTry = 0
  /** Today's counter as the cloud has it, and who may write it. */
  let ready: { uid: string; token: string; day: number; counter: Counter } | null = null

  function tick(): void {
    const now = performance.now()
    if (!document.hidden && since) seen += Math.min(TICK, now - since)
    since = document.hidden ? 0 : now
    if (seen < PREPARE || ready || busy || !cloud()?.user() || now < nextTry) return
    nextTry = now + TRY_EVERY
    prepare()
  }

  async function prepare(): Promise<void> {
    busy = true
    try {
      const account = await player()
      if (!account) return
      const { uid, token } = account
      const day = dayNum()
      if (ready?.uid === uid && ready.day === day) {
        ready.token = token
        return
      }
      const headers = { Authorization: `Bearer ${token}` }
      const answer = await ask(statUrl(cloud()!.FS, game, day, uid), { headers })
      // only a missing counter begins at nothing; after any other failure it is asked again
      if (!answer.ok && answer.status !== 404) return
      const { s = 0, t = 0, a = 0 } = answer.ok ? simple((await answer.json()).fields) : {}
      ready = { uid, token, day, counter: { s: Number(s), t: Number(t), a: Number(a) } }
    } catch {
      // the next tick tries again
    } finally {
      busy = false
    }
  }

  /** Without a wait before the request, which a page that closes would not live to see. */
  async function report(force: boolean): Promise<void> {
    const seconds = Math.round(seen / 1000)
    const due = force || performance.now() - lastReport >= every
    if (busy || !ready || !cloud()?.user() || seconds - reported < LEAST || !due) return
    busy = true
    const { uid, token, day, counter } = ready
    const next = nextCounter(seconds - reported, counter)
    // a visit counts once, whatever it adds later
    if (counted) Object.assign(next, { s: counter.s, a: counter.a })
    try {
      const answer = await ask(commitUrl(cloud()!.FS), {
        method: 'POST',
        keepalive: true,
        headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
        body: JSON.stringify(counterBody(cloud()!.FS, uid, game, day, next)),
      })
      if (answer.status === 401) {
        ready = null
        return
      }
      // what is refused now would be refused again at the next tick
      lastReport = performance.now()
      if (!answer.ok) return
      ready.counter = next
      reported = seconds
      counted = true
    } catch {
      // the same seconds are reported again
    } finally {
      busy = false
    }
  }

  setInterval(async () => {
    tick()
    if (document.hidden || (!counted && seen < firstAt)) return
    if (ready && performance.now() - lastReport >= every) await prepare()
    await report(false)
  }, TICK)
  const leave = () => {
    tick()
    report(true)
  }
  document.addEventListener('visibilitychange', () => (document.hidden ? leave() : tick()))
  addEventListener('pagehide', leave)
}
