/** The hall of the star league on the summit. */
import { Builder, matrix } from '../geometry.ts'
import { signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { column } from './blocks.ts'
import { finish } from './finish.ts'
import { arch } from './openings.ts'
import { porch } from './porch.ts'
import { gableRoof, pediment } from './roofs.ts'
import { sign } from './signs.ts'
import { GREAT_TILES } from './tiles.ts'

const WHITE = 0xf1eef8
const GOLD = 0xd8b04a
const BLUE = 0x3c5fa8
const NIGHT = 0x3a2f5a

/**
 * Makes its own group and two builders, one for solid parts and one for what glows, and hands them
 * to finish at the end.
 */
export function leagueHall(): THREE.Group {
  const b = new Builder()
  const glass = new Builder()
  const group = new THREE.Group()

  // The plinth reaches from -1 to 0.6, so it goes well into the ground; the walls start on its top
  // and end at 9.6.
  b.box(22.3, 1.6, 18.3, 0xd9d4e6, 0, -0.2, 0)
  b.box(22, 9, 18, WHITE, 0, 5.1, 0, 0, { shade: 0.15 })
  b.box(22.6, 0.5, 18.6, GOLD, 0, 9.5, 0)
  // Eight columns leave seven gaps, hence the 7: they run from -9.6 to 9.6 exactly.
  for (let i = 0; i < 8; i++) column(b, 0xffffff, -9.6 + (i * 19.2) / 7, 10.6, 0.5, 0.55, 0.6, 9.6)
  b.box(23, 1, 4, GOLD, 0, 10.1, 10.2)
  // Shared by the roof and the pediment, so that the two match where they meet.
  const portico = { overhang: 0.2, colour: BLUE, cover: GREAT_TILES, edge: GOLD }
  gableRoof(b, 10.5, 10.2, { span: 4.4, length: 23, height: 2.4, ...portico })
  pediment(b, 0, 10.5, 12.5, WHITE, { span: 9.4, length: 4.4, height: 3.4, ...portico })
  glass.add(star(1), 0xffe9a8, matrix(0, 11.75, 12.5))

  b.cyl(6.3, 6.5, 0.7, GOLD, 0, 9.9, -1.5, 20)
  const half = () => new THREE.SphereGeometry(6, 20, 10, 0, 2 * Math.PI, 0, Math.PI / 2)
  b.add(half(), BLUE, matrix(0, 9.6, -1.5))
  // A rib is half a ring that runs over the top from side to side, so five of them, 36 degrees
  // apart, show as ten lines.
  for (let i = 0; i < 5; i++) {
    const rib = new THREE.TorusGeometry(6, 0.12, 4, 18, Math.PI).rotateY((i * Math.PI) / 5)
    b.add(rib, GOLD, matrix(0, 9.6, -1.5))
  }
  b.sphere(0.9, 0xffd27a, 0, 16.2, -1.5, 1, 1, 1, 12)

  porch(b, 'league', 0xb8b3c2)
  b.add(arch(5, 5.9, 0.2), GOLD, matrix(0, 0.6, 9.02))
  // Smaller than the gold arch and 0.08 further out, which leaves the gold visible as a frame. The
  // windows are layered the same way.
  b.add(arch(4, 5.2, 0.2), NIGHT, matrix(0, 0.6, 9.1))
  // Sixteen lamps over fifteen gaps, so both ends of the flat bow are lit: from x 3.2 over a peak
  // near 8.9 to -3.2.
  for (let i = 0; i < 16; i++) {
    const angle = (i * Math.PI) / 15
    glass.sphere(0.28, 0xffe9a8, 3.2 * Math.cos(angle), 8.4 + 0.5 * Math.sin(angle), 9.2, 1, 1, 1, 6)
  }
  for (const side of [-1, 1]) {
    for (const x of [5.5, 8.3]) {
      b.add(arch(1.7, 5, 0.12), GOLD, matrix(side * x, 2.4, 9.02))
      glass.add(arch(1.3, 4.6, 0.1), 0xaec4f0, matrix(side * x, 2.6, 9.08))
    }
    for (const z of [-6, -2, 2, 6]) {
      // Turns the arches to face out from the side walls, which stand at x 11 and -11.
      const yaw = (side * Math.PI) / 2
      b.add(arch(1.7, 5, 0.12), GOLD, matrix(side * 11.02, 2.4, z, 0, yaw))
      glass.add(arch(1.3, 4.6, 0.1), 0xaec4f0, matrix(side * 11.08, 2.6, z, 0, yaw))
    }
  }

  const name = signTexture('Sternenliga', { icon: '★', bg: '#3a2f5a', w: 630 })
  // The sign takes the builder as well as returning an object, so it has to come before finish.
  group.add(sign(b, GOLD, name, 6.4, 1.3, 0, 10, 12.95))
  return finish(group, b, glass)
}

/** Five points, facing +z. */
function star(r: number): THREE.BufferGeometry {
  const outline = new THREE.Shape(
    Array.from({ length: 10 }, (_, i) => {
      // Points and notches alternate every 36 degrees, starting with a point at the top. For r = 1
      // the notches lie at 0.42.
      const out = i % 2 ? 0.42 * r : r
      return new THREE.Vector2(out * Math.sin((i * Math.PI) / 5), out * Math.cos((i * Math.PI) / 5))
    }),
  )
  return new THREE.ExtrudeGeometry(outline, { depth: 0.15, bevelEnabled: false })
}
