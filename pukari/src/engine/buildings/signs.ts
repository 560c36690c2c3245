/** Painted signs and emblems, which keep their colours in any light. */
import { type Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'

/** A picture facing +z. */
export function picture(map: THREE.Texture, shape: THREE.BufferGeometry): THREE.Mesh {
  return new THREE.Mesh(shape, new THREE.MeshBasicMaterial({ map, alphaTest: 0.5 }))
}

/** A painted plate facing +z, on a board with a frame that joins `b`. */
export function sign(
  b: Builder,
  frame: number,
  map: THREE.Texture,
  w: number,
  h: number,
  x: number,
  y: number,
  z: number,
): THREE.Mesh {
  b.box(w + 0.16, h + 0.16, 0.1, frame, x, y, z - 0.07)
  const plate = picture(map, new THREE.PlaneGeometry(w, h))
  plate.position.set(x, y, z)
  return plate
}

/** A round emblem facing +z, in a ring that joins `b`. */
export function medallion(
  b: Builder,
  ring: number,
  map: THREE.Texture,
  r: number,
  x: number,
  y: number,
  z: number,
): THREE.Mesh {
  const rim = new THREE.CylinderGeometry(r + 0.16, r + 0.16, 0.16, 24).rotateX(Math.PI / 2)
  b.add(rim, ring, matrix(x, y, z - 0.09))
  const plate = picture(map, new THREE.CircleGeometry(r, 24))
  plate.position.set(x, y, z)
  return plate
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
