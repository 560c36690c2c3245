/** Boulders under moss. */
import { createRng } from '../../core/rng.ts'
import { times } from '../colour.ts'
import { hewn } from '../geometry.ts'
import { THREE } from '../three.ts'
import { Plant } from './plant.ts'

/** A boulder of radius `r` about the origin, with moss and small ferns on whatever faces up. */
export function mossBoulder(r: number, stone: number, moss: number): THREE.BufferGeometry {
  const plant = new Plant()
  const body = hewn(new THREE.IcosahedronGeometry(r, 4), r, 0.26, 3)
  plant.add(body, stone, null, { shade: 0.4 })
  const { next } = createRng('moss')
  const position = body.getAttribute('position')
  const normal = body.getAttribute('normal')
  const middle = new THREE.Vector3(0, -0.4 * r, 0)
  // a corner of every other face, for the sprays reach over their neighbours
  for (let i = 0; i < position.count; i += 6) {
    const out = new THREE.Vector3().fromBufferAttribute(normal, i)
    if (out.y < 0.25 + 0.5 * next()) continue
    const along = new THREE.Vector3(next() - 0.5, next() - 0.5, next() - 0.5)
    const side = along.cross(out).setLength(0.13 * r * (0.8 + 0.5 * next()))
    const up = out
      .clone()
      .cross(side)
      .setLength(0.28 * r)
      .addScaledVector(out, 0.09 * r * next())
    const foot = new THREE.Vector3().fromBufferAttribute(position, i).addScaledVector(up, -0.5)
    foot.addScaledVector(out, 0.02 * r)
    plant.spray('leaves', times(moss, 0.7 + 0.3 * out.y + 0.25 * next()), foot, up, side, middle)
  }
  return plant.build()
}
