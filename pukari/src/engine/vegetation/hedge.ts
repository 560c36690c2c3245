/** Clipped hedges. */
import { createRng } from '../../core/rng.ts'
import { times } from '../colour.ts'
import { THREE } from '../three.ts'
import { Plant } from './plant.ts'

/** Metres between sprays, and half of one's width. */
const GAP = 0.4
const SIZE = 0.3

/** A clipped hedge along x: a dark core in a coat of leaves. It stands on the origin. */
export function hedgeGeometry(
  length: number,
  height: number,
  thick: number,
  colour: number,
  seed: number,
): THREE.BufferGeometry {
  const plant = new Plant()
  const { next } = createRng(`hedge:${seed}`)
  plant.box(length - 0.1, height - 0.1, thick - 0.16, times(colour, 0.6), 0, height / 2 - 0.05, 0, 0, {
    shade: 0.5,
  })
  const out = new THREE.Vector3()
  const cover = (x: number, y: number, z: number, way: readonly [y: number, z: number], light: number) => {
    out.set(0.4 * (next() - 0.5), way[0] + 0.3 * (next() - 0.5), way[1]).normalize()
    // turned any way, or the sprays would show as a pattern
    const angle = 2 * Math.PI * next()
    const along = new THREE.Vector3(1, 0, 0).cross(out).normalize().applyAxisAngle(out, angle)
    const up = out
      .clone()
      .cross(along)
      .setLength(1.9 * SIZE)
    // the upper end stands off a little, as leaves do
    up.addScaledVector(out, 0.1 + 0.12 * next())
    const foot = new THREE.Vector3(x, y, z).addScaledVector(up, -0.5)
    const side = along.setLength(SIZE * (0.85 + 0.3 * next()))
    const behind = new THREE.Vector3(x, y - way[0], z - way[1])
    plant.spray('leaves', times(colour, light * (0.85 + 0.3 * next())), foot, up, side, behind)
  }
  const columns = Math.round(length / GAP)
  const rows = Math.round(height / GAP)
  for (let i = 0; i < columns; i++) {
    for (let k = 0; k < rows; k++) {
      const y = ((k + 0.5) / rows) * height
      const light = 0.62 + 0.4 * (y / height)
      for (const side of [-1, 1]) {
        const x = ((i + 0.25 + 0.5 * (k % 2) + 0.4 * (next() - 0.5)) / columns - 0.5) * length
        cover(x, y, (side * thick) / 2, [0, side], light)
      }
    }
    const x = ((i + 0.5) / columns - 0.5) * length
    cover(x, height - 0.03, 0.1 * (next() - 0.5), [1, 0.2 * (i % 2 ? 1 : -1)], 1.12)
  }
  return plant.build()
}
