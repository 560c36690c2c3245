/** Landmarks of rock, ice and crystal. */
import { mix, times } from '../../colour.ts'
import { type Builder, lumpy, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import type { Landmark } from './site.ts'

/** A shape whose faces keep their edges. */
function facetted(shape: THREE.BufferGeometry): THREE.BufferGeometry {
  // Corners shared between faces would get averaged, smooth normals. They have to be split first,
  // so that the normals computed afterwards are flat across each triangle.
  const faces = shape.toNonIndexed()
  faces.computeVertexNormals()
  return faces
}

export const frozenlake: Landmark = ({ b }) => {
  for (let i = 0; i < 4; i++) {
    // Four boulders 1.6 radians apart come close to a full circle (4 * 1.6 = 6.4). The index also
    // goes into the seed, so their lumps differ.
    const boulder = lumpy(new THREE.IcosahedronGeometry(0.9, 1), 0.45, i + 2, false)
    const [x, z] = [4 * Math.cos(1.6 * i), 4 * Math.sin(1.6 * i)]
    b.add(boulder, 0xdff4ff, matrix(x, 1, z, 0, 0, 0, 0.8, 1.4, 0.8), { shade: 0.2 })
    for (let k = 0; k < 3; k++) {
      // Steps of 2.1 radians are about a third of a turn, which spreads three shards around the
      // boulder. Adding i turns the trio from one boulder to the next.
      const angle = i + 2.1 * k
      addShard(b, x + Math.cos(angle), z + Math.sin(angle), 0.9 + 0.3 * k, angle)
    }
  }
  const crystal = new THREE.OctahedronGeometry(1.4)
  b.add(crystal, 0xbfe9ff, matrix(0, 2, 0, 0.2, 0.5, 0, 0.8, 1.8, 0.8))
  for (let k = 0; k < 8; k++)
    addShard(b, 1.1 * Math.cos(0.8 * k), 1.1 * Math.sin(0.8 * k), 1.3 + 0.5 * (k % 3), 0.8 * k)
}

/** A splinter of ice that leans outwards. */
function addShard(b: Builder, x: number, z: number, height: number, angle: number): void {
  // The cone is lifted to stand on its origin before it is placed, so that it leans about its foot
  // and not about its middle. The foot then goes 0.2 into the ground.
  const shard = facetted(new THREE.ConeGeometry(0.24, height, 5).translate(0, height / 2, 0))
  // The two turns tip the top towards (cos, sin) of the angle, the same way the callers place it.
  // At angle 0 only the turn of -0.35 about z is left, which leans the shard to +x.
  const lean = matrix(x, -0.2, z, 0.35 * Math.sin(angle), 0, -0.35 * Math.cos(angle))
  // The tint follows from the height: 0.9 gives a share of 0.8 and 1.2 gives 0.4, while the middle
  // heights 1.3, 1.8 and 2.3 come out at 0.6 alike.
  b.add(shard, mix(0xbfe9ff, 0xffffff, (height * 2) % 1), lean, { shade: 0.25 })
}

export const crystalspires: Landmark = ({ group, b, pal }) => {
  for (let i = 0; i < 7; i++) {
    const angle = 0.9 * i
    const out = i ? 3 + (i % 3) : 0
    // The first spire is the thick one in the middle, 14 high around y 6, so its foot reaches -1.
    // The others are 6, 8 or 10 high around y 3, with feet between 0 and -2 before they tilt.
    const [r, height, y] = i ? [1, 6 + 2 * (i % 3), 3] : [1.8, 14, 6]
    const [x, z] = [out * Math.cos(angle), out * Math.sin(angle)]
    const place = matrix(x, y, z, 0.2 * Math.sin(angle), angle, 0.2 * Math.cos(angle))
    const tone = mix(pal.accent, 0xffffff, 0.2 * (i % 3))
    b.add(facetted(spire(r, height)), tone, place, { shade: 0.3 })
    for (let k = 0; k < 3; k++) {
      const turn = angle + 2.1 * k
      // Raised by 0.6, shards 1.6 to 2.6 high still reach 0.2 to 0.7 below their origin. That
      // keeps their feet in the ground when they lean.
      const shard = facetted(spire(0.35, 1.6 + 0.5 * k)).translate(0, 0.6, 0)
      const at = matrix(
        x + 1.5 * r * Math.cos(turn),
        0,
        z + 1.5 * r * Math.sin(turn),
        0.4 * Math.sin(turn),
        0,
        -0.4 * Math.cos(turn),
      )
      b.add(shard, mix(tone, 0xffffff, 0.25), at, { shade: 0.3 })
    }
  }
  const light = new THREE.PointLight(pal.accent, 1.2, 18)
  light.position.y = 4
  group.add(light)
}

/** A six-sided crystal, centred along y, that narrows to a point. */
function spire(r: number, height: number): THREE.BufferGeometry {
  // Pairs of radius and height from the bottom up; the reverse order would turn the faces inside
  // out. The tip keeps a tiny radius because at zero half of its triangles would collapse.
  const outline = [
    [0.7 * r, -height / 2],
    [r, -0.1 * height],
    [0.72 * r, 0.28 * height],
    [0.001, height / 2],
  ] as const
  return new THREE.LatheGeometry(
    outline.map(([x, y]) => new THREE.Vector2(x, y)),
    6,
  )
}

/** A gate of rock in which a small moon hangs. */
export const moonarch: Landmark = ({ b, glass }) => {
  // Half a ring, standing upright with its ends at x 5 and -5 on the ground. The two plinths below
  // hide those ends.
  const arch = lumpy(new THREE.TorusGeometry(5, 1.2, 8, 24, Math.PI), 0.08, 4)
  b.add(arch, 0x8a90a8, null, { shade: 0.3 })
  for (const side of [-1, 1]) {
    b.cyl(1.4, 1.8, 2, 0x7a8098, side * 5, 0.5, 0)
    for (let i = 0; i < 3; i++) {
      const stone = lumpy(new THREE.IcosahedronGeometry(0.5 + 0.15 * i, 1), 0.2, i, false)
      b.add(stone, times(0x8a90a8, 0.9 + 0.08 * i), matrix(side * (6.4 + 0.3 * i), 0.2, 1.4 - 1.3 * i))
    }
  }
  glass.sphere(0.6, 0xe0e6ff, 0, 2.9, 0, 1, 1, 1, 14)
  const halo = new THREE.TorusGeometry(1, 0.05, 4, 28)
  b.add(halo, 0xd8dcf0, matrix(0, 2.9))
  // The rod runs from y 3.55 to 4.25: through the top of the halo at 3.9 and into the rock, whose
  // underside lies near 5 - 1.2 = 3.8.
  b.cyl(0.02, 0.02, 0.7, 0xd8dcf0, 0, 3.9, 0, 4)
}

/** Islands in the air, with footbridges between them. */
export const skybridge: Landmark = ({ b, glass }) => {
  for (let i = 0; i < 3; i++) {
    const x = 7 * (i - 1)
    // high enough for the lowest tip to leave the ground
    const y = 4 + i
    const z = 2 * i
    // The cone is turned tip down. Around y - 1.6 it spans y - 3.6 to y + 0.4, so the first
    // island's tip hangs 0.4 above the ground, and the turf begins where the rock ends.
    const rock = lumpy(new THREE.ConeGeometry(2.4, 4, 9, 3).rotateX(Math.PI), 0.15, i, false)
    b.add(rock, 0xbfb6c8, matrix(x, y - 1.6, z), { shade: 0.3, jitter: 0.06 })
    b.cyl(2.55, 2.7, 0.4, 0x8fcf8a, x, y + 0.6, z, 9)
    b.cyl(2.65, 2.1, 0.35, 0x9a7a5c, x, y + 0.25, z, 9, { jitter: 0.1 })
    for (const [dx, dz, r, colour] of [
      [1.4, -0.9, 0.6, 0x6fb37a],
      [-1.3, -1.1, 0.45, 0xf5a9c6],
      [0.9, 1.3, 0.35, 0x7fc48a],
    ] as const) {
      const bush = lumpy(new THREE.IcosahedronGeometry(r, 1), 0.2, i)
      b.add(bush, colour, matrix(x + dx, y + 0.95, z + dz, 0, i, 0, 1, 0.8, 1), { shade: 0.3 })
    }
    b.cyl(0.05, 0.07, 2.2, 0xf4efe4, x, y + 1.9, z - 1.6, 6)
    glass.sphere(0.24, 0xfff0c0, x, y + 3.1, z - 1.6, 1, 1, 1, 8)
    // Both ends lie on the turf, 0.8 above y. The offsets 7, 1 and 2 repeat the loop's steps in x,
    // y and z and must change with them; the last island has no neighbour to reach.
    if (i < 2) addCrossing(b, new THREE.Vector3(x, y + 0.8, z), new THREE.Vector3(x + 7, y + 1.8, z + 2))
  }
}

/** Planks that hang a little between two islands' rims. */
function addCrossing(b: Builder, from: THREE.Vector3, to: THREE.Vector3): void {
  const yaw = Math.atan2(to.x - from.x, to.z - from.z)
  const planks = 12
  for (let i = 0; i < planks; i++) {
    // The line runs from middle to middle, so planks fill just its centre, from 0.28 to 0.72. Over
    // a level distance of about 7.28 the first lies 2.04 out, still within the turf's radius of
    // 2.55.
    const share = 0.26 + (0.48 * (i + 0.5)) / planks
    const at = from.clone().lerp(to, share)
    const sag = 0.25 * Math.sin(((i + 0.5) / planks) * Math.PI)
    b.box(1.1, 0.1, 0.24, i % 2 ? 0xc8a880 : 0xd8b890, at.x, at.y - sag, at.z, yaw)
    if (i % 3 !== 1) continue
    // Half a plank's width to either side, along the plank's own turned x axis, so the posts stand
    // on its ends.
    for (const side of [-0.55, 0.55]) {
      b.box(
        0.07,
        0.7,
        0.07,
        0xf4efe4,
        at.x + side * Math.cos(yaw),
        at.y + 0.3 - sag,
        at.z - side * Math.sin(yaw),
        yaw,
      )
    }
  }
}
