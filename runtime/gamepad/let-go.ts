/** Ends whatever the controller holds down on the page. */
import { releaseAll } from './keys.ts'
import type { Layer } from './layer.ts'
import { releasePointer } from './pointer.ts'

/** No click follows: nobody has let go of a button. */
export function letGo(layer: Layer): void {
  releaseAll(layer)
  releasePointer(layer)
}
