/** The listeners' public profiles: the player's own, the list, and single ones. */
import { available, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { isKeptAway } from './kit/waiting.ts'

const EVERY = 800

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const query = new URLSearchParams(location.search)
  let slug = query.get('u') ?? ''
  let mode = slug ? 'view' : query.get('liste') === '1' ? 'list' : 'me'
  /** Whom the page was drawn for; null until that is known. */
  let shown: Visitor | null = null
  /** Something may be missing since the page was drawn. */
  let keptAway = false

  async function token(): Promise<string> {
    const found = (await cloud.serverToken()) ?? ''
    part('cloudMount').hidden = found !== '' || mode !== 'me'
    // it would ask for a sign-in
    part('app').hidden = mode === 'me' && !found && isKeptAway()
    shown ??= visitor()
    return found
  }

  function nav(next: string, nextSlug = ''): void {
    mode = next
    slug = nextSlug
    draw()
  }

  function draw(): void {
    shown = null
    globalThis.SDXProfil!.render(part('app'), { mode, slug, token, nav, catalogUrl: 'sync/catalog.json' })
  }

  /** Draws anew only for somebody else: what was typed would be lost. */
  function look(): void {
    keptAway ||= isKeptAway()
    if (!shown) return
    const { signedIn, uid } = visitor()
    if (signedIn !== shown.signedIn || (uid && shown.uid && uid !== shown.uid)) draw()
    else shown.uid ||= uid
  }

  function drawMissing(): void {
    if (keptAway && !part('app').querySelector('form')) draw()
    keptAway = false
  }

  draw()
  setInterval(look, EVERY)
  watchPlayer({ signedIn: drawMissing, signedOut() {} }).look()
}

interface Visitor {
  signedIn: boolean
  /** Empty until the sign-in has told it. */
  uid: string
}

function visitor(): Visitor {
  const user = globalThis.VelmoraCloud!.user()
  return { signedIn: user !== null, uid: user && !user.own ? user.uid : '' }
}

if (available('VelmoraCloud', 'SDXProfil', 'SDXErfolge')) startPage()
else part('app').textContent = 'Die Profile sind gerade nicht verfügbar.'
