/*
 * Builds the models without a renderer and measures them, mostly by casting rays at their meshes.
 * The measured distances are compared with what the layout and the porches promise about where one
 * stands and walks, so that figures neither sink in nor float. Other tests read vertices, bounding
 * boxes or matrices directly. A stubbed `document` has to be in place before the first model is
 * built, because signs are painted on a canvas.
 */
import '../../../lib/three.ts'
import { beforeAll, expect, test, vi } from 'vitest'
import { paletteFor } from '../data/land-colours.ts'
import { BUILDING_SIZE } from '../logic/layout/town.ts'
import { buildLayout, footingAt } from '../logic/layout.ts'
import {
  arena,
  bridge,
  fountain,
  gate,
  healCenter,
  house,
  lab,
  landmark,
  leagueHall,
  porchHeight,
  shop,
  station,
} from './buildings.ts'
import { THREE } from './three.ts'

const pal = paletteFor(0)

beforeAll(() => {
  // signs are painted, but nobody looks at them here
  const pen = new Proxy({}, { get: () => () => ({ addColorStop() {} }), set: () => true })
  // The pen answers every property with a function and swallows every assignment. What those
  // functions return has `addColorStop`, so gradients work too.
  vi.stubGlobal('document', { createElement: () => ({ getContext: () => pen }) })
  return () => vi.unstubAllGlobals()
})

/** Distance to the first thing in a direction. */
function look(object: THREE.Object3D, from: THREE.Vector3, x: number, y: number, z: number): number {
  // Rays are tested against world matrices, which otherwise are brought up to date only when
  // rendering. Without this, a model that has just been moved would be hit at its old place.
  object.updateMatrixWorld(true)
  const ray = new THREE.Raycaster(from, new THREE.Vector3(x, y, z).normalize())
  // Hits come sorted by distance. A miss counts as infinitely far, so it passes as free room but
  // fails where something must be near.
  return ray.intersectObject(object)[0]?.distance ?? Number.POSITIVE_INFINITY
}

const styles = 'timber plaster log treehouse stone basalt stilts snow hut pagoda adobe dome'.split(' ')

test('nothing is built where one stands before a door', () => {
  const fronts = {
    heal: [healCenter(pal)],
    shop: [shop(pal)],
    lab: [lab(pal)],
    arena: [arena(pal, 0x79be88)],
    station: [station()],
    league: [leagueHall()],
    house: styles.map(style => house(pal, style)),
  }
  for (const [kind, models] of Object.entries(fronts)) {
    const [, depth] = BUILDING_SIZE[kind as keyof typeof fronts]
    // 1.2 m before the front edge of the building's plot, with the model centred on the origin and
    // its door towards +z.
    const visitor = new THREE.Vector3(0, 0.7, depth / 2 + 1.2)
    for (const [i, model] of models.entries()) {
      // Sixteen directions, a good 20 degrees apart, all the way round.
      for (let angle = 0; angle < 6.2; angle += 0.4) {
        const room = look(model, visitor, Math.sin(angle), 0, Math.cos(angle))
        expect(room, `${kind} ${i}, ${angle} rad`).toBeGreaterThan(0.5)
      }
      // what glows or is solid stands before the visitor, not behind
      expect(look(model, visitor, 0, 0, -1), `${kind} ${i}`).toBeLessThan(1.6)
    }
  }
})

test('a house of an unknown style is plastered', () => {
  // The upper corner of the bounding box is enough to tell these two shapes apart.
  const shape = (style: string) => new THREE.Box3().setFromObject(house(pal, style)).max.toArray()
  expect(shape('constructor')).toEqual(shape('plaster'))
  expect(shape('pagoda')).not.toEqual(shape('plaster'))
})

test('one walks on the planks of a bridge, not above or in them', () => {
  const layout = buildLayout(4)
  const [{ x, y, z, yaw, len, width }] = layout.bridges as [(typeof layout.bridges)[0]]
  const model = bridge(len, width)
  // The planks' top at the ends lies 0.43 m above the model's origin, so the origin goes that much
  // below the road.
  model.position.set(x, y - 0.43, z)
  model.rotation.y = yaw
  // Must divide the length as `bridge` does, or the rays no longer meet the middle of a plank.
  const planks = Math.ceil(len / 0.6)
  for (const plank of [0, 3, Math.floor(planks / 2), planks - 1]) {
    // With ten planks on 6 m, plank 0 has its middle at (0.05 - 0.5) × 6 = -2.7.
    const along = ((plank + 0.5) / planks - 0.5) * len
    const [px, pz] = [x + Math.sin(yaw) * along, z + Math.cos(yaw) * along]
    // The ray falls from a height of 50, so 50 less its length is the height of what it hits.
    const top = 50 - look(model, new THREE.Vector3(px, 50, pz), 0, -1, 0)
    expect(Math.abs(top - footingAt(layout, px, pz)), `plank ${plank}`).toBeLessThan(0.08)
  }
})

