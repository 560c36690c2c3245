/** Materials that all scenes share. */
import { markShared } from '../dispose.ts'

const materials = new Map<string, THREE.Material>()

/** The material of that name and those settings, made once and shared by all scenes. */
export function cachedMaterial<T extends THREE.Material>(name: string, settings: object, make: () => T): T {
  const key = name + JSON.stringify(settings)
  const known = materials.get(key)
  if (known) return known as T
  const material = markShared(make())
  materials.set(key, material)
  return material
}
