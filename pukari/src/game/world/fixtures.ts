/** A world without a page, for tests. Import it first. */
import '../../world/fixtures/page.ts'
import { vi } from 'vitest'
import { PROFILES } from '../../core/profiles.ts'
import { DEFAULTS } from '../../core/settings.ts'
import { Sky } from '../../engine/sky.ts'
import { THREE } from '../../engine/three.ts'
import type { Building } from '../../logic/layout.ts'
import { newSave, type Save } from '../../logic/save.ts'
import { BLOCK, FREE, WATER } from '../../logic/walkgrid.ts'
import { type RegionPlace, World, type WorldGame, type WorldInput } from '../world.ts'

vi.stubGlobal('innerWidth', 1280)
vi.stubGlobal('innerHeight', 720)
vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setImmediate(draw))
vi.stubGlobal('ImageData', class {})
// pictures and models never arrive
Object.assign(document, { createElementNS: () => new EventTarget() })
vi.stubGlobal('fetch', () => new Promise(() => {}))

/** A game that only notes what the world asks of it. Its members may be changed. */
export function newWorld() {
  const save: Save = newSave()
  save.flags['firstQuest'] = save.flags['metUlme'] = true
  const game = {
    save,
    quality: PROFILES.low,
    settings: { get: vi.fn((key: keyof typeof DEFAULTS) => DEFAULTS[key]) as WorldGame['settings']['get'] },
    renderer: { precompile: vi.fn(async () => {}), precompileRoom: vi.fn(async () => {}) },
    sky: null as unknown as Sky,
    audio: { sfx: vi.fn() },
    ui: { toast: vi.fn(), free: () => ({ left: 0, right: 1, top: 0, bottom: 0.7 }) },
    busy: 0,
    northOpen: vi.fn(() => false),
    guildBattlesAt: vi.fn(() => []),
    script: vi.fn((run: () => unknown) => run()),
    storyTriggers: vi.fn(),
    talkToNPC: vi.fn(),
    trainerSpotted: vi.fn(),
    randomEncounter: vi.fn(),
    encounterFromWild: vi.fn(),
    onSteps: vi.fn(),
    onPuzzleResult: vi.fn(),
  } satisfies WorldGame
  const world = new World(game)
  game.sky = new Sky(world.scene, game.quality)
  return { game, world }
}

/** Nobody touches anything; `move` may be set. */
export function stillInput(): WorldInput & { move: { x: number; y: number } } {
  return { move: { x: 0, y: 0 }, held: () => false, takeCamera: () => ({ x: 0, y: 0, zoom: 0 }) }
}

/**
 * Puts the player into an open field drawn in cells of 10 m: " " is free, "#" blocked and "~" water. Its first cell
 * has its corner at 0, 0; rows follow along z. Everything around it is blocked.
 */
export function openField({ world }: ReturnType<typeof newWorld>, rows: readonly string[]): RegionPlace {
  const at = (x: number, z: number) =>
    ({ ' ': FREE, '~': WATER })[rows[Math.floor(z / 10)]?.[Math.floor(x / 10)] ?? '#'] ?? BLOCK
  const water = new THREE.Mesh(new THREE.PlaneGeometry(600, 600).rotateX(-Math.PI / 2))
  const height = (x: number, z: number) => (at(x, z) === WATER ? -2 : 0)
  const place = {
    type: 'region',
    region: 0,
    height,
    layout: { waterLevel: -0.55, buildings: [] as Building[] },
    map: { grid: { at }, dynamic: [], surfaces: [water], height, update() {} },
  } as unknown as RegionPlace
  world.current = place
  world.buildPlayer()
  return place
}
