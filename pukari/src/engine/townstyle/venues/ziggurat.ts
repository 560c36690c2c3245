/** A terrace before the sun, which turns in a gate of obelisks. */
import { times } from '../../colour.ts'
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { emissiveMaterial } from '../light.ts'
import { count, SIDES, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

const CLAY = 0xb46a42
const GOLD = 0xffb83a

/**
 * Whatever stands still goes into `b`. The sun goes into `extras` as a group of its own, because
 * its crown must go on turning, and `steps` takes the function that turns it.
 */
export function ziggurat({ b, extras, steps, typeColor }: VenuePiece): void {
  b.box(11, 0.25, 11, 0xc89a6a, 0, 0.05, 0, 0, { shade: 0.2 })
  b.box(9, 0.25, 9, 0xd8aa76, 0, 0.3, -0.3, 0, { shade: 0.2 })
  for (const k of count(4)) b.box(2.4, 0.12, 0.5, 0xe0b886, 0, 0.12 + 0.08 * k, 5 - 0.45 * k)
  for (const x of count(8)) {
    for (const z of count(8)) {
      const tone = varied(0xd8aa76, 3 * x + 5 * z, 0.12)
      // Tiles 1.05 wide on a pitch of 1.1 leave joints of 0.05. The shift of -0.3 follows the
      // upper terrace, so both must move together.
      b.box(1.05, 0.02, 1.05, tone, 1.1 * (x - 3.5), 0.425, 1.1 * (z - 3.5) - 0.3)
    }
  }
  for (const i of [-3, -2, -1, 0, 1, 2, 3]) {
    // For negative odd numbers `i % 2` is -1, which still counts as true, so the colours alternate
    // across zero.
    b.box(0.9, 0.04, 0.9, i % 2 ? CLAY : 0xf4dcb0, 1.1 * i, 0.44, -0.6)
    b.add(
      new THREE.CylinderGeometry(0.28, 0.28, 0.04, 4),
      i % 2 ? 0xf4dcb0 : CLAY,
      matrix(1.1 * i, 0.45, -0.6),
    )
  }
  gate(b)
  for (const side of SIDES) {
    for (const z of [4.2, -1]) banner(b, side * 4.4, z, side > 0 ? typeColor : 0xd85a2a)
  }

  const sun = new THREE.Group()
  sun.position.set(0, 5, -4.3)
  const disc = new THREE.Mesh(
    new THREE.CylinderGeometry(1.4, 1.4, 0.25, 32).rotateX(Math.PI / 2),
    emissiveMaterial(0xffc84a, 0xff9a2a, 0.6),
  )
  const crown = new THREE.Mesh(rays(), shining())
  disc.castShadow = crown.castShadow = true
  sun.add(disc, crown)
  extras.push(sun)
  // The angle is set from `t` rather than added up, so uneven frames can't make it drift. A full
  // turn takes 2π / 0.3, about 21 units of `t`.
  steps.push(t => {
    crown.rotation.z = 0.3 * t
  })
}

function shining(): THREE.Material {
  return new THREE.MeshLambertMaterial({ vertexColors: true, emissive: 0xff8a2a, emissiveIntensity: 0.4 })
}

function rays(): THREE.BufferGeometry {
  const b = new Builder()
  for (const k of count(12)) {
    // Moved out first and turned afterwards, so that each ray swings about the sun's middle. Its
    // base lies at 1.9 - 0.45 = 1.45, just outside the disc's radius of 1.4.
    const point = new THREE.ConeGeometry(0.22, 0.9, 4).translate(0, 1.9, 0).rotateZ((k * Math.PI) / 6)
    b.add(point, GOLD)
  }
  return b.build()
}

function gate(b: Builder): void {
  for (const side of SIDES) {
    const x = side * 2.6
    b.box(1.1, 0.6, 1.1, CLAY, x, 0.7, -4.4, 0, { shade: 0.2 })
    b.box(1.2, 0.1, 1.2, 0xf4dcb0, x, 1.02, -4.4)
    // A cylinder with four sides has its corners on the axes; an eighth of a turn sets its faces
    // parallel to the plinth.
    const turned = (y: number) => matrix(x, y, -4.4, 0, Math.PI / 4)
    b.add(new THREE.CylinderGeometry(0.3, 0.55, 6, 4), 0xe0b886, turned(4), { shade: 0.2 })
    for (const y of [2, 3.4, 4.8]) {
      // The shaft's radius at this height, plus 0.03 so that the band stands out. At y = 3.4 that
      // is 0.55 - 0.1 + 0.03 = 0.48.
      const r = 0.55 - (y - 1) * (0.25 / 6) + 0.03
      b.add(new THREE.CylinderGeometry(r - 0.005, r, 0.14, 4), CLAY, turned(y))
    }
    b.add(new THREE.ConeGeometry(0.42, 0.8, 4), GOLD, turned(7.4))
  }
  b.box(5.8, 0.5, 0.6, CLAY, 0, 6.6, -4.4)
  for (const i of count(9)) b.box(0.3, 0.24, 0.66, 0xf4dcb0, 0.5 * (i - 4), 6.6, -4.4)
}

function banner(b: Builder, x: number, z: number, colour: number): void {
  b.cyl(0.08, 0.1, 4.4, 0x7a3a1e, x, 2.5, z, 7)
  b.sphere(0.14, GOLD, x, 4.76, z)
  b.box(0.08, 0.08, 1.2, 0x7a3a1e, x, 4.54, z + 0.5)
  b.box(0.06, 2, 1, colour, x, 3.5, z + 0.55)
  b.box(0.07, 0.16, 1, times(colour, 0.7), x, 2.7, z + 0.55)
  // Laid along x and thicker than the cloth, 0.08 against 0.06, so the emblem shows on both sides.
  const emblem = new THREE.CylinderGeometry(0.26, 0.26, 0.08, 12).rotateZ(Math.PI / 2)
  b.add(emblem, 0xffe0a0, matrix(x, 3.7, z + 0.55))
}
