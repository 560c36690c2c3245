/** Painted signs and emblems, which keep their colours in any light. */
import { THREE } from '../three.ts'

/** A picture facing +z. */
export function picture(map: THREE.Texture, shape: THREE.BufferGeometry): THREE.Mesh {
  return new THREE.Mesh(shape, new THREE.MeshBasicMaterial({ map, alphaTest: 0.5 }))
}

/** Two faces back to back, so that a text reads the right way round from both sides. */
export function twoFaced(w: number, h: number, thickness: number): THREE.BufferGeometry {
  const front = new THREE.PlaneGeometry(w, h).toNonIndexed().translate(0, 0, thickness / 2)
  const back = front.clone().rotateY(Math.PI)
  const both = new THREE.BufferGeometry()
  for (const name of ['position', 'normal', 'uv'] as const) {
    const { array, itemSize } = front.getAttribute(name)
    const values = new Float32Array([...array, ...back.getAttribute(name).array])
    both.setAttribute(name, new THREE.BufferAttribute(values, itemSize))
  }
  front.dispose()
  back.dispose()
  return both
}
