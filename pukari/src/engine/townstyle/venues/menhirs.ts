/** A circle of standing stones, where the wind never rests. */
import { Builder, lumpy, matrix } from '../../geometry.ts'
import { envMaterial } from '../../materials.ts'
import { THREE } from '../../three.ts'
import { rubble } from '../nature.ts'
import { count, fromFront, paving, SIDES, slab, varied } from '../shapes.ts'
import type { VenuePiece } from '../venue-piece.ts'

/**
 * Stones, runes, rubble, the offering block and the two masts are merged into b, since they stand
 * still. The windsocks must turn, so each is a mesh of its own in extras with a callback in steps.
 * Every rune uses the matrix of its stone and therefore leans with it.
 */
export function menhirs({ b, extras, steps }: VenuePiece): void {
  slab(b, 5.8, 6.2, 0.4, 0x7e8178, 0.05, 30, { jitter: 0.1 })
  paving(b, 0.27, 0x8d9086, { from: 0, to: 5.7, rows: 5, length: 1.5, gap: 0.09, vary: 0.22 })
  for (const k of count(10)) {
    // The half-step offset puts stones at 18, 54, 90 degrees and so on. The first and last, at 18
    // and 342, have a cosine of 0.95 and are skipped, which leaves eight.
    const angle = (k * Math.PI) / 5 + Math.PI / 10
    // the way in
    if (Math.cos(angle) > 0.75) continue
    // Gives 3.4, 4.2 and 5 in turn.
    const h = 3.4 + ((7 * k) % 3) * 0.8
    const [x, z] = fromFront(angle, 5.1)
    const stone = lumpy(new THREE.BoxGeometry(1.1, h, 0.8, 2, 3, 2), 0.12, k + 3, false)
    const at = matrix(x, 0.2 + h / 2, z, 0.04 * Math.sin(k), angle, 0.05 * Math.cos(k))
    b.add(stone, varied(0x8a8f96, k, 0.14), at, { shade: 0.3 })
    const rune = new THREE.BoxGeometry(0.5, 0.5, 0.06).rotateZ(Math.PI / 4).translate(0, 0.1 * h, -0.47)
    b.add(rune, 0x9fd7ff, at)
    rubble(b, x, z, 0.28, 0.62, 0x7e8178)
  }
  const offering = lumpy(new THREE.BoxGeometry(2.4, 0.6, 1.4, 4, 2, 3), 0.08, 9, false)
  b.add(offering, 0x9a9c94, matrix(0, 0.5, -3.4), { shade: 0.25 })

  for (const [i, side] of SIDES.entries()) {
    b.cyl(0.08, 0.1, 6, 0x3d4a5c, side * 4.6, 3.2, 3.6, 8)
    b.sphere(0.13, 0xd8b04a, side * 4.6, 6.24, 3.6)
    const sock = windsock()
    sock.position.set(side * 4.6, 6, 3.6)
    // the heading first, then the droop about the sock's own axis
    sock.rotation.order = 'YXZ'
    extras.push(sock)
    steps.push(t => {
      // The index i shifts the phase, so the two socks do not swing together.
      sock.rotation.y = 0.4 + 0.6 * Math.sin(0.7 * t + i)
      sock.rotation.z = -0.08 + 0.06 * Math.sin(3 * t + i)
    })
  }
}

/**
 * The mesh's origin is the mast end of the sock, so turning the mesh swings it about the mast.
 */
function windsock(): THREE.Mesh {
  const b = new Builder()
  for (const i of count(4)) {
    const r = 0.32 - 0.05 * i
    // The narrow end of each piece equals the wide end of the next (0.32 to 0.27, then 0.27 to
    // 0.22), so the tube tapers without steps. The turn points that end along x.
    const piece = new THREE.CylinderGeometry(r - 0.05, r, 0.6, 12, 1, true).rotateZ(-Math.PI / 2)
    b.add(piece, i % 2 ? 0xffffff : 0xff6a3a, matrix(0.35 + 0.6 * i, 0, 0))
  }
  // The pieces are open tubes, so their inner walls must be drawn too.
  const mesh = new THREE.Mesh(b.build(), envMaterial({ detail: false, side: THREE.DoubleSide }))
  mesh.castShadow = true
  return mesh
}
