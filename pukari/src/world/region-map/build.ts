import type { GraphicsProfile } from '../../core/profiles.ts'
import { createRng } from '../../core/rng.ts'
import { nextFrame, paced } from '../../engine/pace.ts'
import { buildTerrain } from '../../engine/terrain.ts'
import { footingAt, type Layout } from '../../logic/layout.ts'
import { buildWalkGrid } from '../../logic/walkgrid.ts'
import type { RegionScene } from '../types.ts'
import { layCarpet } from './carpet.ts'
import { paletteFor } from './palette.ts'
import { growPlants } from './plants.ts'
import { openSite, type SceneSave } from './site.ts'
import { pourWater } from './water.ts'

export interface BuildOptions {
  quality: GraphicsProfile
  /** Told the share that is done, from 0 to 1, and what comes next. */
  onProgress?: (done: number, text: string) => void
  save?: SceneSave
}

/** Builds in small pieces, so that the page goes on drawing its loading screen. */
export async function buildRegionMap(
  L: Layout,
  { quality, onProgress = () => {}, save = {} }: BuildOptions,
): Promise<RegionScene> {
  const palette = paletteFor(L.region)
  const site = openSite(L, palette, save)
  const { root } = site
  const pace = paced()
  const step = async (done: number, text: string) => {
    onProgress(done, text)
    await nextFrame()
  }

  await step(0.05, 'Gelände formen …')
  const terrain = await buildTerrain(L, palette, quality.terrainRes > 1024 ? 'high' : 'medium', pace)
  root.add(terrain)

  await step(0.25, 'Wasser und Wege …')
  pourWater(site)

  await step(0.4, 'Gebäude errichten …')
  await step(0.55, 'Stadt gestalten …')

  await step(0.7, 'Pflanzen wachsen lassen …')
  const { next } = createRng(`veg:${L.region}`)
  const field = await growPlants(L, palette, quality, next, pace)
  const ground = terrain.material.map!.image as HTMLCanvasElement
  const carpet = await layCarpet(L, quality, ground, next, pace)
  root.add(field.root)
  if (carpet) root.add(carpet.root)

  await step(0.85, 'Kollisionen berechnen …')
  const grid = buildWalkGrid(L)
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
    field: {
      dispose() {
        field.dispose()
        carpet?.dispose()
        site.bed.dispose()
      },
    },
    night: 0,
    height: (x, z) => footingAt(L, x, z),
    update(t, _dt, camera, focus) {
      for (const animate of animators) animate(t, scene.night)
      field.update(camera, focus)
      carpet?.update(camera, focus)
    },
  }
  return scene
}
