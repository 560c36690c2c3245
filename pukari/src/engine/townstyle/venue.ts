/** Finds and builds the place of a town's champion. */
import { own } from '../../core/lookup.ts'
import type { Palette } from '../../data/land-colours.ts'
import type { VenueKind } from '../../data/towns.ts'
import { pavilion } from '../buildings.ts'
import { complete, newPiece } from './piece.ts'
import type { VenuePiece } from './venue-piece.ts'
import { cloudaltar } from './venues/cloudaltar.ts'
import { colosseum } from './venues/colosseum.ts'
import { crystalcrown } from './venues/crystalcrown.ts'
import { forge } from './venues/forge.ts'
import { icethrone } from './venues/icethrone.ts'
import { menhirs } from './venues/menhirs.ts'
import { moontemple } from './venues/moontemple.ts'
import { orrery } from './venues/orrery.ts'
import { pier } from './venues/pier.ts'
import { stiltdeck } from './venues/stiltdeck.ts'
import { tesla } from './venues/tesla.ts'
import { torii } from './venues/torii.ts'
import { totems } from './venues/totems.ts'
import { treetop } from './venues/treetop.ts'
import { ziggurat } from './venues/ziggurat.ts'

const VENUES: Readonly<Record<Exclude<VenueKind, 'pavilion'>, (piece: VenuePiece) => void>> = {
  pier,
  tesla,
  torii,
  totems,
  menhirs,
  forge,
  orrery,
  stiltdeck,
  icethrone,
  treetop,
  colosseum,
  crystalcrown,
  moontemple,
  ziggurat,
  cloudaltar,
}

/**
 * The place where a town's champion waits, 10 × 10 m; a pavilion for a kind that there is no place for. Its
 * user data carry `animate`, a function of the time in seconds, when anything moves.
 */
export function venue(kind: string | undefined, palette: Palette, typeColor: number): THREE.Group {
  const build = kind === undefined ? undefined : own(VENUES, kind)
  if (!build) return pavilion(palette, typeColor)
  const piece = { ...newPiece(), palette, typeColor }
  build(piece)
  return complete(piece)
}
