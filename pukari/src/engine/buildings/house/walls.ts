/** What the walls of a house are dressed with. */
import { times } from '../../colour.ts'
import { matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { FLOOR, type Plan } from './plan.ts'

/** Beams, posts and braces between plastered panels. */
export function timbers({ b, pal, w, d, wallHeight, top }: Plan): void {
  const middle = FLOOR + wallHeight / 2
  const beam = FLOOR + 0.55 * wallHeight
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) {
      b.box(0.28, wallHeight, 0.28, pal.trim, x * (w / 2 - 0.05), middle, z * (d / 2 - 0.05))
    }
    const brace = new THREE.BoxGeometry(0.16, 1.5, 0.1)
    b.add(brace, pal.trim, matrix(x * 2.6, FLOOR + 0.8 * wallHeight, d / 2, 0, 0, x * 0.5))
    b.box(0.12, 0.22, d + 0.1, pal.trim, x * (w / 2), beam, 0)
    b.box(0.14, 0.24, d, pal.trim, x * (w / 2), top, 0)
    b.box(0.12, 1.9, 0.2, pal.trim, x * (w / 2), top + 0.9, 0)
    for (const z of [-1, 1]) {
      const strut = new THREE.BoxGeometry(0.12, 1.7, 0.16)
      b.add(strut, pal.trim, matrix(x * (w / 2), top + 0.72, z * 1.3, z * 0.55))
    }
  }
  for (const z of [-1, 1]) b.box(w + 0.1, 0.22, 0.12, pal.trim, 0, beam, (z * d) / 2)
}

/** Lying logs that cross at the corners. */
export function logs(colour: number) {
  return ({ b, w, d, wallHeight }: Plan): void => {
    for (let course = 0; course < 7; course++) {
      const y = FLOOR + 0.25 + (course * (wallHeight - 0.3)) / 6
      const tone = course % 2 ? colour : times(colour, 0.88)
      for (const side of [-1, 1]) {
        const along = new THREE.CylinderGeometry(0.2, 0.2, w + 0.7, 7)
        b.add(along, tone, matrix(0, y, side * (d / 2 + 0.05), 0, 0, Math.PI / 2))
        const across = new THREE.CylinderGeometry(0.2, 0.2, d + 0.7, 7)
        b.add(across, tone, matrix(side * (w / 2 + 0.05), y + 0.12, 0, Math.PI / 2))
      }
    }
  }
}

/** Flat stones in the plaster. */
export function stones({ b, pal, w, d }: Plan): void {
  for (let i = 0; i < 14; i++) {
    const x = -w / 2 + 0.6 + ((1.13 * i) % (w - 1))
    b.box(0.6 + 0.2 * (i % 3), 0.32, 0.08, times(pal.wall, 0.88), x, 0.8 + 0.55 * ((7 * i) % 5), d / 2 + 0.03)
  }
}

/** Glowing cracks in the front, and embers on the chimney. */
export function embers({ glass, w, d, wallHeight, top }: Plan): void {
  glass.box(0.5, 0.18, 0.5, 0xff7a2f, 0.22 * w, top + 2.82, -0.18 * d)
  for (const side of [-1, 1]) {
    glass.box(0.08, 0.7 * wallHeight, 0.06, 0xff8a3a, side * 0.42 * w, FLOOR + wallHeight / 2, d / 2 + 0.04)
  }
}

export function stilts({ b, w, d }: Plan): void {
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) b.cyl(0.18, 0.2, 2.2, 0x5a4636, x * (w / 2 - 0.3), -0.6, z * (d / 2 - 0.3), 6)
  }
}

/** Dark posts outside the corners, under a ring beam. */
export function posts({ b, w, d, wallHeight, top }: Plan): void {
  const wood = 0x5a2e2a
  for (const x of [-1, 1]) {
    for (const z of [-1, 1]) {
      b.box(0.32, wallHeight, 0.32, wood, x * (w / 2 + 0.05), FLOOR + wallHeight / 2, z * (d / 2 + 0.05))
    }
  }
  b.box(w + 0.3, 0.3, d + 0.3, wood, 0, top, 0)
}

/** Ends of the roof beams, which stick out of the front. */
export function beamEnds({ b, d, top }: Plan): void {
  for (const x of [-2.8, -1.4, 0, 1.4, 2.8]) {
    const peg = new THREE.CylinderGeometry(0.08, 0.08, 0.6, 5)
    b.add(peg, 0x7a5a3a, matrix(x, top - 0.3, d / 2 + 0.25, Math.PI / 2))
  }
}
