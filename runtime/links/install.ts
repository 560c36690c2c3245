/** Publishes the share links once on each page, whichever script comes first. */
import { createEmbedShare, type EmbedShare } from './embed-share.ts'
import { createPublicLink, type PublicLink } from './public-link.ts'

declare global {
  var LudovistaEmbedShare: EmbedShare | undefined
  var LudovistaLink: PublicLink | undefined
}

export function installEmbedShare(): EmbedShare {
  globalThis.LudovistaEmbedShare ??= createEmbedShare()
  return globalThis.LudovistaEmbedShare
}

/** `script` is the address of a script that lies in a folder of the collection's root. */
export function installPublicLink(script: string | undefined): void {
  const embed = installEmbedShare()
  globalThis.LudovistaLink ??= createPublicLink(embed, script ? new URL('..', script).href : '')
}
