import type { Polyline } from '../../core/noise.ts'
import type { Box } from './record.ts'

export function boxAround(pts: Polyline): Box {
  const xs = pts.map(([x]) => x)
  const zs = pts.map(([, z]) => z)
  return [Math.min(...xs), Math.max(...xs), Math.min(...zs), Math.max(...zs)]
}

/** 0 inside the box. */
export function distToBox(box: Box, x: number, z: number): number {
  const dx = Math.max(0, box[0] - x, x - box[1])
  const dz = Math.max(0, box[2] - z, z - box[3])
  return Math.sqrt(dx * dx + dz * dz)
}
