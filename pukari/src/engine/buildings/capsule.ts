/** The catch capsule, and the glitter of things that lie about. */
import { Builder, matrix } from '../geometry.ts'
import { THREE } from '../three.ts'

/** A pill along x: `top` colours one half, the other is dark. */
export function ballModel(top = 0xe9523f, size = 0.35): THREE.Group {
  const r = 0.8 * size
  const half = 0.55 * size
  const b = new Builder()
  for (const side of [-1, 1]) {
    const colour = side > 0 ? top : 0x2e3446
    const turn = (-side * Math.PI) / 2
    const tube = new THREE.CylinderGeometry(r, r, half, 16, 1, true)
    b.add(tube, colour, matrix((side * half) / 2, 0, 0, 0, 0, turn))
    const end = new THREE.SphereGeometry(r, 16, 8, 0, 2 * Math.PI, 0, Math.PI / 2)
    b.add(end, colour, matrix(side * half, 0, 0, 0, 0, turn))
    const ring = new THREE.TorusGeometry(0.78 * r, 0.07 * r, 6, 18)
    b.add(ring, 0xdfe6ee, matrix(side * (half + 0.62 * r), 0, 0, 0, Math.PI / 2))
  }
  const shell = new THREE.Mesh(b.build(), new THREE.MeshPhongMaterial({ vertexColors: true, shininess: 90 }))
  shell.castShadow = true
  const seam = new THREE.TorusGeometry(1.03 * r, 0.11 * r, 8, 24).rotateY(Math.PI / 2)
  return new THREE.Group().add(shell, new THREE.Mesh(seam, new THREE.MeshBasicMaterial({ color: 0xd4f8ff })))
}

export function sparkle(color = 0xfff2a0): THREE.Sprite {
  const material = new THREE.SpriteMaterial({
    color,
    opacity: 0.9,
    transparent: true,
    depthWrite: false,
    blending: THREE.AdditiveBlending,
  })
  return new THREE.Sprite(material)
}
