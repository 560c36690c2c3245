/** What shines in a town by itself: flames, ice, crystals, gilded signs. */
import { solid } from '../buildings.ts'
import type { Builder } from '../geometry.ts'
import { glowMaterial } from '../materials.ts'
import { THREE } from '../three.ts'
import type { Step } from './piece.ts'

/** Light without a surface, the same by day and night. */
export function glowMesh(
  geometry: THREE.BufferGeometry,
  colour: number,
  opacity = 0.85,
): THREE.Mesh<THREE.BufferGeometry, THREE.MeshBasicMaterial> {
  return new THREE.Mesh(geometry, glowMaterial(colour, opacity))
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

/** A surface that glows a little in its own light, also by day. */
export function emissiveMaterial(
  color: number,
  emissive: number,
  emissiveIntensity: number,
): THREE.MeshLambertMaterial {
  return new THREE.MeshLambertMaterial({ color, emissive, emissiveIntensity })
}

export function ice(b: Builder, opacity: number): THREE.Mesh {
  const material = new THREE.MeshPhongMaterial({
    vertexColors: true,
    shininess: 140,
    specular: 0xffffff,
    transparent: true,
    opacity,
    emissive: 0x3a6a8a,
    emissiveIntensity: 0.25,
  })
  return solid(b, material)
}

/** Crystals whose inner light swells `pace` times as fast as the time in radians. */
export function livingCrystals(b: Builder, pace: number, steps: Step[]): THREE.Mesh {
  const material = new THREE.MeshPhongMaterial({
    vertexColors: true,
    shininess: 120,
    specular: 0xffffff,
    transparent: true,
    opacity: 0.92,
    emissive: 0x4a3a8a,
    emissiveIntensity: 0.45,
  })
  steps.push(t => {
    material.emissiveIntensity = 0.35 + 0.15 * Math.sin(pace * t)
  })
  return solid(b, material)
}
