/*
 * Builds the character files once into a temporary folder, reads them back with three.js and
 * measures what a player would see. The map `files` is shared: beforeAll fills it under the model
 * names and every test reads from it, so nothing works before the build is through. Some tests
 * measure standing bodies, others compare skeletons and clips across files, and the last plays
 * clips from a rig file on the Rogue's scene.
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { NodeIO } from '@gltf-transform/core'
import { KHRMeshQuantization } from '@gltf-transform/extensions'
import { AnimationMixer, Box3, type Object3D, Quaternion, type SkinnedMesh, Vector3 } from 'three'
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { buildModels } from '../../build.ts'
import { adventurers, rigs } from '../../roster.ts'

const names = Object.keys(adventurers)
const files = new Map<string, GLTF>()

beforeAll(async () => {
  const folder = await mkdtemp(join(tmpdir(), 'people-'))
  const modules = ['knight', 'barbarian', 'ranger', 'mage', 'rogue', 'rogue-hooded', 'rigs']
  await buildModels(folder, { modules })
  const io = new NodeIO().registerExtensions([KHRMeshQuantization])
  for (const name of [...names, ...rigs]) {
    const doc = await io.read(join(folder, `nimbrel/characters/${name}.glb`))
    // pictures need a page
    for (const texture of doc.getRoot().listTextures()) texture.dispose()
    // The written bytes may be a window into a larger buffer, while the loader takes a whole
    // ArrayBuffer, so just that window is cut out.
    const { buffer, byteOffset, byteLength } = await io.writeBinary(doc)
    const bytes = buffer.slice(byteOffset, byteOffset + byteLength) as ArrayBuffer
    files.set(name, await new GLTFLoader().parseAsync(bytes, ''))
  }
  // The folder can go because every file has been parsed into memory by now.
  await rm(folder, { recursive: true })
}, 600_000)
afterAll(() => files.clear())

const place = (scene: Object3D, name: string) => scene.getObjectByName(name)!.getWorldPosition(new Vector3())
/**
 * The last argument measures vertex by vertex, so the box fits the skinned shape and not merely
 * its transformed bounds.
 */
const boxOf = (scene: Object3D, name: string) => new Box3().setFromObject(scene.getObjectByName(name)!, true)

/** Corners of a mesh as it stands now. */
function pointsOf(mesh: SkinnedMesh): Vector3[] {
  const { count } = mesh.geometry.getAttribute('position')
  // Skinning reads the world matrices of the bones, so callers update the scene first; the mesh's
  // own matrix then brings each point from local to world space.
  return Array.from({ length: count }, (_, i) =>
    mesh.getVertexPosition(i, new Vector3()).applyMatrix4(mesh.matrixWorld),
  )
}

describe('trainers', () => {
  for (const name of names) {
    it(`wear their gear well as ${name}`, () => {
      const { scene } = files.get(name)!
      scene.updateMatrixWorld(true)
      const [head, body] = [boxOf(scene, `${name}_Head`), boxOf(scene, `${name}_Body`)]
      const [size, trunk] = [head.getSize(new Vector3()), body.getSize(new Vector3())]
      const wide = size.x
      const [hips, chest, eye] = [place(scene, 'hips'), place(scene, 'chest'), place(scene, 'eyeL')]

      // the game makes them as tall as their heads reach, and seats riders by it
      expect(head.max.y).toBeCloseTo(1.72, 1)
      // One decimal allows a difference of less than 0.05, so hips between 0.37 and 0.47 of the
      // height pass.
      expect(hips.y / head.max.y).toBeCloseTo(0.42, 1)
      // glasses
      expect((eye.x - (head.min.x + head.max.x) / 2) / wide).toBeCloseTo(0.15, 1)
      expect((eye.y - head.min.y) / size.y).toBeCloseTo(0.44, 1)
      // an apron hangs from the belt, not from the knees
      expect(Math.abs(body.min.y + 0.37 * trunk.y - hips.y)).toBeLessThan(0.12)
      // backpack and capsule belt
      const points = pointsOf(scene.getObjectByName(`${name}_Body`) as SkinnedMesh)
      // Takes a narrow window round the spine at chest height; its smallest z is the rearmost
      // point, as figures look along +z. Should no vertex lie there, Math.min gives Infinity and
      // the expectation fails.
      const back = points.filter(({ x, y }) => Math.abs(x) < 0.1 && Math.abs(y - chest.y) < 0.1)
      const belly = points.filter(({ x, y }) => Math.abs(x) < 0.1 && Math.abs(y - hips.y) < 0.06)
      expect((chest.z - Math.min(...back.map(({ z }) => z))) / wide).toBeCloseTo(0.27, 1)
      expect((Math.max(...belly.map(({ z }) => z)) - hips.z) / wide).toBeCloseTo(0.36, 1)
    })
  }
})

