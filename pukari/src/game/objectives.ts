/** What the story wants of the player next, and the place that map and minimap show for it. */
import { REGIONS, SUMMIT } from '../data/regions.ts'
import type { Layout, Spot } from '../logic/layout.ts'
import { guildNext, mainObjective, type Objective } from '../logic/progress.ts'
import type { Game } from './base.ts'
import { guildBattlesAt } from './guild.ts'

export const objective = ({ save }: Game): Objective => mainObjective(save)

export function objectiveTarget(game: Game): Spot | null {
  const { current } = game.world
  if (current?.type !== 'region') return null
  const { region, target } = objective(game)
  if (region === null) return null
  const here = current.region
  // whoever came through the north gate has the rest of that errand before him
  const arrived = here === SUMMIT && target === 'north'
  if (region !== here && !arrived) return gate(current.layout, region > here ? 'north' : 'south')
  return targetIn(game, current.layout, target)
}

const gate = ({ gates }: Layout, id: 'north' | 'south'): Spot | null =>
  gates.find(one => one.id === id) ?? null

const door = ({ buildings }: Layout, kind: string): Spot | null =>
  buildings.find(building => building.kind === kind)?.door ?? null

function targetIn(game: Game, layout: Layout, target: Objective['target']): Spot | null {
  switch (target) {
    case 'professor':
      return layout.ulme ?? door(layout, 'lab')
    case 'podium':
      return layout.dome?.podium ?? null
    case 'puzzle':
      return layout.puzzle ?? null
    case 'ambush':
      return layout.ambush ?? null
    case 'champion':
      return layout.pavilion ?? null
    case 'arena':
      return door(layout, 'arena')
    case 'guild':
      return guildPlace(game, layout)
    case 'north':
    case 'league':
      if (layout.region !== SUMMIT) return gate(layout, 'north')
      return game.save.flags['summitDone'] ? door(layout, 'league') : { x: 0, z: -10 }
    case 'legend':
    case null:
      return null
  }
}

function guildPlace(game: Game, layout: Layout): Spot | null {
  const site = REGIONS[layout.region]?.guild
  const camp = layout.guild ?? null
  const open = site !== undefined && guildNext(game.save, site) !== 'done'
  const atCamp = open && guildBattlesAt(game, site)[0]?.where !== 'station'
  return camp && atCamp ? camp : (door(layout, 'station') ?? camp)
}
