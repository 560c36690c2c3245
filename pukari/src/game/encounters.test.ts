import { expect, test, vi } from 'vitest'
import { createRng } from '../core/rng.ts'
import { makeMonster } from '../logic/monster.ts'
import type { Save } from '../logic/save.ts'
import { newScene } from './battle-scene/fixtures.ts'
import type { BattleRequest } from './battle-scene/request.ts'
import { battle, randomEncounter } from './encounters.ts'
import type { Game } from './game.ts'

const rng = createRng('encounters')

/** A game that notes what was stored when the end of a battle came into view. */
function newGame() {
  const { scene, save } = newScene()
  save.team = [makeMonster('glutzahn', 60, rng)]
  save.bag = { meisterball: 1 }
  let stored: Save | undefined
  const game = Object.assign(scene.game, {
    battleScene: scene,
    saveNow() {
      stored = structuredClone(save)
      return true
    },
    setState: vi.fn(),
    updateMusic: vi.fn(),
    dexRewards: vi.fn(),
    whiteout: vi.fn(async () => {}),
  }) as unknown as Game
  Object.assign(game.ui, { root: { append() {} } })
  Object.assign(game.audio, { play() {} })
  Object.assign(game.world, { refreshFollower() {} })
  const cover = { classList: { add() {} }, remove() {} } as unknown as HTMLElement
  vi.spyOn(document, 'createElement').mockReturnValueOnce(cover)
  const seen = vi.fn()
  scene.playEvents = async events => {
    if (events.some(({ t }) => t === 'end')) seen(structuredClone(stored))
  }
  return { game, scene, save, seen, stored: () => stored }
}

const against = (id: 'samenling' | 'felsling', level: number): BattleRequest => ({
  kind: 'wild',
  foeTeam: [makeMonster(id, level, rng)],
})

test('whoever is caught is stored before anybody sees it, and joins once', async () => {
  const { game, scene, save, seen } = newGame()
  scene.chooseAction = async slot => ({ slot, type: 'item', item: 'meisterball' })
  const { outcome } = await battle(game, against('samenling', 5))
  expect(outcome).toBe('caught')
  expect(seen).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      team: [
        expect.anything(),
        expect.objectContaining({ id: 'samenling', ball: 'meisterball', caughtIn: 0 }),
      ],
      bag: {},
      stats: expect.objectContaining({ battles: 1, caught: 1, 'caughtIn:0': 1 }),
    }),
  )
  expect(save.team).toHaveLength(2)
  // the battle's own list is another one, or its last pictures would show a guest
  expect(scene.b.sides[0].team).toHaveLength(1)
})

test('experience is stored with the victory; a defeat only at the healing centre', async () => {
  const winner = newGame()
  const before = structuredClone(winner.save.team[0]!)
  await battle(winner.game, against('samenling', 20))
  expect(winner.seen.mock.calls[0]![0].team[0].xp).toBeGreaterThan(before.xp)

  const loser = newGame()
  loser.save.team = [makeMonster('samenling', 2, rng)]
  await battle(loser.game, against('felsling', 60))
  expect(loser.game.whiteout).toHaveBeenCalledTimes(1)
  expect(loser.stored()).toBeUndefined()
})

test('a shiny creature comes alone, since nobody catches one of two', async () => {
  const { game, save } = newGame()
  save.team.push(makeMonster('samenling', 60, rng))
  const request = vi.fn()
  // whatever is a matter of luck happens
  Object.assign(game, { battle: request, rng: { ...rng, next: () => 0 } })
  await randomEncounter(game)
  const foeTeam = [expect.objectContaining({ shiny: true })]
  expect(request).toHaveBeenCalledWith(expect.objectContaining({ foeTeam, format: 'single', canCatch: true }))
})
