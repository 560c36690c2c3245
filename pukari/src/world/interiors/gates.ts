/** Bars of gold that stand in the way until somebody has earned the passage. */
import { Builder } from '../../engine/geometry.ts'
import { envMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import { block } from './parts.ts'

const GOLD = 0xe8b84a

/** `bars` of height `h` under a beam of that colour. */
export function bars(bars: number, h: number, beam: number): THREE.Group {
  const b = new Builder()
  const width = 0.9 * (bars - 1)
  for (let i = 0; i < bars; i++) {
    const x = 0.9 * i - width / 2
    b.cyl(0.07, 0.07, h, GOLD, x, h / 2, 0, 10)
    b.sphere(0.11, GOLD, x, 0.45 * h, 0, 1, 1, 1, 10)
    b.add(new THREE.ConeGeometry(0.11, 0.3, 8), GOLD, new THREE.Matrix4().makeTranslation(x, h + 0.32, 0))
  }
  block(b, width + 1.4, 0.26, 0.3, beam, 0, h + 0.02, 0)
  block(b, width + 0.6, 0.12, 0.16, GOLD, 0, 0.4, 0)
  const mesh = new THREE.Mesh(b.build(), envMaterial({ scale: 1, strength: 0.25 }))
  mesh.castShadow = true
  return new THREE.Group().add(mesh)
}
