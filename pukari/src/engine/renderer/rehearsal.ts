/**
 * Draws a single point of everything that a scene can show, so that no later frame has to build a shader or send a
 * texture to the graphics card. The library builds shaders ahead, but not those of shadows, and it sends textures only
 * with the first picture that shows them.
 */
import { THREE } from '../three.ts'

/** Only what takes part in a rehearsal is seen on this layer. */
const STAGE = 30

export function rehearse(renderer: THREE.WebGLRenderer, scene: THREE.Object3D, camera: THREE.Camera): void {
  const cast = new THREE.Group()
  const known = new Set<string>()
  scene.traverse(object => {
    // lights are part of every shader
    if (object instanceof THREE.Light) object.layers.enable(STAGE)
    for (const material of [(object as Partial<THREE.Mesh>).material ?? []].flat()) {
      const key = [material.id, object.type, object.castShadow, looksOf(object)].join()
      if (known.has(key)) continue
      known.add(key)
      const understudy = understudyFor(object, material)
      if (understudy?.castShadow) cast.add(other(understudy))
      if (understudy) cast.add(understudy)
    }
  })
  for (const understudy of cast.children) {
    understudy.layers.set(STAGE)
    understudy.frustumCulled = false
  }

  const eye = camera.clone()
  eye.layers.set(STAGE)
  const target = new THREE.WebGLRenderTarget(1, 1)
  scene.add(cast)
  try {
    renderer.setRenderTarget(target)
    renderer.render(scene, eye)
  } finally {
    renderer.setRenderTarget(null)
    scene.remove(cast)
    target.dispose()
    for (const understudy of cast.children) free(understudy)
  }
}

const matte = new THREE.MeshBasicMaterial()

/**
 * All shadows share one material, whose shader the library looks at anew only for another kind of object. One of
 * another kind before each of them makes sure that all their shaders are built.
 */
function other(understudy: THREE.Object3D): THREE.Object3D {
  const geometry = new THREE.BufferGeometry()
  for (const name of ['position', 'skinIndex', 'skinWeight']) {
    geometry.setAttribute(name, new THREE.BufferAttribute(new Float32Array(12), 4))
  }
  const Kind = understudy instanceof THREE.SkinnedMesh ? THREE.Mesh : THREE.SkinnedMesh
  const mesh = new Kind(geometry, matte)
  if (mesh instanceof THREE.SkinnedMesh) mesh.bind(new THREE.Skeleton([new THREE.Bone()]))
  mesh.castShadow = true
  return mesh
}

/** What of an object's shape makes a difference to its shader. */
function looksOf(object: THREE.Object3D): string {
  const { geometry, instanceColor } = object as Partial<THREE.InstancedMesh>
  const parts = Object.entries(geometry?.attributes ?? {}).map(([name, { itemSize }]) => name + itemSize)
  return [...parts, Boolean(instanceColor)].join()
}

function understudyFor(object: THREE.Object3D, material: THREE.Material): THREE.Object3D | undefined {
  if (object instanceof THREE.Sprite) return new THREE.Sprite(material as THREE.SpriteMaterial)
  if (object instanceof THREE.Points) return new THREE.Points(pointOf(object.geometry), material)
  if (!(object instanceof THREE.Mesh)) return
  const mesh = meshLike(object, material)
  mesh.castShadow = object.castShadow
  mesh.receiveShadow = object.receiveShadow
  if (object.customDepthMaterial) mesh.customDepthMaterial = object.customDepthMaterial
  return mesh
}

function meshLike(object: THREE.Mesh, material: THREE.Material): THREE.Mesh {
  const geometry = pointOf(object.geometry)
  if (object instanceof THREE.InstancedMesh) {
    const mesh = new THREE.InstancedMesh(geometry, material, 1)
    if (object.instanceColor) mesh.setColorAt(0, new THREE.Color())
    return mesh
  }
  if (!(object instanceof THREE.SkinnedMesh)) return new THREE.Mesh(geometry, material)
  const mesh = new THREE.SkinnedMesh(geometry, material)
  mesh.bind(new THREE.Skeleton([new THREE.Bone()]))
  return mesh
}

/** One triangle without extent that has all that the shape's corners have. */
function pointOf({ attributes }: THREE.BufferGeometry): THREE.BufferGeometry {
  const point = new THREE.BufferGeometry()
  for (const [name, { array, itemSize, normalized }] of Object.entries(attributes)) {
    const values = new (array.constructor as new (length: number) => THREE.TypedArray)(3 * itemSize)
    point.setAttribute(name, new THREE.BufferAttribute(values, itemSize, normalized))
  }
  return point
}

/** Its material belongs to somebody else. */
function free(understudy: THREE.Object3D): void {
  if (understudy instanceof THREE.Sprite) return
  ;(understudy as THREE.Mesh).geometry.dispose()
  if (understudy instanceof THREE.InstancedMesh) understudy.dispose()
  if (understudy instanceof THREE.SkinnedMesh) understudy.skeleton.dispose()
}
