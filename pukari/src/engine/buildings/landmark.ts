/** What a region is known for. */
import { own } from '../../core/lookup.ts'
import type { Palette } from '../../data/land-colours.ts'
import type { LandmarkKind } from '../../data/regions.ts'
import { machine, stormtowers } from './landmarks/machines.ts'
import { mill } from './landmarks/mill.ts'
import { type Landmark, raise } from './landmarks/site.ts'
import { boardwalk } from './landmarks/stilt-huts.ts'
import { crystalspires, frozenlake, moonarch, skybridge } from './landmarks/stones.ts'
import { shrine, suntemple } from './landmarks/temples.ts'
import { lighthouse, observatory } from './landmarks/towers.ts'
import { volcano } from './landmarks/volcano.ts'
import { windmills, windtower } from './landmarks/wind.ts'
import { bigtree, mushrooms } from './landmarks/woods.ts'

/**
 * Turns the name of a landmark into a finished group: the name picks a build function from this
 * table, and raise runs it on a fresh site. The Record type makes the compiler ask for an entry
 * for every LandmarkKind, and for the machine besides.
 */
const LANDMARKS: Readonly<Record<LandmarkKind | 'machine', Landmark>> = {
  mill,
  lighthouse,
  windmills,
  shrine,
  mushrooms,
  windtower,
  volcano,
  observatory,
  boardwalk,
  frozenlake,
  bigtree,
  stormtowers,
  crystalspires,
  moonarch,
  suntemple,
  skybridge,
  machine,
}

/**
 * Stands in for a name without an entry. It leaves animate as raise set it, at null, so it stands
 * still.
 */
const block: Landmark = ({ b }) => {
  b.box(2, 3, 2, 0xb8b0a0, 0, 1.5, 0)
}

/** The user data names its `animate`, null for what stands still. */
export function landmark(kind: string, pal: Palette): THREE.Group {
  // kind is a plain string, so the compiler cannot rule out an unknown name here.
  return raise(pal, own(LANDMARKS, kind) ?? block)
}
