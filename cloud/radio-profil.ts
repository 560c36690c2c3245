/** Public profiles of the radio's listeners, for this site and for the portal's own pages. */
import { addCss } from './radio-erfolge/view.ts'
import { type Catalog, gather } from './radio-profil/collect.ts'
import type { RadioProfileOptions, View } from './radio-profil/frame.ts'
import { showList } from './radio-profil/list.ts'
import { showOwn } from './radio-profil/own.ts'
import { profileHtml, showProfile } from './radio-profil/public-profile.ts'
import type { PublicProfile, RadioProfileSnapshot } from './radio-profil/records.ts'
import { STYLES } from './radio-profil/style.ts'

/** By host element what it shows now; clicks reach the latest. */
const shown = new WeakMap<HTMLElement, RadioProfileOptions>()

function listen(host: HTMLElement): void {
  host.addEventListener('click', ({ target }) => {
    const control = (target as Element).closest<HTMLElement>(
      '[data-sdp-go], [data-sdp-open], [data-sdp-login]',
    )
    if (!control || !host.contains(control)) return
    const { sdpGo, sdpOpen } = control.dataset
    const nav = shown.get(host)?.nav
    if (sdpGo) nav?.(sdpGo)
    else if (sdpOpen) nav?.('view', sdpOpen)
    else if (globalThis.VelmoraAccount) globalThis.VelmoraAccount.login()
    else globalThis.VelmoraCloud?.signIn()
  })
}

async function render(host: HTMLElement, options: RadioProfileOptions): Promise<void> {
  addCss('sdx-pf-css', STYLES)
  if (!shown.has(host)) listen(host)
  shown.set(host, options)
  const current = () => shown.get(host) === options
  const token = (await options.token?.().catch(() => '')) ?? ''
  if (!current()) return
  const view: View = { host, options, signedIn: token !== '', current }
  if (options.mode === 'view') await showProfile(view)
  else if (options.mode === 'list') await showList(view)
  else await showOwn(view)
}

const script = {
  render: (host: HTMLElement, options: RadioProfileOptions = {}): void => void render(host, { ...options }),
  viewHtml: (profile: PublicProfile, catalog: Catalog | null): string => profileHtml(profile, catalog).markup,
  collect: async (token: string, { catalogUrl }: RadioProfileOptions = {}): Promise<RadioProfileSnapshot> =>
    (await gather(token, catalogUrl)).snapshot,
}

declare global {
  var SDXProfil: typeof script | undefined
}

globalThis.SDXProfil = script
