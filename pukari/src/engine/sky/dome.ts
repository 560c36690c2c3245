import { THREE } from '../three.ts'

/**
 * Lays the clouds of the sky photo over a sky of any colour. Only what is bright and nearly grey in the photo
 * counts; its blue stays out. The host shader declares the photo as `tPano`.
 */
export const PANO_GLSL = `
  vec3 panoClouds(vec3 c, vec3 bottom, vec3 d, float rotation, float night, float amount) {
    float elevation = asin(clamp(d.y, 0.0, 1.0)) / 1.5707963;
    vec2 at = vec2(fract(atan(d.z, d.x) / 6.2831853 + rotation), mix(0.016, 1.0, elevation));
    vec3 p = texture2D(tPano, at).rgb;
    float most = max(p.r, max(p.g, p.b));
    float saturation = (most - min(p.r, min(p.g, p.b))) / max(most, 0.001);
    float cover = (1.0 - smoothstep(0.08, 0.42, saturation)) * smoothstep(0.35, 0.75, most)
      * smoothstep(0.0, 0.08, elevation) * amount;
    float light = dot(p, vec3(0.3, 0.5, 0.2));
    vec3 cloud = mix(bottom, vec3(1.0), 0.6) * (0.3 + 0.8 * light) * (1.0 - 0.72 * night);
    return mix(c, cloud, 0.92 * cover);
  }`

export const DOME_RADIUS = 400

export function domeUniforms() {
  return {
    top: { value: new THREE.Color(0x7fc4ec) },
    bottom: { value: new THREE.Color(0xe7f6ff) },
    sunDir: { value: new THREE.Vector3(0.3, 0.8, 0.2) },
    sunColor: { value: new THREE.Color(0xfff2c0) },
    night: { value: 0 },
    /** The sky photo, once it is there. */
    tPano: { value: null as THREE.Texture | null },
    /** How much of its clouds is seen. */
    uPano: { value: 0 },
    /** In turns. */
    uPanoRot: { value: 0 },
  }
}

export type DomeUniforms = ReturnType<typeof domeUniforms>

/** A gradient from horizon to zenith with a sun, seen from within and behind everything. */
export function makeDome(uniforms: DomeUniforms): THREE.Mesh<THREE.SphereGeometry, THREE.ShaderMaterial> {
  const material = new THREE.ShaderMaterial({
    uniforms,
    side: THREE.BackSide,
    depthWrite: false,
    fog: false,
    vertexShader: `
      varying vec3 vDirection;
      void main() {
        vDirection = position;
        gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
      }`,
    fragmentShader: `
      uniform vec3 top, bottom, sunDir, sunColor;
      uniform float night, uPano, uPanoRot;
      uniform sampler2D tPano;
      varying vec3 vDirection;
      ${PANO_GLSL}
      void main() {
        vec3 d = normalize(vDirection);
        vec3 c = mix(bottom, top, pow(clamp(1.4 * d.y + 0.15, 0.0, 1.0), 0.8));
        if (uPano > 0.0 && d.y > 0.0) c = panoClouds(c, bottom, d, uPanoRot, night, uPano);
        float s = max(dot(d, normalize(sunDir)), 0.0);
        c += sunColor * (1.6 * pow(s, 600.0) + 0.18 * pow(s, 12.0)) * (1.0 - 0.6 * night);
        gl_FragColor = vec4(c, 1.0);
      }`,
  })
  const dome = new THREE.Mesh(new THREE.SphereGeometry(DOME_RADIUS, 24, 16), material)
  dome.frustumCulled = false
  dome.renderOrder = -10
  return dome
}
