/** Which window a player signs in through: the cloud provider's own, or the portal's. */
import { installation } from '#installation'
import { inApp } from './app-mode.ts'

export const hostIsUnder = (hosts: readonly string[]): boolean =>
  hosts.some(host => location.hostname === host || location.hostname.endsWith(`.${host}`))

/** The window around this one, or itself. A game may have a `parent` of its own, but never a `top`. */
export const outer: Window = globalThis.parent?.window ? globalThis.parent : globalThis.top!

/** The page around this one belongs to somebody else. */
export function crossFramed(): boolean {
  try {
    return !outer.location.href
  } catch {
    return true
  }
}

/** The provider opens its window on a few hosts only, and in no foreign frame. */
export const byProviderWindow = (): boolean =>
  !inApp() && hostIsUnder(installation.signInHosts) && !crossFramed()
