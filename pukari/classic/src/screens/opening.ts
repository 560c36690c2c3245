/** How a new game begins: the call, the professor, and the three balls under the dome. */
import { capital } from '../../../src/core/german.ts'
import { TYPES } from '../data/moves.ts'
import { speciesOf } from '../data/species.ts'
import { make } from '../rules/creature.ts'
import { choice, close, dialog, persist, stats, toast } from '../shell.ts'
import { game } from '../state.ts'
import { nameOf } from './creatures.ts'

export function start(): void {
  dialog(
    'Kapitel 1 · Der Ruf der Lichter',
    [
      'Du stehst in Sonnenhain vor Professor Ulmes gläserner Kuppel. Darin warten drei Pukaribälle auf dich.',
      'Sprich zuerst mit dem Professor links neben der Kuppel und untersuche danach einen der Bälle.',
    ],
    [['Abenteuer beginnen', close]],
  )
}

export function professorIntroduction(): void {
  const { save } = game
  if (save.team.length > 0) {
    dialog(
      'Professor Ulme',
      '„Dein Begleiter ist gut bei dir aufgehoben! Erkunde nun die sechzehn Regionen.“',
      choice(),
    )
    return
  }
  save.metProfessor = true
  persist()
  dialog(
    'Professor Ulme · Sonnenhain',
    '„Willkommen! Unter der Glaskuppel liegen drei besondere Pukaribälle. Gehe zum Podest und untersuche einen davon. Erst dann beginnt deine Reise.“',
    [
      [
        'Zur Kuppel',
        () => {
          close()
          toast('Untersuche einen der drei Bälle auf dem Podest.')
        },
      ],
      [
        'Noch eine Frage',
        () =>
          dialog(
            'Professor Ulme',
            '„Feuer, Wasser oder Pflanze: Jedes Starter-Pukari besitzt eigene Stärken. Entscheide selbst.“',
            choice(),
          ),
      ],
    ],
  )
}

export function inspectStarterBall(id: string): void {
  const { save } = game
  if (save.team.length > 0) {
    toast('Du hast deinen Starter bereits gewählt.')
    return
  }
  if (!save.metProfessor) {
    dialog(
      'Versiegelte Pukaribälle',
      'Die Bälle lassen sich erst öffnen, wenn du mit Professor Ulme gesprochen hast.',
      choice(),
    )
    return
  }
  const { name, type } = speciesOf({ id })
  dialog(
    `Starter-Pukari: ${name}`,
    [`${TYPES[type]} ${capital(type)} · Level 5`, `Willst du ${name} als ersten Begleiter wählen?`],
    [
      [`Ja, ${name} wählen`, () => starter(id)],
      ['Andere Bälle ansehen', close],
    ],
    1,
  )
}

function starter(id: string): void {
  const { save } = game
  if (save.team.length > 0) return
  save.team.push(make(id, 5))
  save.dex[id] = 2
  stats()
  dialog(
    'Dein Abenteuer beginnt!',
    `${nameOf({ id })} begleitet dich! Bewege dich zum hohen Gras, entdecke Pukaris und besiege die 16 Arenen. Im Heilhaus werden deine Freunde geheilt.`,
    choice(),
  )
}
