/** Chooses what a professor says. */
import { REGIONS, type Region } from '../regions.ts'
import { venueAt } from '../towns.ts'
import type { DialogueLine } from './dialogue.ts'
import { PROFESSORS } from './professors.ts'

/** What a professor knows of the player's journey; every save has it. */
export interface Journey {
  flags: Readonly<Record<string, unknown>>
  badges: number
  /** By region id. */
  champions: Readonly<Record<number, unknown>>
}

/**
 * What the professor of a region says now. Whoever starts the talk sets the flag of the first visit when it
 * is over. `regionData` serves a caller that has completed a copy of the region's record.
 */
export function professorLines(region: Region, save: Journey, regionData: Region = region): DialogueLine[] {
  const { id, of, professor, champion, puzzle } = regionData
  const who = professor.title

  if (!save.flags[`prof:${id}`]) {
    const { intro } = PROFESSORS[id] ?? PROFESSORS[0]!
    return [
      { who, mood: 'happy', text: intro },
      {
        who,
        mood: 'talk',
        text: `Mein Fachgebiet: ${professor.focus}. Wenn du mir hilfst, helfe ich dir.`,
      },
    ]
  }
  if (save.champions[id]) {
    const next = REGIONS[id + 1] ? 'Die nächste Region' : 'Der Sternengipfel'
    const text = `Champion ${of}! Die Forschung hier verdankt dir viel. ${next} wartet auf dich.`
    return [{ who, mood: 'happy', text }]
  }
  if (save.badges > id) {
    const text = `Du hast das Siegel! Jetzt wartet ${champion.name} ${venueAt(id)} auf dich.`
    return [{ who, mood: 'talk', text }]
  }
  return [{ who, mood: 'talk', text: `Hast du schon das Rätsel „${puzzle.name}“ gesehen? ${puzzle.hint}` }]
}
