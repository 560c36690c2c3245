/** Stops slow work on saves when the account has changed since it began. */
import type { Identities } from './identities.ts'
import type { CloudState } from './state.ts'

/** What was found belongs to somebody else's saves by now, or the page is going. */
export class Outdated extends Error {
  override message = 'Die Anmeldung hat sich inzwischen geändert'
}

/**
 * Work with a player's saves waits through the function that this returns, so that nothing of one account
 * reaches another when the sign-in changes meanwhile.
 */
export function steady(state: CloudState, identities: Identities) {
  const { signIns } = state
  const check = () => {
    if (state.signIns !== signIns || state.leaving || !identities.holds()) throw new Outdated()
  }
  return async <T>(work: Promise<T>): Promise<T> => {
    // after a failure, too: whoever goes on then must not do it for somebody else
    await work.catch(() => {})
    check()
    return work
  }
}

export type Steady = ReturnType<typeof steady>
