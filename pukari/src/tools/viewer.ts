/**
 * Shows one kind of 3D content at a time, chosen by the page's query: `mode` picks an exhibit, `q` the graphics
 * profile, `cam` the camera and its target, `time` the minutes of the day. Tools photograph it once `__ready` is set.
 */
import { loadDisplayFont } from '../core/display-font.ts'
import { own } from '../core/lookup.ts'
import { type Exhibit, makeStage } from './viewer/stage.ts'

/**
 * Any other mode shows the bare sky. Each loads only the parts of the game that it shows, so that one of them can be
 * looked at while another is being rebuilt.
 */
const EXHIBITS: Readonly<Record<string, () => Promise<Exhibit>>> = {
  kit: async () => (await import('./viewer/kit.ts')).showKit,
  map: async () => (await import('./viewer/map.ts')).showMap,
  town: async () => (await import('./viewer/town.ts')).showTown,
  interior: async () => (await import('./viewer/interior.ts')).showInterior,
  puzzle: async () => (await import('./viewer/puzzle.ts')).showPuzzle,
  creatures: async () => (await import('./viewer/creatures.ts')).showCreatures,
  players: async () => (await import('./viewer/people.ts')).showPlayers,
  chars: async () => (await import('./viewer/people.ts')).showCharacters,
  poses: async () => (await import('./viewer/poses.ts')).showPoses,
}

const hooks = globalThis as { __ready?: boolean; __error?: string }
const info = document.querySelector<HTMLElement>('#info')!
const query = new URLSearchParams(location.search)
const stage = makeStage(document.querySelector<HTMLCanvasElement>('#c')!, query, info)

async function build(): Promise<void> {
  await loadDisplayFont()
  const show = await own(EXHIBITS, query.get('mode') ?? 'map')?.()
  await show?.(stage, query)
  hooks.__ready = true
}

build().catch((error: Error) => {
  console.error(error)
  hooks.__error = error.message
  info.textContent = `Fehler: ${error.message}\n${error.stack}`
})
