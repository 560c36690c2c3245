/**
 * Every opponent with a name. The registry is built once, from seeds, so that everybody meets the same
 * teams; the rival and the daily rematches are made when they are met.
 */
import { type Catalogue, catalogueOf } from './catalogue.ts'
import { REGIONS } from './regions.ts'
import { ambushers, siteTrainers } from './trainers/guild.ts'
import { championRematches, leagueTrainers } from './trainers/masters.ts'
import { trainersOf } from './trainers/regional.ts'
import type { Trainer, TrainerKind } from './trainers/trainer.ts'

export {
  GUILD_BATTLES,
  GUILD_MEMBERS,
  GUILD_SITES,
  type GuildBattle,
  type GuildMember,
} from './trainers/guild.ts'
export { trainerHeld } from './trainers/held.ts'
export { baseForm, fitSpecies } from './trainers/line.ts'
export { prevLevel } from './trainers/regional.ts'
export { rematchTrainer } from './trainers/rematch.ts'
export { RIVAL_STAGES, type RivalStage, rivalTrainer } from './trainers/rival.ts'
export {
  challengeOf,
  opponent,
  opponentDoes,
  type Title,
  titleOf,
  twoOf,
  verbOf,
  withTitle,
} from './trainers/title.ts'
export type * from './trainers/trainer.ts'

const ROSTER: readonly Trainer[] = [
  ...REGIONS.flatMap(trainersOf),
  ...leagueTrainers,
  ...championRematches,
  ...siteTrainers,
  ...ambushers,
]

export const TRAINERS: Catalogue<string, Trainer> = catalogueOf(
  ROSTER.map(trainer => [trainer.id, trainer] as const),
)

export function trainerById(id: string): Trainer | undefined {
  return TRAINERS[id]
}

export function regionTrainers(region: number, kind?: TrainerKind): Trainer[] {
  return ROSTER.filter(trainer => trainer.region === region && (!kind || trainer.kind === kind))
}
