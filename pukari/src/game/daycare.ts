/** What walking brings: steps, experience in the daycare, and eggs that hatch. */
import { DAYCARE_SLOTS, ensureDaycare, walk } from '../logic/daycare.ts'
import { hatchScene, openDaycare } from '../ui/extras.ts'
import type { Game } from './game.ts'

/** Metres that are booked at once. */
const BATCH = 8
const HOST = 'Wirtin Ilse'

export function onSteps(game: Game, metres: number): void {
  const { save, rng, ui } = game
  game.metresWalked += metres
  if (game.metresWalked < BATCH) return
  const steps = Math.floor(game.metresWalked)
  game.metresWalked -= steps
  save.stats['steps'] = (save.stats['steps'] ?? 0) + steps
  const { mons } = ensureDaycare(save)
  if (mons.length === 0 && save.eggs.length === 0) return

  const { egg, hatched } = walk(save, steps, rng)
  if (egg) ui.toast('Wirtin Ilse lässt ausrichten: In der Pension liegt ein Ei!', '🥚')
  // while something else goes on they stay ready to hatch
  if (hatched.length === 0 || game.busy > 0) return
  game.script(async () => {
    for (const one of hatched) await hatchScene(game, one)
  })
}

export async function daycareTalk(game: Game): Promise<void> {
  const { save, ui } = game
  const { egg, mons } = ensureDaycare(save)
  if (!save.flags['daycareMet']) {
    save.flags['daycareMet'] = true
    await ui.say([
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
    await ui.say([
      {
        who: HOST,
        mood: 'happy',
        text: 'Stell dir vor: Deine Pukaris hatten heute früh ein Ei bei sich! Möchtest du es mitnehmen?',
      },
    ])
  }
  await openDaycare(game)
}
