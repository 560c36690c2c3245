/** Lays out a region step by step. */
import { createNoise, type Noise } from '../../core/noise.ts'
import { createRng, type Rng } from '../../core/rng.ts'
import { REGIONS, type Region } from '../../data/regions.ts'
import { BIOMES } from './biomes.ts'
import { clearBoard } from './board.ts'
import { weatherCliffs } from './cliffs.ts'
import { hideFinds } from './finds.ts'
import { settle } from './firm.ts'
import { restBridges } from './footing.ts'
import { furnish, putUpSigns } from './furnish.ts'
import { shapeGround } from './heights.ts'
import { layRoads, spanBridges } from './lay-roads.ts'
import { layWater } from './lay-water.ts'
import { growMeadows } from './meadows.ts'
import { postTrainers, settleResidents } from './people.ts'
import { blankLayout, type Layout } from './record.ts'
import { scatterPlants, scatterRocks } from './scatter.ts'
import { chooseSites } from './sites.ts'
import { buildSummitLayout } from './summit.ts'
import { keepTownDry } from './swamp.ts'
import { openGates, raiseTown } from './town.ts'
import { clearCone } from './volcano.ts'

const SUMMIT_ID = 16

/**
 * Lays out a region; the same id always gives the same layout. Every step looks at what stands already and
 * draws from one generator, so neither the order of the steps nor the number of their draws may change.
 */
export function buildLayout(r: number): Layout {
  if (r === SUMMIT_ID) return buildSummitLayout()
  const region = REGIONS[r]
  if (!region) throw new RangeError(`No region ${r}`)

  return layOut(region, createRng(`layout:${r}`), createNoise(`terrain:${r}`))
}

/** Whatever the generator draws, everything that a region needs can be reached on foot. */
export function layOut(region: Region, rng: Rng, noise: Noise): Layout {
  const layout = blankLayout(region.id, region.biome, BIOMES[region.biome])
  layWater(layout, rng)
  raiseTown(layout, region)
  const isSwamp = layout.cfg.water === 'swamp'
  if (isSwamp) keepTownDry(layout)
  chooseSites(layout, region)
  layRoads(layout, rng)
  spanBridges(layout)
  if (isSwamp) {
    for (const road of layout.roads) if (road.kind === 'dirt') road.kind = 'boardwalk'
  }
  openGates(layout)
  growMeadows(layout)
  settleResidents(layout, region)
  postTrainers(layout)
  hideFinds(layout, region)
  putUpSigns(layout, region)
  furnish(layout)
  shapeGround(layout, noise)
  restBridges(layout)
  for (const thing of [...layout.items, ...layout.trainers, layout.obstacle!.reward]) settle(layout, thing)
  scatterPlants(layout, rng, noise)
  scatterRocks(layout, rng)
  clearBoard(layout)
  clearCone(layout)
  weatherCliffs(layout, noise)
  return layout
}
