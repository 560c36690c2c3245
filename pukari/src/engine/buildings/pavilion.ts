import type { Palette } from '../../world/types.ts'
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

/** An open stage under a pointed roof, where a champion waits. */
export function pavilion(pal: Pick<Palette, 'trim'>, typeColor: number): THREE.Group {
  const b = new Builder()
    .cyl(5.6, 6, 0.8, 0xd8d0c0, 0, 0.1, 0, 8)
    .cyl(4.6, 4.6, 0.12, typeColor, 0, 0.56, 0, 8)
    .cyl(5.6, 5.4, 0.5, pal.trim, 0, 5.1, 0, 8)
    .add(new THREE.ConeGeometry(6.4, 2.8, 8), typeColor, matrix(0, 6.7, 0, 0, Math.PI / 8), { shade: 0.25 })
    .sphere(0.5, 0xf5cd77, 0, 8.3, 0)
  for (let i = 0; i < 8; i++) {
    const angle = Math.PI / 8 + (i * Math.PI) / 4
    b.cyl(0.25, 0.3, 4.4, 0xf4efe4, 4.8 * Math.sin(angle), 2.7, 4.8 * Math.cos(angle), 10)
  }
  for (let i = 0; i < 3; i++) b.box(3.2, 0.25, 0.8, 0xcfc6b4, 0, 0.42 - 0.25 * i, 6 + 0.7 * i)
  return new THREE.Group().add(solid(b))
}
