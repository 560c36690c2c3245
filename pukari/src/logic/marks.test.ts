import { expect, test } from 'vitest'
import { REGIONS } from '../data/regions.ts'
import { GUILD_BATTLES } from '../data/trainers.ts'
import { buildLayout, type Layout } from './layout.ts'
import { MARK_STYLE, regionMarks } from './marks.ts'
import { acceptQuest, regionQuests } from './progress.ts'
import { newSave, type Save } from './save.ts'

const LAYOUTS = REGIONS.map(({ id }) => buildLayout(id))

/** Each mark's kind, with a star when a pillar of light stands there. */
function shown(save: Save, region: number, layout: Layout | null = LAYOUTS[region]!): string[] {
  return regionMarks(save, layout, region).map(({ kind, beacon }) => `${kind}${beacon ? '*' : ''}`)
}

test('the first region shows its puzzle at once, and what is urgent after the first errand', () => {
  const save = newSave()
  expect(shown(save, 0)).toEqual(['puzzle'])
  save.flags.firstQuest = true
  expect(shown(save, 0)).toEqual(['puzzle*', 'ambush*'])
  save.puzzles['region:0'] = true
  save.trainers.amb_0 = true
  expect(shown(save, 0)).toEqual(['solved'])
  const { x, z } = LAYOUTS[0]!.puzzle!
  expect(regionMarks(save, LAYOUTS[0], 0)).toMatchObject([{ x, z, label: 'Mühlstein-Runen' }])
})

test('a guild camp shows while the player can get there and has battles left', () => {
  const save = newSave()
  expect(shown(save, 2)).toEqual(['puzzle'])
  save.champions[1] = true
  expect(shown(save, 2)).toEqual(['puzzle', 'guild*'])
  for (const { id } of GUILD_BATTLES[0]!) save.trainers[id] = true
  expect(shown(save, 2)).toEqual(['puzzle'])
})

test('whatever a quest sends the player to find lies in its region and is marked until it is found', () => {
  for (const { id: region } of REGIONS) {
    for (const quest of regionQuests(region)) {
      const [search] = quest.steps
      if (search?.kind !== 'flag') continue
      const save = newSave()
      expect(shown(save, region)).not.toContain('clue')
      acceptQuest(save, quest)
      expect(shown(save, region)).toContain('clue')
      save.flags[search.flag] = true
      expect(shown(save, region)).not.toContain('clue')
    }
  }
})

test('the summit and places without a layout have no marks; every kind has its style', () => {
  const save = newSave()
  expect([shown(save, 16, LAYOUTS[0]), shown(save, 0, null)]).toEqual([[], []])
  expect(MARK_STYLE.questReady).toEqual({ color: '#5fe08a', glyph: '?', name: 'Aufgabe abgeben' })
})
