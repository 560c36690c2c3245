/** Beds in which something grows, or in which the wind plays. */
import { type Builder, capsule, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { puff } from '../nature.ts'
import { count, SIDES, varied } from '../shapes.ts'
import { lightBox } from '../wares.ts'
import type { Bed } from './bed.ts'

const ROW = [
  [-0.55, 0],
  [0, 0.2],
  [0.55, 0],
] as const

export const blossom: Bed = (b, glow, i) => {
  if (i % 2) {
    const stone = 0x9a948a
    b.cyl(0.3, 0.4, 0.3, stone, 0, 0.15, 0, 6)
    b.cyl(0.1, 0.12, 0.7, stone, 0, 0.6, 0, 6)
    b.cyl(0.34, 0.2, 0.1, stone, 0, 0.9, 0, 6)
    lightBox(b, glow, [0.55, 0.45, 0.55], 0xa8a296, 0xffd890, matrix(0, 1.15, 0))
    b.add(new THREE.ConeGeometry(0.55, 0.4, 4), 0x8a847a, matrix(0, 1.55, 0, 0, Math.PI / 4))
    b.sphere(0.08, 0x8a847a, 0, 1.77, 0, 1, 1.3, 1, 6)
    return
  }
  for (const [k, [x, z]] of ROW.entries()) {
    const colour = [0xf7b3cc, 0xfccde0, 0xf5a0bd][k]!
    puff(b, 0.5, colour, [x, 0.45, z], { squash: 0.85, seed: k + i, detail: 2, bulges: 12 })
  }
}

export const forest: Bed = (b, _glow, i) => {
  if (i % 2) {
    for (const [k, x] of [-0.5, 0, 0.5].entries()) {
      const s = k === 1 ? 0.95 : 0.6
      const z = k === 1 ? 0.25 : 0
      const r = 0.32 * s + 0.12
      b.cyl(0.1, 0.13, s, 0xf3e8d6, x, s / 2, z, 8, { shade: 0.2 })
      b.sphere(r, k === 1 ? 0xd8664e : 0xc9a06a, x, s, z, 1, 0.55, 1, 12)
      for (const dot of count(5)) {
        const out = 0.62 * r
        b.sphere(
          0.05,
          0xfff5e0,
          x + out * Math.cos(1.25 * dot),
          s + 0.43 * r,
          z + out * Math.sin(1.25 * dot),
          1,
          0.5,
          1,
          5,
        )
      }
    }
    return
  }
  for (const [k, z] of [-0.3, 0, 0.3].entries()) {
    const y = k === 1 ? 0.45 : 0.17
    const lying = (r: number, length: number) =>
      new THREE.CylinderGeometry(r, r, length, 7).rotateZ(Math.PI / 2)
    b.add(lying(0.17, 1.6), k % 2 ? 0x8a6040 : 0x7a5232, matrix(0, y, z))
    b.add(lying(0.13, 1.63), 0xd8b07a, matrix(0, y, z))
  }
}

export const wind: Bed = (b, _glow, i) => {
  if (i % 2) {
    b.cyl(0.06, 0.08, 1.8, 0x5a4636, 0, 0.9, 0, 7)
    for (const k of count(4)) {
      const vane = sail().rotateZ((k * Math.PI) / 2 + 0.3)
      b.add(vane, k % 2 ? 0xffffff : 0x9fd7ff, matrix(0, 1.8, 0.08))
    }
    b.sphere(0.07, 0xd8b04a, 0, 1.8, 0.12, 1, 1, 1, 7)
    return
  }
  const lying = new THREE.CylinderGeometry(0.5, 0.5, 1, 16).rotateZ(Math.PI / 2)
  b.add(lying, 0xd8c070, matrix(0, 0.5, 0), { jitter: 0.22 })
  for (const side of SIDES) {
    b.add(new THREE.TorusGeometry(0.5, 0.03, 4, 18), 0x8a6a3a, matrix(0.25 * side, 0.5, 0, 0, Math.PI / 2))
  }
}

/** One of a pinwheel's four folded papers. */
function sail(): THREE.BufferGeometry {
  const outline = new THREE.Shape().moveTo(0, 0).lineTo(0.05, 0.6).lineTo(-0.28, 0.42)
  return new THREE.ExtrudeGeometry(outline, { depth: 0.03, bevelEnabled: false })
}

export const swamp: Bed = (b, glow, i) => {
  for (const k of count(6)) {
    const x = (k - 2.5) * 0.25
    const z = (k % 2) * 0.25
    const h = 1 + 0.35 * (k % 3)
    b.cyl(0.001, 0.07, h, varied(0x6a8a5a, k, 0.2), x, h / 2, z, 4, { shade: 0.3 })
    const leaf = new THREE.ConeGeometry(0.05, 0.7 * h, 3)
    b.add(leaf, varied(0x7a9a62, k, 0.3), matrix(x + 0.08, 0.34 * h, z - 0.1, -0.2, 0, -0.2), { shade: 0.3 })
    if (k % 2) b.cyl(0.06, 0.06, 0.3, 0x6a4a30, x, h - 0.1, z, 6)
  }
  if (i % 2 === 0) return
  b.cyl(0.04, 0.05, 1.5, 0x3a3228, 0.5, 0.75, -0.3, 6)
  b.cyl(0.1, 0.05, 0.06, 0x3a3228, 0.5, 1.47, -0.3, 6)
  glow.sphere(0.13, 0x9be0c8, 0.5, 1.6, -0.3, 1, 1.2, 1, 10)
}

export const desert: Bed = (b, _glow, i) => {
  if (i % 2) return cactus(b)
  for (const [k, [x, z]] of ROW.entries()) {
    b.sphere(0.34, [0xd8aa76, 0xc98a52, 0xe0b886][k]!, x, 0.36, z, 1, 1.25, 1, 12, { shade: 0.2 })
    b.cyl(0.16, 0.12, 0.18, 0xb46a42, x, 0.8, z, 10)
    b.cyl(0.343, 0.343, 0.05, 0xb46a42, x, 0.42, z, 12)
  }
}

function cactus(b: Builder): void {
  const green = 0x5a8a4a
  b.cyl(0.4, 0.3, 0.45, 0xb8693a, 0, 0.22, 0, 12, { shade: 0.2 })
  b.cyl(0.44, 0.44, 0.08, 0xc97a4a, 0, 0.43, 0, 12)
  b.add(capsule(0.21, 0.98, 10), green, matrix(0, 0.9, 0), { shade: 0.2 })
  for (const side of SIDES) {
    b.add(capsule(0.09, 0.2, 7, 2).rotateZ(Math.PI / 2), green, matrix(0.22 * side, 0.98, 0))
    b.add(capsule(0.115, 0.32, 8, 3), green, matrix(0.32 * side, 1.2, 0))
  }
  b.sphere(0.1, 0xf4a6c8, 0, 1.6, 0, 1, 0.7, 1, 7)
}
