/** A figure with bones, as one mesh that leaves out what nobody sees. */
import { THREE } from '../three.ts'
import type { ModelFile } from './file.ts'
import type { Skin } from './skin.ts'

/** Metres from the camera beyond which a figure goes without its dark edge, and then without its finer shapes. */
const EDGE_REACH = 20
const FINE_REACH = 24

export class SkinMesh extends THREE.SkinnedMesh<Skin, THREE.MeshToonMaterial> {
  readonly #hasEdge: boolean

  constructor(skin: Skin, material: THREE.MeshToonMaterial, hasEdge: boolean) {
    super(skin, material)
    this.#hasEdge = hasEdge
    this.castShadow = true
  }

  override onBeforeRender(_renderer: unknown, _scene: unknown, camera: THREE.Camera): void {
    const { coarse, fine, edge } = this.geometry
    const [here, there] = [this.matrixWorld.elements, camera.matrixWorld.elements]
    const away = Math.hypot(here[12]! - there[12]!, here[13]! - there[13]!, here[14]! - there[14]!)
    if (away > FINE_REACH) this.geometry.setDrawRange(0, coarse)
    else this.geometry.setDrawRange(coarse, this.#hasEdge && away < EDGE_REACH ? fine + edge : fine)
  }

  override onBeforeShadow(): void {
    this.geometry.setDrawRange(0, this.geometry.coarse)
  }
}

/** The skin on bones of its own, in the file's own size. */
export function makeFigure(
  { scene, box }: ModelFile,
  skin: Skin,
  material: THREE.MeshToonMaterial,
  hasEdge: boolean,
): THREE.Object3D {
  const figure = new THREE.Group()
  for (const child of scene.children) if (!(child instanceof THREE.Mesh)) figure.add(child.clone())
  const { bones, boneInverses } = skeletonOf(scene)
  const own = new Map<string, THREE.Bone>()
  figure.traverse(object => own.set(object.name, object as THREE.Bone))
  const mesh = new SkinMesh(skin, material, hasEdge)
  mesh.bind(
    new THREE.Skeleton(
      bones.map(bone => own.get(bone.name) ?? bone),
      boneInverses,
    ),
    mesh.matrix,
  )
  // wide enough for every leap and fall, so that the library can tell when the figure is out of view
  const size = box.getSize(new THREE.Vector3())
  mesh.boundingSphere = new THREE.Sphere(box.getCenter(new THREE.Vector3()), 0.9 * size.length())
  figure.add(mesh)
  return figure
}

export function skeletonOf(scene: THREE.Object3D): THREE.Skeleton {
  let skeleton: THREE.Skeleton | undefined
  scene.traverse(object => {
    if (object instanceof THREE.SkinnedMesh) skeleton ??= object.skeleton
  })
  if (!skeleton) throw new Error('The model has no bones')
  return skeleton
}
