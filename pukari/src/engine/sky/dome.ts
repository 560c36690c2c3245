/** The dome of the sky: its colours, its photo, its sun and moon. */
import { globalUniforms } from '../materials/uniforms.ts'
import { THREE } from '../three.ts'

/**
 * Lays the clouds of the sky photo over a sky of any colour. Only what is bright and nearly grey in the photo
 * counts; its blue stays out. The host shader declares the photo as `tPano`.
 */
export const PANO_GLSL = `
  /** How thick the clouds are in a direction, and how bright. */
  vec2 panoLook(vec3 d, float rotation, float amount) {
    float elevation = asin(clamp(d.y, 0.0, 1.0)) / 1.5707963;
    vec2 at = vec2(fract(atan(d.z, d.x) / 6.2831853 + rotation), mix(0.016, 1.0, elevation));
    vec3 p = texture2D(tPano, at).rgb;
    float most = max(p.r, max(p.g, p.b));
    float saturation = (most - min(p.r, min(p.g, p.b))) / max(most, 0.001);
    float cover = (1.0 - smoothstep(0.08, 0.42, saturation)) * smoothstep(0.35, 0.75, most)
      * smoothstep(0.0, 0.08, elevation) * amount;
    return vec2(cover, dot(p, vec3(0.3, 0.5, 0.2)));
  }
  vec3 panoColour(vec3 bottom, float light, float night) {
    return mix(bottom, vec3(1.0), 0.6) * (0.3 + 0.8 * light) * (1.0 - vec3(0.78, 0.72, 0.58) * night);
  }
  vec3 panoClouds(vec3 c, vec3 bottom, vec3 d, float rotation, float night, float amount) {
    vec2 look = panoLook(d, rotation, amount);
    return mix(c, panoColour(bottom, look.y, night), 0.92 * look.x);
  }`

export const DOME_RADIUS = 400

export function domeUniforms() {
  return {
    top: { value: new THREE.Color(0x7fc4ec) },
    bottom: { value: new THREE.Color(0xe7f6ff) },
    /** The fog's colour: the sky takes it low over the land, or far hills would stand before it like cardboard. */
    haze: globalUniforms.uHorizon,
    sunDir: { value: new THREE.Vector3(0.3, 0.8, 0.2) },
    sunColor: { value: new THREE.Color(0xfff2c0) },
    night: { value: 0 },
    /** Where the sun rises or sets, and how strongly it colours that side. */
    duskDir: { value: new THREE.Vector3(1, 0, 0) },
    dusk: { value: 0 },
    /** The sky photo, once it is there. */
    tPano: { value: null as THREE.Texture | null },
    /** How much of its clouds is seen. */
    uPano: { value: 0 },
    /** In turns. */
    uPanoRot: { value: 0 },
    /** 1, or −1 where the clouds lie the other way round; and how far they are pushed along the sky, in turns. */
    uPanoBend: { value: new THREE.Vector2(1, 0) },
    /** How much of the sky lies behind rain clouds, and how bright those are. */
    overcast: { value: 0 },
    gloom: { value: 1 },
    flash: { value: 0 },
    uTime: globalUniforms.uTime,
  }
}

export type DomeUniforms = ReturnType<typeof domeUniforms>

/**
 * The clouds of the land that one is in. Each bends the photo in its own way; the photo's sun stays where it is, so
 * that the light on the clouds is right.
 */
export const LAND_CLOUDS_GLSL = `
  uniform float uPano, uPanoRot;
  uniform vec2 uPanoBend;
  uniform sampler2D tPano;
  ${PANO_GLSL}
  vec2 landClouds(vec3 d) {
    float turn = atan(d.z, d.x) / 6.2831853;
    float fromSun = turn + uPanoRot - 0.6;
    float bent = uPanoBend.x * fromSun + uPanoBend.y * (1.0 - cos(6.2831853 * fromSun));
    return panoLook(d, 0.6 + bent - turn, uPano);
  }`

