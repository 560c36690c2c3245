import { describe, expect, test } from 'vitest'
import { ITEMS } from './items.ts'
import savedNames from './regions/saved-names.json' with { type: 'json' }
import { GYM_ORDER, LEGACY_CAVES, LEGACY_TRAINERS, REGIONS, STAR_LEAGUE } from './regions.ts'
import { ANCIENT_IDS, SPECIES } from './species.ts'
import { ADVENTURERS } from './towns.ts'

const npcs = REGIONS.flatMap(region => region.npcs)
const quests = REGIONS.flatMap(region => region.quests)

test('the regions stand in the order in which they are crossed, each harder than the last', () => {
  expect(REGIONS.map(region => region.id)).toEqual(Array.from({ length: 16 }, (_, r) => r))
  const levels = REGIONS.map(region => region.gym.level)
  expect(levels).toEqual([8, 11, 14, 17, 19, 21, 24, 27, 30, 32, 34, 36, 38, 40, 42, 45])
  expect(new Set(GYM_ORDER).size).toBe(16)
  expect([GYM_ORDER[0], GYM_ORDER[7], GYM_ORDER[15]]).toEqual([
    'Fels-Fiete',
    'Meisterin Aurelia',
    'Großmeisterin Aurelia',
  ])
})

test('names that saves hold are still there', () => {
  expect(npcs.map(npc => npc.name)).toEqual(expect.arrayContaining(savedNames.residents))
  expect(quests.map(quest => quest.id)).toEqual(expect.arrayContaining(savedNames.quests))
  expect(REGIONS.flatMap(region => region.cave ?? [])).toEqual(LEGACY_CAVES)
  expect(LEGACY_TRAINERS.map(({ id, region }) => `${id} in ${region}`)).toEqual([
    ...['0 in 0', '1 in 0', '2 in 1', '3 in 2'],
    ...['4 in 3', '5 in 4', '6 in 5', '7 in 6'],
  ])
})

test('every guardian has its shrine, and the guild its seven camps', () => {
  const shrines = REGIONS.flatMap(({ id, legend }) => (legend ? [[legend, id]] : []))
  expect(shrines.sort()).toEqual(ANCIENT_IDS.map(id => [id, SPECIES[id].region]).sort())
  const camps = REGIONS.flatMap(({ id, guild }) => (guild === undefined ? [] : [[guild, id]]))
  expect(camps.map(([site]) => site)).toEqual([0, 1, 2, 3, 4, 5, 6])
  expect(camps[0]).toEqual([0, 2])
})

describe.each(REGIONS)('$name', ({ id, types, professor, gym, champion, villageQuest, npcs, quests }) => {
  test('has residents of each kind', () => {
    const roles = ['familie', 'forscher', 'haendler', 'handwerker', 'kind', 'reisender', 'trainer']
    expect([...new Set(npcs.map(npc => npc.role))].sort()).toEqual(roles)
    expect(types).toHaveLength(2)
  })

  test('has an errand among creatures and one for something lost, both from people who are there', () => {
    const [first, second] = quests
    expect([first.kind === 'find', second?.kind]).toEqual([false, 'find'])
    expect(first.legacyKey).toBe(villageQuest)
    if (villageQuest) expect(first.reward).toEqual({ items: { pukariball: 8, trank: 4 } })

    const known = [...npcs.map(npc => npc.name), professor.title, 'Waldhüterin Mira', 'Fischerin Nele']
    for (const { id: quest, giver, reward } of quests) {
      expect(quest.startsWith(`q${id}_`)).toBe(true)
      expect(known).toContain(giver)
      if (reward.keyItem) expect(ITEMS[reward.keyItem].category).toBe('key')
    }
  })

  test("names its seal after the arena's battle and the next region after the champion's", () => {
    const next = REGIONS[id + 1]?.name ?? 'Sternengipfel'
    expect(champion.defeat).toContain(next)
    const seals =
      'Moos Wellen Funken Blüten Wald Sturm Glut Stern Nebel Frost Wipfel Donner Kristall Mond Sonnen'
    const seal = seals.split(' ')[id]
    expect(gym.defeat).toContain(seal ? `${seal}-Siegel` : 'sechzehnte Siegel')
  })
})

describe('what people say', () => {
  const lines = npcs.flatMap(npc => Object.values(npc.lines).flat())
  const said: string[] = [
    ...lines,
    ...quests.map(quest => quest.desc),
    ...REGIONS.flatMap(({ professor, gym, champion, puzzle }) => [
      `${professor.focus}.`,
      ...[gym.intro, gym.defeat, champion.intro, champion.defeat, puzzle.hint],
    ]),
    ...STAR_LEAGUE.map(trial => trial.intro),
    ...ADVENTURERS.flatMap(adventurer => adventurer.lines),
  ]

  test('is said by one person only', () => {
    expect(npcs.filter(({ lines: { pre, post, done } }) => !pre[0] || !post[0] || !done[0])).toEqual([])
    expect(said.filter((text, i) => said.indexOf(text) !== i)).toEqual([])
  })

  test('is whole sentences, set like a German book', () => {
    const unpaired = (text: string) => text.split('„').length !== text.split('“').length
    const odd = /["'”‘]|\.\.\.| {2}|^\s|[^.!?…“]$/u
    expect(said.filter(text => odd.test(text) || unpaired(text))).toEqual([])
  })
})
