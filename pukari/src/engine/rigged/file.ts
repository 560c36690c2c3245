/** Files with figures and things: each is loaded once and kept for all who show it. */
import { assetUrl } from '../../core/assets.ts'
import { markShared } from '../dispose.ts'
import { THREE } from '../three.ts'

export interface ModelFile {
  /** Never shown itself. */
  readonly scene: THREE.Object3D
  readonly clips: readonly THREE.AnimationClip[]
  /** Around the figure at rest. */
  readonly box: THREE.Box3
}

const pending = new Map<string, Promise<ModelFile>>()
const arrived = new Map<string, ModelFile>()

/** `path` lies below the game's assets. A file that failed is asked for again the next time. */
export function loadFile(path: string): Promise<ModelFile> {
  const known = pending.get(path)
  if (known) return known
  const loading = readFile(assetUrl(path))
  pending.set(path, loading)
  loading.then(
    file => arrived.set(path, file),
    () => pending.delete(path),
  )
  return loading
}

/** The file if it has come. */
export const loadedFile = (path: string): ModelFile | undefined => arrived.get(path)

/** Reads a file that nobody else asks for. */
export async function readFile(address: string): Promise<ModelFile> {
  if (!THREE.GLTFLoader) throw new Error('The glTF loader is missing')
  const { scene, animations } = await new THREE.GLTFLoader().loadAsync(address)
  scene.updateMatrixWorld(true)
  for (const { geometry, material } of meshesOf(scene)) {
    markShared(geometry)
    const { map } = markShared(material)
    if (!map) continue
    markShared(map)
    // its colours are meant to be seen as they are written
    map.colorSpace = THREE.NoColorSpace
  }
  return { scene, clips: animations, box: new THREE.Box3().setFromObject(scene) }
}

type FileMesh = THREE.Mesh<THREE.BufferGeometry, THREE.MeshStandardMaterial>

export function meshesOf(root: THREE.Object3D): FileMesh[] {
  const meshes: FileMesh[] = []
  root.traverse(object => {
    if (object instanceof THREE.Mesh) meshes.push(object)
  })
  return meshes
}
