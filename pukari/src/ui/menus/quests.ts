/** The menu's page with the quests. */
import { capital } from '../../core/german.ts'
import { REGIONS } from '../../data/regions.ts'
import { CHAPTERS, playerText } from '../../data/story.ts'
import { outbreak } from '../../logic/daily.ts'
import {
  ALL_QUESTS,
  activeQuests,
  chapterOf,
  type Quest,
  type QuestStatus,
  stepProgress,
} from '../../logic/progress.ts'
import type { Save } from '../../logic/save.ts'
import { h } from '../ui.ts'
import { row } from './parts.ts'
import type { TabView } from './tab.ts'

/** Finished quests that are still listed. */
const LAST_DONE = 12

export const questsTab: TabView = game => {
  const { save } = game
  const today = outbreak(save)
  const chapter = chapterOf(save)
  const { title, text } = CHAPTERS[chapter]!
  const told = (words: string) => playerText(words, save.player.gender)
  const active = activeQuests(save)
  const done = ALL_QUESTS.filter(({ id }) => save.quests[id]?.done)
  return [
    h('div.list', null, [
      today &&
        row({
          title: '📣 Massenausbruch heute',
          text: `${capital(REGIONS[today.region]!.at)} raschelt heute besonders oft ein wildes ${today.name} im hohen Gras. Dort ist auch die Chance auf ein schillerndes Pukari höher.`,
          onclick: () => {},
          class: 'news',
        }),
      row({ title: `Kapitel ${chapter + 1}: ${told(title)}`, text: told(text), class: 'chapter' }),
    ]),
    h('h3', null, 'Hauptauftrag'),
    row({ title: `➜ ${game.objective().text}`, onclick: () => {}, class: 'goal' }),
    h('h3', null, `Aktive Aufgaben (${active.length})`),
    active.length === 0
      ? h(
          'p.muted',
          null,
          done.length === ALL_QUESTS.length
            ? 'Du hast alle Aufgaben erledigt!'
            : 'Sprich mit Bewohnern, um Aufgaben zu erhalten.',
        )
      : h(
          'div.list',
          null,
          active.map(({ quest, state }) =>
            row({
              title: `${quest.title} · ${REGIONS[quest.region]!.name}`,
              text: [
                h('div', null, currentStep(save, quest, state)),
                h('div', null, `Auftraggeber: ${quest.giver}`),
              ],
              onclick: () => {},
              class: state.status === 'ready' ? 'ready' : '',
            }),
          ),
        ),
    h('h3', null, `Erledigt (${done.length})`),
    h(
      'div.list.done',
      null,
      done.slice(-LAST_DONE).map(quest => row({ title: `✓ ${quest.title}` })),
    ),
  ]
}

function currentStep(save: Save, quest: Quest, { status, step }: QuestStatus): string {
  const current = quest.steps[step]
  const text = current ? `${current.text} ${stepProgress(save, current)}` : quest.desc
  return (status === 'ready' ? '✓ Bereit zur Abgabe – ' : '') + text.trimEnd()
}
