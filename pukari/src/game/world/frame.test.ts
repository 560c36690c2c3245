import { beforeEach, expect, test, vi } from 'vitest'
import { createRng } from '../../core/rng.ts'
import { makeMonster } from '../../logic/monster.ts'
import type { Fixture } from '../../world/types.ts'
import type { InteriorPlace, RegionPlace } from '../world.ts'
import { newWorld, stillInput } from './fixtures.ts'

let { game, world } = newWorld()

/** An empty room, in which the player stands in the middle and looks along +z. */
beforeEach(async () => {
  ;({ game, world } = newWorld())
  const { interior } = (await world.loadInterior('house', 0)) as InteriorPlace
  interior.interact = []
  world.npcs = []
  world.placePlayer(0, 0, 0)
})

const sign = (id: string, x: number, z: number, r = 1.9): Fixture => ({
  id,
  kind: 'save',
  label: '',
  x,
  z,
  r,
})

function offer(...things: Fixture[]): string | undefined {
  ;(world.current as InteriorPlace).interior.interact = things
  return world.findNear()?.id
}

test('the player is offered what they face, not simply what is nearest', () => {
  expect(offer(sign('near', 1.3, 0), sign('faced', 0, 1.9))).toBe('faced')
  expect(offer(sign('near', 0.7, 0), sign('faced', 0, 1.9))).toBe('near')
  expect(offer(sign('behind', 0, -1))).toBe('behind')
  expect(offer(sign('too far behind', 0, -1.5))).toBeUndefined()
  expect(offer(sign('in reach', 0, 2.4))).toBe('in reach')
  expect(offer(sign('out of reach', 0, 2.6))).toBeUndefined()
})

test('people are challenged until they are beaten, wild creatures only by a team that can fight', async () => {
  const mira = world.addNPC({
    id: 'mira',
    role: 'trainer',
    name: 'Mira',
    trainer: 'champ_0',
    x: 0,
    z: 1,
    ry: 0,
  })
  expect(world.findNear()).toMatchObject({
    id: 'npc:mira',
    prompt: 'Herausfordern',
    label: 'Mira',
    npc: mira,
  })
  game.save.trainers['champ_0'] = true
  expect(world.findNear()).toMatchObject({ prompt: 'Sprechen' })
  mira.walkTo = { x: 9, z: 9 }
  expect(world.findNear()).toBeNull()
  // as the rival does
  mira.talk = 'rival'
  expect(world.findNear()).toMatchObject({ prompt: 'Sprechen' })

  const root = { visible: true, position: { x: 0, z: 0.5 } }
  const roamer = { id: 'glutzahn', c: { root } } as unknown as (typeof world.wild)[number]
  world.wild.push(roamer)
  const wild = () => world.interactables().find(({ kind }) => kind === 'wild')
  expect(wild()).toBeUndefined()
  game.save.team.push(makeMonster('glutzahn', 5, createRng(1)))
  expect(wild()).toMatchObject({ label: 'Wildes Pukari', wild: roamer })
  game.save.dex['glutzahn'] = 1
  expect(wild()).toMatchObject({ label: 'Glutzahn' })
  root.visible = false
  expect(wild()).toBeUndefined()
  world.wild = []
})

test('encounters need steps, a little rest and a place to hide', () => {
  vi.spyOn(Math, 'random').mockReturnValue(0)
  const walk = (checks: number) => {
    for (let i = 0; i < checks; i++) {
      world.metresSinceCheck = 1.4
      world.checkEncounters()
    }
    return game.randomEncounter.mock.calls.length
  }
  expect(walk(9)).toBe(0)
  ;(world.current as InteriorPlace).interior.encounters = { habitat: 'cave', rate: 0.07 }
  world.encounterCooldown = 3
  expect(walk(2)).toBe(0)
  expect(walk(1)).toBe(1)
  expect(game.randomEncounter).toHaveBeenCalledWith('cave')
  expect(walk(3)).toBe(1)
  expect(walk(1)).toBe(2)

  world.metresSinceCheck = 1.3
  world.checkEncounters()
  expect(world.metresSinceCheck).toBe(1.3)
  vi.restoreAllMocks()
})

test('trainers challenge whom they see, once', () => {
  const trainer = 'route_0_0'
  const at = (z: number, ry: number) => {
    const npc = world.addNPC({ id: `at ${z}`, role: 'trainer', trainer, x: 0, z, ry })
    npc.ch.root.rotation.y = ry
    return npc
  }
  at(-6, 0.6)
  at(7.5, Math.PI)
  world.checkTrainerSight()
  expect(game.trainerSpotted).not.toHaveBeenCalled()

  const seer = at(6.5, Math.PI - 0.5)
  game.busy = 1
  world.checkTrainerSight()
  expect(game.trainerSpotted).not.toHaveBeenCalled()
  game.busy = 0
  world.checkTrainerSight()
  world.checkTrainerSight()
  expect(game.trainerSpotted).toHaveBeenCalledOnce()
  expect(game.trainerSpotted.mock.calls[0]![0]).toBe(seer)
})

test('while a story runs nothing is offered and nobody notices the player, but the world goes on', async () => {
  const input = stillInput()
  const { interior } = world.current as InteriorPlace
  interior.interact = [sign('board', 0, 1)]
  const animate = vi.fn()
  interior.animators.push(animate)
  world.update(0.016, input, true)
  expect(world.near?.id).toBe('board')
  expect(game.storyTriggers).toHaveBeenCalledOnce()
  world.update(0.016, input, false)
  expect(world.near).toBeNull()
  expect(game.storyTriggers).toHaveBeenCalledOnce()
  expect(animate).toHaveBeenCalledTimes(2)

  world.unload()
  expect(world.update(0.016, input, true)).toBeUndefined()
})

test('who faces water can fish once the adventure has begun', async () => {
  const place = (await world.loadRegion(1)) as RegionPlace
  const { mirror } = place.layout
  place.map.interact = []
  world.npcs = []
  world.wild = []
  const sea = place.layout.water.find(({ kind }) => kind === 'sea')!
  expect(sea).toBeDefined()
  // towards the sea until its water lies ahead
  const yaw = mirror * (Math.PI / 2)
  let near = null
  for (let x = 0; x < 120 && !near; x++) {
    world.player!.root.position.x = mirror * x
    world.player!.root.rotation.y = yaw
    near = world.findNear()
  }
  expect(near).toMatchObject({ kind: 'fish', prompt: 'Angeln' })
  game.save.flags['firstQuest'] = false
  expect(world.findNear()).toBeNull()
})
