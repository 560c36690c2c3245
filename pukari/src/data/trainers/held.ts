/** Chooses what trainers' creatures carry. */
import { createRng } from '../../core/rng.ts'
import type { ItemId } from '../items.ts'
import type { Trainer, TrainerKind } from './trainer.ts'

/** The better the trainer, the better the choice. The first item of a row is the ace's. */
const HELD_TIERS: readonly (readonly ItemId[])[] = [
  [],
  ['heilbeere'],
  ['heilbeere', 'klarbeere'],
  ['heilbeere', 'klarbeere', 'kraftband'],
  ['fokusband', 'klarbeere', 'kraftband', 'heilbeere'],
]

const STRONG: readonly TrainerKind[] = ['leader', 'champion', 'league', 'rival', 'rematch']

const isStrong = ({ kind, member }: Trainer) =>
  STRONG.includes(kind) || (kind === 'guild' && member === 'varga')

function tierOf(trainer: Trainer, badges: number): number {
  const top = Math.max(...trainer.team.map(({ lv }) => lv))
  if (!isStrong(trainer)) return top >= 40 ? 1 : 0
  if (top >= 50) return 4
  if (top >= 30) return 3
  if (top >= 16) return 2
  return badges >= 1 ? 1 : 0
}

/** What each creature of the team carries. The same trainer always gives the same items. */
export function trainerHeld(trainer: Trainer, badges = 0): (ItemId | null)[] {
  const [aceItem, ...others] = HELD_TIERS[tierOf(trainer, badges)]!
  const rng = createRng(`held:${trainer.id}`)
  return trainer.team.map((_, place) => {
    if (place === trainer.team.length - 1) return aceItem ?? null
    return others.length > 0 && rng.next() < 0.5 ? rng.pick(others) : null
  })
}
