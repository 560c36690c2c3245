import { createNoise } from '../../core/noise.ts'
import { createRng } from '../../core/rng.ts'
import { REGIONS } from '../../data/regions.ts'
import { BIOMES } from './biomes.ts'
import { hideFinds } from './finds.ts'
import { settle } from './firm.ts'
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
import { openGates, raiseTown } from './town.ts'

const SUMMIT_ID = 16

/**
 * Lays out a region; the same id always gives the same layout. Every step looks at what stands already and
 * draws from one generator, so neither the order of the steps nor the number of their draws may change.
 */
export function buildLayout(r: number): Layout {
  if (r === SUMMIT_ID) return buildSummitLayout()
  const region = REGIONS[r]
  if (!region) throw new RangeError(`No region ${r}`)

  const L = blankLayout(r, region.biome, BIOMES[region.biome])
  const rng = createRng(`layout:${r}`)
  const noise = createNoise(`terrain:${r}`)

  layWater(L, rng)
  raiseTown(L, region)
  chooseSites(L, region)
  layRoads(L, rng)
  spanBridges(L)
  if (L.cfg.water === 'swamp') {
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
  for (const thing of [...L.items, ...L.trainers, L.obstacle!.reward]) settle(L, thing)
  scatterPlants(L, rng, noise)
  scatterRocks(L, rng)
  return L
}
