/** The address that invites another player into a room. */
import { isCode, normCode } from '../../logic/link.ts'

interface PageHooks {
  /** The app's: turns its local address into the public one. */
  __sdxLive?: (address: string) => unknown
  LudovistaLink?: { share(address: string): string }
}

/** Leads to the public site, wherever this page runs. */
export function joinUrl(code: string): string {
  const { LudovistaLink } = globalThis as PageHooks
  const address = `${publicPage().split('#', 1)[0]!.split('?', 1)[0]}#join=${code}`
  return LudovistaLink?.share(address) ?? address
}

function publicPage(): string {
  try {
    const address = (globalThis as PageHooks).__sdxLive?.(location.href)
    if (typeof address === 'string' && address) return address
  } catch {
    // the code still leads into the room
  }
  return location.href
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
