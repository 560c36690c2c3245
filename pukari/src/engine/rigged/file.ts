/** Files with figures and things: each is loaded once and kept for all who show it. */
import { assetUrl } from '../../core/assets.ts'
import { type Download, downloads, type Urgency } from '../../core/downloads.ts'
import { fetchFile } from '../../core/fetch-file.ts'
import { markShared } from '../dispose.ts'
import { THREE } from '../three.ts'

export interface ModelFile {
  /** Never shown itself. */
  readonly scene: THREE.Object3D
  readonly clips: readonly THREE.AnimationClip[]
  /** Around the figure at rest. */
  readonly box: THREE.Box3
}

const files = new Map<string, Download<ModelFile>>()
const arrived = new Map<string, ModelFile>()

function fileAt(path: string): Download<ModelFile> {
  const known = files.get(path)
  if (known) return known
  const file = downloads.add(() => readFile(assetUrl(path)))
  files.set(path, file)
  void file.arrival.then(it => arrived.set(path, it))
  return file
}

/** `path` lies below the game's assets. It fails when the file doesn't come now; `arrivalOf` tells when it does. */
export const loadFile = (path: string, urgency: Urgency = 'soon'): Promise<ModelFile> =>
  fileAt(path).ask(urgency)

/** Settles when a file that somebody has asked for is here, however often it has to be tried. */
export const arrivalOf = (path: string): Promise<ModelFile> => fileAt(path).arrival

/** The file if it has come. */
export const loadedFile = (path: string): ModelFile | undefined => arrived.get(path)

/** Reads a file that nobody else asks for. */
export async function readFile(address: string): Promise<ModelFile> {
  if (!THREE.GLTFLoader) throw new Error('The glTF loader is missing')
  const file = await fetchFile(address)
  const folder = THREE.LoaderUtils.extractUrlBase(address)
  const { scene, animations } = await new THREE.GLTFLoader().parseAsync(await file.arrayBuffer(), folder)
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
