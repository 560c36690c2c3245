import { readFileSync } from 'node:fs'
import { describe, expect, test } from 'vitest'
import * as adventure from './adventure.ts'
import { REGIONS } from './regions.ts'
import * as story from './story.ts'
import { RIVAL_STAGES } from './trainers.ts'
import { TYPES } from './types.ts'

const { PROFESSORS, playerText, professorLines } = story

/** Every text of the tables that ends like a sentence, however deep it lies; names and titles don't. */
function sentences(table: unknown): string[] {
  if (typeof table === 'string') return /[.!?…“]$/u.test(table) ? [table] : []
  return typeof table === 'object' && table !== null ? Object.values(table).flatMap(sentences) : []
}

const told = sentences([Object.values(story), Object.values(adventure)])

test('no two texts of the story are the same', () => {
  expect(told).toContain(story.ULME.reminder[0]!.text)
  expect(told.filter((text, i) => told.indexOf(text) !== i)).toEqual([])
})

test('texts are set like a German book, with pairs of quotation marks', () => {
  const unpaired = (text: string) => text.split('„').length !== text.split('“').length
  const typed = /["'”‘]|\.\.\.| {2}/u
  expect(told.filter(text => typed.test(text) || unpaired(text))).toEqual([])
})

describe('titles of the player', () => {
  test.each([
    ['Vor dir steht der neue Sternenmeister!', 'Vor dir steht die neue Sternenmeisterin!'],
    ['Der Sternenmeister kommt.', 'Die Sternenmeisterin kommt.'],
    [
      'Ein würdiger Sternenmeister, ja, ein würdiger Sternenmeister!',
      'Eine würdige Sternenmeisterin, ja, eine würdige Sternenmeisterin!',
    ],
    ['Du bist wirklich ein Sternenmeister.', 'Du bist wirklich eine Sternenmeisterin.'],
    ['Sternenmeister! Komm zurück, Sternenmeister.', 'Sternenmeisterin! Komm zurück, Sternenmeisterin.'],
    ['Ein Preis für den Sieger', 'Ein Preis für die Siegerin'],
    ['Gute Arbeit, Partner. Los, Partner!', 'Gute Arbeit, Partnerin. Los, Partnerin!'],
    ['Dein Partner wartet.', 'Dein Partner wartet.'],
    [
      'Sternenmeisterin Lyra leitet die Sternenmeisterschaft.',
      'Sternenmeisterin Lyra leitet die Sternenmeisterschaft.',
    ],
  ])('%s', (written, feminine) => {
    expect(playerText(written, 'w')).toBe(feminine)
    for (const gender of ['m', 'd', undefined]) expect(playerText(written, gender)).toBe(written)
  })

  test('a missing text stays undefined', () => {
    expect(playerText(undefined, 'w')).toBeUndefined()
  })

  test('no line of the story is left half masculine', () => {
    const rewritten = told.map(text => playerText(text, 'w')).filter(text => !told.includes(text))
    expect(rewritten).toContainEqual(expect.stringContaining('die neue Sternenmeisterin'))
    const masculine = /\b(der|dem|den|ein|dein|neuer|würdiger) (Sternenmeister|Sieger|Partner)in/i
    expect(rewritten.filter(text => masculine.test(text))).toEqual([])
  })
})

describe('professors', () => {
  test('each introduces the two types of the region', () => {
    expect(PROFESSORS).toHaveLength(REGIONS.length)
    for (const { id, types } of REGIONS) {
      for (const type of types) expect(PROFESSORS[id]!.intro).toContain(TYPES[type]!.name)
    }
  })

  test('speak of what comes next on the journey', () => {
    const region = REGIONS[2]!
    const who = 'Professor Volt'
    const visited = { flags: { 'prof:2': true }, badges: 2, champions: {} }
    const say = (journey: story.Journey) => professorLines(region, journey, region)

    expect(say({ ...visited, flags: { 'prof:1': true } })).toEqual([
      { who, mood: 'happy', text: PROFESSORS[2]!.intro },
      {
        who,
        mood: 'talk',
        text: `Mein Fachgebiet: ${region.professor.focus}. Wenn du mir hilfst, helfe ich dir.`,
      },
    ])
    expect(say(visited)).toEqual([
      {
        who,
        mood: 'talk',
        text: `Hast du schon das Rätsel „Transformator-Platten“ gesehen? ${region.puzzle.hint}`,
      },
    ])
    expect(say({ ...visited, badges: 3 })).toEqual([
      {
        who,
        mood: 'talk',
        text: 'Du hast das Siegel! Jetzt wartet Donnerfürstin Edda im Hochspannungsring auf dich.',
      },
    ])
    expect(say({ ...visited, badges: 3, champions: { 2: true } })).toEqual([
      {
        who,
        mood: 'happy',
        text: 'Champion vom Funkenfeld! Die Forschung hier verdankt dir viel. Die nächste Region wartet auf dich.',
      },
    ])
    const journey = { flags: { 'prof:15': true }, badges: 16, champions: { 15: true } }
    expect(professorLines(REGIONS[15]!, journey)[0]!.text).toContain('Der Sternengipfel wartet')
  })
})

test('professors speak under the titles they bear at home', () => {
  const titles = REGIONS.map(region => region.professor.title)
  const scenes = story.GUILD_SCENES.flatMap(({ intro, win }) => [...intro, ...win])
  const speakers = [...scenes, ...story.LEAGUE_FINALE].flatMap(({ who }) => who ?? [])
  const professors = speakers.filter(who => who.startsWith('Professor'))
  expect(professors).toContain('Professorin Astra')
  expect(professors.filter(who => !titles.includes(who))).toEqual([])
})

test('every scripted moment has its words', () => {
  expect(story.RIVAL.stages).toHaveLength(RIVAL_STAGES.length)
  const camps = REGIONS.filter(region => region.guild !== undefined)
  expect(story.GUILD_SCENES).toHaveLength(camps.length + 1)
})

test('the credits name the 3D library that is installed', () => {
  const { version, license } = JSON.parse(readFileSync('node_modules/three/package.json', 'utf8'))
  expect(story.CREDITS[3]).toContain(`three.js r${version.split('.')[1]} (${license}-Lizenz)`)
})
