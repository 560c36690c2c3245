/** The sky, light and camera around what the viewer shows. */
import { globalUniforms } from '../../engine/materials.ts'
import type { GradeName } from '../../engine/post.ts'
import { Renderer } from '../../engine/renderer.ts'
import { Sky } from '../../engine/sky.ts'
import { THREE } from '../../engine/three.ts'

export interface Stage {
  scene: THREE.Scene
  camera: THREE.PerspectiveCamera
  renderer: Renderer
  sky: Sky
  grade: GradeName
  /** Called in each frame with the time that has passed, in seconds. */
  moving: ((dt: number) => void)[]
  info: HTMLElement
}

/** Builds what it shows into the stage's scene. */
export type Exhibit = (stage: Stage, query: URLSearchParams) => void | Promise<void>

/** The sky above exhibits that aren't a region. */
const FAIR = { sky: [0x7fc4ec, 0xe7f6ff], fog: 0xcfeaf2, grass: 0x6fb35a } as const

export function makeStage(canvas: HTMLCanvasElement, query: URLSearchParams, info: HTMLElement): Stage {
  const renderer = new Renderer(canvas, query.get('q') ?? 'medium')
  const { drawDistance } = renderer.profile
  const scene = new THREE.Scene()
  scene.fog = new THREE.Fog(0xcfeaf2, 0.45 * drawDistance, 1.25 * drawDistance)

  const [x = 0, y = 0, z = 0, ...at] = (query.get('cam') ?? '0,30,70,0,0,10').split(',').map(Number)
  const target = new THREE.Vector3(...at)
  const camera = new THREE.PerspectiveCamera(50, 1, 0.1, 800)
  camera.position.set(x, y, z)
  camera.lookAt(target)
  renderer.onResize = (width, height) => {
    camera.aspect = width / height
    camera.updateProjectionMatrix()
  }
  renderer.resize()

  const sky = new Sky(scene, renderer.profile)
  sky.setPalette(FAIR)
  sky.setWeather(query.get('weather'))

  const stage: Stage = { scene, camera, renderer, sky, grade: 'day', moving: [], info }
  const minutes = Number(query.get('time') ?? 600)
  let last = performance.now()
  renderer.renderer.setAnimationLoop(now => {
    const dt = Math.min(0.05, (now - last) / 1000)
    last = now
    globalUniforms.uTime.value += dt
    for (const move of stage.moving) move(dt)
    sky.update(dt, minutes, target, camera)
    renderer.adapt(dt)
    renderer.render(scene, camera, stage.grade)
  })
  return stage
}

/** Level grass to stand things on. */
export function layGround(scene: THREE.Scene): void {
  const ground = new THREE.Mesh(
    new THREE.PlaneGeometry(200, 200).rotateX(-Math.PI / 2),
    new THREE.MeshLambertMaterial({ color: 0x7fbf6a }),
  )
  ground.receiveShadow = true
  scene.add(ground)
}

/** Milliseconds that a figure's file may take. */
const PATIENCE = 20_000

/** Figures made from files stay empty until these have come. */
export async function arrival({ root }: { root: THREE.Object3D }): Promise<void> {
  const isThere = () => {
    let meshes = 0
    root.traverse(object => {
      if (object instanceof THREE.Mesh) meshes++
    })
    return meshes > 0
  }
  for (const end = performance.now() + PATIENCE; !isThere(); ) {
    if (performance.now() > end) throw new Error(`${root.name} stayed empty`)
    await new Promise(resolve => setTimeout(resolve, 50))
  }
}
