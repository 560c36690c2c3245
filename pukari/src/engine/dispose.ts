/** Frees what a torn-down scene owned. What is cached for reuse carries the mark `shared` and stays. */
import { THREE } from './three.ts'

interface Resource {
  userData: Record<string, unknown>
}

export function markShared<T extends Resource>(resource: T): T {
  resource.userData['shared'] = true
  return resource
}

export interface Freed {
  geometries: number
  materials: number
  textures: number
}

export function disposeTree(root: THREE.Object3D): Freed {
  const geometries = new Set<THREE.BufferGeometry>()
  const materials = new Set<THREE.Material>()
  const textures = new Set<THREE.Texture>()

  root.traverse(object => {
    // instances own buffers and lights own shadow maps, neither of which any material knows
    if (object instanceof THREE.InstancedMesh || object instanceof THREE.Light) object.dispose()
    if (object instanceof THREE.SkinnedMesh) object.skeleton?.dispose()
    const { geometry, material } = object as Partial<THREE.Mesh>
    if (geometry) collect(geometries, geometry)
    for (const one of [material ?? []].flat()) collect(materials, one)
  })
  for (const material of materials) {
    for (const texture of mapsOf(material)) collect(textures, texture)
  }

  for (const resource of [...geometries, ...materials, ...textures]) resource.dispose()
  return { geometries: geometries.size, materials: materials.size, textures: textures.size }
}

/** Takes a creature's or a person's figure out of its scene and frees all that it owned. */
export function freeFigure(figure: { readonly root: THREE.Object3D; dispose?(): void }): void {
  figure.root.removeFromParent()
  figure.dispose?.()
  disposeTree(figure.root)
}

function collect<T extends Resource>(found: Set<T>, resource: T): void {
  if (!resource.userData['shared']) found.add(resource)
}

function mapsOf(material: THREE.Material): THREE.Texture[] {
  const { map, emissiveMap, alphaMap, normalMap } = material as THREE.MeshPhongMaterial
  return [map, emissiveMap, alphaMap, normalMap].filter(texture => texture instanceof THREE.Texture)
}
