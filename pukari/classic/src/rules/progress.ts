/** How far the adventure has come. */
import { CAVES, type Point, VILLAGES } from '../data/places.ts'
import { REGIONS } from '../data/regions.ts'
import { LEAGUE } from '../data/story.ts'
import { isMarked, type LegacySave, MAX_SEALS, ownedSpecies } from '../save/record.ts'

/** From 0; a new one with every fourth seal. */
export const chapterIndex = ({ badges }: LegacySave): number => Math.floor(badges / 4)

/** Whether each entry of the journal is done. */
export function questStatus(save: LegacySave): boolean[] {
  const allSeals = save.badges === MAX_SEALS
  return [
    save.team.length > 0,
    ownedSpecies(save).length >= 2,
    allSeals,
    [...VILLAGES, ...CAVES].every(({ name }) => isMarked(save.visited, name)),
    allSeals && (save.league ?? 0) >= LEAGUE.length,
  ]
}

/** The journey goes on to the next region once the champion of the last one is beaten. */
export function isOpen({ badges, champions }: LegacySave, region: number): boolean {
  if (region !== badges) return region < badges
  return region === 0 || isMarked(champions, region - 1)
}

const WINDS = ['N', 'NO', 'O', 'SO', 'S', 'SW', 'W', 'NW']

/** The line that tells where to go next. */
export function directionToNext(save: LegacySave, from: Point): string {
  const league = save.league ?? 0
  const next = REGIONS[save.badges]
  if (!next) {
    return league >= LEAGUE.length
      ? 'Sternenmeister · Region abgeschlossen'
      : `Sternenliga · ${league}/5 Meisterprüfungen (☰ Menü)`
  }
  const dx = next.x - from.x
  const dz = next.z - from.z
  const eighth = Math.round(Math.atan2(dx, -dz) / (Math.PI / 4))
  return `Ziel: ${next.leader} · ${Math.round(Math.hypot(dx, dz))} m ${WINDS[(eighth + 8) % 8]}`
}
