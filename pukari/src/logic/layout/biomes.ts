/** What the kinds of land differ in: ground, water, trees and rocks. */
import type { Biome } from '../../data/regions.ts'

export type Ground = 'grass' | 'forest' | 'ash' | 'swamp' | 'snow' | 'dry' | 'rocky' | 'summit'

export type WaterScheme =
  'river' | 'canyon' | 'lava' | 'sea' | 'seaLow' | 'bay' | 'lake' | 'ice' | 'pond' | 'swamp' | 'clouds'

export type TreeType =
  | 'oak'
  | 'pine'
  | 'palm'
  | 'blossom'
  | 'mushroom'
  | 'dead'
  | 'willow'
  | 'snowpine'
  | 'giant'
  | 'acacia'
  | 'crystal'
  | 'cactus'

export interface BiomeConfig {
  /** How far the terrain rises and falls, in metres. */
  hill: number
  ground: Ground
  water: WaterScheme
  /** Weights. The scatter draws by this order: it never changes. */
  trees: Readonly<Partial<Record<TreeType | 'bush', number>>>
  /** 1 aims at 600 trees and bushes. */
  density: number
  /** 1 aims at 100 rocks. */
  rocks: number
  flowers: number
}

// biome-ignore format: a table reads best with one biome a line
export const BIOMES: Readonly<Record<Biome, BiomeConfig>> = {
  valley: { hill: 7, ground: 'grass', water: 'river', trees: { oak: 5, pine: 1, bush: 3 }, density: 1, rocks: 0.6, flowers: 1 },
  coast: { hill: 5, ground: 'grass', water: 'sea', trees: { palm: 4, oak: 1, bush: 2 }, density: 0.6, rocks: 1, flowers: 0.6 },
  plains: { hill: 4, ground: 'grass', water: 'lake', trees: { oak: 3, bush: 3, pine: 1 }, density: 0.45, rocks: 0.5, flowers: 1.4 },
  grove: { hill: 6, ground: 'grass', water: 'pond', trees: { blossom: 6, oak: 1, bush: 2 }, density: 0.9, rocks: 0.5, flowers: 1.6 },
  forest: { hill: 7, ground: 'forest', water: 'river', trees: { oak: 3, pine: 4, mushroom: 1.4, bush: 3 }, density: 1.9, rocks: 0.8, flowers: 0.6 },
  cliffs: { hill: 13, ground: 'grass', water: 'seaLow', trees: { pine: 3, bush: 2 }, density: 0.5, rocks: 1.8, flowers: 0.7 },
  volcanic: { hill: 9, ground: 'ash', water: 'lava', trees: { dead: 3, bush: 0.6 }, density: 0.35, rocks: 2.2, flowers: 0.1 },
  'meadow-night': { hill: 5, ground: 'grass', water: 'lake', trees: { oak: 2, blossom: 1, bush: 2 }, density: 0.6, rocks: 0.6, flowers: 1.3 },
  swamp: { hill: 3, ground: 'swamp', water: 'swamp', trees: { willow: 4, dead: 1, bush: 2 }, density: 1.1, rocks: 0.4, flowers: 0.3 },
  snow: { hill: 9, ground: 'snow', water: 'ice', trees: { snowpine: 6, bush: 0.5 }, density: 1, rocks: 1.4, flowers: 0 },
  canopy: { hill: 6, ground: 'forest', water: 'river', trees: { giant: 2, oak: 3, pine: 1, bush: 3 }, density: 1.5, rocks: 0.5, flowers: 0.8 },
  savanna: { hill: 4, ground: 'dry', water: 'lake', trees: { acacia: 4, bush: 2 }, density: 0.3, rocks: 1.1, flowers: 0.4 },
  crystal: { hill: 11, ground: 'rocky', water: 'lake', trees: { pine: 2, crystal: 3 }, density: 0.5, rocks: 2, flowers: 0.3 },
  'bay-night': { hill: 5, ground: 'grass', water: 'bay', trees: { palm: 2, oak: 2, bush: 2 }, density: 0.6, rocks: 1, flowers: 0.6 },
  mesa: { hill: 10, ground: 'dry', water: 'canyon', trees: { acacia: 2, cactus: 3 }, density: 0.35, rocks: 1.6, flowers: 0.2 },
  sky: { hill: 4, ground: 'grass', water: 'clouds', trees: { blossom: 2, oak: 2, bush: 3 }, density: 0.5, rocks: 0.6, flowers: 1.4 },
}
