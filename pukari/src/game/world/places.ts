/** Comes into places and leaves them. While the player is inside a building, its region waits outside as it is. */
import { own } from '../../core/lookup.ts'
import type { Palette } from '../../data/land-colours.ts'
import { paletteFor } from '../../data/land-colours.ts'
import { SUMMIT } from '../../data/regions.ts'
import { trainerById } from '../../data/trainers.ts'
import type { Covers } from '../../engine/covers.ts'
import { disposeTree, freeFigure } from '../../engine/dispose.ts'
import { sendForCreature } from '../../engine/models.ts'
import { loadItem, sendForAdventurers, sendForPerson } from '../../engine/nimbrel.ts'
import { sendForPhotos } from '../../engine/textures/photos.ts'
import type { InteriorKind } from '../../logic/layout.ts'
import { buildLayout, type Layout, type Stance } from '../../logic/layout.ts'
import { buildInterior, lightInterior } from '../../world/interiors.ts'
import { buildPuzzleView } from '../../world/puzzle-view.ts'
import { buildRegionMap } from '../../world/region-map.ts'
import type { PuzzleArea, RegionScene } from '../../world/types.ts'
import { applyAtmosphere, hideSky, showSky } from './atmosphere.ts'
import type { World } from './base.ts'
import { refreshBeacons } from './beacons.ts'
import { fitLens, snapCamera } from './cameras.ts'
import { leadOf, refreshFollower, standBehind } from './follower.ts'
import { updateGates } from './ground.ts'
import type { InteriorPlace, Place, RegionPlace, ReturnPoint, SpawnPoint } from './place.ts'
import { buildPlayer } from './player.ts'
import { spawnWild } from './roamers.ts'
import { spawnRegionNPCs, spawnSummitNPCs } from './townspeople.ts'

const START = 'start'
/** The camera's distance in halls and caves, and in rooms. */
const FAR_VIEW = 9
const NEAR_VIEW = 7
const INDOOR_PITCH = 0.58

export async function loadRegion(
  world: World,
  region: number,
  spawn: string | SpawnPoint = START,
  onProgress: (done: number, text: string) => void = () => {},
): Promise<Place> {
  const { game, scene, mapCache, current } = world
  if (current?.type === 'interior') Object.assign(world.cam, current.outdoors)
  const waiting = takeParked(world, region)
  unload(world)

  // they come while the land is built, the player and the companion first
  sendForPerson(game.save.player.look, 'now')
  const lead = leadOf(world)
  if (lead) sendForCreature(lead.id, 'now')
  sendForAdventurers()
  sendForPhotos()
  const layout = mapCache.get(region) ?? buildLayout(region)
  mapCache.set(region, layout)
  const map =
    waiting ??
    (await buildRegionMap(layout, { quality: game.quality, onProgress, save: game.save, loadItem }))
  scene.add(map.root)
  const place: RegionPlace = { type: 'region', region, map, layout, height: map.height }
  world.current = place
  applyAtmosphere(world, paletteFor(region), isAlwaysNight(layout))

  if (layout.puzzle) {
    const { x, z, kind } = layout.puzzle
    const area = { x, z, kind, key: `region:${region}` }
    addPuzzle(world, area, map.height(x, z), Math.floor(region / 4), map.palette)
  }
  // after the puzzle, so that nobody is put into it
  if (region === SUMMIT) spawnSummitNPCs(world)
  else spawnRegionNPCs(world, region, layout)
  spawnWild(world, region, layout)
  refreshBeacons(world)

  const { x, z, ry = 0 } = spawnPoint(layout, spawn)
  placePlayer(world, x, z, ry)
  const { save } = game
  save.location = { map: `region:${region}`, x, z, ry }
  save.visited[region] = true

  // now, since it has a shader of its own
  refreshFollower(world)
  updateGates(world)
  await game.renderer.precompile(scene, world.camera, everybody(world))
  onProgress(1, 'Bereit')
  return place
}

