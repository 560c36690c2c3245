/** Street lamps, benches, signposts and fences. */
import { times } from '../colour.ts'
import { Builder, matrix } from '../geometry.ts'
import { signTexture } from '../textures.ts'
import { THREE } from '../three.ts'
import { solid } from './finish.ts'
import { picture, twoFaced } from './signs.ts'

const IRON = 0x2f3a44

/** A street lamp as two geometries: what is solid, and what glows with the windows. */
export function streetLamp(): { geo: THREE.BufferGeometry; glow: THREE.BufferGeometry } {
  const b = new Builder()
    .cyl(0.08, 0.12, 3.4, IRON, 0, 1.7, 0, 6)
    .cyl(0.25, 0.3, 0.25, IRON, 0, 0.12, 0, 8)
    .cyl(0.16, 0.1, 0.12, IRON, 0, 0.95, 0, 8)
    .cyl(0.24, 0.1, 0.16, IRON, 0, 3.12, 0, 6)
    .add(new THREE.ConeGeometry(0.42, 0.35, 6), IRON, matrix(0, 3.75))
    .sphere(0.07, 0xd8b04a, 0, 3.96, 0, 1, 1, 1, 6)
    .box(0.8, 0.05, 0.05, IRON, 0, 2.75, 0)
  for (const x of [-0.4, 0.4]) b.sphere(0.07, 0xd8b04a, x, 2.75, 0, 1, 1, 1, 6)
  // The light fills the gap from the cup's rim at 3.2 to 3.6, slightly inside the cone, whose base
  // is at 3.575. Move cup, light and cone together or a slit opens.
  const glow = new Builder().cyl(0.25, 0.17, 0.4, 0xfff0c0, 0, 3.4, 0, 6)
  return { geo: b.build(), glow: glow.build() }
}

/** Faces +z. */
export function bench(): THREE.BufferGeometry {
  const wood = 0x9a6a44
  const b = new Builder()
  // Slats 0.16 deep at a spacing of 0.18 leave gaps of 0.02.
  for (const z of [-0.18, 0, 0.18]) b.box(1.8, 0.07, 0.16, wood, 0, 0.5, z)
  for (const y of [0.75, 0.93]) b.box(1.8, 0.14, 0.05, wood, 0, y, -0.32)
  for (const x of [-0.8, 0.8]) b.box(0.08, 0.5, 0.5, 0x3a3f46, x, 0.25, -0.05)
  return b.build()
}

/** A board on a post, to be read from both sides. */
export function signpost(text: string): THREE.Group {
  const b = new Builder()
    .cyl(0.09, 0.1, 1.34, 0x6e4e36, 0, 0.67, 0, 6)
    .box(1.9, 0.6, 0.12, 0x8a6444, 0, 1.6, 0)
    .box(0.3, 0.08, 0.2, 0x6e4e36, 0, 1.94, 0)
  const texture = signTexture(text, { bg: '#6b4a30', font: 40, w: 460 })
  // The faces lie 0.07 from the middle, while the wood ends at 0.06; at equal depth picture and
  // wood would flicker through each other.
  const board = picture(texture, twoFaced(1.8, 0.5, 0.14))
  board.position.y = 1.6
  return new THREE.Group().add(solid(b), board)
}

/** Along x. */
export function fence(len: number, color = 0x9a7a54): THREE.BufferGeometry {
  const b = new Builder()
  // At least one span, so that a very short fence does not divide by zero below. The spacing
  // stretches to fit: a length of 4 gives 3 spans of 1.33.
  const spans = Math.max(1, Math.round(len / 1.6))
  // Counting up to and including spans puts a post at both ends, one more than there are spans;
  // for a length of 4 they stand at -2, -0.67, 0.67 and 2.
  for (let k = 0; k <= spans; k++) b.box(0.14, 1, 0.14, times(color, 0.85), (k / spans - 0.5) * len, 0.5, 0)
  for (const y of [0.75, 0.4]) b.box(len, 0.1, 0.06, color, 0, y, 0)
  return b.build()
}
