/** The native app shows our pages in a web view, where the cloud provider refuses its sign-in window. */
import { installation } from '#installation'

export function inApp(): boolean {
  return (
    Object.values(installation.appHosts).includes(location.hostname) ||
    'LudovistaApp' in globalThis ||
    /SandorixApp\/|LudovistaApp\//.test(navigator.userAgent)
  )
}
