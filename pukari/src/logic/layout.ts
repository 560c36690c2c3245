/**
 * Where everything in a region lies: water, town, roads, meadows, people, finds, the ground and what grows
 * on it. Pure and the same every time; the scene, the walk grid and the maps are drawn from it.
 */
export { BIOMES, type BiomeConfig, type TreeType } from './layout/biomes.ts'
export { buildLayout } from './layout/build.ts'
export { footingAt, onDeck } from './layout/footing.ts'
export { CELL, CELLS, HALF, heightAt, SIZE, slopeAt } from './layout/grid.ts'
export { grassAt } from './layout/meadows.ts'
export type * from './layout/record.ts'
export { onRoad, roadWithin } from './layout/roads.ts'
export { BUILDING_SIZE, GATE_Z, SPAWN_Z } from './layout/town.ts'
export { CONE, coneHeight } from './layout/volcano.ts'
export { bodyWithin, fishingWater, streamLevel, waterDistance, waterWithin } from './layout/water.ts'
