/** The light of elements and conditions. */
import type { StatusId } from '../../data/moves.ts'
import type { TypeId } from '../../data/types.ts'

export const FX_COLORS: Readonly<Record<TypeId, number>> = {
  normal: 0xffffff,
  feuer: 0xff7a2a,
  wasser: 0x4aa8ff,
  pflanze: 0x5ad06a,
  elektro: 0xffe040,
  gestein: 0xb89a6a,
  flug: 0xd8f0ff,
  geist: 0xa070ff,
  eis: 0xa8f0ff,
  erde: 0xc08a4a,
}

export const STATUS_COL: Readonly<Record<StatusId, number>> = {
  brand: 0xff7a2a,
  gift: 0xa060ff,
  schlaf: 0x9ab0c8,
  paralyse: 0xffe040,
  frost: 0xa8f0ff,
}
