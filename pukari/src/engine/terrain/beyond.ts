/** What one sees of the next region through a gate: the land before the gate, mirrored, and a hill that ends it. */
import { smoothstep } from '../../core/noise.ts'
import { HALF, heightAt, type Layout, SIZE, type Spot } from '../../logic/layout.ts'
import { THREE } from '../three.ts'

/** Metres to each side of the road, and away from the region's edge. */
const WIDTH = 42
const DEPTH = 62
const STEP = 2.5

/** Where a spot before the gate is mirrored to, with the height of the ground there; none where nothing is shown. */
export function beyondGate(L: Layout, { x, z }: Spot): (Spot & { y: number }) | undefined {
  const end = Math.sign(z)
  const out = HALF - Math.abs(z)
  if (out < 0 || out > DEPTH || Math.abs(x) > WIDTH || !L.gates.some(gate => gate.z * end > 0)) return
  return { x, y: heightAt(L, x, z) + hill(x, out), z: end * (HALF + out) }
}

const hill = (x: number, out: number) => smoothstep(26, DEPTH, out) * (11 + 3 * Math.sin(0.11 * x))

export function landBehindGates(L: Layout): THREE.BufferGeometry[] {
  if (L.cfg.water === 'clouds') return []
  return L.gates.map(gate => mirrored(L, Math.sign(gate.z)))
}

function mirrored(L: Layout, end: number): THREE.BufferGeometry {
  const columns = Math.round((2 * WIDTH) / STEP)
  const rows = Math.round(DEPTH / STEP)
  const plane = new THREE.PlaneGeometry(2 * WIDTH, rows * STEP, columns, rows).rotateX(-Math.PI / 2)
  const position = plane.getAttribute('position')
  const uv = plane.getAttribute('uv')
  for (let i = 0; i < position.count; i++) {
    const x = end * position.getX(i)
    const out = position.getZ(i) + (rows * STEP) / 2
    const before = end * (HALF - out)
    // the first row lies under the region's edge, whose corners stand closer together
    const y = heightAt(L, x, before) + hill(x, out) - (out === 0 ? 0.4 : 0)
    position.setXYZ(i, x, y, end * (HALF + out - (out === 0 ? 0.6 : 0)))
    uv.setXY(i, (x + HALF) / SIZE, 1 - (before + HALF) / SIZE)
  }
  plane.computeVertexNormals()
  plane.setAttribute('shore', new THREE.Float32BufferAttribute(new Float32Array(position.count).fill(50), 1))
  return plane
}
