import { expect, test, vi } from 'vitest'
import { createRng } from '../../core/rng.ts'
import type { Look } from '../../engine/characters/look.ts'
import { createBattle, runTurn } from '../../logic/battle.ts'
import { type Monster, makeMonster } from '../../logic/monster.ts'
import type { Answer } from '../battle-scene.ts'
import { catchHint } from './buttons.ts'
import { newScene } from './fixtures.ts'
import { prepare } from './prepare.ts'
import type { BattleRequest } from './request.ts'
import { pickChoices } from './turns.ts'

const rng = createRng('run')
const strong = () => makeMonster('glutzahn', 60, rng)
const weak = () => makeMonster('samenling', 2, rng)
const wild = (...foeTeam: Monster[]): BattleRequest => ({ kind: 'wild', foeTeam })

test('a wild battle is fought to its end, and its creatures are remembered as seen', async () => {
  const { scene, save, stack } = newScene()
  save.team = [strong()]
  expect(await scene.run(wild(weak()))).toEqual({ outcome: 'win' })
  expect(save.dex).toMatchObject({ samenling: 1 })
  expect(scene.finish).toHaveBeenCalledWith({ outcome: 'win' })
  expect(stack).toEqual([])
})

test('Kora has her brother beside her, not herself', async () => {
  const { scene, save } = newScene()
  save.team = [strong()]
  const spawnTrainer = vi.fn((_look: unknown) => ({ root: { position: { x: 0, y: 0, z: 0 } } }))
  Object.assign(scene, { spawnTrainer, floorAt: () => 0 })
  const trainerLookDef = { role: 'twin', name: 'Kett & Kora' }
  const twins = { trainerName: 'Kett & Kora', trainerLookDef, trainerLook: { nimbrel: 'Rogue' } as Look }
  await prepare(scene, { kind: 'trainer', format: 'double', pair: true, foeTeam: [weak(), weak()], ...twins })
  const looks = spawnTrainer.mock.calls.map(([look]) => look)
  expect(looks.slice(1)).toMatchObject([{ nimbrel: 'Rogue' }, { nimbrel: 'Knight' }])
})

test('the word beside a capsule is about the throw that would follow', () => {
  const b = createBattle({ rng, kind: 'wild', player: { team: [strong()] }, foe: { team: [strong()] } })
  const words = [catchHint(b, 'flinkball')]
  runTurn(b, [])
  words.push(catchHint(b, 'flinkball'))
  expect(words).toEqual(['sehr hoch', 'gering'])
})

test('a battle that breaks off leaves nothing open; one that was decided keeps its result', async () => {
  const { scene, save, stack } = newScene()
  save.team = [strong()]
  const { playEvents } = scene
  scene.playEvents = async () => {
    throw new Error('no picture')
  }
  await expect(scene.run(wild(strong(), strong()))).rejects.toThrow('no picture')
  expect(stack).toEqual([])
  expect(scene.cleanup).toHaveBeenCalledTimes(1)

  vi.spyOn(console, 'error').mockReturnValueOnce()
  scene.playEvents = playEvents
  scene.finish = async () => {
    throw new Error('no picture')
  }
  expect(await scene.run(wild(weak()))).toEqual({ outcome: 'win' })
  expect(scene.cleanup).toHaveBeenCalledTimes(2)
})

test('when both creatures fall and one is left, it is called once and fights on alone', async () => {
  const { scene, save } = newScene()
  // the poison takes both at the end of the first turn, if the foes don't
  const dying = (): Monster => ({ ...weak(), hp: 1, status: 'gift' })
  save.team = [dying(), dying(), strong()]
  const foeTeam = [makeMonster('samenling', 12, rng), makeMonster('samenling', 12, rng)]
  const { outcome } = await scene.run({ ...wild(...foeTeam), format: 'double' })
  expect(outcome).toBe('win')
  expect(scene.chooseSwitch).toHaveBeenCalledTimes(1)
})

