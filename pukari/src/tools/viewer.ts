/**
 * Shows one kind of 3D content at a time, chosen by the page's query: `mode` picks an exhibit, `q` the graphics
 * profile, `cam` the camera and its target, `time` the minutes of the day. Tools photograph it once `__ready` is set.
 */
import { loadDisplayFont } from '../core/display-font.ts'
import { own } from '../core/lookup.ts'
import { showInterior } from './viewer/interior.ts'
import { showKit } from './viewer/kit.ts'
import { showMap } from './viewer/map.ts'
import { showPuzzle } from './viewer/puzzle.ts'
import { type Exhibit, makeStage } from './viewer/stage.ts'

/** Any other mode shows the bare sky. */
const EXHIBITS: Readonly<Record<string, Exhibit>> = {
  kit: showKit,
  map: showMap,
  interior: showInterior,
  puzzle: showPuzzle,
}

const hooks = globalThis as { __ready?: boolean; __error?: string }
const info = document.querySelector<HTMLElement>('#info')!
const query = new URLSearchParams(location.search)
const stage = makeStage(document.querySelector<HTMLCanvasElement>('#c')!, query, info)

async function build(): Promise<void> {
  await loadDisplayFont()
  await own(EXHIBITS, query.get('mode') ?? 'map')?.(stage, query)
  hooks.__ready = true
}

build().catch((error: Error) => {
  console.error(error)
  hooks.__error = error.message
  info.textContent = `Fehler: ${error.message}\n${error.stack}`
})
