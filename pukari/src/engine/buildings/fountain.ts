/** The well in the middle of a plaza, 6.8 m across. */
import type { Palette } from '../../data/land-colours.ts'
import { Builder, lathe, matrix, type Profile } from '../geometry.ts'
import { waterMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

// Both are hollow, and deeper than the water's waves, which would otherwise sink into the stone.
const BASIN: Profile = [
  [3.4, 0],
  [3.2, 0.7],
  [2.9, 0.7],
  [2.9, 0.3],
]
const BOWL: Profile = [
  [0.4, 2.04],
  [1.05, 2.04],
  [1.3, 2.3],
  [1.3, 2.46],
  [1.2, 2.46],
  [1.14, 2.18],
  [0, 2.18],
]

export function fountain(pal: Pick<Palette, 'accent'>): THREE.Group {
  const stone = 0xc9c2b4
  const b = new Builder()
    .add(lathe(BASIN, 24), stone)
    .cyl(2.9, 2.9, 0.1, 0x6a94a8, 0, 0.38, 0, 24)
    .cyl(0.5, 0.7, 1.8, 0xd8d0c0, 0, 1.3, 0, 12)
    .add(lathe(BOWL, 16), stone)
    .sphere(0.45, pal.accent, 0, 2.8, 0)
  for (let i = 0; i < 12; i++) {
    const angle = (i * Math.PI) / 6
    b.box(
      1.7,
      0.14,
      0.5,
      i % 2 ? 0xd8d0c0 : 0xcfc6b4,
      3.2 * Math.sin(angle),
      0.74,
      3.2 * Math.cos(angle),
      angle,
    )
  }

  const water = new THREE.Mesh(pool(), waterMaterial(0x5fb3d6, { opacity: 0.85 }))
  return new THREE.Group().add(solid(b), water)
}

/** The water in the basin and in the bowl, and the jets that fall from one into the other. */
function pool(): THREE.BufferGeometry {
  const level = (r: number) => new THREE.CircleGeometry(r, 24).rotateX(-Math.PI / 2)
  const b = new Builder().add(level(2.88), null, matrix(0, 0.58)).add(level(1.15), null, matrix(0, 2.34))
  const jet = new THREE.QuadraticBezierCurve3(
    new THREE.Vector3(0, 2.4, 1.2),
    new THREE.Vector3(0, 2.5, 1.8),
    new THREE.Vector3(0, 0.5, 2),
  )
  for (let i = 0; i < 8; i++) {
    b.add(new THREE.TubeGeometry(jet, 6, 0.06, 4), null, matrix(0, 0, 0, 0, ((i + 0.5) * Math.PI) / 4))
  }
  return b.build()
}
