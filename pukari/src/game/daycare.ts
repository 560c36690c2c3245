/** The talk at the daycare's counter. */
import type { DialogueLine } from '../data/story.ts'
import { DAYCARE_SLOTS, ensureDaycare } from '../logic/daycare.ts'
import { openDaycare } from '../ui/extras.ts'
import type { Game } from './base.ts'
import { figureOf, speak } from './figures.ts'

const HOST = 'Wirtin Ilse'

export async function daycareTalk(game: Game): Promise<void> {
  const { save } = game
  const say = (lines: readonly DialogueLine[]) => speak(game, lines, figureOf(game))
  const { egg, mons } = ensureDaycare(save)
  if (!save.flags['daycareMet']) {
    save.flags['daycareMet'] = true
    await say([
      {
        who: HOST,
        mood: 'happy',
        text: 'Willkommen in der Pension Sonnenblume! Ich bin Ilse und passe auf bis zu zwei deiner Pukaris auf. Bei mir wachsen sie, während du unterwegs bist.',
      },
      {
        who: HOST,
        text: 'Und wenn sich zwei gut verstehen, bringen sie mir manchmal ein Ei. Woher sie es haben? Das verraten sie nie!',
      },
    ])
  } else if (egg && mons.length === DAYCARE_SLOTS) {
    await say([
      {
        who: HOST,
        mood: 'happy',
        text: 'Stell dir vor: Deine Pukaris hatten heute früh ein Ei bei sich! Möchtest du es mitnehmen?',
      },
    ])
  }
  await openDaycare(game)
}
