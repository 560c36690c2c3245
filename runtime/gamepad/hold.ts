/** Who owns the controller: the page, or one window of the layer. */

import type { Layer } from './layer.ts'
import { letGo } from './let-go.ts'
import type { Owner } from './owner.ts'

/** The keyboard lies above everything, and a layer that is switched off owns nothing. */
export function ownerOf({ enabled, keyboard, remap, takeover }: Layer): Owner | null {
  if (!enabled) return null
  if (keyboard) return 'keyboard'
  if (remap) return 'remap'
  return takeover ? 'takeover' : null
}

/**
 * To be called right after a window of the layer has opened or closed. What is down at that moment was meant
 * for the old owner: it does nothing for the new one before it is let go and pressed again.
 */
export function handOver(layer: Layer): void {
  const owner = ownerOf(layer)
  if (owner === layer.owner) return
  layer.owner = owner
  letGo(layer)
  layer.normal?.hold(owner !== null)
  layer.fresh = true
}
