/** The leaderboards, and the only place where players decide whether they appear on them. */
import type { BoardDef, BoardRow } from '../cloud/shared/board.ts'
import { type CatalogEntry, prefixesOf } from '../cloud/shared/catalog.ts'
import { element, show } from '../cloud/shared/elements.ts'
import { store, stored } from '../cloud/shared/local-store.ts'
import { boardRow } from './kit/board-value.ts'
import { loadCatalog, withIcon } from './kit/catalog.ts'
import { available, chips, part } from './kit/page.ts'
import { loadWords } from './kit/words.ts'
import { createSharing } from './ranglisten/sharing.ts'

const LAST = 'velmora-board-last'
/** Milliseconds after which it looks again for what couldn't be had. */
const PAUSE = 15_000

type Game = CatalogEntry & { cloud: NonNullable<CatalogEntry['cloud']> }

const nothing = {
  boards: [] as readonly BoardDef[],
  board: undefined as BoardDef | undefined,
  rows: [] as readonly BoardRow[],
  loading: false,
  message: '',
}

function startPage(): void {
  const service = globalThis.VelmoraBoard!
  const list = part('list')
  const choice = part<HTMLSelectElement>('game')
  let games: readonly Game[] = []
  let game: Game
  let view = nothing
  /** Only the answer to the latest question is shown. */
  let question = 0

  const sharing = createSharing(part('share'), {
    shared: () => view.board && load(view.board),
    identified: () => games.length > 0 && draw(),
  })

  async function listGames(): Promise<void> {
    const catalog = await loadCatalog()
    if (!catalog) {
      choice.replaceChildren()
      return show(list, emptyRow('Spieleliste gerade nicht erreichbar.'))
    }
    games = catalog
      .filter((entry): entry is Game => Boolean(entry.cloud?.game) && !service.isOptOut(entry.cloud!.game))
      .sort((a, b) => a.title.localeCompare(b.title, 'de'))
    choice.replaceChildren(
      ...games.map(entry => element('option', { value: entry.id }, withIcon(entry, entry.title))),
    )
    choice.addEventListener('change', () => choose(choice.value))
    const wanted = [new URLSearchParams(location.search).get('game'), stored(LAST)]
    choose(wanted.find(id => games.some(entry => entry.id === id)))
  }

  async function choose(id: string | null | undefined): Promise<void> {
    const chosen = games.find(entry => entry.id === id) ?? games[0]
    if (!chosen) return draw()
    game = chosen
    store(LAST, game.id)
    choice.value = game.id
    const asked = ++question
    draw({ ...nothing, loading: true })
    const pairs = service.localPairs(prefixesOf(game))
    const boards = await service.probe(game.cloud.game, pairs).catch(() => null)
    if (asked !== question) return
    if (!boards) return fail(UNREACHABLE, () => choose(chosen.id))
    draw({ ...nothing, boards })
    if (boards[0]) load(boards[0])
  }

  async function load(board: BoardDef): Promise<void> {
    const asked = ++question
    draw({ ...view, board, loading: true })
    try {
      const rows = await service.query(game.cloud.game, board)
      if (asked === question) draw({ ...view, rows, message: '', loading: false })
    } catch (error) {
      const message = error instanceof Error && !(error instanceof TypeError) && error.message
      if (asked === question) fail(message || UNREACHABLE, () => load(board))
    }
  }

  function fail(message: string, tryAgain: () => void): void {
    const asked = question
    draw({ ...view, rows: [], message, loading: false })
    setTimeout(() => asked === question && tryAgain(), PAUSE)
  }

  function draw(next = view): void {
    view = next
    const { boards, board, rows, loading, message } = view
    chips(part('boards'), boards.length > 1 ? boards.map(one => [one, one.title]) : [], board, load)
    if (loading) show(list, emptyRow('Lade …'))
    else if (message) show(list, emptyRow(message))
    else if (!board) show(list, emptyRow('Für dieses Spiel gibt es noch keine Rangliste.'))
    else if (rows.length === 0) show(list, emptyRow('Noch keine Einträge – mach den Anfang!'))
    else show(list, ...rows.map(({ uid, n, s }) => boardRow(board, n, s, uid === sharing.uid())))
    const isShown = board && !loading && !message
    part('note').textContent = isShown ? `${board.title} – Top ${rows.length}` : ''
  }

  loadWords().catch(() => {})
  sharing.start()
  listGames()
}

const UNREACHABLE = 'Rangliste gerade nicht erreichbar.'

const emptyRow = (text: string): HTMLElement => element('li', { className: 'empty' }, text)

if (available('VelmoraBoard', 'VelmoraCloud', 'VelmoraChatFilter')) startPage()
else show(part('list'), emptyRow('Ranglisten sind gerade nicht verfügbar.'))
