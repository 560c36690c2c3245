/** Raises the team of a beaten trainer for a second battle. */
import { createRng } from '../../core/rng.ts'
import { fitSpecies } from './line.ts'
import type { TeamEntry, Trainer } from './trainer.ts'

const LEVEL_CAP = 70

/** A beaten trainer who has trained for another battle. `playerTop` is the highest level in the player's team. */
export function rematchTrainer(trainer: Trainer, playerTop: number): Trainer {
  const { team } = trainer
  const before = Math.max(...team.map(({ lv }) => lv))
  const target = Math.max(before + 2, Math.min(LEVEL_CAP, playerTop - 1))
  const at = ({ id }: TeamEntry, lv: number): TeamEntry => ({ id: fitSpecies(id, lv), lv })

  const raised = team.map(entry => at(entry, Math.min(LEVEL_CAP, entry.lv + target - before)))
  const size = target >= 40 ? 4 : target >= 25 ? 3 : team.length
  const rng = createRng(`rematch:${trainer.id}`)
  while (raised.length < size) raised.unshift(at(rng.pick(team), target - 2))

  return {
    ...trainer,
    kind: 'rematch',
    lookKind: trainer.kind,
    team: raised,
    ai: Math.min(3, trainer.ai + 1),
    reward: Math.round(0.6 * trainer.reward + 8 * target),
    items: { supertrank: 1, heilkraut: 1 },
    intro: 'Revanche! Seit unserem letzten Kampf haben wir trainiert – diesmal halten wir dagegen!',
    defeat: 'Wieder verloren … Morgen bin ich wieder hier!',
  }
}
