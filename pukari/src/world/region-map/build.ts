/** Builds a region from its layout: ground, plants, buildings, and all that the player can use. */
import type { GraphicsProfile } from '../../core/profiles.ts'
import { createRng } from '../../core/rng.ts'
import { paletteFor } from '../../data/land-colours.ts'
import { porchHeight } from '../../engine/buildings.ts'
import { nextFrame, paced } from '../../engine/pace.ts'
import { buildTerrain } from '../../engine/terrain.ts'
import { venueFloor } from '../../engine/townstyle.ts'
import { footingAt, heightAt, type Layout } from '../../logic/layout.ts'
import { BLOCK, buildWalkGrid } from '../../logic/walkgrid.ts'
import type { RegionScene } from '../types.ts'
import { hangArms, type ItemLoader } from './armoury.ts'
import { raiseBuildings } from './buildings.ts'
import { pitchCamp } from './camp.ts'
import { layCarpet } from './carpet.ts'
import { findCovers } from './covers.ts'
import { buildBridges, layBoardwalks } from './crossings.ts'
import { blockTheWay, scatterItems } from './finds.ts'
import { mergeStill } from './merge-still.ts'
import { plantTrees, plantUndergrowth } from './plants.ts'
import { hideChest, lightNest, openCave, raiseShrines, showLandmark } from './sights.ts'
import { openSite, type SceneSave } from './site.ts'
import { showStarters } from './starters.ts'
import { dressSummit } from './summit.ts'
import { dressTown } from './town.ts'
import { pourWater } from './water.ts'
import { openGates, putUpSigns } from './ways.ts'

export interface BuildOptions {
  quality: GraphicsProfile
  /** Told the share that is done, from 0 to 1, and what comes next. */
  onProgress?: (done: number, text: string) => void
  save?: SceneSave
  /** Brings the weapons that decorate the arena. */
  loadItem?: ItemLoader
}

/** What turns the land into a place, in the order in which the player is offered its things. */
const FURNISH = [
  dressTown,
  dressSummit,
  putUpSigns,
  openGates,
  showLandmark,
  hideChest,
  lightNest,
  scatterItems,
  blockTheWay,
  openCave,
  raiseShrines,
  pitchCamp,
] as const

/** Builds in small pieces, so that the page goes on drawing its loading screen. */
export async function buildRegionMap(
  L: Layout,
  { quality, onProgress = () => {}, save = {}, loadItem }: BuildOptions,
): Promise<RegionScene> {
  const palette = paletteFor(L.region)
  const site = openSite(L, palette, save)
  const { root } = site
  const pace = paced()
  const step = async (done: number, text: string) => {
    onProgress(done, text)
    await nextFrame()
  }

  const { next } = createRng(`veg:${L.region}`)
  await step(0.05, 'Gelände formen …')
  // first, since the ground is painted darker under the trees that stay
  const field = plantTrees(L, quality, next)
  const terrain = await buildTerrain(L, palette, quality.terrainRes > 1024 ? 'high' : 'medium', pace)
  root.add(terrain)

  await step(0.25, 'Wasser und Wege …')
  pourWater(site)
  await pace()
  buildBridges(site)
  layBoardwalks(site)

  await step(0.4, 'Gebäude errichten …')
  await raiseBuildings(site, pace)
  hangArms(site, loadItem)
  showStarters(site)

  await step(0.55, 'Stadt gestalten …')
  for (const furnish of FURNISH) {
    await pace()
    furnish(site)
  }
  await mergeStill(site.still, pace)

  await step(0.7, 'Pflanzen wachsen lassen …')
  await plantUndergrowth(field, L, palette, quality, next, pace)
  await pace()
  const ground = terrain.material.map!.image as HTMLCanvasElement
  const carpet = await layCarpet(L, quality, ground, next, pace)
  const covers = await findCovers(site, terrain, field, pace)
  root.add(field.root)
  if (carpet) root.add(carpet.root)

  await step(0.85, 'Kollisionen berechnen …')
  const grid = buildWalkGrid(L)
  for (const { x, z } of site.posts) grid.g[grid.idx(x, z)] = BLOCK
  onProgress(0.95, 'Bereit')

  const { surfaces, interact, dynamic, animators } = site
  const scene: RegionScene = {
    root,
    region: L.region,
    layout: L,
    grid,
    palette,
    surfaces,
    interact,
    dynamic,
    animators,
    covers,
    field: {
      dispose() {
        field.dispose()
        carpet?.dispose()
        site.bed.dispose()
      },
    },
    night: 0,
    height: (x, z) => standingHeight(L, x, z),
    update(t, dt, camera, focus) {
      for (const animate of animators) animate(t, scene.night)
      field.update(camera, focus)
      covers.update(camera, dt)
      carpet?.update(camera, focus)
    },
  }
  return scene
}

/** Height of what carries the feet: the ground, the floor of the champion's place or the stairs of a great hall. */
function standingHeight(L: Layout, x: number, z: number): number {
  let height = footingAt(L, x, z)
  for (const { kind, venue, x: middleX, z: middleZ } of L.buildings) {
    const [dx, dz] = [x - middleX, z - middleZ]
    const base = heightAt(L, middleX, middleZ)
    if (venue) {
      const floor = venueFloor(venue, dx, dz)
      // level, whatever the ground does under it; at its edge one steps up from there
      height += floor + (base - height) * Math.min(1, 5 * floor)
    } else height = Math.max(height, base + porchHeight(kind, dx, dz))
  }
  return height
}
