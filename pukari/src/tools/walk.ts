/**
 * A walk through the world, with the keys of the game: arrows or WASD, Shift runs, E uses what is near.
 * The page's query chooses `region`, `interior` (its kind), `at` (x,z,yaw or a spawn of the region), `time` in
 * minutes of the day, `weather`, `q` (graphics profile), `team` (species ids), `cheats` and `first` (the story's
 * very beginning). Scripts of developers drive it through `__walk`.
 */
import { loadDisplayFont } from '../core/display-font.ts'
import { createRng } from '../core/rng.ts'
// builds the species whose figures are files
import '../engine/models.ts'
import { ensure } from '../logic/cheats.ts'
import type { InteriorKind } from '../logic/layout.ts'
import { makeMonster } from '../logic/monster.ts'
import type { Save } from '../logic/save.ts'
import { StandIn } from './walk/stand-in.ts'

const hooks = globalThis as { __ready?: boolean; __error?: string; __walk?: StandIn }
const info = document.querySelector<HTMLElement>('#info')!
const query = new URLSearchParams(location.search)
const game = new StandIn(document.querySelector<HTMLCanvasElement>('#c')!, query.get('q') ?? 'medium')
hooks.__walk = game

function prepare(save: Save): void {
  const rng = createRng('walk')
  const team = (query.get('team') ?? 'glutzahn').split(',').filter(Boolean)
  save.team = team.map(id => makeMonster(id, 40, rng))
  save.badges = 16
  save.worldTime = Number(query.get('time') ?? 600)
  game.frozen = query.has('time')
  if (!query.has('first')) save.flags['firstQuest'] = save.flags['metUlme'] = true
  for (const cheat of (query.get('cheats') ?? '').split(',').filter(Boolean)) ensure(save).on[cheat] = true
}

async function start(): Promise<void> {
  const { world } = game
  prepare(game.save)
  await loadDisplayFont()
  const region = Number(query.get('region') ?? 0)
  const [x, z, ry = 0] = (query.get('at') ?? '').split(',').map(Number)
  const spawn = z === undefined ? query.get('at') || 'start' : { x: x!, z, ry }
  game.busy++
  await world.loadRegion(region, spawn, (done, text) => {
    info.textContent = `${Math.round(100 * done)} % ${text}`
  })
  const weather = query.get('weather')
  if (weather) world.setWeather(weather as Parameters<typeof world.setWeather>[0])
  const kind = query.get('interior') as InteriorKind | null
  if (kind) await world.loadInterior(kind, region)
  game.busy--
  hooks.__ready = true
}

let last = performance.now()
game.renderer.renderer.setAnimationLoop(now => {
  const dt = Math.min(0.05, (now - last) / 1000)
  last = now
  game.frame(dt)
  if (hooks.__ready) showState()
})

function showState(): void {
  const { world, renderer, save, log } = game
  const { current, near, player } = world
  const { x = 0, z = 0 } = player?.root.position ?? {}
  const place = current?.type === 'interior' ? current.kind : `Region ${current?.region}`
  const { fps, calls, tris } = renderer.stats
  info.textContent = [
    `${place} ${x.toFixed(1)}, ${z.toFixed(1)} ${Math.floor(save.worldTime / 60)} Uhr fps ${fps} calls ${calls} tris ${tris}`,
    near ? `${near.prompt ?? ''}: ${near.label}` : '',
    ...log,
  ].join('\n')
}

start().catch((error: Error) => {
  console.error(error)
  hooks.__error = error.message
  info.textContent = `Fehler: ${error.message}\n${error.stack}`
})
