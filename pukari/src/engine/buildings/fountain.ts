import type { Palette } from '../../world/types.ts'
import { Builder, matrix } from '../geometry.ts'
import { waterMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

/** The well in the middle of a plaza, 6.8 m across. */
export function fountain(pal: Pick<Palette, 'accent'>): THREE.Group {
  const b = new Builder()
    .cyl(3.2, 3.4, 0.7, 0xc9c2b4, 0, 0.35, 0, 24)
    .cyl(2.9, 2.9, 0.1, 0x6a94a8, 0, 0.62, 0, 24)
    .cyl(0.5, 0.7, 1.6, 0xd8d0c0, 0, 1.4, 0, 12)
    .cyl(1.3, 0.9, 0.35, 0xc9c2b4, 0, 2.25, 0, 16)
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
  const b = new Builder().add(level(2.85), null, matrix(0, 0.66)).add(level(1.2), null, matrix(0, 2.44))
  const jet = new THREE.QuadraticBezierCurve3(
    new THREE.Vector3(0, 2.4, 1.2),
    new THREE.Vector3(0, 2.5, 1.8),
    new THREE.Vector3(0, 0.66, 2),
  )
  for (let i = 0; i < 8; i++) {
    b.add(new THREE.TubeGeometry(jet, 6, 0.06, 4), null, matrix(0, 0, 0, 0, ((i + 0.5) * Math.PI) / 4))
  }
  return b.build()
}
