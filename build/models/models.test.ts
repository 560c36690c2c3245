/*
 * Builds the models once into a temporary folder, then checks the written files against the
 * roster. Tests are generated from the roster's names while the suites are collected, but they
 * open files only when they run, after the build. Each file goes through open, which rejects
 * validation errors and returns a document for counts and names. Creatures are also loaded with
 * three, to test colours, clips and stance as a viewer would get them.
 */
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Document, NodeIO } from '@gltf-transform/core'
import { KHRMeshQuantization } from '@gltf-transform/extensions'
import { validateBytes } from 'gltf-validator'
import {
  type AnimationClip,
  AnimationMixer,
  Box3,
  type Mesh,
  type MeshStandardMaterial,
  type SkinnedMesh,
  Vector3,
} from 'three'
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { buildModels } from './build.ts'
import {
  adventurerBones,
  adventurers,
  type CreatureEntry,
  creatures,
  hovererClips,
  items,
  rigClips,
  rigs,
  walkerClips,
} from './roster.ts'

/**
 * Set in beforeAll, so it may only be read inside a test. The describe bodies run earlier and
 * therefore build relative paths.
 */
let folder = ''
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'models-'))
  await buildModels(folder)
}, 600_000)
// Runs after failed tests too, and force ignores a folder that is already gone.
afterAll(() => rm(folder, { recursive: true, force: true }))

/**
 * Without the extension, files that require quantized vertex data could not be read.
 */
const io = new NodeIO().registerExtensions([KHRMeshQuantization])

async function open(path: string): Promise<{ bytes: Uint8Array; doc: Document }> {
  const bytes = await readFile(join(folder, path))
  const report = await validateBytes(new Uint8Array(bytes))
  // Only errors fail; warnings pass. Comparing the list with an empty one prints the messages
  // themselves on failure.
  expect(report.issues.messages.filter(({ severity }) => severity === 0)).toEqual([])
  return { bytes, doc: await io.read(join(folder, path)) }
}

/**
 * A Node buffer can be a view into a larger shared one, so only its own bytes are cut out for the
 * loader.
 */
const load = ({ buffer, byteOffset, byteLength }: Uint8Array): Promise<GLTF> =>
  new GLTFLoader().parseAsync(buffer.slice(byteOffset, byteOffset + byteLength) as ArrayBuffer, '')

function meshesOf({ scene }: GLTF): Mesh[] {
  const meshes: Mesh[] = []
  scene.traverse(node => {
    if ((node as Mesh).isMesh) meshes.push(node as Mesh)
  })
  return meshes
}

/**
 * Three indices make a triangle. Each primitive must have indices, and a mesh counts once however
 * many nodes use it.
 */
const trianglesOf = (doc: Document): number =>
  doc
    .getRoot()
    .listMeshes()
    .flatMap(mesh => mesh.listPrimitives())
    .reduce((sum, primitive) => sum + primitive.getIndices()!.getCount() / 3, 0)

const clipNames = (doc: Document): string[] =>
  doc
    .getRoot()
    .listAnimations()
    .map(clip => clip.getName())
const nodeNames = (doc: Document): string[] =>
  doc
    .getRoot()
    .listNodes()
    .map(node => node.getName())

/**
 * A set drops duplicates, so a smaller size means a repeated name. Three renames repeated nodes
 * and alters some special characters, which would break lookups by name.
 */
function expectGoodNames(doc: Document): void {
  const names = nodeNames(doc)
  expect(new Set(names).size).toBe(names.length)
  expect(names.filter(name => !/^\w+$/.test(name))).toEqual([])
}

/** Portraits and the end of every action show the first frame of the idle clip. */
function expectRest(idle: AnimationClip): void {
  // Index 3 is w of the first key, which is 1 without any turn. The limit allows about 1.6
  // degrees, and abs is needed because a quaternion and its negative are the same rotation.
  const turns = idle.tracks.filter(track => track.name.endsWith('.quaternion'))
  for (const { name, values } of turns) expect(Math.abs(values[3]!), name).toBeGreaterThan(0.9999)
}

/** Feet neither sink in nor lose the ground for long. */
function expectToStand(gltf: GLTF, name: string): void {
  const mixer = new AnimationMixer(gltf.scene)
  const clip = gltf.animations.find(each => each.name === name)!
  mixer.clipAction(clip).play()
  // Twelve even steps from the start; the end is left out because it repeats the start in a loop.
  // Matrices must be updated before measuring, and the precise box follows the skinned vertices
  // instead of the rest pose.
  const heights = Array.from({ length: 12 }, (_, i) => {
    mixer.setTime((clip.duration * i) / 12)
    gltf.scene.updateMatrixWorld(true)
    return new Box3().setFromObject(gltf.scene, true).min.y
  })
  mixer.stopAllAction()
  // Only the lowest of the twelve heights counts, so single frames may be in the air as long as
  // another one comes near the ground.
  expect(Math.min(...heights), name).toBeGreaterThan(-0.04)
  expect(Math.min(...heights), name).toBeLessThan(0.02)
}

