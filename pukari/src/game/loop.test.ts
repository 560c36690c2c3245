import '../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import type { Game } from './game.ts'
import { tickTime } from './loop.ts'
import { newWorld } from './world/fixtures.ts'

test('the music of a place returns only when no scene of the story is running', () => {
  const { game: world } = newWorld()
  const updateMusic = vi.fn()
  const game = Object.assign(world, { autosaveT: 0, updateMusic }) as unknown as Game
  const passTime = () => {
    for (let i = 0; i < 70; i++) tickTime(game, 0.05)
  }
  game.busy = 1
  passTime()
  expect(updateMusic).not.toHaveBeenCalled()
  game.busy = 0
  passTime()
  expect(updateMusic).toHaveBeenCalled()
})
