/** The things in the shadow guild's camps: its balloon, tents, cages and the capture device. */
import { times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { envMaterial, glowMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'

const ORANGE = 0xf0974f
const VIOLET = 0x7d4fa3
const DARK = 0x3a3d45

/**
 * A hot-air balloon, whose user data names the inner group `balloon` that floats; that one's names the `flame`
 * of its burner.
 */
export function guildBalloon(): THREE.Group {
  const b = new Builder()
  for (let i = 0; i < 12; i++) {
    const gore = new THREE.SphereGeometry(4, 6, 14, (i * Math.PI) / 6, Math.PI / 6, 0, 0.72 * Math.PI)
    b.add(gore, i % 2 ? VIOLET : ORANGE, matrix(0, 9.5, 0, 0, 0, 0, 1, 1.18, 1))
  }
  b.add(new THREE.CylinderGeometry(2.6, 1.1, 2.2, 12, 1, true), 0x5e3a7c, matrix(0, 6.9))
  for (let i = 0; i < 6; i++) {
    const angle = (i * Math.PI) / 3
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)]
    const rope = new THREE.CylinderGeometry(0.03, 0.03, 3.2, 3)
    b.add(rope, 0x5a4a3a, matrix(0.9 * sin, 4.5, 0.9 * cos, 0.12 * cos, 0, -0.12 * sin))
  }
  b.box(2, 1.3, 2, 0x8a6440, 0, 2.6, 0, 0, { jitter: 0.1 })
  b.box(2.1, 0.15, 2.1, 0x5a3a28, 0, 3.3, 0)
  b.cyl(0.6, 0.4, 0.3, 0x3a3a3a, 0, 3.9, 0)
  const body = solid(b, envMaterial({ detail: false, side: THREE.DoubleSide }))

  const flame = new THREE.Mesh(new THREE.ConeGeometry(0.3, 0.9, 8), glowMaterial(0xffa040, 0.85))
  flame.position.y = 4.4
  const balloon = new THREE.Group().add(body, flame)
  balloon.userData['flame'] = flame
  const group = new THREE.Group().add(balloon)
  group.userData['balloon'] = balloon
  return group
}

export function tent(color = VIOLET): THREE.BufferGeometry {
  const pyramid = (r: number, h: number) => new THREE.ConeGeometry(r, h, 4, 1, true).rotateY(Math.PI / 4)
  const b = new Builder()
    .add(pyramid(2.2, 2.6), color, matrix(0, 1.3), { shade: 0.3 })
    .add(pyramid(0.8, 1.2), 0x2a2232, matrix(0, 0.6, 1.05))
    .cyl(0.05, 0.05, 0.9, 0x5a4636, 0, 2.95, 0, 5)
    .add(new THREE.ConeGeometry(0.2, 0.7, 3), ORANGE, matrix(0.34, 3.2, 0, 0, 0, -Math.PI / 2, 1, 1, 0.15))
  for (let i = 0; i < 4; i++) {
    const corner = matrix(0, 0, 0, 0, Math.PI / 4 + (i * Math.PI) / 2)
    const seam = new THREE.BoxGeometry(0.1, 3.4, 0.1).rotateX(-0.7).translate(0, 1.3, 1.1)
    b.add(seam, times(color, 0.75), corner)
    b.add(new THREE.BoxGeometry(0.08, 0.4, 0.08).rotateX(0.5).translate(0, 0.12, 2.45), 0x5a4636, corner)
  }
  return b.build()
}

export function cage(): THREE.BufferGeometry {
  const b = new Builder()
  for (const y of [0.06, 1.5]) b.box(1.6, 0.12, 1.6, DARK, 0, y, 0)
  for (let k = 0; k < 6; k++) {
    const along = -0.75 + 0.3 * k
    for (const side of [-0.78, 0.78]) {
      b.cyl(0.03, 0.03, 1.4, 0x8a8f99, along, 0.78, side, 4)
      b.cyl(0.03, 0.03, 1.4, 0x8a8f99, side, 0.78, along, 4)
    }
  }
  return b.build()
}

/** The user data names its `light`. */
export function captureDevice(): THREE.Group {
  const b = new Builder()
    .cyl(0.5, 0.7, 0.6, DARK, 0, 0.3, 0)
    .cyl(0.12, 0.12, 1.7, 0x5a5d66, 0, 1.45, 0, 6)
    .add(new THREE.TorusGeometry(0.7, 0.08, 6, 20), VIOLET, matrix(0, 2.6, 0, Math.PI / 2))
    .box(0.6, 0.4, 0.1, ORANGE, 0, 0.9, 0.5)
  for (let i = 0; i < 3; i++) {
    const arm = new THREE.BoxGeometry(0.06, 0.06, 0.8).rotateX(-0.5).translate(0, 2.43, 0.35)
    b.add(arm, 0x5a5d66, matrix(0, 0, 0, 0, (i * 2 * Math.PI) / 3))
  }
  const light = new THREE.Mesh(new THREE.SphereGeometry(0.22, 10, 8), glowMaterial(0xff5a3a, 0.9))
  light.position.y = 2.6
  const device = new THREE.Group().add(solid(b), light)
  device.userData['light'] = light
  return device
}
