import '../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import type { Game } from './game.ts'
import { storyTriggers } from './triggers.ts'
import { newWorld, openField } from './world/fixtures.ts'

test('the hint at a puzzle comes once on the way there, and leaves the view of its signs free', () => {
  const both = newWorld()
  const { layout } = openField(both, ['   ', '   ', '   ', '   '])
  layout.puzzle = { x: 15, z: 10, size: 14, kind: 'runes' }
  const shown = new Set<string>()
  const toast = vi.fn((text: string) => {
    shown.add(text)
    return () => shown.delete(text)
  })
  const { world } = both
  const game = Object.assign(both.game, { world, state: 'world', ui: { toast }, riddle: null })
  const standAt = (z: number) => {
    world.placePlayer(15, z, 0)
    storyTriggers(game as unknown as Game)
    return shown.size
  }
  expect([35, 25, 20, 12, 25].map(standAt)).toEqual([0, 1, 1, 0, 0])
  expect(toast).toHaveBeenCalledTimes(1)
})
