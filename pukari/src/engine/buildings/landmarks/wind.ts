/** Landmarks that the wind drives: the windmills and the wind tower. */
import { Builder, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { doorAt, windowAt } from '../openings.ts'
import { type Landmark, moving } from './site.ts'

/** Three turbines. */
export const windmills: Landmark = site => {
  const { b } = site
  const places = [
    [-9, 0],
    [0, 4],
    [9, 0],
  ] as const
  // The rotors are kept in the order of places, as animate needs them again and takes their speed
  // from the index.
  const rotors = places.map(([x, z]) => {
    b.cyl(0.25, 0.5, 10, 0xeef0f0, x, 5, z, 10)
    b.cyl(0.9, 1.1, 0.4, 0xb8b0a0, x, 0.1, z, 10)
    b.cyl(0.47, 0.49, 0.5, 0xffd23a, x, 1.2, z, 10)
    b.box(0.7, 0.7, 1.5, 0xdfe3e4, x, 10.05, z - 0.35)
    return moving(site, turbine(), x, 10, z + 0.5)
  })
  site.animate = t => {
    // Speeds of 1.1, 1.3 and 1.5 keep the turbines out of step. Being a product with t, the angle
    // depends on the time alone.
    for (const [k, rotor] of rotors.entries()) rotor.rotation.z = (1.1 + 0.2 * k) * t
  }
}

function turbine(): Builder {
  const rotor = new Builder().sphere(0.4, 0xd8dadc, 0, 0, 0, 1, 1, 1.2)
  // Thirds of a turn, rounded.
  for (const angle of [0, 2.09, 4.18]) {
    // Flattened first, then moved so that its thick end sits in the hub: it spans -0.05 to 4.45
    // along y. The turn about z comes last and fans the blades out.
    const blade = new THREE.CylinderGeometry(0.1, 0.3, 4.5, 4).scale(1, 1, 0.3).translate(0, 2.2, 0)
    rotor.add(blade, 0xffffff, matrix(0, 0, 0, 0, 0, -angle))
    // Covers the blade from 3.8 to 4.4 and is slightly thicker there, so the colour lies around
    // the white and does not flicker with it.
    const tip = new THREE.CylinderGeometry(0.12, 0.16, 0.6, 4).scale(1, 1, 0.32).translate(0, 4.1, 0)
    rotor.add(tip, 0xe8503a, matrix(0, 0, 0, 0, 0, -angle))
  }
  return rotor
}

/** The watch tower of the cliffs, with a wheel of four sails. */
export const windtower: Landmark = site => {
  const { b, glass, pal } = site
  const wood = 0x6e5a48
  b.cyl(1.4, 2.2, 14, 0xd6d8dc, 0, 7, 0, 8, { shade: 0.25, jitter: 0.05 })
  b.cyl(2.5, 2.8, 0.6, pal.stone, 0, 0.1, 0, 8, { jitter: 0.1 })
  // The tower loses 0.8 of its radius over a height of 14, or 0.057 per unit. The bands follow
  // that taper and stand out from it by 0.1 at their upper edge.
  for (const y of [4.4, 9]) b.cyl(2.02 - 0.057 * y + 0.28, 2.02 - 0.057 * y + 0.32, 0.3, 0x3d4a5c, 0, y, 0, 8)
  // the sides of the octagon lie half a corner off the front
  for (const [i, y] of [2.9, 6.6, 11].entries()) {
    const angle = Math.PI / 8 + (i * Math.PI) / 2
    // 0.924 is the cosine of an eighth of pi: the middle of a flat side lies closer to the axis
    // than the corners do. At y 2.9 that gives 1.88, where the window sits on the wall.
    const out = 0.924 * (2.2 - 0.057 * y)
    const [x, z] = [out * Math.sin(angle), out * Math.cos(angle)]
    windowAt(b, glass, x, y, z, 0.6, 0.9, pal, { yaw: angle, shutters: false, box: false })
  }
  doorAt(b, 0, 2.1, pal, { awning: false, glass })

  b.box(4, 0.4, 4, 0x3d4a5c, 0, 14.2, 0)
  for (const x of [-1.85, 1.85]) {
    for (const z of [-1.85, 1.85]) b.box(0.12, 1, 0.12, wood, x, 14.9, z)
    b.box(0.08, 0.08, 3.8, wood, x, 15.3, 0)
  }
  // The back gets a rail but the front none, as the axle passes out there.
  b.box(3.8, 0.08, 0.08, wood, 0, 15.3, -1.85)
  b.cyl(0.9, 1.1, 1.9, 0xd6d8dc, 0, 15.2, 0, 8)
  b.add(new THREE.ConeGeometry(1.4, 1.6, 8), pal.roof, matrix(0, 16.9))
  // Laid along z, the axle reaches from -0.1 to 2.3 and so ends within the hub of the sails at
  // 2.2.
  b.add(new THREE.CylinderGeometry(0.16, 0.16, 2.4, 6), wood, matrix(0, 15.5, 1.1, Math.PI / 2))

  const rotor = moving(site, sails(), 0, 15.5, 2.2)
  site.animate = t => {
    rotor.rotation.z = 2.2 * t
  }
}

function sails(): Builder {
  const rotor = new Builder().sphere(0.32, 0x3d4a5c, 0, 0, 0.1)
  for (let i = 0; i < 4; i++) {
    // The twist about the spar has to come before this quarter turn. The other way round, the
    // sails would be twisted about the tower's upright axis and not about their own spars.
    const turn = matrix(0, 0, 0, 0, 0, (i * Math.PI) / 2)
    // each sail is turned into the wind about its spar
    const add = (part: THREE.BufferGeometry, colour: number) => rotor.add(part.rotateY(0.3), colour, turn)
    add(new THREE.BoxGeometry(0.14, 5, 0.14).translate(0, 2.5, 0), 0x6e5a48)
    // The cloth begins at the spar and extends to one side, which is the same for the four sails,
    // as in a real windmill.
    add(new THREE.BoxGeometry(1.1, 3.9, 0.05).translate(0.5, 3, 0), 0xf0f2f4)
    for (const y of [1.2, 2.4, 3.6, 4.8])
      add(new THREE.BoxGeometry(1.2, 0.08, 0.1).translate(0.5, y, 0), 0x6e5a48)
  }
  return rotor
}
