/** Turns a region's layout into the lit, living place that the player walks through. */
export { type BuildOptions, buildRegionMap } from './region-map/build.ts'
