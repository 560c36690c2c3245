import './fixtures.ts'
import { expect, test } from 'vitest'
import { profileFor } from '../../core/voice.ts'
import { REGIONS } from '../../data/regions.ts'
import { TRAINERS, trainerById, withTitle } from '../../data/trainers.ts'
import { TRAINER_MODELS } from '../../engine/characters/look-tables.ts'
import { lookForRole } from '../../engine/characters.ts'
import { buildLayout } from '../../logic/layout.ts'
import { HELPERS } from '../../logic/raid.ts'
import { newSave, type Save } from '../../logic/save.ts'
import { buildInterior } from '../../world/interiors.ts'
import { guildBattlesAt } from '../guild.ts'
import { lookOfTrainer } from '../trainers.ts'
import type { World } from './base.ts'
import type { NpcDefinition } from './npc.ts'
import { lookOf, spawnRegionNPCs, spawnSummitNPCs } from './npcs.ts'

const regions = [...REGIONS.keys()]

/** At the beginning of the journey, and at its end. */
function everybody(): NpcDefinition[] {
  const save: Save = newSave()
  const people: NpcDefinition[] = []
  const game = { guildBattlesAt: (site: number) => guildBattlesAt({ save } as never, site) }
  const addNPC = (one: NpcDefinition) => people.push(one)
  const world = { save, game, addNPC, blocked: () => false } as unknown as World
  const layouts = regions.map(buildLayout)
  for (const over of [false, true]) {
    save.flags['summitDone'] = over
    if (over) save.guild[6] = 'done'
    for (const region of regions) spawnRegionNPCs(world, region, layouts[region]!)
    spawnSummitNPCs(world)
  }
  const indoors = [
    ...regions.flatMap(id => (['lab', 'house', 'arena'] as const).map(kind => buildInterior(kind, id, save))),
    ...(['heal', 'shop'] as const).map(kind => buildInterior(kind, 0, save)),
    buildInterior('station', 6, save),
    buildInterior('league', 16, save),
  ]
  for (const slot of indoors.flatMap(({ npcs }) => npcs)) {
    people.push({ ...slot, name: slot.name ?? trainerById(slot.trainer ?? '')?.name })
  }
  const passing = ['Rian', ...HELPERS].map(name => ({ role: 'trainer', name }))
  const ambushers = ['Kett', 'Kora'].map(name => ({ role: 'twin', name }))
  people.push(...[...passing, ...ambushers].map(one => ({ ...one, id: one.name, x: 0, z: 0 })))
  return people
}

/** As whom one hears somebody. */
function speakerOf({ name = '', trainer = '' }: NpcDefinition): string {
  const fighter = trainerById(trainer)
  return fighter?.name === name ? withTitle(fighter.cls, name) : name
}

const people = everybody()
const genderOf = (model: string) => TRAINER_MODELS.find(([id]) => id === model)![2]

test('everybody looks the way they sound: woman or man, child or grown up', () => {
  expect(people.length).toBeGreaterThan(300)
  const wrong = people.flatMap(one => {
    const look = lookOf(one)
    // travellers wear their armour, and some have a look of their own
    if (one.nimbrel || !look.nimbrel) return []
    const speaker = speakerOf(one)
    const { sex, age } = profileFor(speaker)
    // a hood hides who is in it, and short hair suits everybody
    const open = look.hood || look.nimbrel === 'Ranger'
    const fits = open || genderOf(look.nimbrel) === (sex === 'f' ? 'w' : 'm')
    const isChild = (look.height ?? 2) < 1.3
    return fits && isChild === (age === 'kid') ? [] : [`${speaker} (${sex}, ${age}): ${look.nimbrel}`]
  })
  expect(wrong).toEqual([])
})

test('whoever is met in several places is the same person there, and in battle', () => {
  const looks = new Map<string, unknown>()
  for (const one of people) {
    const who = one.trainer && !one.guild ? one.trainer : one.name!.replace(/ \(.*/, '')
    const look = lookOf(one)
    expect(look, who).toEqual(looks.get(who) ?? look)
    looks.set(who, look)
  }
  for (const trainer of Object.values(TRAINERS)) {
    const { role, name } = lookOfTrainer(trainer)
    const look = lookForRole(role, name)
    expect(look, trainer.id).toEqual(looks.get(trainer.id) ?? look)
  }
})
