/** What the player can use. */
import type { Fixture, Thing } from '../../world/types.ts'
import type { WildRoamer } from './creatures.ts'
import type { Npc } from './npc.ts'

/** One thing that the player can use: built into the place, or somebody who walks about in it. */
export type Interactable =
  Fixture | (Thing & ({ kind: 'npc'; npc: Npc } | { kind: 'wild'; wild: WildRoamer }))

/** One kind of it. */
export type Usable<Kind extends Interactable['kind']> = Extract<Interactable, { kind: Kind }>
