/** Light, camera and shadow of figures in menus. */
import { THREE } from '../three.ts'

/** An empty stage, lit as all menus are. */
export function litScene(): THREE.Scene {
  const scene = new THREE.Scene()
  const sun = new THREE.DirectionalLight(0xffffff, 0.55)
  sun.position.set(2, 4, 3)
  scene.add(new THREE.HemisphereLight(0xffffff, 0x9aa6b8, 0.75), sun)
  return scene
}

export const stageCamera = () => new THREE.PerspectiveCamera(32, 1, 0.1, 50)

/** Steps back until a figure of that height fits; `lookY` is the height that it looks at. */
export function aim(camera: THREE.Camera, height: number, lookY: number): void {
  camera.position.set(0, lookY + 0.35 * height, 2.6 * height + 1.2)
  camera.lookAt(0, 0.95 * lookY, 0)
}

/** A disc of radius 1 that fades towards its rim. */
export function softShadow(): THREE.Mesh {
  const disc = new THREE.CircleGeometry(1, 32).rotateX(-Math.PI / 2)
  const vertices = disc.getAttribute('position').count
  // the first vertex is the middle
  const shades = new Float32Array(vertices * 4)
  shades[3] = 1
  disc.setAttribute('color', new THREE.BufferAttribute(shades, 4))
  const material = new THREE.MeshBasicMaterial({
    vertexColors: true,
    transparent: true,
    opacity: 0.45,
    depthWrite: false,
  })
  return new THREE.Mesh(disc, material)
}
