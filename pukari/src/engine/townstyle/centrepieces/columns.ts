/** Centrepieces that rise on a column. */
import { solid } from '../../buildings.ts'
import { Builder, matrix } from '../../geometry.ts'
import { envMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import { emissiveMaterial, softGlow } from '../light.ts'
import { count, fromRight, ring } from '../shapes.ts'
import { type CentrePiece, plinth } from './base.ts'

/**
 * Fills the piece it is handed: still parts are added to the builder `b`, whatever moves becomes
 * an object of its own in `extras`, and a function in `steps` poses that object. Moving parts are
 * modelled around their own origin and then raised, so that they turn or swell about their centre.
 * The steps work out each pose from the time alone and keep no state, so they may be called with
 * times in any order.
 */
const GOLD = 0xd7b25a

/** A coil that catches lightning. */
export function coil({ b, extras, steps }: CentrePiece): void {
  plinth(b, 1.6, 1, 0xb8b0a0)
  b.cyl(0.3, 0.45, 4.2, 0xb86a3a, 0, 3.1, 0, 14)
  for (const i of count(6)) ring(b, 0.55, 1.6 + 0.55 * i, 0xd8894a, 0.1, Math.PI / 2, 24)
  b.add(new THREE.TorusGeometry(0.9, 0.28, 10, 28), 0xc8ccd4, matrix(0, 5.2, 0, Math.PI / 2))
  b.cyl(0.75, 0.5, 0.2, 0x8a909a, 0, 5.2, 0, 16)
  for (const k of count(4)) {
    const [x, z] = fromRight((k + 0.5) * (Math.PI / 2), 2.2)
    b.box(0.3, 1.4, 0.3, 0x4b5b8f, x, 0.7, z, -(k + 0.5) * (Math.PI / 2), { shade: 0.2 })
    b.box(0.34, 0.12, 0.34, 0xffe14d, x, 1.05, z, -(k + 0.5) * (Math.PI / 2))
    b.sphere(0.2, 0xffe14d, x, 1.5, z, 1, 1, 1, 10)
  }
  const orb = softGlow(new THREE.SphereGeometry(0.55, 16, 12), 0xffef8a, 0.9)
  orb.position.y = 5.7
  extras.push(orb)
  steps.push(t => {
    // The sine is above 0.9 for about a seventh of its 0.2 s period, so the orb jumps by 0.25 for
    // some 30 ms about five times a second, on top of a slower swell between 0.88 and 1.12.
    const spark = Math.sin(31 * t) > 0.9 ? 0.25 : 0
    orb.scale.setScalar(1 + 0.12 * Math.sin(7 * t) + spark)
  })
}

/** A weather vane over a little wind wheel. */
export function vane({ b, extras, steps }: CentrePiece): void {
  plinth(b, 1.8, 1.2, 0xa9adb0)
  b.cyl(0.14, 0.18, 6, 0x3d4a5c, 0, 4.2, 0, 10)
  b.cyl(0.3, 0.5, 0.4, 0x8a9096, 0, 1.4, 0, 12)
  // Each bar sticks out on both sides of the mast, so four make eight arms of 0.9 m, with a ball
  // at each tip.
  for (const k of count(4)) b.box(0.08, 0.08, 1.8, 0x3d4a5c, 0, 6, 0, (k * Math.PI) / 4)
  for (const k of count(8)) {
    const [x, z] = fromRight((k * Math.PI) / 4, 0.9)
    b.sphere(k % 2 ? 0.07 : 0.11, 0xd8b04a, x, 6, z)
  }

  const pointer = new Builder()
    .box(2.6, 0.08, 0.08, 0x2f3a44, 0, 0, 0)
    .add(new THREE.ConeGeometry(0.25, 0.6, 4).rotateZ(-Math.PI / 2).scale(1, 1, 0.5), 0xd8b04a, matrix(1.5))
    .add(tailFin(), 0xd8b04a, matrix(-1.2))
    .sphere(0.16, 0xd8b04a, 0, 0.1, 0)
  const arrow = solid(pointer, envMaterial())
  arrow.position.y = 6.8
  extras.push(arrow)

  const blades = new Builder().add(
    new THREE.CylinderGeometry(0.14, 0.14, 0.2, 10).rotateX(Math.PI / 2),
    0xd8b04a,
  )
  for (const k of count(4)) {
    const blade = new THREE.BoxGeometry(0.4, 1.6, 0.05).rotateY(0.3)
    const out = matrix(
      0.8 * Math.cos((k * Math.PI) / 2),
      0.8 * Math.sin((k * Math.PI) / 2),
      0,
      0,
      0,
      (k * Math.PI) / 2,
    )
    blades.add(blade, k % 2 ? 0xffffff : 0x5c7da0, out)
  }
  for (const angle of [0, Math.PI / 2]) {
    blades.add(new THREE.BoxGeometry(1.5, 0.07, 0.07), 0x2f3a44, matrix(0, 0, 0, 0, 0, angle))
  }
  const rotor = solid(blades, envMaterial())
  // The hub reaches 0.1 m back, to 0.2, which keeps it in front of the mast, whose radius is at
  // most 0.18.
  rotor.position.set(0, 3.2, 0.3)
  extras.push(rotor)
  steps.push(t => {
    // The arrow swings 46 degrees to either side and back in about 21 s; the wheel turns once in
    // 2.6 s.
    arrow.rotation.y = 0.8 * Math.sin(0.3 * t)
    rotor.rotation.z = 2.4 * t
  })
}

function tailFin(): THREE.BufferGeometry {
  const outline = new THREE.Shape()
    .moveTo(-0.35, -0.4)
    .lineTo(0.15, -0.26)
    .lineTo(0.35, 0)
    .lineTo(0.15, 0.26)
    .lineTo(-0.35, 0.4)
    .lineTo(-0.12, 0)
  // Moved back by half its depth, so that the fin is centred on the shaft.
  return new THREE.ExtrudeGeometry(outline, { depth: 0.06, bevelEnabled: false }).translate(0, 0, -0.03)
}

/** An armillary sphere round a light. */
export function globe({ b, glow, extras, steps }: CentrePiece): void {
  plinth(b, 1.4, 1.6, 0xe6e2f0)
  b.cyl(0.18, 0.3, 1.2, GOLD, 0, 2.2, 0, 12)
  ring(b, 0.34, 1.78, GOLD, 0.06, Math.PI / 2, 20)
  const rings = new Builder()
  ring(rings, 1.6, 0, GOLD, 0.07, 0, 48)
  ring(rings, 1.6, 0, GOLD, 0.07, Math.PI / 2, 48)
  ring(rings, 1.6, 0, 0xc8c2d8, 0.05, Math.PI / 2 - 0.4, 48)
  const sphere = solid(rings, envMaterial())
  sphere.position.y = 4
  const core = softGlow(new THREE.SphereGeometry(0.55, 16, 12), 0xfff0a0, 0.9)
  core.position.y = 4
  extras.push(sphere, core)
  steps.push(t => {
    // In the library's default order the turn about y acts first and the nod about x after it, so
    // the nod's axis stays fixed while the sphere turns once in about 16 s.
    sphere.rotation.set(0.3 * Math.sin(0.3 * t), 0.4 * t, 0)
  })
  for (const k of count(5)) {
    const [x, z] = fromRight((k * 2 * Math.PI) / 5, 2.6)
    b.cyl(0.06, 0.14, 0.42, GOLD, x, 0.21, z, 8)
    glow.sphere(0.12, 0xfff0a0, x, 0.5, z, 1, 1, 1, 10)
  }
}

/** An obelisk with the sun around it. */
export function sundisc({ b, extras, steps }: CentrePiece): void {
  for (const i of count(3)) {
    const w = 4.4 - 1.2 * i
    b.box(w, 0.4, w, i % 2 ? 0xe0b886 : 0xc89a6a, 0, 0.2 + 0.4 * i, 0, 0, { shade: 0.15 })
    b.box(w + 0.08, 0.08, w + 0.08, i % 2 ? 0xf4dcb0 : 0xb46a42, 0, 0.34 + 0.4 * i, 0)
  }
  // A four-sided cylinder has its corners on the axes; an eighth of a turn sets its faces parallel
  // to the steps.
  const turned = (y: number) => matrix(0, y, 0, 0, Math.PI / 4)
  b.add(new THREE.CylinderGeometry(0.35, 0.65, 5, 4), 0xf4dcb0, turned(3.7), { shade: 0.2 })
  for (const y of [1.7, 2.6, 3.5]) {
    // The obelisk narrows by 0.06 a metre from a radius of 0.65 at its foot, 1.2 m up, and the
    // band stands out by 0.03. At 1.7 that makes 0.65 - 0.03 + 0.03 = 0.65.
    const r = 0.65 - (y - 1.2) * 0.06 + 0.03
    b.add(new THREE.CylinderGeometry(r - 0.008, r, 0.16, 4), 0xb46a42, turned(y))
  }
  b.add(new THREE.ConeGeometry(0.5, 0.8, 4), 0xffb83a, turned(6.6))
  const rays = new Builder().add(new THREE.TorusGeometry(1, 0.16, 8, 36))
  for (const k of count(12)) {
    // Moved out before it is turned, so that the cones spread around the ring and point away from
    // its centre.
    rays.add(new THREE.ConeGeometry(0.12, 0.36, 4).translate(0, 1.3, 0).rotateZ((k * Math.PI) / 6))
  }
  const sun = new THREE.Mesh(rays.build(), emissiveMaterial(0xffc84a, 0xff9a2a, 0.6))
  sun.position.y = 5
  sun.castShadow = true
  extras.push(sun)
  steps.push(t => {
    sun.rotation.y = 0.6 * t
  })
}
