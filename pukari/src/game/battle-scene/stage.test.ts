import '../../world/fixtures/page.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { createRng } from '../../core/rng.ts'
import type { Figure } from '../../engine/characters.ts'
import { inPicture } from '../../engine/covers.ts'
import { THREE } from '../../engine/three.ts'
import { createBattle } from '../../logic/battle.ts'
import { makeMonster } from '../../logic/monster.ts'
import { type BattleGame, type BattleRequest, BattleScene } from '../battle-scene.ts'
import { newWorld, openField } from '../world/fixtures.ts'
import { lookAtFoes, watchThrow } from './shots.ts'

const rng = createRng('stage')
const foe = makeMonster('samenling', 5, rng)
const wild: BattleRequest = { kind: 'wild', foeTeam: [foe] }
const FIELD = Array.from({ length: 8 }, () => ' '.repeat(8))

/** The player stands in the middle of a region of 80 × 80 m and looks along +x. */
function newBattle(rows: readonly string[] = FIELD) {
  const made = newWorld()
  const { game, world } = made
  const place = openField(made, rows)
  Object.assign(place.layout, { trees: [], bushes: [], rocks: [], props: [] })
  const player = world.player!.root
  player.position.set(40, 0, 40)
  player.rotation.y = Math.PI / 2
  const scene = new BattleScene({ ...game, world, rng, audio: { sfx: vi.fn() } } as unknown as BattleGame)
  scene.b = createBattle({ rng, kind: 'wild', player: { team: [foe] }, foe: { team: [foe] } })
  return { scene, world, place, player }
}

type Battle = ReturnType<typeof newBattle>

const someone = (x: number, z: number) => {
  const root = new THREE.Group()
  root.position.set(x, 0, z)
  return {
    ch: { root } as unknown as Figure,
    name: 'Leiterin Mira',
  } as unknown as Battle['world']['npcs'][number]
}

/** From the player to the opponent's creature, in radians as headings are. */
function heading({ scene, player }: Battle): number {
  const spot = scene.root.localToWorld(scene.slotPos(1, 0))
  return Math.atan2(spot.x - player.position.x, spot.z - player.position.z)
}

beforeEach(() => {
  vi.spyOn(performance, 'now').mockReturnValue(0)
})

test('a wild battle is staged in front of the player, who stays where they are', () => {
  const battle = newBattle()
  const { scene, player } = battle
  scene.buildWorldStage(wild)
  expect(heading(battle)).toBeCloseTo(Math.PI / 2, 1)
  const { root } = scene.spawnTrainer({}, 0, 'Rio')
  expect(root.getWorldPosition(new THREE.Vector3()).distanceTo(player.position)).toBeLessThan(0.01)
})

test('the stage turns to the trainer with that name and title, or to the requested point if it is far enough away', () => {
  const trainer = { ...wild, kind: 'trainer', trainerName: 'Mira', trainerTitle: 'Leiterin' } as const
  const battle = newBattle()
  const { scene, world } = battle
  world.npcs = [someone(40, 50)]
  scene.buildWorldStage(trainer)
  expect(heading(battle)).toBeCloseTo(0, 1)
  scene.buildWorldStage({ ...trainer, anchor: { x: 30, y: 0, z: 40 } })
  expect(heading(battle)).toBeCloseTo(-Math.PI / 2, 1)
  scene.buildWorldStage({ ...trainer, anchor: { x: 40.3, y: 0, z: 40 } })
  expect(heading(battle)).toBeCloseTo(Math.PI / 2, 1)
})

test('both sides of a battle stand on free ground beside a wall', () => {
  const battle = newBattle(FIELD.map((row, z) => (z < 5 ? `${row.slice(0, 4)}####` : row)))
  battle.player.position.set(38, 0, 38)
  battle.scene.buildWorldStage(wild)
  for (const side of [0, 1] as const) {
    const { x, z } = battle.scene.root.localToWorld(battle.scene.slotPos(side, 0))
    expect(battle.world.blocked(x, z)).toBe(false)
  }
})

test('creatures and the camera stay above the water', () => {
  const { scene, world } = newBattle(FIELD.map(row => '~'.repeat(row.length)))
  world.mount = { mode: 'surf' } as typeof world.mount
  scene.buildWorldStage(wild)
  const { c } = scene.spawnModel(foe, 1, 0, false)
  expect(c.root.getWorldPosition(new THREE.Vector3()).y).toBeCloseTo(0.02)
  scene.active = true
  scene.camTarget = { pos: new THREE.Vector3(0, -9, 6), look: new THREE.Vector3(), speed: 99 }
  for (let i = 0; i < 9; i++) scene.update(0.05)
  expect(scene.camera.position.y).toBeCloseTo(0.92)
})

