import { describe, expect, test } from 'vitest'
import { REGIONS } from '../data/regions.ts'
import { ANCIENT_IDS, SPECIES_IDS, speciesByType } from '../data/species.ts'
import { CHAPTERS } from '../data/story.ts'
import { GUILD_BATTLES } from '../data/trainers.ts'
import { add } from './items.ts'
import {
  ALL_QUESTS,
  acceptQuest,
  activeQuests,
  ambushPending,
  arenaOpen,
  caughtCount,
  championAvailable,
  chapterOf,
  grantReward,
  guildActive,
  guildNext,
  leaderAvailable,
  leagueOpen,
  mainObjective,
  northGateOpen,
  type Objective,
  postgame,
  type QuestStep,
  questById,
  questState,
  regionQuests,
  stepProgress,
  summitOpen,
  turnInQuest,
} from './progress.ts'
import { migrateV1, newSave, type Save } from './save.ts'

/** On foot: every north gate on the way must be open. Back to the south nobody is stopped. */
function canWalk(s: Save, from: number, to: number): boolean {
  const gates = REGIONS.slice(from, to)
  return gates.every(({ id }) => northGateOpen(s, id)) && (to < 16 || summitOpen(s))
}

/** Does what the objective asks for, as far as the rules let the player. */
function fulfil(s: Save, { region, target }: Objective): void {
  const r = region!
  switch (target) {
    case 'professor':
      s.flags[s.flags.firstBattle ? 'firstQuest' : s.flags.metUlme ? 'firstBattle' : 'metUlme'] = true
      return
    case 'podium':
      s.flags.starterChosen = true
      return
    case 'guild':
      beatGuild(s, REGIONS[r]!.guild!)
      return
    case 'ambush':
      expect(ambushPending(s, r)).toBe(true)
      s.trainers[`amb_${r}`] = true
      return
    case 'puzzle':
      expect(arenaOpen(s, r)).toBe(false)
      s.puzzles[`region:${r}`] = true
      return
    case 'arena':
      expect([arenaOpen(s, r), leaderAvailable(s, r)]).toEqual([true, true])
      s.badges = r + 1
      return
    case 'champion':
      expect(championAvailable(s, r)).toBe(true)
      s.champions[r] = true
      return
    case 'north':
      expect(canWalk(s, r, 16)).toBe(true)
      beatGuild(s, 7)
      s.flags.summitDone = true
      return
    case 'league':
      expect(leagueOpen(s)).toBe(true)
      s.league++
      return
    default:
      throw new Error(`Nobody knows how to fulfil ${target}`)
  }
}

function beatGuild(s: Save, site: number): void {
  expect(guildActive(s, site)).toBe(true)
  for (let next = guildNext(s, site); next !== 'done'; next = guildNext(s, site)) {
    s.trainers[GUILD_BATTLES[site]![next]!.id] = true
  }
  s.guild[site] = 'done'
  if (site === 6) add(s.bag, 'brixcode')
}

/** Follows the objectives until the player is star master, and returns them. */
function playStory(s: Save): string[] {
  const told: string[] = []
  let here = Number(s.location.map.split(':')[1])
  for (let next = mainObjective(s); next.region !== null; next = mainObjective(s)) {
    expect(told).not.toContain(next.text)
    told.push(next.text)
    expect(canWalk(s, here, next.region)).toBe(true)
    here = next.region
    fulfil(s, next)
  }
  expect(postgame(s)).toBe(true)
  return told
}

