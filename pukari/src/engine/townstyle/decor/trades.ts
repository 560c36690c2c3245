/** Beds of towns that live by a trade. */
import { matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { count, SIDES, varied } from '../shapes.ts'
import { barrel, crate } from '../wares.ts'
import type { Bed } from './bed.ts'

export const harbour: Bed = (b, _glow, i) => {
  if (i % 2) {
    crate(b, -0.4, 0, 0, 0.8, 0x9a6a44)
    crate(b, -0.4, 0.8, 0, 0.6, 0xa87a50, 0.4)
    barrel(b, 0.6, 0, 0.1, 0.38, 0.9, 0x7a5232)
    return
  }
  b.add(new THREE.TorusGeometry(0.5, 0.18, 7, 18), 0xd8c49a, matrix(0, 0.18, 0, Math.PI / 2))
  b.add(new THREE.TorusGeometry(0.32, 0.16, 7, 16), 0xd8c49a, matrix(0, 0.42, 0, Math.PI / 2))
  b.cyl(0.18, 0.22, 0.9, 0x3a4450, 0.9, 0.45, 0, 10)
  b.sphere(0.24, 0x3a4450, 0.9, 0.9, 0, 1, 0.6, 1, 10)
}

export const tech: Bed = (b, glow, i) => {
  if (i % 2) {
    b.box(1.2, 1.1, 0.7, 0x5a6270, 0, 0.55, 0, 0, { shade: 0.2 })
    b.box(1.22, 0.14, 0.72, 0xffe14d, 0, 0.8, 0)
    b.box(1.3, 0.08, 0.8, 0x444b58, 0, 1.13, 0)
    b.box(0.03, 0.62, 0.03, 0x3a404c, 0, 0.38, 0.35)
    for (const side of SIDES) b.box(0.05, 0.18, 0.05, 0xc8ccd4, 0.09 * side, 0.42, 0.37)
    glow.box(0.18, 0.18, 0.74, 0x9fffa0, 0, 1, 0)
    return
  }
  const lying = (r: number, length: number) =>
    new THREE.CylinderGeometry(r, r, length, 14).rotateZ(Math.PI / 2)
  for (const side of SIDES) {
    b.add(lying(0.55, 0.1), 0x8a6a44, matrix(0.4 * side, 0.55, 0))
    b.add(lying(0.12, 0.04), 0x3a3f46, matrix(0.47 * side, 0.55, 0))
  }
  for (const k of count(5))
    b.add(lying(0.43 - 0.02 * (k % 2), 0.14), 0x2f3a44, matrix(0.14 * (k - 2), 0.55, 0))
}

export const forge: Bed = (b, glow, i) => {
  if (i % 2) {
    b.box(0.9, 0.5, 0.6, 0x3a3434, 0, 0.25, 0, 0, { shade: 0.2 })
    b.box(1.2, 0.3, 0.5, 0x4a4446, 0, 0.65, 0)
    b.box(1.1, 0.03, 0.42, 0x7d767a, 0, 0.81, 0)
    b.add(new THREE.ConeGeometry(0.18, 0.4, 6).rotateZ(-Math.PI / 2), 0x4a4446, matrix(0.78, 0.68, 0))
    return
  }
  for (const k of count(5)) {
    const x = 0.4 * Math.cos(1.3 * k)
    const z = 0.3 * Math.sin(1.3 * k)
    const coal = new THREE.IcosahedronGeometry(0.3, 0).scale(1, 0.8, 1)
    b.add(coal, varied(0x2a2222, k, 0.5), matrix(x, k ? 0.2 : 0.45, z, 0, 1.7 * k))
    glow.sphere(0.08, 0xff6a2a, x, 0.42, z, 1, 1, 1, 6)
  }
}

export const market: Bed = (b, _glow, i) => {
  if (i % 2) {
    for (const side of SIDES) b.cyl(0.05, 0.05, 1.8, 0x5a4030, 0.7 * side, 0.9, 0, 6)
    b.box(1.6, 0.5, 0.8, 0x8a6040, 0, 0.5, 0, 0, { shade: 0.2 })
    b.box(1.7, 0.06, 0.9, 0xa87a50, 0, 0.74, 0)
    for (const k of count(6)) {
      const stripe = new THREE.BoxGeometry(0.3, 0.06, 1.1)
      b.add(stripe, k % 2 ? 0xf4e6cc : 0xa8452f, matrix((k - 2.5) * 0.3, 1.8, 0, 0.2))
    }
    const fruits = [0xffd24a, 0xd85a2a, 0x7fd06a, 0xffd24a] as const
    for (const [k, colour] of fruits.entries()) {
      b.sphere(0.12, colour, (k - 1.5) * 0.35, 0.86, 0.05, 1, 1, 1, 7)
      b.sphere(0.1, colour, (k - 1.5) * 0.35 + 0.09, 0.84, 0.24, 1, 1, 1, 6)
    }
    return
  }
  const pots = [
    [-0.55, 0, 0xb8693a],
    [0, 0.2, 0xa8452f],
    [0.55, 0, 0xc98a52],
  ] as const
  for (const [x, z, colour] of pots) {
    b.sphere(0.32, colour, x, 0.35, z, 1, 1.3, 1, 12, { shade: 0.2 })
    b.cyl(0.18, 0.14, 0.2, 0x8a4a2a, x, 0.78, z, 10)
    b.cyl(0.325, 0.325, 0.05, 0xf4dcb0, x, 0.4, z, 12)
  }
}