test('the player, the wild creature and people on the stage are hidden until the battle is over', () => {
  const { scene, world, player } = newBattle()
  const [near, far, charging, unseen, captive] = [
    someone(46, 40),
    someone(75, 40),
    someone(70, 70),
    someone(44, 40),
    someone(47, 41),
  ]
  unseen.ch.root.visible = false
  world.npcs = [near, far, unseen]
  const roamer = { c: charging.ch } as unknown as Battle['world']['wild'][number]
  world.wild = [roamer]
  world.extras = [captive.ch as unknown as Battle['world']['extras'][number]]
  const friend = new THREE.Group()
  Object.assign(scene.game, { coop: { ghost: { root: friend } } })
  scene.buildWorldStage({ ...wild, wildRef: roamer })
  const shown = () => [near, far, charging, unseen, captive].map(({ ch }) => ch.root.visible)
  expect(shown()).toEqual([false, true, false, false, false])
  expect(player.visible || friend.visible).toBe(false)
  scene.cleanup()
  expect(shown()).toEqual([true, true, true, false, true])
  expect(player.visible).toBe(true)
  expect(scene.root.parent).toBeNull()
})

test('the camera goes around a hill that would hide the fight', () => {
  const { scene, place, world } = newBattle()
  scene.buildWorldStage(wild)
  scene.active = true
  const { base } = scene.spawnModel(foe, 1, 0, false)
  const heart = scene.root.localToWorld(base.clone().setY(1))
  const look = () => {
    scene.defaultCam()
    scene.camTarget.speed = 99
    scene.update(0.05)
    return scene.camera.position.clone()
  }
  const hill = look().lerp(heart, 0.5)
  const isSeen = (from: THREE.Vector3) =>
    Array.from({ length: 20 }, (_, i) => from.clone().lerp(heart, i / 20)).every(
      ({ x, y, z }) => y > world.height(x, z),
    )
  place.height = (x, z) => (Math.hypot(x - hill.x, z - hill.z) < 1 ? 5 : 0)
  expect(isSeen(scene.camera.position.clone())).toBe(false)
  expect(isSeen(look())).toBe(true)
})

test.each([
  ['fellino', 'fellino', 'an upright', 0.46],
  ['schlummkoloss', 'glutdrach', 'an upright', 0.46],
  ['fellino', 'schlummkoloss', 'a wide', 2.1],
] as const)('%s against %s in %s window: nobody sees half a player', (own, other, _, aspect) => {
  const { scene } = newBattle()
  scene.buildWorldStage(wild)
  scene.active = true
  Object.assign(scene.camera, { aspect })
  scene.spawnModel(makeMonster(own, 30, rng), 0, 0, false)
  scene.spawnModel(makeMonster(other, 30, rng), 1, 0, false)
  const { root } = scene.spawnTrainer({}, 0, 'Rio')
  scene.defaultCam()
  scene.camTarget.speed = 999
  for (let i = 0; i < 30; i++) scene.update(0.05)
  scene.camera.updateMatrixWorld()
  const isSeen = (height: number) => {
    const { x, y, z } = root.getWorldPosition(new THREE.Vector3()).setY(height).project(scene.camera)
    return Math.max(Math.abs(x), Math.abs(y), Math.abs(z)) < 1
  }
  expect(root.visible && !(isSeen(0) && isSeen(1.7))).toBe(false)
})

