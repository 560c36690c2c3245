import { beforeEach, expect, test, vi } from 'vitest'
import { ensure } from '../../logic/cheats.ts'
import { makeMonster } from '../../logic/monster.ts'
import { newWorld, openField } from './fixtures.ts'

let { game, world } = newWorld()

beforeEach(() => {
  ;({ game, world } = newWorld())
})

function pass(seconds: number, active = true): void {
  for (let t = 0; t < seconds; t += 0.05) {
    world.updateNPCs(0.05)
    world.updateWild(0.05, active)
  }
}

test('a town has its residents, travellers, trainers and its champion, once each and on free ground', async () => {
  game.save.flags['firstQuest'] = true
  await world.loadRegion(2)
  const ids = world.npcs.map(({ id }) => id)
  expect(new Set(ids).size).toBe(ids.length)
  expect(ids).toEqual(expect.arrayContaining(['npc0', 'adv0', 'adv1', 'juna', 'champ']))
  for (const npc of world.npcs.filter(({ id }) => id.startsWith('adv'))) {
    const { x, z } = npc.ch.root.position
    expect(world.blocked(x, z, npc)).toBe(false)
  }
})

test('residents keep their hours, and find their way round the fountain and each other', async () => {
  await world.loadRegion(0)
  world.placePlayer(60, 60, 0)
  const residents = world.npcs.filter(({ schedule }) => schedule)
  for (const [minute, from] of [
    [1380, 1320],
    [420, 360],
  ] as const) {
    game.save.worldTime = minute
    pass(75)
    for (const { name, schedule, ch } of residents) {
      const { at } = schedule!.find(slot => slot.from === from)!
      const { x, z } = ch.root.position
      expect(Math.hypot(x - at.x, z - at.z), name).toBeLessThan(4)
    }
  }
})

test('a resident goes round a player who stands in the way', () => {
  openField({ game, world }, ['   ', '   ', '   '])
  world.placePlayer(15, 15, 0)
  const npc = world.addNPC({ id: 'mira', role: 'kind', look: {}, x: 15, z: 11 })
  npc.target = { x: 15, z: 19 }
  const { position } = npc.ch.root
  for (let t = 0; t < 12 && position.z < 18; t += 0.05) {
    world.updateNPCs(0.05)
    expect(position.distanceTo(world.player!.root.position)).toBeGreaterThan(0.9)
  }
  expect(position.z).toBeGreaterThan(17.9)
})

test('whoever a story sends away arrives once, and may be gone then', async () => {
  await world.loadRegion(0)
  const npc = world.npcs.find(({ trainer }) => trainer)
  npc!.ch.hold('defeat')
  pass(0.5)
  expect(npc!.ch.target).toBe('defeat')
  const done = vi.fn(() => {
    world.npcs.splice(world.npcs.indexOf(npc!), 1)
  })
  const { x, z } = npc!.ch.root.position
  npc!.walkTo = { x: x + 3, z, speed: 5, done }
  pass(0.1)
  expect(npc!.ch.target).toBe('run')
  pass(2)
  expect(done).toHaveBeenCalledOnce()
})

test('aggressive creatures charge and touch the player once; shy ones flee within their meadow', async () => {
  await world.loadRegion(1)
  game.save.team.push(makeMonster('glutzahn', 5))
  const meet = vi.fn()
  Object.assign(game, { encounterFromWild: meet })
  const [roamer, other] = world.wild
  world.wild.length = 0
  world.wild.push(roamer!, other!)
  for (const one of [roamer!, other!]) one.c.root.position.set(one.home.x, 0, one.home.z)
  world.blocked = () => false
  roamer!.behavior = 'aggressive'
  other!.behavior = 'shy'

  world.player!.root.position.set(roamer!.home.x + 5, 0, roamer!.home.z)
  // whoever talks, takes a photo or wants no encounters is only looked at from close by
  const cheats = ensure(game.save).on
  const moving = vi.spyOn(roamer!.c, 'setMoving')
  for (const busy of [true, false]) {
    if (!busy) cheats['noenc'] = true
    roamer!.c.root.position.x = roamer!.home.x
    pass(0.2)
    pass(3, !busy)
    expect(roamer!.c.root.position.x - roamer!.home.x).toBeCloseTo(3.8, 0)
    expect(moving).toHaveBeenLastCalledWith(0)
    expect(meet).not.toHaveBeenCalled()
  }

  delete cheats['noenc']
  pass(8)
  expect(meet).toHaveBeenCalledOnce()
  expect(meet).toHaveBeenCalledWith(roamer)

  const { position } = other!.c.root
  for (let i = 0; i < 40; i++) {
    world.player!.root.position.set(position.x - 2, 0, position.z)
    pass(0.5)
  }
  expect(Math.hypot(position.x - other!.home.x, position.z - other!.home.z)).toBeLessThan(2.3 * other!.home.r)
})

test.each([
  ['before the player has a creature of their own', 5, () => {}],
  ['at the end of its range', 400, () => game.save.team.push(makeMonster('glutzahn', 5))],
])('%s an aggressive creature stands and glares', async (_, far, prepare) => {
  await world.loadRegion(1)
  prepare()
  const [roamer] = world.wild
  world.wild.length = 0
  world.wild.push(roamer!)
  world.blocked = () => false
  const { home, c } = roamer!
  roamer!.behavior = 'aggressive'
  c.root.position.set(home.x, 0, home.z)
  const { position } = world.player!.root
  const moving = vi.spyOn(c, 'setMoving')
  for (let x = 5; x <= far; x = c.root.position.x - home.x + 5) {
    position.set(home.x + x, 0, home.z)
    pass(0.5)
    if (moving.mock.lastCall![0] === 0) break
  }
  moving.mockClear()
  pass(2)
  expect(new Set(moving.mock.calls.flat())).toEqual(new Set([0]))
  expect(Math.sin(c.root.rotation.y)).toBeGreaterThan(0.95)
  expect(position.distanceTo(c.root.position)).toBeGreaterThan(2)
})
