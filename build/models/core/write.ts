/** Writes a figure as one glTF file: small numbers where they suffice, and nothing twice. */
import {
  type Accessor,
  Document,
  type Material,
  type Node,
  NodeIO,
  type TypedArray,
} from '@gltf-transform/core'
import { KHRMeshQuantization } from '@gltf-transform/extensions'
import { type BakedClip, offsetOf, restTurn } from './bake.ts'
import type { Mesh } from './mesh.ts'
import { inverse, rotate } from './rotation.ts'
import type { Joint } from './skeleton.ts'
import type { Influence } from './skin.ts'
import { add, scale, type Vec } from './vector.ts'

export interface NamedMesh extends Mesh {
  name: string
  material: string
  /** Missing for things without bones. */
  influences?: Influence[]
  /** Places in the material's picture. */
  coordinates?: number[]
}

export interface FileMaterial {
  name: string
  /** 0xRRGGBB as it shall be seen. */
  colour: number
  /** A PNG file. */
  picture?: Uint8Array
}

export interface Contents {
  materials: readonly FileMaterial[]
  meshes: readonly NamedMesh[]
  joints: readonly Joint[]
  clips: readonly BakedClip[]
  /** Moves everything, bones included, without touching what clips say. */
  shift: Vec
}

const linear = (channel: number): number =>
  channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4

const linearColour = (colour: number): Vec => [
  linear(((colour >> 16) & 255) / 255),
  linear(((colour >> 8) & 255) / 255),
  linear((colour & 255) / 255),
]

const whole = (numbers: readonly number[], most: number) => numbers.map(value => Math.round(value * most))

class Writer {
  readonly doc = new Document()
  readonly #buffer = this.doc.createBuffer()
  readonly #known = new Map<string, Accessor>()

