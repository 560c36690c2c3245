/** Time, wind and hour of the day, as all materials read them. */
import { THREE } from '../three.ts'

/** Read by every moving material: the same cells, so that one change moves the whole world. */
export const globalUniforms = {
  /** Seconds of animation. */
  uTime: { value: 0 },
  /** 1 is a light breeze. */
  uWind: { value: 1 },
  /** Where grass is trodden down: x and z of the middle, and the radius in metres. */
  uTrodden: { value: new THREE.Vector3() },
  /** How much light creatures and people have besides what falls on them: nobody should miss a battle at night. */
  uLimelight: { value: 0 },
  /** What water mirrors: the sky low over the land, bright by day and dark at night. */
  uHorizon: { value: new THREE.Color(0xd6ecff) },
}