test.each([
  ['fellino', 'fellino', 0.46],
  ['schlummkoloss', 'kaeferli', 0.46],
  ['fellino', 'schlummkoloss', 0.7],
  ['fellino', 'fellino', 1.78],
])(
  'whoever calls %s against %s is seen with both, also after a picture without them',
  (own, other, aspect) => {
    const { scene } = newBattle()
    scene.buildWorldStage(wild)
    scene.active = true
    Object.assign(scene.camera, { aspect })
    const mine = scene.spawnModel(makeMonster(own, 30, rng), 0, 0, false)
    const foe = scene.spawnModel(makeMonster(other, 30, rng), 1, 0, false)
    const { root } = scene.spawnTrainer({}, 0, 'Rio')
    lookAtFoes(scene, [foe], 0.3, 1)
    for (let i = 0; i < 30; i++) scene.update(0.05)
    expect(root.visible).toBe(false)

    // it comes a moment later
    mine.c.root.visible = false
    watchThrow(scene)
    scene.update(0)
    scene.camera.updateMatrixWorld()
    expect(root.visible).toBe(true)
    // trees and bushes give way as far as to the player
    expect(inPicture.from.distanceTo(root.getWorldPosition(new THREE.Vector3()))).toBeLessThan(1)
    const at = (base: THREE.Vector3, height: number) =>
      scene.root.localToWorld(base.clone().setY(height)).project(scene.camera)
    const [player, called, met] = [at(root.position, 1.7), at(mine.base, 0.6), at(foe.base, 0.6)]
    for (const { x, y } of [player, called, met]) expect(Math.max(Math.abs(x), Math.abs(y))).toBeLessThan(1)
    // nobody stands before the next
    const apart = (a: THREE.Vector3, b: THREE.Vector3) => Math.hypot((a.x - b.x) * aspect, a.y - b.y)
    expect(Math.min(apart(player, called), apart(called, met))).toBeGreaterThan(0.15)
  },
)

test.each(['schlummkoloss', 'ozeanwal'] as const)(
  'in a hall, nothing hangs between the camera and whoever calls %s',
  async own => {
    const { scene } = newBattle()
    await scene.buildStage(0, true)
    const hall = [...scene.root.children]
    Object.assign(scene.camera, { aspect: 0.46 })
    const called = scene.spawnModel(makeMonster(own, 30, rng), 0, 0, false)
    const met = scene.spawnModel(foe, 1, 0, false)
    const player = scene.spawnTrainer({}, 0, 'Rio').root
    watchThrow(scene)
    scene.root.updateWorldMatrix(true, true)
    const eye = scene.camera.position
    for (const { x, z } of [called.base, met.base, player.position]) {
      const way = new THREE.Vector3(x, 1, z).sub(eye)
      const sight = new THREE.Raycaster(eye, way.clone().normalize(), 0, way.length())
      // light hides nobody
      const solid = sight
        .intersectObjects<THREE.Mesh<THREE.BufferGeometry, THREE.Material>>(hall)
        .filter(({ object }) => !object.material.transparent)
      expect(solid).toEqual([])
    }
  },
)

test('a creature that is spawned again replaces its old figure', () => {
  const { scene } = newBattle()
  scene.buildWorldStage(wild)
  const before = scene.spawnModel(foe, 1, 0, false)
  const giant = scene.spawnModel({ ...foe, boss: 6 }, 1, 0, false)
  expect(scene.models.size).toBe(1)
  expect(before.c.root.parent).toBeNull()
  expect(giant.scale).toBeCloseTo(2.1 * before.scale)
})

test('the opponent is seen beside their creature, also when the phone is turned', () => {
  const { scene } = newBattle()
  scene.buildWorldStage({ ...wild, kind: 'trainer' })
  const { base } = scene.spawnModel(foe, 1, 0, false)
  scene.foeCh = scene.spawnTrainer({}, 1, 'Rian')
  const { root } = scene.foeCh
  for (const aspect of [0.5, 2, 0.5]) {
    scene.camera.aspect = aspect
    scene.defaultCam()
    const { pos } = scene.camTarget
    const [creature, trainer] = [base, root.position].map(({ x, z }) => Math.atan2(x - pos.x, z - pos.z))
    expect(Math.abs(creature! - trainer!)).toBeGreaterThan(0.1)
  }
})

test('a region has the same scenery every time, and the summit a stage of its own', async () => {
  const { scene } = newBattle()
  const places = async (region: number, indoor = false) => {
    await scene.buildStage(region, indoor)
    const plants: number[] = []
    scene.root.traverse(one => {
      if (one instanceof THREE.InstancedMesh) plants.push(...one.instanceMatrix.array)
    })
    return plants
  }
  const valley = await places(0)
  expect(valley.length).toBeGreaterThan(0)
  expect(await places(0)).toEqual(valley)
  expect(await places(3)).not.toEqual(valley)
  expect((await places(99)).length).toBeGreaterThan(0)
  expect((await places(16, true)).length).toBeGreaterThan(0)
  expect(scene.scene.children).toHaveLength(1)
})
