/** A battle scene without a page, for tests. Import it first. */
import '../../world/fixtures/page.ts'
import { vi } from 'vitest'
import { createRng } from '../../core/rng.ts'
import { THREE } from '../../engine/three.ts'
import { type BattleEvent, playerOptions, targetsFor } from '../../logic/battle.ts'
import { newSave } from '../../logic/save.ts'
import type { Screen } from '../../ui/screen.ts'
import type { Answer, BattleGame } from '../battle-scene.ts'

vi.stubGlobal('innerWidth', 1280)
vi.stubGlobal('innerHeight', 720)
vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setImmediate(draw))
const { BattleScene } = await import('../battle-scene.ts')

/** Plays events at once and notes them; the creatures use their hardest move unless a test answers for them. */
export function newScene() {
  const save = newSave()
  const stack: Screen[] = []
  const ui = {
    stack,
    toast: vi.fn(),
    pop: (screen?: Screen) => stack.splice(screen ? stack.indexOf(screen) : -1, 1),
  }
  const game = {
    save,
    ui,
    rng: createRng('battle'),
    audio: { sfx: vi.fn() },
    renderer: { precompile: async () => {} },
    sky: { night: 0 },
    world: { current: null, player: null, weather: null },
    isNight: () => false,
  }
  const scene = new BattleScene(game as unknown as BattleGame)
  const played: BattleEvent[] = []
  const nothing = ['buildStage', 'buildHUD', 'menuArea', 'cry', 'cleanup', 'defaultCam', 'update'] as const
  for (const name of nothing) scene[name] = vi.fn()
  const figure = () => ({ root: { visible: true }, play: () => {} })
  Object.assign(scene, {
    spawnModel: vi.fn((_: unknown, side: number) => ({
      c: figure(),
      side,
      base: new THREE.Vector3(),
      box: new THREE.Box3(),
    })),
    spawnTrainer: vi.fn(figure),
    tweenScale: async () => {},
    tweenHp: vi.fn(async () => {}),
    log: vi.fn(async () => {}),
    finish: vi.fn(async () => {}),
    logEl: { textContent: '' },
    skipScreen() {
      const screen = {} as Screen
      stack.push(screen)
      return screen
    },
  })
  scene.playEvents = vi.fn(async events => void played.push(...events))
  scene.chooseAction = vi.fn(async slot => hardestMove(slot))
  scene.offerRetreat = vi.fn(async () => false)
  scene.chooseSwitch = vi.fn(async () => {
    const { team, active } = scene.b.sides[0]
    return team.findIndex(({ hp }, i) => hp > 0 && !active.includes(i))
  })

  function hardestMove(slot: number): Answer {
    const usable = playerOptions(scene.b, slot)!.moves.filter(({ disabled }) => !disabled)
    const [best] = usable.toSorted((a, b) => b.move.power - a.move.power)
    const target = targetsFor(scene.b, 0)[0] ?? 0
    return { slot, type: 'move', move: best?.id ?? 'verzweiflung', target }
  }
  return { scene, save, played, stack }
}

/** An answer that never comes; `cancelChoice` closes the menu as it closes a real one. */
export function openForEver<T>(scene: InstanceType<typeof BattleScene>, cancelled: T): Promise<T> {
  return new Promise(resolve => {
    scene.cancelChoice = () => resolve(cancelled)
  })
}
