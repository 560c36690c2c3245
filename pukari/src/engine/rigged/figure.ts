/** A figure with bones, as one mesh that leaves out what nobody sees. */
import { THREE } from '../three.ts'
import type { ModelFile } from './file.ts'
import type { Skin } from './skin.ts'

/** Metres up to which a figure is drawn in which detail, and with its dark edge, as seen through the game's usual lens. */
const REACH = { near: 6, middle: 14, edge: 20 }
/** What the projection enlarges by at a field of view of 50°. */
const USUAL_LENS = 2.14

export class SkinMesh extends THREE.SkinnedMesh<Skin, THREE.MeshToonMaterial> {
  readonly #hasEdge: boolean
  readonly #near: number

  constructor(skin: Skin, material: THREE.MeshToonMaterial, hasEdge: boolean, near = REACH.near) {
    super(skin, material)
    this.#hasEdge = hasEdge
    this.#near = near
    this.castShadow = true
  }

  override onBeforeRender(_renderer: unknown, _scene: unknown, camera: THREE.Camera): void {
    const [here, there] = [this.matrixWorld.elements, camera.matrixWorld.elements]
    const lens = camera.projectionMatrix.elements[5]! / USUAL_LENS
    const away = Math.hypot(here[12]! - there[12]!, here[13]! - there[13]!, here[14]! - there[14]!) / lens
    const { start, body, edge } = this.geometry.levels[away < this.#near ? 0 : away < REACH.middle ? 1 : 2]
    this.geometry.setDrawRange(start, this.#hasEdge && away < REACH.edge ? body + edge : body)
  }

  override onBeforeShadow(): void {
    const { start, body } = this.geometry.levels[3]
    this.geometry.setDrawRange(start, body)
  }
}

/** The skin on bones of its own, in the file's own size. */
export function makeFigure(
  { scene, box }: ModelFile,
  skin: Skin,
  material: THREE.MeshToonMaterial,
  hasEdge: boolean,
  near?: number,
): THREE.Object3D {
  const figure = new THREE.Group()
  for (const child of scene.children) if (!(child instanceof THREE.Mesh)) figure.add(child.clone())
  const { bones, boneInverses } = skeletonOf(scene)
  const own = new Map<string, THREE.Bone>()
  figure.traverse(object => own.set(object.name, object as THREE.Bone))
  const mesh = new SkinMesh(skin, material, hasEdge, near)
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

/** Numbers for each corner of a `Skin`. */
const CORNER = { position: 3, normal: 3, color: 4, uv: 2, skinIndex: 4, skinWeight: 4 }

/** Somebody whom nobody sees: with them in a scene, the material's shader is built early and kept. */
export function invisibleFigure(material: THREE.Material): THREE.Object3D {
  const geometry = new THREE.BufferGeometry()
  for (const [name, size] of Object.entries(CORNER)) {
    geometry.setAttribute(name, new THREE.BufferAttribute(new Float32Array(3 * size), size))
  }
  const mesh = new THREE.SkinnedMesh(geometry, material)
  mesh.castShadow = true
  mesh.visible = false
  return mesh
}
