/** Where the story goes on. */
import { capital } from '../../core/german.ts'
import { AMBUSHES } from '../../data/adventure.ts'
import { LAST_REGION, REGIONS, type Region, SUMMIT } from '../../data/regions.ts'
import { SPECIES_IDS } from '../../data/species.ts'
import { venueAt } from '../../data/towns.ts'
import { furthestRegion } from '../furthest.ts'
import type { Save } from '../save.ts'
import { caughtCount, guardiansLeft } from './dex.ts'
import {
  ambushPending,
  arenaOpen,
  championBeaten,
  guildNext,
  hasSummitCard,
  LEAGUE_TRIALS,
  leagueOpen,
  postgame,
} from './gates.ts'

/** What the story wants next; region and target tell the map where. */
export interface Objective {
  text: string
  region: number | null
  target: ObjectiveTarget | null
}

export type ObjectiveTarget =
  | 'professor'
  | 'podium'
  | 'guild'
  | 'ambush'
  | 'puzzle'
  | 'arena'
  | 'champion'
  | 'north'
  | 'league'
  | 'legend'

export function mainObjective(save: Save): Objective {
  return opening(save) ?? openGate(save) ?? nextBadge(save) ?? summit(save) ?? starMaster(save)
}

function opening({ flags }: Save): Objective | null {
  if (!flags.metUlme) return at(0, 'professor', 'Sprich mit Professor Ulme vor der Glaskuppel.')
  if (!flags.starterChosen) {
    return at(0, 'podium', 'Untersuche die Pukari-Kapseln auf dem Podest unter der Kuppel.')
  }
  if (!flags.firstBattle) return at(0, 'professor', 'Besiege das wilde Pukari im Beet vor der Kuppel.')
  if (!flags.firstQuest) return at(0, 'professor', 'Sprich noch einmal mit Professor Ulme.')
  return null
}

/** The champion bars the way on from the last seal, or, after the first edition, from wherever the player is. */
function openGate(save: Save): Objective | null {
  const region = REGIONS[furthestRegion(save)]
  if (!region || region.id === save.badges || championBeaten(save, region.id)) return null
  const { id, name, at: where, champion } = region
  if (id === LAST_REGION) return at(id, 'champion', `Besiege ${champion.name} ${where}.`)
  return at(id, 'champion', `Besiege ${champion.name} ${venueAt(id)} (${name}).`)
}

function nextBadge(save: Save): Objective | null {
  const region = REGIONS[save.badges]
  if (!region) return null
  const { id, gym, puzzle, guild } = region
  if (guild !== undefined && guildNext(save, guild) !== 'done') return stopGuild(region)
  if (ambushPending(save, id)) {
    const { where } = AMBUSHES[id]!
    return at(id, 'ambush', `Die Schattengilde lauert am ${where} ${region.at}! Halte sie auf!`)
  }
  if (!arenaOpen(save, id)) return at(id, 'puzzle', `Löse das Rätsel „${puzzle.name}“ ${region.at}.`)
  return at(id, 'arena', `Gewinne das Licht-Siegel bei ${gym.leader} (${gym.theme}).`)
}

function stopGuild({ id, at: where }: Region): Objective {
  const trail =
    id === 6 ? 'ihre Forschungsstation liegt am Glutkegel' : 'ihr Ballon wurde nahe der Stadt gesehen'
  return at(id, 'guild', `Stoppe die Schattengilde ${where} – ${trail}.`)
}

function summit(save: Save): Objective | null {
  if (!hasSummitCard(save)) {
    return at(14, 'guild', 'Hilf Brix auf der Sonnenhöhe – er hat die Zugangskarte zum Sternengipfel.')
  }
  if (!leagueOpen(save)) {
    const text = 'Steige durch das Nordtor von Himmelskrone zum Sternengipfel und stoppe Varga.'
    return at(LAST_REGION, 'north', text)
  }
  if (postgame(save)) return null
  const trial = `${save.league + 1}/${LEAGUE_TRIALS}`
  return at(SUMMIT, 'league', `Bestehe Meisterprüfung ${trial} der Sternenliga am Sternengipfel.`)
}

function starMaster(save: Save): Objective {
  const missing = guardiansLeft(save)
  if (missing > 0) {
    const guardians = missing === 1 ? 'den letzten' : `die ${missing} verbleibenden`
    const text = `Postgame: Finde ${guardians} uralten Wächter.`
    return { text, region: null, target: 'legend' }
  }
  const caught = caughtCount(save)
  const open = [
    caught < SPECIES_IDS.length && `vervollständige das Pukaribuch (${caught}/${SPECIES_IDS.length})`,
    REGIONS.some(({ id }) => !save.trainers[`rematch_${id}`]) && 'fordere Champions zur Revanche',
  ].filter(Boolean)
  const text =
    open.length > 0
      ? `Postgame: ${capital(open.join(' und '))}.`
      : 'Alles geschafft! Im Kampfturm und in den Sternennestern warten neue Gegner.'
  return { text, region: null, target: null }
}

function at(region: number, target: ObjectiveTarget, text: string): Objective {
  return { text, region, target }
}

/** Place in `CHAPTERS`. */
export function chapterOf(save: Save): number {
  const cleared = (site: number) => guildNext(save, site) === 'done'
  if (postgame(save)) return 6
  if (leagueOpen(save)) return 5
  if (hasSummitCard(save) || cleared(6)) return 4
  if (cleared(3) || save.badges >= 9) return 3
  if (cleared(2) || save.badges >= 7) return 2
  if (cleared(0) || save.badges >= 3) return 1
  return 0
}
