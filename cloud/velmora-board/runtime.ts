/** What goes on inside every game, unseen: it notes the play, counts the time, and sends better values. */
import { loadScript } from '../shared/load-script.ts'
import { loadProfile } from './consent.ts'
import { localPairs, submitGame } from './entries.ts'
import { cloud, session } from './player.ts'
import { isOptOut } from './registry.ts'
import { flag, touch } from './traces.ts'
import { countUsage } from './usage.ts'

/** Pages that load the script for its library: a visit there is no play. */
const PAGES = 'erfolge ranglisten konto konto-loeschen chat bug verwaltung heute profil'.split(' ')

/** Milliseconds. */
const ACH_AFTER = 9000
const ACH_EVERY = 930_000
const SUBMIT_AFTER = 4000
const SUBMIT_EVERY = 20_000
/** A game that leaves its device no idle time has to spare it. */
const LONGEST_WAIT = 3000
const ENDED_SIGN_IN_PAUSE = 60_000

export interface Runtime {
  pushAch(): Promise<void>
  submit?(): Promise<void>
}

/** `folder` is that of the community's scripts. Null where nothing is played. */
export function startRuntime(folder: string): Runtime | null {
  const game = cloud()?.game
  if (!game || PAGES.includes(game)) return null
  touch(game)
  addEventListener('gamepadconnected', () => flag('pad'))

  const pushAch = async () => {
    if (!cloud()?.user() || !folder) return
    try {
      if (!globalThis.VelmoraAch) await loadScript(`${folder}velmora-ach.js`)
      if (!globalThis.VelmoraGameAch) await loadScript(`${folder}velmora-gameach.js`)
      await globalThis.VelmoraAch?.pushGame(game, globalThis.VelmoraBoard!, globalThis.VelmoraGameAch!)
    } catch {
      // the next time may succeed
    }
  }
  setTimeout(pushAch, ACH_AFTER)
  everyWhileSeen(ACH_EVERY, pushAch)
  if (isOptOut(game)) return { pushAch }

  countUsage(game)
  /** In the page's own time, since the device's clock may be set right meanwhile. */
  let notBefore = 0
  const submit = async () => {
    touch(game)
    if (performance.now() < notBefore) return
    await loadProfile()
    if (session.uid) await submitGame(game, localPairs())
    else if (cloud()?.user()) notBefore = performance.now() + ENDED_SIGN_IN_PAUSE
  }
  const whenIdle = () =>
    'requestIdleCallback' in globalThis
      ? requestIdleCallback(() => submit(), { timeout: LONGEST_WAIT })
      : submit()
  /** Asks for nothing first, since the answer would come too late. */
  const leave = () => {
    if (performance.now() >= notBefore) submitGame(game, localPairs())
  }
  setTimeout(whenIdle, SUBMIT_AFTER)
  everyWhileSeen(SUBMIT_EVERY, whenIdle)
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) leave()
  })
  addEventListener('pagehide', leave)
  return { pushAch, submit }
}

function everyWhileSeen(ms: number, action: () => unknown): void {
  setInterval(() => {
    if (!document.hidden) action()
  }, ms)
}
