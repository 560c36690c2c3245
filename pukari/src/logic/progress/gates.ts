/** What the player's progress opens. */
import { AMBUSHES } from '../../data/adventure.ts'
import { ALL_BADGES, LAST_REGION, REGIONS, STAR_LEAGUE, SUMMIT_SITE } from '../../data/regions.ts'
import { GUILD_BATTLES } from '../../data/trainers.ts'
import { furthestRegion } from '../furthest.ts'
import { count } from '../items.ts'
import type { Save } from '../save.ts'

export const LEAGUE_TRIALS = STAR_LEAGUE.length

export function regionUnlocked(save: Save, region: number): boolean {
  return region === 0 || championBeaten(save, region - 1)
}

export function championBeaten(save: Save, region: number): boolean {
  return Boolean(save.champions[region])
}

export function northGateOpen(save: Save, region: number): boolean {
  return championBeaten(save, region) && (region < LAST_REGION || save.badges >= ALL_BADGES)
}

/** The region's puzzle seals the arena's door. */
export function arenaOpen(save: Save, region: number): boolean {
  return Boolean(save.puzzles[`region:${region}`])
}

/** Whether the arena's leader accepts a challenge. */
export function leaderAvailable(save: Save, region: number): boolean {
  const site = REGIONS[region]?.guild
  return save.badges === region && (site === undefined || guildNext(save, site) === 'done')
}

export function championAvailable(save: Save, region: number): boolean {
  return save.badges > region && !championBeaten(save, region)
}

export function hasSummitCard(save: Save): boolean {
  return count(save.bag, 'brixcode') > 0
}

export function summitOpen(save: Save): boolean {
  return save.badges >= ALL_BADGES && championBeaten(save, LAST_REGION) && hasSummitCard(save)
}

export function leagueOpen(save: Save): boolean {
  return Boolean(save.flags.summitDone)
}

/** The player is star master. */
export function postgame(save: Save): boolean {
  return save.league >= LEAGUE_TRIALS
}

/** The place in `GUILD_BATTLES` of the site's first battle that isn't won. */
export function guildNext(save: Save, site: number): number | 'done' {
  if (save.guild[site] === 'done') return 'done'
  const next = GUILD_BATTLES[site]?.findIndex(({ id }) => !save.trainers[id]) ?? -1
  return next < 0 ? 'done' : next
}

/** Whether the player can get to the site. */
export function guildActive(save: Save, site: number): boolean {
  if (site === SUMMIT_SITE) return summitOpen(save)
  const region = REGIONS.find(({ guild }) => guild === site)
  return region !== undefined && (regionUnlocked(save, region.id) || region.id < furthestRegion(save))
}

export function ambushPending(save: Save, region: number): boolean {
  return AMBUSHES[region] !== undefined && !save.trainers[`amb_${region}`]
}
