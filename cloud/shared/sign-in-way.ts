/** Which window a player signs in through: the cloud provider's own, or the portal's. */
import { installation } from '#installation'
import { inApp } from './app-mode.ts'

export const hostIsUnder = (hosts: readonly string[]): boolean =>
  hosts.some(host => location.hostname === host || location.hostname.endsWith(`.${host}`))

/** The page around this one belongs to somebody else. */
export function crossFramed(): boolean {
  try {
    return parent !== window && !parent.location.href
  } catch {
    return true
  }
}

/** The provider opens its window on a few hosts only, and in no foreign frame. */
export const byProviderWindow = (): boolean =>
  !inApp() && hostIsUnder(installation.signInHosts) && !crossFramed()
