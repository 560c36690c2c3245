import './fixtures/page.ts'

import { expect, test, vi } from 'vitest'
import { REGIONS } from '../data/regions.ts'
import { PROFILES } from '../engine/renderer.ts'
import { THREE } from '../engine/three.ts'
import { venueFloor } from '../engine/townstyle.ts'
import { buildLayout, heightAt, type Layout } from '../logic/layout.ts'
import { BLOCK, buildWalkGrid, reachability } from '../logic/walkgrid.ts'
import type { SceneSave } from './region-map/site.ts'
import { buildRegionMap } from './region-map.ts'
import type { Fixture } from './types.ts'

vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setImmediate(draw))
vi.stubGlobal('ImageData', class {})

const SUMMIT = 16
const places = [...REGIONS.keys(), SUMMIT]

const build = (region: number, save: SceneSave = {}, quality = PROFILES.low) =>
  buildRegionMap(buildLayout(region), { quality, save })

test.each(places)(
  'everything that region %i offers has an id of its own and can be reached on foot',
  async region => {
    const { interact, grid, layout } = await build(region)
    const ids = interact.map(({ id }) => id)
    expect(new Set(ids).size).toBe(ids.length)
    const { heal } = layout.spawn
    const reached = reachability(grid, heal.x, heal.z)
    const isInReach = ({ x, z, r }: Fixture) => {
      // the game grants 0.6 m more, but the player's shoulders keep off what is solid
      const reach = r + 0.2
      for (let dz = -reach; dz <= reach; dz += 0.4) {
        for (let dx = -reach; dx <= reach; dx += 0.4) {
          if (Math.hypot(dx, dz) <= reach && reached(x + dx, z + dz, 0)) return true
        }
      }
      return false
    }
    expect(interact.filter(entry => !isInReach(entry)).map(({ id }) => id)).toEqual([])
  },
)

test('what was opened, taken and cleared stays so', async () => {
  const region = 2
  const fresh = await build(region)
  const { layout } = fresh
  const { reward } = layout.obstacle!
  const [item, other] = layout.items
  const site = REGIONS[region]!.guild!
  const taken = item!.flag ? { flags: { [item!.flag]: true } } : { found: { [item!.id]: true as const } }
  const later = await build(region, {
    ...taken,
    found: { ...taken.found, [`obstacle:${region}`]: true, [reward.id]: true },
    chests: { [`region:${region}`]: true },
    guild: { [site]: 'done' },
  })

  const sights = ({ interact, dynamic }: typeof fresh) => {
    const meshOf = (id: string) => (interact.find(entry => entry.id === id) as { mesh: THREE.Object3D }).mesh
    const camp = dynamic.find(part => part.kind === 'guildCamp')!
    return {
      item: meshOf(`item:${item!.id}`).visible,
      other: meshOf(`item:${other!.id}`).visible,
      obstacle: meshOf('obstacle').visible,
      reward: meshOf('gatedItem').visible,
      chestOpen: meshOf('chest').userData['lid'].rotation.x !== 0,
      balloon: camp.group.children[0]!.visible,
      camp: interact.find(({ id }) => id === 'guild')!.prompt,
    }
  }
  const all = { other: true, item: true, obstacle: true, reward: true, balloon: true, camp: 'Eingreifen' }
  expect(sights(fresh)).toEqual({ ...all, chestOpen: false })
  expect(sights(later)).toEqual({
    other: true,
    item: false,
    obstacle: false,
    reward: false,
    balloon: false,
    camp: 'Ansehen',
    chestOpen: true,
  })
})

test('the chosen starter leaves its stand within a frame', async () => {
  const save: SceneSave = { flags: {} }
  const scene = await build(0, save)
  const camera = new THREE.PerspectiveCamera()
  const shown = () => {
    scene.update(1, 0, camera, camera.position)
    const stand = scene.layout.dome!.podium
    return scene.root.children.filter(
      ({ position, visible, type }) =>
        type === 'Group' && visible && Math.hypot(position.x - stand.x, position.z - stand.z) < 1,
    ).length
  }
  const before = shown()
  Object.assign(save.flags!, { starterChosen: true, starter: 'samenling' })
  expect(shown()).toBe(before - 1)
})

test('whoever visits the champion or the arena stands on their floors, not in them', async () => {
  // its arena stands higher than the ground before it
  const { height, layout } = await build(9)
  const { x, z } = layout.pavilion!
  const { door, ...arena } = layout.buildings.find(building => building.kind === 'arena')!
  expect(height(x, z - 1.5)).toBeCloseTo(heightAt(layout, x, z) + venueFloor('icethrone', 0, -1.5))
  expect(height(door.x, door.z)).toBeCloseTo(heightAt(layout, arena.x, arena.z) + 0.6)
  expect(height(door.x, door.z + 12)).toBe(heightAt(layout, door.x, door.z + 12))
})