describe('the objectives lead to the end', () => {
  test('from the first morning to the last trial', () => {
    const s = newSave()
    const told = playStory(s)
    // the opening, four tasks a region, the summit and the league
    expect(told).toHaveLength(4 + 4 * 16 + 1 + 5)
    expect(told.slice(0, 9)).toEqual([
      'Sprich mit Professor Ulme vor der Glaskuppel.',
      'Untersuche die Pukari-Kapseln auf dem Podest unter der Kuppel.',
      'Besiege das wilde Pukari im Beet vor der Kuppel.',
      'Sprich noch einmal mit Professor Ulme.',
      'Die Schattengilde lauert am Südpfad im Moostal! Halte sie auf!',
      'Löse das Rätsel „Mühlstein-Runen“ im Moostal.',
      'Gewinne das Licht-Siegel bei Fels-Fiete (Moosgarten-Arena).',
      expect.stringMatching(/^Besiege Meisterin Lin am Champion-Ort „.+“ im Moostal\.$/),
      'Die Schattengilde lauert am Hafenweg an der Korallküste! Halte sie auf!',
    ])
    expect(told).toContain(
      'Stoppe die Schattengilde im Funkenfeld – ihr Ballon wurde nahe der Stadt gesehen.',
    )
    expect(told).toContain(
      'Stoppe die Schattengilde im Glutland – ihre Forschungsstation liegt am Glutkegel.',
    )
    expect(told.slice(-7, -4)).toEqual([
      'Besiege Himmelsmeisterin Auri in Himmelskrone.',
      'Steige durch das Nordtor von Himmelskrone zum Sternengipfel und stoppe Varga.',
      'Bestehe Meisterprüfung 1/5 der Sternenliga am Sternengipfel.',
    ])

    expect(mainObjective(s)).toMatchObject({
      text: 'Postgame: Finde die 4 verbleibenden uralten Wächter.',
      target: 'legend',
    })
    for (const id of ANCIENT_IDS) s.dex[id] = 2
    expect(mainObjective(s).text).toContain(`(4/${SPECIES_IDS.length})`)
  })

  test.each([
    ['no champion', () => false],
    ['every other champion', (region: number) => region % 2 === 0],
    ['every champion', () => true],
  ])('from any save of the first edition that had beaten %s', (_, beaten) => {
    for (let badges = 0; badges <= 16; badges++) {
      const champions = Object.fromEntries(REGIONS.filter(({ id }) => beaten(id)).map(({ id }) => [id, true]))
      for (const guild of [{}, { 0: true, 1: true, 2: true, 3: true }]) {
        playStory(migrateV1({ team: [{ id: 'felsling', lv: 20 }], badges, champions, guild })!)
      }
    }
  })

  test('to the next seal, whatever champions were passed by on the way to it', () => {
    const champions = Object.fromEntries([0, 1, 2, 4, 5, 6, 7].map(id => [id, true]))
    const s = migrateV1({ team: [{ id: 'felsling', lv: 20 }], badges: 8, champions })!
    expect(mainObjective(s)).toMatchObject({ region: 8, target: 'guild' })
    s.badges = 9
    expect(mainObjective(s)).toMatchObject({ region: 8, target: 'champion' })
  })

  test('the card that opens the summit waits where Brix is', () => {
    const s = newSave()
    playStory(s)
    delete s.bag.brixcode
    expect(mainObjective(s)).toMatchObject({ region: 14, target: 'guild' })
    expect(summitOpen(s)).toBe(false)
  })
})

test('chapters follow the guild, or the seals of those who passed it by', () => {
  const s = newSave()
  const chapters = [chapterOf(s)]
  const then = (change: () => void) => {
    change()
    chapters.push(chapterOf(s))
  }
  then(() => (s.badges = 3))
  then(() => (s.guild[2] = 'done'))
  then(() => (s.badges = 9))
  then(() => add(s.bag, 'brixcode'))
  then(() => (s.flags.summitDone = true))
  then(() => (s.league = 5))
  expect(chapters).toEqual([...CHAPTERS.keys()])
})

/** Gives the player just enough for the step. */
function meet(s: Save, step: QuestStep): void {
  const enter = (ids: readonly string[], mark: 1 | 2) => {
    for (const id of ids) s.dex[id] = mark
  }
  if (step.kind === 'flag') s.flags[step.flag] = true
  if (step.kind === 'catchType') enter(speciesByType(step.type).slice(0, step.count), 2)
  if (step.kind === 'dexCount') enter(SPECIES_IDS.slice(0, step.count), 2)
  if (step.kind === 'seenType') enter(speciesByType(step.types[1]!).slice(0, step.count), 1)
  if (step.kind === 'catchIn') s.stats[`caughtIn:${step.region}`] = step.count
}

