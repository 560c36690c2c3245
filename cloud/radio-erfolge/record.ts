/** What a listener has done, in numbers. */

export interface ArticleCounts {
  articles?: number
  published?: number
}

export interface RadioStats extends ArticleCounts {
  sec: number
  stations: number
  days: number
  streak: number
  night: number
  early: number
  /** Seconds by station. */
  stMap: Record<string, number>
  favs: number
  shows: number
  songs: number
  card: number
  level: number
}
