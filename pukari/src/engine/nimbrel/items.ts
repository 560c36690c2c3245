/** Weapons and shields. */
import type { Urgency } from '../../core/downloads.ts'
import { markShared } from '../dispose.ts'
import { modernToon } from '../materials/toon.ts'
import { loadFile, meshesOf } from '../rigged/file.ts'
import { THREE } from '../three.ts'

export const loadItemFile = (name: string, urgency?: Urgency) => loadFile(`nimbrel/${name}.gltf`, urgency)

const shaded = new WeakSet<THREE.Object3D>()

/** A copy of the item to hang up somewhere; it fails where there is none of that name. */
export async function loadItem(name: string): Promise<THREE.Object3D> {
  const { scene } = await loadItemFile(name, 'ahead')
  if (!shaded.has(scene)) {
    shaded.add(scene)
    for (const mesh of meshesOf(scene)) {
      const { map } = mesh.material
      const material = modernToon(new THREE.MeshToonMaterial({ map }), LIGHT)
      Object.assign(mesh, { material: markShared(material), castShadow: true })
    }
  }
  return scene.clone()
}

export const LIGHT = { rim: 0.22, sheen: 0.1 }
