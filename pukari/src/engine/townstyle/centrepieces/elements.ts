/** Centrepieces of fire, ice, stone and crystal. */
import { Builder, lumpy, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { fire, glowMesh, ice, livingCrystals } from '../light.ts'
import { count, crystal as crystalAt, feather, fromRight, ring, SIDES, varied } from '../shapes.ts'
import type { CentrePiece } from './base.ts'

/** A bowl of embers on three steps. */
export function brazier({ b, glow, flames, steps }: CentrePiece): void {
  for (const i of count(3)) {
    const colour = i % 2 ? 0x4a3e3a : 0x5a4a44
    b.cyl(2.8 - 0.6 * i, 3 - 0.6 * i, 0.35, colour, 0, 0.18 + 0.35 * i, 0, 8, { shade: 0.2 })
  }
  b.cyl(0.4, 0.6, 1.4, 0x2e2626, 0, 1.6, 0, 8)
  b.cyl(0.62, 0.5, 0.16, 0x6a4a3a, 0, 2.24, 0, 8)
  b.cyl(1.6, 0.6, 0.9, 0x3a2e2a, 0, 2.7, 0, 10, { shade: 0.3 })
  ring(b, 1.6, 3.15, 0x6a4a3a, 0.12, Math.PI / 2, 20)
  for (const k of count(5)) {
    const angle = (k * 2 * Math.PI) / 5
    const claw = new THREE.ConeGeometry(0.12, 0.7, 4).rotateX(0.5).translate(0, 3.3, 1.72)
    b.add(claw, 0x6a4a3a, matrix(0, 0, 0, 0, angle))
  }
  glow.cyl(1.4, 1.4, 0.1, 0xff6a2a, 0, 3.12, 0, 14)
  for (const k of count(9)) {
    const [x, z] = fromRight(2.4 * k, 0.35 + 0.11 * k)
    const coal = lumpy(new THREE.IcosahedronGeometry(0.22, 0), 0.2, k + 1, false)
    b.add(coal, varied(0x3a2420, k, 0.4), matrix(x, 3.18, z, k, k))
  }
  fire(flames, 0, 3, 0, 2.6, steps)
  fire(flames, 0.6, 3, 0.3, 1.4, steps)
  fire(flames, -0.5, 3, -0.4, 1.5, steps)
}

/** A bird of ice with spread wings. */
export function icesculpt({ extras }: CentrePiece): void {
  const b = new Builder()
    .box(3, 0.8, 3, 0xd8eef8, 0, 0.4, 0, 0, { shade: 0.2 })
    .sphere(0.9, 0xe6f8ff, 0, 2.2, 0, 1, 1.3, 0.8, 14)
    .sphere(0.5, 0xffffff, 0, 3.3, 0, 1, 1, 1, 14)
    .add(new THREE.ConeGeometry(0.3, 0.9, 6), 0xe6f8ff, matrix(0, 3.6, 0.3, 0.6))
  for (const side of SIDES) {
    for (const f of count(4)) {
      const at = matrix(side * (0.8 + 0.3 * f), 2.6 + 0.1 * f, -0.1, 0, 0, side * (0.7 + 0.2 * f))
      b.add(feather(0.2, 2 - 0.3 * f, 0.6), 0xd0f0ff, at)
    }
  }
  for (const k of count(6)) {
    const [x, z] = fromRight(k, 1.2)
    crystalAt(b, x, 1, z, 0.7, 0xbfe9ff, 0.2)
  }
  extras.push(ice(b, 0.86))
}

/** A boulder in which the thunder still flashes. */
export function thunderstone({ b, extras, steps }: CentrePiece): void {
  b.cyl(3, 3.2, 0.4, 0xb8885a, 0, 0.2, 0, 10, { shade: 0.2 })
  for (const k of count(10)) {
    const [x, z] = fromRight((k * Math.PI) / 5, 2.7)
    const pebble = lumpy(new THREE.IcosahedronGeometry(0.4, 1), 0.18, k + 1)
    b.add(pebble, varied(0x8f7a66, k, 0.25), matrix(x, 0.5, z, 0, k, 0, 1, 0.7, 1), { shade: 0.25 })
  }
  const boulder = lumpy(new THREE.IcosahedronGeometry(1.6, 1), 0.22, 7)
  b.add(boulder, 0x6a5a50, matrix(0, 2.2, 0, 0.3, 0.4, 0, 1, 1.35, 0.9), { shade: 0.3 })

  const cracks = new Builder()
  for (const k of count(5)) {
    const [x, z] = [1.25 * Math.cos(1.3 * k), 1.05 * Math.sin(1.3 * k)]
    const bar = new THREE.BoxGeometry(0.1, 1.4, 0.1).rotateZ(k % 2 ? 0.5 : -0.4).rotateY(1.3 * k)
    cracks.add(bar, null, matrix(x, 2.1 + 0.5 * (k % 2), z))
  }
  const light = glowMesh(cracks.build(), 0xffe14d, 0.9)
  extras.push(light)
  steps.push(t => {
    light.material.opacity = 0.5 + 0.5 * Math.max(0, Math.sin(2.3 * t))
  })
}

/** Crystals that grow out of a rock. */
export function crystal({ b, extras, steps }: CentrePiece): void {
  const rock = lumpy(new THREE.CylinderGeometry(2.2, 2.9, 0.9, 10, 2), 0.12, 2)
  b.add(rock, 0x6d6a80, matrix(0, 0.4, 0), { shade: 0.3, jitter: 0.1 })
  const crystals = new Builder()
  crystalAt(crystals, 0, 2.8, 0, 3, 0x9ef0ff)
  crystalAt(crystals, 0.9, 1.8, 0.4, 1.8, 0xc89aff, 0.4)
  crystalAt(crystals, -0.9, 1.7, -0.3, 1.7, 0x7fd8ff, -0.4)
  crystalAt(crystals, 0.2, 1.4, -1, 1.3, 0xc89aff, -0.3, 1)
  extras.push(livingCrystals(crystals, 1.6, steps))
}
