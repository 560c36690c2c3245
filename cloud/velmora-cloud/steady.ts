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
  return async <T>(work: Promise<T>): Promise<T> => {
    const result = await work
    if (state.signIns !== signIns || state.leaving || !identities.holds()) throw new Outdated()
    return result
  }
}

export type Steady = ReturnType<typeof steady>