describe('quests', () => {
  test('every one can be taken, done and handed in, once', () => {
    expect(new Set(ALL_QUESTS.map(({ id }) => id)).size).toBe(ALL_QUESTS.length)
    for (const quest of ALL_QUESTS) {
      const s = newSave()
      expect(questState(s, quest)).toEqual({ status: 'new', step: 0 })
      expect(turnInQuest(s, quest).ok).toBe(false)
      expect(acceptQuest(s, quest)).toEqual({ status: 'active', step: 0 })
      quest.steps.forEach((step, i) => {
        expect(questState(s, quest).step).toBe(i)
        if ('count' in step) expect(stepProgress(s, step)).toBe(`0/${step.count}`)
        expect(turnInQuest(s, quest).ok).toBe(i === quest.steps.length - 1)
        meet(s, step)
      })
      expect(questState(s, quest)).toEqual({ status: 'done', step: quest.steps.length })
      const { coins } = s
      expect([turnInQuest(s, quest).ok, s.coins]).toEqual([false, coins])
    }
  })

  test('research wants species of either type, then a catch in the region', () => {
    const quest = questById('prof_6')!
    expect(quest).toMatchObject({
      giver: 'Professor Ignis',
      title: 'Forschungsauftrag Glutland',
      reward: { coins: 560, items: { supertrank: 3, superball: 3 } },
    })
    expect(quest.steps.map(({ text }) => text)).toEqual([
      'Sieh dir 4 verschiedene Arten der Typen feuer / gestein an.',
      'Fange ein Pukari im Glutland.',
      'Berichte Professor Ignis im Labor.',
    ])
    expect(regionQuests(6).map(({ id }) => id)).toEqual(['q6_sira', 'q6_hammer', 'prof_6', 'clue_6'])
  })

  test('what was caught or found before counts, and stays counted', () => {
    const s = newSave()
    const mira = questById('q0_mira')!
    const [first] = mira.steps
    for (const id of speciesByType('pflanze').slice(0, 5)) s.dex[id] = 2
    s.dex.unheardOf = 2
    expect(stepProgress(s, first!)).toBe('2/2')
    expect(acceptQuest(s, mira).status).toBe('ready')
    s.dex = {}
    expect(questState(s, mira).status).toBe('ready')
    s.flags['lost:q0_lost'] = true
    expect(acceptQuest(s, questById('q0_lost')!).status).toBe('ready')
    expect(activeQuests(s).map(({ quest }) => quest.id)).toEqual(['q0_mira', 'q0_lost'])
  })

  test('steps that an older edition counted differently lose nobody the reward', () => {
    const s = newSave()
    s.quests = { q0_mira: { step: 99 }, q0_lost: { step: 99, done: true }, q_forgotten: { step: 1 } }
    expect(questState(s, questById('q0_mira')!)).toEqual({ status: 'ready', step: 1 })
    expect(questState(s, questById('q0_lost')!)).toEqual({ status: 'done', step: 2 })
    expect(turnInQuest(s, questById('q0_mira')!).ok).toBe(true)
    expect(activeQuests(s)).toEqual([])
  })
})

test('a reward is booked and read out part by part', () => {
  const s = newSave()
  const lines = grantReward(s, { coins: 300, items: { superball: 2, trank: 0 }, keyItem: 'mondlaterne' })
  expect(lines).toEqual(['★300', '2× Plus-Kapsel', 'Mondlaterne'])
  expect(s).toMatchObject({ coins: 600, bag: { superball: 2, trank: 3, mondlaterne: 1 } })
  expect(caughtCount(s)).toBe(0)
})
