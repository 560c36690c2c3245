/** Centrepieces of fire, ice, stone and crystal. */
import { Builder, lumpy, matrix } from '../../geometry.ts'
import { THREE } from '../../three.ts'
import { fire, glowMesh, ice, livingCrystals } from '../light.ts'
import { rubble } from '../nature.ts'
import {
  count,
  crystal as crystalAt,
  feather,
  fromRight,
  type Point,
  ring,
  rod,
  SIDES,
  varied,
} from '../shapes.ts'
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
    // The claw is tilted in place, then moved out to the rim, and only then turned about the
    // bowl's axis by the matrix, so that all five lean outwards.
    const claw = new THREE.ConeGeometry(0.12, 0.7, 4).rotateX(0.5).translate(0, 3.3, 1.72)
    b.add(claw, 0x6a4a3a, matrix(0, 0, 0, 0, angle))
  }
  glow.cyl(1.4, 1.4, 0.1, 0xff6a2a, 0, 3.12, 0, 14)
  for (const k of count(9)) {
    // 2.4 rad is close to the golden angle, so the coals spiral from 0.35 out to 1.23 without
    // lining up, and stay on the glowing disc of 1.4.
    const [x, z] = fromRight(2.4 * k, 0.35 + 0.11 * k)
    const coal = lumpy(new THREE.IcosahedronGeometry(0.22, 0), 0.2, k + 1, false)
    b.add(coal, varied(0x3a2420, k, 0.4), matrix(x, 3.18, z, k, k))
  }
  fire(flames, 0, 3, 0, 2.6, steps)
  fire(flames, 0.6, 3, 0.3, 1.4, steps)
  fire(flames, -0.5, 3, -0.4, 1.5, steps)
}

/** A bird of ice that opens its wings. */
export function icesculpt({ extras }: CentrePiece): void {
  const clear = 0xe6f8ff
  // A builder of its own instead of the piece's, because pedestal and bird together become one
  // mesh of ice.
  const b = new Builder()
    .box(3, 0.8, 3, 0xd8eef8, 0, 0.4, 0, 0, { shade: 0.2 })
    .add(facets(0.9, 2), clear, matrix(0, 2.2, 0, 0, 0, 0, 1, 1.3, 0.8))
    .add(facets(0.5, 1), 0xffffff, matrix(0, 3.3, 0))
    .add(new THREE.ConeGeometry(0.3, 0.9, 6), clear, matrix(0, 3.6, 0.3, 0.6))
    .add(new THREE.ConeGeometry(0.14, 0.5, 4), 0xbfe9ff, matrix(0, 3.18, 0.62, 1.9))
  for (const side of SIDES) {
    b.sphere(0.07, 0x3a6a8a, side * 0.22, 3.38, 0.4, 1, 1, 1, 6)
    b.add(new THREE.ConeGeometry(0.22, 0.6, 5), 0xbfe9ff, matrix(side * 0.4, 1.0, 0.25))
    for (const f of count(4)) {
      // the tips point down and outwards
      const plume = feather(0.6, 2 - 0.3 * f, 0.2).rotateZ(Math.PI)
      // `side` mirrors both place and lean. Each further plume is shorter, leans out more, from
      // 0.7 up to 1.3 rad, and lies 7 cm behind the one before, so that overlapping plumes don't
      // share a plane.
      const at = matrix(side * (0.8 + 0.3 * f), 2.6 + 0.1 * f, -0.1 - 0.07 * f, 0, 0, side * (0.7 + 0.2 * f))
      b.add(plume, f % 2 ? 0xbfe4f6 : 0xd0f0ff, at)
    }
  }
  for (const f of [-1, 0, 1]) {
    const tail = feather(0.5, 1.5, 0.12).rotateZ(Math.PI)
    b.add(tail, 0xd0f0ff, matrix(0.3 * f, 1.3, -0.85, 0.5, 0, 0.3 * f))
  }
  for (const k of count(6)) {
    const [x, z] = fromRight(k, 1.2)
    crystalAt(b, x, 1, z, 0.7, 0xbfe9ff, 0.2)
  }
  extras.push(ice(b, 0.86))
}

/** A ball as a carver leaves it, with flat faces. */
function facets(r: number, detail: number): THREE.BufferGeometry {
  const ball = new THREE.IcosahedronGeometry(r, detail)
  // Above detail 0 the library gives this shape smooth normals. Its triangles share no vertices,
  // so computing the normals anew makes each face flat.
  ball.computeVertexNormals()
  return ball
}