  /** Equal numbers are stored once: most bones rest in most clips. */
  accessor(
    type: 'SCALAR' | 'VEC2' | 'VEC3' | 'VEC4' | 'MAT4',
    array: TypedArray,
    isNormalized = false,
  ): Accessor {
    const key = `${type}${array.constructor.name}${array.length < 400 ? array.join() : this.#known.size}`
    const known = this.#known.get(key)
    if (known) return known
    const made = this.doc
      .createAccessor()
      .setType(type)
      .setArray(array)
      .setNormalized(isNormalized)
      .setBuffer(this.#buffer)
    this.#known.set(key, made)
    return made
  }
}

export function documentOf(contents: Contents): Document {
  const writer = new Writer()
  const { doc } = writer
  doc.getRoot().getAsset().generator = 'Ludovista models'
  const scene = doc.createScene('Scene')
  doc.getRoot().setDefaultScene(scene)

  const nodes = contents.joints.map(joint => {
    const node = doc.createNode(joint.name).setTranslation([...offsetOf(contents.joints, joint)])
    return joint.turn ? node.setRotation([...restTurn(joint)]) : node
  })
  for (const [i, { parent }] of contents.joints.entries()) if (parent >= 0) nodes[parent]!.addChild(nodes[i]!)
  if (nodes[0])
    scene.addChild(
      doc
        .createNode('figure')
        .setTranslation([...contents.shift])
        .addChild(nodes[0]),
    )

  addMeshes(writer, contents, nodes, scene.addChild.bind(scene))
  for (const clip of contents.clips) addClip(writer, clip, contents, nodes)
  return doc
}

function addMeshes(
  writer: Writer,
  { materials, meshes, joints, shift }: Contents,
  nodes: Node[],
  place: (node: Node) => unknown,
): void {
  const { doc } = writer
  const made = new Map<string, Material>()
  for (const { name, colour, picture } of materials) {
    const material = doc
      .createMaterial(name)
      .setBaseColorFactor([...linearColour(colour), 1])
      .setMetallicFactor(0)
      .setRoughnessFactor(0.9)
    if (picture) {
      material.setBaseColorTexture(doc.createTexture(name).setImage(picture).setMimeType('image/png'))
      const info = material.getBaseColorTextureInfo()!
      info.setMagFilter(9729).setMinFilter(9729).setWrapS(33071).setWrapT(33071)
    }
    made.set(name, material)
  }
  const isSkinned = meshes.some(mesh => mesh.influences)
  const skin = isSkinned ? doc.createSkin() : null
  if (skin) {
    for (const node of nodes) skin.addJoint(node)
    skin.setInverseBindMatrices(writer.accessor('MAT4', new Float32Array(joints.flatMap(bindMatrix(shift)))))
  }
  const fits = meshes.every(mesh => mesh.positions.every(value => Math.abs(value) <= 1))
  if (fits && isSkinned) doc.createExtension(KHRMeshQuantization).setRequired(true)
  for (const mesh of meshes) {
    const { positions, normals, indices, influences, coordinates } = mesh
    const primitive = doc
      .createPrimitive()
      .setMaterial(made.get(mesh.material)!)
      .setIndices(writer.accessor('SCALAR', new Uint16Array(indices)))
    if (fits && isSkinned) {
      primitive.setAttribute(
        'POSITION',
        writer.accessor('VEC3', new Int16Array(whole(positions, 32767)), true),
      )
      primitive.setAttribute('NORMAL', writer.accessor('VEC3', new Int8Array(whole(normals, 127)), true))
    } else {
      primitive.setAttribute('POSITION', writer.accessor('VEC3', new Float32Array(positions)))
      primitive.setAttribute('NORMAL', writer.accessor('VEC3', new Float32Array(normals)))
    }
    if (coordinates) {
      const numbers = new Uint16Array(whole(coordinates, 65535))
      primitive.setAttribute('TEXCOORD_0', writer.accessor('VEC2', numbers, true))
    }
    if (influences) {
      const [bones, weights] = pack(influences)
      primitive.setAttribute('JOINTS_0', writer.accessor('VEC4', bones))
      primitive.setAttribute('WEIGHTS_0', writer.accessor('VEC4', weights, true))
    }
    const node = doc.createNode(mesh.name).setMesh(doc.createMesh(mesh.name).addPrimitive(primitive))
    place(influences ? node.setSkin(skin) : node)
  }
}

const bindMatrix =
  (shift: Vec) =>
  (joint: Joint): number[] => {
    const back = inverse(restTurn(joint))
    const columns = [
      [1, 0, 0],
      [0, 1, 0],
      [0, 0, 1],
    ].map(axis => [...rotate(back, axis as unknown as Vec), 0])
    return [...columns.flat(), ...rotate(back, scale(add(joint.at, shift), -1)), 1]
  }

/** Bytes that add up to exactly 255 a point, as the format asks. */
function pack(influences: readonly Influence[]): [Uint8Array, Uint8Array] {
  const bones = new Uint8Array(influences.length * 4)
  const weights = new Uint8Array(influences.length * 4)
  for (const [i, influence] of influences.entries()) {
    let left = 255
    for (const [j, [bone, weight]] of influence.entries()) {
      const share = j === influence.length - 1 ? left : Math.min(left, Math.round(weight * 255))
      left -= share
      if (share === 0) continue
      bones[i * 4 + j] = bone
      weights[i * 4 + j] = share
    }
  }
  return [bones, weights]
}

const rest = { rotation: [0, 0, 0, 1], scale: [1, 1, 1] }

function addClip(writer: Writer, clip: BakedClip, { joints, clips }: Contents, nodes: Node[]): void {
  const { doc } = writer
  const animation = doc.createAnimation(clip.name)
  const times = writer.accessor('SCALAR', new Float32Array(clip.times))
  const ends = writer.accessor('SCALAR', new Float32Array([0]))
  const samplers = new Map<Accessor, ReturnType<typeof doc.createAnimationSampler>>()
  for (const track of clip.tracks) {
    const size = track.path === 'rotation' ? 4 : 3
    const restingAt = track.path === 'translation' ? offsetOf(joints, joints[track.joint]!) : rest[track.path]
    // turns are keyed for all bones; moves and sizes only for bones that some clip moves or sizes
    const isUsed = track.path === 'rotation' || clips.some(other => !isStill(other, track, restingAt))
    if (!isUsed) continue
    const isConstant = track.values.every((value, i) => Math.abs(value - track.values[i % size]!) < 1e-4)
    const values = isConstant ? track.values.slice(0, size) : track.values
    const output =
      track.path === 'rotation'
        ? writer.accessor('VEC4', new Int16Array(whole(values, 32767)), true)
        : writer.accessor('VEC3', new Float32Array(values.map(value => Math.round(value * 1e5) / 1e5)))
    let sampler = samplers.get(output)
    if (!sampler) {
      sampler = doc
        .createAnimationSampler()
        .setInput(isConstant ? ends : times)
        .setOutput(output)
        .setInterpolation('LINEAR')
      samplers.set(output, sampler)
      animation.addSampler(sampler)
    }
    const channel = doc.createAnimationChannel().setTargetNode(nodes[track.joint]!).setTargetPath(track.path)
    animation.addChannel(channel.setSampler(sampler))
  }
}

function isStill(
  clip: BakedClip,
  { joint, path }: BakedClip['tracks'][number],
  at: readonly number[],
): boolean {
  const track = clip.tracks.find(other => other.joint === joint && other.path === path)
  return !track || track.values.every((value, i) => Math.abs(value - at[i % at.length]!) < 1e-4)
}

export const toBinary = (doc: Document): Promise<Uint8Array> =>
  new NodeIO().registerExtensions([KHRMeshQuantization]).writeBinary(doc)

/** One text file with all data inside. */
export async function toText(doc: Document): Promise<Uint8Array> {
  const { json, resources } = await new NodeIO().writeJSON(doc, {})
  for (const entry of [...(json.buffers ?? []), ...(json.images ?? [])]) {
    const bytes = entry.uri && resources[entry.uri]
    if (!bytes) continue
    const type = 'mimeType' in entry ? entry.mimeType : 'application/octet-stream'
    entry.uri = `data:${type};base64,${Buffer.from(bytes).toString('base64')}`
  }
  return Buffer.from(JSON.stringify(json))
}
