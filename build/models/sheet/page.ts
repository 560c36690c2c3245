/** Runs in the browser: renders one picture after the other and puts them on a sheet. */
import {
  AnimationMixer,
  Box3,
  CircleGeometry,
  ColorManagement,
  DirectionalLight,
  HemisphereLight,
  LinearSRGBColorSpace,
  LoopOnce,
  Mesh,
  MeshBasicMaterial,
  PerspectiveCamera,
  Scene,
  Vector3,
  WebGLRenderer,
} from 'three'
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import type { Costume } from './costumes.ts'
import { dress } from './look.ts'
import { dressAsTrainer } from './trainer.ts'

export interface Shown {
  address: string
  costume?: Costume
  /** Files of what the right and the left hand hold. */
  hands: string[]
}
export interface Picture {
  /** Index into the files. */
  file: number
  label: string
  /** Where the viewer stands: degrees round the figure, 0 in front of it. */
  turn: number
  clip?: string
  moment?: number
  /** As it looks across a field. */
  isFar?: boolean
  /** The head alone. */
  isClose?: boolean
}
export interface Request {
  files: Shown[]
  /** Files whose clips fit all figures. */
  clipFiles: string[]
  /** Row by row; null leaves a gap. */
  pictures: (Picture | null)[]
  columns: number
  /** Edge of a picture in pixels. */
  size: number
  /** Degrees of the colour circle, to see an evolved form. */
  hue?: number
}

ColorManagement.enabled = false

async function load({ address, costume, hands }: Shown, hue?: number): Promise<GLTF> {
  const gltf = await new GLTFLoader().loadAsync(address)
  gltf.scene.updateMatrixWorld(true)
  const box = new Box3().setFromObject(gltf.scene)
  const scale = 1.25 / (box.max.y - box.min.y)
  const centre = box.getCenter(new Vector3())
  if (costume) dressAsTrainer(gltf.scene, costume)
  for (const [i, item] of hands.entries()) {
    const { scene } = await new GLTFLoader().loadAsync(item)
    gltf.scene.getObjectByName(i === 0 ? 'handslotr' : 'handslotl')!.add(scene)
  }
  gltf.scene.scale.setScalar(scale)
  gltf.scene.position.set(-centre.x * scale, -box.min.y * scale, -centre.z * scale)
  dress(gltf.scene, hue)
  return gltf
}

async function draw({ files, clipFiles, pictures, columns, size, hue }: Request): Promise<string> {
  const figures = await Promise.all(files.map(file => load(file, hue)))
  const rigs = await Promise.all(clipFiles.map(file => new GLTFLoader().loadAsync(file)))
  const common = rigs.flatMap(({ animations }) => animations)
  const renderer = new WebGLRenderer({ antialias: true, preserveDrawingBuffer: true })
  renderer.outputColorSpace = LinearSRGBColorSpace
  renderer.setPixelRatio(1)
  renderer.setSize(size, size)
  renderer.setClearColor(0xcfd6dc)
  const scene = new Scene()
  scene.add(new HemisphereLight(0xffffff, 0x9aa6b8, 0.75 * Math.PI))
  const sun = new DirectionalLight(0xffffff, 0.55 * Math.PI)
  const shadow = new Mesh(
    new CircleGeometry(0.55, 40).rotateX(-Math.PI / 2),
    new MeshBasicMaterial({ color: 0, transparent: true, opacity: 0.14 }),
  )
  scene.add(sun, shadow)

  const sheet = document.createElement('canvas')
  sheet.width = columns * size
  sheet.height = Math.ceil(pictures.length / columns) * size
  const paper = sheet.getContext('2d')!
  paper.font = `${Math.round(size / 18)}px sans-serif`
  paper.fillStyle = '#333'

  for (const [i, picture] of pictures.entries()) {
    if (!picture) continue
    const { file, label, turn, clip, moment = 0, isFar, isClose } = picture
    const figure = figures[file]!
    const mixer = new AnimationMixer(figure.scene)
    const animation = [...figure.animations, ...common].find(({ name }) => name === clip)
    if (animation) {
      const action = mixer.clipAction(animation).setLoop(LoopOnce, 1)
      action.clampWhenFinished = true
      action.play()
      mixer.setTime(animation.duration * moment)
    }
    const camera = new PerspectiveCamera(32, 1, 0.1, 100)
    const angle = (turn * Math.PI) / 180
    const away = isFar ? 30 : isClose ? 1.25 : clip ? 3.7 : 2.9
    camera.position.set(Math.sin(angle) * away, isFar ? 3 : isClose ? 1.1 : 1.3, Math.cos(angle) * away)
    camera.lookAt(0, isClose ? 0.98 : clip ? 0.72 : 0.62, 0)
    // the light stays at the viewer's left shoulder, so that every view shows the same modelling
    sun.position.set(Math.sin(angle + 0.6) * 4, 4, Math.cos(angle + 0.6) * 4)
    scene.add(figure.scene)
    renderer.render(scene, camera)
    scene.remove(figure.scene)
    mixer.stopAllAction()
    const [x, y] = [(i % columns) * size, Math.floor(i / columns) * size]
    paper.drawImage(renderer.domElement, x, y)
    paper.fillText(label, x + size / 30, y + size / 14)
  }
  return sheet.toDataURL('image/png')
}

Object.assign(globalThis, { draw })
