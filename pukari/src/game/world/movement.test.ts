import '../../world/fixtures/page.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { createRng } from '../../core/rng.ts'
import { DEFAULTS } from '../../core/settings.ts'
import { companionGone } from '../../engine/materials/dissolve.ts'
import { THREE } from '../../engine/three.ts'
import { ensure } from '../../logic/cheats.ts'
import { makeMonster } from '../../logic/monster.ts'
import { newWorld, openField } from './fixtures.ts'
import { standBehind, updateFollower } from './follower.ts'
import type { RegionPlace } from './place.ts'
import { hearSteps } from './steps.ts'

let { game, world } = newWorld()
const input = {
  move: { x: 0, y: 0 },
  held: (_: string) => false,
  takeCamera: () => ({ x: 0, y: 0, zoom: 0 }),
}
const creature = (id: 'glutzahn' | 'glutdrach' | 'panzerlon') => makeMonster(id, 30, createRng(id))

/** Land in the south-west, a wall in the north and water in the east. */
beforeEach(() => {
  const both = newWorld()
  ;({ game, world } = both)
  game.save.team = [creature('glutzahn'), creature('glutdrach')]
  openField(both, ['###', '  ~', '  ~'])
  input.move = { x: 0, y: 0 }
  input.held = () => false
})

/** The camera looks along −z, so that the stick's directions are those of the map. */
function stand(x: number, z: number): THREE.Vector3 {
  world.placePlayer(x, z, Math.PI)
  return world.player!.root.position
}

function push(x: number, y: number, seconds: number): number {
  input.move = { x, y }
  let speed = 0
  for (let t = 0; t < seconds - 0.001; t += 0.05) speed = world.movePlayer(0.05, input)
  return speed
}

const choose = (settings: Partial<typeof DEFAULTS>) =>
  vi
    .mocked(game.settings.get as (key: keyof typeof DEFAULTS) => unknown)
    .mockImplementation(key => ({ ...DEFAULTS, ...settings })[key])

test('pushed up, the stick leads away from the camera, wherever that is', () => {
  choose({ camAuto: false })
  for (const yaw of [0, 1, 3, -2]) {
    const { x, z } = stand(10, 20).clone()
    world.cam.yaw = yaw
    push(0, -1, 0.5)
    const { position, rotation } = world.player!.root
    expect(position.x - x).toBeCloseTo(-2 * Math.sin(yaw))
    expect(position.z - z).toBeCloseTo(-2 * Math.cos(yaw))
    expect(Math.cos(rotation.y - yaw)).toBeLessThan(-0.95)
  }
  choose({ camAuto: true })
  stand(5, 25)
  push(1, -1, 0.5)
  expect(world.cam.yaw).toBeLessThan(2 * Math.PI - 0.1)
})

test('how fast the player gets on', () => {
  const speed = (settings: Partial<typeof DEFAULTS> = {}, keys = '', tilt = 1) => {
    choose(settings)
    input.held = action => keys.includes(action)
    stand(10, 20)
    return push(0, -tilt, 0.05)
  }
  expect(speed()).toBe(4)
  expect(speed({}, 'run')).toBe(7.2)
  expect(speed({ autoRun: true })).toBe(7.2)
  expect(speed({ autoRun: true }, 'run')).toBe(4)
  expect(speed({ walkSpeed: 1.5 })).toBe(6)
  expect(speed({}, '', 0.5)).toBe(2)
  expect(speed({}, '', 0.04)).toBe(0)
  ensure(game.save).on['turbo'] = true
  expect(speed()).toBe(8)
  world.setMount('ride', game.save.team[1])
  expect(speed()).toBe(21)
})

test('the player slides along walls, and corners stop them', () => {
  choose({ camAuto: false })
  const position = stand(10, 10.5)
  expect(push(1, -1, 1)).toBeCloseTo(4 * Math.SQRT1_2)
  expect(position.x).toBeGreaterThan(12)
  expect(position.z).toBeGreaterThan(10.32)

  stand(0.4, 10.4)
  world.metresSinceCheck = 0
  game.onSteps.mockClear()
  expect(push(-1, -1, 0.5)).toBe(0)
  expect(world.metresSinceCheck).toBe(0)
  expect(game.onSteps).not.toHaveBeenCalled()
  push(1, 0, 0.5)
  expect(world.metresSinceCheck).toBeCloseTo(2)
  expect(game.onSteps).toHaveBeenCalled()
})

test('whoever stands too close to a wall or to somebody can walk away', () => {
  const position = stand(5, 10.05)
  expect(push(0, -1, 0.2)).toBe(0)
  expect(push(0, 1, 0.5)).toBe(4)

  stand(5, 15)
  world.addNPC({ id: 'near', role: 'kind', look: {}, x: 5.3, z: 15 })
  expect(push(-1, 0, 0.5)).toBe(4)
  expect(position.x).toBeLessThan(5.3 - 0.65)
})

