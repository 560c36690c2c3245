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
  const L = blankLayout(region.id, region.biome, BIOMES[region.biome])
  layWater(L, rng)
  raiseTown(L, region)
  const isSwamp = L.cfg.water === 'swamp'
  if (isSwamp) keepTownDry(L)
  chooseSites(L, region)
  layRoads(L, rng)
  spanBridges(L)
  if (isSwamp) {
    for (const road of L.roads) if (road.kind === 'dirt') road.kind = 'boardwalk'
  }
  openGates(L)
  growMeadows(L)
  settleResidents(L, region)
  postTrainers(L)
  hideFinds(L, region)
  putUpSigns(L, region)
  furnish(L)
  shapeGround(L, noise)
  restBridges(L)
  for (const thing of [...L.items, ...L.trainers, L.obstacle!.reward]) settle(L, thing)
  scatterPlants(L, rng, noise)
  scatterRocks(L, rng)
  clearBoard(L)
  clearCone(L)
  weatherCliffs(L, noise)
  return L
}
