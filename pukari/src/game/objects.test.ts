import '../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import { chestModel } from '../engine/buildings.ts'
import type { Game } from './game.ts'
import { openChest } from './objects.ts'
import { newWorld, openField } from './world/fixtures.ts'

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
