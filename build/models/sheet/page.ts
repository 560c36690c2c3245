/** Runs in the browser: renders one picture after the other as the game draws its menus, and puts them on a sheet. */
import '../../../lib/three.ts'
import type { NimbrelLook, NimbrelModel } from '../../../pukari/src/engine/characters/look.ts'
import { lookForRole, playerTrainerLook } from '../../../pukari/src/engine/characters.ts'
import { modelSkin } from '../../../pukari/src/engine/creatures/model-skin.ts'
import { dressAdventurer, setHeight } from '../../../pukari/src/engine/nimbrel/body.ts'
import { litScene, softShadow } from '../../../pukari/src/engine/preview/stage.ts'
import { makeFigure } from '../../../pukari/src/engine/rigged/figure.ts'
import { type ModelFile, meshesOf, readFile } from '../../../pukari/src/engine/rigged/file.ts'
import { skinMaterial } from '../../../pukari/src/engine/rigged/material.ts'
import { THREE } from '../../../pukari/src/engine/three.ts'

export interface Shown {
  address: string
  /** An adventurer's model; creatures have none. */
  adventurer?: NimbrelModel
  /** Whom an adventurer dresses as: "player" or the role of a townsperson. Without one he travels. */
  role?: string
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

function lookFor(model: NimbrelModel, role: string): NimbrelLook {
  const look = role === 'player' ? playerTrainerLook('m') : lookForRole(role, 'Ole')
  return { ...(look as NimbrelLook), nimbrel: model }
}

async function load({ address, adventurer, role, hands }: Shown, hue?: number) {
  const file = await readFile(address)
  const items = await Promise.all(hands.map(readFile))
  const figure = adventurer
    ? dressAdventurer(file, role ? lookFor(adventurer, role) : null, items, true)
    : meshesOf(file.scene).some(mesh => mesh instanceof THREE.SkinnedMesh)
      ? creature(file, hue)
      : file.scene
  if (adventurer) setHeight(figure, file, 1.25)
  else {
    const { min, max } = file.box
    const scale = 1.25 / (max.y - min.y)
    figure.scale.setScalar(scale)
    figure.position.set(-0.5 * (min.x + max.x) * scale, -min.y * scale, -0.5 * (min.z + max.z) * scale)
  }
  return { figure, clips: file.clips }
}

function creature(file: ModelFile, hue?: number): THREE.Object3D {
  const material = skinMaterial({ edge: 0.006, sheen: 0.15, glow: hue === undefined ? 0 : 0.12 })
  return makeFigure(file, modelSkin(file, hue, false), material, true)
}

async function draw({ files, clipFiles, pictures, columns, size, hue }: Request): Promise<string> {
  const figures = await Promise.all(files.map(file => load(file, hue)))
  const rigs = await Promise.all(clipFiles.map(readFile))
  const common = rigs.flatMap(({ clips }) => clips)
  const renderer = new THREE.WebGLRenderer({ antialias: true, preserveDrawingBuffer: true })
  renderer.outputColorSpace = THREE.LinearSRGBColorSpace
  renderer.setPixelRatio(1)
  renderer.setSize(size, size)
  renderer.setClearColor(0xcfd6dc)
  const scene = litScene()
  const shadow = softShadow()
  shadow.scale.setScalar(0.6)
  scene.add(shadow)

  const sheet = document.createElement('canvas')
  sheet.width = columns * size
  sheet.height = Math.ceil(pictures.length / columns) * size
  const paper = sheet.getContext('2d')!
  paper.font = `${Math.round(size / 18)}px sans-serif`
  paper.fillStyle = '#333'

  for (const [i, picture] of pictures.entries()) {
    if (!picture) continue
    const { file, label, turn, clip, moment = 0, isFar, isClose } = picture
    const { figure, clips } = figures[file]!
    const mixer = new THREE.AnimationMixer(figure)
    const animation = [...clips, ...common].find(({ name }) => name === clip)
    if (animation) {
      const action = mixer.clipAction(animation).setLoop(THREE.LoopOnce, 1)
      action.clampWhenFinished = true
      action.play()
      mixer.setTime(animation.duration * moment)
    }
    const camera = new THREE.PerspectiveCamera(32, 1, 0.1, 100)
    const away = isFar ? 30 : isClose ? 1.25 : clip ? 3.7 : 2.9
    camera.position.set(0, isFar ? 3 : isClose ? 1.1 : 1.3, away)
    camera.lookAt(0, isClose ? 0.98 : clip ? 0.72 : 0.62, 0)
    // the figure turns and the light stays, so that every view shows the same modelling
    const table = new THREE.Group()
    table.rotation.y = (-turn * Math.PI) / 180
    table.add(figure)
    scene.add(table)
    renderer.render(scene, camera)
    scene.remove(table)
    mixer.stopAllAction()
    const [x, y] = [(i % columns) * size, Math.floor(i / columns) * size]
    paper.drawImage(renderer.domElement, x, y)
    paper.fillText(label, x + size / 30, y + size / 14)
  }
  return sheet.toDataURL('image/png')
}

Object.assign(globalThis, { draw })
