/** What the player has achieved over all games, and in each of them. */
import type { AchievementEvaluation, OwnCount } from '../cloud/shared/ach.ts'
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { element, show } from '../cloud/shared/elements.ts'
import { drawGames, type OwnGame } from './erfolge/games.ts'
import { drawGrid, drawRank, type Filter, freshText } from './erfolge/overview.ts'
import { loadCatalog } from './kit/catalog.ts'
import { available, button, chips, part, statusLine } from './kit/page.ts'
import { signInHere } from './kit/sign-in.ts'
import { toast } from './kit/toast.ts'

const FILTERS: readonly (readonly [Filter, string])[] = [
  ['all', 'Alle'],
  ['done', 'Freigeschaltet'],
  ['open', 'Offen'],
]

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const board = globalThis.VelmoraBoard!
  const achievements = globalThis.VelmoraAch!
  const gameAchievements = globalThis.VelmoraGameAch!
  let games: readonly CatalogEntry[] = []
  let evaluation: AchievementEvaluation | undefined
  let filter: Filter = 'all'
  let status = ''
  let busy = false

  /** Games of the registry count in full, also without a save on this device. */
  function ownAchievements(): Map<string, OwnGame> {
    const found = gameAchievements.collect()
    const known = gameAchievements.definitions()
    const names = new Set([...Object.keys(known), ...Object.keys(found)])
    return new Map(
      Array.from(names, name => {
        const { title, defs } = (Object.hasOwn(known, name) ? known[name] : found[name])!
        return [name, { title, defs, unlocked: found[name]?.unlocked ?? {}, done: found[name]?.done ?? 0 }]
      }),
    )
  }

  /** Whether the cloud took part, where it was asked to. */
  async function evaluate(withCloud: boolean): Promise<boolean> {
    const signedIn = cloud.user() !== null
    const synced = withCloud && signedIn ? (await achievements.sync(board)).saved : true
    const own = ownAchievements()
    const counts: Record<string, OwnCount> = Object.fromEntries(
      Array.from(own, ([name, { defs, done, unlocked }]) => [name, { total: defs.length, done, unlocked }]),
    )
    const result = achievements.run(games, board, { own: counts, cloud: signedIn, board: board.shared() })
    evaluation = result
    if (result.fresh.length > 0) toast(freshText(result.fresh), 4500)
    draw()
    drawGames(games, own, result, achievements.MEDALS)
    // the new unlocks belong into the cloud as well
    if (withCloud && signedIn && result.fresh.length > 0) await achievements.sync(board)
    return synced
  }

  function draw(): void {
    chips(part('filter'), FILTERS, filter, next => {
      filter = next
      draw()
    })
    if (!evaluation) return
    drawRank(evaluation)
    drawGrid(evaluation.items, filter)
  }

  async function signedIn(): Promise<void> {
    const account = await cloud.account()
    if (account) await board.loadProfile(true)
    drawCard()
    await evaluate(account !== null)
  }

  async function signOut(): Promise<void> {
    await cloud.signOut()
    status = ''
    drawCard()
    await evaluate(false)
  }

  async function synchronise(): Promise<void> {
    busy = true
    status = ''
    drawCard()
    const synced = await evaluate(true).catch(() => false)
    status = synced ? '✓ Abgeglichen.' : '⚠ Abgleich gerade nicht möglich.'
    busy = false
    drawCard()
  }

  function drawCard(): void {
    const heading = element('h2', {}, 'Geräteübergreifend sichern')
    show(part('sync'), heading, ...(cloud.user() ? connected() : signedOut), ...statusLine(status))
  }

  const signedOut = [
    element(
      'p',
      {},
      'Deine Erfolge zählen über alle Spiele hinweg und bleiben auf diesem Gerät gespeichert. Mit Google anmelden sichert sie zusätzlich – dann hast du sie auch auf dem Handy, im Browser und in der App. Niemand sonst sieht sie.',
    ),
    signInHere('erscheinen deine Erfolge hier.', signedIn),
  ]

  function connected(): HTMLElement[] {
    const now = button('Jetzt abgleichen', synchronise)
    now.disabled = busy
    return [
      element('p', { className: 'good' }, '● Mit Google verbunden – deine Erfolge werden gesichert.'),
      element('div', { className: 'buttons' }, now, button('Abmelden', signOut, 'quiet')),
    ]
  }

  async function start(): Promise<void> {
    draw()
    drawCard()
    const catalog = await loadCatalog()
    if (!catalog) {
      part('rank').textContent = 'Spieleliste gerade nicht erreichbar.'
      return
    }
    games = catalog
    // what the device knows is there at once
    await evaluate(false)
    await signedIn()
  }

  start()
}

if (available('VelmoraBoard', 'VelmoraAch', 'VelmoraGameAch', 'VelmoraCloud')) startPage()
else part('rank').textContent = 'Erfolge sind gerade nicht verfügbar.'
