import '../world/fixtures/page.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { createRng } from '../core/rng.ts'
import { REGIONS } from '../data/regions.ts'
import type { DialogueLine } from '../data/story.ts'
import { GUILD_BATTLES, trainerById } from '../data/trainers.ts'
import { makeMonster } from '../logic/monster.ts'
import { questById } from '../logic/progress.ts'
import { markRaid, raidOf, waitingGiant } from '../logic/raid.ts'
import type { BattleRequest } from './battle-scene.ts'
import { figureOf } from './figures.ts'
import type { Game } from './game.ts'
import { guildBattlesAt, guildEvent, resumeFinale } from './guild.ts'
import { leagueFinale, leagueTalk, resumeLeague } from './league.ts'
import { offerCatch, raidAt, raidBattle } from './raids.ts'
import { questTalk, residentLine } from './talk.ts'
import { championTalk, leaderTalk, trainerBattle } from './trainers.ts'
import { newWorld } from './world/fixtures.ts'
import type { Npc } from './world/npc.ts'

/** Notes what is said, and what was stored at that moment. */
function newStory() {
  const { game: base, world } = newWorld()
  const { save } = base
  save.team.push(makeMonster('glutzahn', 20))
  const said: string[] = []
  let stored = structuredClone(save)
  const say = async (lines: readonly (string | DialogueLine)[]) => {
    for (const line of lines) said.push(typeof line === 'string' ? line : line.text)
    return 0
  }
  const game = {
    ...base,
    world,
    rng: createRng('story'),
    ui: { say, ask: vi.fn(async () => 0), toast: vi.fn() },
    audio: { sfx() {}, play() {} },
    saveNow() {
      stored = structuredClone(save)
      return true
    },
    updateMusic() {},
    trainerBattle: vi.fn(async ({ id }: { id: string }) => {
      save.trainers[id] = true
      return { outcome: 'win' }
    }),
  } as unknown as Game
  Object.assign(game, {
    questTalk: (...rest: [null, ReturnType<typeof questById>]) => questTalk(game, ...rest),
    guildBattlesAt: (site: number) => guildBattlesAt(game, site),
  })
  return { game, save, said, say, stored: () => stored }
}

let story = newStory()
beforeEach(() => {
  story = newStory()
})

test('a quest whose thing the player has already found is accepted and handed in at once', async () => {
  const { game, save, said } = story
  save.flags['lost:clue_0'] = true
  const clue = questById('clue_0')!
  await questTalk(game, null, clue)
  expect(save.quests['clue_0']?.done).toBe(true)
  expect(said[0]).toContain('Agentin Juna, Sternenwacht')
  expect(said.at(-1)).toMatch(/^Erhalten: ★120/)

  said.length = 0
  vi.mocked(game.ui.ask).mockResolvedValueOnce(1)
  await questTalk(game, null, questById('clue_1'))
  expect(said).toEqual([])
  expect(save.quests['clue_1']).toBeUndefined()
})

test('nobody asks for caught creatures before the player has a first one', async () => {
  const { game, save, said } = story
  const partner = save.team.splice(0)
  await questTalk(game, null, questById('q0_mira'))
  expect(save.quests['q0_mira']).toBeUndefined()
  expect(said).toEqual([expect.stringContaining('Professor Ulme')])
  await questTalk(game, null, questById('q0_lost'))
  expect(save.quests['q0_lost']).toBeDefined()

  save.team.push(...partner)
  await questTalk(game, null, questById('q0_mira'))
  expect(save.quests['q0_mira']).toBeDefined()
})

test('residents say their lines in turn, and other lines as the story goes on', () => {
  const { save } = story
  const resident = { ...REGIONS[0]!.npcs[0]!, lines: { pre: ['a', 'b', 'c'], post: ['d', 'e'], done: ['f'] } }
  const talk = () => residentLine(resident, save, 0)
  expect([talk(), talk(), talk(), talk()]).toEqual(['a', 'b', 'c', 'a'])
  save.badges = 1
  expect(talk()).toBe('d')
  save.champions[0] = true
  expect(talk()).toBe('f')
})

