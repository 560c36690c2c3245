/** Who is signed in, and what belongs to the account. */
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { element, show } from '../cloud/shared/elements.ts'
import { portrait } from '../cloud/shared/portrait.ts'
import { loadCatalog, shortTitle } from './kit/catalog.ts'
import { available, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { date } from './kit/texts.ts'
import { type SavedGame, savedGames } from './konto/saved-games.ts'

const EVERY = 700

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const board = globalThis.VelmoraBoard
  let games: readonly CatalogEntry[] = []
  let drawn: string | undefined
  let latest = 0

  /** Name and address of an app's player arrive later than the player. */
  function identity(): string {
    const user = cloud.user()
    return user ? [user.uid, user.displayName, user.email].join('|') : ''
  }

  async function refresh(): Promise<void> {
    draw()
    if (!cloud.user()) return
    await board?.loadProfile(true)
    draw()
  }

  function draw(): void {
    const user = cloud.user()
    drawn = identity()
    const drawing = ++latest
    document.body.classList.toggle('signed-in', user !== null)
    part('name').textContent = user ? user.displayName || 'Spieler' : 'Nicht angemeldet'
    part('email').textContent = user?.email ?? ''
    show(
      part('avatar'),
      portrait(user?.photoURL ?? '', 'face', () => element('span', {}, user ? '🙂' : '👤')),
    )
    part('intro').hidden = user !== null
    for (const id of ['connected', 'summary', 'saves']) part(id).hidden = user === null
    if (!user) {
      // the next player must not see what belongs to this one
      part('saved').textContent = '–'
      part('list').replaceChildren()
      return
    }
    drawSummary()
    savedGames().then(
      saves => drawing === latest && drawSaves(saves),
      () => drawing === latest && part('list').childElementCount === 0 && show(part('list'), UNREACHABLE),
    )
  }

  function drawSummary(): void {
    const achievements = globalThis.VelmoraAch
    const own = globalThis.VelmoraGameAch?.collect()
    if (board && achievements && own && games.length > 0) {
      const { rank, done, total } = achievements.run(games, board, {
        cloud: true,
        board: board.shared(),
        own,
      })
      part('rank').textContent = rank.name
      part('stages').textContent = `${done} / ${total}`
    }
    part('nick').textContent = board?.shared()
      ? `🏆 Ranglisten: freigegeben als „${board.nick()}“.`
      : '🏆 Ranglisten: noch nicht freigegeben – dort wählst du deinen Spitznamen.'
  }

  function drawSaves(saves: readonly SavedGame[]): void {
    part('saved').textContent = String(saves.length)
    show(part('list'), ...(saves.length > 0 ? saves.map(row) : [NONE]))
  }

  function row({ id, t }: SavedGame): HTMLElement {
    const entry = games.find(({ cloud }) => cloud?.game === id)
    return element(
      'li',
      {},
      element('span', { className: 'icon' }, entry?.icon || '🎮'),
      element('span', { className: 'grow' }, entry ? shortTitle(entry) : id),
      element('span', { className: 'end' }, t > 0 ? date(t) : ''),
    )
  }

  part('leave').addEventListener('click', async () => {
    await cloud.signOut()
    draw()
  })

  async function start(): Promise<void> {
    draw()
    games = (await loadCatalog()) ?? []
    await watchPlayer({ signedIn: refresh, signedOut: draw }).look()
    setInterval(() => {
      if (identity() !== drawn) refresh()
    }, EVERY)
  }

  start()
}

const NONE = element(
  'li',
  { className: 'empty' },
  'Noch keine Spielstände gesichert – sie erscheinen, sobald du ein Spiel spielst.',
)
const UNREACHABLE = element(
  'li',
  { className: 'empty' },
  'Welche Spiele gesichert sind, lässt sich gerade nicht nachsehen. Bleibt das so, melde dich ab und wieder an.',
)

if (available('VelmoraCloud')) startPage()
else part('intro').textContent = 'Das Konto ist gerade nicht verfügbar.'
