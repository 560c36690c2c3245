import '../../world/fixtures/page.ts'
import { expect, test, vi } from 'vitest'
import { createRng } from '../../core/rng.ts'
import { MOVES, type MoveId } from '../../data/moves.ts'
import { THREE } from '../../engine/three.ts'
import { type BattleEvent, createBattle, runTurn } from '../../logic/battle.ts'
import { type Monster, makeMonster } from '../../logic/monster.ts'
import type { StageModel } from './actors.ts'
import { throwBall } from './capsule.ts'
import { moveFx } from './effects.ts'
import { playEvents } from './events.ts'
import { evolutionSequence } from './evolution.ts'
import { cleanup, finish } from './finish.ts'
import { newScene } from './fixtures.ts'
import { tweenHp } from './plates.ts'
import { catchUp, toldOf } from './story.ts'

const rng = createRng('show')

// no file ever comes, and a test has less patience than a player
const later = setTimeout
vi.stubGlobal('setTimeout', (then: () => void, ms = 0) => later(then, ms / 100))
vi.stubGlobal('fetch', () => new Promise(() => {}))

/** A stage on which creatures stand and do nothing by themselves. */
function newShow(own: Monster[], foes: Monster[], kind: 'wild' | 'trainer' = 'wild') {
  const { scene, save } = newScene()
  save.team = own
  scene.opts = { kind, foeTeam: foes }
  scene.b = createBattle({ rng, kind, player: { team: own }, foe: { team: foes } })
  const place = (side: number) => new THREE.Vector3(side ? 2.7 : -2.7, 0, side ? -2.4 : 2.4)
  const models: StageModel[] = []
  Object.assign(scene, {
    floorAt: () => 0,
    up: ({ x, z }: THREE.Vector3, y: number) => new THREE.Vector3(x, y, z),
    slotPos: place,
    cameraShake: vi.fn(),
    focusOn: vi.fn(),
    renderHUD: vi.fn(),
    spawnModel({ uid }: Monster, side: 0 | 1, slot: number) {
      const c = { root: new THREE.Group(), play: vi.fn(), hitFlash: vi.fn(), setTint: vi.fn() }
      const box = new THREE.Box3(new THREE.Vector3(-1, 0, -1), new THREE.Vector3(1, 2, 1))
      const model = { c, side, slot, scale: 1, box, uid, base: place(side) } as unknown as StageModel
      scene.models.set(uid, model)
      return model
    },
    removeModel: (uid: string) => scene.models.delete(uid),
    tweenScale: async ({ c }: StageModel, _from: number, to: number) => void c.root.scale.setScalar(to),
  })
  for (const side of [0, 1] as const) {
    models.push(scene.spawnModel(scene.b.sides[side].team[0]!, side, 0))
  }
  catchUp(scene.story, scene.b)
  scene.clock.start()
  return { scene, save, own: models[0]!, foe: models[1]! }
}

type Show = ReturnType<typeof newShow>['scene']

/** Lets time pass until it is over; returns the milliseconds that it took. */
async function watch(scene: Show, play: Promise<unknown>): Promise<number> {
  const start = scene.clock.now
  let over = false
  const end = play.finally(() => {
    over = true
  })
  while (!over) {
    scene.clock.advance(1 / 30)
    scene.fx.update(1 / 30)
    scene.solids.update(1 / 30)
    await new Promise(setImmediate)
  }
  await end
  return scene.clock.now - start
}

test("every move takes less than 1.8 seconds, also one that this device doesn't know", async () => {
  const { scene, own, foe } = newShow([makeMonster('glutzahn', 9, rng)], [makeMonster('samenling', 9, rng)])
  const move = (id: string, missed = false) =>
    moveFx(
      scene,
      { t: 'move', move: id as MoveId, uid: own.uid } as Parameters<typeof moveFx>[1],
      own,
      foe,
      missed,
    )
  for (const id of [...Object.keys(MOVES), 'constructor']) {
    expect([id, (await watch(scene, move(id))) < 1800]).toEqual([id, true])
  }
  await watch(scene, move('ansturm', true))
  await watch(scene, scene.clock.wait(1000))
  for (const { c, base } of [own, foe]) expect(c.root.position.distanceTo(base)).toBeLessThan(0.01)
})

