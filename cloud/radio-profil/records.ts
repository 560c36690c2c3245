/** A public radio profile and its parts. */

export const SECTIONS = {
  games: 'Top-3-Spiele',
  gach: 'Spiele-Erfolge',
  stations: 'Top-3-Radiosender',
  songs: 'Lieblingssongs',
  top: 'Meistgehört',
  time: 'Radio-Hörzeit',
  rach: 'Radio-Erfolge',
} as const

export const SOCIAL = {
  instagram: ['Instagram', '@name'],
  tiktok: ['TikTok', '@name'],
  youtube: ['YouTube', '@kanal'],
  x: ['X', '@name'],
  twitch: ['Twitch', 'name'],
  facebook: ['Facebook', 'name'],
  website: ['Website', 'https://…'],
} as const

export const AVATARS = ['🦊', '🎧', '🎮', '🎵', '🌙', '⭐', '🔥', '🚀', '🐼', '🦁', '🐙', '🎸']

export interface Station {
  id: string
  n: string
}

/** The owner's numbers as they were when the profile was saved. */
export interface RadioProfileSnapshot {
  games: { id: string; t: string }[]
  /** Achievements over all games. */
  gach: { d: number; t: number }
  stations: Station[]
  songs: { a: string; t: string }[]
  top: Station | null
  sec: number
  rach: { rank: string; points: number; done: number; total: number; level: number }
}

export const SNAPSHOT_FIELDS = ['games', 'gach', 'stations', 'songs', 'top', 'sec', 'rach'] as const

/** As others see it; the owner's hidden parts are missing. */
export interface PublicProfile extends Partial<RadioProfileSnapshot> {
  nick: string
  avatar: string
  bio: string
  social?: Record<string, string>
  support?: number
}

export interface RadioProfile extends PublicProfile {
  public: boolean
  sections?: Record<string, boolean>
  slug?: string
}

export interface RadioProfileListItem extends PublicProfile {
  slug: string
}
