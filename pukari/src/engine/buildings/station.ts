/** The shadow guild's research station: a steel vault among tanks. */
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'
import { finish } from './finish.ts'

const DARK = 0x3a3d45
const STEEL = 0x5a5d66

/** A strip of the hall's round skin: `from` and `to` are angles from the ground at the front up. */
function skin(r: number, length: number, from: number, to: number, segments: number): THREE.BufferGeometry {
  const strip = new THREE.CylinderGeometry(r, r, length, segments, 1, false, from, to - from)
  // the cylinder's start looks along +z; its axis is laid along x
  return strip.rotateZ(Math.PI / 2)
}

export function station(): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  b.box(14.4, 1, 10.4, 0x4a4a52, 0, 0, 0)
  const place = matrix(0, 0.5, 0)
  b.add(skin(5, 14, 0, Math.PI, 16), 0x6b6f7a, place, { shade: 0.2 })
  for (let x = -6; x <= 6; x += 2) {
    const rib = new THREE.TorusGeometry(5.05, 0.08, 4, 16, Math.PI).rotateY(Math.PI / 2)
    b.add(rib, DARK, matrix(x, 0.5, 0))
  }
  b.add(skin(5.07, 13.72, 0.3, 0.41, 2), 0x7d5a9e, place)
  b.add(skin(5.07, 13.72, 0.21, 0.27, 1), 0xf0974f, place)

  b.box(4.2, 3.5, 1.6, DARK, 0, 1.75, 4.5)
  b.box(3.4, 3.2, 0.3, 0x2c2e34, 0, 1.6, 5.2)
  b.box(0.06, 3, 0.05, STEEL, 0, 1.6, 5.37)
  glass.box(2.8, 0.25, 0.1, 0xff6a3a, 0, 3.35, 5.36)
  b.box(3.4, 0.3, 0.06, 0xf0974f, 0, 0.65, 5.34)
  for (let i = 0; i < 6; i++) {
    b.add(new THREE.BoxGeometry(0.22, 0.36, 0.04), 0x2c2e34, matrix((i - 2.5) * 0.56, 0.65, 5.37, 0, 0, -0.6))
  }

  for (const z of [-2, 0, 2]) {
    b.cyl(0.5, 0.5, 2.4, STEEL, 8.2, 1.2, z, 10)
    b.sphere(0.5, STEEL, 8.2, 2.4, z, 1, 0.5, 1, 10)
    b.cyl(0.53, 0.53, 0.16, 0xf0974f, 8.2, 1.7, z, 10)
    b.add(new THREE.CylinderGeometry(0.1, 0.1, 2, 6), DARK, matrix(7.3, 0.5, z, 0, 0, Math.PI / 2))
  }
  b.cyl(0.45, 0.55, 2.6, DARK, -4.6, 5.6, -1.4, 8)
  b.cyl(0.6, 0.6, 0.3, 0x7d5a9e, -4.6, 6.8, -1.4, 8)
  return finish(new THREE.Group(), b, glass)
}
