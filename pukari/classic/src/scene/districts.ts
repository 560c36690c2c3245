/** The ground and the landmarks by which each region is known. */
import type { TypeId } from '../data/moves.ts'
import { REGIONS } from '../data/regions.ts'
import type { Sketch } from './sketch.ts'
import { THREE } from './three.ts'

const COLORS: Readonly<Record<TypeId, number>> = {
  pflanze: 0x53986b,
  wasser: 0x4eafc5,
  elektro: 0xe9c74d,
  flug: 0x96c5db,
  feuer: 0xe88559,
  gestein: 0x82919b,
  geist: 0x9286b8,
  normal: 0xb3a270,
}

export function landmark(s: Sketch, type: TypeId): void {
  const color = COLORS[type]
  const ring = (
    count: number,
    radius: number,
    step: number,
    draw: (x: number, z: number, j: number) => void,
  ) => {
    for (let j = 0; j < count; j++) draw(radius * Math.sin(step * j), radius * Math.cos(step * j), j)
  }
  switch (type) {
    case 'wasser':
      ring(4, 8, 1.6, (x, z) => s.cylinder(x, 0.75, z, [0.45, 0.68, 1.5, 7], color, { turn: [0, 0, 0.12] }))
      break
    case 'feuer':
      s.cone(8, 2.5, -8, [2.7, 5, 8], 0x665e60)
      s.cone(8, 5.3, -8, [0.9, 1.1, 8], color)
      break
    case 'gestein':
      ring(5, 8, 1.5, (x, z, j) =>
        s.shape(new THREE.OctahedronGeometry(1 + 0.18 * j), x, 1, z, color, { turn: [0, j, 0] }),
      )
      break
    case 'elektro':
      for (let j = 0; j < 3; j++) {
        s.cylinder(-7 + 7 * j, 2, -8, [0.14, 0.2, 4], color)
        s.ball(-7 + 7 * j, 4.3, -8, 0.42, 0xffea9e, { shiny: true })
      }
      break
    case 'geist':
      ring(5, 7, 1.4, (x, z) => s.cone(x, 1.3, z, [0.65, 2.6, 5], color, { turn: [0, 0, 0.14] }))
      break
    default:
      ring(5, 8, 1.7, (x, z) => s.ball(x, 0.75, z, 0.7, color))
  }
}

/** A tint on the grass around each arena. */
export function grounds(): THREE.InstancedMesh {
  const material = new THREE.MeshStandardMaterial({
    roughness: 1,
    transparent: true,
    opacity: 0.38,
    depthWrite: false,
  })
  const discs = new THREE.InstancedMesh(
    new THREE.CircleGeometry(12.5, 32).rotateX(-Math.PI / 2),
    material,
    REGIONS.length,
  )
  const place = new THREE.Matrix4()
  const color = new THREE.Color()
  for (const { id, x, z, types } of REGIONS) {
    discs.setMatrixAt(id, place.makeTranslation(x, 0.019, z))
    discs.setColorAt(id, color.setHex(COLORS[types[0]]))
  }
  return discs
}
