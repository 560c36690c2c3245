/** What every step of the player does: it is counted, the daycare's guests learn, eggs hatch. */
import { ensureDaycare, walk } from '../logic/daycare.ts'
import { hatchScene } from '../ui/extras.ts'
import type { Game } from './base.ts'

/** Metres that are booked at once. */
const BATCH = 8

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
