/** Landmarks that people have built. */
import { mix } from '../../colour.ts'
import { Builder, matrix } from '../../geometry.ts'
import { glowMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import { doorAt, windowAt } from '../openings.ts'
import { gableFill, gableRoof } from '../roofs.ts'
import { type Landmark, moving } from './site.ts'

/** A water mill: the wheel turns beside its wall. */
export const mill: Landmark = site => {
  const { b, glass, pal } = site
  // Four tenths of the way from the palette's wall to a sandy tone, so the mill still varies with
  // the region.
  const wall = mix(pal.wall, 0xd8c8a8, 0.4)
  b.box(6, 5, 6, wall, 0, 2.5, 0, 0, { shade: 0.2 })
  // the ridge runs along z
  const roof = new Builder()
  // Gable and roof go into a builder of their own, so that they can be turned as one piece before
  // they join the house.
  gableFill(roof, 5, 0, 6, 6, 3, wall)
  gableRoof(roof, 4.95, 0, {
    span: 6,
    length: 6,
    height: 3,
    overhang: 0.4,
    colour: pal.roof,
    edge: pal.trim,
    sway: 0.14,
  })
  // No colour is passed, as the parts got theirs when they were added to the roof.
  b.add(roof.build(), null, matrix(0, 0, 0, 0, Math.PI / 2))
  windowAt(b, glass, 0, 3, 3, 1.2, 1, pal)
  doorAt(b, -1.6, 3, pal, { awning: false })

  const wheel = new Builder().add(new THREE.TorusGeometry(2.6, 0.2, 6, 24).rotateY(Math.PI / 2), 0x6e4e36)
  // Each board runs right through the hub and has two ends, so twelve of them spread over half a
  // turn give 24 paddles, 15 degrees apart.
  for (let i = 0; i < 12; i++) {
    const paddle = new THREE.BoxGeometry(0.8, 5.2, 0.15)
    wheel.add(paddle, 0x7a5a3e, matrix(0, 0, 0, (i * Math.PI) / 12))
  }
  // The wheel is built around the origin and moved only as a mesh, so its axle is the mesh's own x
  // axis. At x 3.6 the boards, 0.8 wide, clear the wall by 0.2.
  const mesh = moving(site, wheel, 3.6, 2.6, 0)
  return t => {
    mesh.rotation.x = 0.6 * t
  }
}

export const lighthouse: Landmark = ({ group, b, glass, pal }) => {
  const red = 0xd8483a
  for (let i = 0; i < 6; i++) {
    // Six drums, each 2 high, reach up to 12. The foot of a drum is 0.03 narrower than the top of
    // the one below: 1.87 on 1.9 for the first two.
    b.cyl(1.9 - 0.18 * i, 2.05 - 0.18 * i, 2, i % 2 ? red : 0xf6f2ea, 0, 1 + 2 * i, 0, 16)
  }
  b.cyl(1.4, 1.4, 0.3, 0x2f3a44, 0, 12.2, 0, 16)
  // The lantern reaches from 12.3 to 13.9, where the cone of the roof begins.
  glass.cyl(0.9, 0.9, 1.6, 0xfff2b0, 0, 13.1, 0, 12)
  b.add(new THREE.ConeGeometry(1.3, 1.4, 12), red, matrix(0, 14.6))
  doorAt(b, 0, 1.9, pal, { awning: false })

  // A cone has its tip at +y and its middle at the origin. The turn lays the tip towards -x, and
  // the shift by half the length brings it to the origin, so the beam widens outwards and pivots
  // on its tip.
  const cone = new THREE.ConeGeometry(2.4, 18, 16, 1, true).rotateZ(Math.PI / 2).translate(9, 0, 0)
  const beam = new THREE.Mesh(cone, glowMaterial(0xfff2b0, 0.18))
  beam.position.y = 13.1
  group.add(beam)
  return (t, night) => {
    beam.rotation.y = 0.8 * t
    beam.visible = night > 0.3
  }
}

export const windmills: Landmark = site => {
  const places = [
    [-9, 0],
    [0, 4],
    [9, 0],
  ] as const
  // The rotors keep the order of the places, and their index sets the speed below.
  const rotors = places.map(([x, z]) => {
    site.b.cyl(0.25, 0.5, 10, 0xeef0f0, x, 5, z, 10)
    const rotor = new Builder().sphere(0.4, 0xd8dadc, 0, 0, 0)
    // Thirds of a full turn, in radians.
    for (const angle of [0, 2.09, 4.18]) {
      // Shifted so that the blade starts at the hub, 0.05 below its centre, and turns about its
      // end instead of its middle.
      const blade = new THREE.BoxGeometry(0.4, 4.5, 0.08).translate(0, 2.2, 0)
      rotor.add(blade, 0xffffff, matrix(0, 0, 0, 0, 0, -angle))
    }
    // The hub sits at the top of the mast and 0.5 before it, so the blades pass in front.
    return moving(site, rotor, x, 10, z + 0.5)
  })
  return t => {
    for (const [k, rotor] of rotors.entries()) rotor.rotation.z = (1.1 + 0.2 * k) * t
  }
}

export const windtower: Landmark = site => {
  const { b } = site
  b.cyl(1.4, 2.2, 14, 0xd6d8dc, 0, 7, 0, 8)
  b.box(4, 0.4, 4, 0x3d4a5c, 0, 14.2, 0)
  const blades = new Builder()
  for (let i = 0; i < 4; i++) {
    const blade = new THREE.BoxGeometry(0.3, 5, 1.2).rotateY(0.3).translate(0, 2.5, 0)
    // Four quarter turns about z, and since each blade begins at the origin they meet in the hub.
    blades.add(blade, 0xf0f2f4, matrix(0, 0, 0, 0, 0, (i * Math.PI) / 2))
  }
  const rotor = moving(site, blades, 0, 15.5, 2.2)
  return t => {
    rotor.rotation.z = 2.2 * t
  }
}

export const shrine: Landmark = ({ b }) => {
  const red = 0xc4567a
  b.box(5, 0.5, 5, 0xc9c2b4, 0, 0.25, 0)
  b.box(3, 2.4, 2.6, 0xf1e6d8, 0, 1.7, 0)
  // The roof starts at 2.9, exactly where the walls end: their centre is at 1.7 and half their
  // height is 1.2. Its length lies along x, its span along z.
  gableRoof(b, 2.9, 0, { span: 3.6, length: 3.8, height: 1.6, overhang: 0.5, colour: red, sway: 0.2 })
  for (const side of [-1, 1]) {
    b.box(0.6, 1.6, 0.6, 0xb8b0a0, side * 3.2, 0.8, 2.6)
    b.box(0.9, 0.5, 0.9, 0xb8b0a0, side * 3.2, 1.8, 2.6)
    // The posts of the gate stand 2 before the base. The two crossbeams below share their z, and
    // the upper one reaches 0.5 past each post.
    b.box(0.3, 4.2, 0.3, red, side * 1.8, 2.1, 4.6)
  }

  b.box(4.6, 0.35, 0.4, red, 0, 4.1, 4.6)
  b.box(4, 0.25, 0.3, red, 0, 3.5, 4.6)
  return undefined
}

export const observatory: Landmark = ({ b, pal }) => {
  b.cyl(4, 4.4, 5, 0xece6f5, 0, 2.5, 0, 20)
  // Only the upper half of a sphere, set on the wall's top at 5. It is 0.2 wider than the wall
  // there and covers its edge.
  const dome = new THREE.SphereGeometry(4.2, 20, 10, 0, 2 * Math.PI, 0, Math.PI / 2)
  b.add(dome, 0x6a74a8, matrix(0, 5))
  b.box(1.1, 4.6, 0.3, 0x2a2f4a, 0, 7.2, 3.2)
  b.add(new THREE.CylinderGeometry(0.45, 0.6, 4, 10), 0x8a8fa8, matrix(0, 8.5, 1.8, -0.7))
  doorAt(b, 0, 4.1, pal, { awning: false })
  return undefined
}

export const boardwalk: Landmark = ({ b }) => {
  for (const x of [-7, 0, 7]) {
    b.box(6.5, 0.15, 5.2, 0x7a5f44, x, 1.2, 0)
    for (const side of [-2.2, 2.2]) {
      // The posts reach from -1.3 to 1.3 and so end just above the deck, whose top is at 1.275.
      for (const z of [-1.6, 1.6]) b.cyl(0.15, 0.15, 2.6, 0x5a4636, x + side, 0, z, 5)
    }
    b.box(5, 2.8, 4, 0xb8b29a, x, 2.6, 0)
    const roof = new Builder()
    // Built at the origin and then shifted to its hut. It starts at 4, the top of the walls.
    gableRoof(roof, 4, 0, { span: 4, length: 5, height: 1.8, overhang: 0.4, colour: 0x4e5a52 })
    b.add(roof.build(), null, matrix(x))
  }
  return undefined
}

export const stormtowers: Landmark = ({ group, b }) => {
  for (let i = 0; i < 6; i++) {
    const angle = (i * Math.PI) / 3
    // Sine gives x and cosine z, so the first rod stands towards +z and the others follow every 60
    // degrees.
    const [x, z] = [5 * Math.sin(angle), 5 * Math.cos(angle)]
    b.cyl(0.25, 0.4, 9, 0xb87333, x, 4.5, z, 8)
    b.sphere(0.5, 0xd89a5a, x, 9.2, z)
  }
  b.cyl(1.4, 1.8, 1.4, 0x6a5a4a, 0, 0.7, 0, 10)
  const glow = glowMaterial(0xbfe6ff, 0)
  // Laid flat with the same radius of 5 as the circle of rods, and lifted to 9.2, the height of
  // their balls.
  const arc = new THREE.Mesh(new THREE.TorusGeometry(5, 0.08, 4, 40).rotateX(Math.PI / 2), glow)
  arc.position.y = 9.2
  group.add(arc)
  return t => {
    glow.opacity = Math.max(0, Math.sin(7 * t) * Math.sin(1.3 * t)) * 0.8
  }
}

export const suntemple: Landmark = ({ group, b }) => {
  for (let i = 0; i < 4; i++) {
    // The steps measure 12, 9.4, 6.8 and 4.2, each 1.6 high, so the top lies at 6.4.
    const size = 12 - 2.6 * i
    b.box(size, 1.6, size, mix(0xd8b07a, 0xf4dcb0, 0.2 * i), 0, 0.8 + 1.6 * i, 0, 0, { jitter: 0.04 })
  }
  b.box(1.8, 6.4, 0.3, 0xb46a42, 0, 3.2, 6.1)
  // Each stair is 0.6 higher and 0.45 further in than the one before.
  for (let i = 0; i < 6; i++) b.box(3, 0.3, 0.8, 0xe6c896, 0, 0.15 + 0.6 * i, 6.4 - 0.45 * i)
  const gold = new THREE.MeshLambertMaterial({ color: 0xffb83a, emissive: 0xff8a20, emissiveIntensity: 0.5 })
  const sun = new THREE.Mesh(new THREE.TorusGeometry(1.6, 0.35, 8, 24), gold)
  // The ring's outer radius is 1.95, so its lower edge floats 0.25 above the top step.
  sun.position.y = 8.6
  // A mesh casts no shadow in three.js unless told to.
  sun.castShadow = true
  group.add(sun)
  return t => {
    sun.rotation.y = 0.5 * t
  }
}

/** The guild master's machine on the summit. */
export const machine: Landmark = ({ group, b }) => {
  b.cyl(6, 6.5, 1, 0x3a3d45, 0, 0.5, 0, 24)
  for (let i = 0; i < 4; i++) {
    const angle = (i * Math.PI) / 2
    b.box(0.8, 6, 0.8, 0x5a5d66, 5 * Math.sin(angle), 3.5, 5 * Math.cos(angle))
  }
  const violet = new THREE.MeshLambertMaterial({
    color: 0x7d4fa3,
    emissive: 0x7d4fa3,
    emissiveIntensity: 0.6,
  })
  const ring = new THREE.Mesh(new THREE.TorusGeometry(4.6, 0.35, 8, 40), violet)
  // Ring and core share the centre at 6, so the ring stays around the core however it tilts.
  ring.position.y = 6
  const core = new THREE.Mesh(new THREE.IcosahedronGeometry(1.6, 1), glowMaterial(0xfff0b0, 0.8))
  core.position.y = 6
  group.add(ring, core)
  group.userData['core'] = core
  return t => {
    ring.rotation.set(Math.PI / 2 + 0.2 * Math.sin(t), 0, 0.6 * t)
    core.rotation.y = t
    core.scale.setScalar(1 + 0.08 * Math.sin(3 * t))
  }
}
