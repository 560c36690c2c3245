/*
 * Builds the real models into a temporary folder once and checks figures made from them by a
 * single kit, which the tests share along with its cached files and shells. Figures move on in
 * fixed steps of a sixtieth of a second, and the checks then read bones and skin in world space.
 * Pictures are dropped while loading, so no page is needed. The table at the end tests only how a
 * roster is translated and uses neither kit nor models.
 */
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { basename, join } from 'node:path'
import { NodeIO } from '@gltf-transform/core'
import * as THREE from 'three'
import { type GLTF, GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
import { afterAll, beforeAll, describe, expect, it } from 'vitest'
import { buildModels } from '../../../build/models/build.ts'
import type { Figure } from './figure.ts'
import { createKit, type FigureKit } from './kit.ts'
import { fromRoster, type RosterLook } from './look.ts'

let folder = ''
/**
 * Notes each file that is really read; the kit keeps what it has loaded, so a name must not turn
 * up twice.
 */
const loads: string[] = []
let kit: FigureKit

/** Reads from the disk, without the pictures, which need a page. */
class Loader extends GLTFLoader {
  override async loadAsync(address: string): Promise<GLTF> {
    loads.push(basename(address))
    const io = new NodeIO()
    const doc = await io.read(address)
    for (const texture of doc.getRoot().listTextures()) texture.dispose()
    const { buffer, byteOffset, byteLength } = await io.writeBinary(doc)
    // The bytes may be a view into a larger buffer, so only their own part is copied out for the
    // parser.
    return new GLTFLoader().parseAsync(buffer.slice(byteOffset, byteOffset + byteLength) as ArrayBuffer, '')
  }
}

// Building the models may take long, hence the limit of ten minutes. The three modules are the
// files that the kit asks for by name.
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'humans-'))
  await buildModels(folder, { modules: ['mann', 'frau', 'anim'] })
  kit = createKit({ THREE, GLTFLoader: Loader, base: `${folder}/figuren/` })
}, 600_000)
afterAll(() => rm(folder, { recursive: true, force: true }))

const frame = 1 / 60
/**
 * Small steps matter: reach closes a fifth of the gap per frame at this rate, while one long step
 * would jump to the end.
 */
const run = (figure: Figure, frames: number) => {
  for (let i = 0; i < frames; i++) figure.update(frame)
}
const placeOf = (figure: Figure, bone: string) => {
  figure.root.updateMatrixWorld(true)
  return figure.bones[bone]!.getWorldPosition(new THREE.Vector3())
}
/** Height of the lowest point of the skin, as far as every tenth tells. */
function lowestOf({ root }: Figure): number {
  const point = new THREE.Vector3()
  let lowest = Infinity
  root.traverse(mesh => {
    if (!(mesh instanceof THREE.SkinnedMesh)) return
    for (let i = 0; i < mesh.geometry.getAttribute('position').count; i += 10) {
      // getVertexPosition bends the point by the bones but leaves it in the mesh's space. The
      // world matrices must be fresh, which placeOf sees to when it is called first.
      lowest = Math.min(lowest, mesh.getVertexPosition(i, point).applyMatrix4(mesh.matrixWorld).y)
    }
  })
  return lowest
}
const shellOf = ({ extra }: Figure) => extra.find(({ geometry }) => geometry.userData['shared'])!.geometry

