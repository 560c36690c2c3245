import { own } from '../../core/lookup.ts'
import type { LandmarkKind } from '../../data/regions.ts'
import type { Palette } from '../../world/types.ts'
import * as built from './landmarks/buildings.ts'
import * as grown from './landmarks/nature.ts'
import { type Landmark, raise } from './landmarks/site.ts'

const LANDMARKS: Readonly<Record<LandmarkKind | 'machine', Landmark>> = {
  mill: built.mill,
  lighthouse: built.lighthouse,
  windmills: built.windmills,
  shrine: built.shrine,
  mushrooms: grown.mushrooms,
  windtower: built.windtower,
  volcano: grown.volcano,
  observatory: built.observatory,
  boardwalk: built.boardwalk,
  frozenlake: grown.frozenlake,
  bigtree: grown.bigtree,
  stormtowers: built.stormtowers,
  crystalspires: grown.crystalspires,
  moonarch: grown.moonarch,
  suntemple: built.suntemple,
  skybridge: grown.skybridge,
  machine: built.machine,
}

const block: Landmark = ({ b }) => {
  b.box(2, 3, 2, 0xb8b0a0, 0, 1.5, 0)
  return undefined
}

/** What a region is known for. The user data names its `animate`, null for what stands still. */
export function landmark(kind: string, pal: Palette): THREE.Group {
  return raise(pal, own(LANDMARKS, kind) ?? block)
}
