/** One game a day, the same for everybody, and who has played it best. */
import type { CloudAccount } from '../cloud/shared/account.ts'
import type { BoardDef, BoardValue } from '../cloud/shared/board.ts'
import { type CatalogEntry, prefixesOf } from '../cloud/shared/catalog.ts'
import { element, show } from '../cloud/shared/elements.ts'
import { isObject, parsed, stored } from '../cloud/shared/local-store.ts'
import { isCurrent } from '../cloud/velmora-board/format.ts'
import { dayPath } from '../cloud/velmora-board/left.ts'
import { isScore } from '../cloud/velmora-board/read-value.ts'
import { BANNED, isBanned } from './kit/ban.ts'
import { boardRow, boardValue } from './kit/board-value.ts'
import { loadCatalog, shortTitle } from './kit/catalog.ts'
import { available, part } from './kit/page.ts'
import { watchPlayer } from './kit/player.ts'
import { api, post } from './kit/requests.ts'
import { failure } from './kit/texts.ts'
import { loadWords } from './kit/words.ts'

const LONGEST = 110

interface DayGame {
  name: string
  entry: CatalogEntry
  /** Everybody is compared on the game's first board. */
  board: BoardDef
}

async function startPage(): Promise<void> {
  const engage = globalThis.VelmoraEngage!
  const service = globalThis.VelmoraBoard!
  const achievements = globalThis.VelmoraAch!
  const { FS } = globalThis.VelmoraCloud!
  const enter = part<HTMLButtonElement>('enter')
  // whoever has the page open at midnight still sees the day that it was opened on
  const opened = new Date()
  const day = engage.dayNum(opened)
  let me: CloudAccount | null = null
  let drawing = 0

  const rowOf = ({ cloud }: CatalogEntry) =>
    cloud && Object.hasOwn(service.REG, cloud.game) && !service.isOptOut(cloud.game)
      ? service.REG[cloud.game]
      : undefined

  function pick(games: readonly CatalogEntry[]): DayGame | null {
    const entry = engage.dailyPick(games, day, candidate => Boolean(rowOf(candidate)?.length))
    return entry && { name: entry.cloud!.game, entry, board: rowOf(entry)![0]! }
  }

  function drawGame({ entry }: DayGame): void {
    const { desc = '', img, icon, path } = entry
    part('title').textContent = shortTitle(entry)
    part('desc').textContent = desc.length > LONGEST ? `${desc.slice(0, LONGEST)} …` : desc
    part('icon').replaceChildren(img ? element('img', { src: img, alt: '' }) : icon || '🎮')
    const play = part<HTMLAnchorElement>('play')
    play.href = path || 'index.html'
    play.hidden = false
  }

  function ownBest({ name, entry, board }: DayGame): BoardValue | undefined {
    const prefixes = prefixesOf(entry)
    const pairs = prefixes.length > 0 ? service.localPairs(prefixes) : []
    const value = service.values(name, pairs).find(({ id }) => id === board.id)
    if (!value || !isCurrent(board.fmt, value.v, opened)) return undefined
    // a time of 0 is none
    return value.v > 0 || value.order === 'desc' ? value : undefined
  }

  const noted = (): boolean => achievements.loadState().h.includes(day)

  function drawFigures(game: DayGame, entered = noted()): void {
    const { d, h } = achievements.loadState()
    const best = ownBest(game)
    part('streak').textContent = String(achievements.streak([...playedDays(), ...d]))
    part('days').textContent = String(h.length)
    part('best').textContent = best ? boardValue(game.board, best.v) : '–'
    enter.hidden = !me || entered || !best
    const played = best || playedToday(day).includes(game.name)
    part('hint').textContent = entered ? ENTERED : played ? PLAYED : INVITATION
  }

  /** Only for players, and only while it is still the same one who looks. */
  async function drawList(game: DayGame): Promise<void> {
    const { board } = game
    const list = part('list')
    const latest = ++drawing
    if (!me) return list.replaceChildren()
    const { uid } = me
    const answer = await api(engage.dailyListUrl(FS, day), {
      method: 'POST',
      body: JSON.stringify(engage.dailyQuery(board.order)),
    }).catch(() => null)
    const rows = (answer?.ok ? engage.parseDocs(await answer.json()) : []).filter(({ f }) => isScore(f['s']))
    if (latest !== drawing) return
    if (!answer) return list.replaceChildren()
    const nobody = element('li', { className: 'empty' }, 'Noch niemand eingetragen – mach den Anfang!')
    const entries = rows.map(({ id, f }) =>
      boardRow(board, service.cleanName(f['n']) || '–', Number(f['s']), id === uid),
    )
    show(list, ...(entries.length > 0 ? entries : [nobody]))
    if (!noted() || rows.some(({ id }) => id === uid)) return
    // the device's note may be a brother's or sister's, or the entry may be gone
    const entry = await api(FS + dayPath(day, uid)).catch(() => null)
    if (latest === drawing && entry?.status === 404) drawFigures(game, false)
  }

  async function submit(game: DayGame): Promise<void> {
    const best = ownBest(game)
    problem('')
    if (!best || !me) return
    enter.disabled = true
    try {
      // withdrawn meanwhile, perhaps on another device
      if (!(await service.loadProfile(true))) throw new Error(NO_NAME)
      const order = best.order ?? 'desc'
      const body = engage.dailyBody(FS, me.uid, day, service.nick(), best.v, order, game.name)
      const answer = await post(engage.commitUrl(FS), body)
      const refused = answer.status === 403 || answer.status === 400
      if (refused && (await isBanned(me.uid))) throw new Error(BANNED)
      // else the list has a better value of this player already, or a wrong clock names a day that is yet to come
      const listed = refused && (await api(FS + dayPath(day, me.uid))).ok
      if (answer.ok || listed) achievements.markChallenge(day)
      // from whichever device the player withdraws, the entry has to be found
      achievements.sync(service).catch(() => {})
      if (listed) problem('Du stehst heute schon mit einem besseren oder gleichen Wert in der Liste.')
      else if (!answer.ok) problem('Eintragen gerade nicht möglich.')
    } catch (error) {
      problem(failure(error))
    }
    enter.disabled = false
    draw(game)
  }

  function draw(game: DayGame): void {
    drawFigures(game)
    drawList(game)
  }

  loadWords().catch(() => {})
  const game = pick((await loadCatalog()) ?? [])
  if (!game) {
    part('title').textContent = 'Heute gibt es kein Tagesspiel.'
    for (const id of ['figures', 'today']) part(id).hidden = true
    return
  }
  drawGame(game)
  draw(game)
  enter.addEventListener('click', () => submit(game))
  watchPlayer({
    async signedIn(player) {
      me = player
      part('cloudMount').hidden = true
      problem('')
      await service.loadProfile()
      draw(game)
    },
    signedOut() {
      me = null
      part('cloudMount').hidden = false
      draw(game)
    },
    refused: () => problem('Bitte neu anmelden.'),
  }).look()
}

const ENTERED = '✓ Heute eingetragen – komm morgen wieder für das nächste Tagesspiel!'
const PLAYED = 'Du hast schon gespielt – trage deinen Bestwert für heute ein.'
const INVITATION =
  'Spiele das Tagesspiel und trage deinen Bestwert für heute ein – jeder Tag zählt für den Erfolg „Tagesheld“ und hält deine Serie am Laufen.'
const NO_NAME =
  'Zum Eintragen brauchst du einen Spitznamen: gib deine Bestwerte auf der Seite „Ranglisten“ frei.'

function problem(text: string): void {
  part('err').textContent = text
}

/** What the games' pages note while they are played. */
function traces(): Record<string, unknown> {
  const seen = parsed(stored('velmora-seen'))
  return isObject(seen) ? seen : {}
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
const playedDays = (): number[] => listOf(traces()['d']).map(Number)

function playedToday(day: number): unknown[] {
  const { t } = traces()
  return isObject(t) && t['d'] === day ? listOf(t['g']) : []
}

if (available('VelmoraCloud', 'VelmoraBoard', 'VelmoraAch', 'VelmoraEngage', 'VelmoraChatFilter')) startPage()
else part('title').textContent = 'Die Tagesherausforderung ist gerade nicht verfügbar.'
