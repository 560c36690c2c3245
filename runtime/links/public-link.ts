/** Turns addresses that only this device can open into those that everybody can. */
import { installation } from '#installation'
import { type EmbedShare, quietly } from './embed-share.ts'

export interface PublicLink {
  /** Address of the collection's root as the public reaches it. */
  readonly home: string
  /** The public address of a page of the collection; by default of this one. */
  share(address?: string): string
}

interface Settings {
  LUDOVISTA_PUBLIC_BASE?: unknown
  LudovistaConfig?: { publicBase?: unknown }
  /** The app's or the portal's own translation. */
  __sdxLive?: (address: string) => unknown
}

const COLLECTION = '/ludovista/'

export function publicBase(): string {
  const { LUDOVISTA_PUBLIC_BASE, LudovistaConfig } = globalThis as Settings
  const base = LUDOVISTA_PUBLIC_BASE || LudovistaConfig?.publicBase
  const address = typeof base === 'string' && base ? base : installation.publicBase
  return address.endsWith('/') ? address : `${address}/`
}

/** `root` is the collection's root on this device, empty when it isn't known. */
export function createPublicLink(
  embed: EmbedShare,
  root: string,
  // games change it while they run
  page = () => location.href,
): PublicLink {
  const home = publicBase()
  return {
    home,
    share(address = page()) {
      return quietly(() => translate(address)) ?? address
    },
  }

  function translate(address: string): string {
    const { __sdxLive } = globalThis as Settings
    const live = quietly(() => __sdxLive?.(address))
    if (typeof live === 'string' && live && !isLocalAsset(live)) return live
    const target = new URL(address, page())
    if (target.href.startsWith(home)) return embed.link(target.href)
    const relative = relativePart(target)
    return embed.link(relative === undefined ? target.href : home + relative)
  }

  function relativePart({ href, pathname, search, hash }: URL): string | undefined {
    if (root && href.startsWith(root)) return href.slice(root.length)
    const at = pathname.indexOf(COLLECTION)
    return at < 0 ? undefined : pathname.slice(at + COLLECTION.length) + search + hash
  }
}

const isLocalAsset = (address: string): boolean =>
  Object.values(installation.appHosts).includes(quietly(() => new URL(address).host) ?? '')
