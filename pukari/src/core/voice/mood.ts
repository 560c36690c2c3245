/** How a mood changes the way somebody speaks. */
import { own } from '../lookup.ts'

interface MoodChange {
  readonly pitch: number
  readonly rate: number
}

/** What a mood adds to the speaker's pitch and rate. */
const MOOD: Readonly<Record<string, MoodChange>> = {
  talk: { pitch: 0, rate: 0 },
  happy: { pitch: 0.06, rate: 0.04 },
  worried: { pitch: 0.03, rate: -0.03 },
  angry: { pitch: -0.05, rate: 0.08 },
  surprised: { pitch: 0.12, rate: 0.05 },
  sad: { pitch: -0.07, rate: -0.08 },
}

export const moodChange = (mood?: string): MoodChange => own(MOOD, mood) ?? MOOD['talk']!
