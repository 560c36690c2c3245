/** The listeners' public profiles: the player's own, the list, and single ones. */
import { available, part } from './kit/page.ts'

const EVERY = 800

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const query = new URLSearchParams(location.search)
  let slug = query.get('u') ?? ''
  let mode = slug ? 'view' : query.get('liste') === '1' ? 'list' : 'me'
  let drawn: string | undefined

  async function token(): Promise<string> {
    const found = (await cloud.serverToken()) ?? ''
    part('cloudMount').hidden = found !== '' || mode !== 'me'
    return found
  }

  function nav(next: string, nextSlug = ''): void {
    mode = next
    slug = nextSlug
    draw()
  }

  const draw = () =>
    globalThis.SDXProfil!.render(part('app'), { mode, slug, token, nav, catalogUrl: 'sync/catalog.json' })

  function look(): void {
    const user = cloud.user()
    const now = user ? `${user.uid}|${user.displayName}` : ''
    if (now === drawn) return
    drawn = now
    draw()
  }

  look()
  setInterval(look, EVERY)
}

if (available('VelmoraCloud', 'SDXProfil', 'SDXErfolge')) startPage()
else part('app').textContent = 'Die Profile sind gerade nicht verfügbar.'
