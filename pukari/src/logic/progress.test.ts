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
function canWalk(save: Save, from: number, to: number): boolean {
  const gates = REGIONS.slice(from, to)
  return gates.every(({ id }) => northGateOpen(save, id)) && (to < 16 || summitOpen(save))
}

/** Does what the objective asks for, as far as the rules let the player. */
function fulfil(save: Save, { region, target }: Objective): void {
  const r = region!
  switch (target) {
    case 'professor':
      save.flags[save.flags.firstBattle ? 'firstQuest' : save.flags.metUlme ? 'firstBattle' : 'metUlme'] =
        true
      return
    case 'podium':
      save.flags.starterChosen = true
      return
    case 'guild':
      beatGuild(save, REGIONS[r]!.guild!)
      return
    case 'ambush':
      expect(ambushPending(save, r)).toBe(true)
      save.trainers[`amb_${r}`] = true
      return
    case 'puzzle':
      expect(arenaOpen(save, r)).toBe(false)
      save.puzzles[`region:${r}`] = true
      return
    case 'arena':
      expect([arenaOpen(save, r), leaderAvailable(save, r)]).toEqual([true, true])
      save.badges = r + 1
      return
    case 'champion':
      expect(championAvailable(save, r)).toBe(true)
      save.champions[r] = true
      return
    case 'north':
      expect(canWalk(save, r, 16)).toBe(true)
      beatGuild(save, 7)
      save.flags.summitDone = true
      return
    case 'league':
      expect(leagueOpen(save)).toBe(true)
      save.league++
      return
    default:
      throw new Error(`Nobody knows how to fulfil ${target}`)
  }
}

function beatGuild(save: Save, site: number): void {
  expect(guildActive(save, site)).toBe(true)
  for (let next = guildNext(save, site); next !== 'done'; next = guildNext(save, site)) {
    save.trainers[GUILD_BATTLES[site]![next]!.id] = true
  }
  save.guild[site] = 'done'
  if (site === 6) add(save.bag, 'brixcode')
}

/** Follows the objectives until the player is star master, and returns them. */
function playStory(save: Save): string[] {
  const told: string[] = []
  let here = Number(save.location.map.split(':')[1])
  for (let next = mainObjective(save); next.region !== null; next = mainObjective(save)) {
    expect(told).not.toContain(next.text)
    told.push(next.text)
    expect(canWalk(save, here, next.region)).toBe(true)
    here = next.region
    fulfil(save, next)
  }
  expect(postgame(save)).toBe(true)
  return told
}

describe('the objectives lead to the end', () => {
  test('from the first morning to the last trial', () => {
    const save = newSave()
    const told = playStory(save)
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
      'Besiege Meisterin Lin im Champion-Pavillon (Moostal).',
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

    expect(mainObjective(save)).toMatchObject({
      text: 'Postgame: Finde die 4 verbleibenden uralten Wächter.',
      target: 'legend',
    })
    const [last, ...found] = ANCIENT_IDS
    for (const id of found) save.dex[id] = 2
    expect(mainObjective(save).text).toBe('Postgame: Finde den letzten uralten Wächter.')
    save.dex[last!] = 2
    const pages = `Postgame: Vervollständige das Pukaribuch (4/${SPECIES_IDS.length})`
    expect(mainObjective(save).text).toBe(`${pages} und fordere Champions zur Revanche.`)
    for (const { id } of REGIONS) save.trainers[`rematch_${id}`] = true
    expect(mainObjective(save).text).toBe(`${pages}.`)
    for (const id of SPECIES_IDS) save.dex[id] = 2
    expect(mainObjective(save).text).toContain('Alles geschafft!')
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
    const save = migrateV1({ team: [{ id: 'felsling', lv: 20 }], badges: 8, champions })!
    expect(mainObjective(save)).toMatchObject({ region: 8, target: 'guild' })
    save.badges = 9
    expect(mainObjective(save)).toMatchObject({ region: 8, target: 'champion' })
  })

  test('the card that opens the summit waits where Brix is', () => {
    const save = newSave()
    playStory(save)
    delete save.bag.brixcode
    expect(mainObjective(save)).toMatchObject({ region: 14, target: 'guild' })
    expect(summitOpen(save)).toBe(false)
  })
})

