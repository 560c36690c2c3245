/** Plants and rocks: their models, and fields that draw thousands of them at once. */
import { crystalMaterial, envMaterial, flowerMaterial, foliageMaterial, grassMaterial } from './materials.ts'

export type { InstanceDefinition } from './vegetation/definition.ts'
export { carpetGeometry, flowerGeometry, tallGrassGeometry, tuftGeometry } from './vegetation/grass.ts'
export { hedgeGeometry } from './vegetation/hedge.ts'
export { InstanceField } from './vegetation/instance-field.ts'
export { mossBoulder } from './vegetation/moss.ts'
export { crown, type Levels } from './vegetation/parts.ts'
export { Plant } from './vegetation/plant.ts'
export { rockCover, rockGeometry } from './vegetation/rocks.ts'
export { vegetationGeometry } from './vegetation/trees.ts'

/**
 * Each entry is a function, so importing this table makes no material; one is asked for only when
 * its entry is called. The callers pass nothing, as the settings are fixed here.
 */
export const MATERIALS = {
  foliage: () => foliageMaterial(),
  // Scale and strength apply to everything that takes its material from this entry.
  rock: () => envMaterial({ kind: 'rock', scale: 0.8, strength: 0.4 }),
  crystal: () => crystalMaterial(),
  flower: () => flowerMaterial(),
  grass: () => grassMaterial(),
} as const
