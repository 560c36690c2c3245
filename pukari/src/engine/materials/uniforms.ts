/** Read by every moving material: the same cells, so that one change moves the whole world. */
export const globalUniforms = {
  /** Seconds of animation. */
  uTime: { value: 0 },
  /** 1 is a light breeze. */
  uWind: { value: 1 },
}
