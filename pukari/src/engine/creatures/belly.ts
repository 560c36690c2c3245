/** Paints bellies. */
import { blot } from './drawings.ts'
import type { Sculpture } from './sculpture.ts'
import type { Place } from './solids.ts'

/** A pale belly, drawn where the skin at `near` is. It reaches round the body, so it has its share of the edge. */
export function paintBelly(
  body: Sculpture,
  near: Place,
  size: readonly [number, number],
  colour: number,
): void {
  body.draw('body', blot(body.skinAt('body', near), size, { sides: 20 }), colour, 0.012, false)
}
