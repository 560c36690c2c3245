/** The chat's rooms for everybody, in the order of their tabs. */
export const ROOMS = [
  { id: 'lobby', label: '💬 Allgemein' },
  { id: 'mitspieler', label: '🎮 Mitspieler gesucht' },
  { id: 'tipps', label: '💡 Tipps & Hilfe' },
] as const

/** Each game has a room of its own besides. */
export const gameRoom = (game: string): string => `g-${game}`
