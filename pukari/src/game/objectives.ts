/** Small questions about the player's place and progress, asked many times a second. */
import { LAST_REGION, REGIONS, STATION_SITE, SUMMIT } from '../data/regions.ts'
import { GUILD_BATTLES, GUILD_MEMBERS } from '../data/trainers.ts'
import { isNightAt } from '../logic/daytime.ts'
import type { Layout, Spot } from '../logic/layout.ts'
import { guildNext, mainObjective, northGateOpen, type Objective, summitOpen } from '../logic/progress.ts'
import type { Game } from './base.ts'

/** Metres around the plaza that count as town. */
const TOWN = 42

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

export interface OpenGuildBattle {
  /** Trainer id. */
  id: string
  name: string
  /** Role of the figure. */
  look: string
  where: 'camp' | 'station'
}

export function guildBattlesAt({ save }: Game, site: number): OpenGuildBattle[] {
  return (GUILD_BATTLES[site] ?? [])
    .filter(({ id }) => !save.trainers[id])
    .map(({ id, member }) => {
      const { name, look } = GUILD_MEMBERS[member]
      return {
        id,
        name,
        look: member === 'kett' || look === 'twins' ? 'twin' : member,
        where: site === STATION_SITE && id !== 'g2_grunt' ? 'station' : 'camp',
      }
    })
}

export function inTown({ world }: Game): boolean {
  const { current, player } = world
  if (current?.type !== 'region' || current.region === SUMMIT || !player) return true
  const { plaza } = current.layout
  return Math.hypot(player.root.position.x - plaza.x, player.root.position.z - plaza.z) < TOWN
}

export const isNight = ({ save }: Game): boolean => isNightAt(save.worldTime)

export function northOpen({ world, save }: Game): boolean {
  const region = world.current?.region ?? 0
  return region === LAST_REGION ? summitOpen(save) : northGateOpen(save, region)
}

export function updateLeagueGates({ world, save }: Game): void {
  if (world.current?.type !== 'interior') return
  for (const part of world.current.interior.dynamic) {
    if (part.kind === 'leagueGate') part.mesh.visible = save.league <= part.idx
  }
}

export async function toggleFullscreen({ ui }: Game): Promise<void> {
  try {
    if (document.fullscreenElement) await document.exitFullscreen()
    else await document.documentElement.requestFullscreen()
  } catch {
    ui.toast('Vollbild ist hier nicht verfügbar.')
  }
}
