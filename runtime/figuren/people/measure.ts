/** Takes a body's measures in its rest pose, once for all figures that have it. */
import type {
  Box3,
  BufferAttribute,
  BufferGeometry,
  Color,
  InterleavedBufferAttribute,
  Matrix4,
  MeshStandardMaterial,
  Object3D,
  SkinnedMesh,
  Vector3,
} from 'three'
import type { Three } from './three.ts'

export interface Measures {
  /** From the positions that the file stores to metres in the rest pose. */
  rest: Matrix4
  /** Height of the highest point. */
  H: number
  head: Box3
  /** Mean skin of the body's picture. */
  skin: Color
  neck: Vector3
  /** Metres in the rest pose, three numbers a point. */
  places: Float32Array
  /** Triangles of head and neck. */
  headTriangles: number[]
  /** Takes places into the frame of the head bone. */
  toHeadBone: Matrix4
  /** By style. */
  shells: Map<string, BufferGeometry>
}

type Debugging = { FIG_DEBUG?: boolean }
export const isDebugging = (): boolean => Boolean((globalThis as Debugging).FIG_DEBUG)

export const isBody = (node: Object3D): node is SkinnedMesh<BufferGeometry, MeshStandardMaterial> => {
  const { isSkinnedMesh, material } = node as SkinnedMesh
  return isSkinnedMesh && !Array.isArray(material) && /superhero/i.test(material.name)
}

export function measure(three: Three, name: string, scene: Object3D, srgb: boolean): Measures {
  scene.updateMatrixWorld(true)
  let found: SkinnedMesh<BufferGeometry, MeshStandardMaterial> | undefined
  scene.traverse(node => {
    if (isBody(node)) found = node
  })
  if (!found) throw new Error(`${name} has no body.`)
  const { skeleton, bindMatrix, geometry, material } = found

  const [first] = skeleton.bones
  const rest = first!.matrixWorld.clone().multiply(skeleton.boneInverses[0]!).multiply(bindMatrix)
  const bone = (...names: string[]) => names.map(each => scene.getObjectByName(each)).find(Boolean)
  const neck = (bone('neck_01') ?? first!).getWorldPosition(new three.Vector3())
  const places = placesOf(three, geometry, rest)

  let H = 0
  const head = new three.Box3()
  const point = new three.Vector3()
  for (let i = 0; i < places.length; i += 3) {
    point.fromArray(places, i)
    H = Math.max(H, point.y)
    if (point.y > neck.y + 0.06 && Math.abs(point.x) < 0.14) head.expandByPoint(point)
  }

  const toHeadBone = new three.Matrix4()
  const headBone = bone('Head', 'head')
  if (headBone) toHeadBone.copy(headBone.matrixWorld).invert()
  const skin = meanSkin(three, material, srgb)
  if (isDebugging())
    console.log('fig', name, H.toFixed(3), JSON.stringify([head.min, head.max]), skin.getHexString())
  const headTriangles = trianglesOfHead(geometry, places, neck.y)
  return { rest, H, head, skin, neck, places, headTriangles, toHeadBone, shells: new Map() }
}

function placesOf(three: Three, geometry: BufferGeometry, rest: Matrix4): Float32Array {
  const stored = geometry.getAttribute('position')
  const unit = unitOf(stored)
  const places = new Float32Array(stored.count * 3)
  const point = new three.Vector3()
  for (let i = 0; i < stored.count; i++) {
    point
      .fromBufferAttribute(stored, i)
      .multiplyScalar(unit)
      .applyMatrix4(rest)
      .toArray(places, i * 3)
  }
  return places
}

/** Older versions of the library hand out compact positions as the whole numbers that they are stored as. */
function unitOf(positions: BufferAttribute | InterleavedBufferAttribute): number {
  if (!positions.normalized) return 1
  const storedX = (i: number) =>
    'data' in positions
      ? positions.data.array[i * positions.data.stride + positions.offset]!
      : positions.array[i * positions.itemSize]!
  for (let i = 0; i < positions.count; i++) {
    const x = storedX(i)
    if (x !== 0) return positions.getX(i) === x ? 1 / 32767 : 1
  }
  return 1
}

function trianglesOfHead({ index }: BufferGeometry, places: Float32Array, neck: number): number[] {
  const triangles: number[] = []
  const isHigh = (at: number) => places[at * 3 + 1]! > neck - 0.12
  for (let i = 0; i < (index?.count ?? 0); i += 3) {
    const [a, b, c] = [index!.getX(i), index!.getX(i + 1), index!.getX(i + 2)]
    if (isHigh(a) && isHigh(b) && isHigh(c) && Math.abs(places[a * 3]!) < 0.16) triangles.push(a, b, c)
  }
  return triangles
}

/** Leaves out the dark underwear. */
function meanSkin(three: Three, { map }: MeshStandardMaterial, srgb: boolean): Color {
  const mean = new three.Color()
  mean.r = 0.78
  mean.g = 0.55
  mean.b = 0.42
  const side = 32
  try {
    const canvas = document.createElement('canvas')
    canvas.width = side
    canvas.height = side
    const context = canvas.getContext('2d')!
    context.drawImage(map!.image as CanvasImageSource, 0, 0, side, side)
    const { data } = context.getImageData(0, 0, side, side)
    const sum = [0, 0, 0]
    let count = 0
    for (let i = 0; i < data.length; i += 4) {
      const pixel = [data[i]!, data[i + 1]!, data[i + 2]!]
      if (pixel[0]! + pixel[1]! + pixel[2]! <= 240) continue
      for (const channel of [0, 1, 2]) sum[channel]! += pixel[channel]!
      count++
    }
    if (count > 0) {
      mean.r = sum[0]! / count / 255
      mean.g = sum[1]! / count / 255
      mean.b = sum[2]! / count / 255
      if (srgb) mean.convertSRGBToLinear()
    }
  } catch {
    // without a page there is nothing to read pictures with
  }
  return mean
}
