/** Beds beside the plazas, with stars, snow, crystals or clouds. */
import { type Builder, lumpy, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { puff } from '../nature.ts'
import { count, SIDES } from '../shapes.ts'
import type { Bed } from './bed.ts'

export const stars: Bed = (b, glow, i) => {
  if (i % 2) return telescope(b)
  b.box(1.6, 0.35, 0.9, 0x8a7a6a, 0, 0.17, 0, 0, { shade: 0.2 })
  b.box(1.46, 0.04, 0.76, 0x4a3a30, 0, 0.35, 0)
  for (const k of count(5)) {
    const x = (k - 2) * 0.3
    const z = (k % 2) * 0.2 - 0.1
    b.cyl(0.02, 0.02, 0.25, 0x4f9a5a, x, 0.4, z, 4)
    for (const side of SIDES) b.sphere(0.09, 0x4f9a5a, x + 0.08 * side, 0.4, z, 1.2, 0.4, 0.7, 5)
    glow.sphere(0.1, 0xfff0a0, x, 0.55, z, 1, 1, 1, 7)
  }
}

function telescope(b: Builder): void {
  for (const side of SIDES) {
    const leg = new THREE.CylinderGeometry(0.04, 0.04, 1.2, 4)
    b.add(leg, 0x47407a, matrix(0.25 * side, 0.55, 0, 0, 0, 0.3 * side))
  }
  b.add(new THREE.CylinderGeometry(0.04, 0.04, 1.25, 4), 0x47407a, matrix(0, 0.55, -0.22, 0.32))
  const tube = matrix(0, 1.2, 0, 0, 0, 0.9)
  b.sphere(0.1, 0x47407a, 0, 1.08, 0)
  b.add(new THREE.CylinderGeometry(0.18, 0.12, 1, 12), 0xd7b25a, tube)
  b.add(new THREE.CylinderGeometry(0.2, 0.2, 0.1, 12).translate(0, 0.48, 0), 0x47407a, tube)
  b.add(new THREE.CylinderGeometry(0.155, 0.155, 0.06, 12).translate(0, 0.02, 0), 0x47407a, tube)
  b.add(new THREE.CylinderGeometry(0.07, 0.07, 0.16, 8).translate(0, -0.56, 0), 0x47407a, tube)
}

export const snow: Bed = (b, _glow, i) => {
  const white = 0xf4f8fb
  if (i % 2 === 0) {
    b.box(0.8, 0.8, 0.8, 0xd8eef8, 0, 0.4, 0, 0, { shade: 0.2 })
    b.box(0.5, 0.5, 0.5, 0xc8e4f2, 0.55, 0.25, 0.3, 0.5, { shade: 0.2 })
    b.sphere(0.5, white, 0, 0.8, 0, 0.78, 0.2, 0.78, 9)
    b.sphere(0.3, white, 0.55, 0.5, 0.3, 0.8, 0.22, 0.8, 8)
    return
  }
  const balls = [
    [0.5, 0.45],
    [0.36, 1.1],
    [0.25, 1.6],
  ] as const
  for (const [r, y] of balls) b.sphere(r, white, 0, y, 0, 1, 1, 1, 12, { shade: 0.12 })
  b.add(new THREE.ConeGeometry(0.05, 0.25, 6).rotateX(Math.PI / 2), 0xff8a3a, matrix(0, 1.6, 0.33))
  for (const side of SIDES) {
    b.sphere(0.035, 0x22262d, 0.09 * side, 1.68, 0.22, 1, 1, 1, 5)
    b.add(
      new THREE.CylinderGeometry(0.02, 0.03, 0.6, 4),
      0x5a4030,
      matrix(0.5 * side, 1.24, 0, 0, 0, side * -1.1),
    )
  }
  for (const y of [0.98, 1.18]) b.sphere(0.035, 0x22262d, 0, y, 0.35, 1, 1, 1, 5)
  b.add(new THREE.TorusGeometry(0.24, 0.06, 6, 14), 0xd8485a, matrix(0, 1.38, 0, Math.PI / 2))
  b.cyl(0.28, 0.28, 0.04, 0x3f5f80, 0, 1.78, 0, 12)
  b.cyl(0.18, 0.2, 0.25, 0x3f5f80, 0, 1.9, 0, 12)
}

export const crystals: Bed = (b, glow, i) => {
  for (const k of count(4)) {
    const s = 0.5 + ((k + (i % 2)) % 3) * 0.25
    const at = matrix(
      (k - 1.5) * 0.4,
      0.6 * s,
      (k % 2) * 0.3 - 0.15,
      (k - 1.5) * 0.2,
      k,
      0,
      0.45 * s,
      1.4 * s,
      0.45 * s,
    )
    glow.add(new THREE.OctahedronGeometry(0.5), k % 2 ? 0xc89aff : 0x9ef0ff, at)
  }
  const rock = lumpy(new THREE.IcosahedronGeometry(0.55, 1), 0.15, i)
  b.add(rock, 0x6d6a80, matrix(0, 0.2, 0, 0, 0, 0, 1.6, 0.5, 1), { shade: 0.25 })
}

export const sky: Bed = (b, glow, i) => {
  if (i % 2) {
    b.cyl(0.25, 0.4, 0.8, 0xe6e2f0, 0, 0.4, 0, 12, { shade: 0.15 })
    b.cyl(0.6, 0.3, 0.2, 0xffffff, 0, 0.9, 0, 16)
    b.add(new THREE.TorusGeometry(0.57, 0.05, 6, 20), 0xffffff, matrix(0, 1.01, 0, Math.PI / 2))
    glow.cyl(0.5, 0.5, 0.04, 0x8fc8f0, 0, 1, 0, 16)
    return
  }
  for (const k of count(4)) {
    const odd = k % 2
    const at = [(k - 1.5) * 0.4, 0.4 + 0.1 * odd, 0.2 * odd] as const
    puff(b, 0.4 + 0.12 * odd, 0xfaf6ff, at, { seed: k, detail: 2, bulges: 11, crease: 0.32 })
  }
}
