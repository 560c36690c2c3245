/** What can be danced, as buttons, keys and clips of the figures. */
export const steps = [
  { name: 'Hände hoch', icon: '🙌', key: 'ArrowUp', clip: 'arms' },
  { name: 'Ja!', icon: '✊', key: 'ArrowLeft', clip: 'yes' },
  { name: 'Hüfte', icon: '💃', key: 'ArrowRight', clip: 'dance' },
  { name: 'Runter', icon: '⬇️', key: 'ArrowDown', clip: 'crouch' },
]

/** Rooms have a short code, but share their ids with all games. */
export const roomId = code => `tanzboden-${code}`