describe('people', () => {
  it('stand in the middle of their place, as tall as a grown-up, and can do everything', async () => {
    const clips =
      'idle walk jog sprint jumpStart jump land ninjaStart ninja ninjaLand climb swim knock dance yes arms crouch roll slide push punch down'
    for (const body of ['m', 'w'] as const) {
      const figure = await kit.make({ body })
      expect(figure.curName).toBe('idle')
      expect(figure.height).toBeCloseTo(1.8, 1)
      for (const name of clips.split(' ')) {
        // Without a fade the clip before is stopped at once, so the poses measured below belong to
        // this clip alone.
        figure.play(name, { fade: 0 })
        expect(figure.curName).toBe(name)
        // Looks four times, 8 frames apart, which covers about the first half second of a clip.
        for (let i = 0; i < 4; i++) {
          run(figure, 8)
          // no clip carries a figure away or under the ground
          const { x, z } = placeOf(figure, 'pelvis')
          expect(Math.hypot(x, z), name).toBeLessThan(0.25)
          expect(lowestOf(figure), name).toBeGreaterThan(-0.05)
        }
      }
      // An unknown name is ignored, and the last clip of the list stays.
      figure.play('gibt es nicht')
      expect(figure.curName).toBe('down')
    }
    // Both bodies use the same clips, so anim is read once. Sorted, because the order of loading
    // doesn't matter.
    expect(loads.sort()).toEqual(['anim.glb', 'frau.glb', 'mann.glb'])
  })

  it('are as broad and tall as they are asked to be, within reason', async () => {
    const { root } = await kit.make({ bulk: 2, size: 0.5 })
    // Bulk 2 is held at 1.35: the width is 0.5 × 1.35 = 0.675, the depth 0.5 × √1.35 = 0.581, and
    // the height keeps the plain size.
    expect(root.scale.toArray().map(value => Number(value.toFixed(3)))).toEqual([0.675, 0.5, 0.581])
  })

  it('begin a clip anew without falling into their rest pose', async () => {
    const figure = await kit.make()
    run(figure, 30)
    const hanging = placeOf(figure, 'hand_l').y
    figure.play('idle', { restart: true })
    figure.update(frame)
    expect(placeOf(figure, 'hand_l').y).toBeCloseTo(hanging, 1)
    // Makes sure that the arms did hang before; otherwise two equal rest poses would pass the
    // check above.
    expect(hanging).toBeLessThan(1)

    const action = figure.cur!
    // Without restart, naming the clip that is playing changes only its speed, and its time runs
    // on.
    figure.play('idle', { speed: 2 })
    expect(figure.cur).toBe(action)
    expect(action.getEffectiveTimeScale()).toBe(2)
    expect(action.time).toBeGreaterThan(0)
  })

  it('reach up, and point an arm where the game wants it', async () => {
    const figure = await kit.make()
    // Turned, so that a direction taken in the figure's own space instead of the world's would
    // show.
    figure.root.rotation.y = 1
    figure.reach(1)
    run(figure, 14)
    // After 14 frames 0.8 to the 14th, about 0.044, of the way is left, so the weight is 0.956.
    expect(figure.reachW).toBeGreaterThan(0.95)
    run(figure, 30)
    expect(placeOf(figure, 'hand_r').y).toBeGreaterThan(placeOf(figure, 'Head').y + 0.3)
    figure.reach(0)
    run(figure, 60)
    expect(placeOf(figure, 'hand_r').y).toBeLessThan(1)

    // No update may follow before the check, since the mixer would move the arm back.
    figure.aimArm('l', new THREE.Vector3(0, 0, -1))
    const way = placeOf(figure, 'hand_l').sub(placeOf(figure, 'upperarm_l')).normalize()
    expect(way.z).toBeCloseTo(-1, 3)
  })
})

describe('hair and hats', () => {
  it('are shared by all figures with the same head, until the last one is disposed of', async () => {
    const [one, two, other] = await Promise.all([
      kit.make({ hair: { style: 'curly', color: '#222' } }),
      kit.make({ hair: { style: 'curly', color: '#a52' } }),
      kit.make({ body: 'w', hair: { style: 'curly' } }),
    ])
    expect(shellOf(one)).toBe(shellOf(two))
    expect(shellOf(other)).not.toBe(shellOf(one))
    let freed = false
    // Disposing of a geometry fires this event at once, so the flag can be read right after.
    shellOf(two).addEventListener('dispose', () => {
      freed = true
    })
    one.dispose()
    expect(freed).toBe(false)
  })

  it('sit on the head, whatever their names', async () => {
    // The last name is one that every object inherits. As hair it must give the short cut and as a
    // hat nothing, which leaves one mesh.
    for (const style of ['short', 'bob', 'mohawk', 'constructor']) {
      const figure = await kit.make({ hair: { style }, hat: { type: 'constructor' } })
      expect(figure.extra).toHaveLength(1)
      figure.root.updateMatrixWorld(true)
      // Precise mode measures the points themselves; a turned bounding box would come out too
      // large.
      const box = new THREE.Box3().setFromObject(figure.extra[0]!, true)
      expect(box.max.y, style).toBeGreaterThan(1.79)
      expect(box.max.y, style).toBeLessThan(1.9)
      expect(box.min.y, style).toBeGreaterThan(1.5)
    }
    expect((await kit.make({ hair: { style: 'bald' } })).extra).toEqual([])
  })

  it('swing when they are tied', async () => {
    const { tail, ...figure } = await kit.make({ body: 'w', hair: { style: 'pony' } }).then(made => {
      const before = made.tail!.position.clone()
      run(made, 10)
      return { tail: made.tail!, before }
    })
    // The tail turns about its tied end, so its position must not change at all.
    expect(tail.position).toEqual(figure.before)
    // With no digits the check allows half a radian, ample for a sway of 0.08.
    expect(new THREE.Euler().setFromQuaternion(tail.quaternion).x).toBeCloseTo(0.35, 0)
  })
})

// The first two rows differ only in bulk, which alone decides the body for the same bob. Only the
// fields named in a row are compared, and null stands for whoever is no human.
it.each<[string, RosterLook, object | null]>([
  ['a woman by her bob', { hair: { style: 'bob' }, bulk: 1.1 }, { body: 'w', topStyle: 'tee' }],
  ['a broad man with one', { hair: { style: 'bob' }, bulk: 1.3 }, { body: 'm' }],
  ['a vest', { kind: 'human', sleeves: false }, { body: 'm', topStyle: 'tank' }],
  ['a robot', { kind: 'robot' }, null],
])('other games note %s', (_, roster, look) => {
  if (look) expect(fromRoster(roster)).toMatchObject(look)
  else expect(fromRoster(roster)).toBeNull()
  // what a roster leaves out must not take the place of the usual
  expect(Object.values(fromRoster(roster) ?? {})).not.toContain(undefined)
})
