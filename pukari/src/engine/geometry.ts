/** Models built in code: coloured primitives that merge into one geometry, and a few shapes of our own. */
export { Builder, type PartOptions } from './geometry/builder.ts'
export { fineCapsule, fineLathe, fineThree } from './geometry/fine.ts'
export { hewn } from './geometry/hewn.ts'
export { lumpy, smoothNormals } from './geometry/lumpy.ts'
export { matrix } from './geometry/matrix.ts'
export { mergeGeometries } from './geometry/merge.ts'
export { capsule, lathe, type Profile, roofGeometry, roofSolid } from './geometry/shapes.ts'
