/** Centrepieces that hold water. */
import { gableRoof } from '../../buildings/roofs.ts'
import { REED } from '../../buildings/tiles.ts'
import { lathe, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { emissiveMaterial } from '../light.ts'
import { count, crescent, fromRight, halfRing, ring, SIDES, varied } from '../shapes.ts'
import { lightBox } from '../wares.ts'
import { basin, type CentrePiece } from './base.ts'

/** An anchor in a basin. */
export function anchor(piece: CentrePiece): void {
  const { b, palette } = piece
  const iron = 0x3a4450
  basin(piece, 3.2, 0xe6dcc6, palette.water)
  b.cyl(0.6, 0.8, 1.2, 0xd8d0c0, 0, 1.2, 0, 12, { shade: 0.2 })
  b.cyl(0.72, 0.66, 0.14, 0xe6dcc6, 0, 1.74, 0, 12)
  b.box(0.36, 3.6, 0.36, iron, 0, 3.4, 0)
  b.add(new THREE.TorusGeometry(0.45, 0.12, 8, 24), iron, matrix(0, 5.4, 0))
  b.box(2.2, 0.3, 0.3, iron, 0, 4.6, 0)
  for (const side of SIDES) {
    b.sphere(0.22, iron, side * 1.1, 4.6, 0, 1, 1, 1, 10)
    const fluke = new THREE.ConeGeometry(0.3, 0.7, 4).rotateY(Math.PI / 4)
    b.add(fluke, iron, matrix(side * 1.3, 2.6, 0, 0, 0, side * 0.5))
  }
  b.add(halfRing(1.3, 0.18, 8, 20), iron, matrix(0, 2.4, 0, 0, 0, Math.PI))
  const buoy = matrix(0, 3.2, 0.25)
  b.add(new THREE.TorusGeometry(0.9, 0.16, 8, 28), 0xe8dcc0, buoy)
  for (const quarter of count(4)) {
    const band = new THREE.TorusGeometry(0.9, 0.17, 8, 4, 0.42).rotateZ((quarter * Math.PI) / 2 + 0.57)
    b.add(band, 0xff8f7a, buoy)
  }
}

/** A crescent that swings over a basin with floating lights. */
export function moonpool(piece: CentrePiece): void {
  const { b, glow, extras, steps } = piece
  basin(piece, 3.2, 0xe6e8f0, 0x2f5c9a)
  b.cyl(0.4, 0.6, 2.4, 0xf4f6fb, 0, 1.6, 0, 14, { shade: 0.15 })
  b.cyl(0.56, 0.42, 0.18, 0xc9cfe0, 0, 2.72, 0, 14)
  const moon = new THREE.Mesh(crescent(1.2, 0.95, 0.55, 0.25), emissiveMaterial(0xf6f2d8, 0xe8e0a8, 0.7))
  moon.castShadow = true
  moon.position.set(0, 3.9, -0.12)
  moon.rotation.z = 0.5
  extras.push(moon)
  steps.push(t => {
    moon.rotation.y = 0.4 * Math.sin(0.5 * t)
  })
  for (const k of count(6)) {
    const [x, z] = fromRight((k * Math.PI) / 3, 2.2)
    glow.sphere(0.16, 0xe0e6ff, x, 0.77, z, 1, 0.4, 1, 10)
    b.cyl(0.26, 0.2, 0.1, 0x6fa08a, x, 0.67, z, 9)
  }
}

/** A roofed well in the mist. */
export function well({ b, glow }: CentrePiece): void {
  const stone = 0x8a8672
  const wood = 0x4a3a2c
  const shaft = lathe(
    [
      [1.8, 0],
      [1.7, 1.2],
      [1.45, 1.2],
      [1.45, 0.9],
    ],
    14,
  )
  b.add(shaft, 0x6c6f6a, null, { shade: 0.25 })
  for (const row of count(4)) {
    for (const i of count(14)) {
      const r = 1.76 - 0.025 * row
      const angle = ((i + 0.5 * (row % 2)) * Math.PI) / 7
      const brick = new THREE.BoxGeometry(0.72, 0.25, 0.12).translate(0, 0.16 + 0.29 * row, r)
      b.add(brick, varied(stone, 14 * row + i, 0.3), matrix(0, 0, 0, 0, angle))
    }
  }
  ring(b, 1.7, 1.2, 0x6c6f6a, 0.18, Math.PI / 2, 14)
  b.cyl(1.45, 1.45, 0.05, 0x2a3a36, 0, 1, 0, 14)
  for (const side of SIDES) {
    const x = side * 1.6
    b.box(0.25, 2.6, 0.25, wood, x, 2.3, 0)
    const strut = new THREE.BoxGeometry(0.12, 0.9, 0.12)
    b.add(strut, wood, matrix(side * 1.32, 3.28, 0, 0, 0, side * -0.75))
    lightBox(b, glow, [0.3, 0.38, 0.3], 0x2a2420, 0x9be0c8, matrix(x, 3.1, 0.3))
  }
  gableRoof(b, 3.5, 0, {
    span: 2.4,
    length: 4,
    height: 1.1,
    overhang: 0.3,
    colour: 0x4e5a52,
    cover: REED,
    edge: wood,
  })
  b.add(new THREE.CylinderGeometry(0.15, 0.15, 3.2, 8), 0x6a4a32, matrix(0, 3, 0, 0, 0, Math.PI / 2))
  b.add(new THREE.TorusGeometry(0.16, 0.04, 5, 12), 0x8a7a5a, matrix(0.3, 3, 0, 0, Math.PI / 2))
  b.box(0.03, 1.2, 0.03, 0x8a7a5a, 0.3, 2.3, 0)
  b.cyl(0.25, 0.2, 0.35, 0x6a4a32, 0.3, 1.6, 0, 10)
  b.cyl(0.26, 0.26, 0.04, 0x3a3f46, 0.3, 1.72, 0, 10)
  for (const k of count(8)) {
    const [x, z] = fromRight((k * Math.PI) / 4, 2.6)
    b.add(new THREE.ConeGeometry(0.1, 1.2, 4), 0x6a8a5a, matrix(x, 0.6, z), { shade: 0.3 })
    for (const side of SIDES) {
      const blade = new THREE.ConeGeometry(0.05, 0.8, 3)
      b.add(blade, varied(0x7a9a62, k, 0.2), matrix(x + side * 0.14, 0.4, z + 0.1, 0, 0, side * -0.2))
    }
  }
}
