/** Keeps pale surfaces readable in full sun. */
import { solid } from '../buildings.ts'
import type { Builder } from '../geometry.ts'

/** At noon sun and sky together light a floor this much more strongly than its colour can show. */
const GLARE = 0.24

/** Darkens what lies open to the sky, so that pale floors keep their drawing. Returns the same geometry. */
export function sunlit(geometry: THREE.BufferGeometry): THREE.BufferGeometry {
  const normal = geometry.getAttribute('normal')
  const colour = geometry.getAttribute('color')
  for (let i = 0; i < normal.count; i++) {
    const open = Math.max(0, normal.getY(i) - 0.3) / 0.7
    const factor = 1 - GLARE * open
    colour.setXYZ(i, colour.getX(i) * factor, colour.getY(i) * factor, colour.getZ(i) * factor)
  }
  return geometry
}

/** A mesh that casts and receives shadows and stands in the open. */
export function outdoors(b: Builder, material: THREE.Material): THREE.Mesh {
  const mesh = solid(b, material)
  sunlit(mesh.geometry)
  return mesh
}
