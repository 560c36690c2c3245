/** Moves and draws particles on the graphics card, from what was written when each of them was born. */
import { markShared } from '../dispose.ts'
import { THREE } from '../three.ts'
import { CELLS } from './atlas.ts'

/** Four numbers each, in this order in the buffer. */
export const ATTRIBUTES = ['origin', 'offset', 'velocity', 'motion', 'look', 'early', 'late'] as const
/**
 * 28 numbers for each particle. Attribute `i` begins at `i * 4`, so the names, the offsets in
 * Particles.#write and the meanings in the shader have to change together: `motion` is at index 3,
 * and its gravity is written at offset 12.
 */
export const STRIDE = 4 * ATTRIBUTES.length

/**
 * The material keeps this very object, so Particles moves time on by writing to `time.value`, with
 * no call to the material.
 */
export interface ParticleUniforms {
  [name: string]: THREE.IUniform
  atlas: { value: THREE.Texture }
  /** Seconds. */
  time: { value: number }
  /**
   * Brightness from 0 to 1, which counts less the more a particle glows: at 0.4 a glow of 0.5
   * leaves 0.7 of the colour, and a glow of 1 leaves all of it.
   */
  light: { value: number }
}

/**
 * A particle's place follows from its age alone, so nothing is carried from frame to frame. Speed
 * tends towards gravity / drag: -2 and 0.5 give a fall of 4 metres per second. That division is
 * why drag must never be 0, and speedTo solves the same formula for the starting speed, so both
 * must agree. Before birth and after death all four corners go to one point outside the view,
 * which hides a particle while its slot is still drawn.
 */
export function particleMaterial(uniforms: ParticleUniforms): THREE.ShaderMaterial {
  // The fragment shader gives out alpha * (1 - glow) as opacity. With a glow of 1 that is 0, so
  // the background stays whole and light is added; with 0 the particle covers as usual. The
  // target's own alpha is left as it was.
  const material = new THREE.ShaderMaterial({
    uniforms,
    transparent: true,
    depthWrite: false,
    // colours come multiplied with their opacity, so that one call can both cover and add light
    blending: THREE.CustomBlending,
    blendSrc: THREE.OneFactor,
    blendDst: THREE.OneMinusSrcAlphaFactor,
    blendSrcAlpha: THREE.ZeroFactor,
    blendDstAlpha: THREE.OneFactor,
    side: THREE.DoubleSide,
    forceSinglePass: true,
    vertexShader: `
  attribute vec4 origin;   // xyz, time of birth
  attribute vec4 offset;   // xyz, swirl
  attribute vec4 velocity; // xyz, life
  attribute vec4 motion;   // gravity, drag, spin, stretch
  attribute vec4 look;     // first and last size, shape, glow
  attribute vec4 early;    // first colour, angle
  attribute vec4 late;     // last colour, flat
  uniform float time;
  varying vec2 vUv;
  varying vec4 vColour;
  varying float vGlow;

  vec2 turned(vec2 v, float angle) {
    float s = sin(angle), c = cos(angle);
    return vec2(c * v.x - s * v.y, s * v.x + c * v.y);
  }

  void main() {
    float age = time - origin.w;
    float u = age / velocity.w;
    if (u < 0.0 || u >= 1.0) {
      gl_Position = vec4(2.0, 2.0, 2.0, 1.0);
      return;
    }
    float drag = motion.y;
    vec3 falling = vec3(0.0, motion.x / drag, 0.0);
    float slowed = exp(-drag * age);
    vec3 v = falling + (velocity.xyz - falling) * slowed;
    vec3 p = offset.xyz + falling * age + (velocity.xyz - falling) * (1.0 - slowed) / drag;
    p.xz = turned(p.xz, offset.w * age);
    v.xz = turned(v.xz, offset.w * age) + offset.w * vec2(-p.z, p.x);
    p += origin.xyz;

    float size = 0.5 * mix(look.x, look.y, u);
    vec2 corner = position.xy;
    vec4 seen = modelViewMatrix * vec4(p, 1.0);
    if (late.w > 0.5) {
      corner = turned(corner, early.w + motion.z * age) * size;
      seen = modelViewMatrix * vec4(p + vec3(corner.x, 0.0, corner.y), 1.0);
    } else if (motion.w > 0.0) {
      vec3 way = (modelViewMatrix * vec4(v, 0.0)).xyz;
      vec3 side = normalize(cross(way, seen.xyz) + vec3(0.0, 1e-6, 0.0));
      vec3 along = normalize(way + vec3(1e-9, 0.0, 0.0));
      seen.xyz += corner.x * (0.5 * motion.w * way + size * along) + corner.y * size * side;
    } else {
      seen.xy += turned(corner, early.w + motion.z * age) * size;
    }
    gl_Position = projectionMatrix * seen;

    vec2 cell = vec2(mod(look.z, ${CELLS}.0), floor(look.z / ${CELLS}.0));
    // the neighbours' edges stay out
    vUv = (cell + 0.5 + position.xy * vec2(0.48, -0.48)) / ${CELLS}.0;
    vColour = vec4(mix(early.rgb, late.rgb, u), 1.0 - u * u);
    vGlow = look.w;
  }`,
    fragmentShader: `
  uniform sampler2D atlas;
  uniform float light;
  varying vec2 vUv;
  varying vec4 vColour;
  varying float vGlow;
  void main() {
    float shape = texture2D(atlas, vUv).a;
    float alpha = shape * vColour.a;
    if (alpha < 0.004) discard;
    // the heart of what shines is white
    vec3 colour = vColour.rgb * mix(light, 1.0, vGlow) + vGlow * 0.45 * pow(shape, 5.0);
    gl_FragColor = vec4(colour * alpha, alpha * (1.0 - vGlow));
  }`,
  })
  return markShared(material)
}
