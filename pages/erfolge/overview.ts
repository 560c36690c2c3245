/** The rank, and the achievements that count over all games. */

import type { AchievementEvaluation, AchievementItem } from '../../cloud/shared/ach.ts'
import { counted } from '../../cloud/shared/counted.ts'
import { element, show } from '../../cloud/shared/elements.ts'
import { part } from '../kit/page.ts'
import { date, number } from '../kit/texts.ts'

export type Filter = 'all' | 'done' | 'open'

const RANK_ICONS = ['🎮', '🕹️', '🎯', '🚀', '👑', '🏆', '🌟']

export function drawRank({ rank, done, total }: AchievementEvaluation): void {
  const { name, index, pts, from, to, nextName } = rank
  part('badge').textContent = RANK_ICONS[index] ?? '🎮'
  part('rank').textContent = `${name} · ${counted(pts, 'Punkt', 'Punkte')}`
  const share = to === null ? 100 : Math.round((100 * (pts - from)) / (to - from))
  part('rankbar').style.setProperty('--share', `${share}%`)
  const ahead =
    to === null ? ' · höchster Rang!' : ` · noch ${counted(to - pts, 'Punkt', 'Punkte')} bis „${nextName}“`
  part('ranknote').textContent = `${done} von ${total} Stufen freigeschaltet${ahead}`
}

const KEPT: Readonly<Record<Filter, (item: AchievementItem) => boolean>> = {
  all: () => true,
  done: ({ level }) => level > 0,
  open: ({ level, levels }) => level < levels,
}

export function drawGrid(items: readonly AchievementItem[], filter: Filter): void {
  const kept = items.filter(KEPT[filter])
  const general = kept.filter(({ tiktok }) => !tiktok)
  const streaming = kept.filter(({ tiktok }) => tiktok)
  const nothing = element('article', { className: 'tile locked' }, NOTHING)
  const heading = element(
    'div',
    { className: 'wide' },
    element('h2', {}, '🎁 TikTok LIVE – exklusiv'),
    element(
      'p',
      { className: 'soft' },
      'Nur beim Streamen mit der TikTok-Steuerung (Browser-Overlay oder ludovista Windows-App) zu holen.',
    ),
  )
  show(
    part('grid'),
    ...(general.length > 0 ? general.map(tile) : [nothing]),
    ...(streaming.length > 0 ? [heading, ...streaming.map(tile)] : []),
  )
}

const NOTHING = 'Hier ist noch nichts – spiel einfach los! 🎮'

function tile(item: AchievementItem): HTMLElement {
  const { icon, name, desc, level, levels, pct } = item
  const complete = level >= levels
  const text = element('div', { className: 'grow' }, element('h3', {}, name))
  if (!complete) text.append(element('p', {}, desc))
  if (levels > 1) text.append(dots(level, levels))
  if (!complete) text.append(bar(pct))
  text.append(element('small', {}, progress(item)))
  return element(
    'article',
    { className: `tile ${level > 0 ? 'done' : 'locked'}` },
    element('span', { className: 'icon' }, icon),
    text,
  )
}

function dots(level: number, levels: number): HTMLElement {
  const made = element('span', { className: 'dots', role: 'img', ariaLabel: `Stufe ${level} von ${levels}` })
  for (let i = 0; i < levels; i++) made.append(element('i', { className: i < level ? 'lit' : '' }))
  return made
}

export function bar(percent: number): HTMLElement {
  const filled = element('i')
  filled.style.setProperty('--share', `${percent}%`)
  return element('div', { className: 'bar' }, filled)
}

function progress({ level, levels, value, next, unit, at }: AchievementItem): string {
  if (level >= levels) return `✓ Alles geschafft${at ? ` · ${date(at)}` : ''}`
  const count = `${number(value)} / ${number(next ?? 0)}${unit ? ` ${unit}` : ''}`
  return at ? `${count} · Stufe ${level} seit ${date(at)}` : count
}

export function freshText(fresh: AchievementEvaluation['fresh']): string {
  const icons = fresh.map(({ icon }) => icon)
  if (fresh.length === 1) return `🎉 Neu: ${icons[0]} ${fresh[0]!.name}`
  return `🎉 ${fresh.length} neue Erfolge: ${icons.slice(0, 6).join(' ')}${fresh.length > 6 ? ' …' : ''}`
}
