import type { Palette } from '../../world/types.ts'
import { Builder } from '../geometry.ts'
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
  const water = new THREE.Mesh(
    new THREE.CircleGeometry(2.85, 24).rotateX(-Math.PI / 2),
    waterMaterial(0x5fb3d6, { opacity: 0.85 }),
  )
  water.position.y = 0.66
  return new THREE.Group().add(solid(b), water)
}
