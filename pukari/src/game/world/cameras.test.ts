import '../../world/fixtures/page.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { createRng } from '../../core/rng.ts'
import { DEFAULTS } from '../../core/settings.ts'
import { paletteFor } from '../../data/land-colours.ts'
import { inPicture } from '../../engine/covers.ts'
import type { Building } from '../../logic/layout.ts'
import type { InteriorPlace } from '../world.ts'
import { updateBystanders } from './bystanders.ts'
import { keepTurn } from './cameras.ts'
import { newWorld, openField } from './fixtures.ts'

let { game, world } = newWorld()
let buildings: Building[] = []
const STILL = { x: 0, y: 0, zoom: 0 }

beforeEach(() => {
  const both = newWorld()
  ;({ game, world } = both)
  const { layout } = openField(both, ['    ', '    ', '    ', '    '])
  buildings = layout.buildings
})

const point = (x: number, y: number, z: number) => world.scene.position.clone().set(x, y, z)

/** Seconds in frames of 1/60 s. */
function wait(seconds: number, before = () => {}): void {
  for (let t = 0; t < seconds - 0.001; t += 1 / 60) {
    before()
    world.updateCamera(1 / 60, STILL)
  }
}

test('whatever the player turns, the camera keeps its distance and its slope', () => {
  world.placePlayer(20, 20, 0)
  const { next } = createRng('turning')
  const { camera, cam } = world
  for (let i = 0; i < 300; i++) {
    world.updateCamera(0.05, { x: next() - 0.5, y: 2 * next() - 1, zoom: 4 * next() - 2 })
    expect(camera.position.distanceTo(cam.target)).toBeGreaterThan(3.99)
    expect(camera.position.distanceTo(cam.target)).toBeLessThan(16.01)
    const slope = Math.asin((camera.position.y - cam.target.y) / camera.position.distanceTo(cam.target))
    expect(slope).toBeGreaterThan(0.119)
    expect(slope).toBeLessThan(1.151)
  }
  cam.pitch = 0.5
  world.updateCamera(0.05, { x: 0, y: 0.2, zoom: 0 })
  expect(cam.pitch).toBeCloseTo(0.7)
  vi.mocked(game.settings.get as (key: string) => unknown).mockImplementation(
    key => ({ ...DEFAULTS, invertY: true, camDistance: 1.5 })[key],
  )
  cam.dist = 8
  world.updateCamera(0.05, { x: 0, y: 0.2, zoom: 0 })
  expect(cam.pitch).toBeCloseTo(0.5)
  expect(cam.dist).toBe(12)
})

test('an upright phone shows the land ahead below the plates at its top, and the player above the thumbs', () => {
  const { camera } = world
  camera.aspect = 390 / 844
  world.fitLens()
  world.placePlayer(20, 20, 0)
  camera.updateMatrixWorld()
  const horizon = point(20, camera.position.y, 1e4).project(camera).y
  const feet = point(20, world.player!.root.position.y, 20).project(camera).y
  // from the bottom, −1, to the top, 1
  expect(horizon).toBeLessThan(0.5)
  expect(feet).toBeGreaterThan(-0.5)
})

test('an upright phone shows a puzzle from above, and sinks back on the way out without a jump', () => {
  const { camera, cam } = world
  camera.aspect = 390 / 844
  world.addPuzzle({ x: 0, z: 0, kind: 'maze', key: 'gym:8' }, 0, 2, paletteFor(0))
  const heights = Array.from({ length: 200 }, (_, i) => {
    world.placePlayer(0, i / 10, 0)
    return camera.position.y - cam.target.y
  })
  expect(heights[100]).toBeCloseTo(cam.dist * Math.sin(cam.pitch))
  expect(heights[199]).toBeLessThan(0.8 * heights[0]!)
  for (const [i, height] of heights.entries())
    expect(Math.abs(height - heights[Math.max(0, i - 1)]!)).toBeLessThan(0.1)
})