/** A boulder in which the thunder still flashes. */
export function thunderstone({ b, extras, steps }: CentrePiece): void {
  b.cyl(3, 3.2, 0.4, 0xb8885a, 0, 0.2, 0, 10, { shade: 0.2 })
  for (const k of count(10)) {
    const [x, z] = fromRight((k * Math.PI) / 5, 2.7)
    const pebble = lumpy(new THREE.IcosahedronGeometry(0.4, 1), 0.18, k + 1, false)
    b.add(pebble, varied(0x8f7a66, k, 0.25), matrix(x, 0.5, z, 0, k, 0, 1, 0.7, 1), { shade: 0.25 })
  }
  const boulder = lumpy(new THREE.IcosahedronGeometry(1.6, 1), 0.22, 7, false)
  // Applied to the geometry itself, because `crack` aims its rays at this same rock; with the
  // matrix handed to `b.add` instead, the cracks would follow the rock's untilted form.
  boulder.applyMatrix4(matrix(0, 2.2, 0, 0.3, 0.4, 0, 1, 1.35, 0.9))
  b.add(boulder, 0x6a5a50, null, { shade: 0.25 })

  const cracks = new Builder()
  for (const k of count(5)) crack(cracks, boulder, 1.3 * k, 2.1 + 0.5 * (k % 2), k % 2 ? 0.5 : -0.4)
  const light = glowMesh(cracks.build(), 0xffe14d, 0.9)
  extras.push(light)
  steps.push(t => {
    // For half of each 2.7 s the sine is negative and the light rests at 0.5; in the other half it
    // swells to 1 and back.
    light.material.opacity = 0.5 + 0.5 * Math.max(0, Math.sin(2.3 * t))
  })
}

/** A jagged line of 1.4 m on a rock's surface, around the height `y` and leaning by `lean`. */
function crack(b: Builder, rock: THREE.BufferGeometry, angle: number, y: number, lean: number): void {
  // Serves only as a target for the rays. It stays unmoved at the origin, so hits come in the
  // rock's own coordinates.
  const surface = new THREE.Mesh(rock)
  const line: Point[] = []
  for (const i of count(15)) {
    const along = 0.1 * (i - 7)
    // Metres to the side: the lean plus a zigzag that repeats every four points. Dividing by 1.4,
    // a rough radius of the rock, makes an angle of it. At i = 9 with a lean of 0.5 that is 0.2 *
    // 0.48 + 0.1 = 0.196 m, or 0.14 rad.
    const aside = along * Math.sin(lean) + 0.1 * [0, 1, 0.3, -0.7][i % 4]!
    const [x, z] = fromRight(angle + aside / 1.4, 1)
    const from = new THREE.Vector3(4 * x, y + along * Math.cos(lean), 4 * z)
    // Coming from 4 m out towards the axis, the first hit is on the outer side. A ray that misses
    // adds no point, and the points around it are joined directly.
    const [hit] = new THREE.Raycaster(from, new THREE.Vector3(-x, 0, -z)).intersectObject(surface)
    if (hit) line.push([hit.point.x, hit.point.y, hit.point.z])
  }
  for (const [i, to] of line.entries()) {
    if (i > 0) rod(b, line[i - 1]!, to, 0.05 - 0.002 * i, 0xffffff)
  }
}

/** Crystals that grow out of a rock. */
export function crystal({ b, extras, steps }: CentrePiece): void {
  const rock = lumpy(new THREE.CylinderGeometry(2.2, 2.9, 0.9, 10, 2), 0.12, 2, false)
  b.add(rock, 0x6d6a80, matrix(0, 0.4, 0), { shade: 0.3, jitter: 0.1 })
  // Kept out of the rock's builder, since `livingCrystals` makes a separate object of them and is
  // handed `steps`.
  const crystals = new Builder()
  crystalAt(crystals, 0, 2.8, 0, 3, 0x9ef0ff)
  crystalAt(crystals, 0.9, 1.8, 0.4, 1.8, 0xc89aff, 0.4)
  crystalAt(crystals, -0.9, 1.7, -0.3, 1.7, 0x7fd8ff, -0.4)
  crystalAt(crystals, 0.2, 1.4, -1, 1.3, 0xc89aff, -0.3, 1)
  // the first that break through at the rock's edge
  for (const k of count(5)) {
    const [x, z] = fromRight(1.35 * k + 0.5, 2)
    crystalAt(crystals, x, 0.95, z, 0.55 + 0.12 * (k % 3), k % 2 ? 0xc89aff : 0x9ef0ff, 0.2, k)
  }
  // Rubble in the rock's colour for the feet of the four large crystals, placed slightly farther
  // out than they are: 1.2, 0.5 for the one at 0.9, 0.4.
  for (const [x, z] of [
    [0, 0.1],
    [1.2, 0.5],
    [-1.2, -0.4],
    [0.3, -1.2],
  ] as const)
    rubble(b, x, z, 0.85, 0.6, 0x6d6a80)
  extras.push(livingCrystals(crystals, 1.6, steps))
}
