/** Tells the operator of a fault; and the operator reads here what was told. */
import type { CloudAccount } from '../cloud/shared/account.ts'
import type { CatalogEntry } from '../cloud/shared/catalog.ts'
import { element } from '../cloud/shared/elements.ts'
import { isRecent } from '../cloud/shared/local-store.ts'
import type { BugReport } from '../cloud/velmora-bug.ts'
import { showReports } from './bug/reports.ts'
import { loadCatalog, shortTitle, withIcon } from './kit/catalog.ts'
import { isOperator } from './kit/operator.ts'
import { available, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { post } from './kit/requests.ts'
import { failure } from './kit/texts.ts'

const PAUSE = 30_000
const SHORTEST = 10

type View = 'gate' | 'formBox' | 'done'

function startPage(): void {
  const bug = globalThis.VelmoraBug!
  const { FS } = globalThis.VelmoraCloud!
  const game = part<HTMLSelectElement>('game')
  const kind = part<HTMLSelectElement>('kind')
  const words = part<HTMLTextAreaElement>('text')
  const withInfo = part<HTMLInputElement>('withInfo')
  const send = part<HTMLButtonElement>('send')

  let me: CloudAccount | null = null
  let lastSent = 0

  function view(shown: View): void {
    for (const id of ['gate', 'formBox', 'done']) part(id).hidden = id !== shown
  }

  const problem = (text: string) => {
    part('err').textContent = text
  }

  function listGames(games: readonly CatalogEntry[]): void {
    const asked = (new URLSearchParams(location.search).get('game') ?? '').replace(/[^\w-]/g, '')
    const entries = games.filter(({ cloud }) => cloud?.game)
    game.replaceChildren(
      element('option', { value: '' }, 'Allgemein / ludovista-Seite'),
      ...entries.map(entry =>
        element('option', { value: entry.cloud!.game }, withIcon(entry, shortTitle(entry))),
      ),
    )
    game.value = entries.some(({ cloud }) => cloud!.game === asked) ? asked : ''
    linkTracker()
  }

  function report(): BugReport {
    const told = { game: game.value, kind: kind.value, text: words.value.trim() }
    return withInfo.checked
      ? { ...told, info: deviceInfo(), page: embedder() }
      : { ...told, info: '', page: '' }
  }

  function linkTracker(): void {
    const told = report()
    part<HTMLAnchorElement>('gh').href = bug.githubUrl({
      ...told,
      text: told.text || 'Beschreibung des Fehlers',
    })
  }

  function count(): void {
    part('cnt').textContent = `${words.value.length} / 1000 (mindestens ${SHORTEST} Zeichen)`
  }

  async function submit(event: Event): Promise<void> {
    event.preventDefault()
    const told = report()
    if (told.text.length < SHORTEST)
      return problem(`Bitte beschreibe den Fehler mit mindestens ${SHORTEST} Zeichen.`)
    if (isRecent(lastSent, PAUSE)) return problem('Bitte kurz warten, bevor du die nächste Meldung sendest.')
    send.disabled = true
    problem('')
    try {
      if (!me) throw new Error('login')
      const answer = await post(bug.commitUrl(FS), bug.sendBody(FS, me.uid, told))
      if (!answer.ok) throw new Error(answer.status === 403 || answer.status === 400 ? TOO_MANY : NOT_NOW)
      lastSent = Date.now()
      words.value = ''
      count()
      linkTracker()
      view('done')
    } catch (error) {
      problem(failure(error))
    }
    send.disabled = false
  }

  async function signedIn(player: CloudAccount): Promise<void> {
    me = player
    view('formBox')
    const operator = await isOperator(player)
    if (!operator || me !== player) return
    part('adm').hidden = false
    showReports(part('admTabs'), part('admList'))
  }

  function signedOut(): void {
    me = null
    part('adm').hidden = true
    part('admList').replaceChildren()
    view('gate')
  }

  kind.replaceChildren(...bug.KINDS.map(([value, label]) => element('option', { value }, label)))
  part('info').textContent = deviceInfo()
  words.addEventListener('input', () => {
    count()
    problem('')
  })
  for (const name of ['input', 'change']) part('form').addEventListener(name, linkTracker)
  part('form').addEventListener('submit', submit)
  part('again').addEventListener('click', () => {
    view('formBox')
    words.focus()
  })
  count()
  listGames([])
  loadCatalog().then(games => games && listGames(games))
  watchPlayer({ signedIn, signedOut, refused: () => gateSays('Bitte neu anmelden.') }).look()
}

const TOO_MANY =
  'Senden nicht möglich – zu viele Meldungen kurz hintereinander oder keine Berechtigung. Bitte später erneut versuchen.'
const NOT_NOW = 'Senden gerade nicht möglich.'

/** The site that has opened this page, if it is another. */
function embedder(): string {
  if (!document.referrer) return ''
  const { origin } = new URL(document.referrer)
  return origin === location.origin ? '' : origin
}

function deviceInfo(): string {
  const info = JSON.parse(globalThis.VelmoraBug!.deviceInfo())
  return JSON.stringify(embedder() ? { ...info, embedder: embedder() } : info)
}

const gateSays = (text: string) => {
  part('gatetext').textContent = text
}

if (available('VelmoraCloud', 'VelmoraBug')) startPage()
else {
  gateSays('Das Melden ist gerade nicht verfügbar.')
  part('cloudMount').hidden = true
}
