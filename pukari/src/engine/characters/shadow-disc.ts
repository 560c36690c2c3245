/** The soft dark spot that keeps a figure on the ground, also where no shadows are drawn. */
import { THREE } from '../three.ts'

export function shadowDisc(radius: number): THREE.Mesh {
  const material = new THREE.MeshBasicMaterial({
    color: 0x000000,
    opacity: 0.22,
    transparent: true,
    depthWrite: false,
  })
  const disc = new THREE.Mesh(new THREE.CircleGeometry(radius, 16), material)
  disc.rotation.x = -Math.PI / 2
  disc.position.y = 0.03
  disc.renderOrder = -1
  return disc
}
