/** One thing in each material, on a ground of grass, earth and paving. */
import { Builder, lumpy, matrix, roofGeometry, roofSolid } from '../../engine/geometry.ts'
import {
  characterMaterial,
  envMaterial,
  foliageMaterial,
  glowMaterial,
  grassMaterial,
  groundMaterial,
  outlineMaterial,
  toonVertexMaterial,
  waterMaterial,
} from '../../engine/materials.ts'
import { signTexture } from '../../engine/textures.ts'
import { THREE } from '../../engine/three.ts'
import { windowMaterial } from '../../engine/window-material.ts'
import type { Stage } from './stage.ts'

export function showKit({ scene }: Stage): void {
  const place = (geometry: THREE.BufferGeometry, material: THREE.Material, x = 0, y = 0, z = 0) => {
    const mesh = new THREE.Mesh(geometry, material)
    mesh.position.set(x, y, z)
    mesh.castShadow = mesh.receiveShadow = !material.transparent
    scene.add(mesh)
    return mesh
  }
  const flat = (w: number, d: number) => new THREE.PlaneGeometry(w, d, 24, 24).rotateX(-Math.PI / 2)
  const still = (mesh: THREE.Mesh) => {
    mesh.castShadow = false
  }

  still(place(flat(400, 400), groundMaterial(0x7fb35a)))
  still(place(flat(8, 120), groundMaterial(0xb08a5c), -11, 0.02))
  still(place(flat(8, 120), groundMaterial(0xbdb4a4), 11, 0.02))
  place(flat(40, 30), waterMaterial(0x5fb3d6), 34, 0.1, 8)

  for (const [x, z] of [
    [0, -8],
    [-22, -14],
    [22, -16],
  ] as const) {
    const house = new Builder()
      .box(7, 3.4, 6, 0xf3e3c8, 0, 1.7, 0, 0, { shade: 0.2 })
      .box(1.2, 2.2, 0.2, 0x7a4f33, 0, 1.1, 3.05)
      .add(roofSolid(7, 5.8, 2.4), 0xf3e3c8, matrix(0, 3.4))
      .add(roofGeometry(7, 6, 2.5), 0xc8553d, matrix(0, 3.4), { jitter: 0.1 })
    const panes = new Builder()
      .box(1.1, 1.1, 0.1, 0x9fd0ea, -2.2, 2, 3.05)
      .box(1.1, 1.1, 0.1, 0x9fd0ea, 2.2, 2, 3.05)
    place(house.build(), envMaterial(), x, 0, z)
    place(panes.build(), windowMaterial, x, 0, z)
  }

  const tree = new Builder()
    .cyl(0.22, 0.36, 2.6, 0x6e4e36, 0, 1.3, 0, 7, { shade: 0.3 })
    .add(lumpy(new THREE.IcosahedronGeometry(1.9, 2), 0.16), 0x5c9a48, matrix(0, 3.7), { shade: 0.35 })
    .build()
  const blade = new Builder()
    .add(new THREE.ConeGeometry(0.06, 0.5, 3, 1, true), 0x6fb35a, matrix(0, 0.25))
    .build()
  plant(tree, foliageMaterial(), 60, 70, 14)
  plant(blade, grassMaterial(), 400, 24, 0)

  const rock = new Builder().add(lumpy(new THREE.DodecahedronGeometry(1, 1), 0.18, 7), 0x8d8a84).build()
  place(rock, envMaterial({ kind: 'rock', scale: 0.8, strength: 0.4 }), -5, 0.5, 6)
  for (const [i, material] of [characterMaterial(), toonVertexMaterial()].entries()) {
    const ball = new Builder().sphere(0.8, 0xf1845b, 0, 0, 0, 1, 1, 1, 24).build()
    place(ball, material, 2.5 * i - 1, 0.8, 6)
    place(ball, outlineMaterial(), 2.5 * i - 1, 0.8, 6).scale.setScalar(1.04)
  }
  place(new THREE.CylinderGeometry(0.5, 0.9, 6, 16, 1, true), glowMaterial(0xd8b8ff, 0.4), 5.5, 3, 4)
  const sign = new THREE.MeshBasicMaterial({ map: signTexture('Grüße aus Straßenau', { icon: '◉' }) })
  place(new THREE.PlaneGeometry(4, 1), sign, 0, 3.2, -4.8)

  /** Scatters copies, but not within `inner` metres of the middle. */
  function plant(
    geometry: THREE.BufferGeometry,
    material: THREE.Material,
    count: number,
    outer: number,
    inner: number,
  ) {
    const field = new THREE.InstancedMesh(geometry, material, count)
    for (let i = 0; i < count; i++) {
      const angle = 2.39996 * i
      const distance = inner + (outer - inner) * Math.sqrt(i / count)
      field.setMatrixAt(
        i,
        matrix(distance * Math.cos(angle), 0, distance * Math.sin(angle), 0, angle, 0, 0.8 + (i % 5) / 10),
      )
    }
    field.castShadow = field.receiveShadow = true
    scene.add(field)
  }
}
