/** Controllers for tests, since neither Node nor browser tools have any. */

interface Fake {
  id?: string
  index?: number
  mapping?: GamepadMappingType
  /** Indices of those that are down. */
  down?: readonly number[]
  axes?: readonly number[]
  buttons?: number
}

export function fakePad({
  id = 'Xbox Controller',
  index = 0,
  mapping = 'standard',
  ...rest
}: Fake = {}): Gamepad {
  const { down = [], axes = [0, 0, 0, 0], buttons = 17 } = rest
  const states = Array.from({ length: buttons }, (_, at) => {
    const pressed = down.includes(at)
    return { pressed, touched: pressed, value: Number(pressed) }
  })
  return { id, index, mapping, connected: true, timestamp: 0, axes, buttons: states } as unknown as Gamepad
}
