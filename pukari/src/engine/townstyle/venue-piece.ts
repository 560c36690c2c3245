/** What the champions' places are built with. */
import type { Palette } from '../../data/land-colours.ts'
import type { Piece } from './piece.ts'

/** A champion venue in the making. The champion stands at (0, −1.5) and looks along +z, whence the player comes. */
export interface VenuePiece extends Piece {
  palette: Pick<Palette, 'trim'>
  /** Colour of the region's first element. */
  typeColor: number
}