test.each<[string, Partial<Monster>[], Answer[], asked: string, chosen: string[]]>([
  [
    'back takes the last choice away',
    [{}, {}],
    [move(0), 'back', move(0), move(1)],
    '0 1b 0 1b',
    ['move', 'move'],
  ],
  ['nobody is asked after the flight', [{}, {}], [{ slot: 0, type: 'run' }], '0', ['run']],
  ['nor after a capsule', [{}, {}], [{ slot: 0, type: 'item', item: 'pukariball' }], '0', ['item']],
  ['a helper commands its own creature', [{}, { ally: 'Mika' }], [move(0)], '0', ['move']],
  ['the fallen are not asked', [{ hp: 0 }, {}], [move(1)], '1', ['move']],
])('choosing: %s', async (_, team, answers, asked, chosen) => {
  const { scene } = newScene()
  const mons = team.map(() => makeMonster('glutzahn', 9, rng))
  scene.b = createBattle({
    rng,
    kind: 'wild',
    format: 'double',
    player: { team: mons },
    foe: { team: [weak(), weak()] },
  })
  for (const [i, change] of team.entries()) Object.assign(mons[i]!, change)
  const calls: string[] = []
  scene.chooseAction = async (slot, canBack) => {
    calls.push(`${slot}${canBack ? 'b' : ''}`)
    return answers.shift()!
  }
  const choices = await pickChoices(scene, scene.b)
  expect(calls.join(' ')).toBe(asked)
  expect(choices?.map(({ type }) => type)).toEqual(chosen)
})

function move(slot: number): Answer {
  return { slot, type: 'move', move: 'glut', target: 0 }
}

test.each<[string, gives: number, left: number, outcome: string | undefined]>([
  ['what a friend dealt counts too', 30, 70, undefined],
  ['nothing comes of a report that is no damage', Number.NaN, 100, undefined],
  ["the giant falls by the friend's blow", 500, 0, 'win'],
])('raid: %s', async (_, gives, left, outcome) => {
  const { scene, b, boss, played } = raider(100)
  const told: number[] = []
  const book = vi.fn()
  Object.assign(scene.opts, { book, raidShare: async (dealt: number) => told.push(dealt) && gives })
  await scene.raidShare(b, 140)
  expect([told[0], boss.hp, b.result?.outcome]).toEqual([40, left, outcome])
  expect(played).toEqual(outcome ? [expect.objectContaining({ t: 'end', outcome })] : [])
  expect(book).toHaveBeenCalledTimes(outcome ? 1 : 0)
})

test.each([
  ["by one's own blow", 0],
  ["by the friend's", 20],
])('a giant that has healed itself for one of two friends falls for both: %s', async (_, hp) => {
  const [mara, rio] = [raider(hp), raider(90)]
  let forMara = 30
  let forRio = 0
  mara.scene.opts.raidShare = dealt => {
    forRio += dealt
    const taken = forMara
    forMara = 0
    return taken
  }
  rio.scene.opts.raidShare = () => forRio
  await mara.scene.raidShare(mara.b, hp)
  await rio.scene.raidShare(rio.b, 90)
  expect([mara.boss.hp, rio.boss.hp, rio.b.result]).toEqual([0, 0, { outcome: 'win' }])
  expect(rio.scene.log).toHaveBeenCalledWith('Dein Freund trifft den Riesen: −90 KP!', 900)
})

test('a giant that the friend fells while the player is choosing beats nobody', async () => {
  const { scene, save } = newScene()
  save.team = [weak()]
  const boss = strong()
  let done = 0
  scene.chooseAction = async slot => {
    done = 999
    return { slot, type: 'run' }
  }
  expect(await scene.run({ ...wild(boss), raidShare: () => done })).toEqual({ outcome: 'win' })
})

/** Before a giant that has so much health left. */
function raider(hp: number) {
  const { scene, played } = newScene()
  const boss = { ...strong(), hp }
  const b = createBattle({ rng, player: { team: [strong()] }, foe: { team: [boss] } })
  scene.b = b
  scene.opts = wild(boss)
  return { scene, b, boss, played }
}
