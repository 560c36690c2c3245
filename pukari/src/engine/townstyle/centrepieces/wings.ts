/** A statue with wings for the middle of a town. */
import { THREE } from '../../three.ts'
import { emissiveMaterial } from '../light.ts'
import { puff } from '../nature.ts'
import { count, fromRight, SIDES } from '../shapes.ts'
import { statue, wing } from '../statue.ts'
import { type CentrePiece, plinth } from './base.ts'

export function wings({ b, extras, steps }: CentrePiece): void {
  plinth(b, 1.5, 1.6, 0xe6e2f0)
  b.box(1.3, 0.2, 1.3, 0xd8b04a, 0, 1.7, 0)
  statue(b, 0, 1.8, 0)
  for (const side of SIDES) {
    wing(b, 0, -0.15, {
      side,
      feathers: 6,
      from: 0.4,
      step: 0.3,
      y: 3.6,
      drop: 0.1,
      w: 0.24,
      length: 2.6,
      lean: 0.45,
      spread: 0.17,
    })
  }
  for (const k of count(8)) {
    const [x, z] = fromRight((k * Math.PI) / 4, 2.6)
    puff(b, 0.72, 0xfaf6ff, [x, 0.35, z], { squash: 0.62, seed: k, detail: 3, bulges: 13, crease: 0.32 })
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