test('no house moves the camera: what hides the player dissolves', () => {
  world.placePlayer(20, 24.7, 0)
  const free = world.camera.position.clone()
  buildings.push({ kind: 'house', x: 20, z: 20, w: 8, d: 7, yaw: 0 } as Building)
  world.snapCamera()
  expect(world.camera.position.distanceTo(free)).toBeCloseTo(0)
  expect(inPicture.r).toBeGreaterThan(0)
  const { from, to } = inPicture
  for (const { x, z } of [from, to]) expect([x, z]).toEqual([20, 24.7])
})

test('in a room the camera stays close to the walls and under the ceiling', async () => {
  world.current = null
  const { interior } = (await world.loadInterior('house', 0)) as InteriorPlace
  const { w, d, h } = interior
  const { camera, cam } = world
  for (const [x, z] of [
    [0, 0],
    [w / 2 - 1, d / 2 - 1],
    [1 - w / 2, 1 - d / 2],
  ] as const) {
    for (let yaw = 0; yaw < 6; yaw += 0.5) {
      world.placePlayer(x, z, yaw)
      expect(Math.abs(camera.position.x)).toBeLessThan(w / 2 + 4.01)
      expect(Math.abs(camera.position.z)).toBeLessThan(d / 2 + 4.01)
      expect(camera.position.y).toBeLessThan(h - 0.29)
    }
  }
  world.updateCamera(0.05, { x: 0, y: 0, zoom: 3 })
  expect(cam.dist).toBe(13)
  wait(6)
  expect(cam.dist).toBeCloseTo(7, 1)
})

test('a shock fades', () => {
  world.placePlayer(20, 20, 0)
  const rest = world.camera.position.clone()
  world.cam.shake = 0.6
  wait(0.1)
  expect(world.camera.position.distanceTo(rest)).toBeGreaterThan(0)
  wait(0.6)
  expect(world.cam.shake).toBe(0)
  expect(world.camera.position.distanceTo(rest)).toBeCloseTo(0)
})

test('a story takes the camera softly, and gives it back', () => {
  world.placePlayer(20, 20, 0)
  const { camera } = world
  const start = camera.position.clone()
  const target = point(30, 1.3, 20)
  world.cine = { target, dist: 6, pitch: 0.28, spin: 0.12, yaw: 1, t: 0 }
  world.cineCamera(1 / 60)
  expect(camera.position.distanceTo(start)).toBeLessThan(1)
  for (let i = 0; i < 240; i++) world.cineCamera(1 / 60)
  expect(camera.position.distanceTo(target)).toBeCloseTo(6, 0)
  camera.updateMatrixWorld()
  // above the words
  expect(target.project(camera).y).toBeGreaterThan(0)
  world.cine = null
  wait(2)
  expect(camera.position.distanceTo(start)).toBeLessThan(0.1)
})

test('on its way to a still picture the camera passes no closed door, and what it shows then stays whole', () => {
  world.placePlayer(20, 20, 0)
  world.cine = { target: point(22, 1, 20), dist: 4, pitch: 0.2, spin: 0, yaw: 0.75, still: true, t: 0 }
  world.cineCamera(1 / 60)
  expect(inPicture.r).toBeGreaterThan(0)
  for (let i = 0; i < 60; i++) world.cineCamera(1 / 60)
  expect(inPicture.r).toBe(0)
})

test('a story shows people who stand in a row from one end on an upright phone, where they would be tiny from the side', () => {
  world.placePlayer(20, 20, 0)
  const other = world.addNPC({ id: 'mira', role: 'kind', look: {}, x: 20, z: 32 })
  other.facePlayer = true
  const { camera } = world
  const pixels = [
    [390, 844],
    [844, 390],
  ].map(([width, height]) => {
    camera.aspect = width! / height!
    camera.updateProjectionMatrix()
    world.cine = { target: point(20, 1.3, 26), dist: 9, pitch: 0.3, spin: 0.12, yaw: 1.3, t: 0 }
    let least = 1
    for (let i = 0; i < 600; i++) {
      world.cineCamera(1 / 30)
      if (i < 60) continue
      camera.updateMatrixWorld()
      const { x, z } = other.ch.root.position
      least = Math.min(least, point(x, 1.8, z).project(camera).y - point(x, 0, z).project(camera).y)
    }
    return (least * height!) / 2
  })
  expect(pixels[0]).toBeGreaterThan(1.5 * pixels[1]!)
})