describe('creatures', () => {
  for (const [name, { colour, hovers, recoloured }] of Object.entries<CreatureEntry>(creatures)) {
    const path = `models/${name}.glb`
    it(name, async () => {
      const { bytes, doc } = await open(path)
      expect(bytes.length).toBeLessThanOrEqual(150 * 1024)
      expect(trianglesOf(doc)).toBeLessThanOrEqual(4000)
      expectGoodNames(doc)
      // Compares whole lists, so an extra clip fails as well as a missing one. The roster's list
      // is copied first, since sort changes it in place.
      expect(clipNames(doc).sort()).toEqual([...(hovers ? hovererClips : walkerClips)].sort())

      const gltf = await load(bytes)
      const box = new Box3().setFromObject(gltf.scene)
      const size = box.getSize(new Vector3())
      const centre = box.getCenter(new Vector3())
      // The model must stand on height 0 and be centred over the origin, within 0.0005.
      for (const offset of [centre.x, box.min.y, centre.z]) expect(offset).toBeCloseTo(0, 3)
      expect(Math.max(size.x, size.z) / size.y).toBeLessThanOrEqual(1.2)

      const meshes = meshesOf(gltf)
      expect(meshes.filter(mesh => !(mesh as SkinnedMesh).isSkinnedMesh)).toEqual([])
      const colours = meshes.map(mesh => (mesh.material as MeshStandardMaterial).color)
      expect(colours.length).toBeLessThanOrEqual(4)
      const seen = colours.map(each => each.getHex())
      for (const wanted of [colour, 0x000000, 0xffffff]) expect(seen).toContain(wanted)
      const others = colours.filter(each => ![colour, 0, 0xffffff].includes(each.getHex()))
      // The leading 0 covers a creature without other colours, where the maximum would be
      // -Infinity.
      const saturation = Math.max(0, ...others.map(each => each.getHSL({ h: 0, s: 0, l: 0 }).s))
      if (recoloured) expect(saturation).toBeGreaterThan(0.4)

      for (const clip of gltf.animations) {
        // Clips that are not listed, such as Punch, may last 0.6 seconds. The small addition below
        // absorbs rounding.
        const limit =
          { Idle: 4, Flying_Idle: 4, Walk: 1.5, Run: 1, Fast_Flying: 1, Death: 0.8 }[clip.name] ?? 0.6
        expect(clip.duration, clip.name).toBeLessThanOrEqual(limit + 1e-6)
        // Each clip needs a rotation track for each bone, including those that it leaves at rest.
        const turned = clip.tracks.filter(track => track.name.endsWith('.quaternion')).length
        expect(turned, clip.name).toBe((meshes[0] as SkinnedMesh).skeleton.bones.length)
      }
      // Matches Flying_Idle as well, so hovering creatures are covered.
      expectRest(gltf.animations.find(clip => clip.name.endsWith('Idle'))!)
      if (!hovers) for (const clip of ['Idle', 'Walk', 'Run']) expectToStand(gltf, clip)
    })
  }
})

describe('adventurers', () => {
  for (const [name, parts] of Object.entries(adventurers)) {
    const path = `nimbrel/characters/${name}.glb`
    it(name, async () => {
      const { doc } = await open(path)
      expect(trianglesOf(doc)).toBeLessThanOrEqual(5500)
      expectGoodNames(doc)
      const names = nodeNames(doc)
      // Further nodes are allowed; only these must exist.
      for (const wanted of [`${name}_Head`, `${name}_Body`, ...parts, ...adventurerBones]) {
        expect(names).toContain(wanted)
      }
      expect(doc.getRoot().listTextures()).toHaveLength(1)
    })
  }

  const paths = rigs.map(name => `nimbrel/characters/${name}.glb`)
  it('have all their clips', async () => {
    const docs = await Promise.all(paths.map(path => open(path)))
    // The clips are spread over the rig files and compared as one list, so a clip that is in two
    // of them fails too.
    expect(docs.flatMap(({ doc }) => clipNames(doc)).sort()).toEqual([...rigClips].sort())
  })
})

describe('items', () => {
  for (const name of items) {
    const path = `nimbrel/${name}.gltf`
    it(name, async () => {
      const { doc } = await open(path)
      expect(trianglesOf(doc)).toBeLessThanOrEqual(400)
      expectGoodNames(doc)
      // in a hand it must not reach the ground
      const places = doc.getRoot().listMeshes()[0]!.listPrimitives()[0]!.getAttribute('POSITION')!
      // Heights are measured from the item's own origin; the two long weapons may reach 1.1 below
      // it, the others 0.6.
      const isLong = name === 'spear_A' || name === 'halberd'
      expect(places.getMin([])[1]).toBeGreaterThan(isLong ? -1.1 : -0.6)
    })
  }
})