test('the card to the summit is stored before anybody speaks of it, also when only the words were missed', async () => {
  for (const won of [false, true]) {
    const { game, save, say, stored } = newStory()
    if (won) for (const { id } of GUILD_BATTLES[6]!) save.trainers[id] = true
    const farewell = vi.fn()
    game.ui.say = async lines => {
      if (save.guild[6] === 'done') farewell(stored().bag['brixcode'], stored().guild[6])
      return say(lines as string[])
    }
    await guildEvent(game, 6)
    expect(game.trainerBattle).toHaveBeenCalledTimes(won ? 0 : 2)
    expect(farewell.mock.calls[0]).toEqual([1, 'done'])
  }
})

test('whoever closes the page while the lights return sees them return on coming back', async () => {
  const { game, save, stored } = story
  for (const { id } of GUILD_BATTLES[7]!) save.trainers[id] = true
  game.ui.fade = () => new Promise(() => {})
  void guildEvent(game, 7)
  expect(stored().guild[7]).toBe('done')

  const { game: later } = newStory()
  Object.assign(later.save, stored())
  later.script = vi.fn()
  resumeFinale(later)
  expect(later.script).toHaveBeenCalled()

  later.save.flags['summitDone'] = true
  resumeFinale(later)
  expect(later.script).toHaveBeenCalledTimes(1)
})

test('whoever closes the page before the credits sees them on coming back, and only once', async () => {
  const { game, save, stored } = story
  save.league = 4
  vi.mocked(game.trainerBattle).mockImplementation(async (_trainer, _npc, extra) => {
    extra?.won?.()
    return { outcome: 'win' }
  })
  game.ui.fade = () => new Promise(() => {})
  void leagueTalk(game, nobody, foe('league_4'))
  await vi.waitFor(() => expect(stored().league).toBe(5))

  const { game: later } = newStory()
  Object.assign(later.save, stored())
  later.script = vi.fn()
  resumeLeague(later)
  expect(later.script).toHaveBeenCalled()

  // it ends, and be it because the hall can't be built
  later.world.current = { type: 'region' } as typeof later.world.current
  later.enterInterior = () => Promise.reject(new Error('no hall'))
  await expect(leagueFinale(later)).rejects.toThrow('no hall')
  resumeLeague(later)
  expect(later.script).toHaveBeenCalledTimes(1)
})

test('Brix is in the camp until nobody is after him any more, then in the town', async () => {
  const { game, save } = story
  const { world, guildBattlesAt } = game
  Object.assign(world.game, { guildBattlesAt })
  const region = REGIONS.findIndex(({ guild }) => guild === 6)
  const called = () => world.npcs.filter(({ name }) => name?.startsWith('Brix')).map(({ id }) => id)
  await world.loadRegion(region)
  expect(called()).toEqual(['brixCamp'])
  const inCamp = figureOf(game)('Brix')!
  const { x, z } = inCamp.ch.root.position
  expect(world.blocked(x, z, inCamp)).toBe(false)

  save.guild[6] = 'done'
  await world.loadRegion(region)
  expect(called()).toEqual(['npc3'])
})

test('the guild leaves its research station through the door', async () => {
  const { game, save } = story
  const { world } = game
  save.trainers['g2_grunt'] = true
  await world.loadInterior('station', 6)
  const gang = [...world.npcs]
  expect(gang).toHaveLength(2)
  await guildEvent(game, 2)
  expect(gang.map(({ walkTo }) => walkTo)).toMatchObject([
    { x: 0, z: 10.5 },
    { x: 0, z: 10.5 },
  ])
  for (let t = 0; t < 8; t += 0.1) world.updateNPCs(0.1)
  expect(world.npcs).toEqual([])
})

const nobody = { name: 'Wer', ch: { setTalking() {}, play() {} } } as unknown as Npc
const foe = (id: string) => trainerById(id)!

test.each<[string, badges: number, fight: (game: Game) => Promise<void>, won: object]>([
  ['seal', 0, game => leaderTalk(game, nobody, foe('leader_0')), { badges: 1, bag: { levelbonbon: 1 } }],
  ['region', 1, game => championTalk(game, nobody, foe('champ_0')), { champions: { 0: true } }],
  ['trial', 16, game => leagueTalk(game, nobody, foe('league_4')), { league: 5, dex: { schnurrik: 2 } }],
])('a page that goes during the last battle for a %s takes nothing away', async (_, badges, fight, won) => {
  const { game, save } = story
  Object.assign(save, { badges, league: 4, guild: { 0: 'done' } })
  Object.assign(save.trainers, { gymtr_0_0: true, gymtr_0_1: true })
  const { coins } = save
  game.trainerBattle = (...rest) => trainerBattle(game, ...rest)
  const battle = vi.fn((request: BattleRequest) => {
    request.book?.({ outcome: 'win' })
    return new Promise<never>(() => {})
  })
  game.battle = battle
  void fight(game)
  await vi.waitFor(() => expect(battle).toHaveBeenCalled())
  expect(save).toMatchObject(won)
  expect(save.coins).toBeGreaterThan(coins)
})

