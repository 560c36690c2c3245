/** What the player has achieved over all games, and in each of them. */
import type { AchievementEvaluation, OwnCount } from '../cloud/shared/ach.ts'
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { element, show } from '../cloud/shared/elements.ts'
import { drawGames, type OwnGame } from './erfolge/games.ts'
import { drawGrid, drawRank, type Filter, freshText } from './erfolge/overview.ts'
import { loadCatalog } from './kit/catalog.ts'
import { available, button, chips, part, statusLine } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { signInHere } from './kit/sign-in.ts'
import { toast } from './kit/toast.ts'

const FILTERS: readonly (readonly [Filter, string])[] = [
  ['all', 'Alle'],
  ['done', 'Freigeschaltet'],
  ['open', 'Offen'],
]

/** Milliseconds. */
const TOAST = 4500

function startPage(): void {
  const cloud = globalThis.VelmoraCloud!
  const board = globalThis.VelmoraBoard!
  const achievements = globalThis.VelmoraAch!
  const gameAchievements = globalThis.VelmoraGameAch!
  let games: readonly CatalogEntry[] | null = null
  let evaluation: AchievementEvaluation | undefined
  let filter: Filter = 'all'
  let status = ''
  let busy = false

  /** What the toast still shows: the cloud often finds more a moment after the device. */
  let told: AchievementEvaluation['fresh'] = []
  let toldAt = Number.NEGATIVE_INFINITY

  function tell(fresh: AchievementEvaluation['fresh']): void {
    if (fresh.length === 0) return
    const now = performance.now()
    told = now - toldAt < TOAST ? [...fresh, ...told] : fresh
    toldAt = now
    toast(freshText(told), TOAST)
  }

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
    const synced = withCloud ? (await achievements.sync(board)).saved : true
    // without the games, most of what was reached would seem lost
    if (!games) return synced
    const signedIn = cloud.user() !== null
    const own = ownAchievements()
    const counts: Record<string, OwnCount> = Object.fromEntries(
      Array.from(own, ([name, { defs, done, unlocked }]) => [name, { total: defs.length, done, unlocked }]),
    )
    const result = achievements.run(games, board, { own: counts, cloud: signedIn, board: board.shared() })
    evaluation = result
    tell(result.fresh)
    draw()
    drawGames(games, own, result, achievements.MEDALS)
    // the new unlocks belong into the cloud as well
    if (withCloud && result.fresh.length > 0) await achievements.sync(board)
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

  const watch = watchPlayer({
    async signedIn() {
      status = ''
      drawCard()
      await board.loadProfile(true)
      await evaluate(true)
    },
    signedOut() {
      status = ''
      drawCard()
      evaluate(false)
    },
    refused() {
      status = '⚠ Bitte neu anmelden.'
      drawCard()
    },
  })

  async function signOut(): Promise<void> {
    await cloud.signOut()
    await watch.look()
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
    show(part('sync'), heading, ...(watch.player ? connected() : signedOut), ...statusLine(status))
  }

  const signedOut = [
    element(
      'p',
      {},
      'Deine Erfolge zählen über alle Spiele hinweg und bleiben auf diesem Gerät gespeichert. Mit Google anmelden sichert sie zusätzlich – dann hast du sie auch auf dem Handy, im Browser und in der App. Andere sehen nur, was du selbst zeigst: in Ranglisten, Profil und Chat.',
    ),
    signInHere('erscheinen deine Erfolge hier.', watch.look),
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
    games = await loadCatalog()
    // what the device knows is there at once
    if (games) await evaluate(watch.player !== null)
    else part('rank').textContent = 'Spieleliste gerade nicht erreichbar.'
    await watch.look()
  }

  start()
}

if (available('VelmoraBoard', 'VelmoraAch', 'VelmoraGameAch', 'VelmoraCloud')) startPage()
else part('rank').textContent = 'Erfolge sind gerade nicht verfügbar.'
