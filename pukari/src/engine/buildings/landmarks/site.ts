/** What all landmarks are built with. */
import type { Palette } from '../../../data/land-colours.ts'
import { Builder } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { lit, solid } from '../finish.ts'

/** `t` in seconds of animation, `night` from 0 by day to 1. A pose depends on them alone. */
export type Animator = (t: number, night: number) => void

/** A landmark while it is being built. */
export interface Site {
  group: THREE.Group
  b: Builder
  /** Collects what glows at night. */
  glass: Builder
  pal: Palette
  /** Null for what stands still. */
  animate: Animator | null
}

export type Landmark = (site: Site) => void

/** A part that moves by itself, turning about (x, y, z). */
export function moving(site: Site, b: Builder, x: number, y: number, z: number): THREE.Mesh {
  const mesh = solid(b)
  mesh.position.set(x, y, z)
  site.group.add(mesh)
  return mesh
}

export function raise(pal: Palette, build: Landmark): THREE.Group {
  const site: Site = { group: new THREE.Group(), b: new Builder(), glass: new Builder(), pal, animate: null }
  build(site)
  if (!site.b.empty) site.group.add(solid(site.b))
  if (!site.glass.empty) site.group.add(lit(site.glass))
  site.group.userData['animate'] = site.animate
  return site.group
}
