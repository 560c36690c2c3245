/** Ends whatever the controller holds down on the page. */
import { releaseAll } from './keys.ts'
import type { Layer } from './layer.ts'
import { dropPress } from './pointer.ts'
import { createSteering } from './steering.ts'

/** No click follows: nobody has let go of a button. */
export function letGo(layer: Layer): void {
  const { pointer, screenPresses, steering } = layer
  releaseAll(layer)
  dropPress(pointer)
  for (const { press } of screenPresses.values()) dropPress(press)
  screenPresses.clear()
  const { arrowHandled } = steering
  Object.assign(steering, createSteering(), { arrowHandled })
}