test('whoever runs into a resident or a corner goes round, and a wall still stops them', () => {
  choose({ camAuto: false })
  const position = stand(5, 18)
  world.addNPC({ id: 'guard', role: 'kind', look: {}, x: 5, z: 15 })
  push(0, -1, 1.6)
  expect(position.z).toBeLessThan(14)
  world.npcs = []
  stand(5, 12)
  expect(push(0, -1, 1)).toBe(0)
  expect(position.x).toBeCloseTo(5)

  // the last cell of the wall ends at x = 10
  openField({ game, world }, ['#  ', '   ', '   '])
  const corner = stand(9.8, 12)
  push(0, -1, 1.5)
  expect(corner.z).toBeLessThan(9)
})

test('a swimmer stays in the water until there is land ahead', () => {
  const { ui } = game
  const position = stand(25, 20)
  const swimmer = creature('panzerlon')
  world.setMount('surf', swimmer, { x: 19, z: 20, ry: 0 })
  push(0, 0, 1)
  const { c } = world.follower!
  expect(world.follower!.id).toBe('panzerlon')
  expect(c.root.position.y).toBeCloseTo(-0.25)
  expect(position.y).toBeGreaterThan(-0.5)

  expect(push(0, -1, 3)).toBe(0)
  expect(position.z).toBeGreaterThan(10)
  expect(world.mount?.mode).toBe('surf')
  stand(25, 20)
  push(-1, 0, 0.7)
  expect(world.mount?.mode).toBe('surf')
  while (world.mount) expect(push(-1, 0, 0.05)).toBe(world.mount ? 6.5 : 0)
  expect(ui.toast).toHaveBeenCalledExactlyOnceWith('Du gehst an Land.', '🌊')
  expect(position.x).toBeGreaterThan(18.7)
  expect(position.x).toBeLessThan(20)
  expect(position.y).toBe(0)
  expect(world.follower!.c.root.position.distanceTo(position)).toBeCloseTo(1.4)
})

test('ghosts walk through walls, but neither into water nor off the map', () => {
  ensure(game.save).on['ghost'] = true
  const position = stand(5, 11)
  expect(push(0, -1, 1)).toBe(4)
  expect(position.z).toBeCloseTo(7)
  stand(19, 15)
  expect(push(1, 0, 1)).toBe(0)
  expect(position.x).toBeLessThan(20)
  stand(-123.9, 15)
  expect(push(-1, 0, 1)).toBe(0)
  expect(position.x).toBeGreaterThan(-124.01)
})

test('whoever stops being a ghost inside a house stands before it, and gets away', async () => {
  ;({ game, world } = newWorld())
  await world.loadRegion(0)
  const { on } = ensure(game.save)
  on['ghost'] = true
  const [house] = (world.current as RegionPlace).layout.buildings
  const position = stand(house!.x, house!.z)
  push(0, 0, 0.1)
  expect([position.x, position.z]).toEqual([house!.x, house!.z])
  delete on['ghost']
  push(0, 0, 0.1)
  expect(world.blocked(position.x, position.z)).toBe(false)
  const ways = [push(1, 0, 0.1), push(-1, 0, 0.1), push(0, 1, 0.1), push(0, -1, 0.1)]
  expect(Math.max(...ways)).toBe(4)
})

test('feet are heard as they come down, those of a mount too, but nobody steps on water', () => {
  const steps = (seconds: number) => {
    game.audio.sfx.mockClear()
    input.move = { x: 0, y: -1 }
    for (let t = 0; t < seconds; t += 0.02) {
      const speed = world.movePlayer(0.02, input)
      world.player!.update(0.02)
      updateFollower(world, 0.02, speed)
      hearSteps(world, speed)
    }
    return game.audio.sfx.mock.calls.length
  }
  stand(5, 28)
  const walked = steps(2)
  expect(walked).toBeGreaterThan(2)
  expect(walked).toBeLessThan(6)
  world.setMount('ride', game.save.team[1])
  stand(5, 28)
  expect(steps(1)).toBeGreaterThan(2)
  stand(25, 28)
  world.setMount('surf', creature('panzerlon'), { x: 19, z: 20, ry: 0 })
  expect(steps(1)).toBe(0)
})

test('a large companion walks beside the player, not between them and the camera', () => {
  const [large, small] = [creature('panzerlon'), creature('glutzahn')]
  const asideOf = (m: typeof large) => {
    game.save.team = [m]
    world.refreshFollower()
    const position = stand(10, 20)
    world.cam.yaw = 0
    standBehind(world)
    const aside = () => Math.abs(world.follower!.c.root.position.x - position.x)
    const atFirst = aside()
    for (let t = 0; t < 3; t += 0.05) {
      push(0, -1, 0.05)
      updateFollower(world, 0.05, 4)
    }
    return [atFirst, aside()]
  }
  expect(Math.min(...asideOf(large))).toBeGreaterThan(0.9)
  expect(Math.max(...asideOf(small))).toBeLessThan(0.5)
  // the lower camera of an upright phone would see the small one before the player, too
  world.camera.aspect = 390 / 844
  expect(Math.min(...asideOf(small))).toBeGreaterThan(0.9)
})