test.each([0, 4, 10, 14])(
  'the river of region %i only ever falls, between banks that hold it',
  async region => {
    const { surfaces, layout } = await build(region)
    const position = surfaces[0]!.geometry.getAttribute('position')
    let before = Number.NEGATIVE_INFINITY
    for (let i = 0; i < position.count; i++) {
      const [x, y, z] = [position.getX(i), position.getY(i), position.getZ(i)]
      expect(y).toBeGreaterThanOrEqual(before)
      expect(heightAt(layout, x, z), `${x}, ${z}`).toBeGreaterThan(y)
      before = y
    }
  },
)

test("lava covers the ground of the volcano's crater", async () => {
  const { root, layout } = await build(6)
  const { x, z } = layout.landmark
  const meshes: THREE.Object3D[] = []
  root.updateMatrixWorld(true)
  root.traverse(object => {
    if (object instanceof THREE.Mesh) meshes.push(object)
  })
  const down = new THREE.Raycaster(new THREE.Vector3(x + 2, 60, z + 2), new THREE.Vector3(0, -1, 0))
  const [first] = down.intersectObjects(meshes, false)
  expect(first!.point.y).toBeGreaterThan(heightAt(layout, x + 2, z + 2) + 1)
})

test.each([5, 6, 12, 15])('no boulder of region %i hangs in the air', async region => {
  const above = new THREE.PerspectiveCamera(100, 1, 0.1, 600)
  above.position.y = 120
  above.lookAt(0, 0, 0)
  const gaps: number[] = []
  const { root, layout, update } = await build(region)
  // counted from the ground, or the boulders would be too far away to be drawn
  for (const focusX of [-70, 0, 70]) {
    update(0, 0, above, new THREE.Vector3(focusX, 0, 0))
    root.traverse(object => {
      if (!(object instanceof THREE.InstancedMesh) || !/^rock_.* (high|low)$/.test(object.name)) return
      for (let i = 0; i < object.count; i++) gaps.push(gapUnder(layout, object, i))
    })
  }
  expect(gaps.length).toBeGreaterThan(20)
  expect(Math.max(...gaps)).toBeLessThan(0.7)
})

/** The widest gap between the ground and the underside of an instance, looked for in six directions. */
function gapUnder(L: Layout, mesh: THREE.InstancedMesh, instance: number): number {
  const place = new THREE.Matrix4()
  mesh.getMatrixAt(instance, place)
  const middle = new THREE.Vector3().setFromMatrixPosition(place)
  const position = mesh.geometry.getAttribute('position')
  const gaps = new Array<number>(6).fill(Number.POSITIVE_INFINITY)
  const corner = new THREE.Vector3()
  for (let i = 0; i < position.count; i++) {
    corner.fromBufferAttribute(position, i).applyMatrix4(place)
    const direction = Math.atan2(corner.z - middle.z, corner.x - middle.x)
    const sector = Math.floor(((direction + Math.PI) / (2 * Math.PI)) * 5.99)
    gaps[sector] = Math.min(gaps[sector]!, corner.y - heightAt(L, corner.x, corner.z))
  }
  return Math.max(...gaps.filter(Number.isFinite))
}

test('trees that are left out block nobody', async () => {
  const all = buildWalkGrid(buildLayout(4))
  const { grid, layout } = await build(4)
  const left = layout.trees.filter(tree => tree.hidden)
  expect(left.length / layout.trees.length).toBeCloseTo(1 - PROFILES.low.vegetation, 1)
  const blocked = (walk: typeof grid) => left.filter(({ x, z }) => walk.at(x, z) === BLOCK).length
  expect(blocked(grid)).toBeLessThan(0.5 * blocked(all))
})

test('whoever waits for the star at the summit waits until its last light is there', async () => {
  const { dynamic, update } = await build(SUMMIT, { flags: { summitDone: false } })
  const camera = new THREE.PerspectiveCamera()
  const star = dynamic.find(part => part.kind === 'star')!
  const arrived = vi.fn()
  update(100, 0, camera, camera.position)
  void star.rise().then(arrived)
  for (const [t, times] of [
    [106, 0],
    [107, 1],
  ] as const) {
    update(t, 0, camera, camera.position)
    await Promise.resolve()
    expect(arrived).toHaveBeenCalledTimes(times)
  }
})

test('a region looks the same on every visit', async () => {
  const camera = new THREE.PerspectiveCamera(50, 1.8, 0.1, 300)
  const plants = async () => {
    const scene = await build(3)
    scene.update(0, 0, camera, camera.position)
    const meshes: [string, number, number[]][] = []
    scene.root.traverse(object => {
      if (object instanceof THREE.InstancedMesh && object.count) {
        meshes.push([object.name, object.count, [...object.instanceMatrix.array.slice(0, 160)]])
      }
    })
    return meshes
  }
  const first = await plants()
  expect(first.length).toBeGreaterThan(5)
  expect(await plants()).toEqual(first)
})
