/** The page global that `lib/three.ts` publishes. Types such as `THREE.Mesh` need no import. */
export * from 'three'
export { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js'
export * as SkeletonUtils from 'three/addons/utils/SkeletonUtils.js'
export as namespace THREE
