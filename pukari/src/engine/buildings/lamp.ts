import { Builder } from '../geometry.ts'
import { THREE } from '../three.ts'

const IRON = 0x2f3a44

/** A street lamp as two geometries: what is solid, and what glows with the windows. */
export function streetLamp(): { geo: THREE.BufferGeometry; glow: THREE.BufferGeometry } {
  const b = new Builder()
    .cyl(0.08, 0.12, 3.4, IRON, 0, 1.7, 0, 6)
    .cyl(0.25, 0.3, 0.25, IRON, 0, 0.12, 0, 8)
    .add(new THREE.ConeGeometry(0.42, 0.35, 6).translate(0, 3.75, 0), IRON)
  const glow = new Builder().box(0.32, 0.4, 0.32, 0xfff0c0, 0, 3.4, 0)
  return { geo: b.build(), glow: glow.build() }
}
