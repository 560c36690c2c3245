/** A region's ground: one mesh over the whole square, covered by one painted texture. */

import type { Palette } from '../data/land-colours.ts'
import type { Layout } from '../logic/layout.ts'
import { terrainMaterial } from './materials.ts'
import { atOnce, type Pace } from './pace.ts'
import { landBehindGates } from './terrain/beyond.ts'
import { buildTerrainGeometry } from './terrain/geometry.ts'
import { paintTerrain } from './terrain/paint.ts'
import { weathered } from './terrain/surface.ts'
import { THREE } from './three.ts'

export { beyondGate } from './terrain/beyond.ts'
export { cloudSeaMaterial } from './terrain/cloud-sea.ts'
export { iceMaterial } from './terrain/ice.ts'
export { lavaMaterial } from './terrain/lava.ts'
export { addShallows, bedTexture } from './terrain/shallows.ts'
export { waterfallMaterial } from './terrain/waterfall.ts'
export { buildTerrainGeometry, paintTerrain }

export async function buildTerrain(
  L: Layout,
  palette: Palette,
  quality: 'medium' | 'high',
  pace: Pace = atOnce,
): Promise<THREE.Mesh<THREE.BufferGeometry, THREE.MeshLambertMaterial>> {
  const painting = await paintTerrain(L, palette, quality === 'high' ? 2048 : 1024, pace)
  await pace()
  const mesh = new THREE.Mesh(buildTerrainGeometry(L), weathered(terrainMaterial(painting), L, palette))
  mesh.name = 'terrain'
  mesh.receiveShadow = true
  for (const geometry of landBehindGates(L)) {
    const beyond = new THREE.Mesh(geometry, mesh.material)
    beyond.receiveShadow = true
    mesh.add(beyond)
  }
  return mesh
}
