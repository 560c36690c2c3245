/** What stands in the beds around the plazas. */
import { own } from '../../core/lookup.ts'
import type { DecorKind } from '../../data/towns.ts'
import { Builder, matrix } from '../geometry.ts'
import { type Bed, flowers } from './decor/bed.ts'
import { crystals, sky, snow, stars } from './decor/heights.ts'
import { blossom, desert, forest, swamp, wind } from './decor/nature.ts'
import { forge, harbour, market, tech } from './decor/trades.ts'
import { sunlit } from './sunlit.ts'

const BEDS: Readonly<Record<DecorKind, Bed>> = {
  flowers,
  harbour,
  tech,
  blossom,
  forest,
  wind,
  forge,
  stars,
  swamp,
  snow,
  market,
  crystals,
  desert,
  sky,
}

/**
 * Fills the bed at (x, y, z), the town's `i`-th. `angle` is its place around the plaza, counted from +x
 * towards +z; what stands in it faces the plaza.
 */
export function townDecor(
  kind: string | undefined,
  i: number,
  b: Builder,
  glow: Builder,
  x: number,
  y: number,
  z: number,
  angle: number,
): void {
  const fill = (kind === undefined ? undefined : own(BEDS, kind)) ?? flowers
  const solid = new Builder()
  const lit = new Builder()
  fill(solid, lit, i)
  const place = matrix(x, y, z, 0, 1.5 * Math.PI - angle)
  b.add(sunlit(solid.build()), null, place)
  if (!lit.empty) glow.add(lit.build(), null, place)
}