test('the shown hit points follow the events played so far, although the whole turn is already computed', async () => {
  const one = makeMonster('glutzahn', 30, rng)
  const other = makeMonster('gezeitenlon', 30, rng)
  for (const m of [one, other]) m.moves = [{ id: 'stoss', pp: 9 }]
  const { scene } = newShow([one], [other])
  scene.tweenHp = (m, from, to) => tweenHp(scene, m, from, to)
  const full = [one.hp, other.hp]
  const lines: number[][] = []
  scene.log = async text => {
    if (text) lines.push([one, other].map(m => toldOf(scene.story, m).hp))
  }
  // both hit without a word about it, so that only the moves are told
  const events = runTurn(scene.b, [{ slot: 0, type: 'move', move: 'stoss', target: 0 }]).map(event =>
    event.t === 'damage' ? { ...event, text: '' } : event,
  )
  await watch(scene, playEvents(scene, events))
  expect(lines[0]).toEqual(full)
  expect(lines[1]!.filter((hp, i) => hp === full[i])).toHaveLength(1)
})

test.each([true, false])(
  'a thrown capsule takes the creature off the stage only if it is caught: %s',
  async caught => {
    const { scene, foe } = newShow([makeMonster('glutzahn', 9, rng)], [makeMonster('samenling', 9, rng)])
    const event = { t: 'ball', item: 'pukariball', uid: foe.uid, shakes: 3, caught, text: '' } as const
    await watch(scene, throwBall(scene, event))
    expect(scene.models.has(foe.uid)).toBe(!caught)
    expect(foe.c.root.scale.x).toBe(caught ? 0.01 : foe.scale)
  },
)

test.each<[string, BattleEvent & { t: 'end' }, copies: boolean, told: string[], grown: string[]]>([
  [
    'a win pays coins, offers new moves and lets creatures evolve',
    { t: 'end', outcome: 'win' },
    false,
    ['Du erhältst ★300 Sternmünzen.', '„Gut gekämpft!“'],
    ['offer', 'evolve'],
  ],
  ['after a defeat nobody evolves', { t: 'end', outcome: 'lose' }, false, [], ['offer']],
  [
    "copies of the player's creatures neither learn moves nor evolve",
    { t: 'end', outcome: 'run' },
    true,
    [],
    [],
  ],
])('%s', async (_, { outcome }, copies, told, grown) => {
  const m = makeMonster('glutzahn', 16, rng)
  const { scene, save } = newShow([m], [makeMonster('samenling', 9, rng)], 'trainer')
  if (copies) save.team = [{ ...m, uid: 'the real one' }]
  Object.assign(scene.opts, { reward: 300, defeatText: 'Gut gekämpft!' })
  scene.b.learnRequests = [{ uid: m.uid, move: 'glut' }]
  scene.b.pendingEvolutions = [{ uid: m.uid, to: 'samenling' }]
  const seen: string[] = []
  scene.game.offerMove = async () => seen.push('offer') > 0
  scene.evolutionSequence = async () => void seen.push('evolve')
  const log = vi.fn(async (_text: string) => {})
  scene.log = log
  await finish(scene, { outcome } as Parameters<typeof finish>[1])
  expect([log.mock.calls.map(([text]) => text), seen]).toEqual([told, grown])
  expect(scene.cleanup).toHaveBeenCalledTimes(1)
})

test.each([
  ['is refused', 1, 'glutzahn', 'samenling', 'Glutzahn hat sich nicht entwickelt.'],
  ['is seen', 0, 'glutzahn', 'samenling', 'Glückwunsch! Dein Glutzahn hat sich zu Samenling entwickelt!'],
  [
    'ends without its model',
    0,
    'hutzel',
    'hutzelhut',
    'Glückwunsch! Dein Hutzel hat sich zu Hutzelhut entwickelt!',
  ],
] as const)('an evolution %s', async (_, answer, from, to, said) => {
  const m = makeMonster(from, 1, rng)
  const { scene, save } = newShow([m], [makeMonster('samenling', 9, rng)])
  const say = vi.fn(async (_lines: string[]) => 0)
  Object.assign(scene.ui, { ask: async () => answer, say, fade: async () => {} })
  Object.assign(scene.audio, { stopMusic: vi.fn() })
  scene.game.dexRewards = vi.fn()
  await watch(scene, evolutionSequence(scene, m, to))
  expect([m.id, save.dex[to]]).toEqual(answer ? [from, undefined] : [to, 2])
  expect(say.mock.calls[0]).toEqual([[said]])
})

test('cleaning up in the middle of an attack empties the stage and ends the attack', async () => {
  const { scene, own, foe } = newShow([makeMonster('glutzahn', 9, rng)], [makeMonster('samenling', 9, rng)])
  const hidden = new THREE.Group()
  hidden.visible = false
  scene.hidden = [hidden]
  const world = new THREE.Scene()
  world.add(scene.root)
  const event = { t: 'move', move: 'beben', uid: own.uid } as Parameters<typeof moveFx>[1]
  const attack = moveFx(scene, event, own, foe)
  scene.clock.advance(0.1)
  cleanup(scene)
  await attack
  expect([world.children.length, scene.models.size, hidden.visible, scene.active]).toEqual([
    0,
    0,
    true,
    false,
  ])
})
