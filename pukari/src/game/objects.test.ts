import '../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import { REGIONS } from '../data/regions.ts'
import { chestModel } from '../engine/buildings.ts'
import type { Game } from './game.ts'
import { healAt, interact, openChest } from './objects.ts'
import { newWorld, openField, stillInput } from './world/fixtures.ts'
import type { InteriorPlace } from './world.ts'

/** A game in an open field that only notes what it is asked for. */
function newGame() {
  const both = newWorld()
  openField(both, ['  '])
  const stored: string[] = []
  const game = Object.assign(both.game, {
    world: both.world,
    ui: { toast: vi.fn(), say: vi.fn(async () => 0), blocking: false },
    audio: { sfx: vi.fn() },
    saveNow: vi.fn(() => stored.push(JSON.stringify(both.game.save))),
  })
  return { game: game as unknown as Game, stored, ...game }
}

test('a chest opens before the eyes of the player and gives what it holds only once', async () => {
  const { game, stored, ui } = newGame()
  const mesh = chestModel()
  const chest = { kind: 'chest', id: 'chest', x: 0, z: 0, r: 1, label: 'Truhe', mesh } as const
  const opened = openChest(game, chest)
  // whoever closes the page now has it already
  expect(JSON.parse(stored[0]!)).toMatchObject({ chests: { 'region:0': true }, bag: game.save.bag })
  await opened
  expect(mesh.userData['lid'].rotation.x).toBe(-1.9)
  expect(ui.say).toHaveBeenLastCalledWith(['In der Truhe liegen: ★80, 4× Pukari-Kapsel, 2× Heiltropfen.'])

  const bag = { ...game.save.bag }
  await openChest(game, chest)
  expect(ui.say).toHaveBeenLastCalledWith(['Die Truhe ist leer.'])
  expect(game.save.bag).toEqual(bag)
})

test('behind each closed door of a town there is somebody else', async () => {
  const { game, ui } = newGame()
  Object.assign(game.world, { npcs: REGIONS[0]!.npcs.map(data => ({ data })) })
  const heard = new Set<string>()
  Object.assign(ui, { say: ([, { who }]: [string, { who: string }]) => heard.add(who) })
  for (const id of ['knock:house1', 'knock:house2', 'knock:house3']) {
    await interact(game, { kind: 'knock', id, x: 0, z: 0, r: 1, label: 'Wohnhaus' })
  }
  expect(heard.size).toBe(3)
})

test('wherever one stands at the counter, an upright phone shows the nurse and the healing light', async () => {
  const { game, ui } = newGame()
  const { world } = game
  world.current = null
  const { interior } = (await world.loadInterior('heal', 0)) as InteriorPlace
  world.buildPlayer()
  world.camera.aspect = 390 / 844
  world.camera.updateProjectionMatrix()
  const nurse = world.npcs.find(({ id }) => id === 'nurse')!
  for (const x of [-2, 2]) {
    world.placePlayer(x, -2.3, Math.PI)
    const ask = async () => {
      await new Promise(done => setTimeout(done, 500))
      for (let t = 0; t < 2; t += 0.1) world.update(0.1, stillInput(), false)
      return 1
    }
    Object.assign(ui, { ask })
    game.busy = 1
    await healAt(game)
    const [her, light, me] = [nurse.ch.root, interior.healGlow!, world.player!.root].map(
      ({ position }) => position.clone().setY(1.5).project(world.camera).x,
    )
    expect(her).toBeGreaterThan(-1)
    expect(her).toBeLessThan(me!)
    expect(light).toBeGreaterThan(me!)
    expect(light).toBeLessThan(1)
  }
})
