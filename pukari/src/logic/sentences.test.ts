/**
 * Every name in every sentence that takes one, as a list for somebody who knows German. Whoever changes a name or a
 * sentence reads the lines that differ, and then has them written anew: `npx vitest run sentences --update`.
 */
import { expect, test } from 'vitest'
import { evaluate } from '../../../cloud/radio-erfolge/evaluate.ts'
import { counted } from '../../../cloud/shared/counted.ts'
import { DEFS } from '../../../cloud/velmora-ach/definitions.ts'
import { pukari } from '../../../cloud/velmora-gameach/pukari.ts'
import { ITEMS } from '../data/items.ts'
import { REGIONS } from '../data/regions.ts'
import { SPECIES_IDS } from '../data/species.ts'
import { professorLines } from '../data/story.ts'
import { challengeOf, opponent, opponentDoes, TRAINERS, twoOf } from '../data/trainers.ts'
import { applyItem, giveHeld } from './items.ts'
import { describeEvolution, makeMonster } from './monster.ts'
import { ALL_QUESTS, mainObjective } from './progress.ts'
import { newSave } from './save.ts'

const begun = { metUlme: true, starterChosen: true, firstBattle: true, firstQuest: true }

function objectives(): string[] {
  return REGIONS.flatMap(({ id }) => {
    const save = newSave()
    Object.assign(save.flags, begun)
    save.badges = id
    for (let before = 0; before < id; before++) save.champions[before] = true
    const first = mainObjective(save).text
    save.badges = id + 1
    return [first, mainObjective(save).text]
  })
}

function professors(): string[] {
  return REGIONS.map(region => {
    const journey = { flags: { [`prof:${region.id}`]: true }, badges: region.id + 1, champions: {} }
    return professorLines(region, journey)[0]!.text
  })
}

function items(): string[] {
  return Object.keys(ITEMS).flatMap(id => {
    const m = makeMonster('form_1_1', 40)
    const used = applyItem(id, m)
    const held = giveHeld({ [id]: 1 }, m, id)
    return [used, held].flatMap(result => (result.ok && result.text ? [result.text] : []))
  })
}

const opponents = (): string[] =>
  Object.values(TRAINERS).flatMap(({ cls, name, format }) => {
    const who = format === 'double' ? twoOf(name) : name
    return [
      challengeOf(cls, who),
      `${opponentDoes(who, 'schickt', 'schicken')} Felsling in den Kampf!`,
      `Du hast ${opponent(who, 'accusative')} besiegt!`,
    ]
  })

const sections: Record<string, () => readonly (string | null)[]> = {
  Ziele: objectives,
  Professoren: professors,
  Regionen: () =>
    REGIONS.map(
      ({ whole, of, gym }) =>
        `Du hast ${whole} gemeistert. Das Licht-Siegel ${of}. Das Tor ${gym.of} ist verschlossen.`,
    ),
  Aufgaben: () =>
    ALL_QUESTS.filter(({ id }) => /^(prof|clue)_/.test(id)).flatMap(q => [
      q.title,
      q.desc,
      ...q.steps.map(({ text }) => text),
    ]),
  Gegenstände: items,
  Disks: () => Object.values(ITEMS).flatMap(item => (item.category === 'disk' ? [item.desc] : [])),
  Entwicklungen: () => SPECIES_IDS.map(id => describeEvolution(id)),
  Gegner: opponents,
  'Erfolge von Pukari': () => pukari.defs.map(({ desc }) => desc),
  'Erfolge über alle Spiele': () =>
    DEFS.flatMap(({ first, desc, thr }) => [
      first ?? null,
      desc.replace('{n}', String(thr.find(n => n > 1) ?? 1)),
    ]),
  Radio: () =>
    [0, 1, 2].flatMap(n =>
      evaluate(
        Object.fromEntries(
          [
            'days',
            'streak',
            'stations',
            'favs',
            'shows',
            'songs',
            'articles',
            'published',
            'level',
            'night',
          ].map(stat => [stat, n]),
        ),
      ).items.map(({ desc, reached, fmtValue }) => `${desc} ${fmtValue}, ${reached}`),
    ),
  Zahlen: () => [0, 1, 2, 12_400].map(n => counted(n, 'Punkt', 'Punkte')),
}

test('sentences with names and numbers read as in the reviewed list', async () => {
  const list = Object.entries(sections).map(([title, lines]) => {
    const found = [...new Set(lines().filter(line => line !== null))]
    return [`# ${title}`, ...found].join('\n')
  })
  await expect(`${list.join('\n\n')}\n`).toMatchFileSnapshot('sentences.txt')
})