test('whoever loses to a leader hears what would help', async () => {
  const { game, save, said } = story
  Object.assign(save.trainers, { gymtr_0_0: true, gymtr_0_1: true })
  game.trainerBattle = async () => ({ outcome: 'lose' })
  await leaderTalk(game, nobody, foe('leader_0'))
  expect(said.at(-2)).toContain(
    'Felsling ist auf Level 8 und verträgt Wasser, Pflanze und Erde schlecht. Sechs',
  )
  expect(said.at(-1)).toContain('Im Laden')
  save.bag['trank'] = 5
  await leaderTalk(game, nobody, foe('leader_0'))
  expect(said.at(-1)).toContain('In deiner Tasche')
  expect(save.badges).toBe(0)
})

test('whoever loses in the league with a strong team hears of types, and where the next shop is', async () => {
  const { game, save, said } = story
  save.team = Array.from({ length: 6 }, () => makeMonster('glutzahn', 60))
  game.trainerBattle = async () => ({ outcome: 'lose' })
  await leagueTalk(game, nobody, foe('league_0'))
  expect(said.at(-2)).toContain('auf die Typen an')
  expect(said.at(-1)).toContain('Im Laden von Himmelskrone')
  for (const m of save.team) m.lv = 40
  await leagueTalk(game, nobody, foe('league_0'))
  expect(said.at(-2)).toContain('Noch ein paar Level')
  expect(save.league).toBe(0)
})

test('a beaten giant can still be taken along after the game was closed, once', async () => {
  const { game, save, stored } = story
  save.bag['superball'] = 5
  game.dexRewards = () => {}
  game.battle = async request => {
    request.book?.({ outcome: 'win' })
    game.saveNow()
    return { outcome: 'win' }
  }
  const asked = vi.fn(() => new Promise<never>(() => {}))
  game.ui.ask = asked
  const raid = raidOf(save, 3)
  void raidBattle(game, raid)
  await vi.waitFor(() => expect(asked).toHaveBeenCalled())

  const later = newStory()
  Object.assign(later.save, stored())
  Object.assign(later.game, { dexRewards() {} })
  expect(waitingGiant(later.save, 2)).toBeNull()
  expect(waitingGiant(later.save, 3)).toEqual(raid)
  await offerCatch(later.game, waitingGiant(later.save, 3)!)
  expect(later.stored().team.at(-1)!.id).toBe(raid.id)
  expect(waitingGiant(later.stored(), 3)).toBeNull()
})

test('a beaten giant waits for a capsule of any kind but the only one', async () => {
  const { game, save, said } = story
  game.dexRewards = () => {}
  game.world.current = { type: 'region', region: 3 } as never
  save.flags['firstQuest'] = true
  const raid = raidOf(save, 3)
  markRaid(save, raid)
  save.bag = { meisterball: 1 }
  await raidAt(game)
  expect(said.at(-1)).toContain('wartet im Sternennest auf dich')
  save.bag['freundball'] = 1
  await raidAt(game)
  expect(save.team.at(-1)).toMatchObject({ id: raid.id, ball: 'freundball', friendship: 160 })
  expect(save.bag).toEqual({ meisterball: 1 })
  await raidAt(game)
  expect(said.at(-1)).toContain('Morgen wartet hier ein neuer Riese')
})

test('a giant is called beatable only where the team is about as strong', async () => {
  const { game, save } = story
  save.flags['firstQuest'] = true
  save.badges = 16
  const asked = vi.mocked(game.ui.ask).mockResolvedValue(1)
  const outlook = async (level: number) => {
    save.team[0]!.lv = level
    await raidAt(game)
    return String(asked.mock.lastCall?.[0])
  }
  expect(await outlook(64)).toContain('Noch ist es viel stärker als dein Team.')
  expect(await outlook(65)).toContain('Zu zweit habt ihr eine Chance!')
})