test('chapters follow the guild, or the seals of those who passed it by', () => {
  const save = newSave()
  const chapters = [chapterOf(save)]
  const then = (change: () => void) => {
    change()
    chapters.push(chapterOf(save))
  }
  then(() => (save.badges = 3))
  then(() => (save.guild[2] = 'done'))
  then(() => (save.badges = 9))
  then(() => add(save.bag, 'brixcode'))
  then(() => (save.flags.summitDone = true))
  then(() => (save.league = 5))
  expect(chapters).toEqual([...CHAPTERS.keys()])
})

/** Gives the player just enough for the step. */
function meet(save: Save, step: QuestStep): void {
  const enter = (ids: readonly string[], mark: 1 | 2) => {
    for (const id of ids) save.dex[id] = mark
  }
  if (step.kind === 'flag') save.flags[step.flag] = true
  if (step.kind === 'catchType') enter(speciesByType(step.type).slice(0, step.count), 2)
  if (step.kind === 'dexCount') enter(SPECIES_IDS.slice(0, step.count), 2)
  if (step.kind === 'seenType') enter(speciesByType(step.types[1]!).slice(0, step.count), 1)
  if (step.kind === 'stat') save.stats[step.stat] = step.count
}

describe('quests', () => {
  test('every one can be taken, done and handed in, once', () => {
    expect(new Set(ALL_QUESTS.map(({ id }) => id)).size).toBe(ALL_QUESTS.length)
    for (const quest of ALL_QUESTS) {
      const save = newSave()
      expect(questState(save, quest)).toEqual({ status: 'new', step: 0 })
      expect(turnInQuest(save, quest).ok).toBe(false)
      expect(acceptQuest(save, quest)).toEqual({ status: 'active', step: 0 })
      quest.steps.forEach((step, i) => {
        expect(questState(save, quest).step).toBe(i)
        if ('count' in step) expect(stepProgress(save, step)).toBe(`0/${step.count}`)
        expect(turnInQuest(save, quest).ok).toBe(i === quest.steps.length - 1)
        meet(save, step)
      })
      expect(questState(save, quest)).toEqual({ status: 'done', step: quest.steps.length })
      const { coins } = save
      expect([turnInQuest(save, quest).ok, save.coins]).toEqual([false, coins])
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
      'Sieh dir 4 verschiedene Arten der Typen Feuer und Gestein an.',
      'Fange ein Pukari im Glutland.',
      'Berichte Professor Ignis im Labor.',
    ])
    // after the residents' own errands
    expect(
      regionQuests(6)
        .map(({ id }) => id)
        .slice(-2),
    ).toEqual(['prof_6', 'clue_6'])
  })

  test('what was caught or found before counts, and stays counted', () => {
    const save = newSave()
    const mira = questById('q0_mira')!
    const [first] = mira.steps
    for (const id of speciesByType('pflanze').slice(0, 5)) save.dex[id] = 2
    save.dex.unheardOf = 2
    expect(stepProgress(save, first!)).toBe('2/2')
    expect(acceptQuest(save, mira).status).toBe('ready')
    save.dex = {}
    expect(questState(save, mira).status).toBe('ready')
    save.flags['lost:q0_lost'] = true
    expect(acceptQuest(save, questById('q0_lost')!).status).toBe('ready')
    expect(activeQuests(save).map(({ quest }) => quest.id)).toEqual(['q0_mira', 'q0_lost'])
  })

  test('quests with more steps done than there are can still be handed in', () => {
    const save = newSave()
    save.quests = { q0_mira: { step: 99 }, q0_lost: { step: 99, done: true }, q_forgotten: { step: 1 } }
    expect(questState(save, questById('q0_mira')!)).toEqual({ status: 'ready', step: 1 })
    expect(questState(save, questById('q0_lost')!)).toEqual({ status: 'done', step: 2 })
    expect(turnInQuest(save, questById('q0_mira')!).ok).toBe(true)
    expect(activeQuests(save)).toEqual([])
  })
})

test('a reward is booked and read out part by part', () => {
  const save = newSave()
  const lines = grantReward(save, { coins: 300, items: { superball: 2, trank: 0 }, keyItem: 'mondlaterne' })
  expect(lines).toEqual(['★300', '2× Plus-Kapsel', 'Mondlaterne'])
  expect(save).toMatchObject({ coins: 600, bag: { superball: 2, trank: 3, mondlaterne: 1 } })
  expect(caughtCount(save)).toBe(0)
})
