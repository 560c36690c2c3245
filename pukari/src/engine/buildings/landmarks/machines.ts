/** Landmarks that are machines: the storm towers, and the guild master's machine on the summit. */
import { Builder, matrix } from '../../geometry.ts'
import { glowMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import { solid } from '../finish.ts'
import type { Landmark } from './site.ts'

/** Six copper rods, between whose tips the lightning jumps. */
export const stormtowers: Landmark = site => {
  const { group, b, glass } = site
  const copper = 0xb87333
  for (let i = 0; i < 6; i++) {
    const angle = (i * Math.PI) / 3
    const [x, z] = [5 * Math.sin(angle), 5 * Math.cos(angle)]
    b.cyl(0.25, 0.4, 9, copper, x, 4.5, z, 8)
    // The foot sinks to -0.1, which hides its lower edge in the ground.
    b.cyl(0.7, 0.9, 0.6, 0x6a5a4a, x, 0.2, z, 8, { jitter: 0.1 })
    for (const y of [6.6, 7.2, 7.8, 8.4]) b.cyl(0.46, 0.46, 0.16, 0xe8e0d0, x, y, z, 10)
    b.sphere(0.5, 0xd89a5a, x, 9.2, z, 1, 1, 1, 10)
  }
  b.cyl(1.4, 1.8, 1.4, 0x6a5a4a, 0, 0.7, 0, 10, { jitter: 0.08 })
  b.cyl(1.1, 1.2, 0.2, copper, 0, 1.48, 0, 10)
  for (let i = 0; i < 5; i++) {
    const angle = (i * 2 * Math.PI) / 5
    const bolt = new THREE.BoxGeometry(0.14, 0.7, 0.06)
    // The drum tapers from 1.8 to 1.4, so halfway up its radius is 1.6. That is where the bolts
    // sit, half sunk, each turned to face outwards.
    glass.add(bolt, 0xffe98a, matrix(1.6 * Math.sin(angle), 0.75, 1.6 * Math.cos(angle), 0, angle, 0.35))
  }

  // Opacity starts at 0, so no lightning shows before the first call of animate. The material
  // belongs to this landmark alone, which the closure below relies on.
  const glow = glowMaterial(0xbfe6ff, 0)
  const arc = new THREE.Mesh(lightning(), glow)
  arc.position.y = 9.2
  group.add(arc)
  site.animate = t => {
    // The product of a fast and a slow sine flickers and fades, and its negative half is cut to 0,
    // which gives dark pauses. It peaks below or at 0.8.
    glow.opacity = Math.max(0, Math.sin(7 * t) * Math.sin(1.3 * t)) * 0.8
  }
}

/** A flat ring that never runs straight between two rods. */
function lightning(): THREE.BufferGeometry {
  const ring = new THREE.TorusGeometry(5, 0.08, 4, 42).rotateX(Math.PI / 2)
  const position = ring.getAttribute('position')
  for (let i = 0; i < position.count; i++) {
    // The angle is measured from +z, just as the rods are placed, and counted in 42nds of a turn.
    // The rod at 60 degrees thus gets step 7. At the seam -21 and 21 meet, both multiples of 7, so
    // the ring does not tear there.
    const step = Math.round((Math.atan2(position.getX(i), position.getZ(i)) * 21) / Math.PI)
    // a rod stands at every seventh step
    const jump = step % 7 ? 0.45 * Math.sin(2.4 * step) : 0
    position.setY(i, position.getY(i) + jump)
  }
  return ring
}

/** The guild master's machine on the summit. */
export const machine: Landmark = site => {
  const { group, b, glass } = site
  const steel = 0x5a5d66
  const dark = 0x3a3d45
  b.cyl(6, 6.5, 1, dark, 0, 0.5, 0, 24)
  b.cyl(3.2, 3.6, 0.5, steel, 0, 1.2, 0, 16)
  b.cyl(1, 2, 1.6, dark, 0, 2.1, 0, 12)
  for (let i = 0; i < 4; i++) {
    const angle = (i * Math.PI) / 2
    // The part leans about its own centre first, then moves up and out, and only then turns to its
    // side. Moved first, it would swing about the origin instead. The geometry is changed in
    // place, so every call needs a new one.
    const turned = (part: THREE.BufferGeometry, colour: number, y: number, out: number, lean = 0) =>
      b.add(part.rotateX(lean).translate(0, y, out), colour, matrix(0, 0, 0, 0, angle))
    turned(new THREE.BoxGeometry(0.8, 6, 0.8), steel, 3.5, 5)
    turned(new THREE.BoxGeometry(1.2, 0.6, 1.2), dark, 6.4, 5)
    // The lean lifts the outer end, so the arm climbs from the middle to the pillar.
    turned(new THREE.BoxGeometry(0.5, 0.5, 2.6), dark, 1.9, 3.6, -0.5)
    turned(new THREE.CylinderGeometry(0.05, 0.35, 1.2, 6), 0xf0974f, 7.2, 5)
    // Reaches 5.47 outwards, past the pillar's face at 5.4. It is added by hand, since turned
    // writes to the solid parts only.
    const lamp = new THREE.BoxGeometry(0.3, 1.8, 0.1).translate(0, 3.6, 5.42)
    glass.add(lamp, 0xff6a3a, matrix(0, 0, 0, 0, angle))
  }

  const violet = new THREE.MeshLambertMaterial({
    color: 0x7d4fa3,
    emissive: 0x7d4fa3,
    emissiveIntensity: 0.6,
  })
  const ring = solid(new Builder().add(new THREE.TorusGeometry(4.6, 0.35, 8, 40)), violet)
  ring.position.y = 6
  const core = new THREE.Mesh(new THREE.IcosahedronGeometry(1.6, 1), glowMaterial(0xfff0b0, 0.8))
  core.position.y = 6
  group.add(ring, core)
  // Lets code that holds the finished group reach the core without searching its children.
  group.userData['core'] = core
  site.animate = t => {
    // The quarter turn lays the ring flat and the sine tips it by up to 0.2. The z angle applies
    // first, so the ring spins about its own axis.
    ring.rotation.set(Math.PI / 2 + 0.2 * Math.sin(t), 0, 0.6 * t)
    core.rotation.y = t
    core.scale.setScalar(1 + 0.08 * Math.sin(3 * t))
  }
}
