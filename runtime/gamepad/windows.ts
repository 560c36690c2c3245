/** Steers windows that a game with controller support of its own has forgotten. */
import type { Layer } from './layer.ts'
import { steerButtons } from './windows/hud.ts'
import { steerWindow } from './windows/takeover.ts'

export { hudEnd, hudMode } from './windows/hud.ts'
export { hudBtn } from './windows/hud-button.ts'
export { candTick, dlgCheck } from './windows/takeover.ts'

/** Every frame while there is a takeover. */
export function dlgTick(layer: Layer): void {
  const { takeover } = layer
  if (takeover?.manual) steerButtons(layer, takeover)
  else if (takeover) steerWindow(layer, takeover)
}
