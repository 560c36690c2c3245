import { expect, test } from 'vitest'
import { SPECIES_IDS } from '../../../classic/src/data/species.ts'
import { make } from '../../../classic/src/rules/creature.ts'
import { maxHp } from '../monster.ts'
import { classicSave } from './fixtures.ts'
import { migrateV1 } from './legacy.ts'

test('a classic save brings its whole story along', () => {
  const save = migrateV1(classicSave())
  expect(save).toMatchObject({
    bag: { pukariball: 11, pfadkarte: 1 },
    coins: 960,
    badges: 5,
    champions: { 0: true, 1: true, 2: true, 3: true },
    dex: { plaetscher: 2, felsling: 2, kaeferli: 2, funkli: 1 },
    // the fifth seal is won, but region 4 still has its champion
    location: { map: 'region:4', spawn: 'heal' },
    lastHeal: { map: 'region:4' },
    quests: { q0_mira: { done: true, step: 99 }, q5_liv: { done: true, step: 99 } },
    trainers: { route_0_0: true, route_0_1: true, route_2_0: true },
    puzzles: { 'region:0': true, 'region:1': true },
    chests: { 'region:0': true },
    found: { 'crystal:Flüsterhöhle:0': true, 'crystal:Mondhöhle:2': true },
    guild: { 0: 'done', 2: 'done' },
    story: { chapter: 1 },
    stats: { wins: 43 },
    flags: { metUlme: true, introDone: true, starterChosen: true, firstQuest: true, starter: 'plaetscher' },
    legacy: { from: 1, x: -12.5, z: 31, 'visited:Moosbach': true },
  })
  expect(Object.keys(save?.visited ?? {})).toEqual(['0', '1', '2', '3', '4', '5'])
  expect(save?.flags).not.toHaveProperty('summitDone')
})

test("creatures keep their share of hit points and of each move's uses", () => {
  const save = migrateV1(classicSave())!
  // 21 of 41 hit points, of which there are 43 now
  expect(save.team[0]).toMatchObject({ id: 'plaetscher', lv: 17, xp: 120, hp: 22, iv: { hp: 8, speed: 8 } })
  expect(save.team[1]).toMatchObject({ id: 'felsling', hp: 0 })
  // 10 of 20 uses, of which there are 25 now
  expect(save.box[0]).toMatchObject({ hp: 1, moves: expect.arrayContaining([{ id: 'ranke', pp: 13 }]) })
})

test('creatures with full hit points still have them all', () => {
  const save = migrateV1({ team: [], box: SPECIES_IDS.slice(0, 100).map(id => make(id, 30)) })!
  const creatures = [...save.team, ...save.box]
  expect(creatures).toHaveLength(100)
  expect(creatures.filter(m => m.hp < maxHp(m))).toEqual([])
})

test('who finished the classic edition may climb the summit; who just began starts at home', () => {
  const champions = Object.fromEntries(Array.from({ length: 16 }, (_, region) => [region, true]))
  const master = migrateV1({ ...classicSave(), badges: 16, champions, league: 5 })
  expect(master).toMatchObject({
    bag: { brixcode: 1 },
    flags: { summitDone: true },
    location: { map: 'region:15' },
  })
  expect(master).toMatchObject({ league: 5, story: { chapter: 4 } })

  const beginner = migrateV1({ team: [], box: [], metProfessor: true, balls: 0 })
  expect(beginner).toMatchObject({ coins: 120, bag: {}, location: { map: 'region:0' } })
  expect(beginner?.flags).toEqual({ metUlme: true })
  expect([migrateV1(null), migrateV1({ box: [] })]).toEqual([null, null])
})

test('creatures beyond the sixth go to the box', () => {
  const team = Array.from({ length: 8 }, () => ({ id: 'kaeferli', lv: 4, hp: 5 }))
  const save = migrateV1({ team: [...team, { id: 'constructor', lv: 4, hp: 5 }, { id: 'kaeferli' }] })
  expect([save?.team.length, save?.box.length]).toEqual([6, 2])
})
