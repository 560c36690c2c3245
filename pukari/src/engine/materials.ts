/** The few materials that the whole world is made of. */
export { crystalMaterial } from './materials/crystal.ts'
export { envMaterial } from './materials/environment.ts'
export { flowerMaterial, foliageMaterial, grassMaterial } from './materials/foliage.ts'
export { glowMaterial } from './materials/glow.ts'
export { groundMaterial, terrainMaterial } from './materials/ground.ts'
export { characterMaterial, modernToon, outlineMaterial, toonVertexMaterial } from './materials/toon.ts'
export { globalUniforms } from './materials/uniforms.ts'
export { waterMaterial } from './materials/water.ts'
