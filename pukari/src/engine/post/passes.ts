/** The shaders that a drawn frame passes through. */
import { THREE } from '../three.ts'

/**
 * The plane that Post draws is 2 by 2 around 0, so its corners already are the corners of the
 * screen. No matrix is applied, and the camera has no influence.
 */
const vertexShader = `
  varying vec2 vUv;
  void main() {
    vUv = uv;
    gl_Position = vec4(position.xy, 0.0, 1.0);
  }`

/**
 * The type parameter keeps the exact names and types of the uniforms, so that Post can set
 * `threshold.value` or `stride.value` directly.
 */
function pass<U extends Record<string, THREE.IUniform>>(uniforms: U, fragmentShader: string) {
  // Every pass has to cover its whole target, whatever depth was left there, and leaves none
  // itself.
  const material = new THREE.ShaderMaterial({
    uniforms,
    vertexShader,
    fragmentShader,
    depthTest: false,
    depthWrite: false,
  })
  // These are the same uniforms that the material reads. Values have to be set before each draw,
  // as the blur is drawn several times in a frame with other sources and steps.
  return { material, uniforms }
}

/**
 * Makes a new holder at each call. With a shared one, `near` and `wide` in the final pass would
 * always show the same picture. It stays null until Post sets a texture.
 */
const image = () => ({ value: null as THREE.Texture | null })

/** Leaves only what is brighter than the threshold. */
export const brightPass = () =>
  pass(
    { source: image(), threshold: { value: 1 } },
    `
  uniform sampler2D source;
  uniform float threshold;
  varying vec2 vUv;
  void main() {
    vec3 c = texture2D(source, vUv).rgb;
    float light = dot(c, vec3(0.2126, 0.7152, 0.0722));
    gl_FragColor = vec4(c * smoothstep(threshold, threshold + 0.12, light), 1.0);
  }`,
  )

/** A Gaussian of nine points along the step. Each sample between two points reads both. */
export const blurPass = () =>
  pass(
    { source: image(), stride: { value: new THREE.Vector2() } },
    `
  uniform sampler2D source;
  uniform vec2 stride;
  varying vec2 vUv;
  vec3 pair(float offset) {
    return texture2D(source, vUv + offset * stride).rgb + texture2D(source, vUv - offset * stride).rgb;
  }
  void main() {
    vec3 c = 0.227027 * texture2D(source, vUv).rgb + 0.3162162 * pair(1.3846153) + 0.0702703 * pair(3.2307692);
    gl_FragColor = vec4(c, 1.0);
  }`,
  )

/** Blends the glow in and grades the colours. */
export const finalPass = () =>
  pass(
    {
      source: image(),
      near: image(),
      wide: image(),
      bloom: { value: 0 },
      sat: { value: 1 },
      contrast: { value: 1 },
      vignette: { value: 0 },
      lift: { value: new THREE.Vector3() },
      gain: { value: new THREE.Vector3() },
    },
    `
  uniform sampler2D source, near, wide;
  uniform float bloom, sat, contrast, vignette;
  uniform vec3 lift, gain;
  varying vec2 vUv;
  void main() {
    vec3 glow = 0.6 * texture2D(near, vUv).rgb + 0.8 * texture2D(wide, vUv).rgb;
    vec3 c = min(texture2D(source, vUv).rgb, 1.0) + glow * bloom;
    c = mix(vec3(dot(c, vec3(0.299, 0.587, 0.114))), c, sat);
    c = (c - 0.5) * contrast + 0.5;
    c = c * gain + lift * (1.0 - c);
    // very bright areas end below white instead of losing their drawing
    c /= 1.0 + max(vec3(0.0), c - 0.96) * 1.2;
    vec2 off = vUv - 0.5;
    c *= 1.0 - dot(off, off) * vignette;
    gl_FragColor = vec4(clamp(c, 0.0, 1.0), 1.0);
  }`,
  )