test('photos are taken near the player and above the ground', () => {
  const home = point(20, 1.1, 20)
  const target = point(20, 1.3, 50)
  world.photo = { target, home, yaw: 0, pitch: -0.2, dist: 10 }
  world.photoCamera({ x: 0, y: -1, zoom: 50 })
  expect(world.photo).toMatchObject({ pitch: -0.25, dist: 24 })
  expect(target).toMatchObject({ x: 20, z: 34 })
  expect(world.camera.position.y).toBeCloseTo(0.3)
})

test('whoever takes a photo from behind a wall still sees the player on it', () => {
  world.placePlayer(20, 24.7, 0)
  const { x, y, z } = world.player!.root.position
  inPicture.r = 0
  world.photo = { target: point(x, y + 1.3, z), home: point(x, y + 1.1, z), yaw: 0, pitch: 0.5, dist: 9 }
  world.photoCamera(STILL)
  expect(inPicture.r).toBeGreaterThan(0)
  for (const at of [inPicture.from, inPicture.to]) expect([at.x, at.z]).toEqual([x, z])
})

test('who has just come in by a door looks into the room, not down at their own feet', async () => {
  for (const kind of ['house', 'heal', 'arena'] as const) {
    world.current = null
    await world.loadInterior(kind, 0)
    const view = world.camera.getWorldDirection(point(0, 0, 0))
    expect(Math.asin(-view.y)).toBeLessThan(0.6)
    expect(view.z).toBeLessThan(-0.8)
  }
})

test('a talk shows both faces above the words, and whoever walks on is not turned', () => {
  const { camera, cam } = world
  for (const ry of [0, 1.5, 3, 4.5]) {
    world.npcs = []
    world.placePlayer(20, 20, ry)
    const npc = world.addNPC({
      id: 'mira',
      role: 'kind',
      look: {},
      x: 20 + 1.5 * Math.sin(ry),
      z: 20 + 1.5 * Math.cos(ry),
    })
    const before = cam.yaw
    npc.facePlayer = true
    game.busy = 1
    wait(1)
    camera.updateMatrixWorld()
    const heads = [npc.ch.root, world.player!.root].map(({ position: { x, y, z } }) =>
      point(x, y + 1.6, z).project(camera),
    )
    for (const { x, y } of heads) {
      expect(Math.abs(x)).toBeLessThan(0.9)
      expect(Math.abs(y - 0.3)).toBeLessThan(0.7)
    }
    expect(Math.abs(heads[0]!.x - heads[1]!.x)).toBeGreaterThan(0.15)

    npc.facePlayer = false
    game.busy = 0
    if (ry > 2) {
      wait(1)
      expect(cam.yaw).toBe(before)
      continue
    }
    const view = () =>
      camera
        .getWorldDirection(point(0, 0, 0))
        .setY(0)
        .normalize()
    const seen = view()
    keepTurn(world)
    wait(1, () => keepTurn(world))
    expect(view().dot(seen)).toBeGreaterThan(0.999)
  }
})

test('whoever strolls into the view of a talk goes until it is free again', () => {
  world.placePlayer(20, 20, 0)
  const add = (id: string, x: number) => world.addNPC({ id, role: 'kind', look: {}, x, z: 21.5 })
  const [partner, stroller] = [add('mira', 20), add('tom', 30)]
  partner.facePlayer = true
  game.busy = 1
  const seen = (seconds: number) => {
    wait(seconds, () => {
      for (const { ch } of world.npcs) ch.root.visible = true
      updateBystanders(world, 1 / 60)
    })
    return world.npcs.map(({ ch }) => ch.root.visible)
  }
  expect(seen(1)).toEqual([true, true])
  const home = stroller.ch.root.position.clone()
  stroller.ch.root.position.lerpVectors(world.camera.position, partner.ch.root.position, 0.4).setY(0)
  expect(seen(1)).toEqual([true, false])
  stroller.ch.root.position.copy(home)
  expect(seen(1)).toEqual([true, true])
})
