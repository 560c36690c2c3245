/** The address that invites another player into a room. */
import { isCode, normCode } from '../../logic/link.ts'

interface PageHooks {
  /** The app's: turns its local address into the public one. */
  __sdxLive?: (address: string) => string
  LudovistaLink?: { share(address: string): string }
}

/** Leads to the public site, wherever this page runs. */
export function joinUrl(code: string): string {
  const { __sdxLive, LudovistaLink } = globalThis as PageHooks
  const page = __sdxLive?.(location.href) ?? location.href
  const address = `${page.split('#', 1)[0]!.split('?', 1)[0]}#join=${code}`
  return LudovistaLink?.share(address) ?? address
}

export function joinCodeFromUrl(fragment = location.hash): string | null {
  const code = normCode(/[#&]join=([A-Za-z0-9]{5})/.exec(fragment)?.[1])
  return isCode(code) ? code : null
}

/** The invitation is used up. */
export function forgetJoinCode(): void {
  try {
    history.replaceState(history.state, '', location.pathname + location.search)
  } catch {
    // some frames may not change their address
  }
}
