/** The shine around a creature that has reached its star stage. */
import { markShared } from '../../engine/dispose.ts'
import { glowMaterial } from '../../engine/materials.ts'
import { THREE } from '../../engine/three.ts'
import type { StageModel } from './actors.ts'

const NAME = 'sternstufe'

let shape: THREE.SphereGeometry | undefined
let light: THREE.MeshBasicMaterial | undefined

/** One that is not `visible` keeps the shader until it is needed. */
export function starlight(visible = true): THREE.Mesh {
  shape ??= markShared(new THREE.SphereGeometry(1.1, 24, 16))
  light ??= markShared(glowMaterial(0xffe27a, 0.18))
  const mesh = new THREE.Mesh(shape, light)
  mesh.name = NAME
  mesh.visible = visible
  return mesh
}

/** It moves with the creature, whatever its size. */
export function wrapInStarlight({ c, scale }: StageModel): void {
  if (c.root.getObjectByName(NAME)) return
  const aura = starlight()
  aura.position.y = 0.9 / scale
  aura.scale.set(1, 1.15, 1).divideScalar(scale)
  c.root.add(aura)
}
