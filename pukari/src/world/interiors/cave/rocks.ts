/** The rock around a cave, and what of it stands in the way. */
import type { Rng } from '../../../core/rng.ts'
import { times } from '../../../engine/colour.ts'
import { type Builder, lumpy, matrix } from '../../../engine/geometry.ts'
import { THREE } from '../../../engine/three.ts'
import type { Prop } from '../parts.ts'

export const ROCKS = [0x5a5f6a, 0x4a4f5a, 0x6a6a72]
/** Metres from the middle to the rocks around. */
export const FREE = 18.5
/** Half the width of the way out, which leaves the round at this depth. */
export const PASSAGE = { x: 2.5, z: 15 }

export function addWalls(b: Builder, rng: Rng): void {
  const rock = (r: number, seed: number) => lumpy(new THREE.DodecahedronGeometry(r, 1), 0.2, seed, false)
  for (let i = 0; i < 64; i++) {
    const angle = (i / 64) * 2 * Math.PI
    const distance = 20 + 2 * rng.next()
    const r = 3 + 2 * rng.next()
    const y = 2 + 3 * rng.next()
    // none reaches into the open, and none into the way out
    const out = Math.max(distance, FREE + 1.1 * r)
    const [x, z] = [out * Math.cos(angle), out * Math.sin(angle)]
    if (z > 0 && Math.abs(x) < PASSAGE.x + r) continue
    b.add(
      rock(r, i).applyMatrix4(matrix(0, 0, 0, i, 0.3 * i)),
      ROCKS[i % 3],
      matrix(x, y, z, 0, 0, 0, 1, 1.6, 1),
      { shade: 0.4 },
    )
    // a second row closes the hollow above the first
    if (i % 2)
      b.add(
        rock(5, i + 1),
        times(ROCKS[(i + 1) % 3]!, 0.7),
        matrix(1.16 * x, 9.5, 1.16 * z, i, 0, 0, 1, 1.3, 1),
        { shade: 0.4 },
      )
  }
  for (let i = 0; i < 34; i++) {
    const r = 9 + 9 * ((i * 0.618) % 1)
    const h = 2 + 2.6 * ((i * 0.414) % 1)
    const drop = new THREE.ConeGeometry(0.25 + 0.12 * h, h, 7).rotateX(Math.PI)
    b.add(
      lumpy(drop, 0.2, i, false),
      ROCKS[i % 3],
      matrix(r * Math.cos(2.4 * i), 13 - h / 2, r * Math.sin(2.4 * i)),
      { shade: 0.3 },
    )
  }
  // the walls of the way out
  for (const side of [-1, 1]) {
    for (const [i, [x, z, r]] of EXIT_ROCKS.entries()) {
      b.add(rock(r, i + 5), ROCKS[i], matrix(side * x, 0.6, z, 0, i, 0, 1, 1.3, 1), { shade: 0.4 })
    }
  }
}

const EXIT_ROCKS = [
  [4.4, 20.6, 1.6],
  [6.7, 20.8, 2.4],
  [4.5, 22.6, 1.7],
] as const

export const pillar =
  (seed: number): Prop =>
  ({ solid }) => {
    const body = lumpy(new THREE.DodecahedronGeometry(1.9, 1), 0.2, seed + 1, false)
    solid.add(body, 0x4a4f5a, matrix(0, 3, 0, 0, seed, 0, 1, 2.2, 1), { shade: 0.4 })
    ringOfRocks(solid, 5, 1.3, 0.4)
  }

/** A ring of small rocks, `r` metres from the middle. */
export function ringOfRocks(b: Builder, count: number, r: number, size: number): void {
  for (let i = 0; i < count; i++) {
    const angle = (i / count) * 2 * Math.PI
    const stone = lumpy(new THREE.DodecahedronGeometry(size * (1 + 0.3 * (i % 3)), 1), 0.22, i, false)
    b.add(
      stone,
      ROCKS[i % 3],
      matrix(r * Math.cos(angle), 0.25 * size, r * Math.sin(angle), 0, i, 0, 1, 0.8, 1),
    )
  }
}