/** A low ceiling of cloud that drifts along. */
const CEILING_GLSL = `
  float speck(vec2 p) {
    return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453);
  }
  float billow(vec2 p) {
    vec2 i = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(mix(speck(i), speck(i + vec2(1.0, 0.0)), f.x),
      mix(speck(i + vec2(0.0, 1.0)), speck(i + vec2(1.0, 1.0)), f.x), f.y);
  }
  vec3 ceiling(vec3 c, vec3 d) {
    vec2 p = d.xz / (max(d.y, 0.0) + 0.14) * 1.4 + uTime * vec2(0.03, 0.018);
    float thick = 0.5 * billow(p) + 0.3 * billow(2.3 * p + 7.0) + 0.2 * billow(5.1 * p - uTime * 0.02);
    vec3 grey = mix(vec3(0.44, 0.48, 0.56), vec3(0.84, 0.87, 0.9), smoothstep(0.15, 0.85, thick));
    grey *= gloom * (1.0 - vec3(0.84, 0.8, 0.7) * night);
    return mix(c, grey, overcast * smoothstep(-0.02, 0.3, d.y) * (0.85 + 0.15 * thick));
  }`

/** Of a dome that is seen from within; the fragment shader gets `vDirection`. */
export const domeMaterial = (
  parameters: Pick<THREE.ShaderMaterialParameters, 'uniforms' | 'defines' | 'fragmentShader'>,
): THREE.ShaderMaterial =>
  new THREE.ShaderMaterial({
    ...parameters,
    side: THREE.BackSide,
    depthWrite: false,
    fog: false,
    vertexShader: `
      varying vec3 vDirection;
      void main() {
        vDirection = position;
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
  })

/** A gradient from horizon to zenith with a sun, seen from within and behind everything. */
export function makeDome(uniforms: DomeUniforms): THREE.Mesh<THREE.SphereGeometry, THREE.ShaderMaterial> {
  const material = domeMaterial({
    uniforms,
    fragmentShader: `
      uniform vec3 top, bottom, haze, sunDir, sunColor, duskDir;
      uniform float night, dusk, overcast, gloom, flash, uTime;
      varying vec3 vDirection;
      ${LAND_CLOUDS_GLSL}
      ${CEILING_GLSL}
      void main() {
        vec3 d = normalize(vDirection);
        float side = 0.5 + 0.5 * dot(d, duskDir);
        float height = max(d.y, 0.0);
        vec3 horizon = mix(bottom, vec3(0.98, 0.5, 0.46), dusk * (0.25 + 0.75 * side) * exp(-2.2 * height) * 0.85);
        horizon = mix(horizon, vec3(1.0, 0.74, 0.38), dusk * pow(side, 4.0) * exp(-4.5 * height));
        vec3 c = mix(horizon, top, pow(clamp(1.4 * d.y + 0.15, 0.0, 1.0), 0.8));
        if (uPano > 0.0 && d.y > 0.0) {
          vec2 look = landClouds(d);
          vec3 cloud = panoColour(horizon, look.y, night);
          // the low sun reaches the clouds from below
          cloud += vec3(1.0, 0.46, 0.22) * dusk * (0.25 + 0.75 * side * side) * look.y * look.y;
          cloud += vec3(0.2, 0.23, 0.3) * night * smoothstep(0.66, 0.94, look.y);
          c = mix(c, cloud, 0.92 * look.x);
        }
        if (overcast > 0.0) c = ceiling(c, d) + vec3(0.7, 0.75, 1.0) * flash;
        c = mix(mix(haze, horizon, min(1.0, 1.4 * dusk * side * side)), c, smoothstep(0.03, 0.21, d.y));
        float s = max(dot(d, normalize(sunDir)), 0.0);
        c += sunColor * (1.6 * pow(s, 600.0) + 0.18 * pow(s, 12.0)) * (1.0 - 0.6 * night) * (1.0 - 0.9 * overcast);
        gl_FragColor = vec4(c, 1.0);
      }`,
  })
  const dome = new THREE.Mesh(new THREE.SphereGeometry(DOME_RADIUS, 24, 16), material)
  dome.frustumCulled = false
  dome.renderOrder = -10
  return dome
}
