/** For each game its four medals, and the achievements that it brings along. */
import type { AchievementEvaluation, AchScript, GameAchDef, UnlockMap } from '../../cloud/shared/ach.ts'
import type { CatalogEntry } from '../../cloud/shared/catalog.ts'
import { element, show } from '../../cloud/shared/elements.ts'
import { shortTitle } from '../kit/catalog.ts'
import { part } from '../kit/page.ts'
import { date, number } from '../kit/texts.ts'
import { bar } from './overview.ts'

export interface OwnGame {
  title: string
  defs: readonly GameAchDef[]
  unlocked: UnlockMap
  done: number
}

interface Line {
  icon: string
  title: string
  desc: string
  got: boolean
}

interface Row {
  icon: string
  title: string
  medals: readonly Line[]
  own: readonly Line[]
}

const got = (lines: readonly Line[]): number => lines.filter(line => line.got).length
const share = ({ medals, own }: Row): number => (got(medals) + got(own)) / (medals.length + own.length)

export function drawGames(
  catalog: readonly CatalogEntry[],
  ownGames: ReadonlyMap<string, OwnGame>,
  evaluation: AchievementEvaluation,
  medals: AchScript['MEDALS'],
): void {
  const entries = new Map(
    catalog.flatMap(entry => (entry.cloud?.game ? [[entry.cloud.game, entry] as const] : [])),
  )
  const rows = Array.from(new Set([...entries.keys(), ...ownGames.keys()]), (name): Row => {
    const entry = entries.get(name)
    const own = ownGames.get(name)
    return {
      icon: entry?.icon || '🎮',
      title: own?.title ?? (entry ? shortTitle(entry) : name),
      medals: medalLines(name, evaluation, medals),
      own: ownLines(name, evaluation, own),
    }
  }).sort((a, b) => share(b) - share(a) || a.title.localeCompare(b.title, 'de'))

  const reached = rows.reduce((sum, { own }) => sum + got(own), 0)
  const all = rows.reduce((sum, { own }) => sum + own.length, 0)
  part('gamestitle').hidden = rows.length === 0
  const intro = part('gamesintro')
  intro.hidden = rows.length === 0
  intro.textContent = `Jedes Spiel hat Medaillen für treues Spielen (zählt für „Medaillen“ oben). Manche Spiele haben zusätzlich eigene Erfolge: ${number(reached)} von ${number(all)} freigeschaltet (zählt für „Spiel-Erfolge“).`
  const host = part('games')
  const open = new Set(
    Array.from(host.querySelectorAll('details[open] > summary > .grow'), ({ textContent }) => textContent),
  )
  show(host, ...rows.map(row => block(row, open.has(row.title))))
}

function medalLines(
  name: string,
  { perGame }: AchievementEvaluation,
  medals: AchScript['MEDALS'],
): readonly Line[] {
  const game = Object.hasOwn(perGame, name) ? perGame[name] : undefined
  return medals.map(({ icon, title, desc }, i) => {
    const held = game?.got[i] === true
    const days = !held && game?.days ? ` (bisher ${game.days})` : ''
    return { icon, title, desc: desc + days, got: held }
  })
}

function ownLines(name: string, { state }: AchievementEvaluation, own: OwnGame | undefined): readonly Line[] {
  return (own?.defs ?? []).map(({ id, icon, title, desc }) => {
    const here = own!.unlocked[id] ?? 0
    const elsewhere = state.gu[`${name}:${id}`] ?? 0
    const time = here > 1 ? here : elsewhere
    const since = time > 1 ? [desc, `seit ${date(time)}`].filter(Boolean).join(' · ') : desc
    return { icon, title, desc: since, got: here > 0 || elsewhere > 0 }
  })
}

function block(row: Row, open: boolean): HTMLElement {
  const { icon, title, medals, own } = row
  const reached = got(medals) + got(own)
  const all = medals.length + own.length
  const full = own.length > 0 ? got(own) === own.length : got(medals) === medals.length
  const summary = element(
    'summary',
    {},
    element('span', { className: 'icon' }, icon),
    element('span', { className: 'grow' }, title),
    bar(Math.round((100 * reached) / Math.max(1, all))),
    element('span', { className: full ? 'count full' : 'count' }, `${reached} / ${all}`),
  )
  const lines = element('ul', { className: 'rows' }, ...[...medals, ...own].map(line))
  return element('details', { open }, summary, lines)
}

const line = ({ icon, title, desc, got }: Line): HTMLElement =>
  element(
    'li',
    { className: got ? 'got' : 'locked' },
    element('span', { className: 'icon' }, got ? icon : '🔒'),
    element(
      'span',
      { className: 'grow' },
      element('b', {}, title),
      element('br'),
      element('small', {}, desc),
    ),
  )
