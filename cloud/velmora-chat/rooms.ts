/** The chat's rooms for everybody, in the order of their tabs. Each game has one of its own besides. */
export const ROOMS = [
  { id: 'lobby', label: '💬 Allgemein' },
  { id: 'mitspieler', label: '🎮 Mitspieler gesucht' },
  { id: 'tipps', label: '💡 Tipps & Hilfe' },
] as const
