/** Stands in for the game, so that its screens can be built, looked at and tested without it. */
import { Audio } from '../../core/audio.ts'
import { type Device, Input } from '../../core/input.ts'
import { Radio } from '../../core/radio.ts'
import { createRng } from '../../core/rng.ts'
import { Settings } from '../../core/settings.ts'
import { playerText } from '../../data/story.ts'
import { Preview } from '../../engine/preview.ts'
import { buildLayout } from '../../logic/layout.ts'
import { mainObjective } from '../../logic/progress.ts'
import { createStore } from '../../logic/save.ts'
import type { Game, World } from '../../ui/game.ts'
import { UI } from '../../ui/ui.ts'
import { StandInPreview } from './preview.ts'
import { saveNamed } from './saves.ts'

/**
 * Assembles a game object for screens out of working parts, such as settings, input, audio, UI and
 * store, and of stubs for the rest. Most actions that would lead out of a screen only add their
 * name to `calls`, show it as a toast and give a fixed answer. The query picks the save, the
 * region, the device and the kind of preview. All parts share one settings object and one save, so
 * a change made by one screen is seen by the others.
 */
export interface StandIn extends Game {
  readonly preview: StandInPreview | Preview
  world: World
  slot: number
  /** What screens asked of the game, in order. */
  readonly calls: string[]
}

export function makeGame(root: HTMLElement, query: URLSearchParams): StandIn {
  const settings = new Settings()
  const input = new Input(settings)
  const audio = new Audio(settings)
  const device = query.get('device')
  // Without `device` in the query, the input keeps its own starting value.
  if (device) input.lastDevice = device as Device
  const ui = new UI(root, { audio, input, settings })
  const save = saveNamed(query.get('save') ?? 'rich')
  // The gender is read at each call, so a change made in the creator or wardrobe would show in the
  // next text.
  ui.textFilter = text => playerText(text, save.player.gender)
  const calls: string[] = []
  // Makes a stub that ignores its arguments. `result` is created once, with the game, so repeated
  // calls return the same promise; it is already settled and can be awaited again and again.
  const called =
    <T>(name: string, result: T) =>
    () => {
      calls.push(name)
      ui.toast(name, '🎬')
      return result
    }
  const region = Number(query.get('region') ?? 5)
  // One layout serves both the world and `objectiveTarget`, so the target lies in the region the
  // world names.
  const layout = buildLayout(region)
  const store = createStore(localStorage)

  return {
    ui,
    save,
    settings,
    input,
    audio,
    radio: new Radio(settings, audio),
    preview: query.has('figures') ? new Preview() : new StandInPreview(),
    renderer: {
      canvas: document.querySelector<HTMLCanvasElement>('#game')!,
      stats: { fps: 60, ms: 12, calls: 104, tris: 269_000, geos: 310, tex: 48, scale: 1 },
      profileName: 'medium',
      // Draws nothing. The battle screen takes only the canvas from here and makes its own
      // renderer for it.
      render() {},
    },
    world: {
      current: { type: 'region', region, layout },
      near: null,
      wild: [],
      npcs: [],
      mount: null,
      follower: null,
      photo: null,
      // Only recorded, without a toast, unlike the stubs made by `called`.
      refreshFollower: () => calls.push('refreshFollower'),
    } as unknown as World,
    hud: { show: () => {} },
    store,
    slot: 1,
    rng: createRng('screens'),
    busy: 0,
    coop: null,
    calls,

    // Not a mere stub: besides being recorded, it writes the save to slot 1 of the store on the
    // browser's `localStorage`, and passes on what the store answers.
    saveNow() {
      calls.push('saveNow')
      return store.write(1, save)
    },
    exportSave: called('exportSave', undefined),
    importSave: called('importSave', undefined),
    toTitle: called('toTitle', undefined),
    toggleFullscreen: called('toggleFullscreen', undefined),
    updateMusic: () => calls.push('updateMusic'),
    objective: () => mainObjective(save),
    objectiveTarget: () => ({ x: layout.plaza.x, z: layout.plaza.z }),
    // Fixed answers, so screens behave as if out of town and by day, whatever region the query
    // names.
    inTown: () => false,
    isNight: () => false,
    offerMove: called('offerMove', Promise.resolve(true)),
    processGrowth: called('processGrowth', Promise.resolve()),
    evolveInWorld: called('evolveInWorld', Promise.resolve()),
    dexRewards: () => calls.push('dexRewards'),
    battle: called('battle', Promise.resolve({ outcome: 'win' as const })),
    applyLook: called('applyLook', undefined),
    openWardrobe: called('openWardrobe', Promise.resolve(true)),
    openOnline: called('openOnline', Promise.resolve()),
    coopLobby: called('coopLobby', Promise.resolve()),
    startCoop: called('startCoop', undefined),
    openCamp: called('openCamp', Promise.resolve()),
    openPhoto: called('openPhoto', Promise.resolve()),
    flyMenu: called('flyMenu', Promise.resolve()),
  }
}