it('share one skeleton, so that every clip fits everybody', () => {
  const restOf = ({ scene }: GLTF) => {
    const joints: [string, ...number[]][] = []
    // Order counts as well as names and numbers, since traverse goes from parent to child and the
    // lists are compared entry by entry.
    scene.getObjectByName('root')!.traverse(({ name, position, quaternion }) => {
      joints.push([name, ...position.toArray(), ...quaternion.toArray()])
    })
    return joints
  }
  const all = [...files.values()].map(restOf)
  for (const rest of all) expect(rest).toEqual(all[0])
})

it('rest where the idle clip begins, since portraits show it', () => {
  const { scene, animations } = files.get('Rig_Medium_General')!
  const idle = animations.find(({ name }) => name === 'Idle_A')!
  for (const { name, values } of idle.tracks) {
    const [bone, channel] = name.split('.') as [string, string]
    if (channel !== 'quaternion') continue
    // A track keeps its keys in one flat list, and fromArray takes the first four numbers, which
    // are the first key. The limit of 0.05 is in radians, nearly 3 degrees.
    const turn = scene.getObjectByName(bone)!.quaternion.angleTo(new Quaternion().fromArray(values))
    expect(turn, name).toBeLessThan(0.05)
  }
})

describe('feet on the ground', () => {
  for (const [clip, speed] of [
    ['Walking_A', 1.6],
    ['Running_A', 7],
  ] as const) {
    it(`stay there while the figure moves on at ${speed} m/s`, () => {
      const { scene } = files.get('Rogue')!
      const animation = files.get('Rig_Medium_MovementBasic')!.animations.find(({ name }) => name === clip)!
      const mixer = new AnimationMixer(scene)
      mixer.clipAction(animation).play()
      const boots = scene.getObjectByName('Rogue_Legs') as SkinnedMesh
      // setTime jumps to an absolute time, but the points follow only after the world matrices are
      // renewed.
      const at = (time: number) => {
        mixer.setTime(time)
        scene.updateMatrixWorld(true)
        return pointsOf(boots)
      }
      const step = 0.01
      const slips: number[] = []
      for (let time = 0; time < animation.duration; time += animation.duration / 24) {
        const [now, next] = [at(time), at(time + step)]
        // The clip walks on the spot, so a planted sole slides back as fast as the figure would go
        // on. Only vertices near the ground both now and a step later count. At 1.6 m/s they move
        // −0.016 in 0.01 s, and −1.6 + 1.6 leaves no slip.
        const treads = now.flatMap(({ y, z }, i) => (y < 0.012 && next[i]!.y < 0.012 ? [next[i]!.z - z] : []))
        if (treads.length > 0) slips.push(treads.reduce((a, b) => a + b) / treads.length / step + speed)
      }
      mixer.stopAllAction()
      // Too few moments with a sole on the ground would make the median below meaningless.
      expect(slips.length).toBeGreaterThan(5)
      // The median lets single moments of landing and lifting off slip more without failing the
      // clip.
      const usual = slips.map(Math.abs).sort((a, b) => a - b)[Math.floor(slips.length / 2)]!
      expect(usual / speed).toBeLessThan(0.1)
    })
  }
})
