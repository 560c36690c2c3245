import { expect, test, vi } from 'vitest'
import { PROFILES } from '../core/profiles.ts'
import { paletteFor } from '../data/land-colours.ts'
import type { SkyWeather } from '../data/regions.ts'
import { newSave } from '../logic/save.ts'
import { newWorld } from './world/fixtures.ts'
import type { RegionPlace } from './world.ts'

async function inRegion(region = 0) {
  const { game, world } = newWorld()
  const place = (await world.loadRegion(region)) as RegionPlace
  return { game, world, place }
}

test('a region is kept, not built again, while the player is in its buildings', async () => {
  const { game, world, place } = await inRegion()
  const dispose = vi.spyOn(place.map.field, 'dispose')
  const { weather } = world
  const returnTo = { region: 0, x: 3, z: 40, ry: 1 }
  const { pitch, dist } = Object.assign(world.cam, { pitch: 0.3, dist: 12 })

  await world.loadInterior('house', 0, { returnTo })
  expect(place.map.root.parent).toBeNull()
  expect(world.weather).toBe(weather)
  expect(game.sky.dome.visible).toBe(false)
  // from one building straight into the next
  await world.loadInterior('shop', 0, { returnTo })
  expect(world.current).toMatchObject({ kind: 'shop', returnTo })

  const back = (await world.loadRegion(0, returnTo)) as RegionPlace
  expect(back.map).toBe(place.map)
  expect(dispose).not.toHaveBeenCalled()
  expect(game.sky.dome.visible).toBe(true)
  expect(world.player!.root.position).toMatchObject({ x: 3, z: 40 })
  expect(game.save.location).toEqual({ map: 'region:0', x: 3, z: 40, ry: 1 })
  expect(world.cam).toMatchObject({ pitch, dist })

  await world.loadRegion(1, 'constructor')
  expect(dispose).toHaveBeenCalledOnce()
  expect(game.save.location).toMatchObject(world.mapCache.get(1)!.spawn.start)
  expect(game.save.visited).toEqual({ 0: true, 1: true })
})

test('a region is built anew for another save and after a change of the graphics', async () => {
  const { game, world } = await inRegion()
  for (const change of [{ quality: { ...PROFILES.low } }, { save: newSave() }]) {
    const { map } = world.current as RegionPlace
    const dispose = vi.spyOn(map.field, 'dispose')
    await world.loadInterior('house', 0)
    Object.assign(game, change)
    const back = (await world.loadRegion(0)) as RegionPlace
    expect(back.map).not.toBe(map)
    expect(dispose).toHaveBeenCalledOnce()
  }
})

test('a cave stays dark and dry while the sky goes on behind it', async () => {
  const { game, world } = await inRegion(3)
  world.setWeather('storm')
  await world.loadInterior('cave', 3)
  game.sky.update(0.1, 720, world.player!.root.position, world.camera)
  expect(world.scene.fog).toMatchObject({ near: 8, far: 34 })
  expect(world.scene.fog!.color.getHex()).toBe(0x0a0e18)
  expect(game.sky.weather).toBeNull()
})

test.each(['rain', 'storm', 'fog'] as const)('%s darkens the day, but not the night', async weather => {
  const { game, world } = newWorld()
  const { sky } = game
  sky.setPalette(paletteFor(0))
  const light = (kind: SkyWeather, minutes: number) => {
    world.setWeather(kind)
    sky.update(0, minutes, world.camera.position, world.camera)
    return sky.sun.intensity + sky.hemi.intensity
  }
  expect(light(weather, 720)).toBeLessThan(0.9 * light('clear', 720))
  expect(light(weather, 1380)).toBeCloseTo(light('clear', 1380))
})

test('sun and moon take turns without a jump of light and shadows', () => {
  const { game, world } = newWorld()
  const { sky } = game
  sky.setPalette(paletteFor(0))
  const light = world.camera.position.clone()
  const before = light.clone()
  for (let minutes = 0; minutes < 1440; minutes++) {
    sky.update(0, minutes, world.camera.position, world.camera)
    const { position, target, intensity } = sky.sun
    light.subVectors(position, target.position).setLength(intensity)
    if (minutes > 0) expect(light.distanceTo(before), `at ${minutes} minutes`).toBeLessThan(0.12)
    before.copy(light)
  }
})

test('puzzles, people, closed gates and what seals a path are in the way', async () => {
  const { game, world, place } = await inRegion(2)
  const { layout } = place
  expect(world.puzzles).toHaveLength(1)
  const { area } = world.puzzles[0]!
  expect(world.height(area.x, area.z)).toBeGreaterThan(place.height(area.x, area.z))
  const diagonal = Array.from({ length: 100 }, (_, i) => i / 10)
  const post = diagonal.find(d => world.puzzles[0]!.blocked(area.x + d, area.z + d))!
  expect(world.blocked(area.x + post, area.z + post)).toBe(true)

  const { x, z } = layout.spawn.start
  expect(world.blocked(x, z)).toBe(false)
  const npc = world.addNPC({ id: 'test', role: 'kind', x: x + 0.6, z })
  expect(world.blocked(x, z)).toBe(true)
  expect(world.blocked(x, z, npc)).toBe(false)

  const north = layout.gates.find(({ id }) => id === 'north')!
  expect(world.blocked(north.x, north.z)).toBe(true)
  game.northOpen.mockReturnValue(true)
  world.updateGates()
  expect(world.blocked(north.x, north.z)).toBe(false)

  const obstacle = layout.obstacle!
  const beside = { x: obstacle.x + 2.1, z: obstacle.z }
  expect(world.obstacleBlocks(beside.x, beside.z)).toBe(true)
  game.save.found['obstacle:2'] = true
  expect(world.obstacleBlocks(beside.x, beside.z)).toBe(false)

  world.unload()
  expect(world.blocked(x, z)).toBe(true)
})
