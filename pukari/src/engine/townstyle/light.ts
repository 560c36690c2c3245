/** What shines in a town by itself: flames, ice, crystals, gilded signs. */
import { times } from '../colour.ts'
import type { Builder } from '../geometry.ts'
import { patchMaterial } from '../materials/patch.ts'
import { glowMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import type { Step } from './piece.ts'
import { outdoors } from './sunlit.ts'

/** White highlights. So shiny a surface shows them many times as strong. */
const SPARK = 0x1c1c1c

/**
 * Light without a surface, the same by day and night. It adds to what lies behind it, but less to what is
 * bright already, so that it keeps its colour before the sky.
 */
export function glowMesh(
  geometry: THREE.BufferGeometry,
  colour: number,
  opacity = 0.85,
): THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial> {
  const material = glowMaterial(colour, opacity)
  material.premultipliedAlpha = true
  material.blending = THREE.CustomBlending
  material.blendSrc = THREE.OneFactor
  material.blendDst = THREE.OneMinusSrcColorFactor
  return new THREE.Mesh(geometry, material)
}

/** A round glow that faces +z and fades towards its rim. */
export function halo(r: number, colour: number, opacity: number) {
  const disc = new THREE.CircleGeometry(r, 40)
  const fade = new Float32Array(disc.getAttribute('position').count * 3)
  // only the first point, the centre, shines
  fade.fill(1, 0, 3)
  disc.setAttribute('color', new THREE.BufferAttribute(fade, 3))
  const mesh = glowMesh(disc, colour, opacity)
  mesh.material.vertexColors = true
  return mesh
}

/** A glow that fades towards its outline, as if it had no shape of its own. */
export function softGlow(geometry: THREE.BufferGeometry, colour: number, opacity?: number) {
  const mesh = glowMesh(geometry, colour, opacity)
  patchMaterial(mesh.material, {
    name: 'soft glow',
    uniforms: () => ({}),
    vertex: {
      declare: 'varying float vFacing;',
      position: `
        vec3 eye = normalize((modelViewMatrix * vec4(transformed, 1.0)).xyz);
        vFacing = abs(dot(normalize(normalMatrix * normal), eye));`,
    },
    fragment: {
      declare: 'varying float vFacing;',
      diffuse: 'diffuseColor.a *= smoothstep(0.0, 0.85, vFacing);',
    },
  })
  return mesh
}

/** Adds a flame of about `s` metres that stands at (x, y, z) and flickers. */
export function fire(group: THREE.Group, x: number, y: number, z: number, s: number, steps: Step[]): void {
  const outer = glowMesh(tongue(0.32 * s, 0.9 * s, 7), 0xff8a2a, 0.9)
  const inner = glowMesh(tongue(0.18 * s, 0.6 * s, 6), 0xffe08a, 0.9)
  outer.position.set(x, y + 0.4 * s, z)
  inner.position.set(x, y + 0.32 * s, z)
  group.add(outer, inner)
  steps.push(t => {
    // the place puts neighbouring flames out of step
    const stretch = 1 + 0.12 * Math.sin(11 * t + 3 * x) + 0.06 * Math.sin(17 * t + z)
    outer.scale.y = stretch
    inner.scale.y = 2 - stretch
  })
}

/** A cone with a belly. */
function tongue(r: number, h: number, sides: number): THREE.BufferGeometry {
  const profile = [
    [0.001, -0.5],
    [0.72, -0.44],
    [1, -0.26],
    [0.84, -0.04],
    [0.42, 0.22],
    [0.001, 0.5],
  ] as const
  return new THREE.LatheGeometry(
    profile.map(([x, y]) => new THREE.Vector2(x * r, y * h)),
    sides,
  )
}

/** A surface that shines in its own light, also by day. */
export function emissiveMaterial(
  colour: number,
  emissive: number,
  emissiveIntensity: number,
): THREE.MeshLambertMaterial {
  // the sunlight comes on top, and gold must not burn out to lemon
  const color = times(colour, 1 - 0.75 * emissiveIntensity)
  return new THREE.MeshLambertMaterial({ color, emissive, emissiveIntensity })
}

export function ice(b: Builder, opacity: number): THREE.Mesh {
  const material = new THREE.MeshPhongMaterial({
    vertexColors: true,
    shininess: 140,
    specular: SPARK,
    transparent: true,
    opacity,
    emissive: 0x3a6a8a,
    emissiveIntensity: 0.25,
  })
  return outdoors(b, material)
}

/** Crystals whose inner light swells `pace` times as fast as the time in radians. */
export function livingCrystals(b: Builder, pace: number, steps: Step[]): THREE.Mesh {
  const material = new THREE.MeshPhongMaterial({
    vertexColors: true,
    shininess: 120,
    specular: SPARK,
    transparent: true,
    opacity: 0.92,
    emissive: 0x4a3a8a,
    emissiveIntensity: 0.45,
  })
  steps.push(t => {
    material.emissiveIntensity = 0.35 + 0.15 * Math.sin(pace * t)
  })
  return outdoors(b, material)
}
