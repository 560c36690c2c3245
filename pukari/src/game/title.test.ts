import '../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import { createRng } from '../core/rng.ts'
import { makeMonster } from '../logic/monster.ts'
import type { Game } from './game.ts'
import { newLedger } from './ledger.ts'
import { toTitle } from './title.ts'
import { enterLocation } from './travel.ts'
import { newWorld } from './world/fixtures.ts'

test('the title shows an empty town, and whoever plays on has the companion back', async () => {
  const { game: both, world } = newWorld()
  both.save.team = [makeMonster('glutzahn', 5, createRng('title'))]
  const game = Object.assign(both, {
    world,
    coop: null,
    ledger: newLedger(),
    ui: { toast: vi.fn(), clear: vi.fn() },
    loadWithScreen: (work: (report: () => void) => unknown) => work(() => {}),
    saveNow: () => true,
    setState: vi.fn(),
    showTitle: vi.fn(),
    afterRegionLoaded: vi.fn(),
  }) as unknown as Game
  const seen = () => [world.player, world.follower?.c].map(figure => figure?.root.visible)

  const location = { map: 'region:0', spawn: 'heal', x: 0, z: 0, ry: 0 }
  await enterLocation(game, location)
  expect(seen()).toEqual([true, true])
  await toTitle(game)
  expect(seen()).toEqual([false, false])
  await enterLocation(game, location)
  expect(seen()).toEqual([true, true])
})
