/** Finds and builds what stands in the middle of a town. */
import { own } from '../../core/lookup.ts'
import type { Palette } from '../../data/land-colours.ts'
import type { CentreKind } from '../../data/towns.ts'
import type { CentrePiece } from './centrepieces/base.ts'
import { coil, globe, sundisc, vane } from './centrepieces/columns.ts'
import { brazier, crystal, icesculpt, thunderstone } from './centrepieces/elements.ts'
import { roots, sakura, stump } from './centrepieces/trees.ts'
import { anchor, moonpool, well } from './centrepieces/water.ts'
import { wings } from './centrepieces/wings.ts'
import { complete, newPiece } from './piece.ts'

const CENTREPIECES: Readonly<Record<Exclude<CentreKind, 'fountain'>, (piece: CentrePiece) => void>> = {
  anchor,
  coil,
  sakura,
  stump,
  vane,
  brazier,
  globe,
  well,
  icesculpt,
  roots,
  thunderstone,
  crystal,
  moonpool,
  sundisc,
  wings,
}

/**
 * What stands in the middle of a plaza, 6.8 m across; towns without a piece of their own get a `fountain`. Its
 * user data carry `animate`, a function of the time in seconds, when anything moves.
 */
export function centrepiece(
  kind: string | undefined,
  palette: Palette,
  fountain: (palette: Palette) => THREE.Group,
): THREE.Group {
  const build = kind === undefined ? undefined : own(CENTREPIECES, kind)
  if (!build) return fountain(palette)
  const piece = { ...newPiece(), palette }
  build(piece)
  return complete(piece)
}
