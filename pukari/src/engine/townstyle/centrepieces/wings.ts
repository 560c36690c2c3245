/** A winged statue among clouds. */
import { matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { emissiveMaterial } from '../light.ts'
import { count, feather, fromRight, SIDES } from '../shapes.ts'
import { type CentrePiece, plinth } from './base.ts'

export function wings({ b, extras, steps }: CentrePiece): void {
  plinth(b, 1.5, 1.6, 0xe6e2f0)
  b.box(1.3, 0.2, 1.3, 0xd8b04a, 0, 1.7, 0)
  b.cyl(0.35, 0.5, 2, 0xffffff, 0, 2.8, 0, 16, { shade: 0.12 })
  b.sphere(0.36, 0xffffff, 0, 4.1, 0, 1, 1, 1, 16)
  for (const side of SIDES) {
    for (const f of count(6)) {
      const at = matrix(side * (0.4 + 0.3 * f), 3.6 - 0.1 * f, -0.15, 0, 0, -side * (0.45 + 0.17 * f))
      b.add(feather(0.24, 2.6 - 0.3 * f, 0.08), f % 2 ? 0xffffff : 0xf2eaf8, at)
    }
  }
  for (const k of count(8)) {
    const [x, z] = fromRight((k * Math.PI) / 4, 2.6)
    const puff = new THREE.IcosahedronGeometry(0.6, 2)
    b.add(puff, 0xfaf6ff, matrix(x, 0.35, z, 0, 0, 0, 1.2, 0.6, 1.2), { shade: 0.1 })
  }
  const halo = new THREE.Mesh(
    new THREE.TorusGeometry(0.5, 0.06, 8, 28).rotateX(Math.PI / 2),
    emissiveMaterial(0xffd27a, 0xffb83a, 0.8),
  )
  extras.push(halo)
  halo.position.y = 4.75
  steps.push(t => {
    halo.position.y = 4.75 + 0.08 * Math.sin(1.4 * t)
  })
}
