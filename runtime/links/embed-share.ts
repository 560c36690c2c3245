/**
 * When another site shows a game in its own page, links that share this very game lead to that page. Invitations
 * and links for televisions stay on the public site.
 */

export interface EmbedShare {
  /** The embedding page's address, when it is to be trusted. */
  readonly url: string | null
  /** What to share in place of this address. */
  link(address: string): string
}

interface Page {
  href: string
  /** Inside a frame. */
  framed: boolean
  referrer: string
  storage: Pick<Storage, 'getItem' | 'setItem'> | undefined
}

/** Of "…/game/" or "…/game/index.html"; empty for other pages. */
export function folderOf(path: string): string {
  return /([^/]+)\/(?:index\.html)?$/.exec(path)?.[1] ?? ''
}

const SHARE_PAGE = /\/share\/[\w-]+\.html$/

export function createEmbedShare(page: Page = thisPage()): EmbedShare {
  const here = new URL(page.href)
  const folder = folderOf(here.pathname)
  const key = `lx-embed-share:${folder}`
  const asked = here.searchParams.get('lx_share')
  const url = accepted(asked ?? quietly(() => page.storage?.getItem(key)), page, here)
  if (url && asked) quietly(() => page.storage?.setItem(key, url))

  return {
    url,
    link(address) {
      if (!url || !folder) return address
      const target = quietly(() => new URL(address, here))
      if (!target || folderOf(target.pathname) !== folder) return address
      target.searchParams.delete('lx_build')
      target.searchParams.delete('lx_share')
      return target.search || target.hash ? address : url
    },
  }
}

function accepted(value: string | null | undefined, { framed, referrer }: Page, here: URL): string | null {
  const target = value ? quietly(() => new URL(value)) : undefined
  if (!value || !target || !framed || !/^https?:$/.test(target.protocol)) return null
  const from = referrer && quietly(() => new URL(referrer).origin)
  const own = target.origin === here.origin && SHARE_PAGE.test(target.pathname)
  return !referrer || from === target.origin || from === here.origin || own ? value : null
}

function thisPage(): Page {
  return {
    href: location.href,
    framed: globalThis.parent !== globalThis.window,
    referrer: document.referrer,
    storage: quietly(() => sessionStorage),
  }
}

/** Undefined when the platform refuses. */
export function quietly<T>(action: () => T): T | undefined {
  try {
    return action()
  } catch {
    return undefined
  }
}
