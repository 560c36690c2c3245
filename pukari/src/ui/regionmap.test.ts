import { expect, test } from 'vitest'
import { REGIONS } from '../data/regions.ts'
import { buildLayout } from '../logic/layout.ts'
import { newSave } from '../logic/save.ts'
import type { Game } from './game.ts'
import { adventureMarks } from './regionmap.ts'

const quest = REGIONS[0]!.quests[0]

function gameWith(
  npcs: readonly object[],
  current: object = { type: 'region', region: 0, layout: buildLayout(0) },
) {
  const ch = { root: { position: { x: 3, z: -7 } } }
  return {
    save: newSave(),
    world: { current, npcs: npcs.map(npc => ({ ch, ...npc })) },
  } as unknown as Pick<Game, 'save' | 'world'>
}

const givers = (game: Pick<Game, 'save' | 'world'>) =>
  adventureMarks(game).filter(({ kind }) => kind.startsWith('quest'))

test('people who offer a new quest are marked where they stand', () => {
  const game = gameWith([
    { talk: 'resident', data: { name: quest.giver } },
    { talk: 'giver', quest: quest.id },
    { talk: 'giver', quest: 'constructor' },
    { talk: 'resident', data: { name: 'Niemand' } },
    { talk: 'trainer', quest: quest.id },
  ])
  const mark = { kind: 'questNew', x: 3, z: -7, label: `${quest.giver}: ${quest.title}`, beacon: false }
  expect(givers(game)).toEqual([mark, mark])

  game.save.quests[quest.id] = { step: 0, done: true }
  expect(givers(game)).toEqual([])
})

test('indoors there is nothing to mark', () => {
  const room = { type: 'interior', kind: 'house', region: 0 }
  expect(adventureMarks(gameWith([{ talk: 'giver', quest: quest.id }], room))).toEqual([])
})