test("a fountain's water lies above the stone, also between two waves", () => {
  const wave = 0.11
  const [stone, water] = fountain(pal).children as [THREE.Object3D, THREE.Object3D]
  for (const x of [0.8, 1, 1.5, 2.3, 2.7]) {
    const above = new THREE.Vector3(x, 5, 0)
    // Both rays start at the same height, so the difference is how far the water lies above the
    // stone.
    expect(look(stone, above, 0, -1, 0) - look(water, above, 0, -1, 0), `at ${x}`).toBeGreaterThan(wave)
  }
})

test("a gate's sign reads the right way round from both sides", () => {
  const sign = gate(pal, 'Nach Korallküste').children.find(
    part => part instanceof THREE.Mesh && part.geometry.hasAttribute('uv'),
  ) as THREE.Mesh
  const { position, normal, uv } = sign.geometry.attributes as Record<string, THREE.BufferAttribute>
  const facing = new Set<number>()
  // Three vertices in a row make a triangle; its first one is compared with the other two.
  for (let i = 0; i < position!.count; i += 3) {
    const front = Math.sign(normal!.getZ(i))
    facing.add(front)
    for (const k of [i + 1, i + 2]) {
      // to whom it may read, x grows to the right from the front and to the left from behind
      const right = front * (position!.getX(k) - position!.getX(i))
      // Where x grows in the reader's eyes, u may not fall. Seen from behind, a step from x 0 to
      // -2 counts as 2 to the right. Zero is allowed for upright edges.
      expect(right * (uv!.getX(k) - uv!.getX(i))).toBeGreaterThanOrEqual(0)
    }
  }
  // Without this, a sign with only one face would pass.
  expect(facing).toEqual(new Set([1, -1]))
})

test.each([
  ['arena', () => arena(pal, 0x79be88), 8],
  ['league', leagueHall, 9],
])('the stairs of the %s carry whoever climbs them', (hall, build, wall) => {
  const model = build()
  model.updateMatrixWorld(true)
  for (let z = wall + 0.4; z < wall + 6; z += 0.3) {
    for (const x of [-3.1, 0, 5]) {
      // Starts at 2 m, beneath the porch's roof, so that the stairs are hit first.
      const down = new THREE.Raycaster(new THREE.Vector3(x, 2, z), new THREE.Vector3(0, -1, 0))
      // A miss gives NaN, which is less than nothing, so a gap in the stairs fails.
      const stair = down.intersectObject(model)[0]?.point.y ?? Number.NaN
      expect(Math.abs(porchHeight(hall, x, z) - stair), `${x}, ${z}`).toBeLessThan(0.1)
    }
  }
})

test('landmarks move by the time alone; those that stand still have no animation', () => {
  const moving = 'mill lighthouse windmills windtower stormtowers suntemple machine'.split(' ')
  const still =
    'shrine mushrooms volcano observatory boardwalk frozenlake bigtree crystalspires moonarch skybridge'
  for (const kind of [...still.split(' '), 'toString']) {
    expect(landmark(kind, pal).userData['animate'], kind).toBeNull()
  }
  for (const kind of moving) {
    const { children, userData } = landmark(kind, pal)
    const pose = (t: number) => {
      userData['animate'](t, 1)
      return JSON.stringify(
        children.map(part => {
          // Composes the matrix from the position, rotation and scale that the animation has just
          // set.
          part.updateMatrix()
          const { opacity } = ((part as THREE.Mesh).material ?? {}) as THREE.Material
          return [part.matrix.elements, opacity]
        }),
      )
    }
    const first = pose(0.5)
    expect(pose(1.3), kind).not.toBe(first)
    // Going back to an earlier time must give the same pose, so an animation may not add up steps
    // from call to call.
    expect(pose(0.5), kind).toBe(first)
  }
})

test('the lighthouse shows its beam at night only', () => {
  const { children, userData } = landmark('lighthouse', pal)
  const visible = (night: number) => {
    userData['animate'](2, night)
    return children.every(part => part.visible)
  }
  // The threshold itself still counts as day: the beam appears only above 0.3.
  expect([visible(0), visible(0.3), visible(0.31)]).toEqual([false, false, true])
})
