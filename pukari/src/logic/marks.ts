/** What minimap, region map and the pillars of light point out in a region. */
import { REGIONS } from '../data/regions.ts'
import type { Layout } from './layout.ts'
import { ambushPending, arenaOpen, guildActive, guildNext } from './progress.ts'
import type { Save } from './save.ts'

export type MarkKind = 'puzzle' | 'guild' | 'ambush' | 'clue' | 'questNew' | 'questReady' | 'solved'

export interface MarkStyle {
  /** CSS colour */
  color: string
  glyph: string
  name: string
}

export const MARK_STYLE: Readonly<Record<MarkKind, MarkStyle>> = {
  puzzle: { color: '#36d6c8', glyph: '◆', name: 'Rätsel' },
  guild: { color: '#a45ee0', glyph: '!', name: 'Schattengilde' },
  ambush: { color: '#a45ee0', glyph: '!', name: 'Gilden-Hinterhalt' },
  clue: { color: '#ffd35a', glyph: '✦', name: 'Gesuchter Fund' },
  questNew: { color: '#ffd35a', glyph: '!', name: 'Neue Aufgabe' },
  questReady: { color: '#5fe08a', glyph: '?', name: 'Aufgabe abgeben' },
  solved: { color: '#8a94a6', glyph: '✓', name: 'Gelöst' },
}

export interface MapMark {
  kind: MarkKind
  /** Metres, as in the region's layout. */
  x: number
  z: number
  label: string
  /** A pillar of light stands over it. */
  beacon: boolean
}

/** Those who give and take quests are marked by whoever knows where they stand. */
export function regionMarks(save: Save, layout: Layout | null | undefined, region: number): MapMark[] {
  const place = REGIONS[region]
  if (!layout || !place) return []
  const marks: MapMark[] = []
  const mark = (kind: MarkKind, { x, z }: { x: number; z: number }, label: string, beacon: boolean) => {
    marks.push({ kind, x, z, label, beacon })
  }
  const underWay = Boolean(save.flags.firstQuest)

  if (layout.puzzle) {
    const solved = arenaOpen(save, region)
    mark(solved ? 'solved' : 'puzzle', layout.puzzle, place.puzzle.name, underWay && !solved)
  }
  const site = place.guild
  if (layout.guild && site !== undefined && guildActive(save, site) && guildNext(save, site) !== 'done') {
    mark('guild', layout.guild, 'Lager der Schattengilde', true)
  }
  if (layout.ambush && underWay && ambushPending(save, region)) {
    mark('ambush', layout.ambush, 'Gilden-Hinterhalt', true)
  }
  for (const item of layout.items) {
    if (item.flag === undefined || save.found[item.id] || save.flags[item.flag]) continue
    if (isOpen(save, item.quest)) mark('clue', item, item.label, false)
  }
  return marks
}

function isOpen(save: Save, questId: string): boolean {
  const entry = save.quests[questId]
  return entry !== undefined && !entry.done
}
