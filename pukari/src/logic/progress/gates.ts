/** What the player's progress opens. */
import { AMBUSHES } from '../../data/adventure.ts'
import { REGIONS } from '../../data/regions.ts'
import { GUILD_BATTLES } from '../../data/trainers.ts'
import { furthestRegion } from '../furthest.ts'
import { count } from '../items.ts'
import type { Save } from '../save.ts'

/** The region before the summit. */
export const LAST_REGION = 15
export const ALL_BADGES = 16
export const LEAGUE_TRIALS = 5
/** The guild's last stand, at the summit. */
const SUMMIT_SITE = 7

export function regionUnlocked(s: Save, region: number): boolean {
  return region === 0 || championBeaten(s, region - 1)
}

export function championBeaten(s: Save, region: number): boolean {
  return Boolean(s.champions[region])
}

export function northGateOpen(s: Save, region: number): boolean {
  return championBeaten(s, region) && (region < LAST_REGION || s.badges >= ALL_BADGES)
}

/** The region's puzzle seals the arena's door. */
export function arenaOpen(s: Save, region: number): boolean {
  return Boolean(s.puzzles[`region:${region}`])
}

/** Whether the arena's leader accepts a challenge. */
export function leaderAvailable(s: Save, region: number): boolean {
  const site = REGIONS[region]?.guild
  return s.badges === region && (site === undefined || guildNext(s, site) === 'done')
}

export function championAvailable(s: Save, region: number): boolean {
  return s.badges > region && !championBeaten(s, region)
}

export function hasSummitCard(s: Save): boolean {
  return count(s.bag, 'brixcode') > 0
}

export function summitOpen(s: Save): boolean {
  return s.badges >= ALL_BADGES && championBeaten(s, LAST_REGION) && hasSummitCard(s)
}

export function leagueOpen(s: Save): boolean {
  return Boolean(s.flags.summitDone)
}

/** The player is star master. */
export function postgame(s: Save): boolean {
  return s.league >= LEAGUE_TRIALS
}

/** The place in `GUILD_BATTLES` of the site's first battle that isn't won. */
export function guildNext(s: Save, site: number): number | 'done' {
  if (s.guild[site] === 'done') return 'done'
  const next = GUILD_BATTLES[site]?.findIndex(({ id }) => !s.trainers[id]) ?? -1
  return next < 0 ? 'done' : next
}

/** Whether the player can get to the site. */
export function guildActive(s: Save, site: number): boolean {
  if (site === SUMMIT_SITE) return summitOpen(s)
  const region = REGIONS.find(({ guild }) => guild === site)
  return region !== undefined && (regionUnlocked(s, region.id) || region.id < furthestRegion(s))
}

export function ambushPending(s: Save, region: number): boolean {
  return AMBUSHES[region] !== undefined && !s.trainers[`amb_${region}`]
}