test('while the player stands on an upright phone, a large companion waits beside them and in the picture', () => {
  game.save.team = [creature('panzerlon')]
  world.refreshFollower()
  world.camera.aspect = 390 / 844
  world.camera.updateProjectionMatrix()
  for (const ry of [0, 1.6, 3.1, 4.7]) {
    world.placePlayer(15, 15, 0)
    const player = world.player!.root.position
    const { position } = world.follower!.c.root
    position.set(15 - 1.4 * Math.sin(ry), 0, 15 - 1.4 * Math.cos(ry))
    for (let t = 0; t < 4; t += 0.05) updateFollower(world, 0.05, 0)
    world.camera.updateMatrixWorld()
    expect(Math.abs(position.clone().setY(0.5).project(world.camera).x)).toBeLessThan(0.8)
    expect(Math.abs(position.x - player.x)).toBeGreaterThan(0.8)
    expect(position.distanceTo(player)).toBeLessThan(3.5)
    // and comes along afterwards
    for (let t = 0; t < 3; t += 0.05) {
      player.z += 0.1
      updateFollower(world, 0.05, 2)
    }
    expect(position.distanceTo(player)).toBeLessThan(2.5)
  }
})

test('in a talk a small companion makes room, too', () => {
  stand(10, 20)
  world.refreshFollower()
  const root = new THREE.Object3D()
  root.position.set(12, 0, 20)
  Object.assign(world.cam.talk, { npc: { ch: { root } }, yaw: 0 })
  const { position } = world.follower!.c.root
  position.set(10, 0, 21.3)
  for (let t = 0; t < 2; t += 0.05) updateFollower(world, 0.05, 0)
  expect(position.x).toBeLessThan(9.1)
})

test('where a large companion has no room to step aside, it dissolves before the player', () => {
  world.camera.aspect = 390 / 844
  for (const [id, isNarrow, isGone] of [
    ['panzerlon', true, true],
    ['panzerlon', false, false],
    ['glutzahn', true, false],
  ] as const) {
    game.save.team = [creature(id)]
    openField({ game, world }, isNarrow ? ['###', '   ', '###'] : ['   ', '   ', '   '])
    vi.spyOn(world, 'blocked').mockImplementation((_, z) => isNarrow && Math.abs(z - 10.2) > 0.1)
    world.refreshFollower()
    world.placePlayer(15, 10.2, -Math.PI / 2)
    const { position } = world.follower!.c.root
    for (let t = 0; t < 2; t += 0.05) updateFollower(world, 0.05, 0)
    expect(companionGone.value > 0.5).toBe(isGone)
    expect(Math.abs(position.z - 10.2) > 0.9).toBe(!isNarrow)
  }
})

test('the first fit creature follows, the companion before it, and a mount before all', () => {
  const [first, second] = game.save.team as [ReturnType<typeof creature>, ReturnType<typeof creature>]
  const follower = () => {
    world.refreshFollower()
    return world.follower?.id
  }
  stand(10, 20)
  expect(follower()).toBe('glutzahn')
  const { c } = world.follower!
  expect(follower() && world.follower!.c).toBe(c)
  first.hp = 0
  expect(follower()).toBe('glutdrach')
  expect(c.root.parent).toBeNull()
  first.hp = 1
  game.save.companion = second.uid
  expect(follower()).toBe('glutdrach')
  second.shiny = true
  expect(follower() && world.follower!.shiny).toBe(true)

  game.save.companion = first.uid
  world.setMount('ride', second)
  expect(follower()).toBe('glutdrach')
  push(0, 0, 1)
  expect(world.player!.root.position.y).toBeGreaterThan(0.1)
  expect(world.player!.target).toBe('ride')
  // it went into the box
  game.save.team = [first]
  expect(follower()).toBe('glutzahn')
  expect(world.mount).toBeNull()
  push(0, 0, 1)
  expect(world.player!.root.position.y).toBeCloseTo(0)
  expect(world.player!.target).toBe('idle')
  game.save.team = []
  expect(follower()).toBeUndefined()
})

test('new clothes are put on where the player stands', () => {
  stand(10, 20)
  const { root } = world.player!
  root.rotation.y = 2
  root.visible = false
  world.buildPlayer()
  expect(world.player!.root).not.toBe(root)
  expect(world.player!.root).toMatchObject({ visible: false, position: { x: 10, z: 20 }, rotation: { y: 2 } })
  expect(root.parent).toBeNull()
})

test('a flight carries the player and the creature', () => {
  const position = stand(10, 20)
  world.setMount('ride', game.save.team[1])
  world.lift = 12
  world.update(0.05, input, false)
  expect(world.follower!.c.root.position.y).toBe(12)
  expect(position.y).toBeGreaterThan(12)
})
