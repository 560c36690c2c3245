/** What can be danced, as buttons, keys and clips of the figures. */
export const steps = [
  { name: 'Hände hoch', icon: '🙌', key: 'ArrowUp', clip: 'arms' },
  { name: 'Ja!', icon: '✊', key: 'ArrowLeft', clip: 'yes' },
  { name: 'Hüfte', icon: '💃', key: 'ArrowRight', clip: 'dance' },
  { name: 'Runter', icon: '⬇️', key: 'ArrowDown', clip: 'crouch' },
]

/** A button for each step. */
export function showSteps(place, press) {
  const buttons = steps.map(({ name, icon }, step) => {
    const button = Object.assign(document.createElement('button'), { type: 'button', ariaLabel: name })
    button.append(Object.assign(document.createElement('span'), { textContent: icon }), name)
    button.addEventListener('click', () => press(step))
    return button
  })
  place.replaceChildren(...buttons)
}

/** Rooms have a short code, but share their ids with all games. */
export const roomId = code => `tanzboden-${code}`
