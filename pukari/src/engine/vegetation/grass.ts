/** Small plants that cover the ground. */
import { times } from '../colour.ts'
import { Builder, matrix, mergeGeometries } from '../geometry.ts'
import { THREE } from '../three.ts'
import { onRing } from './parts.ts'

const blade = (r: number, h: number) => new THREE.ConeGeometry(r, h, 3, 1, true)

/** The grass that hides wild creatures, up to the hips. */
export function tallGrassGeometry(colour: number): THREE.BufferGeometry {
  const b = new Builder()
  for (let i = 0; i < 7; i++) {
    const place = onRing((2 * Math.PI * i) / 7, 0.15 + 0.12 * (i % 3), 0.55, 0.2)
    b.add(blade(0.11, 1.15 + 0.25 * (i % 3)), i % 2 ? colour : times(colour, 1.15), place, { shade: 0.55 })
  }
  return b.build()
}

export function tuftGeometry(colour: number): THREE.BufferGeometry {
  const b = new Builder()
  for (let i = 0; i < 4; i++)
    b.add(blade(0.06, 0.45), colour, onRing(1.6 * i, 0.1, 0.22, 0.35), { shade: 0.5 })
  return b.build()
}

/** The instance's colour tints the petals. */
export function flowerGeometry(): THREE.BufferGeometry {
  const b = new Builder()
  b.add(new THREE.CylinderGeometry(0.02, 0.025, 0.4, 3, 1, true), 0x4d8a45, matrix(0, 0.2, 0))
  for (let i = 0; i < 5; i++) {
    const petal = new THREE.SphereGeometry(0.07, 5, 3).scale(1, 0.4, 1)
    b.add(petal, 0xffffff, onRing((2 * Math.PI * i) / 5, 0.08, 0.42))
  }
  b.add(new THREE.SphereGeometry(0.05, 5, 3), 0xffd75a, matrix(0, 0.44, 0))
  return b.build()
}

const GOLDEN_ANGLE = 2.39996

/** Grey, since each instance brings the colour of the ground beneath it. */
export function carpetGeometry(): THREE.BufferGeometry {
  const blades = Array.from({ length: 14 }, (_, i) => {
    const angle = GOLDEN_ANGLE * i
    const r = 0.04 + 0.07 * (i % 4)
    return carpetBlade(0.2 + 0.045 * ((7 * i) % 5)).applyMatrix4(
      matrix(r * Math.cos(angle), 0, r * Math.sin(angle), 0, Math.PI / 2 - angle),
    )
  })
  const carpet = mergeGeometries(blades)
  // lit like the ground, whichever way a blade leans
  const normal = carpet.getAttribute('normal')
  for (let i = 0; i < normal.count; i++) normal.setXYZ(i, 0, 1, 0)
  return carpet
}

/** Pointed, bent outwards and lighter towards its tip. */
function carpetBlade(height: number): THREE.BufferGeometry {
  const plane = new THREE.PlaneGeometry(0.09, 1, 1, 2)
  const position = plane.getAttribute('position')
  const shades = new Float32Array(position.count * 3)
  for (let i = 0; i < position.count; i++) {
    const t = position.getY(i) + 0.5
    position.setXYZ(i, position.getX(i) * (1 - 0.85 * t), t * height, 0.12 * t * t)
    shades.fill(0.86 + 0.34 * t, i * 3, i * 3 + 3)
  }
  return plane.setAttribute('color', new THREE.BufferAttribute(shades, 3))
}
