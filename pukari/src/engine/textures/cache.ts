/** Keeps textures that are needed again. */
import { markShared } from '../dispose.ts'

const textures = new Map<string, THREE.Texture>()

/** The texture of that key, made once and shared by all scenes. */
export function cached<T extends THREE.Texture>(key: string, make: () => T): T {
  const known = textures.get(key)
  if (known) return known as T
  const texture = markShared(make())
  textures.set(key, texture)
  return texture
}
