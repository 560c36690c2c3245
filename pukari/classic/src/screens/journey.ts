/** The screens about the way so far and the way ahead: chapters, journal, guide, map and star league. */
import { BUILDINGS, CAVES, VILLAGES } from '../data/places.ts'
import { REGIONS } from '../data/regions.ts'
import { SPECIES_IDS } from '../data/species.ts'
import { CHAPTERS, JOURNAL, LEAGUE } from '../data/story.ts'
import { first, make } from '../rules/creature.ts'
import { chapterIndex, questStatus } from '../rules/progress.ts'
import { ownedSpecies } from '../save/record.ts'
import { bold, close, dialog, element, paragraph, stats, toast } from '../shell.ts'
import { game } from '../state.ts'
import { battle } from './battle.ts'
import { mainMenu, team } from './menu.ts'

export function chapterDialog(): void {
  const { save } = game
  const index = chapterIndex(save)
  const next = REGIONS[save.badges]
  const task = next
    ? `Fordere ${next.leader} heraus und gewinne das nächste Licht-Siegel.`
    : 'Bestehe die fünf Prüfungen der Sternenliga.'
  dialog(
    `Kapitel ${index + 1} · ${CHAPTERS[index]!.title}`,
    [CHAPTERS[index]!.text, `Aktuelle Aufgabe: ${task}`],
    [
      ['Weiter', close],
      ['Reisekarte', mapView],
    ],
  )
}

export function journalView(): void {
  const { save } = game
  const done = questStatus(save)
  dialog(
    'Abenteuerbuch',
    [
      'Deine Reise durch die Pukari-Region.',
      ...JOURNAL.map(({ title, text }, entry) =>
        paragraph(bold(`${done[entry] ? '✓' : '□'} ${title}`), element('br'), text),
      ),
      `Siegel: ${save.badges}/16 · Gefangene Arten: ${ownedSpecies(save).length}/${SPECIES_IDS.length}`,
    ],
    [['Zurück', close]],
  )
}

export function journeyMenu(): void {
  const { badges, league = 0 } = game.save
  const routes = REGIONS.map(({ id, leader, level }) => {
    const [sign, state] =
      id < badges
        ? ['✓', 'Siegel gewonnen']
        : id === badges
          ? ['➜', 'Nächstes Ziel']
          : ['◌', 'Noch nicht abgeschlossen']
    const heading = bold(`${sign} Route ${id + 1} · ${leader}`)
    return element(
      'p',
      id === badges ? 'next' : '',
      heading,
      element('br'),
      `Empfohlene Stufe ${level} · ${state}`,
    )
  })
  const list = element('div', 'routes', ...routes)
  list.tabIndex = 0
  dialog(
    'Reiseführer · 16 Routen',
    [
      'Von Sonnenhain bis zur Sternenliga. Sammle alle Licht-Siegel und qualifiziere dich für fünf Meisterprüfungen.',
      list,
      `Sternenliga: ${league}/5`,
    ],
    [
      [
        'Nächstes Ziel',
        () => {
          close()
          const next = REGIONS[badges]
          toast(next ? `Arena ${next.id + 1}: ${next.leader}` : 'Sternenliga im Pausemenü')
        },
      ],
      ['Reisekarte', mapView],
      ['Zurück', mainMenu],
    ],
  )
  list.querySelector('.next')?.scrollIntoView({ block: 'center' })
}

export function mapView(): void {
  const { player } = game
  const places = [
    ...REGIONS.map(({ id, leader, x, z }) => ({ name: `${id + 1}. Arena: ${leader}`, x, z })),
    ...VILLAGES,
    ...CAVES,
    ...BUILDINGS.map(({ label, x, z }) => ({ name: label, x, z })),
  ]
  const lines = places.map(({ name, x, z }) =>
    paragraph(`📍 ${name} – ${Math.round(Math.hypot(x - player.x, z - player.z))} m`),
  )
  const list = element('div', 'places', ...lines)
  list.tabIndex = 0
  dialog(
    'Reisekarte',
    [
      'Die Reiseorte sind in der 3D-Welt an ihren Positionen markiert. Erkunde mit dem Joystick oder den Pfeiltasten.',
      list,
    ],
    [
      ['Abenteuerbuch', journalView],
      ['Zurück', close],
    ],
  )
}

export function leagueMenu(): void {
  const { save } = game
  if (save.badges < REGIONS.length) {
    dialog('Sternenliga', 'Erst mit allen 16 Licht-Siegeln darfst du die fünf Meisterprüfungen beginnen.', [
      ['Zurück', close],
    ])
    return
  }
  const trial = save.league ?? 0
  const opponent = LEAGUE[trial]
  if (!opponent) {
    dialog(
      'Sternenliga',
      'Du bist Sternenmeister! Du kannst erneut antreten oder dein Pukaribuch vervollständigen.',
      [
        [
          'Erneut antreten',
          () => {
            save.league = 0
            stats()
            leagueMenu()
          },
        ],
        ['Zurück', close],
      ],
      1,
    )
    return
  }
  const challenge = () => {
    if (first(save.team)) battle(make(opponent.species, opponent.level), { kind: 'league', trial })
    else toast('Heile zuerst dein Team!')
  }
  dialog(
    `Sternenliga · Prüfung ${trial + 1}/5`,
    `${opponent.title} erwartet dich. Jedes Duell zählt, dein Fortschritt bleibt gespeichert. Bereite dein Team gut vor.`,
    [
      ['Herausfordern', challenge],
      ['Team ansehen', team],
      ['Zurück', close],
    ],
  )
}
