/** Who uses the page. Players sign in and out elsewhere too: in the menu, in another tab, in the app. */
import type { CloudAccount } from '../../cloud/shared/account.ts'
import { accountHere, isKeptAway } from './waiting.ts'

export interface PlayerView {
  /** Shows what the player has; called again for another player, after `signedOut`. */
  signedIn(player: CloudAccount): unknown
  /** Forgets everything of the former player. */
  signedOut(): void
  /** There is a sign-in that the cloud no longer accepts. */
  refused?(): void
}

export interface PlayerWatch {
  readonly player: CloudAccount | null
  /** Looks at once. */
  look(): Promise<void>
}

const LONGEST_PAUSE = 60_000
/** Milliseconds until a lost line is tried again. */
const LINE_PAUSE = 10_000

export function watchPlayer(view: PlayerView, every = 1000): PlayerWatch {
  const cloud = globalThis.VelmoraCloud!
  let player: CloudAccount | null = null
  let looking: Promise<void> | undefined
  let pause = every
  let next = 0

  /** A profile that is still on its way has no uid yet. */
  function isStill({ uid }: CloudAccount): boolean {
    const user = cloud.user()
    return user !== null && !user.own && (!user.uid || user.uid === uid)
  }

  async function signIn(): Promise<void> {
    const account = await accountHere()
    if (account) {
      player = account
      await view.signedIn(account)
      pause = every
    } else if (isKeptAway()) {
      next = performance.now() + LINE_PAUSE
    } else if (cloud.user()) {
      wait()
      view.refused?.()
    }
  }

  function wait(): void {
    pause = Math.min(2 * pause, LONGEST_PAUSE)
    next = performance.now() + pause
  }

  function look(): Promise<void> {
    if (player && !isStill(player)) {
      player = null
      next = 0
      view.signedOut()
    }
    if (player || looking) return looking ?? Promise.resolve()
    looking = signIn()
      .catch(() => {
        player = null
        wait()
      })
      .finally(() => {
        looking = undefined
      })
    return looking
  }

  setInterval(() => {
    if (player || ((cloud.user() || isKeptAway()) && performance.now() >= next)) look()
  }, every)

  return {
    get player() {
      return player
    },
    async look() {
      next = 0
      await look()
    },
  }
}