export async function loadInterior(
  world: World,
  kind: InteriorKind,
  region: number,
  { returnTo }: { returnTo?: ReturnPoint } = {},
): Promise<Place> {
  const { game, scene, cam, current } = world
  const { pitch, dist, reach } = current?.type === 'interior' ? current.outdoors : cam
  unload(world, true)

  const interior = buildInterior(kind, region, game.save)
  scene.add(interior.group)
  const place: InteriorPlace = {
    type: 'interior',
    kind,
    region,
    interior,
    height: interior.height,
    returnTo: returnTo ?? null,
    outdoors: { pitch, dist, reach },
  }
  world.current = place
  lightInterior(interior, game.sky.sun.castShadow)
  hideSky(world, interior.dark ?? false)
  fitLens(world)

  if (interior.puzzleArea) {
    addPuzzle(world, interior.puzzleArea, 0, Math.floor(region / 4), paletteFor(region))
  }
  for (const { hidden, ...slot } of interior.npcs) {
    if (!hidden)
      world.addNPC({ ...slot, name: slot.name ?? trainerById(slot.trainer ?? '')?.name, interior: true })
  }

  const { x, z, ry } = interior.spawn
  placePlayer(world, x, z, ry)
  const wide = kind === 'arena' || kind === 'league' || kind === 'cave'
  cam.dist = wide ? FAR_VIEW : NEAR_VIEW
  cam.pitch = INDOOR_PITCH
  snapCamera(world)
  void game.renderer.precompileRoom(scene, world.camera, everybody(world))
  return place
}

/** Settles when all figures of the place can be seen. */
function everybody({ npcs, wild, player, follower }: World): Promise<unknown> {
  const figures = [...npcs.map(({ ch }) => ch), ...wild.map(({ c }) => c), player, follower?.c]
  return Promise.all(figures.map(figure => figure?.ready))
}

/** The scene of a region that waits outside, if it still fits what the player sees and has done. */
function takeParked(world: World, region: number): RegionScene | null {
  const { parked, game } = world
  if (parked?.region !== region || parked.quality !== game.quality || parked.save !== game.save) return null
  world.parked = null
  return parked.map
}

export function unload(world: World, park = false): void {
  const { current, game, player } = world
  if (!park || current?.type === 'region') dropParked(world)

  for (const { ch } of world.npcs) freeFigure(ch)
  for (const { c } of world.wild) freeFigure(c)
  for (const extra of world.extras) freeFigure(extra)
  for (const { group } of world.puzzles) {
    coversOf(current)?.removeTree(group)
    free(group)
  }
  for (const beacon of world.beacons) beacon.removeFromParent()
  world.npcs = []
  world.wild = []
  world.extras = []
  world.puzzles = []
  world.beacons = []

  if (current?.type === 'interior') free(current.interior.group)
  if (current?.type === 'region') {
    const { region, map } = current
    if (park) {
      map.root.removeFromParent()
      world.parked = { region, map, quality: game.quality, save: game.save }
    } else freeRegion(map)
  }

  const wasMounted = world.mount !== null
  world.current = null
  world.near = null
  world.mount = null
  if (wasMounted && player) refreshFollower(world)
  showSky(world)
}

export function dropParked(world: World): void {
  if (world.parked) freeRegion(world.parked.map)
  world.parked = null
}

function freeRegion({ root, field }: RegionScene): void {
  free(root)
  field.dispose()
}

function free(root: THREE.Object3D): void {
  root.removeFromParent()
  disposeTree(root)
}

/** A save or a journey may name a spawn that this region doesn't have. */
function spawnPoint({ spawn }: Layout, wanted: string | SpawnPoint): SpawnPoint {
  if (typeof wanted !== 'string') return wanted
  return own(spawn as Record<string, Stance>, wanted) ?? spawn.start
}

function isAlwaysNight({ biome }: Layout): boolean {
  return biome === 'meadow-night' || biome === 'bay-night'
}

export function placePlayer(world: World, x: number, z: number, ry: number): void {
  if (!world.player) buildPlayer(world)
  const { player, cam } = world
  if (!player) return
  player.root.position.set(x, world.height(x, z), z)
  player.root.rotation.y = ry
  cam.yaw = ry + Math.PI
  cam.target.copy(player.root.position)
  standBehind(world)
  snapCamera(world)
}

export function addPuzzle(
  { save, scene, puzzles, current }: World,
  area: PuzzleArea,
  y: number,
  difficulty: number,
  palette: Palette,
): void {
  const { key } = area
  const solved = save.puzzles[key] === true
  const view = buildPuzzleView(area, y, { seed: key, difficulty, solved, palette })
  scene.add(view.group)
  coversOf(current)?.addTree(view.group)
  puzzles.push(view)
}

function coversOf(place: Place | null): Covers | undefined {
  return place?.type === 'region' ? place.map.covers : place?.interior.covers
}
